import { ApiCore, type Id } from './core/ApiCore';
import { at } from './core/address';
import { url } from './urls/fiscal';

/** The records that tax offices ask for. */
export class FiscalApi extends ApiCore {
  /** Whether the account registers its sales with the Spanish tax office. */
  retrieveVerifactuStatus(userId: Id, businessId: Id) {
    const address = at(businessId !== null ? url.BUSINESS_VERIFACTU_STATUS : url.USER_VERIFACTU_STATUS, {
      userId,
      businessId,
    });
    return this.get(address, (body): { enabled?: boolean } => body, { keep: `verifactu ${businessId || 'own'}` });
  }
}
