import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { type Call, findsEntry, forbidden, hasRight, missing } from '../../rest/call';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { SESSIONS } from '../tables/tableRecords';

/** An order and in what part the caller stands to it. */
export interface OrderAccess {
  order: Row;
  owner: OwnerPath;
  /** Works for the business, or is the professional herself; else the customer who ordered. */
  byStaff: boolean;
}

/** An order of any account that the address lets the caller into; customers find their own. */
export function openOrder(call: Call, id: unknown): OrderAccess {
  return requireSeen(call, orderToPay(call, id));
}

/** The same for whoever only looks: also the person who keeps it, since she has its link. */
export const readOrder = (call: Call, id: unknown): OrderAccess =>
  requireSeen(call, find(call, id, ['requestUserId', 'keeperUserId']));

/** Whoever is signed in tells of money that was taken, also for what a colleague has sold and somebody has paid since. */
export const orderToPay = (call: Call, id: unknown): OrderAccess => find(call, id, ['requestUserId']);

function find({ records, caller, access }: Call, id: unknown, people: string[]): OrderAccess {
  const order = records.get('orders', Number(id));
  const owner = order && records.ownerOf(order.id);
  if (!order || !owner) throw missing();
  const isOwn = people.some(field => order[field] === caller.user.id);
  const byStaff = access.enter(owner, isOwn ? forbidden : missing);
  if (!byStaff && !isOwn) throw missing();
  return { order, owner, byStaff };
}

/** Whoever comes to a table where guests still sit has to know what they have paid. */
function isSeated(records: Records, { restaurantTableSessionId }: Row) {
  const session = restaurantTableSessionId && records.get(SESSIONS, restaurantTableSessionId);
  return !!session && !session.closedAt;
}

/**
 * What still waits for somebody is the whole team's. What was paid or called off is seen by those who had to do with it, and
 * by whoever finds everybody's in the lists.
 */
export function isSeen(call: Call, { order, owner, byStaff }: OrderAccess): boolean {
  const { records, caller } = call;
  const isOver = order.paymentStatus === 'completed' || order.orderStatus === 'canceled';
  if (!byStaff || !isOver || isSeated(records, order)) return true;
  const of = (collection: string, field: string) =>
    records.list(collection, owner, { orderId: order.id }).map(row => row[field]);
  const people = [
    order.sellerUserId,
    order.userId,
    ...(order.orderStatusChanges ?? []).map(({ userId }: Row) => userId),
  ];
  return (
    hasRight(records, caller, owner, Permission.VIEW_ALL_ORDERS) ||
    [...people, ...of('transactions', 'collectorUserId'), ...of('services', 'professionalUserId')].includes(
      caller.user.id,
    )
  );
}

function requireSeen(call: Call, access: OrderAccess): OrderAccess {
  if (!isSeen(call, access)) throw missing();
  return access;
}

/** Where a new order belongs: to the business or professional that it names, else to the caller. */
export function accountOfNewOrder(call: Call, record: Record<string, any>): Omit<OrderAccess, 'order'> {
  const { records, caller, access } = call;
  const businessId = Number(record.businessId);
  const userId = Number(record.userId) || caller.user.id;
  if (!records.get(businessId ? 'businesses' : 'users', businessId || userId)) throw missing();
  const owner: OwnerPath = businessId ? `businesses/${businessId}` : `users/${userId}`;
  return { owner, byStaff: access.enter(owner) };
}

/** Customers are known to their own account: naming the number of somebody else's tells nothing of her. */
export const ownCustomerId = (records: Records, owner: OwnerPath, id: unknown): number | null =>
  id && records.ownerOf(Number(id)) === owner ? Number(id) : null;

/** A role that keeps somebody from selling may still let her book appointments and serve tables. */
export function requireSelling({ records, caller }: Call, order: Record<string, any>) {
  const owner = `businesses/${Number(order.businessId)}` as const;
  const ways = [
    Permission.LAUNCHER_PLACE_ORDER,
    ...(order.services?.length ? [Permission.LAUNCHER_APPOINTMENTS] : []),
    ...(order.restaurantTableSessionId ? [Permission.LAUNCHER_FINE_DINING] : []),
  ];
  if (!ways.some(way => findsEntry(records, caller, owner, way))) throw forbidden();
}
