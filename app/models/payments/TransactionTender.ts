import { type Json, Model, type OneOf } from '../Model';
import type { Currency } from '../places/Currency';
import type { TransactionType } from './Transaction';

export const TransactionTenderType = {
  CASH: 'cash', // assumed
  PRESENT: 'present', // assumed
  ONLINE: 'online', // assumed
  EBT: 'ebt', // assumed
  BANK_TRANSFER: 'bank-transfer', // assumed
  GIFT_CARD: 'gift-card', // assumed
  LOYALTY: 'loyalty', // assumed
  CLIENT_CREDIT: 'client-credit', // assumed
  CREDIT_NOTE: 'credit-note', // assumed
  CUSTOM: 'custom', // assumed
} as const;
export type TransactionTenderType = OneOf<typeof TransactionTenderType>;

/** Compare ignoring case. */
export const EbtAccountType = {
  SNAP: 'snap',
  BENEFIT: 'benefit',
} as const;
export type EbtAccountType = OneOf<typeof EbtAccountType>;

export const TerminalTransactionStatus = {
  NONE: 'none',
  PENDING: 'pending',
  CANCELED: 'canceled',
  COMPLETED: 'completed',
  FAILED: 'failed',
} as const;
export type TerminalTransactionStatus = OneOf<typeof TerminalTransactionStatus>;

/** What the card terminal recorded about a card tender. */
export class ProcessorTerminalTransaction extends Model {
  id: number | null = null;
  type: TransactionType | null = null;
  terminalId: number | null = null;
  status: TerminalTransactionStatus | null = null;
  amount: number | null = null;
  providerReference: string | null = null;
  providerRetrievalReference: string | null = null;
  maskedCardNumber: string | null = null;
  last4: string | null = null;
  /** The terminal's own answer, as it came. */
  result: Json | null = null;
  createdAt: string | null = null;
}

/** One part of a payment: so much in cash, so much by card. */
export class TransactionTender extends Model {
  static override nested = { processorTerminalTransaction: () => ProcessorTerminalTransaction };
  static override dates = ['createdAt'];

  id: number | null = null;
  type: TransactionTenderType | null = null;
  amount: number | null = null;
  currency: Currency | null = null;
  createdAt: Date | null = null;
  processorTerminalTransaction: ProcessorTerminalTransaction | null = null;
  processorTerminalTransactionId: number | null = null;
  ebtAccountType: EbtAccountType | null = null;
  customTypeId: number | null = null;
  customTypeName: string | null = null;
  /** By a card on a terminal that the application does not know: nothing moves there without a person. */
  cardExternalTerminal: boolean | null = null; // assumed
  platformCardId: number | null = null;
  /** With a gift card that somebody had bought: its money was earned then. */
  isPaidAhead: boolean | null = null; // assumed
  platformCardDetail: { balance?: number | null; points?: number | null } | null = null;

  /** The phone wallet through which the card was presented, if any. */
  getWalletType(): string | null {
    return this.processorTerminalTransaction?.result?.walletType || null; // assumed
  }

  getTerminalTransactionLast4(): string | null {
    const terminal = this.processorTerminalTransaction;
    const masked = terminal?.maskedCardNumber || terminal?.result?.maskedPan;
    return terminal?.last4 || lastFourDigits(masked);
  }
}

/** Of a masked card number; null when fewer than four digits are left in it. */
export const lastFourDigits = (masked?: string | null) =>
  (masked ?? '').replace(/\D/g, '').match(/\d{4}$/)?.[0] ?? null;
