/*
 * Checks that a modifier price of 0 survives storing, while clearing the last price gives null and
 * an item price of 0 is stored as none.
 */
import { NO_PRICES, storedPrices, withModifierPrice } from './menuPrices';

it('keeps free choices, and nothing at all where the menu follows the catalog', () => {
  const free = withModifierPrice(NO_PRICES, 1, 7, 0);
  expect(storedPrices(free)?.groups).toEqual([
    { itemModifierGroupId: 1, modifiers: [{ itemModifierId: 7, priceOverride: 0 }] },
  ]);
  expect(storedPrices(withModifierPrice(free, 1, 7, null))).toBeNull();
  expect(storedPrices({ ...NO_PRICES, priceOverride: 0, adjustmentFixed: -1.5 })).toMatchObject({
    priceOverride: null,
    adjustmentFixed: -1.5,
  });
});
