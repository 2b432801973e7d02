import { EventManager, EventType, type Subscriber } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { Timer } from '@/foundation/Timer';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import type { BatchTransaction } from '@/models/payments/BatchTransaction';
import type { ProcessorTerminal } from '@/models/payments/ProcessorTerminal';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { log } from '../log';
import { PaymentManager } from '../PaymentManager';
import type { BatchClose } from './BatchClose';
import { findDue, getBatchHour, getNextAlarm, hasBatchHistory, isEmptyBatch } from './batchRules';
import {
  cancelBatchCloseDue,
  consumeBatchCloseAlarmFired,
  keepAlive,
  onBatchCloseDue,
  releaseBatchCloseWakeLock,
  scheduleBatchCloseDue,
} from './closeAlarm';

const TICK_MS = 15_000;
/** Between two readings of the terminal's history, and two tries to end an interrupted close. */
const PAUSE_MS = 300_000;
/** Nobody is interrupted who has just come back, or has just stood at the display. */
const CALM_MS = 10_000;

const app = () => ApplicationManager.getInstance();

interface Batches {
  getBatch(): BatchTransaction | null;
  /** Asks the server. Answers whether it has spoken. */
  refresh(terminal: ProcessorTerminal): Promise<boolean>;
  close(terminal: ProcessorTerminal): Promise<unknown>;
  load(terminal: ProcessorTerminal): Promise<void>;
  reconcile(terminal: ProcessorTerminal): Promise<void>;
}

/** Somebody pays, or is about to: the terminal belongs to her. */
export const isSaleInProgress = () =>
  PaymentManager.getInstance().isPaymentGuardActive() ||
  app().getOpenNavigationRouteNames().includes(Screens.SERVICE_PAYMENT_ACTION);

/** Looks after the batch of this device's terminal while nobody does: it closes at its hour, and agrees with the server. */
export class BatchWatch {
  private timer: Timer | null = null;
  private subscriptions: Pick<Subscriber, 'unsubscribe'>[] = [];
  private running: Promise<void> | null = null;
  private calmSince = Date.now();
  /** Since then the customer display has had nobody before it; null while it has. */
  private freeSince: number | null = Date.now();
  private nextRead = 0;
  private nextTry = 0;

  constructor(
    private readonly batches: Batches,
    private readonly closing: BatchClose,
  ) {}

  start() {
    const events = EventManager.getInstance();
    this.timer = new Timer(TICK_MS, this.look);
    this.timer.start();
    this.subscriptions = [
      events.subscribeEvent(EventType.APPLICATION_OPENNED, () => {
        this.calmSince = Date.now();
        this.nextTry = 0;
        this.answerAlarm();
      }),
      events.subscribeEvent(EventType.CUSTOMER_DISPLAY_CHANGED, ({ customerDisplay }) => {
        const isFree = (customerDisplay?.state ?? 'available') === 'available' && !customerDisplay?.order;
        this.freeSince = isFree ? (this.freeSince ?? Date.now()) : null;
      }),
      { unsubscribe: onBatchCloseDue(this.answerAlarm) },
    ];
  }

  release() {
    this.timer?.release();
    for (const { unsubscribe } of this.subscriptions) unsubscribe();
    this.subscriptions = [];
  }

  // Every few seconds --------------------------------------------------------------------------------------------------

  private look = () => {
    if (this.isCalm()) this.attend();
  };

  private isCalm() {
    const isFacingCustomers = app().getApplicationFocus() === ApplicationFocus.CUSTOMER_DISPLAY;
    const since = isFacingCustomers ? Math.max(this.calmSince, this.freeSince ?? Date.now()) : this.calmSince;
    return Date.now() - since >= CALM_MS;
  }

  /** For somebody who looks at the batch now: its terminal is asked, however lately that was done. */
  lookClosely = () => {
    this.nextRead = 0;
    return this.attend();
  };

  /** Does what is due, once at a time, unless somebody pays. Never fails. */
  attend = (): Promise<void> => {
    this.running ??= this.doWhatIsDue()
      .catch(failure => error('BatchManager/attend', failure))
      .finally(() => {
        this.running = null;
      });
    return this.running;
  };

  private async doWhatIsDue() {
    if (!app().isLogged() || isSaleInProgress()) return;
    const terminal = await app().getBindedTerminal();
    if (!terminal) return;
    if (await this.closing.isInterrupted(terminal)) return this.endInterrupted(terminal);
    if (await this.findDue(terminal)) return this.closeByItself(terminal);
    if (!hasBatchHistory(terminal) || Date.now() < this.nextRead) return;
    this.nextRead = Date.now() + PAUSE_MS;
    await this.batches.reconcile(terminal);
  }

  private async endInterrupted(terminal: ProcessorTerminal) {
    if (Date.now() < this.nextTry) return;
    this.nextTry = Date.now() + PAUSE_MS;
    log('BatchManager/endInterrupted', { terminalId: terminal.id });
    await this.closing.resume(terminal);
    await this.batches.load(terminal);
  }

  // At its hour --------------------------------------------------------------------------------------------------------

  private async findDue(terminal: ProcessorTerminal) {
    const since = [await app().getLastBatchedTime(), this.batches.getBatch()?.openedAt ?? null];
    return findDue(new Date(), getBatchHour(terminal), since);
  }

  /** Once for each due time, whatever comes of it; but not before the server can hear of it. */
  private async closeByItself(terminal: ProcessorTerminal) {
    if (!(await this.batches.refresh(terminal)) || !(await this.findDue(terminal))) return;
    await app().setLastBatchedTime(new Date());
    const isEmpty = isEmptyBatch(this.batches.getBatch());
    log('BatchManager/closeByItself', { terminalId: terminal.id, isEmpty });
    if (!isEmpty) await this.batches.close(terminal);
    await this.setAlarm();
  }

  // While another application is in front ------------------------------------------------------------------------------

  setAlarm = async () => {
    const terminal = app().isLogged() ? await app().getBindedTerminal() : null;
    const hour = getBatchHour(terminal);
    keepAlive(!!hour && app().getApplicationFocus() !== ApplicationFocus.CUSTOMER_DISPLAY);
    if (!terminal || !hour) return cancelBatchCloseDue();
    const isDue = (await this.findDue(terminal)) !== null;
    scheduleBatchCloseDue(getNextAlarm(new Date(), hour, isDue));
  };

  dropAlarm = () => {
    cancelBatchCloseDue();
    keepAlive(false);
  };

  answerAlarm = async () => {
    if (!(await consumeBatchCloseAlarmFired())) return;
    await this.attend();
    await this.setAlarm().catch(failure => error('BatchManager/setAlarm', failure));
    releaseBatchCloseWakeLock();
  };
}
