import { dayDifference, formatDateHour, localizedFormat, startOfDay } from '@/foundation/format/dates';
import { finding } from '@/foundation/texts/consumers/finding';
import { textsOf } from '@/foundation/texts/Localization';
import type { Order } from '@/models/orders/Order';
import { OrderStatus } from '@/models/orders/Order';
import { type Service, ServiceStatus } from '@/models/orders/Service';

const texts = textsOf(finding);

const RUNNING: (ServiceStatus | null)[] = [ServiceStatus.IN_PROGRESS, ServiceStatus.ON_THE_WAY];

const startOf = ({ reservationDate }: Service) => Number(reservationDate ?? Number.MAX_SAFE_INTEGER);

/** The visit that comes next, or the last one once all are over. Goods have none. */
export function nextVisit({ services }: Order): Service | null {
  const inOrder = [...(services ?? [])].sort((one, other) => startOf(one) - startOf(other));
  return inOrder.find(one => one.isPending()) ?? inOrder.at(-1) ?? null;
}

/** When she is expected; what is made for her now comes before every visit. */
const dueAt = (order: Order) => Number(nextVisit(order)?.reservationDate ?? 0);
export const soonestFirst = (orders: readonly Order[]) => [...orders].sort((one, other) => dueAt(one) - dueAt(other));

/** "Tomorrow, January 4": people think in days first. */
export function dayOf(date: Date, now = new Date()): string {
  const day = localizedFormat(date, texts.getLanguage() === 'en' ? 'MMMM d' : 'd MMMM');
  const ahead = date < startOfDay(now) ? -1 : (dayDifference(now, date) ?? -1);
  const name = [texts.home_today, texts.home_tomorrow][ahead] ?? localizedFormat(date, 'EEEE');
  return `${name.charAt(0).toUpperCase()}${name.slice(1)}, ${day}`;
}

/** The hour and, where clocks have twelve, its half of the day. */
export const hourOf = (date: Date) => formatDateHour(date).replace(/^0/, '').split(' ');

/** Shops close an order when they get to it; for her it is over with the last visit. */
const isDone = ({ orderStatus, products, services }: Order) =>
  orderStatus === OrderStatus.COMPLETED ||
  (!products?.length && !!services?.length && services.every(({ status }) => status === ServiceStatus.COMPLETED));
const isUnpaid = (order: Order) => isDone(order) && !order.isPaid();

/** Whether she still waits for something, or somebody for her money. */
export const isOngoing = (order: Order) => !isDone(order) || !order.isPaid();

const isAccepted = (order: Order) => order.orderStatus === OrderStatus.IN_PROGRESS && !isDone(order);
const isAsked = ({ orderStatus }: Order) => orderStatus === OrderStatus.REQUESTED;
const isVisit = (order: Order) => !!nextVisit(order)?.reservationDate;
const isRunning = (order: Order) => {
  const visit = nextVisit(order);
  return isAccepted(order) && (!visit || RUNNING.includes(visit.status));
};

/** Nobody has seen to it on its day, and nobody comes any more. */
export function isBygone(order: Order, now = new Date()) {
  const visit = nextVisit(order);
  const date = visit?.isPending() ? visit.getReservationDate() : null;
  return !!date && date < startOfDay(visit!.shownThere(now));
}

/**
 * Under way first, then the next visit that was agreed upon, unless she has asked for one before it. Without any, what is
 * still to be paid comes before what was only asked for. The cloud sends the soonest first.
 */
export const findFeatured = (orders: readonly Order[]): Order | null =>
  orders.find(isRunning) ??
  (orders.some(isAccepted)
    ? orders.find(one => isAccepted(one) || (isAsked(one) && isVisit(one)))
    : orders.find(isUnpaid)) ??
  orders.find(isAsked) ??
  null;

/** A visit that was agreed upon days ahead is under way for the shop, and still to come for her. */
export function titleOf(order: Order): string {
  if (isUnpaid(order)) return texts.home_appointment_payment_pending;
  const visit = nextVisit(order);
  if (!visit)
    return order.orderStatus === OrderStatus.IN_PROGRESS ? texts.home_currently_title : texts.home_order_title;
  return RUNNING.includes(visit.status) ? texts.home_currently_title : texts.home_upcoming_title;
}
