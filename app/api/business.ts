import { Address } from '@/models/places/Address';
import { ApiCore, type Id } from './core/ApiCore';
import { at } from './core/address';
import { listOrNone, one } from './core/answers';
import { addressRecord } from './core/wire';
import { url } from './urls/business';

/** The business's own account. */
export class BusinessApi extends ApiCore {
  /** What its receipts print about its taxes; null for nothing. */
  retrieveBusinessTaxDetail(businessId: Id) {
    return this.get(at(url.BUSINESS_TAX_DETAIL, { businessId }), (body): string | null => body?.taxId ?? null);
  }

  /** Where it does business, besides its own address. */
  retrieveBusinessAddresses(businessId: Id) {
    return this.get(at(url.BUSINESS_ADDRESSES, { businessId }), listOrNone(Address, 'addresses'));
  }

  createBusinessAddress(businessId: Id, address: Address) {
    return this.post(at(url.BUSINESS_ADDRESSES, { businessId }), addressRecord(address), one(Address));
  }
}
