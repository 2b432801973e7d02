/*
 * Models a payout and folds tips that belong together into one. The grouping runs once over the
 * list: each tip yields a key from its ids, the first tip of a key is copied into the result, and
 * later ones are added to that copy and dropped. Transfers of other types pass through as the same
 * objects.
 */
import { User } from '../accounts/User';
import { sumOf, toAmount } from '../amounts';
import { Model, type OneOf } from '../Model';
import type { Currency } from '../places/Currency';
import { Transaction } from './Transaction';

export const TransferStatus = {
  PENDING: 'pending',
  COMPLETED: 'completed',
  FAILED: 'failed',
} as const;
export type TransferStatus = OneOf<typeof TransferStatus>;

export const TransferType = {
  COMMISSION: 'commission',
  TIP: 'tip',
  SALE: 'sale',
} as const;
export type TransferType = OneOf<typeof TransferType>;

interface CommissionDetail {
  amount: number | null;
  [key: string]: unknown;
}

/** The share of a payment that is paid out to a professional, or to the business when `businessId` is set. */
export class TransactionTransfer extends Model {
  static override nested = { transaction: () => Transaction, user: () => User };
  static override dates = ['createdAt'];

  id: number | null = null;
  transactionId: number | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  orderId: number | null = null;
  /** As people know the order. */
  orderSequence: string | null = null; // assumed
  stripeTransferId: string | null = null;
  type: TransferType | null = null;
  currency: Currency | null = null;
  amount: number | null = null;
  usdAmount: number | null = null;
  fee: number | null = null;
  usdFee: number | null = null;
  exchangeRate: number | null = null;
  status: TransferStatus | null = null;
  createdAt: Date | null = null;
  commissionDetails: CommissionDetail[] | null = null;
  transaction: Transaction | null = null;
  user: User | null = null;

  hasCommissionDetails() {
    return !!this.commissionDetails?.length;
  }

  getFirstCommissionDetailAmount() {
    return toAmount(this.commissionDetails?.[0]?.amount);
  }

  /**
   * An id that is null leaves its place empty instead of dropping out, so ids cannot slide into
   * each other's position: user 7, no business, order 3, transaction 9 gives "7::3:9".
   */
  getTipGroupKey() {
    return [this.userId, this.businessId, this.orderId, this.transactionId].map(id => id ?? '').join(':');
  }

  /**
   * Changes this transfer in place. The guards keep a field null when both sides are null, so a
   * fee nobody stated does not turn into a sum.
   */
  mergeTipAmounts(other: TransactionTransfer) {
    this.amount = add(this.amount, other.amount);
    if (other.usdAmount !== null) this.usdAmount = add(this.usdAmount, other.usdAmount);
    if (other.fee !== null) this.fee = add(this.fee, other.fee);
    if (other.usdFee !== null) this.usdFee = add(this.usdFee, other.usdFee);
  }

  /** One tip for each receiver, order and payment; everything else stays as and where it is. */
  static groupTipTransfers(transfers: readonly TransactionTransfer[]) {
    const grouped = new Map<string, TransactionTransfer>();
    return transfers.flatMap(transfer => {
      if (transfer.type !== TransferType.TIP) return [transfer];
      const key = transfer.getTipGroupKey();
      const first = grouped.get(key);
      if (first) {
        first.mergeTipAmounts(transfer);
        return [];
      }
      // Merging writes into the first tip of a group, so a copy takes the additions and the
      // caller's transfer keeps its amount. Tips of 2 and 3 with one key give one copy of 5, where
      // the 2 stood.
      const copy = new TransactionTransfer().deserialize(transfer);
      grouped.set(key, copy);
      return [copy];
    });
  }
}

const add = (one: number | null, other: number | null) => sumOf([one, other], amount => amount);
