import { ConnectionManager } from '@/api/ConnectionManager';
import { once } from '@/api/core/once';
import { SavedCardsApi } from '@/api/savedCards';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import type { PaymentMethod } from '@/models/payments/PaymentMethod';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

const userId = () => ApplicationManager.getInstance().getUser()?.id ?? null;
const server = () => ConnectionManager.getInstance(SavedCardsApi);

/** One's own cards, or those that the shop keeps for a customer. */
export const retrieveCards = (customerId?: number | null): Promise<PaymentMethod[]> =>
  customerId
    ? server().retrieveCustomerPaymentMethods(userId(), customerId)
    : server().retrievePaymentMethods(userId());

const announce = (action: EventAction, paymentMethod: PaymentMethod) =>
  EventManager.getInstance().dispatchEvent(EventType.PAYMENT_METHOD_CHANGED, { action, paymentMethod });

/** Keeps a card that the card page has taken. Whoever misses the answer may press again: it is not there twice. */
export async function keepCard(token: string, customerId: number | null, isDefault: boolean): Promise<PaymentMethod> {
  const card = { token, default: isDefault, ...(customerId && { customerId }) };
  const name = customerId ? `card of customer ${customerId}` : 'card of my own';
  const { answer } = await once(server(), name, null, client => client.createPaymentMethod(userId(), card));
  announce(EventAction.CREATE, answer);
  return answer;
}

export async function makeDefault({ id }: PaymentMethod) {
  announce(EventAction.UPDATE, await server().updatePaymentMethods(userId(), id, true));
}

/** The code or the new numbers that a stored card lacked. */
export async function completeCard(id: number | null, token: string): Promise<PaymentMethod> {
  const card = await server().completePaymentMethod(userId(), id, token);
  announce(EventAction.UPDATE, card);
  return card;
}

export async function deleteCard(card: PaymentMethod, customerId?: number | null) {
  if (customerId) await server().deleteCustomerPaymentMethod(userId(), customerId, card.id);
  else await server().deletePaymentMethod(userId(), card.id);
  announce(EventAction.DELETE, card);
}
