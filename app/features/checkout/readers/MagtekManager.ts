/*
 * Wraps the native card reader module, whose calls take and give JSON text, in typed methods for
 * finding, connecting and using a reader. A caller finds a device, connects, waits until the state
 * is Connected and then keeps the session, which lets the next sale skip all that. Starting a sale
 * only tells whether the reader has begun; what the card says arrives later as an event, so a
 * listener has to be in place before. Methods that need the module throw without it, while those
 * that stop, listen or ask for the state do without.
 */
import { error } from '@/foundation/logs/errors';
import { sleep } from '@/foundation/requests';
import { Currency } from '@/models/places/Currency';
import { cardReaderHardware } from '@/platform/cardReader';
import type { MagtekModule } from '@/platform/cardReader/contract';
import { device } from '@/platform/device';
import { log } from './log';
import type { ConnectionType } from './MagtekConnectionUtil';

export interface ReaderDevice {
  name: string;
  address: string;
  /** In the module's own words. */
  connectionType: string;
  deviceType?: string;
}

interface ReaderEvent {
  eventType: string;
  data?: Record<string, unknown>;
}

/**
 * What the last connection was made for. It is reused only for the same terminal and the same way
 * of connecting.
 */
interface ReaderSession {
  terminalId: number | null;
  connectionType: ConnectionType;
  device: ReaderDevice;
}

interface ReaderSaleOptions {
  amount: string;
  currency: string | null;
  /** In seconds. */
  timeout?: number;
  msr?: boolean;
  contact?: boolean;
  contactless?: boolean;
}

/** As the reader expects them: the numbers of ISO 4217. */
const CODES: Partial<Record<string, string>> = {
  [Currency.USD]: '0840',
  [Currency.EUR]: '0978',
  [Currency.GBP]: '0826',
};

/**
 * No currency at all is looked up as an empty text, finds nothing and so counts as unsupported.
 */
const codeOf = (currency: string | null) => CODES[currency?.toLowerCase() ?? ''];
export const isMagtekCurrencySupported = (currency: string | null) => !!codeOf(currency);
export const isUsbConnectionType = (type: string) => /usb/i.test(type);
export const isBleConnectionType = (type: string) => /ble|bluetooth/i.test(type);
export const isOfConnection = ({ connectionType }: ReaderDevice, wanted: ConnectionType) =>
  wanted === 'usb' ? isUsbConnectionType(connectionType) : isBleConnectionType(connectionType);

/** The only way to the readers of this make. */
export class MagtekManager {
  private static instance: MagtekManager | null = null;
  static getInstance() {
    return (MagtekManager.instance ??= new MagtekManager());
  }

  /**
   * Set by setPersistedSession and cleared by disconnect alone. A reader that is switched off
   * leaves it in place, which is why canReuseSession also asks for the state.
   */
  private session: ReaderSession | null = null;

  private get native(): MagtekModule | null {
    return device.profile().platform === 'web' ? null : cardReaderHardware.magtekModule();
  }
  /**
   * For calls that make no sense without a reader: they fail here instead of quietly doing
   * nothing.
   */
  private get module(): MagtekModule {
    const { native } = this;
    if (!native) throw new Error('MagtekModule unavailable');
    return native;
  }

  isModuleAvailable = () => !!this.native;

  /** What the reader reports and cannot be read is dropped. */
  addMagtekListener(run: (event: ReaderEvent) => void): { remove(): void } {
    const listen = this.native?.onEvent(({ payload }) => {
      if (!payload) return log('MagtekManager/event: empty payload');
      try {
        const event: ReaderEvent = JSON.parse(payload);
        log('MagtekManager/event', { eventType: event.eventType });
        // Run within the try, so that a listener that throws is logged and its failure does not
        // reach the module.
        run(event);
      } catch (failure) {
        error('MagtekManager/addMagtekListener parse', failure);
      }
    });
    // Without the module there is still something to remove, so callers need not check.
    return listen ?? { remove: () => {} };
  }

  // The connection -----------------------------------------------------------------------------------------------------

  async getDevices({ discoveryTimeoutMs = 12_000 } = {}): Promise<ReaderDevice[]> {
    const { devices } = JSON.parse(await this.module.getDevices(JSON.stringify({ discoveryTimeoutMs })));
    log('MagtekManager/getDevices: done', { count: devices?.length });
    // An answer without a list counts as no reader found.
    return Array.isArray(devices) ? devices : [];
  }

  async connect({ deviceType, connectionType, address, name }: ReaderDevice): Promise<{ started?: boolean }> {
    return JSON.parse(
      await this.module.connect(JSON.stringify({ deviceType, connectionType, address, name: name ?? '' })),
    );
  }

  async disconnect() {
    // Forgotten before the module is asked, so that the session is gone even when disconnecting
    // fails.
    this.session = null;
    await this.native?.disconnect?.().catch(failure => error('MagtekManager/disconnect', failure));
  }

  async getConnectionState(): Promise<{ hasDevice: boolean; state: string | null }> {
    const text = await this.native?.getConnectionState?.();
    // A state of null is neither a success nor a failure: waitForConnected goes on asking until
    // its time is up.
    return text ? JSON.parse(text) : { hasDevice: false, state: null };
  }

  async waitForConnected(timeoutMs: number, pollMs = 300) {
    // Asks at once and then after each pause. With 20000 ms and pauses of 300 there are at most
    // about 67 questions; with a timeout of 0 there is none, and the answer is false.
    for (const end = Date.now() + timeoutMs; Date.now() < end; await sleep(pollMs)) {
      const { state } = await this.getConnectionState();
      if (state === 'Connected') return true;
      // These two states end the waiting early; any other is taken as still under way.
      if (state === 'Error' || state === 'Disconnected') return false;
    }
    return false;
  }

  setPersistedSession = (terminalId: number | null, connectionType: ConnectionType, reader: ReaderDevice) => {
    this.session = { terminalId, connectionType, device: reader };
  };
  getPersistedSession = () => this.session;

  /** The reader of the last sale is still there. */
  async canReuseSession(terminalId: number | null, connectionType: ConnectionType) {
    const { session } = this;
    // Without a session the left side is undefined, which differs from a terminalId of null too,
    // so past this line there is a session.
    if (session?.terminalId !== terminalId || session.connectionType !== connectionType) return false;
    return (await this.getConnectionState()).state === 'Connected';
  }

  // The card -----------------------------------------------------------------------------------------------------------

  async sale(options: ReaderSaleOptions): Promise<{ started: boolean; reason?: string }> {
    // Resolves when the reader has begun or declined, not when a card was read. The cryptogram or
    // the failure comes through addMagtekListener.
    const { amount, currency, timeout = 45, msr = true, contact = true, contactless = true } = options;
    const currencyCodeHex = codeOf(currency);
    // In another currency the customer would pay another price.
    if (!currencyCodeHex) throw new Error(`MagTek sale: currency ${currency} is not USD/EUR/GBP`);
    log('MagtekManager/sale: start', { amount, currency });
    return JSON.parse(
      await this.module.sale(JSON.stringify({ amount, currencyCodeHex, timeout, msr, contact, contactless })),
    );
  }

  /**
   * A failure is logged and not passed on, so this can be called without waiting for it.
   */
  cancelTransaction = async () => {
    log('MagtekManager/cancelTransaction');
    await this.native?.cancelTransaction('{}').catch(failure => error('MagtekManager/cancelTransaction', failure));
  };

  async startCardEmulation(text: string, timeout = 30): Promise<boolean> {
    const { module } = this;
    if (!module.startCardEmulation) throw new Error('MagtekModule startCardEmulation unavailable');
    const data = text.trim();
    if (!data) throw new Error('MagTek cast: data is required');
    // Counted after trimming: 254 characters still pass, 255 do not.
    if (data.length > 254) throw new Error('MagTek cast: data must be at most 254 characters');
    // Only a literal true counts as success; a missing field gives false.
    return JSON.parse(await module.startCardEmulation(JSON.stringify({ data, timeout }))).success === true;
  }

  /** For phones held to the reader after the payment. Nobody waits for it. */
  async sendTerminalCastMessage(text: string | null | undefined) {
    // A blank text is an ordinary case here, whereas startCardEmulation would throw for it.
    if (!text?.trim() || !this.isModuleAvailable()) return;
    await this.startCardEmulation(text).catch(failure => error('MagtekManager/sendTerminalCastMessage', failure));
  }
}
