/*
 * Checks how unsaved corrections are spread over shelves, turned into a count and settled after
 * saving. The ledgers have no host, so nothing is requested and load supplies the stock directly.
 */
import { Warehouse } from '@/models/inventory/Warehouse';
import { countOf, EVERYWHERE, StockLedger } from './StockLedger';

/**
 * Shelf 12 has the higher priority and is therefore emptied before shelf 11.
 */
const cellar = new Warehouse().deserialize({
  id: 1,
  inventoryBins: [
    { id: 11, priority: 1 },
    { id: 12, priority: 2 },
  ],
});
const on = (inventoryBinId: number | null, quantity: number) => ({
  itemId: 7,
  warehouseId: 1,
  inventoryBinId,
  quantity,
});
const ledgerOf = (...stocks: ReturnType<typeof on>[]) => {
  const ledger = new StockLedger();
  ledger.load([7], stocks);
  return ledger;
};
const linesOf = (ledger: StockLedger, fresh: StockLedger) =>
  countOf(ledger.adjustments, fresh, () => 0).inventoryMovements!.map(one => [one.inventoryBinId, one.balanceQuantity]);

test('a correction is added to what there is by the time it is saved', () => {
  const ledger = ledgerOf(on(12, 7));
  ledger.change(7, cellar, null, 3);
  expect(ledger.quantityOf(7)).toBe(10);
  // Two were sold meanwhile.
  expect(linesOf(ledger, ledgerOf(on(12, 5)))).toEqual([[12, 8]]);
  // Taking the 3 back brings the correction on shelf 12 to zero, and a correction of zero is
  // removed rather than kept.
  ledger.change(7, cellar, null, -3);
  expect(ledger.adjustments).toEqual([]);
});

test('what goes is taken from shelf after shelf, and what lies on none comes last, with the whole warehouse', () => {
  const ledger = ledgerOf(on(11, 2), on(12, 3), on(null, 4));
  // Shelf 12 gives 3, shelf 11 gives 2 and the last 1 comes from what lies on none. The final line
  // counts the whole warehouse: 9 - 6 = 3.
  ledger.change(7, cellar, null, -6);
  expect(ledger.quantityOf(7, EVERYWHERE)).toBe(3);
  expect(linesOf(ledger, ledgerOf(on(11, 2), on(12, 3), on(null, 4)))).toEqual([
    [12, 0],
    [11, 0],
    [null, 3],
  ]);
});

test('what was changed while others were being saved stays', () => {
  const ledger = ledgerOf(on(12, 7));
  ledger.change(7, cellar, null, 1);
  // A snapshot with a delta of 1. The next change stores a new object with 2, so settling takes
  // off 1 and leaves 1.
  const sent = ledger.adjustments;
  ledger.change(7, cellar, null, 1);
  ledger.settle(sent);
  expect(ledger.adjustments).toMatchObject([{ delta: 1 }]);
});
