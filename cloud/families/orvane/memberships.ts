/*
 * Keeps who belongs to an organization, from the invitation to the end of a membership. One row
 * per person and organization goes through the states: invited, then active or declined, and
 * inactive once a manager has sent her away. Asking somebody again reuses her row, and accepting
 * clears away a second one, so that nobody is counted twice. Whatever takes away a manager's role
 * or membership first checks that another manager remains, except when the last active member
 * leaves and the organization goes with her.
 */
import { validateEmail } from '@/foundation/format/names';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { orvaneNotice } from '@/foundation/texts/orvanes/orvaneNotice';
import { MessageType } from '@/models/notifications/Message';
import { OrvaneMembershipRole as Role, OrvaneMembershipStatus as Status } from '@/models/orvane/OrvaneMembership';
import { Refusal } from '../../http';
import { personOfEmail } from '../../identity/addresses';
import { sendMessage } from '../../identity/outbox';
import { type Call, missing } from '../../rest/call';
import { readAs } from '../../rest/fields';
import { inLanguageOf } from '../../rest/language';
import { type Notice, tell } from '../../rest/notices';
import type { Row } from '../../rest/records';
import {
  activeOf,
  enter,
  find,
  invitationsOf,
  MEMBERSHIPS,
  manage,
  membersOf,
  ORGANIZATIONS,
  personOf,
  spread,
  type Visit,
} from './organization';
import { removeOrganization } from './remove';
import { Tree } from './tree';

const texts = textsOf(orvaneNotice);
const refuse = (reason: string, message: string) => new Refusal(409, `membership/${reason}`, message);

/** Where people can be reached is for those who invite them, and who somebody is tells only her own yes. */
function view({ records }: Call, { isManager }: Pick<Visit, 'isManager'>, member: Row) {
  // The email is split off so that the spread cannot carry it along; it is added again for
  // managers alone.
  const { email, ...known } = member;
  return {
    ...known,
    ...(isManager && { email }),
    ...(member.status === Status.ACTIVE && personOf(records, member.userId)),
  };
}

/** Managers also see whom they have asked, and who has declined. */
export function list(call: Call) {
  const visit = enter(call, call.params.organizationId);
  // Managers do not see those who were sent away, though their rows are still there. All others
  // see active members only.
  const isShown = ({ status }: Row) => (visit.isManager ? status !== Status.INACTIVE : status === Status.ACTIVE);
  const members = membersOf(call.records, visit.organization.id).filter(isShown);
  return { items: members.map(member => view(call, visit, member)) };
}

export function get(call: Call) {
  const member = find(call, MEMBERSHIPS, call.params.membershipId);
  const visit = enter(call, member.organizationId);
  // To a plain member an open or declined invitation looks as if it did not exist.
  if (!visit.isManager && member.status !== Status.ACTIVE) throw missing();
  return view(call, visit, member);
}

/**
 * The texts are read inside words(), not when the notice is made, so that inLanguageOf() can run
 * it for the mail as well.
 */
const notice = (words: 'invited' | 'removed', name: string): Notice => ({
  type: MessageType.ORVANE_MEMBERSHIP,
  entityId: null,
  words: () => ({
    title: fillText(texts[`orvane_notice_${words}`], { name }),
    content: texts[`orvane_notice_${words}_text`],
  }),
});

/** Whoever has an account finds it there, all others in their mail. */
function tellInvited(call: Call, email: string, name: string) {
  const person = personOfEmail(call.records, email);
  const said = notice('invited', name);
  // A person with an account gets the notice and no mail from here; the lines below are for
  // addresses without one.
  if (person) return tell(call, [person.id], said);
  const { title } = inLanguageOf(call, said.words);
  const text = inLanguageOf(call, () => fillText(texts.orvane_notice_invited_mail, { email }));
  sendMessage(call.records, { to: email, title, text });
}

/** An organization without a manager could not be changed by anybody. */
function requireOtherManager({ records }: Call, member: Row) {
  // The member herself is left out, so the question is who would remain. With Elena as manager and
  // Tom as plain member, Elena is refused, while Tom passes because he is no manager.
  const others = activeOf(records, member.organizationId).filter(({ id }) => id !== member.id);
  if (member.role === Role.MANAGER && !others.some(({ role }) => role === Role.MANAGER))
    throw refuse('only_manager', 'Somebody else has to be a manager first');
}

/** Asks somebody by e-mail, again if she has declined; whom it names by her membership gets another role. */
export function invite(call: Call) {
  const { records, body } = call;
  const visit = manage(call, call.params.organizationId);
  const { id: organizationId, name } = visit.organization;
  // A role left out means MEMBER, also when an existing membership is named.
  const { role = Role.MEMBER, nodeIds = [] } = readAs({ role: 'text', nodeIds: 'numbers' }, body);
  if (!Object.values<string>(Role).includes(role)) throw new Refusal(400, 'membership/role', 'There is no such role');
  const members = membersOf(records, organizationId);
  const told = (member: Row) => {
    spread(call, organizationId);
    return view(call, visit, member);
  };
  // A membershipId decides the matter: the email and the groups in the body are then not looked
  // at, and only the role changes.
  if (body.membershipId) {
    const member = members.find(({ id, status }) => id === Number(body.membershipId) && status === Status.ACTIVE);
    if (!member) throw missing();
    // Needed only when the new role is a lesser one; a manager who stays a manager takes nothing
    // away.
    if (role !== Role.MANAGER) requireOtherManager(call, member);
    return told(records.update(member, { role }));
  }

  // Brought into one form, because the address is compared by === with the stored ones further
  // down.
  const email = String(body.email ?? '')
    .trim()
    .toLowerCase();
  if (!validateEmail(email)) throw new Refusal(400, 'membership/email', 'This is no e-mail address');
  // Groups that the organization does not have are dropped without an error, unlike the targets of
  // a broadcast.
  const { nodes } = new Tree(records, organizationId);
  const invited = {
    ...{ email, role, status: Status.INVITED },
    nodeIds: nodeIds.filter((id: number) => nodes.some(node => node.id === id)),
  };
  const person = personOfEmail(records, email);
  // Comes before anybody is told, so an active member gets no invitation. Without an account
  // person is undefined, which matches no active member's userId.
  if (members.some(({ userId, status }) => status === Status.ACTIVE && userId === person?.id))
    throw refuse('known', 'This person belongs to the organization already');
  tellInvited(call, email, name);
  // Looks for the person as well as for the address: whoever declined or was sent away has her
  // userId in the row and may now be asked under another address.
  const known = members.find(one => one.email === email || (person && one.userId === person.id));
  // Setting userId back to null makes the row an open invitation again, also for somebody who was
  // sent away. Its id and createdAt stay.
  if (known) return told(records.update(known, { ...invited, userId: null }));
  const of = { organizationId, userId: null, createdAt: new Date().toISOString() };
  return told(records.insert(MEMBERSHIPS, 'system', { ...of, ...invited }));
}

/**
 * The answer to her own invitation is shown as to a plain member, thus without the email.
 */
const asOwn = { isManager: false };

/** An invitation that the caller has to answer. Whoever has not heard that her answer has come says it again. */
function answer(call: Call, status: Status, change: (invitation: Row) => Row) {
  const { records, caller, params } = call;
  const asked = invitationsOf(call).find(({ id }) => id === Number(params.membershipId));
  if (!asked) {
    // Not among the open ones: either the same answer was given before, and she gets the row again
    // unchanged, or it is missing. A declined invitation cannot be accepted this way, as its
    // status differs.
    const answered = records.get(MEMBERSHIPS, Number(params.membershipId));
    if (answered?.userId !== caller.user.id || answered.status !== status) throw missing();
    return view(call, asOwn, answered);
  }
  const changed = change(asked);
  spread(call, asked.organizationId);
  return view(call, asOwn, changed);
}

export const accept = (call: Call) =>
  answer(call, Status.ACTIVE, asked => {
    const { records, caller } = call;
    // The invitation itself is not found here, since its userId is null until it is answered.
    const known = membersOf(records, asked.organizationId).find(({ userId }) => userId === caller.user.id);
    // She may have joined with the code meanwhile, or been there before: everybody belongs there once.
    const isJoined = known?.status === Status.ACTIVE;
    // If she is active already, the invitation goes and her membership keeps its role and groups.
    // If the other row is an old one, such as a declined one, that row goes and the invitation
    // takes its place.
    if (known) records.remove(isJoined ? asked.id : known.id);
    return isJoined ? known : records.update(asked, { userId: caller.user.id, status: Status.ACTIVE });
  });

/**
 * Her userId is stored with the refusal, so that a repeated answer is recognized and a later
 * invitation finds this row.
 */
export const decline = (call: Call) =>
  answer(call, Status.DECLINED, asked =>
    call.records.update(asked, { userId: call.caller.user.id, status: Status.DECLINED }),
  );

/** A manager sends somebody away or takes an invitation back, and everybody may leave. */
export function revoke(call: Call) {
  const { records, caller } = call;
  const member = find(call, MEMBERSHIPS, call.params.membershipId);
  const { organizationId, userId } = member;
  // An open invitation has no userId, so it is nobody's own: taking it back needs a manager, and
  // the person asked uses decline().
  const isOwn = userId === caller.user.id;
  if (isOwn) enter(call, organizationId);
  else manage(call, organizationId);
  // Must be worked out before anything is removed, as it counts the active members including the
  // caller.
  const isLast = isOwn && activeOf(records, organizationId).length === 1;
  // Takes open invitations along too. Nobody is left to be told, so spread() is skipped at the
  // end.
  if (isLast) removeOrganization(records, organizationId);
  else if (member.status === Status.ACTIVE) {
    requireOtherManager(call, member);
    // Whoever leaves by herself loses her row and may join with the code again. Whoever is sent
    // away keeps an inactive one, which bars the code, and is taken out of her groups.
    if (isOwn) records.remove(member.id);
    else records.update(member, { status: Status.INACTIVE, nodeIds: [] });
    if (!isOwn) tell(call, [userId], notice('removed', records.get(ORGANIZATIONS, organizationId)!.name));
  } else records.remove(member.id);
  if (!isLast) spread(call, organizationId);
  return { action: 'deleted' };
}
