/*
 * Pins what items cost on a menu and when a menu is in force. Prices are tried on the bare
 * function first, then on a whole menu, where the catalog for sale and the lookup by item must
 * agree. Times carry no zone, so they are read as local time.
 */
import { CatalogMenu, CatalogMenuItem, resolveCatalogMenuItemPrice } from './CatalogMenu';

const normalize = CatalogMenuItem.normalizeModifierOverrides;

// 12 replaces 10, and 10 % more makes 13.2. An override of 0 is dropped, so 10 stays, and 10 − 15
// stops at 0.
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
  // A field of the present form wins over the earlier pair: 2 stays, 9 is ignored.
  expect(normalize({ adjustmentFixed: 2, adjustmentType: 'fixed', adjustment: 9 })).toMatchObject({
    adjustmentFixed: 2,
  });
  // The first group that lists a modifier decides, even with 0, so the 2 is not reached.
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

const categories = [{ items: [{ itemId: 1 }] }];
const lunch = { scheduled: true, days: 2 + 32, dayStartHour: '12:00', dayEndHour: '15:00' };
/**
 * Runs past midnight: Friday's hours still hold on Saturday at 01:59, while Friday at 01:00
 * belongs to Thursday, which is not in the mask.
 */
const night = { scheduled: true, days: 32, dayStartHour: '22:00', dayEndHour: '02:00' };
// The end hour is excluded, except that 23:59 still counts, and `endedAt` includes its whole day.
// No days and no hours mean no limit.
test.each([
  [lunch, '2027-01-01T12:00', true], // a Friday
  [lunch, '2027-01-01T15:00', false],
  [lunch, '2027-01-02T13:00', false],
  [{ ...lunch, scheduled: false }, '2027-01-01T13:00', false],
  [{ ...lunch, endedAt: '2027-01-01' }, '2027-01-01T14:59', true],
  [{ ...lunch, endedAt: '2027-01-01' }, '2027-01-04T13:00', false],
  [{ ...lunch, startedAt: '2027-01-04' }, '2027-01-01T13:00', false],
  [{ ...lunch, dayEndHour: '23:59' }, '2027-01-01T23:59', true],
  [night, '2027-01-02T01:59', true],
  [night, '2027-01-01T01:00', false],
  [{ scheduled: true, days: 0, dayStartHour: '', dayEndHour: '' }, '2027-01-03T04:00', true],
  [{ ...lunch, categories: [{ items: [] }] }, '2027-01-01T12:00', false],
])('%p is sold from at %s: %p', (fields, now, expected) => {
  expect(new CatalogMenu().deserialize({ categories, ...fields }).isInForce(new Date(now))).toBe(expected);
});

it('shows an item in two categories at the one price that an order is charged', () => {
  const entry = (priceOverride: number) => ({
    itemId: 7,
    item: { id: 7, price: 4 },
    modifierOverrides: { priceOverride },
  });
  const categories = [
    { id: 1, priority: 0, items: [entry(3)] },
    { id: 2, priority: 1, items: [entry(2.5)] },
  ];
  const menu = new CatalogMenu().deserialize({ categories });
  // The first category's 3 holds for both copies; priced one by one, the second would cost 2.5.
  expect(menu.buildSaleCatalog().items.map(({ price }) => price)).toEqual([3, 3]);
  expect(menu.findMenuItemByItemId(7)?.getEffectivePrice()).toBe(3);
});
