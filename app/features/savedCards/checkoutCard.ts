import { ConnectionManager } from '@/api/ConnectionManager';
import { type CheckoutCard, SavedCardsApi } from '@/api/savedCards';
import { error } from '@/foundation/logs/errors';
import { ProcessorProvider } from '@/models/payments/ProcessorMerchant';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

// How a seller takes cards online, and what the card page has to know of it.

type Checkout = CheckoutCard | null | undefined;

/** What the card page is told besides whose card it is. */
export interface CollectFields {
  /** The postal code is asked for as well. */
  collectZip?: boolean;
  godaddyMid?: string;
  merchantName?: string;
  merchantWebsite?: string;
  merchantPhone?: string;
}

export const isGodaddyCheckout = (checkout: Checkout) =>
  checkout?.onlineCardProcessor === ProcessorProvider.GODADDY &&
  !!checkout.onlineCardMerchantId &&
  !!checkout.onlineCardMerchantMid;

export const usesPoyntCollect = (checkout: Checkout) =>
  isGodaddyCheckout(checkout) && checkout?.onlineCardForm !== 'tandrel';

/** What a card holder agrees to names the merchant. */
export const merchantAgreementFromCheckout = (checkout: Checkout) => ({
  merchantName: checkout?.merchantName?.trim() ?? '',
  merchantWebsite: checkout?.merchantWebsite?.trim() ?? '',
  merchantPhone: checkout?.merchantPhone?.trim() ?? '',
});

export function godaddyCollectFields(checkout: Checkout): CollectFields {
  if (!isGodaddyCheckout(checkout)) return {};
  if (!usesPoyntCollect(checkout)) return { collectZip: true };
  return { godaddyMid: checkout?.onlineCardMerchantMid ?? undefined, ...merchantAgreementFromCheckout(checkout) };
}

/** Null where it cannot be found out: then any card may be tried. */
export async function loadOrderCheckoutCard(businessId: number | null | undefined): Promise<CheckoutCard | null> {
  const userId = ApplicationManager.getInstance().getUser()?.id;
  if (!businessId || !userId) return null;
  try {
    return await ConnectionManager.getInstance(SavedCardsApi).retrieveOrderCheckoutCard(userId, businessId);
  } catch (failure) {
    error('loadOrderCheckoutCard', failure);
    return null;
  }
}
