import type { ProtectionFees } from '@/models/presence/protection';
import { publicBusiness, servicePlacesOf } from '../../identity/people';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { onlineMerchantOf } from '../savedCards/charge';

/** What a seller says, beside her public page, of the orders that customers send. */
interface StoreTerms {
  takesCards: boolean;
  bringsGoods: boolean;
  /** Services are performed at the customer's, as far as the catalog has such. */
  comesToCustomers: boolean;
  /** Null where a visit needs no payment ahead. */
  protection: ProtectionFees | null;
}

/** Cards are taken and visits made until somebody switches that off; goods are brought once somebody switches it on. */
export const switchesOf = (page: Row | undefined) => ({
  allowPaymentStore: page?.allowPaymentStore !== false,
  allowServiceDelivery: page?.allowServiceDelivery !== false,
});

export function storeTermsOf(records: Records, owner: OwnerPath): StoreTerms {
  const [page] = records.list('web-presences', owner);
  const { allowPaymentStore: takesCards, allowServiceDelivery: comesToCustomers } = switchesOf(page);
  const isProtected = takesCards && page?.allowCancellationProtection === true && onlineMerchantOf(records, owner);
  return {
    takesCards,
    comesToCustomers,
    bringsGoods: page?.allowProductDelivery === true,
    protection: isProtected
      ? { protectionFixedFee: page.protectionFixedFee, protectionPercentageFee: page.protectionPercentageFee }
      : null,
  };
}

/** A shop as customers see it, with what they can do there: pay by card, have goods brought, join a plan. */
export function publicShop(records: Records, business: Row | null) {
  if (!business) return null;
  const owner: OwnerPath = `businesses/${business.id}`;
  const { takesCards, bringsGoods } = storeTermsOf(records, owner);
  const [meta] = records.list('entity-meta', owner);
  const entityMeta = {
    ...meta,
    allowedCardPayment: takesCards && meta?.allowedCardPayment === true,
    allowedServiceTypeOnsite: bringsGoods,
  };
  return publicBusiness({ ...business, entityMeta });
}

/** Where customers can have what somebody performs for this shop. */
export function offeredPlaces(records: Records, userId: number, owner: OwnerPath) {
  const places = servicePlacesOf(records, userId, owner);
  const isOnsite = places.allowedServiceTypeOnsite && storeTermsOf(records, owner).comesToCustomers;
  return { ...places, allowedServiceTypeOnsite: isOnsite };
}
