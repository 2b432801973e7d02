import { OrderWorkstationTaskStatus as Status } from '@/models/workstations/OrderWorkstationTask';
import { WorkstationOrderStatus, WorkstationType } from '@/models/workstations/Workstation';
import type { Fields } from '@/platform/backend/contract';
import type { Documents } from '../../backend/documents';
import type { OwnerPath, Records, Row } from '../../rest/records';

// What workstations follow live: their own record, what they have to do, and how far each order is. The tasks and the
// stations are records, of which the documents are copies; the states of the orders are documents alone.

const TIMES = ['createdAt', 'updatedAt', 'startedAt', 'estimatedCompletionAt', 'completedAt', 'cancelledAt'];
const stationPath = (id: unknown) => `workstations/${id}`;
const taskPath = ({ workstationId, id }: Row) => `${stationPath(workstationId)}/tasks/${id}`;
const statusPath = (stationId: unknown, orderId: unknown) => `${stationPath(stationId)}/statuses/${orderId}`;

export const isOpenTask = ({ status }: Row) => status === Status.PENDING || status === Status.PREPARING;

const shared = new WeakMap<Records, Documents>();

/** From now on the stations of this cloud hear of their tasks, and what they write themselves reaches the records. */
export function connectStations(records: Records, documents: Documents) {
  shared.set(records, documents);
  documents.watch(paths => {
    if (!documents.isOpen) return;
    for (const path of paths) {
      const [kind, stationId, part, taskId] = path.split('/');
      if (kind !== 'workstations') continue;
      if (!part) adoptStation(records, documents, Number(stationId));
      else if (part === 'tasks') adoptTask(records, documents, Number(taskId));
    }
  });
}

function adoptStation(records: Records, documents: Documents, id: number) {
  const { data } = documents.get(stationPath(id)).document;
  const station = records.get('workstations', id);
  if (data && station && data.status !== station.status) records.update(station, { status: data.status });
}

/** A station gives up what has waited for too long. */
function adoptTask(records: Records, documents: Documents, id: number) {
  const task = records.get('workstation-tasks', id);
  if (!task || !isOpenTask(task)) return;
  const { data } = documents.get(taskPath(task)).document;
  if (data?.status !== Status.CANCELED) return;
  const cancelledAt = new Date().toISOString();
  records.update(task, { status: Status.CANCELED, cancelledAt, updatedAt: cancelledAt });
  shareProgress(records, records.ownerOf(id)!, task.orderId);
}

export function shareStation(records: Records, station: Row) {
  const documents = shared.get(records)!;
  const path = stationPath(station.id);
  if (documents.get(path).document.data) documents.update(path, station);
  else documents.set(path, station);
}

/** Screens that run on the account of somebody who has gone hear at once that they need another one. */
export function noteTeamChange(records: Records, owner: OwnerPath) {
  const teamChangedAt = new Date().toISOString();
  for (const { id } of records.list('workstations', owner))
    shared.get(records)!.update(stationPath(id), { teamChangedAt });
}

/** With all that it was told. */
export function forgetStation(records: Records, { id }: Row) {
  const documents = shared.get(records)!;
  const parts = ['tasks', 'statuses'].flatMap(part => documents.find({ collection: `${stationPath(id)}/${part}` }));
  documents.commit([{ path: stationPath(id) }, ...parts].map(({ path }) => ({ kind: 'delete', path })));
}

const HOUR_MS = 60 * 60 * 1000;
/** Devices are told all of a collection at each change, so it holds little more than a day. */
const KEPT_MS = 24 * HOUR_MS;
const clearedAt = new WeakMap<Documents, Map<string, number>>();

/** Takes away what is over, once an hour at most. The records of the tasks stay. */
function clearOld(documents: Documents, collection: string, isOver: (data: Fields, before: number) => boolean) {
  const known = clearedAt.get(documents) ?? new Map<string, number>();
  clearedAt.set(documents, known);
  const now = Date.now();
  if (now - (known.get(collection) ?? 0) < HOUR_MS) return;
  known.set(collection, now);
  const old = documents.find({ collection }).filter(({ data }) => isOver(data!, now - KEPT_MS));
  if (old.length) documents.commit(old.map(({ path }) => ({ kind: 'delete', path })));
}

/** A paid wash waits for its car as long as it takes. */
function clearOldTasks(records: Records, documents: Documents, stationId: number) {
  const isTunnel = records.get('workstations', stationId)?.type === WorkstationType.TUNNEL_DISPLAY;
  clearOld(
    documents,
    `${stationPath(stationId)}/tasks`,
    (task, before) => Number(task.updatedAt) < before && !(isTunnel && isOpenTask(task as Row)),
  );
}

/** Tells the station of a task that is new or has changed. */
export function shareTask(records: Records, task: Row) {
  const times = TIMES.map(name => [name, task[name] ? new Date(task[name]) : null]);
  const data = { ...task, ...Object.fromEntries(times), changed: true, silent: false };
  const documents = shared.get(records)!;
  documents.set(taskPath(task), data);
  clearOldTasks(records, documents, task.workstationId);
}

/** What waits under a tag goes where the tag goes: a device that has broken is replaced, and its work is not lost. */
export function moveTasks(records: Records, { id: tagId, workstationId }: Row) {
  if (!workstationId) return;
  const documents = shared.get(records)!;
  for (const task of records.list('workstation-tasks', null, { tagId })) {
    if (!isOpenTask(task) || task.workstationId === workstationId) continue;
    const path = taskPath(task);
    if (documents.get(path).document.data) documents.commit([{ kind: 'delete', path }]);
    shareTask(records, records.update(task, { workstationId }));
  }
}

/** What customers see of an order: that it is made, or that they can have it. Null once nobody waits for it. */
function progressOf(records: Records, owner: OwnerPath, orderId: number) {
  const order = records.get('orders', orderId);
  const tasks = records
    .list('workstation-tasks', owner, { orderId })
    .filter(({ status, quantity }) => status !== Status.CANCELED && quantity > 0);
  if (!order || order.orderStatus === 'canceled' || !tasks.length) return null;
  const isReady = tasks.every(({ status }) => status === Status.COMPLETED);
  const timesOf = (name: string) => tasks.map(task => Date.parse(task[name])).filter(Number.isFinite);
  return {
    orderId,
    orderReference: order.reference,
    sequence: order.sequence,
    customerName: tasks[0].orderCustomerName ?? null,
    orderStatus: isReady ? WorkstationOrderStatus.COMPLETED : WorkstationOrderStatus.PREPARING,
    startedAt: new Date(Math.min(...timesOf('startedAt'))),
    completedAt: isReady ? new Date(Math.max(...timesOf('completedAt'))) : null,
    displayed: false,
    members: {},
  };
}

/** Brings the boards that customers read in line with the tasks of an order. */
export function shareProgress(records: Records, owner: OwnerPath, orderId: number) {
  const boards = records.list('workstations', owner, { type: WorkstationType.STATUS_DISPLAY });
  if (!boards.length) return;
  const documents = shared.get(records)!;
  const progress = progressOf(records, owner, orderId);
  for (const { id, businessId } of boards) {
    const path = statusPath(id, orderId);
    const { data } = documents.get(path).document;
    // What has left the board comes back only with news.
    const displayed = data?.displayed === true && data.orderStatus === progress?.orderStatus;
    if (progress) documents.set(path, { ...progress, displayed, businessId });
    else if (data) documents.commit([{ kind: 'delete', path }]);
    clearOld(documents, `${stationPath(id)}/statuses`, (order, before) => Number(order.startedAt) < before);
  }
}

/** A new board begins with what is being made. */
export function shareOpenOrders(records: Records, owner: OwnerPath) {
  const open = records.find('workstation-tasks', owner, { where: { status: [Status.PENDING, Status.PREPARING] } });
  for (const orderId of new Set(open.map(task => task.orderId))) shareProgress(records, owner, orderId);
}

export const progressOnBoard = (records: Records, stationId: number) =>
  shared
    .get(records)!
    .find({ collection: `${stationPath(stationId)}/statuses` })
    .map(({ data }) => data!);
