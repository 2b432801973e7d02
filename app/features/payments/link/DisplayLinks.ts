import { ConnectionManager } from '@/api/ConnectionManager';
import type { DisplayLink } from '@/api/displayLink';
import { DisplaysApi } from '@/api/displays';
import { EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import {
  CUSTOMER_DISPLAY_LOCAL_PORT,
  CustomerDisplayConnectionType,
  type CustomerDisplayRecord,
  CustomerDisplayState,
  CustomerDisplayStatus,
  type RemoteRequest,
} from '@/models/devices/CustomerDisplay';
import type { TerminalTransactionStatus } from '@/models/payments/TransactionTender';
import { backend } from '@/platform/backend';
import { device } from '@/platform/device';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { isKiosk, isStation } from '@/shell/session/station';
import { isTerminalCustomerDisplayRemoteStatus } from '../displays/displayKeepAlive';
import { isCustomerDisplayOrderingIdleEligible } from '../displays/idleTime';
import type { RemoteRequests } from '../displays/remoteRequests';
import { hidesOther, type Shown, settingsOf, shownOn } from '../displays/shown';
import type { CustomerDisplayLocalTransport } from './CustomerDisplayLocalTransport';
import { isNearAddress } from './nearAddress';
import type { Message } from './SealedLine';

const AGAIN_MS = 30_000;
const UNSAID_MS = 5_000;
const NOTHING: Shown = { state: CustomerDisplayState.AVAILABLE, order: null, language: null };
/** This till among those that share a display. */
const here = () => device.profile().uniqueId;

/** What both ends need to find and to understand each other; null where they talk through the cloud. */
function endpointOf({ id, connectionType, linkKey, localPort }: CustomerDisplayRecord) {
  if (connectionType !== CustomerDisplayConnectionType.LOCAL_WIFI || !linkKey) return null;
  return { displayId: id, key: linkKey, port: localPort ?? CUSTOMER_DISPLAY_LOCAL_PORT };
}

/** The link over the network of the shop, on a till with the display that faces its customers, and on that display. */
export class DisplayLinks implements DisplayLink {
  /** Few tills have a display beside them: the others never fetch it. */
  private transport: CustomerDisplayLocalTransport | null = null;
  private bound: CustomerDisplayRecord | null = null;
  private served = '';
  /** What the till wants its customer to see: the display may come back later, and another till may show something else. */
  private shown: Shown = NOTHING;
  /** What is to be seen there, whoever shows it. */
  private there: Shown = {};
  /** The till has shown something there since it knows its display. */
  private hasShown = false;
  /** On a display: what it has answered last. The till that has asked may come back later than others. */
  private answer: Message | null = null;
  /** On a display: what a till shows there. Answers whether it is to be seen. */
  onShown: (shown: Shown) => boolean = () => false;
  /** On a till: it knows its display from now on. */
  onBound: () => unknown = () => {};
  private stops: (() => void)[] = [];
  private again: ReturnType<typeof setTimeout> | null = null;
  private unsaid: ReturnType<typeof setTimeout> | null = null;
  /** Those who wait for the display's answer, by request. */
  private readonly waiters = new Map<string, (answer: TerminalTransactionStatus | Error) => void>();

  constructor(private readonly requests: RemoteRequests) {}

  private async open() {
    const { CustomerDisplayLocalTransport } = await import('./CustomerDisplayLocalTransport');
    if (this.transport) return this.transport;
    this.transport = new CustomerDisplayLocalTransport();
    this.transport.onMessage = this.handleLocalTransportMessage;
    this.transport.onChange = isConnected => {
      const customerDisplay = this.bound;
      if (isConnected && this.answer) this.transport!.send(this.answer).catch(() => {});
      if (!customerDisplay) return;
      if (isConnected)
        this.tell({ ...this.shown, shownBy: here() }).catch(failure => error('DisplayLinks/tell', failure));
      EventManager.getInstance().dispatchEvent(EventType.CUSTOMER_DISPLAY_CHANGED, { customerDisplay });
    };
    return this.transport;
  }

  boundDisplayId = () => this.bound?.id ?? null;
  isConnected = () => this.transport?.isConnected() ?? false;
  /** Whether the till talks to its display over the network of the shop; null where it does so through the cloud. */
  isDisplayNear = () => (this.bound && endpointOf(this.bound) ? this.isConnected() : null);

  // At the till ----------------------------------------------------------------------------------------------------------

  /** Follows the display that stands at this till now: its address may change, and the way in which they talk. */
  refreshBindedCustomerDisplayConfiguration = async () => {
    if (isStation() && !isKiosk()) return;
    const bound = await ApplicationManager.getInstance().getCustomerDisplayBinded();
    if (bound?.id && bound.id === this.bound?.id) return;
    this.release();
    if (!bound?.id) return;
    this.apply(bound as CustomerDisplayRecord);
    this.onBound();
    const lost = (failure: unknown) => {
      error('PaymentManager/refreshBindedCustomerDisplayConfiguration', failure);
      this.again = setTimeout(this.refreshBindedCustomerDisplayConfiguration, AGAIN_MS);
    };
    const hear = ({ data }: { data: object | null }) => {
      if (!endpointOf(bound as CustomerDisplayRecord)) this.noteShown(shownOn(data ?? {}));
      this.clearLeftOver(data);
      this.hear(data);
    };
    this.stops = [backend.documents.listen(`customerDisplays/${bound.id}`, hear, lost)];
  };

  /** The till was switched off in the middle of a sale, which nobody goes on with. */
  private clearLeftOver(data: Partial<CustomerDisplayRecord> | null) {
    const isOfOther = !!data?.shownBy && data.shownBy !== here();
    if (this.hasShown || isOfOther || !isCustomerDisplayOrderingIdleEligible(data ?? {})) return;
    this.show(NOTHING).catch(failure => error('DisplayLinks/clearLeftOver', failure));
  }

  private hear(data: object | null) {
    const display = data && settingsOf(data as CustomerDisplayRecord);
    // It also brings back what the till has just shown there.
    if (display && JSON.stringify(display) === JSON.stringify(this.bound)) return;
    // Without the Internet, the till finds its display by what it has heard last.
    DatabaseManager.getInstance()
      .setPreference(ApplicationPreference.CUSTOMER_DISPLAY_BINDED, JSON.stringify(display ?? {}))
      .then(() =>
        EventManager.getInstance().dispatchEvent(EventType.CUSTOMER_DISPLAY_CHANGED, { customerDisplay: data ?? {} }),
      )
      .catch(failure => error('DisplayLinks/hear', failure));
    if (display) this.apply(display as CustomerDisplayRecord);
    else this.release();
  }

  hasDisplay = () => !!this.bound && this.bound.status !== CustomerDisplayStatus.INACTIVE;

  /** Another till has finished there: the customer of this one sees her order again. */
  private noteShown(there: Shown) {
    this.there = there;
    if (there.state !== CustomerDisplayState.AVAILABLE || there.shownBy === here()) return;
    if (!there.shownBy) this.shown = NOTHING;
    else if (this.shown.order) this.show(this.shown).catch(failure => error('DisplayLinks/noteShown', failure));
  }

  /** Over the network of the shop, a display that is away gets it when it comes back. */
  show = async (given: Shown) => {
    if (!this.bound) return;
    const shown = given.state ? { ...given, shownBy: here() } : given;
    this.hasShown = true;
    this.shown = { ...this.shown, ...shown };
    if (hidesOther(this.there, shown)) return;
    this.there = { ...this.there, ...shown };
    if (!endpointOf(this.bound)) await this.write(this.bound, shown);
    else if (this.isConnected()) await this.tell(shown);
  };

  /** Without a network it is said later: the next customer must not see what this one has bought. */
  private async write({ id }: CustomerDisplayRecord, shown: Shown) {
    if (this.unsaid) clearTimeout(this.unsaid);
    this.unsaid = null;
    try {
      await backend.documents.update(`customerDisplays/${id}`, { ...shown });
    } catch (failure) {
      this.unsaid ??= setTimeout(
        () => this.show(this.shown).catch(again => error('DisplayLinks/write', again)),
        UNSAID_MS,
      );
      throw failure;
    }
  }

  private apply(display: CustomerDisplayRecord) {
    this.bound = display;
    const endpoint = endpointOf(display);
    const { localIp } = display;
    if (!endpoint || !localIp || !isNearAddress(localIp)) return void this.transport?.stop();
    this.open().then(
      transport => this.bound === display && transport.connectClient({ host: localIp, ...endpoint }),
      failure => error('DisplayLinks/apply', failure),
    );
  }

  /** Fails when the display has not said in time how it went: it may have been carried out. */
  async request(request: RemoteRequest, waitMs: number): Promise<TerminalTransactionStatus> {
    await this.transport!.send({ type: 'remote_request', request });
    return new Promise((resolve, reject) => {
      const settle = (end: () => void) => {
        clearTimeout(timer);
        this.waiters.delete(request.id);
        end();
      };
      const late = () => settle(() => reject(new Error('Customer display remote request timeout')));
      const timer = setTimeout(late, waitMs);
      this.waiters.set(request.id, answer =>
        settle(() => (answer instanceof Error ? reject(answer) : resolve(answer))),
      );
    });
  }

  // On the display -------------------------------------------------------------------------------------------------------

  /** Listens for its till, and tells the business where. */
  serve = async (display: CustomerDisplayRecord | null) => {
    const endpoint = display && endpointOf(display);
    const wanted = endpoint ? JSON.stringify(endpoint) : '';
    if (wanted === this.served) return;
    this.served = wanted;
    this.release();
    if (!endpoint) return;
    try {
      const transport = await this.open();
      if (this.served !== wanted) return;
      await transport.startServer(endpoint);
      this.stops = [device.watchNetwork(() => this.publish(display.id))];
    } catch (failure) {
      error('PaymentManager/startLocalWifiSession', failure);
      this.served = '';
      this.again = setTimeout(() => this.serve(display), AGAIN_MS);
    }
  };

  /** Tills look for it there, so it says so until it is heard. */
  private publish = async (displayId: number) => {
    if (this.again) clearTimeout(this.again);
    this.again = null;
    const { served } = this;
    try {
      const localIp = await device.localAddress();
      if (!localIp || localIp === this.published || this.served !== served) return;
      const businessId = session().getOwner()?.businessId ?? null;
      // Nothing else: somebody may be changing its settings at a till.
      await ConnectionManager.getInstance(DisplaysApi).updateCustomerDisplay(businessId, displayId, { localIp });
      if (this.served === served) this.published = localIp;
    } catch (failure) {
      error('DisplayLinks/publish', failure);
      if (this.served === served) this.again = setTimeout(() => this.publish(displayId), AGAIN_MS);
    }
  };
  private published = '';

  // Between them ---------------------------------------------------------------------------------------------------------

  private tell = (payload: Shown) => this.transport!.send({ type: 'state_sync', payload });

  /** A display says what its customer has done there. */
  report = async (display: CustomerDisplayRecord, shown: Shown) => {
    if (!endpointOf(display)) await backend.documents.update(`customerDisplays/${display.id}`, { ...shown });
    else if (this.isConnected()) await this.tell(shown);
  };

  private handleLocalTransportMessage = ({ type, request, id, status, payload }: Message) => {
    if (type === 'state_sync') {
      const shown = payload as Shown;
      if (!this.served) this.noteShown(shown);
      else if (this.onShown(shown) && shown.state === CustomerDisplayState.AVAILABLE)
        // Other tills may still have somebody there.
        this.tell(shown).catch(failure => error('DisplayLinks/tellOthers', failure));
    }
    if (type === 'remote_request' && this.served)
      void this.requests.handle(request as RemoteRequest, ({ id: asked }, change) => {
        this.answer = { type: 'remote_request_status', id: asked, ...change };
        return this.transport!.send(this.answer);
      });
    if (type === 'remote_request_status' && isTerminalCustomerDisplayRemoteStatus(status as string))
      this.waiters.get(String(id))?.(status as TerminalTransactionStatus);
  };

  release = () => {
    for (const stop of this.stops.splice(0)) stop();
    if (this.again) clearTimeout(this.again);
    if (this.unsaid) clearTimeout(this.unsaid);
    this.again = this.unsaid = null;
    for (const answer of [...this.waiters.values()]) answer(new Error('Session released'));
    this.bound = null;
    this.shown = NOTHING;
    this.there = {};
    this.answer = null;
    this.hasShown = false;
    this.published = '';
    void this.transport?.stop();
  };
}
