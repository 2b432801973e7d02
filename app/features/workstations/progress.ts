import { type OrderProgress, WorkstationOrderStatus } from '@/models/workstations/Workstation';

const MINUTE_MS = 60_000;

const select = (orders: readonly OrderProgress[], status: WorkstationOrderStatus) =>
  orders.filter(({ orderStatus }) => orderStatus === status);

/** Whose order has just been finished stands first. */
export const getReadyOrders = (orders: readonly OrderProgress[]) =>
  select(orders, WorkstationOrderStatus.COMPLETED).sort(
    (one, other) => Number(other.completedAt) - Number(one.completedAt),
  );

/** Whoever has waited longest stands first. */
export const getInProgressOrders = (orders: readonly OrderProgress[]) =>
  select(orders, WorkstationOrderStatus.PREPARING).sort(
    (one, other) => Number(one.startedAt) - Number(other.startedAt),
  );

/** "<1min", "5min", "2h 5min"; nothing without a date. */
export function getTimeElapsed(since: Date | null, now: number): string {
  if (!since) return '';
  const minutes = Math.floor((now - since.getTime()) / MINUTE_MS);
  if (minutes < 1) return '<1min';
  if (minutes < 60) return `${minutes}min`;
  const rest = minutes % 60;
  return `${Math.floor(minutes / 60)}h${rest ? ` ${rest}min` : ''}`;
}
