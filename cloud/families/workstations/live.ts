import { OrderWorkstationTaskStatus as Status } from '@/models/workstations/OrderWorkstationTask';
import { WorkstationOrderStatus, WorkstationType } from '@/models/workstations/Workstation';
import type { Heard } from '../../rest/family';
import { type OwnerPath, ownerFields, type Records, type Row } from '../../rest/records';

// What workstations follow live: their own record, what they have to do, and how far each order is.

const stationPath = (id: unknown) => `workstations/${id}`;
const taskPath = ({ workstationId, id }: Row) => `${stationPath(workstationId)}/tasks/${id}`;

const OPEN = [Status.PENDING, Status.PREPARING];
export const isOpenTask = ({ status }: Row) => OPEN.includes(status);

const TIMES = ['createdAt', 'updatedAt', 'startedAt', 'estimatedCompletionAt', 'completedAt', 'cancelledAt'];
/** Devices ask for documents by their times. */
const withTimes = (row: Row) => ({
  ...row,
  ...Object.fromEntries(TIMES.flatMap(name => (name in row ? [[name, row[name] && new Date(row[name])]] : []))),
});

export const heardFromStations: Heard = {
  workstations(records, { id, status }) {
    const station = records.get('workstations', id);
    if (station && station.status !== status) records.update(station, { status });
  },
  /** A station gives up what has waited for too long. */
  'workstations/tasks'(records, { id, status }) {
    const task = records.get('workstation-tasks', id);
    if (!task || !isOpenTask(task) || status !== Status.CANCELED) return;
    const cancelledAt = new Date().toISOString();
    records.update(task, { status, cancelledAt, updatedAt: cancelledAt });
    shareProgress(records, records.ownerOf(id)!, task.orderId);
  },
  /** A board says what it has shown for long enough. */
  'workstations/statuses'(records, { id, displayed }) {
    const shown = records.get(BOARD, id);
    if (shown) records.update(shown, { displayed });
  },
};

export const shareStation = (records: Records, station: Row) => records.share(stationPath(station.id), station);

/** Screens that run on the account of somebody who has gone hear at once that they need another one. */
export function noteTeamChange(records: Records, owner: OwnerPath) {
  const teamChangedAt = new Date().toISOString();
  for (const station of records.list('workstations', owner)) shareStation(records, { ...station, teamChangedAt });
}

/** With all that it was told. */
export function forgetStation(records: Records, owner: OwnerPath, { id }: Row) {
  for (const shown of ordersOnBoard(records, owner, id)) records.remove(shown.id);
  records.share(stationPath(id), null);
}

/** Tells the station of a task that is new or has changed. */
export function shareTask(records: Records, task: Row) {
  const workstationType = records.get('workstations', task.workstationId)?.type;
  records.share(taskPath(task), { ...withTimes(task), workstationType, changed: true, silent: false });
}

/** What waits under a tag goes where the tag goes: a device that has broken is replaced, and its work is not lost. */
export function moveTasks(records: Records, owner: OwnerPath, { id: tagId, workstationId }: Row) {
  if (!workstationId) return;
  for (const task of records.find('workstation-tasks', owner, { where: { tagId, status: OPEN } })) {
    if (task.workstationId === workstationId) continue;
    records.share(taskPath(task), null);
    shareTask(records, records.update(task, { workstationId }));
  }
}

// What customers see of their orders ---------------------------------------------------------------------------------

/** The orders of the last day on each board. */
const BOARD = 'board-orders';
const DAY_MS = 24 * 60 * 60 * 1000;

/** That it is made, or that they can have it. Null once nobody waits for it. */
function progressOf(records: Records, owner: OwnerPath, orderId: number) {
  const order = records.get('orders', orderId);
  const tasks = records
    .list('workstation-tasks', owner, { orderId })
    .filter(({ status, quantity }) => status !== Status.CANCELED && quantity > 0);
  if (!order || order.orderStatus === 'canceled' || !tasks.length) return null;
  const isReady = tasks.every(({ status }) => status === Status.COMPLETED);
  const timesOf = (name: string): string[] => tasks.flatMap(task => task[name] ?? []).sort();
  return {
    orderId,
    orderReference: order.reference,
    sequence: order.sequence,
    customerName: tasks[0].orderCustomerName ?? null,
    orderStatus: isReady ? WorkstationOrderStatus.COMPLETED : WorkstationOrderStatus.PREPARING,
    startedAt: timesOf('startedAt')[0] ?? null,
    completedAt: isReady ? (timesOf('completedAt').at(-1) ?? null) : null,
    members: {},
  };
}

export const ordersOnBoard = (records: Records, owner: OwnerPath, workstationId: number) =>
  records.list(BOARD, owner, { workstationId });
const findOnBoard = (records: Records, workstationId: number, orderId: number): Row | undefined =>
  records.list(BOARD, null, { orderId, workstationId })[0];

function shareOnBoard(records: Records, row: Row) {
  records.share(`${stationPath(row.workstationId)}/statuses/${row.orderId}`, withTimes(row));
}

/** Each new order makes room for itself. */
function clearBoard(records: Records, owner: OwnerPath) {
  const dayAgo = new Date(Date.now() - DAY_MS).toISOString();
  for (const { id, startedAt } of records.find(BOARD, owner, { limit: 5 })) if (startedAt < dayAgo) records.remove(id);
}

/** Brings the boards that customers read in line with the tasks of an order. */
export function shareProgress(records: Records, owner: OwnerPath, orderId: number) {
  const boards = records.list('workstations', owner, { type: WorkstationType.STATUS_DISPLAY });
  if (!boards.length) return;
  const progress = progressOf(records, owner, orderId);
  for (const { id: workstationId } of boards) {
    const known = findOnBoard(records, workstationId, orderId);
    if (progress) {
      // What has left the board comes back only with news.
      const displayed = known?.displayed === true && known.orderStatus === progress.orderStatus;
      const data = { ...progress, ...ownerFields(owner), workstationId, displayed };
      if (!known) clearBoard(records, owner);
      shareOnBoard(records, known ? records.update(known, data) : records.insert(BOARD, owner, data));
    } else if (known) {
      records.remove(known.id);
      records.share(`${stationPath(workstationId)}/statuses/${orderId}`, null);
    }
  }
}

/** A new board begins with what is being made. */
export function shareOpenOrders(records: Records, owner: OwnerPath) {
  const open = records.find('workstation-tasks', owner, { where: { status: OPEN } });
  for (const orderId of new Set(open.map(task => task.orderId))) shareProgress(records, owner, orderId);
}

/** Somebody takes an order off the board. */
export function takeOffBoard(records: Records, workstationId: number, orderId: number) {
  const known = findOnBoard(records, workstationId, orderId);
  if (known) shareOnBoard(records, records.update(known, { displayed: true }));
}
