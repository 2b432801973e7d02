import type { Palette } from '@/foundation/palette';
import {
  type OrderWorkstationTask,
  OrderWorkstationTaskStatus as Status,
} from '@/models/workstations/OrderWorkstationTask';

type Times = Pick<OrderWorkstationTask, 'startedAt' | 'estimatedCompletionAt' | 'status'>;

const isRunning = ({ startedAt, status }: Times, now: number) =>
  !!startedAt && startedAt.getTime() <= now && (status === Status.PENDING || status === Status.PREPARING);

/** An order that grows has not begun anew: its card counts from what has waited longest and is still to be made. */
export function findLongestWaiting(tasks: readonly OrderWorkstationTask[]): OrderWorkstationTask {
  const open = tasks.filter(
    ({ status, marked, quantity }) =>
      (status === Status.PENDING || status === Status.PREPARING) && !marked && Number(quantity ?? 1) > 0,
  );
  return open.reduce(
    (longest, task) => (Number(task.startedAt) < Number(longest.startedAt) ? task : longest),
    open[0] ?? tasks[0],
  );
}

const twoDigits = (value: number) => String(value).padStart(2, '0');

/** How long it has been made: 07:05, or 01:02:03. */
export function formatElapsed(task: Times, now: number): string {
  const seconds = isRunning(task, now) ? Math.floor((now - task.startedAt!.getTime()) / 1000) : 0;
  const parts = [Math.floor(seconds / 60) % 60, seconds % 60];
  const hours = Math.floor(seconds / 3600);
  return (hours ? [hours, ...parts] : parts).map(twoDigits).join(':');
}

/** Green turns to orange when half of the time is used up, and to red when all is. */
export function getContentColorByTime({ startedAt, estimatedCompletionAt }: Times, now: number, colors: Palette) {
  if (!startedAt || startedAt.getTime() > now || !estimatedCompletionAt) return colors.primaryContent;
  if (now > estimatedCompletionAt.getTime()) return colors.destructive;
  return now > (startedAt.getTime() + estimatedCompletionAt.getTime()) / 2 ? colors.aux03 : colors.positive;
}

/** Whether somebody waits for it longer than was promised. */
export function isLate(tasks: readonly OrderWorkstationTask[], now: number) {
  const waiting = findLongestWaiting(tasks);
  return isRunning(waiting, now) && !!waiting.estimatedCompletionAt && now > waiting.estimatedCompletionAt.getTime();
}
