/*
 * Reads a summary of what customers owe into fields of fixed shape. The base class fills the
 * fields first; deserialize then rebuilds the four lists entry by entry, sending their amounts
 * through toAmount. Two of the lists share readCustomer and add their own amounts to its result.
 */
import { toAmount } from '../amounts';
import type { Json } from '../Model';
import type { Currency } from '../places/Currency';
import { Summary, zeros } from '../Summary';

const figure = () => zeros('amount', 'count');

interface Age {
  /** `current` while it is not due; else its name as people read it. */
  bucket: string;
  total: number;
  paid: number;
  pending: number;
}
interface CustomerOwing {
  customerId: number;
  fullName: string | null;
  /** Of invoices or orders. */
  quantity: number;
}

/**
 * The id goes through Number, not toAmount: "4" becomes 4, but a missing id becomes NaN instead of
 * passing for a real one.
 */
const readCustomer = ({ customerId, fullName, quantity }: Json): CustomerOwing => ({
  customerId: Number(customerId),
  fullName: fullName ?? null,
  quantity: toAmount(quantity),
});

/** What customers owe, for how long, and what stands on no invoice yet. */
export class CollectionsInsights extends Summary {
  kpi = {
    currency: null as Currency | null,
    owed: figure(),
    overdue: figure(),
    dueSoon: figure(),
    uninvoiced: figure(),
    collected: figure(),
  };
  seniority: Age[] = [];
  creditProfiles: { id: number; name: string | null; customerCount: number }[] = [];
  uninvoicedCustomers: (CustomerOwing & { amount: number })[] = [];
  pendingCustomers: (CustomerOwing & { remaining: number; overdue: number })[] = [];

  override deserialize(source?: object | null) {
    // Must come first: the maps below read the lists that it has put into the fields.
    super.deserialize(source);
    this.seniority = this.seniority.map(({ bucket, total, paid, pending }) => ({
      ...{ bucket: String(bucket ?? ''), total: toAmount(total), paid: toAmount(paid), pending: toAmount(pending) },
    }));
    // The spread keeps id and name as they came; only the count is converted.
    this.creditProfiles = this.creditProfiles.map(profile => ({
      ...profile,
      customerCount: toAmount(profile.customerCount),
    }));
    this.uninvoicedCustomers = this.uninvoicedCustomers.map(entry => ({
      ...readCustomer(entry),
      amount: toAmount(entry.amount),
    }));
    this.pendingCustomers = this.pendingCustomers.map(entry => ({
      ...readCustomer(entry),
      remaining: toAmount(entry.remaining),
      overdue: toAmount(entry.overdue),
    }));
    return this;
  }
}
