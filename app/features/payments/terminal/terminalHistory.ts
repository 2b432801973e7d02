import { TransactionType } from '@/models/payments/Transaction';
import { log } from '../log';
import { isApprovedAs } from '../pending/approval';
import {
  getHistoryEnd,
  HISTORY_PAGE_SIZE,
  HISTORY_START,
  type HistoryRecord,
  isFault,
  mapTerminalHistoryTransactions,
  operationOf,
} from '../pending/historyRecords';
import type { PendingLedger } from '../pending/pendingLedger';
import type { PendingPayment } from '../pending/pendingPayment';
import { isProviderReferenceKnown } from '../serverPayments';
import type { TerminalLine } from './terminalLine';
import type { TerminalQueue } from './terminalQueue';
import type { TerminalService } from './terminalService';

/** Of a payment, or of a checkout. */
const OWN_REFERENCE = /^(TD[0-9A-Z]{18}|[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12})$/;
const { SALE, VOID, REFUND } = TransactionType;
const undone: (TransactionType | null)[] = [VOID, REFUND];

/** Asks the terminal what became of an operation whose answer never came. */
export class TerminalHistory {
  constructor(
    private readonly queue: TerminalQueue,
    private readonly line: TerminalLine,
    private readonly service: TerminalService,
    private readonly ledger: PendingLedger,
  ) {}

  queryTransactionsFirstPage = (reference?: string) =>
    this.queue.enqueueTerminalOperation(() => this.askFirstPage(reference), true);

  /** For operations that have their turn already. No answer is a failure: it does not say that nothing was charged. */
  async askFirstPage(reference?: string): Promise<HistoryRecord[]> {
    if (!this.service.isTerminalInitialized())
      throw new Error('Payment terminal not initialized — refusing history query');
    const query = {
      fromDate: HISTORY_START,
      endDate: getHistoryEnd(),
      page: 1,
      pageSize: HISTORY_PAGE_SIZE,
      reference,
    };
    log('queryTransactionsFirstPage request', query);
    const answer = await this.line.history(query);
    log('PaymentModule queryTransactionsFirstPage', {
      resultCode: answer?.resultCode,
      count: answer?.transactions?.length,
    });
    if (!answer || isFault(answer)) throw new Error(answer?.resultMessage || 'PaymentModule transactions query failed');
    return mapTerminalHistoryTransactions(answer);
  }

  lookupTransactionByReference = async (reference: string): Promise<HistoryRecord | null> => {
    const event = 'PaymentManager/lookupTransactionByReference';
    const records = await this.queryTransactionsFirstPage(reference);
    log(`${event} scanned`, { reference, count: records.length });

    const entries = await this.ledger.all();
    const entry = entries.find(one => one.reference === reference);
    const type = entry?.transactionType ?? SALE;
    // What was done to a sale later may bear its reference.
    const isOther = (record: HistoryRecord) =>
      type === SALE ? undone.includes(operationOf(record)) : operationOf(record) === SALE;
    const own = records.filter(record => record.orderId === reference && !isOther(record));
    // A first card may have been declined before a second one was approved under the same reference.
    const exact = own.find(record => isApprovedAs(type, record)) ?? own[0];
    if (exact) {
      log(`${event} match by orderId`, { transactionId: exact.transactionId });
      return exact;
    }
    if (entry?.approvedAmount == null) {
      log(`${event} no pending amount fallback`, { reference });
      return null;
    }
    const found = await this.findByAmount(records, entry, entry.approvedAmount, entries);
    log(`${event} match`, { transactionId: found?.transactionId ?? null, expectedAmount: entry.approvedAmount });
    return found && { ...found, orderId: reference };
  };

  /** For terminals that forget references: the operation of that kind and amount which nobody else has, an unsettled one first. */
  private async findByAmount(
    records: HistoryRecord[],
    entry: PendingPayment,
    amount: number,
    entries: PendingPayment[],
  ) {
    const candidates = records.filter(
      record =>
        operationOf(record) === entry.transactionType &&
        isApprovedAs(entry.transactionType, record) &&
        record.approvedAmount != null &&
        Math.abs(record.approvedAmount - amount) < 0.01,
    );
    candidates.sort((one, other) => Number(one.isSettlemented === true) - Number(other.isSettlemented === true));
    for (const record of candidates) if (!(await this.isTaken(record, entry, entries))) return record;
    return null;
  }

  /** Another customer can have paid the same amount. What cannot be told apart counts as hers. */
  private async isTaken({ transactionId, orderId }: HistoryRecord, entry: PendingPayment, entries: PendingPayment[]) {
    if (!transactionId || (orderId && OWN_REFERENCE.test(orderId))) return true;
    const isOthers = (one: PendingPayment) => one.reference === orderId || one.payload?.transactionId === transactionId;
    if (entries.some(one => one.reference !== entry.reference && isOthers(one))) return true;
    return isProviderReferenceKnown(entry.terminalId, transactionId);
  }
}
