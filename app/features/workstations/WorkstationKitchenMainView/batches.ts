import type { OrderWorkstationTask } from '@/models/workstations/OrderWorkstationTask';

/** What an order adds later than this is a card of its own. */
const GAP_MS = 300_000;

const createdAt = (task: OrderWorkstationTask) => task.createdAt?.getTime() ?? 0;

/**
 * The cards of the kitchen: each holds what one order asked of one place at about the same time, the newest first, as are
 * the cards.
 */
export function getTasksGroupedByOrder(tasks: readonly OrderWorkstationTask[]): OrderWorkstationTask[][] {
  const groups = new Map<string, OrderWorkstationTask[]>();
  for (const task of tasks) {
    const key = `${task.orderId ?? 0} ${task.tagId ?? 0}`;
    groups.set(key, [...(groups.get(key) ?? []), task]);
  }
  const batches: OrderWorkstationTask[][] = [];
  for (const group of groups.values()) {
    let last: OrderWorkstationTask | null = null;
    for (const task of group.sort((one, other) => createdAt(one) - createdAt(other))) {
      if (last && createdAt(task) - createdAt(last) <= GAP_MS) batches.at(-1)!.unshift(task);
      else batches.push([task]);
      last = task;
    }
  }
  return batches.sort(([one], [other]) => createdAt(other) - createdAt(one));
}
