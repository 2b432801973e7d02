import { ConnectionManager } from '@/api/ConnectionManager';
import { DisplaysApi, type ProxyDeviceRecord } from '@/api/displays';
import { OrderStatesApi } from '@/api/orderStates';
import { within } from '@/foundation/attempts';
import { EventAction, EventManager, EventType, type Subscriber } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { Order } from '@/models/orders/Order';
import { backend } from '@/platform/backend';
import type { Condition, HostedDocument, HostedDocuments, HostedFailure } from '@/platform/backend/contract';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { sessionSteps } from '@/shell/session/steps';
import { type Outcome, requestedPrints } from './others/RequestedPrints';
import { PrinterManager } from './PrinterManager';

const { PROXY_DEVICE } = ApplicationPreference;
const WRITE_MS = 10_000;
const AGAIN_MS = 30_000;

const Status = { NONE: 'none', PENDING: 'pending' } as const;
const TAG_SETS = ['not-after-payment', 'after-payment', 'both'] as const;

/** Something that another device wants on paper. */
interface PrintRequest {
  id: string;
  proxyId: number;
  requestType: string;
  requestPayload: string;
  status: string;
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

/** Nobody waits any more for what became of a request: it was withdrawn, or the job was taken from this device. */
const isOver = (failure: HostedFailure) =>
  ['documents/not-found', 'documents/permission-denied'].includes(failure.code);

/** What is followed: the record of this device, and what it is asked to print. */
interface Followed {
  proxyId: number;
  /** The device's own, with which it prints also while nobody is signed in. */
  key: string | null;
  /** Who is signed in, where the device has no key. */
  firebaseId: string | null;
  stops: (() => void)[];
}

/** Prints for the other devices of the business, for as long as this one has that job. */
export class ProxyDeviceManager {
  private static instance: ProxyDeviceManager | null = null;
  static getInstance() {
    return (ProxyDeviceManager.instance ??= new ProxyDeviceManager());
  }

  private subscriptions: Pick<Subscriber, 'unsubscribe'>[] = [];
  private followed: Followed | null = null;
  /** Where requests are read and answered, also for a print that ends after the listeners have. */
  private documents: HostedDocuments = backend.documents;
  private again: ReturnType<typeof setTimeout> | null = null;

  initialize() {
    if (this.subscriptions.length) return;
    const events = EventManager.getInstance();
    const follow = () => this.ensureListener().catch(failure => error('ProxyDeviceManager/initialize', failure));
    this.subscriptions = [
      events.subscribeEvent(EventType.USER_LOAD_SOFT, follow),
      events.subscribeEvent(EventType.APPLICATION_OPENNED, follow),
      // Between two operators the device goes on printing, if it can.
      events.subscribeEvent(EventType.USER_LOGOUT, () => this.followed?.key || this.releaseListener()),
      { unsubscribe: sessionSteps.logout.add(() => this.releaseListener()) },
    ];
    follow();
  }

  release() {
    this.releaseListener();
    requestedPrints.rest();
    for (const subscription of this.subscriptions.splice(0)) subscription.unsubscribe();
  }

  // The job --------------------------------------------------------------------------------------------------------------

  /** Takes the job under this name, or only the name when the device has it already. */
  async enable(name: string): Promise<ProxyDeviceRecord> {
    const businessId = application().getBusiness()?.id;
    if (!businessId) throw new Error('ProxyDevice requires a business');
    const known = await application().getProxyDevice();
    const answer = known?.id
      ? await api().updateProxyDevice(businessId, known.id, name, !known.key)
      : await api().createProxyDevice(businessId, name);
    const record = { ...answer, key: answer.key ?? known?.key };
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
      await keep({ ...(data as ProxyDeviceRecord), key: known.key });
      this.announce(EventAction.UPDATE, data);
    }
  };

  // Requests -------------------------------------------------------------------------------------------------------------

  async ensureListener() {
    const { id: proxyId, key = null } = (await application().getProxyDevice()) ?? {};
    const firebaseId = (!key && application().isLogged() && application().getUser()?.firebaseId) || null;
    const isFollowed =
      proxyId === this.followed?.proxyId && key === this.followed?.key && firebaseId === this.followed?.firebaseId;
    if (isFollowed) return;
    this.releaseListener();
    if (!proxyId || !(key || firebaseId)) return;
    const documents = key ? backend.documentsWith(key) : backend.documents;
    this.documents = documents;
    const path = `proxyDevices/${proxyId}`;
    const lost = (failure: unknown) => {
      error('ProxyDeviceManager/listener', failure);
      this.releaseListener();
      this.again = setTimeout(() => this.ensureListener(), AGAIN_MS);
    };
    const report = (failure: unknown) => error('ProxyDeviceManager/handleOnRecord', failure);
    const where: Condition[] = [['status', 'in', [Status.NONE, Status.PENDING]]];
    // With its key a device may read all that it is asked, and a person what names her.
    if (firebaseId) where.push(['memberIds', 'array-contains', firebaseId]);
    this.followed = { proxyId, key, firebaseId, stops: [] };
    this.followed.stops = [
      documents.listen(path, document => void this.handleOnRecord(document).catch(report), lost),
      documents.listenToQuery(
        { collection: `${path}/requests`, where },
        found => {
          for (const { id, data } of found) this.processRequest({ ...data, id, proxyId } as PrintRequest);
        },
        lost,
      ),
    ];
  }

  releaseListener() {
    for (const stop of this.followed?.stops ?? []) stop();
    if (this.again) clearTimeout(this.again);
    this.again = null;
    this.followed = null;
  }

  /** Claims it first: it prints when it comes back as claimed, so that its sender knows that somebody is at it. */
  processRequest(request: PrintRequest) {
    const { id, proxyId, requestType, status } = request;
    const command = this.commands[requestType];
    if (!command || requestedPrints.isBusyWith(id)) return;
    log('request_received', { proxyId, requestId: id, requestType, status });
    if (status === Status.NONE)
      this.updateRequest(request, { status: Status.PENDING }).catch(failure =>
        error('ProxyDeviceManager/claimRequest', failure),
      );
    else
      void requestedPrints.handle(id, {
        print: begin => command(request, begin),
        report: outcome => this.updateRequest(request, outcome),
      });
  }

  private commands: Record<string, (request: PrintRequest, begin: () => Promise<void>) => Promise<unknown>> = {
    print: ({ requestPayload }, begin) => PrinterManager.getInstance().printFromPayload(requestPayload, begin),
    'print-order-tags': (request, begin) => this.printOrderTagsCommand(request, begin),
  };

  /** The tickets of an order that no till prints. The order comes along: nobody may be signed in to ask for it. */
  private async printOrderTagsCommand({ proxyId, requestPayload }: PrintRequest, begin: () => Promise<void>) {
    const { orderId, tagSet, order: sent, ticket } = JSON.parse(requestPayload);
    const id = Number(orderId);
    if (!(id > 0 && Number.isFinite(id)) || !TAG_SETS.includes(tagSet))
      throw new Error('Invalid print-order-tags command');
    const order = sent
      ? new Order().deserialize(sent)
      : await ConnectionManager.getInstance(OrderStatesApi).retrieveOrder(application().getUser()?.id, id);
    // From here on the ticket lies with the printer's own documents, which outlast a restart.
    await begin();
    await PrinterManager.getInstance().printOrderItemsFromTags(order, null, {
      onlineProxy: { proxyId, tagSet, ticket },
    });
  }

  private async updateRequest({ proxyId, id }: PrintRequest, change: Outcome | { status: string }) {
    log('request_status', { proxyId, requestId: id, status: change.status });
    try {
      await within('ProxyDeviceManager/updateRequest', WRITE_MS, () =>
        this.documents.update(`proxyDevices/${proxyId}/requests/${id}`, { ...change }),
      );
    } catch (failure) {
      if (!isOver(failure as HostedFailure)) throw failure;
      error('ProxyDeviceManager/updateRequest', failure);
    }
  }
}
