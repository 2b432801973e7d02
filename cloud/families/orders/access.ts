import { actsFor, type Call, forbidden, missing } from '../../rest/call';
import type { OwnerPath, Row } from '../../rest/records';

/** An order and in what part the caller stands to it. */
export interface OrderAccess {
  order: Row;
  owner: OwnerPath;
  /** Works for the business, or is the professional herself; else the customer who ordered. */
  byStaff: boolean;
}

export function openOrder({ records, caller }: Call, id: unknown): OrderAccess {
  const order = records.get('orders', Number(id));
  const owner = order && records.ownerOf(order.id);
  if (!order || !owner) throw missing();
  const byStaff = actsFor(caller, owner);
  if (!byStaff && order.requestUserId !== caller.user.id) throw missing();
  return { order, owner, byStaff };
}

export function openOrderAsStaff(call: Call, id: unknown): OrderAccess {
  const access = openOrder(call, id);
  if (!access.byStaff) throw forbidden();
  return access;
}

/** Where a new order belongs: to the business or professional that it names, else to the caller. */
export function accountOfNewOrder({ records, caller }: Call, record: Record<string, any>): Omit<OrderAccess, 'order'> {
  const { businessId, userId } = record;
  if (!businessId && !userId) return { owner: `users/${caller.user.id}`, byStaff: true };
  const owner: OwnerPath = businessId ? `businesses/${Number(businessId)}` : `users/${Number(userId)}`;
  if (!records.get(businessId ? 'businesses' : 'users', Number(businessId || userId))) throw missing();
  return { owner, byStaff: actsFor(caller, owner) };
}
