/*
 * Talks to the server about workstations, their tasks and order board, cameras and washing
 * tunnels. A call fills a template from the urls with at, or with atOwner where a user or a
 * business may own the thing, and hands it to a request method of ApiCore together with a reader
 * that turns the answer into what the caller gets. Records are cut down to chosen fields before
 * they are sent, and their id travels in the address instead. The class adds no state of its own,
 * so its methods can be called in any order.
 */
import { readDate } from '@/foundation/format/readDate';
import { buildQueryString } from '@/foundation/requests';
import type { UserVehicle } from '@/models/customers/UserVehicle';
import type { Json } from '@/models/Model';
import { Camera } from '@/models/workstations/Camera';
import { OrderWorkstationTask, OrderWorkstationTaskStatus } from '@/models/workstations/OrderWorkstationTask';
import { Tunnel } from '@/models/workstations/Tunnel';
import type { Workstation, WorkstationOrderStatus } from '@/models/workstations/Workstation';
import { ApiCore, type Id } from './core/ApiCore';
import { at, atOwner } from './core/address';
import { list, nothing, one, simple } from './core/answers';
import { form, type Upload } from './core/forms';
import { pick } from './core/wire';
import { url } from './urls/workstations';

/** Looking at a picture takes its time. */
const RECOGNITION_MS = 300_000;

/** An order on the board where customers see how far theirs is. */
export interface BoardOrder {
  orderId: number;
  orderReference: string | null;
  /** What people call out. */
  sequence: string | number | null;
  orderStatus: WorkstationOrderStatus | null;
  customerName: string | null;
  /**
   * Made from the server's value by readDate, as is completedAt.
   */
  startedAt: Date | null;
  completedAt: Date | null;
  displayed: boolean | null;
  /**
   * An empty object when the server sends none, so readers need no check for null.
   */
  members: Json;
}

/**
 * Narrows and orders a list of tasks. The whole object goes through buildQueryString into the
 * address, so a field added here becomes a parameter of the request under the same name.
 */
export interface TaskQuery {
  statuses?: OrderWorkstationTaskStatus[];
  startUpdatedAt?: Date;
  startCreatedAt?: Date;
  endCreatedAt?: Date;
  orderReference?: string;
  /** Words of the order's number, its customer or what was ordered. */
  search?: string;
  orderField?: string;
  orderDirection?: 'asc' | 'desc';
  from?: number;
  limit?: number;
}

/**
 * Reader for answers that are themselves the result: it hands the body on untouched, without
 * building a model.
 */
const whole = <Answer>(body: Answer) => body;
/**
 * One reader for the methods that fetch tasks and for those that change them, so a change also
 * answers with tasks the caller can put in place of its old ones.
 */
const tasks = list(OrderWorkstationTask, 'tasks');

/**
 * Turns the answer into rows of the board. What is not named in the destructuring gathers in
 * times, from which only the two dates are read, so further fields of the server are dropped. The
 * fallbacks differ on purpose of the value: a sequence of 0 stays 0 because only null and
 * undefined give way, while an empty customerName becomes null.
 */
const readBoard = ({ statuses }: Json): BoardOrder[] =>
  statuses.map(
    ({ orderId, orderReference, sequence, orderStatus, customerName, displayed, members, ...times }: Json) => ({
      orderId,
      orderReference,
      sequence: sequence ?? null,
      orderStatus,
      customerName: customerName || null,
      startedAt: readDate(times.startedAt),
      completedAt: readDate(times.completedAt),
      displayed,
      members: members ?? {},
    }),
  );

/**
 * The fields of a camera that are sent, on creation and on update alike. A new field of Camera is
 * not saved until it is named here.
 */
const cameraRecord = (camera: Camera) => pick(camera, 'name', 'ip', 'port', 'username', 'password', 'channel');
const tunnelRecord = (tunnel: Tunnel) => pick(tunnel, 'name', 'reference');
/**
 * Fields left out here, such as the id, do not reach the server in the body; updateWorkstation
 * puts the id in the address.
 */
const workstationRecord = (workstation: Workstation) =>
  pick(workstation, 'name', 'type', 'status', 'terminalId', 'kiosk', 'tunnel');

/** Devices of a business with one job, as the screen of a kitchen, and the machines they work with. */
export class WorkstationsApi extends ApiCore {
  retrieveWorkstations(businessId: Id): Promise<Workstation[]> {
    // Workstation is imported as a type only, so these are the plain objects of the answer, not
    // instances of a model.
    return this.get(at(url.WORKSTATIONS_BUSINESS_RETRIEVE, { businessId }), ({ workstations }) => workstations);
  }

  createWorkstation(businessId: Id, workstation: Workstation): Promise<Workstation> {
    return this.post(at(url.WORKSTATIONS_BUSINESS_CREATE, { businessId }), workstationRecord(workstation), whole);
  }

  updateWorkstation(businessId: Id, workstation: Workstation): Promise<Workstation> {
    const address = at(url.WORKSTATIONS_BUSINESS_UPDATE, { businessId, workstationId: workstation.id });
    // The caller gets what the server answered; the workstation passed in is left as it was.
    return this.put(address, workstationRecord(workstation), whole);
  }

  deleteWorkstation(businessId: Id, workstationId: Id) {
    return this.delete(at(url.WORKSTATIONS_BUSINESS_DELETE, { businessId, workstationId }), simple);
  }

  reloadWorkstationAds(businessId: Id, workstationId: Id) {
    // The address says everything, so the body is empty.
    return this.put(at(url.WORKSTATIONS_BUSINESS_RELOAD_ADS, { businessId, workstationId }), {}, simple);
  }

  // What there is to do ------------------------------------------------------------------------------------------------

  retrieveWorkstationTasks(businessId: Id, workstationId: Id, filter: TaskQuery = {}) {
    // The filter becomes text first, because the template has a single place for it. Without a
    // filter, an empty object is used.
    const values = { businessId, workstationId, query: buildQueryString(filter) };
    return this.get(at(url.WORKSTATIONS_BUSINESS_TASKS_RETRIEVE, values), tasks);
  }

  retrieveOrderTasks(businessId: Id, orderId: Id, filter: TaskQuery = {}) {
    // Shares its path with retrieveWorkstationTasks, but selects by orderId, so it is not bound to
    // one workstation.
    const address = at(url.ORDERS_BUSINESS_TASKS_RETRIEVE, { businessId, orderId, query: buildQueryString(filter) });
    return this.get(address, tasks);
  }

  updateWorkstationTasksStatus(
    businessId: Id,
    workstationId: Id,
    taskIds: readonly Id[],
    status: OrderWorkstationTaskStatus,
  ) {
    const address = at(url.WORKSTATIONS_BUSINESS_TASKS_STATUS_UPDATE, { businessId, workstationId });
    // Several tasks change in one request, and they all get the same status.
    return this.put(address, { taskIds, status }, tasks);
  }

  /** For what must not be done twice: refused when somebody else was first, or when nobody wants it any more. */
  takeWorkstationTask(businessId: Id, workstationId: Id, taskId: Id) {
    const address = at(url.WORKSTATIONS_BUSINESS_TASKS_STATUS_UPDATE, { businessId, workstationId });
    // Goes to the same address as updateWorkstationTasksStatus; isFirst is what tells the two
    // apart. The single id still travels in a list, and the status goes straight to COMPLETED.
    const taken = { taskIds: [taskId], status: OrderWorkstationTaskStatus.COMPLETED, isFirst: true };
    return this.put(address, taken, tasks);
  }

  updateWorkstationTasksMarked(businessId: Id, workstationId: Id, taskIds: readonly Id[], marked: boolean) {
    const address = at(url.WORKSTATIONS_BUSINESS_TASKS_MARKED_UPDATE, { businessId, workstationId });
    return this.put(address, { taskIds, marked }, tasks);
  }

  retrieveWorkstationOrderStatuses(businessId: Id, workstationId: Id) {
    return this.get(at(url.WORKSTATIONS_BUSINESS_STATUSES_RETRIEVE, { businessId, workstationId }), readBoard);
  }

  /** The customer has seen it. */
  updateWorkstationStatusDisplayed(businessId: Id, workstationId: Id, orderId: Id) {
    const address = at(url.WORKSTATIONS_BUSINESS_STATUSES_DISPLAYED_UPDATE, { businessId, workstationId, orderId });
    return this.put(address, {}, nothing);
  }

  // Cameras ------------------------------------------------------------------------------------------------------------

  retrieveCameras(userId: Id, businessId: Id) {
    return this.get(atOwner(url.CAMERAS_USERS_RETRIEVE, { userId, businessId }), list(Camera, 'cameras'));
  }

  createCamera(userId: Id, businessId: Id, camera: Camera) {
    return this.post(atOwner(url.CAMERAS_USERS_CREATE, { userId, businessId }), cameraRecord(camera), one(Camera));
  }

  updateCamera(userId: Id, businessId: Id, camera: Camera) {
    // Both possible owners are passed along with the camera's id, and the choice between them is
    // left to atOwner.
    const address = atOwner(url.CAMERAS_USERS_UPDATE, { userId, businessId, cameraId: camera.id });
    return this.put(address, cameraRecord(camera), one(Camera));
  }

  deleteCamera(userId: Id, businessId: Id, cameraId: Id) {
    return this.delete(atOwner(url.CAMERAS_USERS_DELETE, { userId, businessId, cameraId }), nothing);
  }

  /** What a camera wants to hear when it asks for its password, for one picture. */
  proveCameraLogin(userId: Id, businessId: Id, { id: cameraId, channel }: Camera, challenge: string): Promise<string> {
    const address = atOwner(url.CAMERAS_BUSINESS_PROOF, { userId, businessId, cameraId });
    // The challenge goes out with the camera's channel, and only the authorization text of the
    // answer is handed back.
    return this.post(address, { challenge, channel }, ({ authorization }) => authorization);
  }

  /** What vehicle the picture shows. The expected one is a hint. */
  recognizeVehicleFromImage(userId: Id, businessId: Id, file: Upload, expected?: UserVehicle | null): Promise<Json> {
    // The business route carries both ids and is taken only when both are set. With a businessId
    // of null or 0, the picture goes under the user alone.
    const address =
      businessId && userId
        ? at(url.ASSISTANT_BUSINESS_VEHICLE_RECOGNIZE, { businessId, userId })
        : at(url.ASSISTANT_USERS_VEHICLE_RECOGNIZE, { userId });
    // Without an expected vehicle, the empty object makes these undefined instead of failing.
    const { brand, model, year, licensePlate, color } = expected ?? {};
    const hints = {
      brand: brand || null,
      model: model || null,
      licensePlate: licensePlate || null,
      color: color || null,
    };
    // Sent as a form because it carries a file. The longer timeout of 300,000 ms, five minutes,
    // applies to this request alone.
    return this.post(address, form({ file, ...hints, year }), whole, { timeout: RECOGNITION_MS });
  }

  // Washing tunnels ----------------------------------------------------------------------------------------------------

  retrieveTunnels(userId: Id, businessId: Id) {
    return this.get(atOwner(url.TUNNELS_USERS_RETRIEVE, { userId, businessId }), list(Tunnel, 'tunnels'));
  }

  createTunnel(userId: Id, businessId: Id, tunnel: Tunnel) {
    return this.post(atOwner(url.TUNNELS_USERS_CREATE, { userId, businessId }), tunnelRecord(tunnel), one(Tunnel));
  }

  updateTunnel(userId: Id, businessId: Id, tunnel: Tunnel) {
    const address = atOwner(url.TUNNELS_USERS_UPDATE, { userId, businessId, tunnelId: tunnel.id });
    return this.put(address, tunnelRecord(tunnel), one(Tunnel));
  }

  deleteTunnel(userId: Id, businessId: Id, tunnelId: Id) {
    return this.delete(atOwner(url.TUNNELS_USERS_DELETE, { userId, businessId, tunnelId }), simple);
  }
}
