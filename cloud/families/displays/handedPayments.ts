import type { Collector } from '@/models/orders/Collector';
import { Refusal } from '../../http';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { tellOfUnclearCard } from '../orders/notices';

/** Orders whose money another device takes, for as long as it has not said how that has ended. */
export const HANDED = 'handed-payments';
const DAY_MS = 24 * 60 * 60 * 1000;

/** Shown with the order, so that no till takes the same money meanwhile. */
export function collectorOf(records: Records, owner: OwnerPath, order: Row): Collector | null {
  if (order.paymentStatus === 'completed') return null;
  const handed = records.list(HANDED, owner, { orderId: order.id }).at(-1);
  // A device that was never heard of again keeps nobody from paying for ever.
  if (!handed || Date.now() - Date.parse(handed.createdAt) > DAY_MS) return null;
  return { request: handed.request, name: handed.name };
}

/** Whoever had the order open before must not take the same money. A card that was charged is told of all the same. */
export function requireHere(records: Records, owner: OwnerPath, order: Row, requestId: unknown) {
  const collector = collectorOf(records, owner, order);
  if (collector && !collector.request.endsWith(`/${requestId}`))
    throw new Refusal(409, 'payment/handed_over', 'Another device takes the money of this order');
}

export function handOver(records: Records, owner: OwnerPath, order: Row, collector: Collector) {
  records.insert(HANDED, owner, { ...collector, orderId: order.id, createdAt: new Date().toISOString() });
}

/** The customer waits there until somebody has looked at the terminal, and no cashier has that order open. */
export function askCashiers(records: Records, requestId: string, isUnclear: boolean) {
  const handed = records.list(HANDED, null).find(({ request }) => request.endsWith(`/${requestId}`));
  if (!handed || (handed.isUnclear ?? false) === isUnclear) return;
  records.update(handed, { isUnclear });
  if (isUnclear) tellOfUnclearCard(records, records.get('orders', handed.orderId)!, handed.name);
}

/** The device has said how it ended, or has never begun. */
export function takeBack(records: Records, requestId: string) {
  for (const { id, request } of records.list(HANDED, null)) if (request.endsWith(`/${requestId}`)) records.remove(id);
}
