/*
 * Talks to the server about the bank link of a business: making and ending the link, reading
 * balances and activity, and settling bank lines against expenses. A method fills a template from
 * `url` through `at`, then gives the address to a verb of `ApiCore` with a reader that turns the
 * answer into what the caller gets. The larger answers go through the parsers of the bank record
 * models, others pass on as raw `Json` or are dropped with `nothing`. No state is held here, so
 * callers carry the ids from one call to the next.
 */
import {
  type DizizovPeriod,
  parseDizizovActivityPage,
  parseDizizovBankingSummary,
  parseDizizovExpenseCandidates,
  parseDizizovReconciliationSummary,
} from '@/models/finance/bankRecords';
import type { Json } from '@/models/Model';
import { ApiCore, type Id } from './core/ApiCore';
import { at } from './core/address';
import { nothing } from './core/answers';
import { noneAt404 } from './core/failures';
import { url } from './urls/banking';

/** What a bank hands a business, to be passed on as it is. */
export interface PartnerLink {
  v: string;
  partner: string;
  code: string;
  api: string;
}

export interface DizizovConnection {
  id: number;
  storeId: string | null;
  merchantName: string | null;
  /** The bank is there to practise with. */
  isPractice?: boolean;
}

/** Without an id nothing is linked; one of 0 is. */
const readConnection = (body: any): DizizovConnection | null =>
  body && typeof body === 'object' && (body.id ?? null) !== null ? body : null;

/** The partner bank: its accounts, their lines, and what those have paid. The bank itself is asked by the server. */
export class BankingApi extends ApiCore {
  /**
   * `readConnection` sees only an answer that arrived; a rejected request goes past it to
   * `noneAt404`. Callers must be ready for null in place of a connection.
   */
  getDizizovConnection(businessId: Id) {
    return this.get(at(url.DIZIZOV_BUSINESS_CONNECTION, { businessId }), readConnection).catch(noneAt404);
  }

  checkDizizovHolderConflicts(businessId: Id, nickname: string) {
    const read = (body: any): Json[] => {
      // The list may sit under `data` or at the top: `{ data: { conflicts: [a] } }` and `{
      // conflicts: [a] }` both give `[a]`, and a body with neither gives `[]`. An empty list under
      // `data` is an answer too, so the top is not tried then.
      const conflicts = body?.data?.conflicts ?? body?.conflicts;
      return Array.isArray(conflicts) ? conflicts : [];
    };
    const address = at(url.DIZIZOV_BUSINESS_CONNECT_CONFLICT_CHECK, { businessId });
    return this.post(address, { nickName: nickname.trim() }, read);
  }

  connectDizizovWowLink(businessId: Id, partnerLink: PartnerLink) {
    const read = (body: any): DizizovConnection => body;
    // The link is the whole body, so the field names of `PartnerLink` are those the server
    // receives; renaming one changes the request.
    return this.post(at(url.DIZIZOV_BUSINESS_CONNECTION, { businessId }), partnerLink, read);
  }

  /** The link of the bank that is there to practise with, for shops that do. */
  getPracticeBankLink(businessId: Id) {
    const read = (body: any): PartnerLink | null => body?.link ?? null;
    return this.get(at(url.DIZIZOV_BUSINESS_PRACTICE_LINK, { businessId }), read);
  }

  deactivateDizizov(businessId: Id) {
    return this.delete(at(url.DIZIZOV_BUSINESS_CONNECTION, { businessId }), nothing);
  }

  getDizizovBankingSummary(businessId: Id, period: DizizovPeriod = 'month') {
    return this.get(at(url.DIZIZOV_BUSINESS_SUMMARY, { businessId, period }), body => {
      // A body that the parser cannot read is turned into an error here, so callers get a full
      // summary or a failure and need no test for null.
      const summary = parseDizizovBankingSummary(body);
      if (!summary) throw new Error('Invalid Dizizov summary payload');
      return summary;
    });
  }

  refreshDizizovExternalBalance(businessId: Id, accountId: string) {
    return this.post(at(url.DIZIZOV_BUSINESS_BALANCE_REFRESH, { businessId, accountId }), {}, nothing);
  }

  getDizizovActivity(businessId: Id, financialAccountId: Id, dateFrom: string, dateTo: string, page = 1, limit = 50) {
    const values = { businessId, financialAccountId, dateFrom, dateTo, page, limit };
    return this.get(at(url.DIZIZOV_BUSINESS_ACTIVITY, values), parseDizizovActivityPage);
  }

  syncDizizovActivity(businessId: Id, financialAccountId: Id, dateFrom: string, dateTo: string) {
    const address = at(url.DIZIZOV_BUSINESS_ACTIVITY_SYNC, { businessId, financialAccountId });
    // The days travel in the body here, while `getDizizovActivity` puts them among the address
    // values. Both answers go through the same parser, so the result of a sync can stand where a
    // page that was read stood.
    return this.post(address, { dateFrom, dateTo }, parseDizizovActivityPage);
  }

  // One line -----------------------------------------------------------------------------------------------------------

  getDizizovTransaction(businessId: Id, transactionId: Id) {
    const address = at(url.DIZIZOV_BUSINESS_TRANSACTION, { businessId, transactionId });
    return this.get(address, body => body as Json);
  }

  ignoreDizizovTransaction(businessId: Id, transactionId: Id) {
    return this.post(at(url.DIZIZOV_BUSINESS_TRANSACTION_IGNORE, { businessId, transactionId }), {}, nothing);
  }

  getDizizovExpenseCandidates(businessId: Id, transactionId: Id) {
    const address = at(url.DIZIZOV_BUSINESS_TRANSACTION_EXPENSE_CANDIDATES, { businessId, transactionId });
    return this.get(address, parseDizizovExpenseCandidates);
  }

  /** The expense is paid with it, too. */
  reconcileDizizovExpense(businessId: Id, transactionId: Id, expenseId: Id) {
    const address = at(url.DIZIZOV_BUSINESS_TRANSACTION_RECONCILE_EXPENSE, { businessId, transactionId });
    return this.post(address, { expenseId }, body => body as Json);
  }

  // All that is still to be looked at ----------------------------------------------------------------------------------

  getDizizovReconciliation(businessId: Id) {
    return this.get(at(url.DIZIZOV_BUSINESS_RECONCILIATION, { businessId }), parseDizizovReconciliationSummary);
  }

  rescanDizizovReconciliation(businessId: Id) {
    const address = at(url.DIZIZOV_BUSINESS_RECONCILIATION_RESCAN, { businessId });
    // Read like the answer of `getDizizovReconciliation`, so it can replace the summary a caller
    // holds without a second request.
    return this.post(address, {}, parseDizizovReconciliationSummary);
  }

  updateDizizovReconciliation(businessId: Id, linkId: Id, action: string) {
    // The test is exact: 'confirm' confirms, and every other string takes the address that
    // rejects, 'Confirm' among them.
    const address =
      action === 'confirm'
        ? at(url.DIZIZOV_BUSINESS_RECONCILIATION_CONFIRM, { businessId, linkId })
        : at(url.DIZIZOV_BUSINESS_RECONCILIATION_REJECT, { businessId, linkId });
    return this.post(address, {}, body => body as Json);
  }
}
