import {
  type OrderWorkstationTask,
  OrderWorkstationTaskStatus as Status,
  type TaskModifier,
} from '@/models/workstations/OrderWorkstationTask';

// What the news of a station mean for its list of tasks. A changed task takes the place of the old one, so whoever shows
// the others need not draw them again.

type Modifiers = readonly TaskModifier[] | null | undefined;

const isFoundIn = (all: Modifiers, { name, quantity }: TaskModifier) =>
  all?.find(one => one.name === name)?.quantity === quantity;

/** Whatever their order. */
export const hasModifiersDetailsChanged = (before: Modifiers, after: Modifiers) =>
  (before?.length ?? 0) !== (after?.length ?? 0) ||
  !(after ?? []).every(one => isFoundIn(before, one)) ||
  !(before ?? []).every(one => isFoundIn(after, one));

const noteOf = (text: string | null) => text?.trim() || null;

/** Whether there is something else to do than before, or to mind: the order's note may name an allergy. */
export const hasTaskRelevantChanges = (before: OrderWorkstationTask, after: OrderWorkstationTask) =>
  before.name !== after.name ||
  before.quantity !== after.quantity ||
  noteOf(before.itemNotes) !== noteOf(after.itemNotes) ||
  noteOf(before.notes) !== noteOf(after.notes) ||
  hasModifiersDetailsChanged(before.modifiersDetails, after.modifiersDetails);

const isSameTask = (one: OrderWorkstationTask, other: OrderWorkstationTask) => String(one.id) === String(other.id);
const timeOf = (date: Date | null) => date?.getTime() ?? 0;
const byAge = (one: OrderWorkstationTask, other: OrderWorkstationTask) =>
  timeOf(one.createdAt) - timeOf(other.createdAt);

/** The newer one of two that are the same task: an answer and the live news overtake each other. */
const newerOf = (held: OrderWorkstationTask, told: OrderWorkstationTask) =>
  timeOf(told.updatedAt) > timeOf(held.updatedAt) ? told : held;

/** Whether nobody has touched it for so long, and its time is long over, too: what takes a day is made for a day. */
export const isForgotten = (task: OrderWorkstationTask, since: Date) =>
  [task.updatedAt, task.startedAt, task.estimatedCompletionAt].every(time => timeOf(time) < since.getTime());

interface News {
  tasks: OrderWorkstationTask[];
  /** There is something new to do. */
  hasMore: boolean;
  /** Something need not be done any more. */
  hasCanceled: boolean;
}

/** `told` are all open and canceled tasks of the station. What is held and not among them has been finished. */
export function applyNews(held: readonly OrderWorkstationTask[], told: readonly OrderWorkstationTask[]): News {
  const news: News = { tasks: [], hasMore: false, hasCanceled: false };
  for (const task of told) {
    const known = held.find(one => isSameTask(one, task));
    const wasWanted = !!known && known.quantity !== 0;
    if (task.status === Status.CANCELED) {
      news.hasCanceled ||= wasWanted;
      continue;
    }
    const current = known ? newerOf(known, task) : task;
    news.tasks.push(current);
    if (current.quantity === 0) {
      news.hasCanceled ||= wasWanted;
      continue;
    }
    const isNews = !known || (current !== known && hasTaskRelevantChanges(known, current));
    news.hasMore ||= isNews && task.undeclared('silent') !== true;
  }
  news.tasks.sort(byAge);
  return news;
}

/** Takes what the server has answered to a change. */
export const applyAnswer = (held: readonly OrderWorkstationTask[], answered: readonly OrderWorkstationTask[]) =>
  held.map(task => {
    const answer = answered.find(one => isSameTask(one, task));
    return answer ? newerOf(task, answer) : task;
  });
