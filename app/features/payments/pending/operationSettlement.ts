import { isRefused } from '@/foundation/attempts';
import { error } from '@/foundation/logs/errors';
import { TransactionType } from '@/models/payments/Transaction';
import { releaseMoney, reportOperation } from '../serverPayments';
import type { ExclusiveRuns } from '../terminal/exclusiveRuns';
import { isApprovedAs } from './approval';
import { isOwn, type PendingLedger } from './pendingLedger';
import { actsOn, type OperationSubject, type PendingPayment, PendingPaymentTransactionState } from './pendingPayment';
import type { PendingRecovery } from './pendingRecovery';

interface SettledOperations {
  /** What the terminal had done and the server has only now heard of, oldest first. */
  recorded: PendingPayment[];
  /**
   * "unknown": the terminal cannot say yet what became of one, so ask again. "missing": it has no trace of one; somebody
   * who has looked at it clears the way with `setAsideOperations`.
   */
  open: 'unknown' | 'missing' | null;
}

/** Brings each void, refund and new tip that a terminal has carried out to the server, without carrying it out again. */
export class OperationSettlement {
  constructor(
    private readonly ledger: PendingLedger,
    private readonly runs: ExclusiveRuns,
    private readonly recovery: PendingRecovery,
    private readonly isRunning: (reference: string) => boolean,
  ) {}

  /** Settles what is open of one payment or refund. Fails when the server does not take what was done. */
  settleOperations = async (subject: OperationSubject): Promise<SettledOperations> => {
    const settled: SettledOperations = { recorded: [], open: null };
    for (const entry of await this.find(subject)) {
      const outcome = await this.settle(entry);
      if (outcome === 'missing' && entry.transactionType === TransactionType.TIP_ADJUSTMENT)
        // Setting the same tip once more changes nothing.
        await this.forget(entry);
      else if (typeof outcome === 'string') settled.open = settled.open === 'unknown' ? 'unknown' : outcome;
      else if (outcome) settled.recorded.push(outcome);
    }
    return settled;
  };

  /** At a start, without anybody: what cannot be settled waits for whoever opens its payment. */
  async settleOwn() {
    const isMeant = (entry: PendingPayment) =>
      isOwn(entry) && (entry.transactionId ?? entry.orderRefundId) != null && !this.isRunning(entry.reference);
    const entries = (await this.ledger.all()).filter(isMeant);
    for (const entry of entries.filter(one => one.transactionType !== TransactionType.SALE)) {
      try {
        if ((await this.settle(entry)) === 'unknown') this.recovery.startLater();
      } catch (failure) {
        error('PaymentManager/settleOwn', failure);
      }
    }
  }

  private find = async (subject: OperationSubject) => (await this.ledger.all()).filter(entry => actsOn(entry, subject));

  /** Whether the terminal has been asked for something there whose end the server does not know. */
  hasOpenOperation = async (subject: OperationSubject) => (await this.find(subject)).some(entry => !entry.isSetAside);

  /** For somebody who has seen on the terminal that nothing was given back. It is still looked up from time to time. */
  setAsideOperations = async (subject: OperationSubject) => {
    await this.ledger.setAside(entry => actsOn(entry, subject));
    await Promise.all((await this.find(subject)).filter(entry => entry.isSetAside).map(releaseMoney));
  };

  /** The entry once the server has it; null when nothing came of it. */
  private async settle(entry: PendingPayment): Promise<PendingPayment | 'unknown' | 'missing' | null> {
    const { reference, transactionType, state, isSetAside } = entry;
    if (this.isRunning(reference)) return 'unknown';
    const isKnown = state === PendingPaymentTransactionState.RESOLVED;
    const { entry: known, isMissing } = isKnown ? { entry } : await this.recovery.findOut(reference);
    if (!known) {
      if (isSetAside) return null;
      if (await this.ledger.find(reference)) return isMissing ? 'missing' : 'unknown';
      await releaseMoney(entry);
      return null;
    }
    if (isApprovedAs(transactionType, known.payload)) {
      await this.reportTerminalOperation(known);
      return known;
    }
    await this.forget(entry);
    return null;
  }

  private async forget(entry: PendingPayment) {
    await this.ledger.removePendingTransactionByReference(entry.reference);
    await releaseMoney(entry);
  }

  /** Tells the server and strikes it off the ledger, once. When it fails, the entry stays and is reported later. */
  reportTerminalOperation = async (entry: PendingPayment) => {
    const { reference } = entry;
    try {
      const { skipped } = await this.runs.runExclusivePaymentReport(`ref:${reference}`, async () => {
        await reportOperation(entry);
        await this.ledger.removePendingTransactionByReference(reference);
      });
      if (skipped && (await this.ledger.find(reference))) throw new Error('the other report has failed');
    } catch (failure) {
      // What the server refuses it refuses again; the next start tries once more.
      if (!isRefused(failure)) this.recovery.startLater();
      throw failure;
    }
  };
}
