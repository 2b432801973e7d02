import { backend } from '@/platform/backend';
import { device } from '@/platform/device';
import { sleep } from '../requests';
import { session } from '../session';
import { DatabaseManager } from '../store/DatabaseManager';
import { error } from './errors';
import { formatDevConsoleMessage } from './formatDevConsoleMessage';
import { NativeRelay } from './NativeRelay';
import type { LogAction } from './opsLog';
import type { PendingLogRow } from './pendingLogs';
import { parseStoredData, sanitizeForPersist, serializeDataForDb } from './recordData';
import { provideReporting } from './reporting';

export { LogAction, opsLog } from './opsLog';

const MAX_ROWS = 50_000;
const MAX_AGE = 48 * 60 * 60 * 1000;
const BATCH = 100;
const DRAIN_THRESHOLD = 100;
const DRAIN_PERIOD = 60_000;
const OPENING = 2_000;

/** One record as the server receives it. */
type UploadEntry = Omit<PendingLogRow, 'id' | 'data'> & { data: unknown };

const textOf = (value: unknown) => (value === undefined || value === null ? '' : String(value));
const showsRecords = __DEV__ && process.env.NODE_ENV !== 'test';

/**
 * The event trail for support: stamps each record with who, where and on which device, keeps it on the device and sends
 * it in batches. What it has to say about itself goes to the console, never into the log.
 */
export class LogManager {
  static #instance: LogManager | null = null;
  static getInstance() {
    return (LogManager.#instance ??= new LogManager());
  }

  #database = DatabaseManager.getInstance();
  #relay = new NativeRelay((action, data) => this.log(action, data));
  #device: Pick<PendingLogRow, 'deviceId' | 'appVersion' | 'buildNumber'> | null = null;
  /** The first screen needs the device's storage more urgently than the trail does. */
  #opened = sleep(OPENING);
  #unwritten: Omit<PendingLogRow, 'id'>[] = [];
  #writing: Promise<void> | null = null;
  #drainTimer: ReturnType<typeof setInterval> | null = null;
  #isDraining = false;
  /** After a refused batch the next record must not send it all again; the timer does. */
  #isResting = false;

  initialize() {
    this.#relay.start();
    this.#drainTimer ??= setInterval(() => this.processQueue(), DRAIN_PERIOD);
  }

  release() {
    if (this.#drainTimer) clearInterval(this.#drainTimer);
    this.#drainTimer = null;
    this.#relay.stop();
  }

  /** Returns at once; the record is written meanwhile. */
  log(action: LogAction, data?: unknown): void {
    this.#take(action, data);
    void this.#opened.then(() => this.#write());
  }

  /** Like `log`, for who needs the record to be stored before going on. It never fails. */
  async addLog(action: LogAction, data?: unknown): Promise<void> {
    this.#take(action, data);
    await this.#write();
  }

  async maybeDrainByThreshold(): Promise<void> {
    if (!this.#isResting && (await this.#database.countPendingLogs()) >= DRAIN_THRESHOLD) void this.processQueue();
  }

  /** Sends what is stored now. It never fails. */
  flush(): Promise<void> {
    return this.processQueue();
  }

  /** Sends the stored records, oldest first, until none is left or a batch is refused. */
  async processQueue(): Promise<void> {
    if (this.#isDraining) return;
    this.#isDraining = true;
    try {
      const { ok, uid } = this.canUpload();
      if (!ok) return;
      this.#isResting = false;
      for (;;) {
        const rows = await this.#database.getPendingLogs(BATCH);
        if (!rows.length) return;
        await this.uploadBatch(
          rows.map(({ id, ...row }) => ({ ...row, userId: row.userId || uid, data: parseStoredData(row.data) })),
        );
        await this.#database.deletePendingLog(...rows.map(row => row.id));
      }
    } catch (failure) {
      this.#isResting = true;
      console.log('LogManager/uploadBatch error:', failure);
    } finally {
      this.#isDraining = false;
    }
  }

  async uploadBatch(events: UploadEntry[]): Promise<void> {
    await backend.call('tandrelFunctionMobileAppLogBatch', 'us-east1', { events });
  }

  canUpload(): { ok: boolean; uid: string } {
    const uid = backend.auth.currentUser()?.uid ?? '';
    return { ok: Boolean(uid) && device.profile().online, uid };
  }

  #take(action: LogAction, data: unknown) {
    try {
      const record = this.#describe(action, data);
      if (showsRecords) console.log(formatDevConsoleMessage(action, parseStoredData(record.data)));
      this.#unwritten.push(record);
    } catch (failure) {
      console.log('LogManager/log error:', failure);
    }
  }

  async #write(): Promise<void> {
    if (!this.#writing && this.#unwritten.length) this.#writing = this.#writeAll();
    await this.#writing;
  }

  /** Records that come while others are being written go in together, as a sale makes many at once. */
  async #writeAll() {
    while (this.#unwritten.length) {
      try {
        await this.#database.insertPendingLog(...this.#unwritten.splice(0, BATCH));
        await this.#database.enforcePendingLogCaps(MAX_ROWS, MAX_AGE);
        await this.maybeDrainByThreshold();
      } catch (failure) {
        console.log('error writing log:', failure);
      }
    }
    this.#writing = null;
  }

  #describe(action: LogAction, data: unknown): Omit<PendingLogRow, 'id'> {
    const now = session();
    this.#device ??= this.#describeDevice();
    return {
      ...this.#device,
      date: new Date().toISOString(),
      businessId: textOf(now.getBusiness()?.id),
      terminalId: textOf(now.getTerminal()?.id),
      userId: textOf(now.getUser()?.firebaseId),
      mode: textOf(now.getApplicationMode()),
      focus: textOf(now.getApplicationFocus()),
      serialNumber: textOf(now.getSerialNumber()),
      action,
      data: serializeDataForDb(sanitizeForPersist(data)),
    };
  }

  #describeDevice() {
    const { uniqueId, version, buildNumber } = device.profile();
    return { deviceId: uniqueId, appVersion: version, buildNumber };
  }
}

provideReporting({
  record: (action, data) => LogManager.getInstance().log(action, data),
  crash: failure => backend.recordError(failure),
});

// What nobody has caught in a browser. Devices have no such events: there the crash reporter sees it by itself.
globalThis.addEventListener?.('error', event => event.error && error('uncaught', event.error));
globalThis.addEventListener?.('unhandledrejection', event => error('uncaught', event.reason));
