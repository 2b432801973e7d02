import { randomInt, randomUUID } from 'node:crypto';
import { sumOf, toAmount } from '@/models/amounts';
import { Refusal } from '../../http';
import { type OwnerPath, ownerFields, type Records, type Row } from '../../rest/records';

const MOST = 1000;

const digits = (length: number) => Array.from({ length }, () => randomInt(10)).join('');

/** Gift cards work as long as their order is paid; those that were brought back do not. */
export function syncGiftCards(records: Records, owner: OwnerPath, order: Row, isPaid: boolean) {
  const sold = (order.products ?? []).filter((line: Row) => line.type === 'gift-card');
  if (!sold.length) return;
  const issued = records.list('platform-cards', null, { orderId: order.id });
  const returned = records
    .list('order-refunds', null, { orderId: order.id })
    .filter(({ status }) => status !== 'canceled')
    .flatMap(refund => refund.products as Row[])
    .filter(({ orderProductId }) => sold.some((line: Row) => line.id === orderProductId));
  const valid = isPaid ? issued.length - sumOf(returned, line => line.quantity) : 0;
  issued.forEach((card, at) => {
    const status = at < valid ? 'active' : 'inactive';
    if (card.status !== status && ['active', 'inactive'].includes(card.status)) records.update(card, { status });
  });
  if (!isPaid || issued.length) return;
  if (sumOf(sold as Row[], line => line.quantity) > MOST)
    throw new Refusal(400, 'order/quantity', 'That is too many gift cards for one order');
  for (const { itemId, quantity, price } of sold)
    for (let unit = 1; unit <= toAmount(quantity); unit++)
      records.insert('platform-cards', owner, {
        ...ownerFields(owner),
        type: 'gift',
        status: 'active',
        orderId: order.id,
        sourceOrderId: order.id,
        customerId: order.requestCustomerId ?? null,
        cardNumber: digits(16),
        code: randomUUID(),
        balance: {
          amount: toAmount(records.getOwn(owner, 'items', itemId)?.amount ?? price),
          currency: order.currency,
        },
        createdAt: new Date().toISOString(),
      });
}
