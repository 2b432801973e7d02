import { sumOf } from '@/models/amounts';
import { plateOf } from '@/models/customers/plates';
import { serviceReference } from '@/models/orders/kitchenTickets';
import { fullNameOf } from '../../identity/people';
import type { Records, Row } from '../../rest/records';
import { nameOfTable } from '../tables/tableRecords';

type Fields = Record<string, any>;

/** The ids of an order's lines begin after this one, so that a line tells its order. */
export const lineIdsAfter = (orderId: number) => orderId * 10_000;
export const orderIdOfLine = (id: number) => Math.floor(id / 10_000);

/** Whether anybody may begin to make it. */
export const isBegun = ({ orderStatus, orderState }: Row) =>
  ['in-progress', 'completed'].includes(orderStatus) && orderState !== 'pending-request-approval';

/** Whether those who make what has this tag begin once it is paid, and not before. */
export const waitsForMoney = ({ isPaidFirst }: Row, tag?: Row) =>
  isPaidFirst === true || tag?.triggerAfterPayment === true;

export const platesIn = (cars: Fields[]) => cars.map(car => plateOf(car?.licensePlate)).filter(Boolean);
/** Of the cars that somebody at the sale has seen. */
export const seenPlates = ({ metadata }: Row) => platesIn([metadata ?? []].flat());

/** What those who make it read of a line. */
export const workOf = (line: Fields, ids: Fields) => ({
  ...ids,
  lineReference: line.orderReference ?? null,
  itemId: line.itemId ?? null,
  subscriptionSubscriberId: line.subscriptionSubscriberId ?? null,
  name: line.name ?? '',
  quantity: Number(line.quantity ?? 1),
  modifiersDetails: (line.modifiersDetails ?? []).map(({ name, quantity }: Fields) => ({ name, quantity })),
  itemNotes: line.notes ?? null,
});

/** The line that a task of a screen stands for. */
export const lineOfTask = ({ lineReference: reference, orderProductId, serviceItemId }: Fields) => ({
  reference,
  orderProductId,
  serviceItemId,
});

/** What customers were promised back by item, and nobody has withdrawn. */
export const refundsOf = (records: Records, orderId: number) =>
  records.list('order-refunds', null, { orderId }).filter(({ status }) => status !== 'canceled');

/** How many units of a line nobody needs any more, because their money goes back. */
function countReturned(records: Records, order: Row) {
  const refunds = order.orderRefunds ? refundsOf(records, order.id) : [];
  const lines: Fields[] = refunds.flatMap(({ products, serviceItems }) => [...products, ...serviceItems]);
  return (ids: Fields) => {
    const isMeant = (line: Fields) => Object.entries(ids).every(([name, id]) => line[name] === id);
    return sumOf(lines.filter(isMeant), line => line.quantity);
  };
}

/**
 * Products and services alike, with how many units of each are still wanted. A service is done once, and so is a dish that
 * guests have shared out among their orders.
 */
export function wantedLines(records: Records, order: Row, services: Row[]) {
  const returned = countReturned(records, order);
  const lines: { line: Fields; ids: Fields }[] = [
    ...(order.products ?? []).map((line: Fields) => ({
      line: { ...line, quantity: Number(line.quantity ?? 1) - (line.madeElsewhere ?? 0) },
      ids: { orderProductId: line.id },
    })),
    ...services.flatMap(({ reference, serviceItems }) =>
      serviceItems.map((line: Fields, at: number) => ({
        line: { ...line, orderReference: serviceReference(reference, at), quantity: 1 },
        ids: { serviceItemId: line.id },
      })),
    ),
  ];
  return lines.map(({ line, ids }) => ({
    line,
    ids,
    left: Math.max(0, line.quantity - returned(ids)),
  }));
}

/** What the plan of the buyer's membership says of a period of it, and of what it gives. */
function planTagIds(records: Records, order: Row, { type, itemId }: Fields): number[] {
  const isOfPlan = type === 'renewal' || order.membershipUses?.some((use: Fields) => use.itemId === itemId);
  const member = isOfPlan && records.get('subscribers', order.requestSubscriptionSubscriberId);
  return (member && records.get('subscriptions', member.subscriptionId)?.tagIds) || [];
}

/** The tags that say who makes it. What is not in the catalog names them itself. */
export function tagIdsOf(records: Records, order: Row, line: Fields): number[] {
  const ofItem = (line.itemId && records.get('items', line.itemId)?.itemTagIds) || [];
  const own = (line.metadata?.kitchenTags ?? []).map(({ id }: Fields) => id);
  const ways = [ofItem, planTagIds(records, order, line), own];
  return ways.find(ids => ids.length) ?? [];
}

export function customerOf(
  records: Records,
  { requestCustomerId, requestUserId, restaurantTableSessionId }: Row,
): string | null {
  const customer = requestCustomerId && records.get('customers', requestCustomerId);
  const user = !customer && requestUserId && records.get('users', requestUserId);
  const name = (!customer?.default && customer?.fullName) || (user && fullNameOf(user));
  return name || nameOfTable(records, restaurantTableSessionId);
}
