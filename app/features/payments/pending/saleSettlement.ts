import { error } from '@/foundation/logs/errors';
import { TransactionType } from '@/models/payments/Transaction';
import { log } from '../log';
import { type Charge, isKnownToServer } from '../serverPayments';
import type { ExclusiveRuns } from '../terminal/exclusiveRuns';
import { buildPaymentEntityKey } from '../terminal/saleGate';
import type { SaleLock } from '../terminal/saleLock';
import { isRefused } from './historyRecords';
import type { PendingLedger } from './pendingLedger';
import {
  belongsTo,
  type Entity,
  isFromReader,
  type PendingPayment,
  PendingPaymentTransactionState,
} from './pendingPayment';
import type { PendingRecovery } from './pendingRecovery';

/** `Paid` is the order or invoice that the charge belongs to, as the server has it afterwards. */
export interface Settling<Paid> {
  report(entry: PendingPayment): Promise<Paid>;
  reload(): Promise<Paid>;
}

export interface Recovered<Paid> {
  paid: Paid | null;
  /**
   * "unknown": the terminal cannot say yet whether a card was charged, so ask again. "missing": it has no such sale; the
   * cashier looks at it and, if nothing was charged, has `setAsidePendingSales` clear the way. "reader": only a person can say what the reader has
   * shown; if it was an approval, `confirmPendingSales` says so.
   */
  open: 'unknown' | 'missing' | 'reader' | null;
}

/** Brings each approved charge to the server, exactly once. */
export class SaleSettlement {
  constructor(
    private readonly ledger: PendingLedger,
    private readonly runs: ExclusiveRuns,
    private readonly lock: SaleLock,
    private readonly recovery: PendingRecovery,
  ) {}

  /**
   * Reports an approved charge and strikes it off the ledger. When it fails, the charge stays there and the recovery
   * reports it later. An invoice's report carries the reference, by which the server recognises a second one.
   */
  reportTerminalSale = async <Paid>(
    charge: Charge,
    report: () => Promise<Paid>,
    reload: () => Promise<Paid>,
  ): Promise<Paid> => {
    const { reference, orderId, invoiceId, payload } = charge;
    const entityKey = buildPaymentEntityKey(orderId, invoiceId);
    const key = this.runs.buildPaymentReportKey(reference, payload, orderId, invoiceId);
    try {
      const run = await this.runs.runExclusivePaymentReport(key, async () => {
        const paid = (await this.isFirstReport(charge))
          ? await report()
          : await this.reportAgain(charge, report, reload);
        await this.ledger.removePendingTransactionByReference(reference, true);
        this.lock.invalidateLastApprovedSale(entityKey, 'reported');
        return paid;
      });
      return run.result ?? (await reload());
    } catch (failure) {
      this.recovery.startLater();
      throw failure;
    } finally {
      if (entityKey) this.runs.releasePendingRecoveryHold(entityKey);
    }
  };

  private async isFirstReport({ reference }: Charge) {
    try {
      const entry = await this.ledger.find(reference);
      if (!entry || entry.isReportBegun) return false;
      await this.ledger.markReportBegun(reference);
      return true;
    } catch (failure) {
      // The card is charged, so the report must go on; the server's payments tell what the ledger cannot.
      error('PaymentManager/reportTerminalSale', failure);
      return false;
    }
  }

  private async reportAgain<Paid>(charge: Charge, report: () => Promise<Paid>, reload: () => Promise<Paid>) {
    if (!(await isKnownToServer(charge))) return report();
    log('PaymentManager/reportTerminalSale known to the server', { reference: charge.reference });
    return reload();
  }

  /**
   * Settles the open charges of an order or invoice without charging again, the named one first. While one stays open,
   * no card may be charged for it.
   */
  recoverPendingSales = async <Paid>(
    { reference, ...entity }: Entity & { reference?: string | null },
    { report, reload }: Settling<Paid>,
  ): Promise<Recovered<Paid>> => {
    const entries = (await this.ledger.all()).filter(
      entry => entry.transactionType === TransactionType.SALE && belongsTo(entry, entity),
    );
    entries.sort((one, other) => Number(other.reference === reference) - Number(one.reference === reference));
    const recovered: Recovered<Paid> = { paid: null, open: null };
    for (const entry of entries) {
      const isKnown = entry.state === PendingPaymentTransactionState.RESOLVED;
      const { entry: known, isMissing } = isKnown ? { entry } : await this.recovery.findOut(entry.reference);
      if (!known) {
        if (entry.isSetAside) continue;
        const isGone = !isMissing && !(await this.ledger.find(entry.reference));
        const asked = isFromReader(entry) ? 'reader' : 'missing';
        if (!isGone) recovered.open = isMissing && recovered.open !== 'unknown' ? asked : 'unknown';
      } else if (isRefused(known.payload)) await this.ledger.removePendingTransactionByReference(known.reference);
      else recovered.paid = await this.reportTerminalSale(known, () => report(known), reload);
    }
    return recovered;
  };
}
