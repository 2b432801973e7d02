/*
 * Lists, counts and searches the memberships of an account. All three answers first write the
 * present status to the stored members, because filters and counts go by what is stored. The list
 * and the search then share one resource description; the search adds a permission check and
 * narrows the result to the members behind an order, a transaction or a card's last digits.
 */
import { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { type Call, findsEntry, forbidden } from '../../rest/call';
import type { Row } from '../../rest/records';
import { listOf, type Resource } from '../../rest/resources';
import type { Where } from '../../rest/search';
import type { Answer } from '../../rest/who';
import { memberComposer, refreshMembers } from './members';

const STATUSES = ['active', 'pending-payment', 'processing', 'payment-failed', 'marked-cancellation', 'canceled'];

export const members: Resource = {
  model: SubscriptionSubscriber,
  list: 'subscriptionsSubscribers',
  readOnly: true,
  search: [
    'id',
    'reference',
    'requestCustomerId>customers.fullName',
    'requestCustomerId>customers.email',
    'requestCustomerId>customers.phoneNumber.digits',
    'requestCustomerId>customers.licensePlates',
    'subscriptionId>subscriptions.name',
  ],
  filters: ['status', 'subscriptionId', 'requestCustomerId', 'createdAt'],
  parts: {
    reference: 'reference',
    customerName: 'requestCustomerId>customers.fullName',
    customerPhone: 'requestCustomerId>customers.phoneNumber.digits',
    customerEmail: 'requestCustomerId>customers.email',
  },
  // Devices put the initials between them.
  order: ['requestCustomerId>customers.fullName', '-createdAt'],
  links: ['requestCustomerId'],
  // A composer remembers the plans it has read and when today began, so it is made from the call
  // at hand and not kept here.
  compose: ({ records, owner }) => memberComposer(records, owner),
};

export const readMembers: Answer = call => {
  // Composing a row updates it too, but only after it was picked: without this, a filter for
  // active could show a member whose payment is due.
  refreshMembers(call.records, call.owner);
  return listOf(call, 'subscribers', members);
};

export const countMembers: Answer = ({ records, owner }) => {
  // Nothing is composed here, so this alone brings the counted statuses up to date.
  refreshMembers(records, owner);
  return {
    subscriptionCounts: STATUSES.map(status => ({
      status,
      quantity: records.count('subscribers', owner, { where: { status } }),
    })),
  };
};

/** The members whose orders or payments are meant. */
function membersOf({ records, owner, query }: Call): number[] | null {
  const asked = (name: string) => query.get(name)?.trim() || null;
  const found: number[][] = [];
  // Each look adds one list of member ids, even an empty one, so that "asked and not found"
  // differs from "not asked".
  const look = (collection: string, where: Where, field: string) =>
    found.push(records.find(collection, owner, { where }).map((row: Row) => row[field]));
  const [orderId, transactionId, last4] = ['orderId', 'transactionId', 'last4'].map(asked);
  if (orderId)
    look('orders', { 'id|sequence|reference': [orderId, Number(orderId) || 0] }, 'requestSubscriptionSubscriberId');
  if (transactionId) look('transactions', { id: [Number(transactionId) || 0] }, 'subscriptionSubscriberId');
  if (last4)
    look('transactions', { 'tenders[].processorTerminalTransaction.last4': [last4] }, 'subscriptionSubscriberId');
  // Null means that nothing was asked; it also keeps the reduce below, which has no starting
  // value, from an empty array.
  if (!found.length) return null;
  // All that was asked must fit: [4, 9] by order and [9, 12] by card leave [9]. Orders and
  // payments without a membership drop out at the end.
  return found.reduce((all, ids) => all.filter(id => ids.includes(id))).filter(Boolean);
}

/** What is typed into the search of the list arrives as a number, and may be a name, a phone or a plate as well. */
export const searchMembers: Answer = call => {
  const { records, caller, owner } = call;
  const isAboutOne = !!call.query.get('requestCustomerId');
  // Asking about one named customer needs no such permission; searching among all of them does.
  if (!isAboutOne && !findsEntry(records, caller, owner, BusinessRolePermissionsEnum.LAUNCHER_CUSTOMERS))
    throw forbidden();
  refreshMembers(call.records, call.owner);
  // A copy, so that the search words set here do not change the query of the call.
  const query = new URLSearchParams(call.query);
  const words = query.get('id');
  if (words) query.set('search', words);
  const ids = membersOf(call);
  // Null adds no condition, while an empty list remains one.
  return listOf(call, 'subscribers', members, { query, where: ids ? { id: ids } : {} });
};
