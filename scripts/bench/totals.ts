/*
 * Starts a cloud that keeps its data in memory, builds a draft order of 100 lines from its stored
 * items and times two ways to the totals: adding up a sale that has already been read, and the
 * preview that starts from the draft and the stored records. Each figure is the median of 50 runs.
 */
import { totalOrder } from '@/models/orders/saleTotals';
import { previewTotals } from '../../cloud/families/orders/price';
import { readSale } from '../../cloud/families/orders/sale';
import { startCloud } from '../../cloud/startCloud';

const LINES = 100;
const RUNS = 50;

/**
 * For 50 times this is index 25, the upper of the two middle values; the given array is sorted in
 * place.
 */
const median = (times: number[]) => times.sort((one, other) => one - other)[Math.floor(times.length / 2)];
const time = (work: () => unknown) =>
  median(
    Array.from({ length: RUNS }, () => {
      const start = performance.now();
      work();
      return performance.now() - start;
    }),
  );

/** What a cashier waits for after each tap: a long order, with modifiers and a discount on everything. */
export async function bench() {
  const cloud = await startCloud({ host: '127.0.0.1', port: 0, dataDirectory: ':memory:', demoPassword: 'measured' });
  const { records } = cloud;
  const owner = `businesses/${records.list('businesses', 'system')[0].id}` as const;
  const items = records.list('items', owner);
  const [modifier] = records.list('modifiers', owner);
  const record = {
    products: Array.from({ length: LINES }, (_, at) => ({
      orderReference: `line ${at}`,
      itemId: items[at % items.length].id,
      quantity: 1 + (at % 3),
      modifiersDetails: [{ itemModifierId: modifier.id, quantity: 1 }],
    })),
    relatedDiscounts: [{ discount: { name: 'Ten percent', rate: 0.1 } }],
  };
  const draft = { record, saved: null, customerId: null };
  const { sale } = readSale(records, owner, draft);
  const figures = [
    { name: `Total an order of ${LINES} lines`, value: time(() => totalOrder(sale)), unit: 'ms' },
    {
      name: 'The same with its prices from the catalog',
      value: time(() => previewTotals(records, owner, draft)),
      unit: 'ms',
    },
  ];
  // Closed only now, because the second figure is measured with the `records` of this cloud.
  await cloud.close();
  return figures;
}
