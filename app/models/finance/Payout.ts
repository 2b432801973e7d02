import { Model } from '../Model';
import type { Currency } from '../places/Currency';

/** What somebody was paid of her tips and commissions, or the business of its sales. */
export class Payout extends Model {
  static override dates = ['paidAt'];

  id: number | null = null;
  /** "business" or "member". */
  kind: string | null = null;
  memberUserId: number | null = null;
  firstName: string | null = null;
  lastName: string | null = null;
  amount: number | null = null;
  /** What came off because it had gone back to customers. */
  takenBack: number | null = null;
  currency: Currency | null = null;
  status: string | null = null;
  paidAt: Date | null = null;
  financialAccountId: number | null = null;
}

/** What a payout has settled of one share. */
export interface PayoutPart {
  payoutId: number;
  /** The share's own number. */
  share: number;
  amount: number;
  earnedAt: string;
}

/** What somebody was paid and has lost since: it comes off what she is paid next. */
export interface PayoutDebt {
  share: number;
  memberUserId: number | null;
  currency: string;
  amount: number;
  /** How much of it has come off by now. */
  settled: number;
}
