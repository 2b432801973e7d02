import { ApiCore, type Id } from './core/ApiCore';
import { at } from './core/address';
import { url } from './urls/business';

/** The business's own account. */
export class BusinessApi extends ApiCore {
  /** What its receipts print about its taxes; null for nothing. */
  retrieveBusinessTaxDetail(businessId: Id) {
    return this.get(at(url.BUSINESS_TAX_DETAIL, { businessId }), (body): string | null => body?.taxId ?? null);
  }
}
