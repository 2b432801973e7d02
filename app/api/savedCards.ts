import { PaymentMethod } from '@/models/payments/PaymentMethod';
import type { ProcessorProvider } from '@/models/payments/ProcessorMerchant';
import { ApiCore, type Id } from './core/ApiCore';
import { at } from './core/address';
import { list, listOrNone, nothing, one } from './core/answers';
import { url } from './urls/savedCards';

/** How a seller takes cards online. */
export interface CheckoutCard {
  onlineCardProcessor: ProcessorProvider | null;
  onlineCardMerchantId: number | null;
  /** The processor's own number of the merchant. */
  onlineCardMerchantMid: string | null;
  merchantName: string | null;
  merchantWebsite: string | null;
  merchantPhone: string | null;
  /** Whose page takes the card. */
  onlineCardForm: 'tandrel' | 'poynt-collect' | null;
  /** Also for what customers order. */
  allowPaymentStore: boolean;
  /** What is paid ahead for a visit; nothing where both are null. */
  protectionFixedFee: number | null;
  protectionPercentageFee: number | null;
}

export interface CustomerTerminal {
  id: number;
  name: string | null;
}

/** What the card page gives for a card, and whose it is to be. */
interface NewPaymentMethod {
  token: string;
  default?: boolean;
  /** Of a customer, in place of the signed-in person. */
  customerId?: Id;
}

const usualForm = (processor: string | null) => (processor === 'godaddy' ? 'poynt-collect' : null);

const readCheckoutCard = (answer: any): CheckoutCard => {
  const { onlineCardProcessor = null, onlineCardMerchantId = null, onlineCardMerchantMid = null } = answer ?? {};
  const { merchantName = null, merchantWebsite = null, merchantPhone = null, onlineCardForm } = answer ?? {};
  const { allowPaymentStore, protectionFixedFee = null, protectionPercentageFee = null } = answer ?? {};
  return {
    ...{ onlineCardProcessor, onlineCardMerchantId, onlineCardMerchantMid },
    ...{ merchantName, merchantWebsite, merchantPhone, protectionFixedFee, protectionPercentageFee },
    allowPaymentStore: allowPaymentStore !== false,
    onlineCardForm: onlineCardForm === 'tandrel' ? 'tandrel' : usualForm(onlineCardProcessor),
  };
};

const readTerminal = ({ id, name }: { id: unknown; name?: string }): CustomerTerminal => ({
  id: Number(id),
  name: name ?? null,
});

/** Cards that are kept to pay with later: one's own, and those of the customers of a shop. */
export class SavedCardsApi extends ApiCore {
  retrievePaymentMethods(userId: Id) {
    return this.get(at(url.PAYMENT_METHOD_RETRIEVE, { userId }), list(PaymentMethod, 'paymentMethods'));
  }

  createPaymentMethod(userId: Id, paymentMethod: NewPaymentMethod) {
    return this.post(at(url.PAYMENT_METHOD_CREATE, { userId }), { ...paymentMethod }, one(PaymentMethod));
  }

  updatePaymentMethods(userId: Id, paymentMethodId: Id, isDefault: boolean) {
    const address = at(url.PAYMENT_METHOD_UPDATE, { userId, paymentMethodId });
    return this.put(address, { default: isDefault }, one(PaymentMethod));
  }

  /** Gives a stored card what it lacks: its code, or new numbers, as the card page has taken them. */
  completePaymentMethod(userId: Id, paymentMethodId: Id, token: string) {
    const address = at(url.PAYMENT_METHOD_UPDATE, { userId, paymentMethodId });
    return this.put(address, { token }, one(PaymentMethod));
  }

  deletePaymentMethod(userId: Id, paymentMethodId: Id) {
    return this.delete(at(url.PAYMENT_METHOD_DELETE, { userId, paymentMethodId }), nothing);
  }

  // Of a customer ------------------------------------------------------------------------------------------------------

  retrieveCustomerPaymentMethods(userId: Id, customerId: Id) {
    const address = at(url.CUSTOMER_PAYMENT_METHOD_RETRIEVE, { userId, customerId });
    return this.get(address, listOrNone(PaymentMethod, 'paymentMethods'));
  }

  deleteCustomerPaymentMethod(userId: Id, customerId: Id, paymentMethodId: Id) {
    return this.delete(at(url.CUSTOMER_PAYMENT_METHOD_DELETE, { userId, customerId, paymentMethodId }), nothing);
  }

  /** Those that can read a card to be kept. */
  retrieveCustomerTerminals(userId: Id, customerId: Id) {
    const address = at(url.CUSTOMER_PAYMENT_METHOD_TERMINALS, { userId, customerId });
    return this.get(address, (answer: any): CustomerTerminal[] => (answer?.terminals ?? []).map(readTerminal));
  }

  /** The terminal asks for the card. How that ends stands in a live document, which opens with the key of the answer. */
  startCustomerTerminalCardSave(userId: Id, customerId: Id, terminalId: Id) {
    const address = at(url.CUSTOMER_PAYMENT_METHOD_TERMINAL, { userId, customerId });
    return this.post(address, { terminalId }, ({ id, firebaseToken }: { id: number; firebaseToken: string }) => ({
      id,
      firebaseToken,
    }));
  }

  // Paying online ------------------------------------------------------------------------------------------------------

  retrieveOrderCheckoutCard(userId: Id, businessId: Id) {
    const query = businessId ? { businessId } : {};
    return this.get(at(url.ORDER_CHECKOUT_CARD, { userId }), readCheckoutCard, { query });
  }
}
