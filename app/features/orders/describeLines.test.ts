/*
 * Checks that describeLines gives repeated lines distinct keys and names a discount only on the
 * line it belongs to.
 */
import { Order } from '@/models/orders/Order';
import { describeLines } from './describeLines';

it('tells the shares of a line apart, which one guest pays together', () => {
  const share = { orderReference: 'paella', name: 'Paella', quantity: 1 };
  const order = new Order().deserialize({ products: [share, share, { ...share, orderReference: 'wine' }, share] });
  // These become ppaella, ppaella/1, pwine and ppaella/2: the wine in between does not reset the
  // count.
  const keys = describeLines(order).map(({ key }) => key);
  expect(new Set(keys).size).toBe(4);
  expect(keys).toContain('pwine');
});

it('says what a membership takes off a line, which stands there with its full price', () => {
  // This lineKey matches the orderReference of the first product only.
  const discount = { name: 'Wash Club', rate: 1, value: 0, lineKey: 'wash' };
  const order = new Order().deserialize({
    products: ['wash', 'towel'].map(orderReference => ({ orderReference, name: orderReference, quantity: 1 })),
    relatedDiscounts: [{ discount }],
  });
  expect(describeLines(order).map(({ choices }) => choices.join())).toEqual([expect.stringContaining('Wash Club'), '']);
});
