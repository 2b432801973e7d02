/*
 * Closes the terminal's batch and lists what is still open in it. Closing and each page of history
 * take their own turn in the terminal queue, and a missing answer is thrown as a failure instead
 * of being read as an empty result. The open batch is gathered page by page until a settled record
 * or a short page ends it. One type of terminal has no batch history: it is asked only about a
 * single reference, and its open batch comes back empty.
 */
import { TransactionType } from '@/models/payments/Transaction';
import type { TerminalAnswer } from '@/platform/terminal/contract';
import { log, loggable } from '../log';
import {
  getHistoryEnd,
  HISTORY_PAGE_SIZE,
  HISTORY_START,
  type HistoryQuery,
  type HistoryRecord,
  isApproved,
  isFault,
  mapTerminalHistoryTransactions,
  operationOf,
} from '../pending/historyRecords';
import { TerminalFailure } from './TerminalFailure';
import type { TerminalLine } from './terminalLine';
import type { TerminalQueue } from './terminalQueue';
import { IntegratedPaymentType, type TerminalService } from './terminalService';

/** Settling hundreds of payments takes minutes. */
const BATCH_LIMIT_MS = 300_000;

/**
 * The keys of the open batch come from this list, both in the type and at run time, so a type
 * added here gets its own list of records. Operations of other types are left out.
 */
const LISTED = [
  TransactionType.SALE,
  TransactionType.REFUND,
  TransactionType.VOID,
  TransactionType.AUTHORIZATION,
  TransactionType.CAPTURE,
] as const;
type OpenBatch = Record<(typeof LISTED)[number], HistoryRecord[]>;

/** Terminals refuse to close an empty batch, each in its own words. */
const isEmptyTerminalBatchCloseResult = ({ resultMessage = '' }: TerminalAnswer) =>
  /empty|\bno (open )?(batch|transactions?|records?|sales)\b|vac[ií]o|sin (transacciones|ventas|movimientos)/i.test(
    resultMessage,
  );

/** What the terminal has taken since its last settlement, and the settlement itself. */
export class TerminalBatch {
  constructor(
    private readonly queue: TerminalQueue,
    private readonly line: TerminalLine,
    private readonly service: TerminalService,
  ) {}

  /** An empty batch counts as closed, so that the server's side of it closes too. */
  closeBatch = () =>
    this.queue.enqueueTerminalOperation(async () => {
      log('closeBatchRequest');
      const module = await this.line.moneyModule();
      const answer = await this.line.ask<TerminalAnswer | null>(done => module.closeBatch(done), {
        limit: BATCH_LIMIT_MS,
      });
      log('PaymentModule closeBatch', loggable(answer));
      if (!answer) throw new TerminalFailure('invalid response from payment module');
      if (isApproved(answer)) return answer;
      // A refusal without a message matches none of the patterns and counts as a failure. The
      // answer goes along, so the caller can read the terminal's code and words.
      if (!isEmptyTerminalBatchCloseResult(answer))
        throw new TerminalFailure(`transaction error: ${answer.resultMessage ?? ''}`, { answer });
      const { resultCode, resultMessage } = answer;
      log('PaymentManager/closeBatch', {
        message: 'terminal batch empty — treating close as success so Tandrel batch can close',
        resultCode,
        resultMessage,
      });
      // This is still the terminal's refusal, code included. That the promise resolves, not the
      // code, tells the caller that the batch counts as closed.
      return answer;
    }, true);

  private keepsNoBatch = async () =>
    (await this.service.getIntegratedPaymentType()).type === IntegratedPaymentType.SUNMI_SUNBAY;

  private readPage = (query: HistoryQuery) =>
    this.queue.enqueueTerminalOperation(async () => {
      if (!query.reference && (await this.keepsNoBatch())) {
        log('transactions request', 'skipped — Taplink has no batch history; pass reference to query one sale');
        return [];
      }
      log('transactions request', query);
      const answer = await this.line.history(query);
      log('PaymentModule transactions', { resultCode: answer?.resultCode, count: answer?.transactions?.length });
      if (!answer) throw new TerminalFailure('invalid response from payment module');
      if (isFault(answer)) throw new TerminalFailure(`transaction error: ${answer.resultMessage ?? ''}`);
      return mapTerminalHistoryTransactions(answer);
    }, true);

  transactions = async (query: HistoryQuery) => {
    const records = await this.readPage(query);
    // Finding nothing is an error here, unlike in `readPage`, which the open batch uses because an
    // empty page is a normal end there. Terminals without batch history return the empty list even
    // when a reference was given.
    if (!records.length && !(await this.keepsNoBatch())) throw new TerminalFailure('no transactions found');
    return records;
  };

  /** Newest first, up to the last settlement. */
  getOpenBatchTransactions = async (): Promise<OpenBatch> => {
    const event = 'PaymentManager/getOpenBatchTransactions';
    const batch = Object.fromEntries(LISTED.map(type => [type, [] as HistoryRecord[]])) as OpenBatch;
    if (await this.keepsNoBatch()) {
      log(event, 'skipped — Taplink has no batch history; query by reference instead');
      return batch;
    }
    // Taken once, so that all pages are cut from the same period. An end that moved with each page
    // could let a new sale push records on to the next page, where they would be read twice.
    const endDate = getHistoryEnd();
    for (let page = 1; ; page++) {
      log(event, { message: 'retrieving page', arg1: page });
      const query = { fromDate: HISTORY_START, endDate, page, pageSize: HISTORY_PAGE_SIZE };
      // Nothing on it: the terminal is new, or an earlier page was full and the last one.
      const records = await this.readPage(query);
      // Records come newest first, so everything from the first settled one onward belongs to
      // earlier batches. If it stands at index 3, the three before it are kept; at -1 the whole
      // page is open.
      const settled = records.findIndex(record => record.isSettlemented === true);
      for (const record of settled < 0 ? records : records.slice(0, settled)) {
        const type = operationOf(record);
        // Declined records and those without a transaction id are dropped. The cast hides that the
        // operation may have no list in the batch; the `?.` skips it then.
        if (record.transactionId && isApproved(record) && type) batch[type as keyof OpenBatch]?.push(record);
      }
      // A settled record ends the search even on a full page. Without one, a full page may have a
      // successor, so another is read.
      if (settled >= 0 || records.length < HISTORY_PAGE_SIZE) return batch;
    }
  };
}
