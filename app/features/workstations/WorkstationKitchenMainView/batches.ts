import type { OrderWorkstationTask } from '@/models/workstations/OrderWorkstationTask';

/** What an order adds later than this is a card of its own. */
const GAP_MS = 300_000;

const createdAt = (task: OrderWorkstationTask) => task.createdAt?.getTime() ?? 0;

/**
 * The cards of the kitchen: each holds what one order asked of one place at about the same time, the newest first, as are
 * the cards. What was ordered at once stands as the till has it.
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
    const oldestFirst = (one: OrderWorkstationTask, other: OrderWorkstationTask) =>
      createdAt(one) - createdAt(other) || Number(other.id) - Number(one.id);
    for (const task of group.sort(oldestFirst)) {
      if (last && createdAt(task) - createdAt(last) <= GAP_MS) batches.at(-1)!.unshift(task);
      else batches.push([task]);
      last = task;
    }
  }
  return batches.sort(([one], [other]) => createdAt(other) - createdAt(one));
}

/** Names a card for as long as it is there, whatever is added to it. */
export const keyOf = (batch: readonly OrderWorkstationTask[]) => String(batch.at(-1)!.id);

/**
 * The cards of each column, the newest first. A card stays in its column until it goes, so that an order that comes or
 * leaves moves no more than it must under the hands of the cooks. `known` keeps the columns.
 */
export function placeBatches(batches: OrderWorkstationTask[][], known: Map<string, number>, count: number) {
  const isFirst = !batches.some(batch => (known.get(keyOf(batch)) ?? count) < count);
  const columns = Array.from({ length: count }, (): OrderWorkstationTask[][] => []);
  const strangers: OrderWorkstationTask[][] = [];
  batches.forEach((batch, at) => {
    const column = isFirst ? at % count : known.get(keyOf(batch));
    if (column !== undefined && column < count) columns[column].push(batch);
    else strangers.unshift(batch);
  });
  for (const batch of strangers) {
    const shortest = columns.reduce((least, column) => (column.length < least.length ? column : least));
    shortest.push(batch);
  }
  known.clear();
  const age = new Map(batches.map((batch, at) => [batch, at]));
  columns.forEach((column, place) => {
    column.sort((one, other) => age.get(one)! - age.get(other)!);
    for (const batch of column) known.set(keyOf(batch), place);
  });
  return columns;
}
