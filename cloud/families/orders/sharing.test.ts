/*
 * Splits and edits orders through the client APIs against a test cloud, and checks that the parts
 * add up to what the order cost. Two tests follow single orders with fixed amounts through part
 * payment, later edits and new bills. The others draw random tables, divide them with the
 * checkout's split functions and compare the cloud's totals with the cost before the split, or
 * with what each guest was shown. One cloud and one sequence of numbers serve the whole file, so
 * settings and draws carry over from test to test.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderStatesApi } from '@/api/orderStates';
import { OrdersApi } from '@/api/orders';
import { PaymentsApi } from '@/api/payments';
import * as split from '@/features/checkout/OrderSplitView/splitBills';
import { sumOf } from '@/models/amounts';
import { Order } from '@/models/orders/Order';
import { OrderDiscount } from '@/models/orders/OrderDiscount';
import type { OwnerPath } from '../../rest/records';
import { openTestCloud } from '../../testing';

const client = ConnectionManager.getInstance(OrdersApi, OrderStatesApi, PaymentsApi);

let cloud: Awaited<ReturnType<typeof openTestCloud>>;
let elena: number;
let businessId: number;
let owner: OwnerPath;
beforeAll(async () => {
  cloud = await openTestCloud();
  elena = cloud.user.id!;
  businessId = cloud.user.businesses![0].id!;
  owner = `businesses/${businessId}`;
});
afterAll(() => cloud.close());

type Line = [name: string, quantity: number, more?: object];
let count = 0;
/**
 * Items are looked up by name, so a name that the shop does not have throws here. The count runs
 * on through the whole file, which gives each line a reference of its own, and `more` is spread
 * last, so it can replace the other fields.
 */
function order(...lines: Line[]) {
  const products = lines.map(([name, quantity, more]) => {
    const [{ id: itemId }] = cloud.records.list('items', owner, { name });
    return { orderReference: `line ${++count}`, itemId, quantity, ...more };
  });
  return new Order().deserialize({ businessId, type: 'local', behavior: 'sale', products });
}

/**
 * Gives null when the work succeeds, so a request that should have been refused fails its
 * comparison instead of passing unnoticed.
 */
const refused = (work: Promise<unknown>) =>
  work.then(
    () => null,
    failure => failure.reference ?? failure.message,
  );
const pay = (saved: Order, value: number, billId?: number | null) =>
  client.cashPaymentReceived(elena, saved.id, [{ type: 'cash', value }], 0, false, 0, [], billId ?? undefined);
/** The order with other quantities of its lines, and one bottle more. */
const edit = (saved: Order, quantities: number[], ...more: Line[]) => {
  // Quantities go by position in the saved order, and 0 drops the line: [1, 0, 1] removes the
  // second of three.
  const kept = saved.products!.map((line, at) => line.copyWith({ quantity: quantities[at] }));
  const products = [...kept.filter(({ quantity }) => quantity), ...order(...more).products!];
  return client.editOrder(elena, saved.id, saved.copyWith({ products }));
};
const billsOf = async ({ id }: Order) =>
  (await client.retrieveOrderPaymentBills(elena, id)).map(({ total, paid, status }) => [total, paid, status]);

describe('a late bottle', () => {
  it('joins an order of which a part is paid, and the others share the rest by what they had', async () => {
    const saved = await client.createOrder(elena, order(['Lobster Roll', 1], ['Tomato Soup', 1]), 'in-progress');
    // No bill is named, so the payment goes to the order as a whole.
    const half = await pay(saved, 25.92);
    const more = await edit(half, [1, 1], ['Lemonade', 2]);
    expect(more).toMatchObject({ total: 43.68, paid: 25.92, paymentStatus: 'partial' });
    // Somebody looked at the order before it was paid.
    expect(await refused(edit(saved, [1, 1]))).toBe('order/changed_meanwhile');
    // Without the roll the lines would come to 8.58 + 9.18 = 17.76, less than the 25.92 already
    // paid.
    expect(await refused(edit(more, [0, 1, 1]))).toBe('order/lines_paid');

    const [roll, soup, lemonades] = more.products!;
    const share = (...payers: Order['products'][]) =>
      client.splitOrderPayment(elena, {
        orderId: saved.id!,
        bills: payers.map(products => ({ products: products!, services: [] })),
      });
    // These bills would come to 8.58 and 35.10, and neither matches the payment of 25.92. With the
    // roll alone on a bill, the payment covers that bill exactly.
    expect(await refused(share([soup], [roll, lemonades]))).toBe('order/split_paid');
    await share([roll], [soup], [lemonades]);
    expect(await billsOf(saved)).toEqual([
      [25.92, 25.92, 'paid'],
      [8.58, 0, 'pending'],
      [9.18, 0, 'pending'],
    ]);
  });

  it('is a bill of its own where everybody pays hers', async () => {
    const saved = await client.createOrder(elena, order(['Lobster Roll', 1], ['Tomato Soup', 1]), 'in-progress');
    const [roll, soup] = saved.products!;
    const { bills } = await client.splitOrderPayment(elena, {
      orderId: saved.id!,
      bills: [roll, soup].map(line => ({ products: [line], services: [] })),
    });
    const half = await pay(saved, bills[0].total!, bills[0].id);
    // The order has bills by now, so the lemonade becomes a third one of 4.59 and leaves the other
    // two as they were.
    let more = await edit(half, [1, 1], ['Lemonade', 1]);
    expect(more).toMatchObject({ total: 39.09, paid: 25.92 });
    expect(await billsOf(saved)).toEqual([
      [25.92, 25.92, 'paid'],
      [8.58, 0, 'pending'],
      [4.59, 0, 'pending'],
    ]);
    // The discount falls only on what is unpaid: the two open bills go from 13.17 to 11.01
    // together, 1.40 less for the soup and 0.76 less for the lemonade, roughly in proportion to
    // their size.
    const discounted = {
      relatedDiscounts: [new OrderDiscount().deserialize({ discount: { name: 'Sorry', value: 2 } })],
    };
    await client.editOrderAtCheckout(elena, saved.id, more.copyWith(discounted), null);
    expect(await billsOf(saved)).toEqual([
      [25.92, 25.92, 'paid'],
      [7.18, 0, 'pending'],
      [3.83, 0, 'pending'],
    ]);
    // The reply replaces `more` because the edits below go through editOrder, which refuses a copy
    // older than the order.
    more = await client.editOrderAtCheckout(elena, saved.id, more.copyWith({ relatedDiscounts: [] }), null);
    // What she has paid for stays; what nobody has paid can go, and those who are left share anew.
    expect(await refused(edit(more, [0, 1, 1]))).toBe('order/lines_paid');
    const less = await edit(more, [1, 0, 1]);
    expect(await billsOf(saved)).toEqual([
      [25.92, 25.92, 'paid'],
      [4.59, 0, 'pending'],
    ]);
    // The lemonade's price of 4.25 is shared as 2.13 and 2.12. Only the unpaid line is sent, the
    // paid bill stays first, and the two new totals still add up to 4.59.
    const [, lemonade] = less.products!;
    const shares = [2.13, 2.12].map(price => ({ products: [{ ...lemonade, price }], services: [] }));
    await client.splitOrderPayment(elena, { orderId: saved.id!, bills: shares });
    expect((await billsOf(saved)).map(([total]) => total)).toEqual([25.92, 2.29, 2.3]);
  });
});

/** The same numbers in every run. */
let seed = 11;
/**
 * Each call moves the shared seed on, so one more call anywhere changes the draws after it. The
 * first call makes the seed 11 * 48,271 = 530,981, and below(4) is then 1. Products stay far under
 * 2^53, so the remainder is exact.
 */
const below = (limit: number) => {
  seed = (seed * 48_271) % 2_147_483_647;
  return seed % limit;
};

const MENU = ['Latte', 'Lobster Roll', 'Tomato Soup', 'Lemonade', 'Butter Croissant'];
const extraShot = { modifiersDetails: [{ name: 'Extra shot', price: 0.75, quantity: 1 }] };
/**
 * Half of the lines have a whole quantity from 1 to 3, the others a weight from 0.05 to 3.049;
 * about one in three has the extra shot.
 */
const anyLine = (): Line => [
  MENU[below(MENU.length)],
  below(2) ? 1 + below(3) : (50 + below(3_000)) / 1_000,
  below(3) ? {} : extraShot,
];

/** As people do at a table: all alike, one dish in parts, or each her own. */
function share(order: Order, rate: number) {
  // One draw in three divides everything equally among two to four people. Otherwise one row is
  // cut into two to four parts and some rows move to a second bill.
  const whole = [{ items: split.buildDefragmentedRows(order) }];
  if (!below(3)) return split.splitBillByCustomers(whole, 0, 2 + below(3), rate);
  const { items } = whole[0];
  const bills = split.splitItemInBill(whole, 0, items[below(items.length)].id, 2 + below(3), rate);
  const [, ...others] = bills[0].items;
  // The first row stays behind and the second moves whatever is drawn, so neither bill ends up
  // empty.
  return split.moveToNewBill(bills, 0, new Set(others.filter((_, at) => !at || below(2)).map(({ id }) => id)))!;
}

describe.each([
  ['the same price for all', 0],
  ['4 % more by card', 0.04],
])('with %s', (_, rate) => {
  beforeAll(() => {
    cloud.records.update(cloud.records.list('entity-options', owner)[0], { cashDiscount: rate > 0 });
    cloud.records.insert('cash-discount-settings', owner, { rate });
  });

  it('whatever a table shares costs what it did, as bills and as orders', async () => {
    // Mismatches are collected with their lines, so a failure shows each table that went wrong and
    // what was on it.
    const wrong: unknown[] = [];
    for (let table = 0; table < 25; table++) {
      const lines = Array.from({ length: 1 + below(4) }, anyLine);
      const saved = await client.createOrder(elena, order(...lines), 'in-progress');
      const cost = [saved.subtotal, saved.total, saved.cashTotal];
      const check = (parts: Pick<Order, 'subtotal' | 'total' | 'cashTotal'>[]) => {
        const sums = (['subtotal', 'total', 'cashTotal'] as const).map(field => sumOf(parts, part => part[field]));
        if (sums.join() !== cost.join()) wrong.push([lines, cost, sums]);
      };
      const { bills } = await client.splitOrderPayment(
        elena,
        split.getSplitOrderPayload(saved, share(saved, rate), rate)!,
      );
      check(bills);
      // The bills go first, so that the same order can be divided again, this time into orders and
      // with a new draw at rate 0.
      await client.deleteOrderPaymentBills(elena, saved.id);
      const { originalOrder, newOrders } = await client.splitOrder(
        elena,
        split.getSplitOrderPayload(saved, share(saved, 0), 0)!,
      );
      // The original order keeps a part of the lines, so it counts as one of the parts.
      check([originalOrder, ...newOrders]);
    }
    expect(wrong).toEqual([]);
  });
});

test('where prices have their taxes in them, each pays what she has seen, though some dishes are shared and others are not', async () => {
  // The 4 % run leaves cashDiscount switched on in the same cloud, so it has to be switched off
  // here.
  cloud.records.update(cloud.records.list('entity-options', owner)[0], { cashDiscount: false, taxSaleIncluded: true });
  for (const [at, name] of MENU.entries())
    cloud.records.update(cloud.records.list('items', owner, { name })[0], { price: 8.74 + at * 1.37 });
  const wrong: unknown[] = [];
  for (let table = 0; table < 20; table++) {
    const lines = MENU.slice(below(4)).map((name): Line => [name, 1 + below(3)]);
    const saved = await client.createOrder(elena, order(...lines), 'in-progress');
    const guests: split.SplitBill[] = [{ items: [] }, { items: [] }, { items: [] }];
    for (const row of split.buildDefragmentedRows(saved)) {
      // A row goes whole to one of three guests, or in three parts with one for each.
      if (below(2)) guests[below(3)].items.push(row);
      else {
        const [{ items }] = split.splitItemInBill([{ items: [row] }], 0, row.id, 3, 0);
        for (const [at, guest] of guests.entries()) guest.items.push(items[at]);
      }
    }
    const bills = split.compactBills(guests);
    const payload = split.getSplitOrderPayload(saved, bills, 0);
    // Some draws give no payload to send, and such a table is skipped.
    if (!payload) continue;
    const amounts = split.amountsOfRows(saved, bills);
    const seen = bills.map(({ items }) => sumOf(items, ({ id }) => amounts.get(id)));
    // Compared by position: the first bill, or the original order, has to match the first guest,
    // and so on.
    const asked = (parts: { total: number | null }[]) => {
      const totals = parts.map(({ total }) => total);
      if (totals.join() !== seen.join()) wrong.push([lines, seen, totals]);
    };
    asked((await client.splitOrderPayment(elena, payload)).bills);
    await client.deleteOrderPaymentBills(elena, saved.id);
    const { originalOrder, newOrders } = await client.splitOrder(elena, payload);
    asked([originalOrder, ...newOrders]);
  }
  expect(wrong).toEqual([]);
});
