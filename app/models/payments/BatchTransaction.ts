import { type Json, Model, type OneOf, twinOf } from '../Model';
import type { Currency } from '../places/Currency';
import { ProcessorTerminal } from './ProcessorTerminal';

/** Card payments are settled in batches; only the open one takes new ones. */
export const BatchTransactionStatus = {
  OPEN: 'open', // assumed
  CLOSED: 'closed', // assumed
} as const;
export type BatchTransactionStatus = OneOf<typeof BatchTransactionStatus>;

/** The card payments of one terminal between two settlements. */
export class BatchTransaction extends Model {
  static override nested = { processorTerminal: () => ProcessorTerminal };
  static override dates = ['openedAt', 'closedAt', 'createdAt', 'updatedAt'];
  id: number | null = null;
  terminalId: number | null = null;
  processorTerminal: ProcessorTerminal | null = null;
  status: BatchTransactionStatus | null = null;
  sequenceNumber: number | null = null;
  currency: Currency | null = null;
  salesCount: number | null = null;
  voidCount: number | null = null;
  refundCount: number | null = null;
  /** Everything sold, before voids and refunds. */
  grossSalesAmount: number | null = null;
  voidAmount: number | null = null;
  refundAmount: number | null = null;
  subtotalAmount: number | null = null;
  taxAmount: number | null = null;
  tipAmount: number | null = null;
  netAmount: number | null = null;
  /** Hour by hour, where the answer has them. */
  transactionsChartData: Json[] | null = null;
  openedAt: Date | null = null;
  closedAt: Date | null = null;
  createdAt: Date | null = null;
  updatedAt: Date | null = null;

  getSerialized() {
    return new BatchTransactionSerialized(JSON.stringify(this));
  }

  /** Whether the screens would show both alike, so that nobody need hear of the change. */
  static isSameNotifySnapshot(one: BatchTransaction | null, other: BatchTransaction | null) {
    return JSON.stringify(one) === JSON.stringify(other);
  }
}
export class BatchTransactionSerialized extends twinOf(() => BatchTransaction) {
  getPayload() {
    return this.payload;
  }
}
