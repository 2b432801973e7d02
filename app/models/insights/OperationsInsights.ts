/*
 * Gathers the figures of a period and brings the parts that arrive loosely shaped into a fixed
 * form. Deserializing first fills the fields through the base class, then replaces the summaries
 * and the professionals' users by normalized ones. The two normalizing functions also work alone
 * and keep null as null, so that no summary stays distinct from one of zeros.
 */
import { User } from '../accounts/User';
import { toAmount } from '../amounts';
import type { Json } from '../Model';
import { Transaction } from '../payments/Transaction';
import { Summary, zeros } from '../Summary';

/** What the invoices or expenses of a period come to. */
interface DocumentSummary {
  total: number;
  paid: number;
  openBalance: number;
  categoryCounts: Json[];
  statusCounts: Json[];
}

interface InventorySummary {
  unitsIn: number;
  unitsOut: number;
  netUnits: number;
  typeCounts: Json[];
}

export const normalizeDocumentSummary = (received?: Json | null): DocumentSummary | null => {
  if (!received) return null;
  const { total, paid, openBalance, categoryCounts, statusCounts } = received;
  // An empty category list counts as none and gives way to the statuses. In turn absent statuses
  // take the categories below, so both lists are filled if either has entries.
  const counts = categoryCounts?.length ? categoryCounts : (statusCounts ?? []);
  return {
    total: toAmount(total),
    paid: toAmount(paid),
    openBalance: toAmount(openBalance),
    categoryCounts: counts,
    statusCounts: statusCounts ?? counts,
  };
};

export const normalizeInventorySummary = (received?: Json | null): InventorySummary | null =>
  received
    ? {
        unitsIn: toAmount(received.unitsIn),
        unitsOut: toAmount(received.unitsOut),
        netUnits: toAmount(received.netUnits),
        typeCounts: received.typeCounts ?? [],
      }
    : null;

/** The figures of a user, a business, a professional or a revenue centre. */
export class OperationsInsights extends Summary {
  static override nested = { transactions: () => Transaction };
  balance = zeros('available', 'inTransit', 'funds');
  last6Months = zeros('last0', 'last1', 'last2', 'last3', 'last4', 'last5');
  summary = {
    ...zeros('today', 'yesterday', 'currentWeek', 'lastWeek', 'currentMonth', 'lastMonth', 'currentYear', 'lastYear'),
    volume: 0,
  };
  breakdown: Json[] = [];
  orderItemSummaries: Json[] = [];
  transactions: Transaction[] = [];
  kpi = {
    ...zeros('revenue', 'revenueThisMonth', 'revenueLastMonth', 'tipsCommissions'),
    ...zeros('openAr', 'openAp', 'expensesPaid', 'net'),
  };
  topProfessionals: (Json & { user: User | null })[] = [];
  topCategories: Json[] = [];
  expenseSummary: DocumentSummary | null = null;
  invoiceSummary: DocumentSummary | null = null;
  inventorySummary: InventorySummary | null = null;
  businessDomains = false;

  override deserialize(source?: object | null) {
    // Has to come first: the steps below read from the fields what this has put there.
    super.deserialize(source);
    // Users sit inside plain entries that nested does not list, so they are built by hand.
    this.topProfessionals = this.topProfessionals.map(entry => ({
      ...entry,
      user: entry.user ? new User().deserialize(entry.user) : null,
    }));
    this.expenseSummary = normalizeDocumentSummary(this.expenseSummary);
    this.invoiceSummary = normalizeDocumentSummary(this.invoiceSummary);
    this.inventorySummary = normalizeInventorySummary(this.inventorySummary);
    // Only a literal true counts; 1 or 'true' gives false.
    this.businessDomains = this.businessDomains === true;
    return this;
  }
}
