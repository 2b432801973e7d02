import { type Call, missing } from '../rest/call';
import type { Family } from '../rest/family';
import type { Row } from '../rest/records';
import { shown } from '../rest/shown';
import { byManager, byStaff } from '../rest/who';

const withTags = ({ tagIds = [], ...plan }: Row) => ({
  ...plan,
  subscriptionTagAssignations: tagIds.map((tagId: number) => ({ tagId, subscriptionId: plan.id })),
});

/** What is read before anybody joins. */
const planFields = shown('id name description price currency userId businessId');

/** The memberships behind the code of one, or behind the card of a customer. */
function verifyMembership({ records, owner, body }: Call) {
  const read = String(body.code || body.barcode || '');
  const isCurrent = ({ status }: Row) => status === 'active' || status === 'marked-cancellation';
  const withPlan = (member: Row): Row => ({
    ...member,
    subscription: records.get('subscriptions', member.subscriptionId),
  });
  const all = records.list('subscribers', owner).filter(isCurrent).map(withPlan);
  const own = all.filter(({ code }) => read && code === read);
  if (own.length) return { type: 'membership', memberships: own };
  const [card] = ['code', 'cardNumber'].flatMap(field => records.list('platform-cards', owner, { [field]: read }));
  if (!read || card?.status !== 'active') throw missing();
  const memberships = all.filter(({ requestCustomerId }) => requestCustomerId === card.customerId);
  const customer = card.customerId ? records.get('customers', card.customerId) : null;
  return { type: 'card', card: { ...card, customer }, memberships: card.customerId ? memberships : [] };
}

/** The membership plans that are sold, and who has joined. */
export const subscriptions: Family = {
  rules: { 'POST SUBSCRIPTION_BUSINESS_MEMBERSHIP_VERIFY': byStaff(verifyMembership) },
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
