import { PaymentMethodType } from '@/models/payments/PaymentMethod';
import { missing } from '../../rest/call';
import type { OwnerPath, Records, Row } from '../../rest/records';

type Fields = Record<string, any>;

export const CARDS = 'payment-methods';

/** Whose cards: a person's own, or those that a shop keeps for one of its customers. */
export interface Holder {
  owner: OwnerPath;
  customerId: number | null;
}

export const cardsOf = (records: Records, { owner, customerId }: Holder): Row[] =>
  records.list(CARDS, owner, customerId ? { customerId } : {}).filter(card => (card.customerId ?? null) === customerId);

const holderOf = (records: Records, card: Row): Holder => ({
  owner: records.ownerOf(card.id)!,
  customerId: card.customerId ?? null,
});

/** A stored card of this customer. Those of others do not exist for her, nor those that were deleted. */
export function cardOf(records: Records, owner: OwnerPath, customerId: unknown, id: unknown): Row {
  const card = records.getOwn(owner, CARDS, id);
  if (!card || !customerId || card.customerId !== Number(customerId)) throw missing();
  return card;
}

/** What people may see of a stored card, and what a payment remembers of it when it is gone. */
export const shownCard = ({ type, brand, last4, expirationMonth, expirationYear }: Row) => ({
  ...{ type, brand, last4, expirationMonth, expirationYear },
});

/** The card with which a customer has chosen to pay, for those who read the record that names it. */
export function chosenCard(records: Records, owner: OwnerPath, { paymentMethodId, requestCustomerId }: Fields) {
  const card = paymentMethodId ? records.getOwn(owner, CARDS, paymentMethodId) : null;
  return card && card.customerId === requestCustomerId ? { id: card.id, ...shownCard(card) } : null;
}

/** Of several cards, one is offered first. */
export function makeDefault(records: Records, card: Row): Row {
  for (const other of cardsOf(records, holderOf(records, card)))
    if (other.id !== card.id && other.default) records.update(other, { default: false });
  return records.update(card, { default: true });
}

export function keepCard(records: Records, holder: Holder, facts: object, isDefault = false): Row {
  const isFirst = !cardsOf(records, holder).length;
  const card = records.insert(CARDS, holder.owner, {
    ...facts,
    type: PaymentMethodType.CARD,
    customerId: holder.customerId,
    default: false,
    createdAt: new Date().toISOString(),
  });
  return isFirst || isDefault ? makeDefault(records, card) : card;
}

/** Nothing is charged to it any more: memberships that it has paid wait for another card, or for the counter. */
export function forgetCard(records: Records, card: Row) {
  const holder = holderOf(records, card);
  for (const collection of ['subscribers', 'orders'])
    for (const one of records.list(collection, holder.owner, { paymentMethodId: card.id }))
      records.update(one, { paymentMethodId: null });
  records.remove(card.id);
  const [next] = cardsOf(records, holder);
  if (card.default && next) makeDefault(records, next);
}
