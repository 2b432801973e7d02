import { getPrettyRole } from '@/foundation/captions/teamAttributes';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { notice } from '@/foundation/texts/notifications/notice';
import { MessageType } from '@/models/notifications/Message';
import { BusinessUserStatus as Status } from '@/models/team/BusinessUser';
import { fullNameOf, roleOf } from '../../identity/people';
import type { Call } from '../../rest/call';
import { managersOf, type Notice, tell } from '../../rest/notices';
import type { Records, Row } from '../../rest/records';

// What people hear of who belongs to a team.

const texts = textsOf(notice);

const businessOf = (records: Records, { businessId }: Row) => records.get('businesses', businessId)?.name ?? '';

type Words = 'invited' | 'join_accepted' | 'join_declined' | 'role' | 'removed';

const types: Record<Words, Notice['type']> = {
  invited: MessageType.BUSINESS,
  join_accepted: MessageType.BUSINESS_JOIN_RESPONSE,
  join_declined: MessageType.BUSINESS_JOIN_RESPONSE,
  role: MessageType.BUSINESS_USER_UPDATE,
  removed: MessageType.BUSINESS_USER_REMOVE,
};
/** Whoever does not belong to the team reads these all the same. */
const OUTSIDE: Words[] = ['invited', 'join_declined', 'removed'];

/** What a member hears of her own place in the team. */
export const memberNotice = (records: Records, member: Row, words: Words): Notice => ({
  type: types[words],
  entityId: member.businessId,
  businessId: OUTSIDE.includes(words) ? null : member.businessId,
  words: () => ({
    title: texts[`notice_${words}`],
    content: fillText(texts[`notice_${words}_text`], {
      business: businessOf(records, member),
      role: roleOf(records, member)?.name ?? getPrettyRole(member.role),
    }),
  }),
});

type Newcomer = 'join_request' | 'joined';

/** Somebody would like to belong to the team, or does so from now on. */
export const newcomerNotice = (records: Records, member: Row, words: Newcomer): Notice => ({
  type: MessageType.BUSINESS_JOIN_REQUEST,
  entityId: member.userId,
  businessId: member.businessId,
  words: () => {
    const name = fullNameOf(records.get('users', member.userId));
    return {
      title: texts[`notice_${words}`],
      content: fillText(texts[`notice_${words}_text`], { name, business: businessOf(records, member) }),
    };
  },
});

/** Its managers decide about her, and say what she does. */
export function tellOfNewcomer(call: Call, member: Row, words: Newcomer) {
  const { records } = call;
  tell(call, managersOf(records, `businesses/${member.businessId}`), newcomerNotice(records, member, words));
}

/** Home asks her whether she joins. */
export const tellOfInvitation = (call: Call, member: Row) =>
  tell(call, [member.userId], memberNotice(call.records, member, 'invited'));

/** Null stands for a member who is none any more. */
export function tellOfMembership(call: Call, before: Row, after: Row | null) {
  const say = (words: Words) => tell(call, [before.userId], memberNotice(call.records, after ?? before, words));
  const worksHere = after?.status === Status.ACTIVE;
  if (before.status === Status.REQUESTED && after?.status !== Status.REQUESTED)
    say(worksHere ? 'join_accepted' : 'join_declined');
  else if (before.status === Status.ACTIVE && !worksHere) say('removed');
  else if (worksHere && (after.role !== before.role || (after.customRoleId ?? null) !== (before.customRoleId ?? null)))
    say('role');
}
