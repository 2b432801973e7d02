import { randomInt, randomUUID } from 'node:crypto';
import { type Call, missing } from '../rest/call';
import type { Family } from '../rest/family';
import type { Row } from '../rest/records';
import { shown } from '../rest/shown';
import { type Answer, byCustomerToo, byManager, byStaff } from '../rest/who';

const withTags = ({ tagIds = [], ...plan }: Row) => ({
  ...plan,
  subscriptionTagAssignations: tagIds.map((tagId: number) => ({ tagId, subscriptionId: plan.id })),
});

/** What is read before anybody joins. */
const planFields = shown('id name description price currency userId businessId');

// Getting in -----------------------------------------------------------------------------------------------------------

const CODES = 'subscription-codes';
const VALID_MS = 2 * 60 * 1000;
const isCurrent = ({ status }: Row) => status === 'active' || status === 'marked-cancellation';

const withPlan =
  ({ records }: Call) =>
  (member: Row): Row => ({ ...member, subscription: records.get('subscriptions', member.subscriptionId) });

/** A member shows it at the counter: it is new each time, opens once, and only for a moment. */
function issueCode(call: Call) {
  const { records, access, caller, params, body } = call;
  const member = records.get('subscribers', Number(params.subscriptionSubscriberId));
  const owner = member && records.ownerOf(member.id);
  if (!member || !owner || member.userId !== caller.user.id || !isCurrent(member)) throw missing();
  access.enter(owner);
  for (const old of records.list(CODES, owner, { subscriptionSubscriberId: member.id })) records.remove(old.id);
  return records.insert(CODES, owner, {
    subscriptionSubscriberId: member.id,
    subscriptionSubscriberDetailId: Number(body.subscriptionSubscriberDetailId) || null,
    code: randomUUID(),
    barcode: String(randomInt(10 ** 11, 10 ** 12)),
    expiresAt: new Date(Date.now() + VALID_MS).toISOString(),
    usedAt: null,
    createdAt: new Date().toISOString(),
  });
}

/** Takes the code that somebody shows; nobody gets in with it a second time. */
function takeCode(call: Call): Row | null {
  const { records, owner, body } = call;
  const [known] = (['code', 'barcode'] as const).flatMap(field =>
    body[field] ? records.list(CODES, owner, { [field]: String(body[field]) }) : [],
  );
  const now = new Date().toISOString();
  if (!known || known.usedAt || known.expiresAt < now) return null;
  const member = records.getOwn(owner, 'subscribers', known.subscriptionSubscriberId);
  if (!member || !isCurrent(member)) return null;
  return { ...records.update(known, { usedAt: now }), subscriptionSubscriber: withPlan(call)(member) };
}

const letIn: Answer = call => {
  const used = takeCode(call);
  if (!used) throw missing();
  return used;
};

/** The membership behind the code of a member, or those behind the card of a customer. */
function verifyMembership(call: Call) {
  const { records, owner, body } = call;
  const subscriptionCode = takeCode(call);
  if (subscriptionCode) return { type: 'subscription-code', subscriptionCode, memberships: [] };
  const read = String(body.code || body.barcode || '');
  const [card] = ['code', 'cardNumber'].flatMap(field => records.list('platform-cards', owner, { [field]: read }));
  if (!read || card?.status !== 'active') throw missing();
  const customer = card.customerId ? records.get('customers', card.customerId) : null;
  const own = card.customerId ? records.list('subscribers', owner, { requestCustomerId: card.customerId }) : [];
  return { type: 'card', card: { ...card, customer }, memberships: own.filter(isCurrent).map(withPlan(call)) };
}

/** The membership plans that are sold, and who has joined. */
export const subscriptions: Family = {
  rules: {
    'POST SUBSCRIPTION_BUSINESS_MEMBERSHIP_VERIFY': byStaff(verifyMembership),
    'POST SUBSCRIPTION_BUSINESS_SUBSCRIBER_VERIFY': byStaff(letIn),
    'POST SUBSCRIPTION_USER_SUBSCRIBER_CODE': byCustomerToo(
      shown('id subscriptionSubscriberId subscriptionSubscriberDetailId code barcode expiresAt'),
      issueCode,
    ),
  },
  resources: {
    subscriptions: byManager({ list: 'subscriptions', public: planFields, compose: () => withTags }),
    subscribers: byStaff({
      list: 'subscriptionsSubscribers',
      readOnly: true,
      search: ['requestCustomerId>fullName', 'subscriptionId>name'],
      filters: ['status', 'subscriptionId', 'requestCustomerId'],
      order: ['-createdAt'],
      page: 25,
      views: { 'advanced-search': {} },
    }),
    'subscription-activities': byStaff({
      list: 'subscriptionsActivities',
      readOnly: true,
      filters: ['requestCustomerId'],
      order: ['-createdAt'],
      page: 25,
    }),
  },
};
