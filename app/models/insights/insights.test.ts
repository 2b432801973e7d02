/*
 * Checks the fallbacks used when figures arrive incomplete: day totals, the lists of counts, and
 * amounts that are absent or sent as text.
 */
import { normalizeDocumentSummary, normalizeInventorySummary } from './OperationsInsights';
import { OrderItemDailySummary } from './OrderItemDailySummary';

test('a day counts what was sold, unless the server did', () => {
  // One item without a quantity and one category without items, to show that neither disturbs the
  // sum.
  const categories = [{ items: [{ quantity: 2 }, { quantity: 3 }] }, { name: 'Drinks', items: [{ itemId: 4 }] }, {}];
  const read = (dailySummaries?: unknown) => new OrderItemDailySummary().deserialize({ dailySummaries }).dailySummaries;
  const days = read([
    { date: '2026-03-01', categories },
    { total: 0, categories },
  ]);
  // The first day adds 2 and 3 to 5; the second keeps the 0 it was sent, although the same items
  // were sold, and its absent date becomes ''.
  expect(days.map(({ date, total }) => [date, total])).toEqual([
    ['2026-03-01', 5],
    ['', 0],
  ]);
  expect([read(), read('none')]).toEqual([[], []]);
});

test('documents are counted by category where they have one, else by status', () => {
  const statusCounts = [{ status: 'open', count: 1 }];
  const categoryCounts = [{ type: 'rent', count: 1 }];
  expect(normalizeDocumentSummary({ total: '7', categoryCounts: [], statusCounts })).toEqual({
    ...{ total: 7, paid: 0, openBalance: 0 },
    categoryCounts: statusCounts,
    statusCounts,
  });
  // The fallback works the other way too: absent statuses take the categories.
  expect(normalizeDocumentSummary({ categoryCounts })).toMatchObject({ categoryCounts, statusCounts: categoryCounts });
  expect(normalizeDocumentSummary({})).toMatchObject({ categoryCounts: [], statusCounts: [] });
  expect(normalizeInventorySummary({ unitsIn: '4' })).toMatchObject({ unitsIn: 4, unitsOut: 0, typeCounts: [] });
  expect([normalizeDocumentSummary(null), normalizeInventorySummary(null)]).toEqual([null, null]);
});
