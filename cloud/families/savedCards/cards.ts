import { PaymentAcceptType } from '@/models/orders/Order';
import { PaymentMethodType } from '@/models/payments/PaymentMethod';
import { type Call, missing } from '../../rest/call';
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

/** Whether a card that was chosen for it pays an order, and nobody in person. */
export const isPaidByCard = ({ paymentAcceptType, paymentMethodId }: Fields) =>
  paymentAcceptType === PaymentAcceptType.ONLINE && !!paymentMethodId;

/** Names the `requestCustomerId`, as the shop knows her, and the `requestUserId`, if she has an account herself. */
type Payer = Fields;

/** A card that pays what this person has ordered or joined: one that the shop keeps for her, or one of her own. */
export function payingCard(records: Records, owner: OwnerPath, payer: Payer, id: unknown): Row {
  return ownCard(records, payer.requestUserId, id) ?? cardOf(records, owner, payer.requestCustomerId, id);
}

function ownCard(records: Records, userId: number | null | undefined, id: unknown): Row | null {
  const card = userId && id ? records.getOwn(`users/${userId}`, CARDS, id) : null;
  return card && !card.customerId ? card : null;
}

/** Nobody but herself says that a card of her own pays. What was chosen already stays. */
export function requireChoice(call: Call, owner: OwnerPath, payer: Payer, id: unknown) {
  if (!id) return;
  const own = ownCard(call.records, payer.requestUserId, id);
  if (own ? payer.requestUserId !== call.caller.user.id : !cardOf(call.records, owner, payer.requestCustomerId, id))
    throw missing();
}

/** What people may see of a stored card, and what a payment remembers of it when it is gone. */
export const shownCard = ({ type, brand, last4, expirationMonth, expirationYear }: Row) => ({
  ...{ type, brand, last4, expirationMonth, expirationYear },
});

/** The card with which a customer has chosen to pay, for those who read the record that names it. */
export function chosenCard(records: Records, owner: OwnerPath, { paymentMethodId, ...payer }: Fields) {
  if (!paymentMethodId) return null;
  const kept = records.getOwn(owner, CARDS, paymentMethodId);
  const card =
    kept && kept.customerId === payer.requestCustomerId ? kept : ownCard(records, payer.requestUserId, paymentMethodId);
  return card && { id: card.id, ...shownCard(card) };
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

/** Orders and memberships that a card pays; with her own, somebody pays in many shops. */
function namingCard(records: Records, { owner, customerId }: Holder, paymentMethodId: number): Row[] {
  const [kind, userId] = owner.split('/');
  if (customerId || kind !== 'users')
    return ['subscribers', 'orders'].flatMap(collection => records.list(collection, owner, { paymentMethodId }));
  return [
    ...records.list('subscribers', null, { userId: Number(userId) }),
    ...records.list('orders', null, { requestUserId: Number(userId) }),
  ].filter(one => one.paymentMethodId === paymentMethodId);
}

/** Nothing is charged to it any more: memberships that it has paid wait for another card, or for the counter. */
export function forgetCard(records: Records, card: Row) {
  const holder = holderOf(records, card);
  for (const one of namingCard(records, holder, card.id)) records.update(one, { paymentMethodId: null });
  records.remove(card.id);
  const [next] = cardsOf(records, holder);
  if (card.default && next) makeDefault(records, next);
}
