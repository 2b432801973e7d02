/*
 * Keeps a device that takes payments in step with its own document and the requests addressed to
 * it. One lookup, which yields a device only in the payment focus and with an id, stands before
 * both ways in: following the record and its requests, and writing the terminal and business ids
 * into the record. A changed record is stored as a preference before the event goes out, while a
 * deletion only sends the event. Release ends both subscriptions and lets the ids be compared
 * anew.
 */
import { within } from '@/foundation/attempts';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { backend } from '@/platform/backend';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { log } from '../log';
import { type OwnRecord, OwnRecordListener } from './ownRecord';
import type { RemoteRequests } from './remoteRequests';

const WRITE_MS = 10_000;

const application = () => ApplicationManager.getInstance();

/** A device that takes card payments for the tills of its business. */
export class PaymentDevice {
  private readonly record = new OwnRecordListener({
    changed: paymentDevice => this.handlePaymentDeviceUpdate(paymentDevice),
    gone: paymentDevice => this.tell(paymentDevice, EventAction.DELETE),
    deactivated: async () => {
      log('PaymentManager/onSnapshot', 'Payment device is inactive, logging out');
      // Ended before the logout, which takes time: another inactive snapshot meanwhile would start
      // a second one.
      this.release();
      await application().logout();
    },
  });
  private isSynced = false;

  constructor(private readonly requests: RemoteRequests) {}

  private async find(): Promise<OwnRecord | null> {
    if (application().getApplicationFocus() !== ApplicationFocus.PAYMENT) return null;
    const device = await application().getPaymentDevice();
    return device?.id ? (device as OwnRecord) : null;
  }

  /** Begins to follow the device's record and what it is asked to do. It may be called at any time. */
  initializePaymentListener = async () => {
    const device = await this.find();
    if (!device) return;
    this.record.listen('paymentDevices', device);
    this.requests.listen(`paymentDevices/${device.id}`);
  };

  /** The back office reads there which terminal the device works with. */
  initializePaymentDeviceReferenes = async () => {
    const device = this.isSynced ? null : await this.find();
    if (!device) return;
    // Set before the lookups below, so a call that starts during them leaves at once.
    this.isSynced = true;
    const terminalId = (await application().getBindedTerminal())?.id ?? null;
    const businessId = application().getBusiness()?.id ?? null;
    // A missing field counts as null: without a terminal, a record that has no terminalId needs no
    // write for it.
    if ((device.terminalId ?? null) === terminalId && (device.businessId ?? null) === businessId) return;
    log('payment device references', { terminalId, businessId });
    await within('PaymentManager/initializePaymentReferences', WRITE_MS, () =>
      backend.documents.update(`paymentDevices/${device.id}`, { terminalId, businessId }),
    );
  };

  async handlePaymentDeviceUpdate(paymentDevice: OwnRecord) {
    const store = DatabaseManager.getInstance();
    // Awaited first, so whoever reads the preference on hearing the event finds this record. If it
    // fails, no event goes out.
    await store.setPreference(ApplicationPreference.PAYMENT_DEVICE, JSON.stringify(paymentDevice));
    this.tell(paymentDevice);
  }

  private tell(paymentDevice: OwnRecord, action?: EventAction) {
    EventManager.getInstance().dispatchEvent(EventType.PAYMENT_DEVICE_CHANGED, { action, paymentDevice });
  }

  release = () => {
    this.record.release();
    this.requests.release();
    this.isSynced = false;
  };
}
