import type { TenderInput } from '@/api/payments';
import type { TipInput } from '@/api/tips';
import type { User } from '@/models/accounts/User';
import type { EbtAccountType, TransactionTenderType } from '@/models/payments/TransactionTender';
import type { Currency } from '@/models/places/Currency';

/** One tender at the checkout, entered on this device or already recorded by the server. */
export interface TenderEntry extends TenderInput {
  /** A new version 4 UUID for an entered one; the tender's own id, as text, for a recorded one. */
  id: string;
  type: TransactionTenderType;
  currency: Currency | null;
  /** As it was handed over: cash may exceed what is due, and the change is told apart. */
  value: number;
  ebtAccountType?: EbtAccountType | null;
  /** The server has it, so it can no longer be changed here. */
  blocked?: boolean;
}

type Tenders = readonly TenderEntry[] | null | undefined;

/** Devices send each other all tenders again with each change of one. */
export const areTendersEqual = (some: Tenders, others: Tenders) => {
  const describe = (tenders: Tenders) =>
    (tenders ?? []).map(({ id, type, currency, blocked, value }) => [id, type, currency, blocked, Number(value ?? 0)]);
  return JSON.stringify(describe(some)) === JSON.stringify(describe(others));
};

/** A tip that will be sent with the payment. */
export interface TipLine extends TipInput {
  id: string;
  /** Null: for the business. */
  userId: number | null;
  currency: Currency | null;
  amount: number;
  /** A fraction of the tip base, which the amount then follows; 0 for a fixed amount. */
  rate: number | null;
  user: User | null;
}
