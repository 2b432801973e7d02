import { ApiCore, type Id } from './core/ApiCore';

/** The records that tax offices ask for. */
export class FiscalApi extends ApiCore {
  /** Whether the account registers its sales with the Spanish tax office. */
  retrieveVerifactuStatus(userId: Id, businessId: Id) {
    const key = businessId !== null ? 'BUSINESS_VERIFACTU_STATUS' : 'USER_VERIFACTU_STATUS';
    return this.call(key, { userId, businessId }, {}, (body): { enabled?: boolean } => body);
  }
}
