import { getPrettyRole } from '@/foundation/captions/teamAttributes';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { notice } from '@/foundation/texts/notifications/notice';
import { MessageType } from '@/models/notifications/Message';
import { BusinessUserStatus as Status } from '@/models/team/BusinessUser';
import { roleOf } from '../../identity/people';
import { type Call, MANAGING } from '../../rest/call';
import { peopleOf, tell } from '../../rest/notices';
import type { Row } from '../../rest/records';

// What people hear of who belongs to a team.

const texts = textsOf(notice);

type Words = 'join_accepted' | 'join_declined' | 'role' | 'removed';

function tellMember(call: Call, member: Row, type: MessageType, words: Words, isColleague = true) {
  const { records } = call;
  const { userId, businessId, role } = member;
  const business = records.get('businesses', businessId)?.name ?? '';
  tell(call, [userId], {
    type,
    entityId: businessId,
    businessId: isColleague ? businessId : null,
    words: () => ({
      title: texts[`notice_${words}`],
      content: fillText(texts[`notice_${words}_text`], {
        business,
        role: roleOf(records, member)?.name ?? getPrettyRole(role),
      }),
    }),
  });
}

/** Somebody would like to belong to the team: its managers decide. */
export function tellOfRequest(call: Call, member: Row) {
  const { records, caller } = call;
  const { businessId } = member;
  const name = [caller.user.firstName, caller.user.lastName].filter(Boolean).join(' ');
  const business = records.get('businesses', businessId)?.name ?? '';
  tell(
    call,
    peopleOf(records, `businesses/${businessId}`, ({ role }) => MANAGING.includes(role)),
    {
      type: MessageType.BUSINESS_JOIN_REQUEST,
      entityId: caller.user.id,
      businessId,
      words: () => ({
        title: texts.notice_join_request,
        content: fillText(texts.notice_join_request_text, { name, business }),
      }),
    },
  );
}

/** Null stands for a member who is none any more. */
export function tellOfMembership(call: Call, before: Row, after: Row | null) {
  const worksHere = after?.status === Status.ACTIVE;
  if (before.status === Status.REQUESTED && after?.status !== Status.REQUESTED)
    tellMember(
      call,
      before,
      MessageType.BUSINESS_JOIN_RESPONSE,
      worksHere ? 'join_accepted' : 'join_declined',
      worksHere,
    );
  else if (before.status === Status.ACTIVE && !worksHere)
    tellMember(call, before, MessageType.BUSINESS_USER_REMOVE, 'removed', false);
  else if (worksHere && (after.role !== before.role || (after.customRoleId ?? null) !== (before.customRoleId ?? null)))
    tellMember(call, after, MessageType.BUSINESS_USER_UPDATE, 'role');
}
