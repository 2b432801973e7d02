import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderStatesApi } from '@/api/orderStates';
import { OrdersApi } from '@/api/orders';
import { PaymentsApi } from '@/api/payments';
import * as split from '@/features/checkout/OrderSplitView/splitBills';
import { sumOf } from '@/models/amounts';
import { Order } from '@/models/orders/Order';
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
function order(...lines: Line[]) {
  const products = lines.map(([name, quantity, more]) => {
    const [{ id: itemId }] = cloud.records.list('items', owner, { name });
    return { orderReference: `line ${++count}`, itemId, quantity, ...more };
  });
  return new Order().deserialize({ businessId, type: 'local', behavior: 'sale', products });
}

/** The same numbers in every run. */
let seed = 11;
const below = (limit: number) => {
  seed = (seed * 48_271) % 2_147_483_647;
  return seed % limit;
};

const MENU = ['Latte', 'Lobster Roll', 'Tomato Soup', 'Lemonade', 'Butter Croissant'];
const extraShot = { modifiersDetails: [{ name: 'Extra shot', price: 0.75, quantity: 1 }] };
const anyLine = (): Line => [
  MENU[below(MENU.length)],
  below(2) ? 1 + below(3) : (50 + below(3_000)) / 1_000,
  below(3) ? {} : extraShot,
];

/** As people do at a table: all alike, one dish in parts, or each her own. */
function share(order: Order, rate: number) {
  const whole = [{ items: split.buildDefragmentedRows(order) }];
  if (!below(3)) return split.splitBillByCustomers(whole, 0, 2 + below(3), rate);
  const { items } = whole[0];
  const bills = split.splitItemInBill(whole, 0, items[below(items.length)].id, 2 + below(3), rate);
  const [, ...others] = bills[0].items;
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
      await client.deleteOrderPaymentBills(elena, saved.id);
      const { originalOrder, newOrders } = await client.splitOrder(
        elena,
        split.getSplitOrderPayload(saved, share(saved, 0), 0)!,
      );
      check([originalOrder, ...newOrders]);
    }
    expect(wrong).toEqual([]);
  });
});
