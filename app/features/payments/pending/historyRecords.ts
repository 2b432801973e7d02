import { formatStandardDate } from '@/foundation/format/dates';
import { TransactionType } from '@/models/payments/Transaction';
import type { TerminalHistoryAnswer } from '@/platform/terminal/contract';

export interface HistoryQuery {
  fromDate: string;
  endDate: string;
  /** From 1. */
  page: number;
  pageSize: number;
  /** Of one operation. Terminals may ignore it and answer with everything. */
  reference?: string;
}

export const HISTORY_START = '2000-01-01 00:00:00';
const DAY_MS = 24 * 60 * 60 * 1000;
/** Tomorrow: a sale of this very second must not be missed, nor one from before the clocks were set back. */
export const getHistoryEnd = () => formatStandardDate(new Date(Date.now() + DAY_MS));
export const HISTORY_PAGE_SIZE = 20;

/** One operation as the terminal remembers it. */
export type HistoryRecord = {
  type?: string;
  /** The reference that the operation was started with; null where the terminal forgets it. */
  orderId: string | null;
  currency?: string;
  approvedAmount?: number;
  approvedTip?: number;
  approvedSurcharge?: number;
  approvedTax?: number;
  approvedMerchantFee?: number;
  approvedCashback?: number;
  transactionId?: string;
  approvalCode?: string;
  retrievalReferenceNum?: string;
  cardType?: string;
  cardName?: string;
  maskedPan?: string;
  voidReason?: string;
  resultCode?: string;
  resultMessage?: string;
  isSettlemented?: boolean;
};

/** Named alike by the terminal and here. */
const FIELDS = [
  'currency',
  'approvedAmount',
  'approvedTip',
  'approvedSurcharge',
  'approvedTax',
  'approvedMerchantFee',
  'approvedCashback',
  'transactionId',
  'approvalCode',
  'retrievalReferenceNum',
  'cardType',
  'cardName',
  'maskedPan',
  'voidReason',
  'isSettlemented',
];

export const mapTerminalHistoryTransactions = (answer: TerminalHistoryAnswer | null): HistoryRecord[] =>
  (answer?.transactions ?? []).map((entry: Record<string, any>) => ({
    ...Object.fromEntries(FIELDS.map(field => [field, entry[field]])),
    type: entry.tranType,
    orderId: entry.orderId ?? null,
    resultCode: entry.respCode ?? entry.resultCode,
    resultMessage: entry.respMsg ?? entry.resultMessage,
  }));

/** Terminals name one operation by words or by numbers. */
const OPERATIONS: Record<string, TransactionType> = {
  sale: TransactionType.SALE,
  credit: TransactionType.SALE,
  'credit sale': TransactionType.SALE,
  '13': TransactionType.SALE,
  refund: TransactionType.REFUND,
  'partial-refund': TransactionType.REFUND,
  '61': TransactionType.REFUND,
  void: TransactionType.VOID,
  '31': TransactionType.VOID,
  auth: TransactionType.AUTHORIZATION,
  capture: TransactionType.CAPTURE,
};
export const operationOf = ({ type }: HistoryRecord): TransactionType | null => OPERATIONS[type ?? ''] ?? null;

export const isApproved = (answer: { resultCode?: string } | null | undefined) =>
  answer?.resultCode === '00' || answer?.resultCode === '10';

/** Something went wrong at the terminal, or it is busy: this says nothing of the card. */
export const isFault = (answer: { resultCode?: unknown }) => /^error$/i.test(String(answer.resultCode));

/**
 * Only a refusal in so many words says that no money moved: an empty answer or a fault of the terminal's own does not.
 * Card readers answer without these codes.
 */
export const isRefused = (answer: { resultCode?: unknown } | null | undefined) => {
  const code = answer?.resultCode;
  return (
    typeof code === 'string' && !!code.trim() && !isFault({ resultCode: code }) && !isApproved({ resultCode: code })
  );
};
