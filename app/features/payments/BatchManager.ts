import { ConnectionManager } from '@/api/ConnectionManager';
import { TerminalsApi } from '@/api/terminals';
import { EventManager, EventType, type Subscriber } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { BatchTransaction, BatchTransactionStatus } from '@/models/payments/BatchTransaction';
import type { ProcessorTerminal } from '@/models/payments/ProcessorTerminal';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { sessionSteps } from '@/shell/session/steps';
import { BatchClose } from './batches/BatchClose';
import { BatchWatch } from './batches/BatchWatch';
import { findUnrecorded } from './batches/openPayments';
import { log } from './log';
import { PaymentManager } from './PaymentManager';
import type { HistoryRecord } from './pending/historyRecords';

const app = () => ApplicationManager.getInstance();

/** Whose batch a device shows. */
interface BatchTerminal {
  terminal: ProcessorTerminal;
  /** It is part of this device or bound to it. Else it stands behind the customer display of this till. */
  isOwn: boolean;
}

/** The open card batch of this device's terminal, and how it closes. */
export class BatchManager {
  private static instance: BatchManager | null = null;
  static getInstance() {
    return (BatchManager.instance ??= new BatchManager());
  }

  private batch: BatchTransaction | null = null;
  /** Payments of the terminal that the server does not know. */
  private unrecorded: HistoryRecord[] = [];
  /** Whoever asks last decides what is shown. */
  private latest = 0;
  private reading: Promise<void> | null = null;
  private subscriptions: Pick<Subscriber, 'unsubscribe'>[] = [];
  private readonly closing = new BatchClose();
  private readonly watch: BatchWatch = new BatchWatch(
    {
      getBatch: () => this.batch,
      refresh: terminal => this.refreshOpenBatchFromServer(terminal),
      close: terminal => this.close(terminal),
      load: terminal => this.load(terminal),
      reconcile: terminal => this.reconcileWithBoundTerminal(terminal),
    },
    this.closing,
  );

  initialize() {
    if (this.subscriptions.length) return;
    const events = EventManager.getInstance();
    this.subscriptions = [
      events.subscribeEvent(EventType.USER_LOAD_SOFT, this.start),
      events.subscribeEvent(EventType.USER_LOGOUT, () => this.setBatch(null)),
      { unsubscribe: sessionSteps.logout.add(this.stopAutomaticBatchCloseService) },
      { unsubscribe: sessionSteps.focusChanged.add(this.syncAutomaticBatchCloseService) },
    ];
    this.watch.start();
  }

  release() {
    this.watch.release();
    for (const { unsubscribe } of this.subscriptions) unsubscribe();
    this.subscriptions = [];
  }

  /** The terminal of whoever has signed in is known now. */
  private start = async () => {
    try {
      const found = await this.findTerminal();
      if (found) await this.load(found.terminal);
      if (found?.isOwn) await this.attend();
      await this.watch.setAlarm();
    } catch (failure) {
      error('BatchManager/start', failure);
    }
  };

  syncAutomaticBatchCloseService = () => this.watch.setAlarm();
  stopAutomaticBatchCloseService = () => this.watch.dropAlarm();
  /** Ends what was interrupted, and closes what is due. It happens by itself every few seconds. */
  attend = () => this.watch.attend();
  /** The same at once for somebody who looks at the batch, with everything that the terminal knows of it. */
  lookClosely = () => this.watch.lookClosely();

  // The batch ------------------------------------------------------------------------------------------------------------

  getBatch = () => this.batch;
  getUnrecorded = () => this.unrecorded;

  /** Tells whoever shows it. Answers whether there was anything to tell. */
  setBatch(batch: BatchTransaction | null) {
    this.latest++;
    if (BatchTransaction.isSameNotifySnapshot(this.batch, batch)) return false;
    log('BatchManager/setBatch', { id: batch?.id, status: batch?.status });
    this.batch = batch;
    this.notify();
    return true;
  }

  private notify() {
    EventManager.getInstance().dispatchEvent(EventType.BATCH_CHANGED);
  }

  /** Null when there is neither, as on the phone of somebody who never takes a card. */
  async findTerminal(): Promise<BatchTerminal | null> {
    const own = await app().getBindedTerminal();
    if (own) return { terminal: own, isOwn: true };
    if (app().getApplicationFocus() !== ApplicationFocus.OPERATION) return null;
    const terminal = await app().getBindedTerminalFromCustomerDisplay();
    return terminal && { terminal, isOwn: false };
  }

  /** Asks for the open batch, and fails when there is no answer. Whoever asked before waits for the newest answer, too. */
  async load(terminal: ProcessorTerminal): Promise<void> {
    this.reading = this.read(terminal);
    let known: Promise<void> | null = null;
    while (known !== this.reading) {
      known = this.reading;
      await known;
    }
  }

  private async read({ merchantId, id }: ProcessorTerminal) {
    const request = ++this.latest;
    const { userId = null, businessId = null } = session().getOwner() ?? {};
    const batch = await ConnectionManager.getInstance(TerminalsApi).retrieveCurrentOpenTerminalBatch(
      userId,
      businessId,
      merchantId,
      id,
    );
    if (request === this.latest) this.setBatch(batch?.status === BatchTransactionStatus.OPEN ? batch : null);
  }

  async refreshOpenBatchFromServer(terminal: ProcessorTerminal): Promise<boolean> {
    try {
      await this.load(terminal);
      return true;
    } catch (failure) {
      error('BatchManager/refreshOpenBatchFromServer', failure);
      return false;
    }
  }

  /** Finds out whether the terminal will settle what the server does not know, and has that recorded if it can be. */
  async reconcileWithBoundTerminal(terminal: ProcessorTerminal) {
    try {
      let missing = await findUnrecorded(terminal);
      if (missing.length) {
        await PaymentManager.getInstance().recoverPendingPaymentOnStartup();
        missing = await findUnrecorded(terminal);
      }
      log('BatchManager/reconcileWithBoundTerminal', { missing: missing.length });
      const isNews = missing.length !== this.unrecorded.length;
      this.unrecorded = missing;
      if (isNews) this.notify();
      await this.load(terminal);
    } catch (failure) {
      error('BatchManager/reconcileWithBoundTerminal', failure);
    }
  }

  // Its end --------------------------------------------------------------------------------------------------------------

  /** Settles this device's own terminal and closes the server's side of it. The closed batch, if the server had one. */
  async close(terminal: ProcessorTerminal) {
    const closed = await this.closing.close(terminal);
    await this.refreshOpenBatchFromServer(terminal);
    return closed;
  }
}
