/*
 * Checks what happens to a draft when the server's totals come in and the cashier has changed
 * something meanwhile. Each test fills a fresh order, sends answers through readOrderTotals into
 * setOrderTotals, and looks at the discounts, prices, service figures or loyalty credit that
 * remain. Several tests answer twice, because what must survive is a change made between two
 * answers.
 */
import { OrderDiscount } from '@/models/orders/OrderDiscount';
import { OrderProduct } from '@/models/orders/OrderProduct';
import { readOrderTotals } from '@/models/orders/OrderTotals';
import { Service } from '@/models/orders/Service';
import { OrderInProgress } from './OrderInProgress';
import { linesWithDiscount } from './orderDiscounts';
import { getOrder, setOrder } from './orderMapping';
import { setOrderTotals, setRelatedDiscounts } from './orderTotals';

let order: OrderInProgress;
beforeEach(() => {
  order = Object.assign(new OrderInProgress(), { isOpen: true });
});
const discount = (fields: object) => new OrderDiscount().deserialize(fields);
/**
 * The figures default to 10, and whatever a test passes wins over them.
 */
const answer = (fields: object) => setOrderTotals(order, readOrderTotals({ subtotal: 10, total: 10, ...fields }));
const names = () => order.relatedDiscounts.map(entry => entry.discount?.name ?? entry.coupon?.name);

/**
 * Only this one is of type assign, so only this one is remembered as excluded when it is taken
 * off. The next has an id but is chosen by hand; the third has no id at all and is known by its
 * content.
 */
const automatic = { discountId: 3, discount: { id: 3, name: 'Happy hour', type: 'assign', rate: 0.2 } };
const listed = { discountId: 4, discount: { id: 4, name: 'Neighbours', type: 'manual', rate: 0.1 } };
const spilled = { discount: { name: 'Spilled', value: 5, lineKey: 'a', details: [{ itemId: 8 }] } };

test('an automatic discount that was taken off stays off, also after the order is loaded again', () => {
  answer({ relatedDiscounts: [automatic, listed] });
  setRelatedDiscounts(order, [order.relatedDiscounts[1]]);
  expect(order.relatedDiscountsVersion).toBe(1);
  // The server sends number 3 again, and it is filtered out. An answer does not raise the version;
  // only the cashier's change did.
  answer({ relatedDiscounts: [automatic, listed] });
  expect([names(), order.relatedDiscountsVersion]).toEqual([['Neighbours'], 1]);

  const saved = getOrder(order)!;
  expect(saved.excludedDiscountIds).toEqual([3]);
  setOrder(order, saved, null);
  answer({ relatedDiscounts: [automatic, listed] });
  expect(names()).toEqual(['Neighbours']);
});

test('one typed at the counter stays until the server knows it, however it writes numbers', () => {
  setRelatedDiscounts(order, [discount(spilled), discount({ couponId: 1, coupon: { id: 1, name: 'First visit' } })]);
  // The coupon has an id, so its absence from the answer means that it is gone. The typed discount
  // stays and is put behind those of the server.
  answer({ relatedDiscounts: [listed] });
  expect(names()).toEqual(['Neighbours', 'Spilled']);
  // Text and numbers give the same key, 5.00 like 5 and a rate of 0 like none, so the server's
  // entry replaces the typed one instead of standing beside it.
  answer({
    relatedDiscounts: [{ discount: { ...spilled.discount, value: '5.00', rate: '0', details: [{ itemId: '8' }] } }],
  });
  expect(names()).toEqual(['Spilled']);
  expect(order.relatedDiscounts[0].discount!.value).toBe('5.00');
});

test('a happy hour for drinks is for those that were ordered then', () => {
  const hours = { scheduled: true, dayStartHour: '16:00', dayEndHour: '18:00' };
  const happyHour = discount({ discount: { ...automatic.discount, ...hours, details: [{ itemCategoryId: 5 }] } });
  const line = (name: string, itemCategoryId: number, hour: number) =>
    new OrderProduct().copyWith({ name, itemCategoryId, createdAt: new Date(2027, 0, 4, hour) });
  // Beer fits both category and hours, olives have the wrong category, and wine came at 19, after
  // the end.
  const lines = [line('Beer', 5, 17), line('Olives', 6, 17), line('Wine', 5, 19)];
  expect(linesWithDiscount(happyHour.discount!, lines).map(({ name }) => name)).toEqual(['Beer']);
});

test('appointments take their own figures, each item its own price without its modifiers', () => {
  const serviceItems = [
    { itemId: 1, price: 1 },
    { itemId: 1, price: 1, modifiersDetails: [{ price: 2 }] },
    { itemId: 2, price: 7 },
  ];
  order.services = [
    new Service().deserialize({ reference: 'a', serviceItems }),
    new Service().deserialize({ id: 12, reference: 'b' }),
    new Service().deserialize({ reference: 'c' }),
  ];
  const [, , untouched] = order.services;
  const totals = { subtotal: '40', tax: 3, discount: 0, tip: 0, total: '43.00' };
  answer({
    servicesTotals: [
      {
        reference: 'a',
        totals,
        serviceItems: [
          { itemId: 1, price: 20 },
          { itemId: 1, price: 22 },
          { itemId: 9, price: 4 },
        ],
      },
      { id: 12, reference: null, totals },
      { id: null, reference: null, totals: { ...totals, total: 99 } },
    ],
  });
  // Each price is used once, in order: the first line takes 20, the second 22, of which 2 belong
  // to its modifier. Item 2 has no answer and keeps its 7.
  expect(order.services[0].serviceItems!.map(({ price }) => price)).toEqual([20, 20, 7]);
  // The first is found by reference, the second by id. The entry with neither matches nothing, so
  // its 99 appears nowhere.
  expect(order.services.map(({ total }) => total)).toEqual([43, 43, null]);
  expect(order.services[2]).toBe(untouched);
});

// Credit is cut to what is left to pay and the points shrink in proportion: 250 times 10 divided
// by 12.5 is 200. With nothing to pay both become null, not zero.
test.each([
  [20, 12.5, 250],
  [10, 10, 200],
  [0, null, null],
])('with %d to pay, 12.50 of loyalty credit become %p', (total, amount, points) => {
  Object.assign(order, { loyaltyCreditApplyAmount: 12.5, loyaltyCreditApplyPoints: 250 });
  answer({ total });
  expect([order.loyaltyCreditApplyAmount, order.loyaltyCreditApplyPoints]).toEqual([amount, points]);
});
