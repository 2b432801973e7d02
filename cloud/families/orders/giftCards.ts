import { randomInt, randomUUID } from 'node:crypto';
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf, toAmount } from '@/models/amounts';
import { Refusal } from '../../http';
import { type OwnerPath, ownerFields, type Records, type Row } from '../../rest/records';

/** As many at once. */
export const MOST = 1000;

const digits = (length: number) => Array.from({ length }, () => randomInt(10)).join('');

/** A gift card pays what is on it, and no more; below zero, it gets something back. Answers what is left. */
export function chargeGiftCard(records: Records, card: Row, amount: number): number {
  const balance = round(toAmount(card.balance?.amount) - amount);
  if (card.status !== 'active' || balance < 0)
    throw new Refusal(409, 'platform_card/insufficient_balance', 'The card cannot pay that');
  records.update(card, { balance: { ...card.balance, amount: balance } });
  return balance;
}

export const hasPaid = ({ balance, issuedAmount }: Row) => toAmount(balance?.amount) < toAmount(issuedAmount);

/** The cards of an order by the item that was sold, those that have paid for something first. */
function cardsByItem(records: Records, orderId: number, lines: Row[]): Map<number, Row[]> {
  const cards = new Map<number, Row[]>(lines.map(line => [line.itemId, []]));
  const issued = records.list('platform-cards', null, { orderId });
  for (const card of issued.sort((one, other) => Number(hasPaid(other)) - Number(hasPaid(one)))) {
    const itemId = card.itemId ?? lines[0]?.itemId ?? null;
    cards.set(itemId, [...(cards.get(itemId) ?? []), card]);
  }
  return cards;
}

/** Gift cards work as long as their order is paid; those that were brought back or taken off it do not. */
export function syncGiftCards(records: Records, owner: OwnerPath, order: Row, isPaid: boolean) {
  const sold: Row[] = (order.products ?? []).filter((line: Row) => line.type === 'gift-card');
  const cards = cardsByItem(records, order.id, sold);
  if (!cards.size) return;
  if (isPaid && sumOf(sold, line => line.quantity) > MOST)
    throw new Refusal(400, 'order/quantity', 'That is too many gift cards for one order');
  const returned: Row[] = records
    .list('order-refunds', null, { orderId: order.id })
    .filter(({ status }) => status !== 'canceled')
    .flatMap(refund => refund.products);
  for (const [itemId, issued] of cards) {
    const unitsOf = (lines: Row[]) =>
      sumOf(
        lines.filter(line => line.itemId === itemId),
        line => line.quantity,
      );
    const kept = Math.floor(unitsOf(sold) - unitsOf(returned));
    if (issued.filter(hasPaid).length > kept) throw used();
    issued.forEach((card, at) => {
      const status = isPaid && at < kept ? 'active' : 'inactive';
      if (card.status !== status && ['active', 'inactive'].includes(card.status)) records.update(card, { status });
    });
    if (!isPaid) continue;
    const price = sold.find(line => line.itemId === itemId)?.price;
    for (let unit = issued.length; unit < kept; unit++) issue(records, owner, order, { itemId, price });
  }
}

/** A new card with a number that nobody can guess. */
export function insertGiftCard(records: Records, owner: OwnerPath, amount: number, currency: string, about: object) {
  return records.insert('platform-cards', owner, {
    ...ownerFields(owner),
    type: 'gift',
    status: 'active',
    ...about,
    cardNumber: digits(16),
    code: randomUUID(),
    issuedAmount: amount,
    balance: { amount, currency },
    createdAt: new Date().toISOString(),
  });
}

function issue(records: Records, owner: OwnerPath, order: Row, { itemId, price }: { itemId: number; price: unknown }) {
  const amount = toAmount(records.getOwn(owner, 'items', itemId)?.amount ?? price);
  const source = { orderId: order.id, sourceOrderId: order.id, itemId };
  insertGiftCard(records, owner, amount, order.currency, { ...source, customerId: order.requestCustomerId ?? null });
}

export const used = () => new Refusal(409, 'platform_card/used', 'The gift card has paid for something already');

/** Money goes back for a gift card only while nobody has paid with it. */
export function requireUnused(records: Records, orderId: number) {
  if (records.list('platform-cards', null, { orderId }).some(hasPaid)) throw used();
}
