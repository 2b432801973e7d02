import { Order } from '@/models/orders/Order';
import { describeLines } from './describeLines';

it('tells the shares of a line apart, which one guest pays together', () => {
  const share = { orderReference: 'paella', name: 'Paella', quantity: 1 };
  const order = new Order().deserialize({ products: [share, share, { ...share, orderReference: 'wine' }, share] });
  const keys = describeLines(order).map(({ key }) => key);
  expect(new Set(keys).size).toBe(4);
  expect(keys).toContain('pwine');
});
