import { randomInt, randomUUID } from 'node:crypto';
import { truncateToTwoDecimals as cut, roundToTwoDecimals as round } from '@/foundation/format/money';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { sumOf, toAmount } from '@/models/amounts';
import { BalanceOperationType, BalanceType } from '@/models/loyalty/Balance';
import { Refusal } from '../../http';
import { type OwnerPath, ownerFields, type Records, type Row } from '../../rest/records';
import { changeBalance, openBalance } from './ledger';
import { refundsOf } from './lines';

/** As many at once. */
export const MOST = 1000;

const digits = (length: number) => Array.from({ length }, () => randomInt(10)).join('');

/** What goes back onto a card, or comes off it. Answers what is on it then. */
export const changeCard = (records: Records, card: Row, by: number, orderId: number | null = null): number =>
  changeBalance(records, card.balance.id, by, { operationType: BalanceOperationType.GIFT_CARD, orderId });

/** With what is left, for whoever has read the card before somebody else spent from it. */
const tooLittle = (balance?: number) =>
  new Refusal(
    409,
    ErrorReferences.GIFT_CARD_BALANCE,
    'The card cannot pay that',
    balance === undefined ? undefined : { balance },
  );

/** A gift card pays what is on it, and no more; below zero, it gets something back. Answers what is left. */
export function chargeGiftCard(records: Records, card: Row, amount: number, orderId: number | null): number {
  if (card.status !== 'active') throw tooLittle();
  const balance = toAmount(card.balance?.amount);
  if (round(balance - amount) < 0) throw tooLittle(balance);
  return changeCard(records, card, -amount, orderId);
}

const isGood = ({ status, isDeleted, balance }: Row) =>
  status === 'active' && !isDeleted && toAmount(balance?.amount) > 0;

/** The gift cards that a card pays with: itself, or those that its member has, the oldest first. */
export function giftCardsWith(records: Records, card: Row): Row[] {
  if (card.type !== 'loyalty') return [card];
  const { customerId, status, allowUseGiftCards } = card;
  if (!customerId || status !== 'active' || allowUseGiftCards === false) return [];
  return records.list('platform-cards', records.ownerOf(card.id), { customerId, type: 'gift' }).filter(isGood);
}

/** Takes the amount from as many of them as it needs, and answers how it was paid. */
export function payByCards(records: Records, card: Row, amount: number, order: Row) {
  const cards = giftCardsWith(records, card).filter(
    ({ id, balance }) => id === card.id || balance.currency === order.currency,
  );
  const held = round(sumOf(cards, ({ balance }) => toAmount(balance?.amount)));
  if (amount > held) throw tooLittle(held);
  let rest = amount;
  return cards.flatMap((one, at) => {
    const isLast = at === cards.length - 1;
    const part = isLast ? rest : Math.min(rest, toAmount(one.balance.amount));
    rest = round(rest - part);
    if (!part && amount) return [];
    const balance = chargeGiftCard(records, one, part, order.id);
    // A card that the shop has given away was never paid for.
    const isPaidAhead = !!one.sourceOrderId;
    return { type: 'gift-card', amount: part, platformCardId: one.id, platformCardDetail: { balance }, isPaidAhead };
  });
}

const hasPaid = ({ balance, takenOff, issuedAmount }: Row) =>
  round(toAmount(balance?.amount) + toAmount(takenOff)) < toAmount(issuedAmount);

/** Nothing is on a card that does not work: the customer has its money back, or has not paid yet. */
function turn(records: Records, card: Row, status: 'active' | 'inactive') {
  const takenOff = toAmount(card.takenOff);
  const change = status === 'active' ? takenOff : -toAmount(card.balance.amount);
  records.update(card, { status, takenOff: round(takenOff - change) });
  // It has paid for nothing with that.
  const operationType = BalanceOperationType.CREDIT_ORDER;
  changeBalance(records, card.balance.id, change, { operationType, orderId: card.orderId });
}

/** What a unit of the line is good for: its value, or what it cost; as much less as was taken off the price. */
function worthOf({ price, total, quantity, cardValue }: Row) {
  const taken = Math.min(toAmount(price), toAmount(total) / quantity);
  return cut(cardValue && taken ? (cardValue * taken) / toAmount(price) : taken);
}

/** How many whole units of a line nobody has brought back. */
export function unitsKept(records: Records, order: Row): (line: Row) => number {
  const returned: Row[] = refundsOf(records, order.id).flatMap(refund => refund.products);
  return ({ id, quantity }) => {
    const back = returned.filter(({ orderProductId }) => orderProductId === id);
    return Math.max(0, Math.floor(quantity - sumOf(back, one => one.quantity)));
  };
}

/** How many cards of each worth an order has sold, without those that were brought back. */
function countSold(records: Records, order: Row): Map<number, number> {
  const unitsOf = unitsKept(records, order);
  const sold = new Map<number, number>();
  for (const line of (order.products ?? []) as Row[]) {
    const worth = line.type === 'gift-card' && line.quantity > 0 ? worthOf(line) : 0;
    const units = unitsOf(line);
    if (worth > 0 && units > 0) sold.set(worth, (sold.get(worth) ?? 0) + units);
  }
  return sold;
}

/** Gift cards work as long as their order stands and is paid; those that were brought back or taken off it do not. */
export function syncGiftCards(records: Records, owner: OwnerPath, order: Row, isPaid: boolean) {
  const wanted = countSold(records, order);
  if (isPaid && sumOf([...wanted.values()], units => units) > MOST)
    throw new Refusal(400, 'order/too_many', 'That is too many gift cards for one order', { most: MOST });
  const issued = records.list('platform-cards', null, { orderId: order.id });
  for (const card of issued.sort((one, other) => Number(hasPaid(other)) - Number(hasPaid(one)))) {
    const left = wanted.get(card.issuedAmount) ?? 0;
    if (!left && hasPaid(card)) throw used();
    wanted.set(card.issuedAmount, Math.max(0, left - 1));
    const status = isPaid && left ? 'active' : 'inactive';
    if (card.status !== status && ['active', 'inactive'].includes(card.status)) turn(records, card, status);
  }
  if (!isPaid) return;
  const about = { orderId: order.id, sourceOrderId: order.id, customerId: order.requestCustomerId ?? null };
  for (const [worth, units] of wanted)
    for (let unit = 0; unit < units; unit++) insertGiftCard(records, owner, worth, order.currency, about);
}

interface CardAbout {
  orderId?: number;
  sourceOrderId?: number;
  customerId?: number | null;
  createdAt?: string;
}

/** A new card with a number that nobody can guess. */
export function insertGiftCard(records: Records, owner: OwnerPath, amount: number, currency: string, about: CardAbout) {
  const { orderId = null, customerId = null, createdAt = new Date().toISOString() } = about;
  const card = records.insert('platform-cards', owner, {
    ...ownerFields(owner),
    type: 'gift',
    status: 'active',
    ...about,
    cardNumber: digits(16),
    code: randomUUID(),
    issuedAmount: amount,
    createdAt,
  });
  const balance = openBalance(records, owner, {
    type: BalanceType.CUSTOMER_GIFT_CARD_BALANCE,
    platformCardId: card.id,
    businessCustomerId: customerId,
    currency,
    createdAt,
  });
  changeBalance(records, balance.id, amount, { operationType: BalanceOperationType.GIFT_CARD, orderId, createdAt });
  return records.get('platform-cards', card.id)!;
}

export const used = () =>
  new Refusal(409, ErrorReferences.GIFT_CARD_USED, 'What was sold with it has been used already');

export const hasUsedGiftCards = (records: Records, orderId: number) =>
  records.list('platform-cards', null, { orderId }).some(hasPaid);
