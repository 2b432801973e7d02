/*
 * Checks how an Item is read from loose data, survives a trip through text, and changes its terms
 * and price. Items are made with `build`, which uses deserialize, so the cleaning done on reading
 * is tested along the way. They are built afresh for each case because some methods, such as
 * adjustPriceForCashDiscount, change the item they are called on.
 */
import { Discount } from '../prices/Discount';
import { TaxSetting } from '../prices/TaxSetting';
import { Allergen } from './Allergen';
import { Item, type ItemSerialized } from './Item';
import { ItemAssignation } from './ItemAssignation';
import { Tag } from './Tag';

const build = (json: object) => new Item().deserialize(json);
const createdAt = '2026-03-02T09:30:00.000Z';

test('an item travels through its text with every nested record, date and unknown key', () => {
  const item = build({
    id: 4,
    name: 'Wash and wax',
    price: 25.5,
    newServerFlag: { level: 2 },
    createdAt,
    coupon: { id: 3, discount: { id: 8, startedAt: '2026-03-02', details: [{ id: 1, item: { id: 9 } }] } },
    itemTaxes: [{ id: 1, createdAt, taxSetting: { id: 2, rate: 0.18 } }],
    itemTagAssignations: [{ id: 1, tag: { id: 5, command: '4' } }],
    itemModifierAssignations: [
      { id: 1, itemModifierGroup: { id: 6, modifiers: [{ id: 7, itemBundles: [{ id: 1 }] }] } },
    ],
    inventoryLots: [{ id: 1, expirationDate: '2026-03-02' }],
  });
  // The annotation is a check as well: the twin has to fit the ItemSerialized type.
  const twin: ItemSerialized = item.getSerialized();
  const copy = twin.deserialize();

  expect(copy).toEqual(item);
  // Keys that Item does not declare survive the trip and are read through `undeclared`.
  expect(copy.undeclared('newServerFlag')).toEqual({ level: 2 });
  // Still the text that was sent, not a Date.
  expect(copy.createdAt).toBe(createdAt);
  // toEqual does not compare classes, so plain objects would have passed above; these lines prove
  // that nested records are rebuilt as instances.
  expect(copy.coupon?.discount).toBeInstanceOf(Discount);
  // A day without a time becomes local midnight, whereas new Date('2026-03-02') would be midnight
  // in UTC. Months count from 0, so 2 is March.
  expect(copy.coupon?.discount?.startedAt).toEqual(new Date(2026, 2, 2));
  expect(copy.coupon?.discount?.details?.[0].item).toBeInstanceOf(Item);
  expect(copy.itemTaxes?.[0].taxSetting).toBeInstanceOf(TaxSetting);
  expect(copy.itemTagAssignations?.[0].tag).toBeInstanceOf(Tag);
  expect(copy.inventoryLots?.[0].expirationDate).toEqual(new Date(2026, 2, 2));
  // Parsed before comparing, so that the order of keys does not matter.
  expect(JSON.parse(JSON.stringify(copy))).toEqual(JSON.parse(twin.payload));
});

test.each([
  ['4.20', 4.2],
  ['unknown', null],
  [0, 0],
  [null, null],
])('a cost sent as %p is read as %p', (cost, expected) => {
  // Unreadable text becomes null rather than 0, because 0 is a cost in its own right.
  expect(build({ cost, baseEquivalent: cost })).toMatchObject({ cost: expected, baseEquivalent: expected });
});

test('a cost breakdown may come as text', () => {
  expect(build({ costCalculation: '{"totalCost":3}' }).costCalculation).toEqual({ totalCost: 3 });
  // Text that is cut off gives null instead of throwing.
  expect(build({ costCalculation: '{"totalCost"' }).costCalculation).toBeNull();
  expect(build({ costCalculation: { totalCost: 3 } }).costCalculation).toEqual({ totalCost: 3 });
});

test('allergens and flags are clean whatever the server leaves out', () => {
  expect(build({})).toMatchObject({ allergens: [], snapEligible: false, supportUnreferencedRefund: false });
  expect(build({ allergens: '["fish","gluten"]', snapEligible: 1 })).toMatchObject({
    allergens: [Allergen.GLUTEN, Allergen.FISH],
    snapEligible: true,
  });
});

describe('terms of a professional', () => {
  // `changes` is spread last, so a row can override any of the defaults, such as
  // `allowedCustomization`.
  const item = (own: object, changes: object = {}) =>
    build({
      price: 10,
      duration: 30,
      lastMinuteBuffer: 30,
      allowedCustomization: true,
      itemAssignations: [own],
      ...changes,
    });

  // The own buffer counts only with a user chosen and customisation allowed. 0 is a set value and
  // beats the item's 30, null falls back to 30, and −5 is raised to 0.
  test.each([
    ['the own buffer', item({ userId: 3, lastMinuteBuffer: 45 }), 3, 45],
    ['an own buffer of 0', item({ userId: 3, lastMinuteBuffer: 0 }), 3, 0],
    ['no own buffer', item({ userId: 3, lastMinuteBuffer: null }), 3, 30],
    ['nobody chosen', item({ userId: 3, lastMinuteBuffer: 45 }), null, 30],
    ['customisation off', item({ userId: 3, lastMinuteBuffer: 45 }, { allowedCustomization: false }), 3, 30],
    ['a negative buffer', item({}, { lastMinuteBuffer: -5 }), null, 0],
  ])('notice with %s', (_, subject, userId, minutes) => {
    expect(subject.getEffectiveLastMinuteBuffer(userId)).toBe(minutes);
  });

  test('replace those of the item, except a buffer that is not set', () => {
    const own = { userId: 3, price: 14, duration: null, lastMinuteBuffer: null, allowedServiceTypeOnSite: true };
    // The two nulls differ: the duration of 30 is replaced by null, while the buffer keeps the
    // item's 30.
    expect(item(own).loadAssignation(3)).toMatchObject({
      price: 14,
      duration: null,
      lastMinuteBuffer: 30,
      allowedServiceTypeOnSite: true,
    });
    // Nobody has id 4 here, so the item's own terms stand.
    expect(item(own).loadAssignation(4)).toMatchObject({ price: 10, duration: 30 });
  });

  test('are replaced by id, also on an item that has none', () => {
    const subject = build({ itemAssignations: null });
    for (const [id, price] of [
      [1, 10],
      [2, 20],
      [1, 11],
    ]) {
      subject.addorUpdateItemAssignation(new ItemAssignation().deserialize({ id, price }));
    }
    // The third call repeats id 1 and replaces that entry where it stands: two entries remain, in
    // the same order, the first now at 11.
    expect(subject.itemAssignations?.map(({ id, price }) => [id, price])).toEqual([
      [1, 11],
      [2, 20],
    ]);
  });
});

// 2.99 × 1.04 is 3.1096 and the row expects 3.1, so rounding that to the nearest cent would fail.
// A missing or zero rate, or a discount already included, leaves the price alone.
test.each([
  [2.99, 0.04, false, 3.1],
  ['2.99', 0.04, false, 3.1],
  [2.99, 0.04, true, 2.99],
  [2.99, 0, false, 2.99],
  [2.99, null, false, 2.99],
  [0, 0.04, false, 0],
  [null, 0.04, false, null],
])('price %p with a cash discount of %p (included: %p) is %p by card', (price, rate, included, expected) => {
  const item = build({ price });
  // Works on the item in place. `as never` lets a bare rate stand where the full type is expected.
  item.adjustPriceForCashDiscount({ rate } as never, included);
  expect(item.price).toBe(expected);
});
