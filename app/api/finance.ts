/*
 * Carries accounts, their movements, summaries and payouts between the app and the server. A
 * method here fills in an address with `atOwner`, sends it through a verb inherited from ApiCore,
 * and hands over a reader that turns the answer into models or plain typed data. Accounts and
 * movements are cut down to chosen fields before they are sent, while a payout goes out as the
 * caller built it. The class keeps no state of its own between calls.
 */
import { writeDay } from '@/foundation/format/readDate';
import { FinancialAccount } from '@/models/finance/FinancialAccount';
import { FinancialMovement } from '@/models/finance/FinancialMovement';
import { Payout } from '@/models/finance/Payout';
import { ApiCore, type Id } from './core/ApiCore';
import { atOwner } from './core/address';
import { list, nothing, one, tolerantList } from './core/answers';
import { pick } from './core/wire';
import { url } from './urls/finance';

/**
 * A row of `listPayoutOverview`. It is plain JSON under a type and not a model, so it has no
 * methods and nothing is converted.
 */
export interface PayoutPerson {
  /** "business" for the business itself. */
  target: string;
  userId: number | null;
  firstName: string | null;
  lastName: string | null;
  /**
   * Counts in this row's own `currency`; rows in different currencies cannot simply be added up.
   */
  remainder: number;
  currency: string;
}

export interface PayoutOpenTransfer {
  id: number;
  type: 'tip' | 'commission' | 'sale';
  orderId: number | null;
  /** As people know the order. */
  orderSequence?: string | null; // assumed
  remainder: number;
  currency: string;
  /**
   * Stays text as it was sent; nothing here makes a Date of it.
   */
  earnedAt: string;
}

/**
 * The body of `createPayout`, sent unchanged. Its field names are therefore the names on the wire,
 * and renaming one changes the request.
 */
interface Settlement {
  target: string;
  memberUserId: number | null;
  financialAccountId: number | null;
  lines: { transactionTransferId: number; amount: number }[];
}

/**
 * Only `latest` and `accounts` become models; the other fields are copied from the answer as they
 * come.
 */
export interface FinancialSummary {
  companyCash: number;
  companyCardDebt: number;
  availableCredit: number;
  income: number;
  expense: number;
  net: number;
  memberUnpaid: number;
  businessUnpaid: number;
  currencies: string[];
  chartUnit: string;
  series: { key: string; cash: number; income: number; expense: number }[];
  latest: FinancialMovement[];
  accounts: FinancialAccount[];
}

/**
 * Shared by creating and updating, so both send the same fields. The id is not among them because
 * it travels in the address, and a new field of the model stays unsent until it is named here.
 */
const movementRecord = (movement: FinancialMovement) =>
  pick(movement, 'amount', 'counterAccountId', 'description', 'direction', 'status', 'transactionDate', 'type');

/** The money outside the point of sale: accounts with their movements, and what the team is paid. */
export class FinanceApi extends ApiCore {
  listFinancialAccounts(userId: Id, businessId: Id) {
    return this.get(
      atOwner(url.FINANCE_USER_ACCOUNTS_RETRIEVE, { userId, businessId }),
      tolerantList(FinancialAccount, 'accounts'),
    );
  }

  createFinancialAccount(userId: Id, businessId: Id, account: FinancialAccount) {
    // Type, currency, opening balance and opening date are sent only here; the update leaves them
    // out. An account that is no card gets an explicit null as its credit limit.
    const record = {
      ...pick(account, 'type', 'currency', 'use', 'openingBalance'),
      name: account.name?.trim(),
      openingDate: writeDay(account.openingDate),
      creditLimit: account.isCard() ? account.creditLimit : null,
    };
    return this.post(atOwner(url.FINANCE_USER_ACCOUNTS_CREATE, { userId, businessId }), record, one(FinancialAccount));
  }

  updateFinancialAccount(userId: Id, businessId: Id, accountId: Id, account: FinancialAccount) {
    const { name, use, creditLimit } = account;
    // Spreading `false` adds nothing, so for anything but a card the key `creditLimit` is absent,
    // where creating sends null.
    const changes = { name: name?.trim(), use, ...(account.isCard() && { creditLimit }) };
    return this.put(
      atOwner(url.FINANCE_USER_ACCOUNTS_UPDATE, { userId, businessId, accountId }),
      changes,
      one(FinancialAccount),
    );
  }

  closeFinancialAccount(userId: Id, businessId: Id, accountId: Id) {
    const address = atOwner(url.FINANCE_USER_ACCOUNTS_CLOSE, { userId, businessId, accountId });
    return this.post(address, {}, one(FinancialAccount));
  }

  listFinancialAccountMonths(userId: Id, businessId: Id, accountId: Id) {
    const address = atOwner(url.FINANCE_USER_ACCOUNT_MONTHS, { userId, businessId, accountId });
    // Anything but an array becomes an empty list, so callers can loop over the result without a
    // check.
    return this.get(address, ({ months }): { month: string; balance: number }[] =>
      Array.isArray(months) ? months : [],
    );
  }

  listFinancialTransactions(userId: Id, businessId: Id, accountId: Id, from = 0, limit?: number) {
    const address = atOwner(url.FINANCE_USER_ACCOUNT_TRANSACTIONS, { userId, businessId, accountId });
    // `from` is sent even when it is 0, but a limit of 0 or undefined is left out: the defaults
    // give { from: 0 }, and a limit of 50 gives { from: 0, limit: 50 }.
    return this.get(address, tolerantList(FinancialMovement, 'transactions'), {
      query: { from, ...(limit && { limit }) },
    });
  }

  createFinancialTransaction(userId: Id, businessId: Id, accountId: Id, movement: FinancialMovement) {
    const address = atOwner(url.FINANCE_USER_ACCOUNT_TRANSACTIONS, { userId, businessId, accountId });
    return this.post(address, movementRecord(movement), one(FinancialMovement));
  }

  updateFinancialTransaction(userId: Id, businessId: Id, accountId: Id, movement: FinancialMovement) {
    // The movement needs its id already, and the account comes from the argument, not from the
    // movement.
    const values = { userId, businessId, accountId, movementId: movement.id };
    return this.put(
      atOwner(url.FINANCE_USER_ACCOUNT_TRANSACTION, values),
      movementRecord(movement),
      one(FinancialMovement),
    );
  }

  deleteFinancialTransaction(userId: Id, businessId: Id, accountId: Id, movementId: Id) {
    const address = atOwner(url.FINANCE_USER_ACCOUNT_TRANSACTION, { userId, businessId, accountId, movementId });
    return this.delete(address, nothing);
  }

  retrieveFinancialSummary(userId: Id, businessId: Id, dateFrom: string, dateTo: string, currency?: string | null) {
    const query = { dateFrom, dateTo, ...(currency && { currency }) };
    // The order matters: the body is spread first so that the two lists of models replace the raw
    // ones under the same names.
    const read = (body: any): FinancialSummary => ({
      ...body,
      latest: list(FinancialMovement, 'latest')(body),
      accounts: list(FinancialAccount, 'accounts')(body),
    });
    return this.get(atOwner(url.FINANCE_USER_SUMMARY, { userId, businessId }), read, { query });
  }

  // Payouts ------------------------------------------------------------------------------------------------------------

  listPayoutOverview(userId: Id, businessId: Id, dateFrom: string, dateTo: string) {
    const address = atOwner(url.FINANCE_USER_PAYOUT_OVERVIEW, { userId, businessId });
    return this.get(address, ({ people }): PayoutPerson[] => people ?? [], { query: { dateFrom, dateTo } });
  }

  /** What is open of one person, and what comes off it. */
  listPayouts(userId: Id, businessId: Id, filter: Record<string, unknown>) {
    // The defaults stand in for missing fields only: {} gives no transfers and 0 taken back, but
    // an explicit null would pass through as null.
    const read = ({ transfers = [], takenBack = 0 }): { transfers: PayoutOpenTransfer[]; takenBack: number } => ({
      transfers,
      takenBack,
    });
    return this.get(atOwner(url.FINANCE_USER_PAYOUTS_RETRIEVE, { userId, businessId }), read, { query: filter });
  }

  createPayout(userId: Id, businessId: Id, payout: Settlement) {
    return this.post(atOwner(url.FINANCE_USER_PAYOUTS_CREATE, { userId, businessId }), payout, one(Payout));
  }

  /**
   * Unlike in `listFinancialTransactions`, the limit is sent whatever it is, 25 if the caller
   * names none.
   */
  listPayoutHistory(userId: Id, businessId: Id, dateFrom: string, dateTo: string, from = 0, limit = 25) {
    const address = atOwner(url.FINANCE_USER_PAYOUT_HISTORY, { userId, businessId });
    return this.get(address, list(Payout, 'payouts'), { query: { dateFrom, dateTo, from, limit } });
  }

  /** It was never paid: what it has settled is open again. */
  voidPayout(userId: Id, businessId: Id, payoutId: Id) {
    return this.post(atOwner(url.FINANCE_USER_PAYOUT_VOID, { userId, businessId, payoutId }), {}, one(Payout));
  }
}
