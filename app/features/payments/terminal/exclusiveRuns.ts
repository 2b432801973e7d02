import type { TerminalAnswer } from '@/platform/terminal/contract';
import { log } from '../log';
import { buildPaymentEntityKey, type EntityKey } from './saleGate';

type Id = number | null | undefined;

/** `skipped` without a result can also mean that the other report failed: keep the entry and read the order again. */
interface ReportRun<Result> {
  skipped: boolean;
  result?: Result;
}

/** Keeps one payment from being reported twice at once, and one order from being recovered twice at once. */
export class ExclusiveRuns {
  private readonly reported = new Set<string>();
  private readonly reports = new Map<string, Promise<unknown>>();
  private readonly recoveries = new Map<EntityKey, Promise<unknown>>();
  private readonly held = new Set<EntityKey>();

  /** The live report and the recovery must come to the same key, so both pass the entry's reference. */
  buildPaymentReportKey = (
    reference: string | null | undefined,
    payload: Partial<TerminalAnswer> | null | undefined,
    orderId?: Id,
    invoiceId?: Id,
  ) => {
    if (reference) return `ref:${reference}`;
    const transaction = payload?.transactionId ?? payload?.transaction_id ?? payload?.rrn;
    if (transaction != null && String(transaction)) return `txn:${transaction}`;
    return buildPaymentEntityKey(orderId, orderId == null ? invoiceId : null) ?? `anon:${Date.now()}`;
  };

  runExclusivePaymentReport = async <Result>(
    key: string,
    report: () => Promise<Result>,
  ): Promise<ReportRun<Result>> => {
    const event = 'PaymentManager/runExclusivePaymentReport';
    if (this.reported.has(key)) {
      log(`${event} skipped completed`, { key });
      return { skipped: true };
    }
    const running = this.reports.get(key);
    if (running) {
      log(`${event} join in-flight`, { key });
      return running.then(
        result => ({ skipped: true, result: result as Result }),
        () => ({ skipped: true }),
      );
    }
    const run = report();
    this.reports.set(key, run);
    try {
      const result = await run;
      this.reported.add(key);
      return { skipped: false, result };
    } finally {
      this.reports.delete(key);
    }
  };

  /** Whoever asks during a run gets what it has found out. True: the pending payment is in the hands of who holds the key. */
  runExclusivePendingRecovery = <Found>(key: EntityKey, recover: () => Promise<Found>): Promise<Found | true> => {
    const event = 'PaymentManager/runExclusivePendingRecovery';
    if (this.held.has(key)) {
      log(`${event} held for signature/report`, { key });
      return Promise.resolve(true);
    }
    const running = this.recoveries.get(key);
    if (running) {
      log(`${event} join in-flight`, { key });
      return running as Promise<Found>;
    }
    const run = recover().finally(() => {
      if (this.recoveries.get(key) === run) this.recoveries.delete(key);
    });
    this.recoveries.set(key, run);
    return run;
  };

  /** While the customer signs, nothing else may report the charge. Release it in a `finally`. */
  holdPendingRecoveryForReport = (key: EntityKey) => {
    this.held.add(key);
  };
  releasePendingRecoveryHold = (key: EntityKey) => {
    this.held.delete(key);
  };

  isOrderPendingRecoveryHeld = (orderId: Id) => this.held.has(`order:${orderId}`);
  isPendingRecoveryInProgress = (key: EntityKey | null) =>
    key !== null && (this.recoveries.has(key) || this.held.has(key));

  /** The application went to the background. A report that is still on its way keeps its key: it may yet arrive. */
  forget() {
    this.reported.clear();
    this.recoveries.clear();
    this.held.clear();
  }
}
