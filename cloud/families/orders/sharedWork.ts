import { asQuantity } from '@/models/amounts';
import type { Records, Row } from '../../rest/records';
import { moveWork } from './movedWork';
import { refreshOrder, servicesOf } from './refresh';
import { withTickets } from './tickets';

type Fields = Record<string, any>;

/** Guests who share a dish sit together. */
const MEAL_MS = 24 * 60 * 60_000;

const withLine = (records: Records, order: Row, line: Fields, madeElsewhere: number) =>
  records.update(order, {
    products: order.products.map((one: Fields) =>
      one.id === line.id ? { ...line, madeElsewhere: asQuantity(madeElsewhere) || undefined } : one,
    ),
  });

/**
 * One order has a dish made that several have a part of. When it is called off, or only that line of it, another one takes
 * over what the kitchen was told and has done, so that the others get their dish. Answers the order as it is then.
 */
export function passOnShared(
  records: Records,
  order: Row,
  userId: number,
  isLeaving: (line: Fields) => boolean = () => true,
): Row {
  // Only a part of a dish has a price that was agreed when it was cut up.
  const held = (order.products ?? []).filter(
    (line: Fields) => line.agreed && line.quantity > (line.madeElsewhere ?? 0) && isLeaving(line),
  );
  if (!held.length) return order;
  const since = new Date(Date.now() - MEAL_MS).toISOString();
  const others = records
    .find('orders', records.ownerOf(order.id)!, { where: { createdAt: { from: since } } })
    .filter(({ id, orderStatus }) => id !== order.id && orderStatus !== 'canceled');
  let left = withTickets(records, order, servicesOf(records, order.id));
  for (const line of held)
    for (const { id } of others) {
      const other = records.get('orders', id)!;
      const { madeElsewhere: made = 0, quantity } = left.products.find((one: Fields) => one.id === line.id);
      const part = other.products?.find(
        (one: Fields) => one.orderReference === line.orderReference && one.madeElsewhere > 0,
      );
      const units = Math.min(quantity - made, part?.madeElsewhere ?? 0);
      if (!(units > 0)) continue;
      const moved = [{ orderProductId: line.id, reference: line.orderReference, units }];
      const heir = withTickets(records, other, servicesOf(records, id));
      const [source, target] = moveWork(records, left, heir, moved);
      left = withLine(records, source, line, made + units);
      withLine(records, target, part, part.madeElsewhere - units);
      refreshOrder(records, id, userId);
    }
  return left;
}
