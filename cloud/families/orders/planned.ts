import type { Records, Row } from '../../rest/records';
import { tagIdsOf, wantedLines } from './lines';

// What is ordered for later. The screens of a kitchen hear of it when it is time to begin, its printers at once, with the
// time for which it is wanted: paper can wait on its hook, and no device has to be awake for it.

type Fields = Record<string, any>;

/** The orders of which somebody has yet to begin something, and when. */
const PLANNED = 'planned-orders';

const MINUTE_MS = 60_000;
/** Whoever plans an order starts from the present moment: what is wanted so soon after it is wanted at once. */
const AT_ONCE_MS = 5 * MINUTE_MS;
/** For what nobody has said how long it takes. */
const USUAL_MINUTES = 30;
const LOOK_MS = 15_000;

/** What has been planned for a line of an order. */
export interface Wish {
  /** For when it is wanted; null at once. */
  wantedAt: string | null;
  /** How many units somebody has made since, ahead of time or without a screen. */
  made: number;
}

/** What is made for an appointment is wanted when that begins; anything else when it is to be ready or on its way. */
function wishesOf(records: Records, order: Row, services: Row[]) {
  const [plan] = records.list('fulfillments', null, { orderId: order.id });
  const plannedAt = Date.parse(plan?.plannedAt ?? plan?.createdAt);
  const isLater = (time: string | null | undefined): time is string =>
    !!time && Date.parse(time) > plannedAt + AT_ONCE_MS;
  const items: Record<string, Fields> = plan?.items ?? {};
  const first = (times: (string | null | undefined)[]) => times.filter(isLater).sort()[0];
  const visits = services.flatMap(({ reservationDate }) => reservationDate ?? []).sort();

  return ({ orderProductId, serviceItemId }: Fields): Wish => {
    if (serviceItemId) {
      const isIts = ({ serviceItems }: Row) => serviceItems.some(({ id }: Fields) => id === serviceItemId);
      return { wantedAt: services.find(isIts)?.reservationDate ?? null, made: 0 };
    }
    if (!plan) return { wantedAt: (order.behavior === 'appointment' && visits[0]) || null, made: 0 };
    const own = items[orderProductId];
    // What was added since is wanted with the rest.
    const ready = own ? [own.expectedCompletionAt] : Object.values(items).map(item => item.expectedCompletionAt);
    const isMade = isLater(own?.completedAt) && Date.parse(own.completedAt) <= Date.now();
    return {
      wantedAt: first(ready) ?? first([plan.delivery?.expectedDeliveryAt]) ?? null,
      made: isMade ? (own.fulfilledQuantity ?? 0) : 0,
    };
  };
}

/** What is wanted of an order, for when, and the tags that say who makes it. */
export function plannedLines(records: Records, order: Row, services: Row[]) {
  const wishOf = wishesOf(records, order, services);
  return wantedLines(records, order, services).map(({ line, ids, left }) => ({
    ...{ line, ids, left },
    ...wishOf(ids),
    tagIds: tagIdsOf(records, order, line),
  }));
}

/** When the screen of a tag has to hear of what is wanted then. */
export const beginOf = (wantedAt: string, { startAfterTime, estimatedCompletionTime }: Row) =>
  Date.parse(wantedAt) -
  ((Number(startAfterTime) || 0) + (Number(estimatedCompletionTime) || USUAL_MINUTES)) * MINUTE_MS;

/** Remembers when the next dishes of an order have to begin, also while the cloud is not running. */
export function wakeFor(records: Records, order: Row, begins: readonly number[]) {
  const [known] = records.list(PLANNED, null, { orderId: order.id });
  if (!begins.length) {
    if (known) records.remove(known.id);
    return;
  }
  const beginsAt = new Date(Math.min(...begins)).toISOString();
  if (!known) records.insert(PLANNED, records.ownerOf(order.id)!, { orderId: order.id, beginsAt });
  else if (known.beginsAt !== beginsAt) records.update(known, { beginsAt });
}

/** Has `begin` called for each order once it is time for something of it. */
export function watchPlanned(records: Records, begin: (order: Row) => void) {
  const look = () => {
    if (!records.isOpen()) return clearInterval(watch);
    const now = new Date().toISOString();
    for (const { id, orderId, beginsAt } of records.list(PLANNED))
      if (beginsAt <= now)
        records.atomically(() => {
          const order = records.get('orders', orderId);
          if (order) begin(order);
          else records.remove(id);
        });
  };
  const watch = setInterval(look, LOOK_MS).unref();
}
