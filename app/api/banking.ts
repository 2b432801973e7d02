import type { Json } from '@/models/Model';
import { ApiCore, type Id } from './core/ApiCore';
import { at } from './core/address';
import { url } from './urls/banking';

/** The lines of a bank account, and what they have paid. */
export class BankingApi extends ApiCore {
  /** The expense is paid with it, too. */
  reconcileDizizovExpense(businessId: Id, transactionId: Id, expenseId: Id) {
    const address = at(url.DIZIZOV_BUSINESS_TRANSACTION_RECONCILE_EXPENSE, { businessId, transactionId });
    return this.post(address, { expenseId }, body => body as Json);
  }
}
