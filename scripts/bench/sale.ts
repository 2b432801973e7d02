/*
 * Times three things a till does in memory: adding a line to an open order of 60 lines, merging a
 * set of totals into it, and copying out the items of a catalog of 20,000. Made-up records are
 * turned into items and then into order lines, which fill the order under measurement. Each figure
 * goes through `p95`, which repeats the work 200 times and scales the result to a slow processor.
 * The catalog and the totals are built here rather than fetched.
 */
import { readCatalog } from '@/api/catalogText';
import { OrderInProgress } from '@/features/draft/OrderInProgress';
import { setProducts } from '@/features/draft/orderLines';
import { getOrder } from '@/features/draft/orderMapping';
import { setOrderTotals } from '@/features/draft/orderTotals';
import { Item } from '@/models/catalog/Item';
import { OrderProduct } from '@/models/orders/OrderProduct';
import { readOrderTotals } from '@/models/orders/OrderTotals';

const ITEMS = 20_000;
const LINES = 60;
const RUNS = 200;
/** The slowest tills, against the machine that measures. */
const SLOW = 4;
/** Between a finger and the picture it causes there is more to do than this. */
const A_MOMENT = 5;

/** What 95 of 100 runs stay below. */
async function p95(run: () => unknown) {
  const times: number[] = [];
  for (let count = 0; count < RUNS; count++) {
    const start = performance.now();
    await run();
    times.push(performance.now() - start);
  }
  // With 200 runs this picks index 190, the 191st shortest time, so nine runs may be slower; a
  // measured 1 ms is reported as 4 ms.
  return times.sort((one, other) => one - other)[Math.floor(RUNS * 0.95)] * SLOW;
}

const extras = { id: 5, name: 'Extras', maxQuantity: 3, popUpAutomatically: false, requiredQuantity: 0 };
const itemRecord = (id: number, type: string) => ({
  id,
  type,
  name: `Café number ${id}`,
  description: 'Made to order, ready in ten minutes',
  itemCategoryId: 1 + (id % 40),
  sku: `SKU-${id}`,
  barcode: `84${id}`,
  price: 12.5,
  duration: 30,
  currency: 'usd',
  itemModifierAssignations: type === 'service' ? [] : [{ itemModifierGroupId: 5, itemModifierGroup: extras }],
  itemTaxes: [{ taxId: 2, taxSetting: { id: 2, name: 'Tax', type: 'item', rate: 0.18 } }],
  itemTagAssignations: [{ tagId: 9, tag: { id: 9, name: 'Kitchen', type: 'items' } }],
});

/**
 * Goods come with one chosen modifier from group 5, the group their record assigns; services have
 * neither the group nor a choice.
 */
const line = (id: number, type: string) =>
  Object.assign(new OrderProduct().loadFromItem(new Item().deserialize(itemRecord(id, type))), {
    modifiersDetails:
      type === 'service' ? null : [{ itemModifierGroupId: 5, itemModifierId: 51, price: 1.5, quantity: 1 }],
  });

/** An order of goods and appointments, as the cart hands it over at each tap: every line a copy. */
function openCart() {
  const order = Object.assign(new OrderInProgress(), { isOpen: true });
  // Even positions become services and odd ones goods, so 60 lines give 30 of each;
  // `measureAdding` counts on that split.
  const cart = Array.from({ length: LINES }, (_, at) => line(at + 1, at % 2 ? 'product' : 'service'));
  setProducts(order, 'assigned', null, cart);
  return { order, cart };
}

async function measureAdding() {
  const { order, cart } = openCart();
  const added = line(LINES + 1, 'product');
  return p95(() => {
    // Starts from the same 60 lines in each run, so the order stays at 61 lines instead of growing
    // with the runs.
    const next = [...cart, added].map(one => one.copyWith());
    next[LINES].orderReference = null;
    setProducts(order, 'assigned', null, next);
    // 30 goods and the added one make 31; the services are not among `products`.
    if (getOrder(order)!.products!.length !== LINES / 2 + 1) throw new Error('The line was not added');
  });
}

async function measureTotals() {
  const { order } = openCart();
  const totals = { subtotal: 12.5, tax: 1, discount: 0, tip: 0, total: 13.5 };
  const answer = {
    ...totals,
    servicesTotals: order.services.map(({ reference, serviceItems }) => ({
      reference,
      totals,
      serviceItems: serviceItems!.map(({ itemId, price }) => ({ itemId, price })),
    })),
  };
  return p95(() => {
    setOrderTotals(order, readOrderTotals(answer));
    if (getOrder(order)!.services![0].total !== 13.5) throw new Error('The totals were not merged');
  });
}

/** What the cashier does with the order and the catalog at hand, before any server answers. */
export async function bench() {
  const categories = Array.from({ length: 40 }, (_, at) => ({
    id: at + 1,
    name: `Shelf ${at + 1}`,
    items: [] as object[],
  }));
  // Index and category agree: item 85 goes to index 5, the shelf with id 6, and its record says 1
  // + 85 % 40 = 6.
  for (let id = 1; id <= ITEMS; id++) categories[id % 40].items.push(itemRecord(id, 'product'));
  const catalog = await readCatalog(JSON.stringify({ categories }));
  const figure = (name: string, value: number, limit?: number) => ({
    name: `${name} (slowed 4×)`,
    value,
    unit: 'ms',
    limit,
  });
  return [
    figure(`Add a line to an order of ${LINES}`, await measureAdding(), A_MOMENT),
    figure('Merge its totals', await measureTotals(), A_MOMENT),
    figure(`Hand out a kept catalog of ${ITEMS} items`, await p95(() => [...catalog.items]), A_MOMENT),
  ];
}
