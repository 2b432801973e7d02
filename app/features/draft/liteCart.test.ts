/*
 * Follows two units at 10.00, or 2000 hundredths, through the lite cart under different taxes, as
 * subtotal, tax and total.
 */
import { OrderProduct } from '@/models/orders/OrderProduct';
import { calculateLiteCart } from './liteCart';

const line = (fields: object, ...taxes: object[]) =>
  new OrderProduct().deserialize({
    itemId: 1,
    price: 10,
    quantity: 2,
    item: { itemTaxes: taxes.map(taxSetting => ({ taxSetting })) },
    ...fields,
  });

// Inside the price, 2000 / 1.21 gives 1653 and the other 347 is tax. With 0.50 fixed per unit, 100
// comes off first: 1900 / 1.21 gives 1570, which leaves 430.
test.each([
  ['on top of its price', false, line({}, { rate: 0.21 }), [2000, 420, 2420]],
  ['inside its price', true, line({}, { rate: 0.21 }), [1653, 347, 2000]],
  ['for each unit', false, line({}, { fixed: 0.5 }), [2000, 100, 2100]],
  ['for each unit, inside its price', true, line({}, { rate: 0.21, fixed: 0.5 }), [1570, 430, 2000]],
  [
    'of its own, where that of the item is off',
    false,
    line({ taxRate: 0.1 }, { rate: 0.21, enabled: false }),
    [2000, 200, 2200],
  ],
  ['for whole units', false, line({ quantity: 2.7 }), [2000, 0, 2000]],
])('a line with a tax %s', (_, taxIncluded, product, amounts) => {
  // The second line has no units and must add nothing.
  const { subtotalMinor, taxMinor, totalMinor } = calculateLiteCart([product, line({ quantity: 0 })], taxIncluded);
  expect([subtotalMinor, taxMinor, totalMinor]).toEqual(amounts);
});
