import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderStatesApi } from '@/api/orderStates';
import { within } from '@/foundation/attempts';
import { EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import type { Order } from '@/models/orders/Order';
import { TransactionType } from '@/models/payments/Transaction';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen, fetchScreen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { log } from '../log';
import { LONGEST_SALE_MS } from '../terminal/saleGate';
import type { TerminalHistory } from '../terminal/terminalHistory';
import { IntegratedPaymentType, type TerminalService } from '../terminal/terminalService';
import { isApprovedAs } from './approval';
import { isRefused } from './historyRecords';
import { isOwn, type PendingLedger } from './pendingLedger';
import { isFromReader, type PendingPayment, PendingPaymentTransactionState } from './pendingPayment';

const { PENDING } = PendingPaymentTransactionState;

/** Without an entry, the terminal has no such sale or could not say. */
type Finding = { entry: PendingPayment | null; isMissing?: boolean };

/** What this run of the application has asked of the terminal. */
interface LiveOperations {
  isRunning(reference: string): boolean;
  /** It was given up, and the terminal may yet speak. */
  mayStillAnswer(reference: string): boolean;
  /** Its customer has left, and it is settled without a screen. */
  isLeft(orderId: number | null): boolean;
}

/** What cannot be settled yet is looked at again, ever less often. */
const FIRST_PAUSE_MS = 5_000;
const LONGEST_PAUSE_MS = 300_000;
/** Where somebody buys, at a till or at a kiosk. */
const SALES: Screens[] = [Screens.ORDER_SALE, Screens.CUSTOMER_ORDER_SALE, Screens.CUSTOMER_KIOSK_CART];
/** Other charges wait meanwhile. */
const SCREEN_MS = 10_000;

/** Finds out what became of interrupted operations, and leads people back to the payment screen that settles them. */
export class PendingRecovery {
  private readonly inFlight = new Map<string, Promise<Finding>>();
  /** To whose payment screen this visit to the application has led. */
  private readonly dealtWith = new Set<string>();
  /** The payment screen that has just charged a card also reports it: nobody needs to be led there while it is open. */
  private readonly withCaller = new Set<string>();
  /** What the customer at the counter buys or pays. */
  private servedOrder: Pick<Order, 'id'> | null = null;
  private navigation: Navigation = null;
  private running: Promise<void> = Promise.resolve();
  private next: Promise<void> | null = null;
  private pause = FIRST_PAUSE_MS;
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor(
    private readonly ledger: PendingLedger,
    private readonly service: TerminalService,
    private readonly history: TerminalHistory,
    private readonly terminal: LiveOperations,
    /** Voids, refunds and new tips need no payment screen. */
    private readonly settleOperations: () => Promise<void>,
  ) {}

  /** The entry once its outcome is known; null when it stays as it was, or is gone. */
  resolvePendingTransactionFromTerminal = async (reference: string) => (await this.findOut(reference)).entry;

  findOut(reference: string): Promise<Finding> {
    const running = this.inFlight.get(reference);
    if (running) return running;
    const run = this.ask(reference).finally(() => this.inFlight.delete(reference));
    this.inFlight.set(reference, run);
    return run;
  }

  private async ask(reference: string): Promise<Finding> {
    const event = 'PaymentManager/resolvePendingTransactionFromTerminal';
    log(event, { reference });
    const held = await this.ledger.find(reference);
    if (held && held.state === PENDING && isFromReader(held)) return this.askPeople(held);
    if (!(await this.service.ensurePaymentTerminalReady())) {
      log(`${event} deferred — terminal not ready`, { reference });
      return { entry: null };
    }
    try {
      const record = await this.history.lookupTransactionByReference(reference);
      // The sale's own answer may have come while the question waited for its turn.
      const entry = await this.ledger.find(reference);
      if (!entry || entry.state !== PENDING) return { entry };
      if (!record) return await this.miss(entry, event);
      // A record that tells neither is one of a sale still under way.
      if (!isApprovedAs(entry.transactionType, record) && !isRefused(record)) return { entry: null };
      log(`${event} found`, { reference, resultCode: record.resultCode, transactionId: record.transactionId });
      const isTip = entry.transactionType === TransactionType.TIP_ADJUSTMENT;
      const approved = isTip ? record.approvedTip : record.approvedAmount;
      return { entry: await this.ledger.resolvePendingTransaction(reference, record, approved) };
    } catch (failure) {
      error(`${event} lookup`, failure);
      log(`${event} lookup failed — keeping PENDING`, { reference });
      return { entry: null };
    }
  }

  private async askPeople({ reference, isSetAside }: PendingPayment): Promise<Finding> {
    if (isSetAside) await this.ledger.removePendingTransactionByReference(reference);
    return { entry: null, isMissing: !isSetAside };
  }

  /**
   * Only one kind of terminal knows every reference, so that what it does not know was never charged; of the others the
   * cashier says so. Neither is certain while the terminal may still wait for the card.
   */
  private async miss({ reference, isSetAside, ...entry }: PendingPayment, event: string): Promise<Finding> {
    const { type } = await this.service.getIntegratedPaymentType();
    const isTold = isSetAside || type === IntegratedPaymentType.SUNMI_SUNBAY;
    const isOver = Date.now() - (entry.guardStartedAtMs ?? entry.createdAtMs) > LONGEST_SALE_MS;
    if (!isTold || !isOver || this.terminal.mayStillAnswer(reference)) {
      log(`${event} not found — keeping PENDING`, { reference });
      return { entry: null, isMissing: !isTold };
    }
    log(`${event} query miss — clearing pending`, { reference });
    await this.ledger.removePendingTransactionByReference(reference);
    return { entry: null };
  }

  leaveToCaller(reference: string) {
    this.withCaller.add(reference);
  }

  /** Whoever serves a customer is not led away from her. */
  noteServed(order: Pick<Order, 'id'> | null) {
    this.servedOrder = order;
  }

  forget() {
    this.dealtWith.clear();
    this.withCaller.clear();
    this.pause = FIRST_PAUSE_MS;
    clearTimeout(this.timer);
  }

  startLater() {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.start('PaymentManager/startLater'), this.pause);
    this.pause = Math.min(2 * this.pause, LONGEST_PAUSE_MS);
  }

  registerNavigationForRecovery = (navigation: Navigation) => {
    this.navigation = navigation;
    this.start('PaymentManager/registerNavigationForRecovery');
  };

  /** Whoever starts it does not wait for it, and its failures reach no one but the log. */
  start(tag: string) {
    this.recoverPendingPaymentOnStartup().catch(failure => error(tag, failure));
  }

  /** One run at a time; all who ask meanwhile share the one after it, since it sees what has changed. */
  recoverPendingPaymentOnStartup = (): Promise<void> => {
    this.next ??= this.running
      .catch(() => {})
      .then(() => {
        this.next = null;
        this.running = this.recover();
        return this.running;
      });
    return this.next;
  };

  /** Settles what can be settled without anybody, then leads to the first charge that needs its payment screen. */
  private async recover() {
    await this.settleOperations();
    for (const entry of (await this.ledger.all()).filter(this.isRecoverable)) {
      try {
        if ((await this.needsPaymentScreen(entry)) && (await this.lead(entry))) return;
      } catch (failure) {
        // The next entry may belong to an order that can be read.
        error('PaymentManager/recoverPendingPaymentOnStartup', failure);
        this.startLater();
      }
    }
  }

  private isRecoverable = (entry: PendingPayment) =>
    entry.transactionType === TransactionType.SALE &&
    (entry.orderId !== null || entry.invoiceId !== null) &&
    isOwn(entry) &&
    !this.dealtWith.has(entry.reference) &&
    !this.terminal.isLeft(entry.orderId) &&
    !this.terminal.isRunning(entry.reference);

  private async needsPaymentScreen(entry: PendingPayment) {
    const { entry: found, isMissing } = entry.state === PENDING ? await this.findOut(entry.reference) : { entry };
    // Without an answer of the terminal there is nothing to decide yet; without a trace, the cashier decides.
    if (!found && !isMissing) this.startLater();
    if (!found) return isMissing === true;
    if (!isRefused(found.payload)) return true;
    await this.ledger.removePendingTransactionByReference(entry.reference);
    return false;
  }

  /** Somebody stands at the counter and buys or pays. */
  private isServing() {
    const open = ApplicationManager.getInstance().getOpenNavigationRouteNames();
    const isPaying = open.includes(Screens.SERVICE_PAYMENT_ACTION);
    return isPaying || (SALES.some(screen => open.includes(screen)) && this.servedOrder !== null);
  }

  /** True once somebody is on the way to the payment screen. One that is open already hears of its charge instead. */
  private async lead({ orderId, invoiceId, reference }: PendingPayment) {
    const open = ApplicationManager.getInstance().getOpenNavigationRouteNames();
    const isOpen = open.includes(Screens.SERVICE_PAYMENT_ACTION) && this.servedOrder?.id === orderId;
    if (orderId === null || (isOpen && !this.withCaller.has(reference))) {
      const { PENDING_PAYMENT_RECOVERY_REQUIRED } = EventType;
      EventManager.getInstance().dispatchEvent(PENDING_PAYMENT_RECOVERY_REQUIRED, { orderId, invoiceId, reference });
      return false;
    }
    if (!this.navigation || !canOpen(Screens.SERVICE_PAYMENT_ACTION)) return false;
    const retrieve = async () => {
      await within('PaymentManager/lead', SCREEN_MS, () => fetchScreen(Screens.SERVICE_PAYMENT_ACTION));
      return ConnectionManager.getInstance(OrderStatesApi).retrieveOrder(session().getUser()?.id, orderId);
    };
    const order = this.isServing() ? null : await retrieve();
    // The next customer may have come while the screen and the order were on their way.
    if (!order || this.isServing()) {
      this.startLater();
      return false;
    }
    this.dealtWith.add(reference);
    navigate(this.navigation, Screens.SERVICE_PAYMENT_ACTION, {
      orderSerialized: order.getSerialized(),
      autoRecoverPendingPayment: true,
      recoveryReference: reference,
      skipTipOnRecovery: true,
    });
    return true;
  }
}
