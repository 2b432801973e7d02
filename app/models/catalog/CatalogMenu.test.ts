import { CatalogMenuItem, resolveCatalogMenuItemPrice } from './CatalogMenu';

const normalize = CatalogMenuItem.normalizeModifierOverrides;

test.each([
  [10, null, 10],
  [10, { priceOverride: 12, adjustmentRate: 10 }, 13.2],
  [10, { priceOverride: 0 }, 10],
  [10, { adjustmentFixed: -15 }, 0],
  [null, {}, null],
  [null, { priceOverride: 8 }, 8],
  [1.005, null, 1.01],
])('%p with %p costs %p', (price, prices, expected) => {
  expect(resolveCatalogMenuItemPrice(price, normalize(prices))).toBe(expected);
});

test('menus of earlier versions keep their prices', () => {
  expect(normalize({ adjustmentType: 'rate', adjustment: 5 })).toMatchObject({
    adjustmentRate: 5,
    adjustmentFixed: null,
  });
  expect(normalize({ adjustmentFixed: 2, adjustmentType: 'fixed', adjustment: 9 })).toMatchObject({
    adjustmentFixed: 2,
  });
  const groups = [
    { modifiers: [{ itemModifierId: 1, priceOverride: 0 }] },
    { modifiers: [{ itemModifierId: 1, priceOverride: 2 }] },
    {},
  ];
  for (const modifierOverrides of [groups, { modifierGroups: groups }]) {
    const entry = new CatalogMenuItem().deserialize({ modifierOverrides });
    expect([entry.getModifierPriceOverride(1), entry.getModifierPriceOverride(2)]).toEqual([0, null]);
  }
});
