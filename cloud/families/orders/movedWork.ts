import { asQuantity } from '@/models/amounts';
import { isSameLine, type MovedLine, moveTold } from '@/models/orders/kitchenTickets';
import type { Records, Row } from '../../rest/records';
import { shareTask } from '../workstations/live';
import { lineOfTask } from './lines';
import { wayOf } from './workstationTasks';

/** The tasks of a line go with its units: a part of one as a task of its own, which is as far as the whole was. */
function moveTasks(records: Records, from: Row, to: Row, moved: readonly MovedLine[]) {
  const owner = records.ownerOf(from.id)!;
  const tasks = records.list('workstation-tasks', owner, { orderId: from.id });
  for (const line of moved)
    for (const way of new Set(tasks.map(wayOf))) {
      let { units } = line;
      let portion = 0;
      // Of several cars the last ones go.
      for (const task of tasks.toReversed()) {
        const quantity = Math.min(units, task.quantity);
        if (!quantity || wayOf(task) !== way || !isSameLine(lineOfTask(task), line)) continue;
        units = asQuantity(units - quantity);
        const there = {
          orderId: to.id,
          lineReference: line.newReference ?? line.reference ?? null,
          orderProductId: null,
          portion: portion++ || null,
        };
        if (quantity === task.quantity) records.update(task, there);
        else {
          shareTask(records, records.update(task, { quantity: asQuantity(task.quantity - quantity) }));
          records.insert('workstation-tasks', owner, { ...task, ...there, quantity, previousData: null });
        }
      }
    }
}

/** A line, and the appointment that it belongs to. */
export type MovedWork = MovedLine & { serviceId?: number };

/**
 * What the kitchen was told of these lines, and has done, goes with them: nobody makes anything twice because guests
 * change their table. So does a tip that was given to an appointment beforehand. Answers both orders; whoever calls writes
 * them next.
 */
export function moveWork(records: Records, from: Row, to: Row, moved: readonly MovedWork[]): [Row, Row] {
  moveTasks(records, from, to, moved);
  const { left, joined } = moveTold(
    from.kitchenTickets ?? [],
    to.kitchenTickets ?? [],
    moved,
    to.notes?.trim() || null,
  );
  const [tipsLeft, tipsJoined] = [{ ...from.givenTips }, { ...to.givenTips }];
  for (const { serviceId } of moved)
    if (serviceId && serviceId in tipsLeft) {
      tipsJoined[serviceId] = tipsLeft[serviceId];
      delete tipsLeft[serviceId];
    }
  return [
    records.update(from, { kitchenTickets: left, givenTips: tipsLeft }),
    records.update(to, { kitchenTickets: joined, givenTips: tipsJoined }),
  ];
}
