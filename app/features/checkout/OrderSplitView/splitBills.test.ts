/*
 * Checks how an order is divided into bills and what each bill comes to, mostly on one small order
 * worth 38.50. The helpers start from a single bill with all rows, move rows by their ids, and
 * reduce the bills to row counts and parents or to the totals sent to the server. The last two
 * tests look at single lines and their prices for card and cash.
 */
import { sumOf } from '@/models/amounts';
import { Order } from '@/models/orders/Order';
import { OrderPaymentBill } from '@/models/orders/OrderPaymentBill';
import { OrderProduct } from '@/models/orders/OrderProduct';
import * as split from './splitBills';
import { cloneOrderProductWithPrice, getCorrectedProductCustomPriceAndQuantity } from './splitPricing';

const order = new Order().deserialize({
  id: 7,
  products: [
    { id: 1, name: 'Lunch for the table', price: 10, quantity: 1 },
    { id: 2, name: 'Lemonade', price: 4.25, quantity: 2 },
    { id: 3, name: 'Coffee beans', price: 8, quantity: 2.5 },
  ],
});
/**
 * Row ids come from the positions of line and unit, so they are the same at each call: p-2-1 is
 * the second unit of the coffee.
 */
const begin = () => [{ items: split.buildDefragmentedRows(order) }];
const outline = (bills: split.SplitBill[]) => bills.map(({ items, parentIndex }) => [items.length, parentIndex]);
/**
 * The result is null only when the first bill would be left empty, so callers have to leave a row
 * there.
 */
const take = (bills: split.SplitBill[], at: number, ...ids: string[]) => split.moveToNewBill(bills, at, new Set(ids))!;

/** What the server is told that each payer takes. */
const told = (bills: split.SplitBill[], rate = 0) =>
  split
    .getSplitOrderPayload(order, bills, rate)!
    .bills.map(({ products }) => sumOf(products as OrderProduct[], line => line.price! * line.quantity!));

test('whatever is divided, the parts make up the whole', () => {
  // One lunch, two lemonades and three units of coffee, the last of which is half a one.
  expect(begin()[0].items).toHaveLength(6);
  const shared = split.splitBillByCustomers(begin(), 0, 3, 0);
  expect(outline(shared)).toEqual([
    [6, undefined],
    [6, undefined],
    [6, undefined],
  ]);
  // Cut parts come to 12.80 for each payer. The ten hundredths left over go round from the last
  // payer backwards, across all units, which makes 3, 3 and 4 of them.
  expect(told(shared)).toEqual([12.83, 12.83, 12.84]);
  expect(sumOf([...split.amountsOfRows(order, shared).values()], amount => amount)).toBe(38.5);

  const lunch = split.splitItemInBill(begin(), 0, 'p-0-0', 3, 0);
  const parts = lunch[0].items.slice(-3).map(({ id }) => id);
  expect(parts.map(id => split.amountsOfRows(order, lunch).get(id))).toEqual([3.33, 3.33, 3.34]);
  expect(told(take(lunch, 0, parts[2]))).toEqual([35.16, 3.34]);
});

test('two lattes with one extra shot cost what they do together', () => {
  const modifiersDetails = [{ name: 'Extra shot', price: 0.75, quantity: 1 }];
  const lattes = new Order().deserialize({ id: 8, products: [{ id: 1, price: 5.75, quantity: 2, modifiersDetails }] });
  const bills = [{ items: split.buildDefragmentedRows(lattes) }];
  // Together they cost 10.75 and not 11.50: the price of 5.75 includes the shot, which is charged
  // once. Half of that is 5.375, so one row gets the odd hundredth.
  expect([...split.amountsOfRows(lattes, bills).values()]).toEqual([5.38, 5.37]);
});

test('what others can still share is what is on no bill that was begun', () => {
  const bill = (...products: object[]) => new OrderPaymentBill().deserialize({ products });
  const lines = (...bills: OrderPaymentBill[]) =>
    split.withoutBills(order, bills).products!.map(line => [line.id, line.quantity, line.price]);
  // Rows at the price of the line count as units, so the quantity goes down and the price stays.
  expect(lines(bill({ id: 2, price: 4.25, quantity: 1 }, { id: 3, price: 8, quantity: 0.5 }))).toEqual([
    [1, 1, 10],
    [2, 1, 4.25],
    [3, 2, 8],
  ]);
  // Two of three who shared the lunch have paid.
  const third = { id: 1, price: 3.33, quantity: 1 };
  // A price other than that of the line marks a part, so money is subtracted instead: 10 less
  // twice 3.33 leaves 3.34. The lemonade is gone because both units are taken.
  expect(lines(bill(third), bill(third, { id: 2, price: 4.25, quantity: 2 }))).toEqual([
    [1, 1, 3.34],
    [3, 2.5, 8],
  ]);
});

test('a bill knows the one it was taken from, whichever come and go', () => {
  const two = take(begin(), 0, 'p-2-0', 'p-2-1');
  const three = take(two, 1, 'p-2-1');
  const four = take(three, 0, 'p-0-0');
  // The newest bill goes in right after the first, so the parent of the last one moves from 1 to
  // 2.
  expect(outline(four)).toEqual([
    [3, undefined],
    [1, 0],
    [1, 0],
    [1, 2],
  ]);
  // The rows go back to bill 0, which also becomes the parent of the bill taken from the deleted
  // one.
  expect(outline(split.deleteBill(four, 2))).toEqual([
    [4, undefined],
    [1, 0],
    [1, 0],
  ]);
  // Giving up its only row empties the last bill, which then disappears.
  expect(outline(split.removeItemFromBill(four, 3, 'p-2-1'))).toEqual([
    [3, undefined],
    [1, 0],
    [2, 0],
  ]);
  expect(split.deleteBill(four, 0)).toEqual(four);
  expect(split.moveToNewBill(begin(), 0, new Set(begin()[0].items.map(({ id }) => id)))).toBeNull();
});

test.each([
  ['a price that gives its total', { price: 10.4, customPrice: 9.99, quantity: 1 }, 10, 1],
  ['a quantity that does, where no price can', { price: 0.51, customPrice: 0.4, quantity: 2 }, 0.49, 2.04],
  ['what it has, where nothing does', { price: 2.5, customPrice: 2.4, quantity: 1 }, 2.4, 1],
])('a line that costs 4 % more by card is sent with %s', (_, fields, customPrice, quantity) => {
  const line = new OrderProduct().deserialize({ customPricing: true, ...fields });
  expect(getCorrectedProductCustomPriceAndQuantity(line, 0.04)).toEqual({ customPrice, quantity });
});

test('the parts of a line have the price for cash, and a price that was typed goes before it', () => {
  const line = new OrderProduct().deserialize({ price: 10, quantity: 3 });
  // 3.33 by card is 3.20 in cash, as 3.33 / 1.04 is cut to that; below, a third of the typed 9 is
  // used instead.
  expect(cloneOrderProductWithPrice(line, 3, 0.04)).toMatchObject({ price: 3.33, customPrice: 3.2, quantity: 1 });
  const typed = line.copyWith({ customPricing: true, customPrice: 9 });
  expect(cloneOrderProductWithPrice(typed, 3, 0.04)).toMatchObject({ price: 3.33, customPrice: 3 });
});
