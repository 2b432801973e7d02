import { ApiCore, type Id } from './core/ApiCore';
import { atOwner } from './core/address';
import { url } from './urls/deliveryProviders';

/** The type of the one platform that menus can be sent to. */
export const UBER_EATS = 'uber-eats';

/** A platform that sells for the business and sends its orders. */
export interface ExternalProvider {
  id?: number;
  type: string;
  storeId?: string | null;
  /** The day on which it was connected. */
  createdAt?: string | null;
}

/** Where the business allows the platform to send orders; "registered" needs no such step any more. */
interface ProviderAuthorization {
  authorizeUrl: string | null;
  action: string | null;
}

const whole = (body: unknown) => body;
const providers = (body: ExternalProvider[] | null) => body ?? [];
const authorization = ({ authorizeUrl, action }: ProviderAuthorization): ProviderAuthorization => ({
  authorizeUrl,
  action,
});

/** Outside platforms that deliver for the business. */
export class DeliveryProvidersApi extends ApiCore {
  getExternalProviders(userId: Id, businessId: Id) {
    return this.get(atOwner(url.EXTERNAL_PROVIDERS_BUSINESS, { userId, businessId }), providers);
  }

  getUberEatsAuthorizeUrl(userId: Id, businessId: Id) {
    return this.get(atOwner(url.UBER_EATS_BUSINESS_AUTHORIZE_URL, { userId, businessId }), authorization);
  }

  /** The platform names the store itself. */
  syncUberEats(userId: Id, businessId: Id) {
    return this.post(atOwner(url.UBER_EATS_BUSINESS_SYNC, { userId, businessId }), { storeId: null }, whole);
  }

  pushUberEatsSync(userId: Id, businessId: Id, storeId: string | null, catalogMenuId: Id) {
    const address = atOwner(url.UBER_EATS_BUSINESS_SYNC_PUSH, { userId, businessId });
    return this.post(address, { storeId, catalogMenuId }, whole);
  }

  getUberEatsMenu(userId: Id, businessId: Id) {
    return this.get(atOwner(url.UBER_EATS_BUSINESS_MENU, { userId, businessId }), whole);
  }

  deactivateUberEats(userId: Id, businessId: Id) {
    return this.delete(atOwner(url.UBER_EATS_BUSINESS_DEACTIVATE, { userId, businessId }), whole);
  }
}
