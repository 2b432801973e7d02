/*
 * Handles what staff do with stations and their tasks: changing a task's state or mark, taking
 * orders off the board, reloading ads and managing the stations themselves. Both task updates go
 * through changeTasks, which is given a function that returns the change for a task, or null for
 * none. It stores a change first, then shares the task with its station, and in the end brings the
 * boards in line.
 */
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { OrderWorkstationTask, OrderWorkstationTaskStatus as Status } from '@/models/workstations/OrderWorkstationTask';
import { Tunnel } from '@/models/workstations/Tunnel';
import { WorkstationType } from '@/models/workstations/Workstation';
import { Refusal } from '../http';
import { type Call, ownRecord } from '../rest/call';
import type { Family } from '../rest/family';
import type { Row } from '../rest/records';
import { type Answer, byManager, byStaff } from '../rest/who';
import { proveForTill } from './workstations/cameraProof';
import { cameras } from './workstations/cameras';
import {
  forgetStation,
  heardFromStations,
  isOpenTask,
  ordersOnBoard,
  shareOpenOrders,
  shareProgress,
  shareStation,
  shareTask,
  takeOffBoard,
} from './workstations/live';
import { recognizeVehicle } from './workstations/recognize';

const permission = BusinessRolePermissionsEnum.ALLOW_DEVICE_MANAGEMENT;

/**
 * The id comes from the path where there is one and otherwise from the query, as the status update
 * sends it.
 */
const stationOf = (call: Call) =>
  ownRecord(call, 'workstations', call.params.workstationId ?? call.query.get('workstationId'));

/** Whoever repeats what has been done already changes nothing: two cooks may press at once. */
function changeTasks(call: Call, changeOf: (task: Row) => object | null) {
  const { records, owner, body } = call;
  const station = stationOf(call);
  // A single id, a list or nothing at all is accepted: 7 becomes [7], and a missing taskIds an
  // empty list.
  const tasks = [body.taskIds ?? []].flat().map(id => {
    const task = ownRecord(call, 'workstation-tasks', id);
    if (task.workstationId !== station.id) throw new Refusal(400, 'request/invalid', 'Another station does this');
    const change = changeOf(task);
    if (!change) return task;
    const changed = records.update(task, { ...change, updatedAt: new Date().toISOString() });
    shareTask(records, changed);
    return changed;
  });
  // Runs after the tasks are stored, so the boards see their final states, and once per order:
  // three tasks of one order bring one update.
  for (const orderId of new Set(tasks.map(task => task.orderId))) shareProgress(records, owner, orderId);
  return { tasks };
}

const setStatus: Answer = call => {
  const { status, isFirst } = call.body;
  if (!Object.values(Status).includes(status)) throw new Refusal(400, 'request/invalid', 'There is no such state');
  const now = new Date().toISOString();
  return changeTasks(call, task => {
    // Two tunnels must not wash the same car.
    if (isFirst === true && !isOpenTask(task)) throw new Refusal(409, 'task/taken', 'Somebody else has begun it');
    // Nobody has made what was taken off the order: the cook has only taken note of it.
    const isNoted = status === Status.COMPLETED && task.quantity === 0;
    const next = isNoted ? Status.CANCELED : status;
    if (task.status === next) return null;
    // Both times are written with a change of state, so a task that goes back from completed to
    // preparing loses its completedAt.
    return {
      status: next,
      completedAt: next === Status.COMPLETED ? now : null,
      cancelledAt: next === Status.CANCELED ? now : null,
    };
  });
};

const setMarked: Answer = call => {
  // Just the value true marks a task; anything else, a missing field included, takes the mark
  // away.
  const marked = call.body.marked === true;
  return changeTasks(call, task => (task.marked === marked ? null : { marked }));
};

/**
 * The order id is text in the path and is made a number to match the rows of the board.
 */
const setDisplayed: Answer = call => takeOffBoard(call.records, stationOf(call).id, Number(call.params.orderId));

const reloadAds: Answer = call => {
  // The time goes into the shared document only; the stored station stays as it was.
  shareStation(call.records, { ...stationOf(call), adsChangedAt: new Date().toISOString() });
  return { action: 'sent' };
};

function stationChanged({ records, owner }: Call, station: Row) {
  // No record means that the station was deleted. Its live document and board rows go, and its
  // tags are freed, so they lead nowhere until they are given another station.
  if (!records.get('workstations', station.id)) {
    forgetStation(records, owner, station);
    for (const tag of records.list('tags', owner, { workstationId: station.id }))
      records.update(tag, { workstationId: null, workstationDetails: null });
    return;
  }
  shareStation(records, station);
  // Runs on later changes of such a display too, not just the first; orders it already shows are
  // updated in place.
  if (station.type === WorkstationType.STATUS_DISPLAY) shareOpenOrders(records, owner);
}

/** The business's devices with one job, and what they show. */
export const workstations: Family = {
  rules: {
    'PUT WORKSTATIONS_BUSINESS_TASKS_STATUS_UPDATE': byStaff(setStatus),
    'PUT WORKSTATIONS_BUSINESS_TASKS_MARKED_UPDATE': byStaff(setMarked),
    'GET WORKSTATIONS_BUSINESS_STATUSES_RETRIEVE': byStaff(call => ({
      statuses: ordersOnBoard(call.records, call.owner, stationOf(call).id),
    })),
    'PUT WORKSTATIONS_BUSINESS_STATUSES_DISPLAYED_UPDATE': byStaff(setDisplayed),
    'POST ASSISTANT_BUSINESS_VEHICLE_RECOGNIZE': byStaff(recognizeVehicle),
    'POST ASSISTANT_USERS_VEHICLE_RECOGNIZE': byStaff(recognizeVehicle),
    'POST CAMERAS_BUSINESS_PROOF': byStaff(proveForTill),
    'POST CAMERAS_USERS_PROOF': byStaff(proveForTill),
    'PUT WORKSTATIONS_BUSINESS_RELOAD_ADS': byManager(permission, reloadAds),
  },
  resources: {
    workstations: byManager(permission, { model: 'Workstation', list: 'workstations', changed: stationChanged }),
    'workstation-tasks': byStaff({
      model: OrderWorkstationTask,
      list: 'tasks',
      unnamed: true,
      readOnly: true,
      search: ['orderSequence', 'orderId', 'name', 'orderCustomerName', 'licensePlate'],
      filters: ['workstationId', 'orderId', 'orderReference', 'status', 'createdAt', 'updatedAt'],
      order: ['-createdAt', '-updatedAt'],
      page: 20,
    }),
    tunnels: byManager(permission, { model: Tunnel, list: 'tunnels' }),
    cameras: byManager(permission, cameras),
  },
  heard: heardFromStations,
};
