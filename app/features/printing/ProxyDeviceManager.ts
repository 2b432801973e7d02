import { ConnectionManager } from '@/api/ConnectionManager';
import { DisplaysApi, type ProxyDeviceRecord } from '@/api/displays';
import { OrderStatesApi } from '@/api/orderStates';
import { within } from '@/foundation/attempts';
import { EventAction, EventManager, EventType, type Subscriber } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { backend } from '@/platform/backend';
import type { HostedDocument } from '@/platform/backend/contract';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { PrinterManager } from './PrinterManager';

const { PROXY_DEVICE } = ApplicationPreference;
const WRITE_MS = 10_000;
const AGAIN_MS = 30_000;

const Status = { NONE: 'none', PENDING: 'pending', COMPLETED: 'completed', FAILED: 'failed' } as const;
type Status = (typeof Status)[keyof typeof Status];
const TAG_SETS = ['not-after-payment', 'after-payment', 'both'] as const;

/** Something that another device wants on paper. */
interface PrintRequest {
  id: string;
  proxyId: number;
  requestType: string;
  requestPayload: string;
  status: Status;
}

const application = () => ApplicationManager.getInstance();
const api = () => ConnectionManager.getInstance(DisplaysApi);
const log = (event: string, about: object) => opsLog(LogAction.PRINTER, `proxy_device_${event}`, about);

async function keep(record: ProxyDeviceRecord | null) {
  const store = DatabaseManager.getInstance();
  if (record) await store.setPreference(PROXY_DEVICE, JSON.stringify(record));
  else await store.removePreference(PROXY_DEVICE);
  await application().savePersistedOverSession();
}

/** Prints for the other devices of the business, while this one has that job and somebody is signed in. */
export class ProxyDeviceManager {
  private static instance: ProxyDeviceManager | null = null;
  static getInstance() {
    return (ProxyDeviceManager.instance ??= new ProxyDeviceManager());
  }

  private subscriptions: Subscriber[] = [];
  private stops: (() => void)[] = [];
  /** The record that is followed, and for whom. */
  private followed = '';
  private again: ReturnType<typeof setTimeout> | null = null;
  /** Delivered once more while it prints, a request must not print twice. */
  private printing = new Set<string>();

  initialize() {
    if (this.subscriptions.length) return;
    const events = EventManager.getInstance();
    const follow = () => this.ensureListener().catch(failure => error('ProxyDeviceManager/initialize', failure));
    this.subscriptions = [
      events.subscribeEvent(EventType.USER_LOAD_SOFT, follow),
      events.subscribeEvent(EventType.APPLICATION_OPENNED, follow),
      events.subscribeEvent(EventType.USER_LOGOUT, () => this.releaseListener()),
    ];
    follow();
  }

  release() {
    this.releaseListener();
    for (const subscription of this.subscriptions.splice(0)) subscription.unsubscribe();
  }

  // The job --------------------------------------------------------------------------------------------------------------

  /** Takes the job under this name, or only the name when the device has it already. */
  async enable(name: string): Promise<ProxyDeviceRecord> {
    const businessId = application().getBusiness()?.id;
    if (!businessId) throw new Error('ProxyDevice requires a business');
    const known = await application().getProxyDevice();
    const record = known?.id
      ? await api().updateProxyDevice(businessId, known.id, name)
      : await api().createProxyDevice(businessId, name);
    await keep(record);
    this.releaseListener();
    await this.ensureListener();
    log('enable_complete', { businessId, proxyId: record.id });
    return record;
  }

  /** Gives the job up. It stays with the device while the server still counts on it. */
  async disable() {
    const businessId = application().getBusiness()?.id;
    const known = await application().getProxyDevice();
    if (businessId && known?.id) await api().deleteProxyDevice(businessId, known.id);
    await this.forget();
    log('disable_complete', { proxyId: known?.id ?? null });
  }

  private async forget() {
    this.releaseListener();
    await keep(null);
  }

  private announce(action: EventAction, proxyDevice: object) {
    EventManager.getInstance().dispatchEvent(EventType.PROXY_DEVICE_CHANGED, { action, proxyDevice });
  }

  /** Somebody has renamed the device elsewhere, or taken the job from it. */
  private handleOnRecord = async ({ data }: HostedDocument) => {
    const known = await application().getProxyDevice();
    if (!known?.id || (data && data.id !== known.id)) return;
    if (!data || data.status === 'inactive') {
      await this.forget();
      this.announce(EventAction.DELETE, known);
    } else if (data.name !== known.name) {
      await keep(data as ProxyDeviceRecord);
      this.announce(EventAction.UPDATE, data);
    }
  };

  // Requests -------------------------------------------------------------------------------------------------------------

  async ensureListener() {
    const proxyId = (await application().getProxyDevice())?.id;
    const firebaseId = application().isLogged() && application().getUser()?.firebaseId;
    const wanted = proxyId && firebaseId ? `${proxyId} ${firebaseId}` : '';
    if (wanted === this.followed) return;
    this.releaseListener();
    if (!wanted) return;
    this.followed = wanted;
    const path = `proxyDevices/${proxyId}`;
    const lost = (failure: unknown) => {
      error('ProxyDeviceManager/listener', failure);
      this.releaseListener();
      this.again = setTimeout(() => this.ensureListener(), AGAIN_MS);
    };
    const report = (failure: unknown) => error('ProxyDeviceManager/handleOnRecord', failure);
    this.stops = [
      backend.documents.listen(path, document => void this.handleOnRecord(document).catch(report), lost),
      backend.documents.listenToQuery(
        { collection: `${path}/requests`, where: [['status', 'in', [Status.NONE, Status.PENDING]]] },
        documents => {
          for (const { id, data } of documents) this.processRequest({ ...data, id, proxyId } as PrintRequest);
        },
        lost,
      ),
    ];
  }

  releaseListener() {
    for (const stop of this.stops.splice(0)) stop();
    if (this.again) clearTimeout(this.again);
    this.again = null;
    this.followed = '';
  }

  /** Claims it first: it prints when it comes back as claimed, so that its sender knows that somebody is at it. */
  processRequest(request: PrintRequest) {
    const { id, proxyId, requestType, status } = request;
    const command = this.commands[requestType];
    if (!command || this.printing.has(id)) return;
    log('request_received', { proxyId, requestId: id, requestType, status });
    if (status === Status.NONE) {
      this.updateRequest(request, Status.PENDING).catch(failure => error('ProxyDeviceManager/claimRequest', failure));
      return;
    }
    this.printing.add(id);
    this.print(request, command).finally(() => this.printing.delete(id));
  }

  private async print(request: PrintRequest, command: (request: PrintRequest) => Promise<unknown>) {
    try {
      await command(request);
      await this.updateRequest(request, Status.COMPLETED);
    } catch (failure) {
      error('ProxyDeviceManager/printRequest', failure);
      await this.updateRequest(request, Status.FAILED).catch(again => error('ProxyDeviceManager/printRequest', again));
    }
  }

  private commands: Record<string, (request: PrintRequest) => Promise<unknown>> = {
    print: ({ requestPayload }) => PrinterManager.getInstance().printFromPayload(requestPayload),
    'print-order-tags': request => this.printOrderTagsCommand(request),
  };

  /** The tickets of an order that no till has printed. */
  private async printOrderTagsCommand({ proxyId, requestPayload }: PrintRequest) {
    const { orderId, tagSet } = JSON.parse(requestPayload);
    const id = Number(orderId);
    if (!(id > 0 && Number.isFinite(id)) || !TAG_SETS.includes(tagSet))
      throw new Error('Invalid print-order-tags command');
    const order = await ConnectionManager.getInstance(OrderStatesApi).retrieveOrder(application().getUser()?.id, id);
    await PrinterManager.getInstance().printOrderItemsFromTags(order, null, { onlineProxy: { proxyId, tagSet } });
  }

  private updateRequest({ proxyId, id }: PrintRequest, status: Status) {
    log('request_status', { proxyId, requestId: id, status });
    return within('ProxyDeviceManager/updateRequest', WRITE_MS, () =>
      backend.documents.update(`proxyDevices/${proxyId}/requests/${id}`, { status }),
    );
  }
}
