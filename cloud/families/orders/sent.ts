import { Order } from '@/models/orders/Order';
import { Refusal } from '../../http';
import { readAs } from '../../rest/fields';

type Fields = Record<string, any>;

/** An order as a device may write it: nothing that its record has no field for, and no line without anything on it. */
export function readSent(body: Fields): Fields {
  const order = readAs(Order, body);
  if (order.products?.some(({ quantity }: Fields) => quantity === 0))
    throw new Refusal(400, 'order/quantity', 'Nothing of this is sold');
  return order;
}
