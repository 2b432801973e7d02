import { ConnectionManager } from '@/api/ConnectionManager';
import { DisplaysApi } from '@/api/displays';
import { within } from '@/foundation/attempts';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { CustomerDisplayConnectionType, type CustomerDisplayRecord } from '@/models/devices/CustomerDisplay';
import { backend } from '@/platform/backend';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { readDimensions } from '@/shell/session/screen';
import { readJson } from '@/shell/session/stored';
import { log } from '../log';
import { AdsNews } from './AdsNews';
import { type OwnRecord, OwnRecordListener } from './ownRecord';
import type { RemoteRequests } from './remoteRequests';
import { hidesOther, type Shown, settingsOf, shownOn } from './shown';

const WRITE_MS = 10_000;
/** Whatever has ended its listeners, they are back after that at the latest. */
const CUSTOMER_DISPLAY_LISTENER_WATCHDOG_MS = 60_000;

/** What a device is that works for the tills, and where it keeps its record. */
const jobs = {
  [ApplicationFocus.PAYMENT]: { documents: 'paymentDevices', preference: ApplicationPreference.PAYMENT_DEVICE },
  [ApplicationFocus.CUSTOMER_DISPLAY]: {
    documents: 'customerDisplays',
    preference: ApplicationPreference.CUSTOMER_DISPLAY_DEVICE,
  },
  [ApplicationFocus.CUSTOMER_KIOSK]: {
    documents: 'workstations',
    preference: ApplicationPreference.WORKSTATION_DEVICE,
  },
} as const;
type Job = (typeof jobs)[keyof typeof jobs];

const application = () => ApplicationManager.getInstance();
const jobOf = (focus: ApplicationFocus): Job | undefined => jobs[focus as keyof typeof jobs];

/** A device that takes card payments beside the tills of its business, in the hands of the staff or before the customer. */
export class ServingDevice {
  private readonly listener = new OwnRecordListener({
    changed: record => this.handleDeviceUpdate(record),
    gone: record => this.tell(record, EventAction.DELETE),
    deactivated: async () => {
      log('PaymentManager/onSnapshot', 'This device was put out of service, logging out');
      this.release();
      await application().logout();
    },
  });
  private isSynced = false;
  private watchdog: ReturnType<typeof setInterval> | null = null;
  /** As the device knows itself now, with what its customer sees. */
  private record: OwnRecord | null = null;
  private readonly ads = new AdsNews();
  /** Hears what this device is from now on. */
  onRecord: (record: CustomerDisplayRecord | null) => unknown = () => {};

  constructor(private readonly requests: RemoteRequests) {}

  private async find(): Promise<(Job & { record: OwnRecord }) | null> {
    const job = jobOf(application().getApplicationFocus());
    const record = job && (await readJson(job.preference, 'PaymentManager/findDevice'));
    return job && record?.id ? { ...job, record } : null;
  }

  /** Begins to follow the device's record and what it is asked to do. It may be called at any time. */
  initializePaymentListener = async () => {
    const device = await this.find();
    if (!device) return;
    this.watchdog ??= setInterval(this.ensureCustomerDisplayListener, CUSTOMER_DISPLAY_LISTENER_WATCHDOG_MS);
    const { documents, record } = device;
    // What a kiosk is, it hears like any other workstation.
    if (documents !== 'workstations') {
      // The till is found without the Internet, too.
      if (!this.listener.isListening()) this.take((this.record = record));
      this.listener.listen(documents, record);
    }
    this.requests.listen(`${documents}/${record.id}`);
  };

  /** What listens already is left alone. */
  ensureCustomerDisplayListener = () =>
    this.initializePaymentListener().catch(failure => error('PaymentManager/customerDisplayListenerWatchdog', failure));

  /** How much room there is for what is shown there. */
  updatCustomerDisplayResolutionInformation = async () => {
    const device = await this.find();
    if (device?.documents !== 'customerDisplays') return;
    await within('PaymentManager/updatCustomerDisplayResolutionInformation', WRITE_MS, () =>
      backend.documents.update(`customerDisplays/${device.record.id}`, { dimensions: readDimensions() }),
    );
  };

  /** The back office reads there which terminal the device works with. */
  initializePaymentDeviceReferenes = async () => {
    if (!this.isSynced) await this.publishReferences();
  };

  /** Somebody may have bound another terminal to this device. */
  publishReferences = async () => {
    const device = await this.find();
    if (!device || device.documents === 'workstations') return;
    this.isSynced = true;
    const terminalId = (await application().getBindedTerminal())?.id ?? null;
    const businessId = application().getBusiness()?.id ?? null;
    const { documents, record } = device;
    if ((record.terminalId ?? null) === terminalId && (record.businessId ?? null) === businessId) return;
    log('device references', { terminalId, businessId });
    await within('PaymentManager/initializePaymentReferences', WRITE_MS, async () => {
      if (documents === 'paymentDevices')
        await backend.documents.update(`${documents}/${record.id}`, { terminalId, businessId });
      else
        await ConnectionManager.getInstance(DisplaysApi).updateCustomerDisplay(businessId, record.id, {
          ...record,
          terminalId,
          businessId,
        });
    });
  };

  /** What the till says over the network of the shop stands in no document. */
  private handleDeviceUpdate(record: OwnRecord) {
    this.ads.hear(record.adsChangedAt);
    const isNear = record.connectionType === CustomerDisplayConnectionType.LOCAL_WIFI;
    const { record: known } = this;
    return this.keep(isNear ? { ...settingsOf(record as CustomerDisplayRecord), ...shownOn(known ?? {}) } : record);
  }

  /** One of its tills shows something, or has finished. */
  hear = (shown: Shown): boolean => {
    if (!this.record || hidesOther(this.record, shown)) return false;
    this.show(shown).catch(failure => error('ServingDevice/hear', failure));
    return true;
  };

  /** The customer sees something else from now on. */
  show = async (shown: Shown) => {
    if (this.record) await this.keep({ ...this.record, ...shown });
  };

  private async keep(record: OwnRecord) {
    const job = jobOf(application().getApplicationFocus());
    if (!job) return;
    this.record = record;
    this.take(record);
    await DatabaseManager.getInstance().setPreference(job.preference, JSON.stringify(record));
    if (this.record === record) this.tell(record);
  }

  private take(record: OwnRecord) {
    if (application().getApplicationFocus() === ApplicationFocus.CUSTOMER_DISPLAY)
      this.onRecord(record as CustomerDisplayRecord);
  }

  getRecord = () => this.record as CustomerDisplayRecord | null;

  private tell(record: OwnRecord, action?: EventAction) {
    const events = EventManager.getInstance();
    if (application().getApplicationFocus() === ApplicationFocus.PAYMENT)
      events.dispatchEvent(EventType.PAYMENT_DEVICE_CHANGED, { action, paymentDevice: record });
    else events.dispatchEvent(EventType.CUSTOMER_DISPLAY_CHANGED, { action, customerDisplay: record });
  }

  release = () => {
    if (this.watchdog) clearInterval(this.watchdog);
    this.watchdog = null;
    this.listener.release();
    this.requests.release();
    this.isSynced = false;
    this.record = null;
    this.onRecord(null);
  };
}
