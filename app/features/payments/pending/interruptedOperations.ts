import { TransactionType } from '@/models/payments/Transaction';
import type { TerminalAnswer } from '@/platform/terminal/contract';
import { isProviderReferenceKnown } from '../serverPayments';
import { TerminalFailure } from '../terminal/TerminalFailure';
import type { TerminalHistory } from '../terminal/terminalHistory';
import { isRefused } from './historyRecords';
import type { PendingLedger } from './pendingLedger';
import {
  belongsTo,
  type PaymentPersistenceContext,
  type PendingPayment,
  PendingPaymentTransactionState,
} from './pendingPayment';

interface Asked {
  amount?: number;
  originalTransactionId?: string | null;
}

/** Looks for the same operation begun earlier, before its money moves a second time. */
export class InterruptedOperations {
  constructor(
    private readonly ledger: PendingLedger,
    private readonly history: TerminalHistory,
  ) {}

  /**
   * The answer of an earlier void or refund that nobody has heard of: it is what was asked for now. An open sale is for
   * the payment screen to settle, so it fails.
   */
  async find(
    type: TransactionType,
    { tandrelOrderId: orderId, tandrelInvoiceId: invoiceId }: PaymentPersistenceContext,
    { amount, originalTransactionId = null }: Asked,
    isApproved: (answer: { resultCode?: string }) => boolean,
  ): Promise<TerminalAnswer | null> {
    // Setting the same tip twice changes nothing.
    if ((orderId == null && invoiceId == null) || type === TransactionType.TIP_ADJUSTMENT) return null;
    const entries = (await this.ledger.all()).filter(
      entry => entry.transactionType === type && belongsTo(entry, { orderId, invoiceId }),
    );
    if (type === TransactionType.SALE) {
      if (entries.every(entry => entry.isSetAside || isRefused(entry.payload))) return null;
      throw new TerminalFailure('an earlier card payment is not settled yet', { mayHaveCharged: true });
    }
    for (const entry of entries) {
      if (entry.originalTransactionId !== originalTransactionId) continue;
      const answer = await this.outcomeOf(entry);
      if (!answer || !isApproved(answer) || (await isProviderReferenceKnown(entry.terminalId, answer.transactionId))) {
        await this.ledger.removePendingTransactionByReference(entry.reference);
        continue;
      }
      const { approvedAmount } = answer;
      if (amount != null && approvedAmount != null && Math.abs(amount - approvedAmount) >= 0.01)
        throw new TerminalFailure(`an earlier one of ${approvedAmount} went through and is not recorded yet`);
      await this.ledger.resolvePendingTransaction(entry.reference, answer, approvedAmount);
      return answer;
    }
    return null;
  }

  /** Null when the terminal knows nothing of it. */
  private async outcomeOf({ state, payload, reference }: PendingPayment) {
    if (state === PendingPaymentTransactionState.RESOLVED) return payload as TerminalAnswer | null;
    const records = await this.history.askFirstPage(reference);
    return (records.find(record => record.orderId === reference) ?? null) as TerminalAnswer | null;
  }
}
