/*
 * Compares the kitchen lines of an order with an earlier set and turns each present line into a
 * workstation task. A changed line carries its old values in the task; new and removed lines are
 * told in a separate comparison. Lines are matched by their id keys, so both sets must hold the
 * same kind of ids.
 */
import type { KitchenLine } from '@/models/orders/KitchenTicket';
import type { Order } from '@/models/orders/Order';
import { OrderWorkstationTask } from '@/models/workstations/OrderWorkstationTask';
import { deduplicateRemovedDetails, getItemIdKeyFromDetail } from './details';

type Modifiers = readonly { name?: string | null; quantity?: number | null }[];

const namesake = (modifiers: Modifiers, name?: string | null) => modifiers.find(other => other.name === name);

/** Previous modifiers that are gone, or there in another quantity. */
export const getReplacedModifiers = (current: Modifiers, previous: Modifiers) =>
  previous.filter(modifier => {
    const now = namesake(current, modifier.name);
    return !now || now.quantity !== modifier.quantity;
  });

/**
 * The last check matters when names repeat: going from [a, a] to [a, b] in equal quantities keeps
 * the length and replaces nothing, yet b is new.
 */
export const hasModifierChangesFromComparison = (current: Modifiers, previous: Modifiers) =>
  current.length !== previous.length ||
  getReplacedModifiers(current, previous).length > 0 ||
  current.some(modifier => !namesake(previous, modifier.name));

/** What has happened to an order since the kitchen was last told; keys are those of `getItemIdKeyFromDetail`. */
export interface OrderComparison {
  added: string[];
  removed: KitchenLine[];
}

const taskOf = (order: Order, detail: KitchenLine, previous: KitchenLine | null) =>
  new OrderWorkstationTask().deserialize({
    orderId: order.id,
    orderProductId: detail.orderProductId,
    serviceItemId: detail.serviceItemId,
    name: detail.name,
    quantity: detail.quantity,
    modifiersDetails: detail.modifiers,
    notes: detail.notes,
    previousData: previous && {
      quantity: previous.quantity,
      modifiersDetails: previous.modifiers,
      notes: previous.notes,
    },
  });

/**
 * Strict equality, so null and an empty note would count as a change. The name is not compared: a
 * renamed line alone is no news.
 */
const hasChanged = (now: KitchenLine, before: KitchenLine) =>
  now.quantity !== before.quantity ||
  now.notes !== before.notes ||
  hasModifierChangesFromComparison(now.modifiers, before.modifiers);

export const isNew = (task: OrderWorkstationTask, comparison: OrderComparison | null) =>
  !!comparison?.added.includes(getItemIdKeyFromDetail(task) ?? '');
/**
 * Removed lines have no task, so they must be read from `comparison.removed`.
 */
export const isNews = (task: OrderWorkstationTask, comparison: OrderComparison | null) =>
  task.previousData !== null || isNew(task, comparison);

/** Sorts the lines into new, changed, removed and unchanged ones. Without a `before` nothing has changed. */
export function buildCategorizedItemsFromOrder(
  order: Order,
  now: readonly KitchenLine[],
  before: readonly KitchenLine[] | null,
) {
  const known = new Map(before?.map(detail => [getItemIdKeyFromDetail(detail), detail]));
  const current = new Set(now.map(getItemIdKeyFromDetail));
  const tasks = now.map(detail => {
    const previous = known.get(getItemIdKeyFromDetail(detail)) ?? null;
    // Old values are passed on only if something differs, because `isNews` takes any
    // `previousData` for a change.
    return taskOf(order, detail, previous && hasChanged(detail, previous) ? previous : null);
  });
  // Before: A twice, B once; now: A three times, C once. A's task remembers 2, C's key is in
  // `added` and B is in `removed`.
  const comparison: OrderComparison | null = before && {
    added: now.flatMap(detail => {
      const key = getItemIdKeyFromDetail(detail);
      return key && !known.has(key) ? [key] : [];
    }),
    removed: deduplicateRemovedDetails(before.filter(detail => !current.has(getItemIdKeyFromDetail(detail)))),
  };
  return { tasks, comparison };
}
