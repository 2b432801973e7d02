import { ApiCore, type Id } from './core/ApiCore';

/** The business's own account. */
export class BusinessApi extends ApiCore {
  /** What its receipts print about its taxes; null for nothing. */
  retrieveBusinessTaxDetail(businessId: Id) {
    return this.call('BUSINESS_TAX_DETAIL', { businessId }, {}, (body): string | null => body?.taxId ?? null);
  }
}
