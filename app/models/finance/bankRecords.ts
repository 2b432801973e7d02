/*
 * Turns untyped answers about bank accounts, their lines and their matches into typed records. The
 * small field readers give null for a value of the wrong type; the record parsers build on them
 * and return null when something indispensable is absent, and readList then drops that entry while
 * its neighbours stay. Parsers nest in this way: a reconciliation item holds a line, and a line
 * holds its links. The functions at the end expect parsed records, since they compare kinds and
 * statuses in the spelling that the parsers settle.
 */
import { toAmount } from '../amounts';
import type { Json } from '../Model';

// What the partner bank says of accounts and their lines, read so that a malformed answer costs a row and never a screen.

export interface DizizovAccount {
  id: string;
  /** Under which its lines are kept; none while they have never been fetched. */
  localId: number | null;
  name: string;
  mask: string | null;
  type: string | null;
  kind: 'CASH' | 'CREDIT';
  source: 'INTERNAL' | 'EXTERNAL';
  currency: string;
  /**
   * Null means that no number came, which is not a balance of 0.
   */
  currentBalance: number | null;
  availableBalance: number | null;
  creditLimit: number | null;
  availableCredit: number | null;
  institutionName: string | null;
  status: string | null;
}
export interface DizizovPendingApplication {
  id: string;
  institutionName: string | null;
  status: string | null;
}
export interface DizizovBankingSummary {
  currency: string;
  /**
   * The four figures are the answer's own and no sums over the accounts, so a dropped account does
   * not change them.
   */
  cashAvailable: number | null;
  creditUsed: number | null;
  moneyIn: number | null;
  moneyOut: number | null;
  accounts: DizizovAccount[];
  pendingApplications: DizizovPendingApplication[];
}
/** What a line of the bank has to do with a record of the business. */
export interface DizizovTransactionLink {
  id: number;
  /** "expense" or "batch". */
  entityType: string;
  entityId: number;
  /** As people know it: the number of a card batch or of a bill. */
  entityName: string | null; // assumed
  expectedAmount: number | null;
  amountDifference: number | null;
  matchType: string;
  /** "suggested" waits for somebody to decide, "matched" is in force. */
  status: string;
}
export interface DizizovBankTransaction {
  id: number;
  financialAccountId: number;
  externalId: string;
  /**
   * Dates stay text as received. This one must not be empty, but nothing checks that it is a date.
   */
  transactionDate: string;
  postedDate: string | null;
  description: string | null;
  merchantName: string | null;
  /**
   * Keeps the sign it came with; direction is read from a field of its own and not derived from
   * this.
   */
  amount: number;
  currency: string;
  direction: 'credit' | 'debit';
  type: string;
  category: string | null;
  providerCategory: string | null;
  status: 'pending' | 'posted';
  reviewStatus: 'pending' | 'ignored';
  links: DizizovTransactionLink[];
}
export interface DizizovActivityPage {
  data: DizizovBankTransaction[];
  /**
   * Need not equal data.length: a line that could not be read is missing from data but is not
   * taken off a total that the answer gave.
   */
  total: number;
  page: number;
  limit: number;
}
export interface DizizovExpenseCandidate {
  expenseId: number;
  supplierName: string | null;
  reference: string | null;
  invoiceDate: string | null;
  currency: string;
  total: number;
  paid: number;
  pendingAmount: number;
}
type ReconciliationState = 'matched' | 'possible_match' | 'discrepancy' | 'unmatched';
export interface DizizovReconciliationItem {
  transaction: DizizovBankTransaction;
  link: DizizovTransactionLink | null;
  state: ReconciliationState;
}
export interface DizizovReconciliationSummary {
  /**
   * The keys are not quite the states: 'possible_match' is counted under possibleMatch.
   */
  counts: Record<'matched' | 'possibleMatch' | 'unmatched' | 'discrepancy', number>;
  items: DizizovReconciliationItem[];
}

/**
 * The type below is derived from this list, so a period is added or removed here alone.
 */
export const DIZIZOV_PERIODS = ['day', 'week', 'month', 'year'] as const;
export type DizizovPeriod = (typeof DIZIZOV_PERIODS)[number];

// Fields ---------------------------------------------------------------------------------------------------------------

const objectOf = (value: unknown): Json | null =>
  value && typeof value === 'object' && !Array.isArray(value) ? (value as Json) : null;
const textOf = (value: unknown) => (typeof value === 'string' ? value : null);
/**
 * Converts nothing: '12' gives null, while 0 stays 0.
 */
const numberOf = (value: unknown) => (typeof value === 'number' ? value : null);
/**
 * Absent, empty or non-text codes become 'USD', and 'dop' becomes 'DOP', so that codes can be
 * compared as they are.
 */
const currencyOf = (value: unknown) => (textOf(value) || 'USD').toUpperCase();
/**
 * A reader's null turns into an empty list, which flatMap flattens away: three entries with one
 * unreadable give two, in their old order. Anything but an array reads as no entries.
 */
const readList = <Read>(value: unknown, read: (one: unknown) => Read | null): Read[] =>
  (Array.isArray(value) ? value : []).flatMap(one => read(one) ?? []);

// Records --------------------------------------------------------------------------------------------------------------

export function parseAccount(value: unknown): DizizovAccount | null {
  // An account needs a non-empty id and nothing else. The id also stands in for an absent name,
  // and a kind other than exactly 'CREDIT' falls back to 'CASH'.
  const account = objectOf(value);
  const id = textOf(account?.id);
  if (!account || !id) return null;
  return {
    id,
    localId: numberOf(account.localId),
    name: textOf(account.name) ?? id,
    mask: textOf(account.mask),
    type: textOf(account.type),
    kind: account.kind === 'CREDIT' ? 'CREDIT' : 'CASH',
    source: account.source === 'EXTERNAL' ? 'EXTERNAL' : 'INTERNAL',
    currency: currencyOf(account.currency),
    currentBalance: numberOf(account.currentBalance),
    availableBalance: numberOf(account.availableBalance),
    creditLimit: numberOf(account.creditLimit),
    availableCredit: numberOf(account.availableCredit),
    institutionName: textOf(account.institutionName),
    status: textOf(account.status),
  };
}

function parseApplication(value: unknown): DizizovPendingApplication | null {
  const application = objectOf(value);
  const id = textOf(application?.id);
  if (!application || !id) return null;
  return { id, institutionName: textOf(application.institutionName), status: textOf(application.status) };
}

export function parseDizizovBankingSummary(value: unknown): DizizovBankingSummary | null {
  const summary = objectOf(value);
  // Null here means that there was no summary at all; an object without lists still gives a
  // summary with empty ones.
  if (!summary) return null;
  return {
    currency: currencyOf(summary.currency),
    cashAvailable: numberOf(summary.cashAvailable),
    creditUsed: numberOf(summary.creditUsed),
    moneyIn: numberOf(summary.moneyIn),
    moneyOut: numberOf(summary.moneyOut),
    accounts: readList(summary.accounts, parseAccount),
    pendingApplications: readList(summary.pendingApplications, parseApplication),
  };
}

function parseLink(value: unknown): DizizovTransactionLink | null {
  const link = objectOf(value);
  // Compared with null below and not by truthiness, so a number 0 would pass as an id.
  const [id, entityId] = [numberOf(link?.id), numberOf(link?.entityId)];
  // Both numbers are required, as a link has to name itself and the record it points to. The
  // status is lowercased further down because activeLink looks for the exact words: 'MATCHED'
  // would otherwise never be in force.
  if (!link || id === null || entityId === null) return null;
  return {
    id,
    entityId,
    entityType: textOf(link.entityType) ?? 'other',
    entityName: textOf(link.entityName),
    expectedAmount: numberOf(link.expectedAmount),
    amountDifference: numberOf(link.amountDifference),
    matchType: textOf(link.matchType) ?? 'suggested',
    status: (textOf(link.status) ?? 'suggested').toLowerCase(),
  };
}

export function parseDizizovFinancialTransaction(value: unknown): DizizovBankTransaction | null {
  const line = objectOf(value);
  // An amount of 0 is kept, since only null rejects the line; the two texts after it are rejected
  // when empty as well.
  const [id, financialAccountId, amount] = [line?.id, line?.financialAccountId, line?.amount].map(numberOf);
  const [externalId, transactionDate] = [line?.externalId, line?.transactionDate].map(textOf);
  if (!line || id === null || financialAccountId === null || amount === null || !externalId || !transactionDate)
    return null;
  // Past the required fields nothing rejects a line. Each closed choice has a fallback: direction
  // 'debit', status 'posted', reviewStatus 'pending'. An unreadable link is left out of links and
  // the line remains.
  return {
    ...{ id, financialAccountId, amount, externalId, transactionDate },
    postedDate: textOf(line.postedDate),
    description: textOf(line.description),
    merchantName: textOf(line.merchantName),
    currency: currencyOf(line.currency),
    direction: line.direction === 'credit' ? 'credit' : 'debit',
    type: textOf(line.type) ?? 'other',
    category: textOf(line.category),
    providerCategory: textOf(line.providerCategory),
    status: line.status === 'pending' ? 'pending' : 'posted',
    reviewStatus: line.reviewStatus === 'ignored' ? 'ignored' : 'pending',
    links: readList(line.links, parseLink),
  };
}

export function parseDizizovActivityPage(value: unknown): DizizovActivityPage {
  const page = objectOf(value);
  // Read before the page is built because its length replaces an absent total. An answer that is
  // no object thus gives an empty page with total 0, page 1 and limit 50.
  const data = readList(page?.data, parseDizizovFinancialTransaction);
  return {
    data,
    total: numberOf(page?.total) ?? data.length,
    page: numberOf(page?.page) ?? 1,
    limit: numberOf(page?.limit) ?? 50,
  };
}

function parseCandidate(value: unknown): DizizovExpenseCandidate | null {
  const candidate = objectOf(value);
  // The bill sits one level down, in expense, while pendingAmount stands beside it on the
  // candidate.
  const expense = objectOf(candidate?.expense);
  const expenseId = numberOf(expense?.id);
  if (!candidate || !expense || expenseId === null) return null;
  // Needed ahead of the result, because they replace an absent pendingAmount: a total of 100 with
  // 40 paid leaves 60. A pendingAmount of 0 that was sent stays 0.
  const [total, paid] = [toAmount(numberOf(expense.total)), toAmount(numberOf(expense.paid))];
  return {
    ...{ expenseId, total, paid },
    supplierName: textOf(objectOf(expense.supplier)?.name),
    reference: textOf(expense.supplierBillNumber) ?? textOf(expense.sequence),
    invoiceDate: textOf(expense.invoiceDate),
    currency: currencyOf(expense.currency),
    pendingAmount: numberOf(candidate.pendingAmount) ?? total - paid,
  };
}

/**
 * Takes a bare list or one wrapped in data. The array has to be tested first, because objectOf
 * gives null for arrays.
 */
export const parseDizizovExpenseCandidates = (value: unknown): DizizovExpenseCandidate[] =>
  readList(Array.isArray(value) ? value : objectOf(value)?.data, parseCandidate);

/**
 * Typed as unknown so that includes accepts whatever came. 'unmatched' is left out because it is
 * the fallback for everything not listed.
 */
const STATES: readonly unknown[] = ['matched', 'possible_match', 'discrepancy'];

function parseItem(value: unknown): DizizovReconciliationItem | null {
  const item = objectOf(value);
  // The line is indispensable and the link is not: without a readable line the item goes, without
  // a readable link it stays with null.
  const transaction = parseDizizovFinancialTransaction(item?.transaction);
  if (!item || !transaction) return null;
  const state: ReconciliationState = STATES.includes(item.state) ? item.state : 'unmatched';
  return { transaction, link: parseLink(item.link), state };
}

export function parseDizizovReconciliationSummary(value: unknown): DizizovReconciliationSummary {
  // Taken from the answer and not recounted from items, so the two can differ once an unreadable
  // item is dropped. An absent count is 0.
  const counts = objectOf(objectOf(value)?.counts);
  const count = (name: string) => numberOf(counts?.[name]) ?? 0;
  return {
    counts: {
      matched: count('matched'),
      possibleMatch: count('possibleMatch'),
      unmatched: count('unmatched'),
      discrepancy: count('discrepancy'),
    },
    items: readList(objectOf(value)?.items, parseItem),
  };
}

// What counts ----------------------------------------------------------------------------------------------------------

/** The match that is in force, else the one that is suggested. */
export const activeLink = ({ links }: Pick<DizizovBankTransaction, 'links'>): DizizovTransactionLink | null =>
  links.find(({ status }) => status === 'matched') ?? links.find(({ status }) => status === 'suggested') ?? null;

export type ReconciliationBadge = 'matched' | 'possible' | 'ignored' | 'review';

/**
 * A link goes before the review status: an ignored line with a suggested match shows 'possible'.
 * Links of any other status count for nothing here.
 */
export function reconciliationBadgeFor(line: DizizovBankTransaction): ReconciliationBadge {
  const link = activeLink(line);
  if (link) return link.status === 'matched' ? 'matched' : 'possible';
  return line.reviewStatus === 'ignored' ? 'ignored' : 'review';
}

/**
 * As parseAccount lets only two kinds through, each parsed account is in exactly one of these two
 * lists.
 */
export const cashAccountsOf = ({ accounts }: DizizovBankingSummary) => accounts.filter(({ kind }) => kind === 'CASH');
export const creditAccountsOf = ({ accounts }: DizizovBankingSummary) =>
  accounts.filter(({ kind }) => kind === 'CREDIT');
