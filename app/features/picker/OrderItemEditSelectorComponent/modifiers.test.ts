/*
 * Checks the rules for choosing modifiers and pricing them, with small groups built in memory. A
 * table presses ids one after another, the next test covers removal and unfilled groups, and the
 * last one prices the groups of an item. The three groups are shared between the tests, so nothing
 * may change them.
 */
import { CatalogMenu } from '@/models/catalog/CatalogMenu';
import { Item } from '@/models/catalog/Item';
import { ItemModifierGroup } from '@/models/catalog/ItemModifierGroup';
import type { ModifierDetail } from '@/models/orders/OrderLine';
import { addModifier, groupsOf, removeModifier, unfilledGroups, withSalePrices } from './modifiers';

/**
 * Ids follow from the group: group 2 has 20, 21 and 22. Fields given for one modifier come last
 * and win over the defaults.
 */
const group = (id: number, limits: object, ...modifiers: object[]) =>
  new ItemModifierGroup().deserialize({
    id,
    name: `Group ${id}`,
    ...limits,
    modifiers: modifiers.map((one, at) => ({ id: 10 * id + at, name: `Choice ${10 * id + at}`, price: 1, ...one })),
  });
const size = group(1, { requiredQuantity: 1, maxQuantity: 1 }, {}, {}, {});
const extras = group(2, { maxQuantity: 3 }, {}, { maxQuantity: 1 }, {});
/**
 * Without a maxQuantity there is no upper limit.
 */
const sauces = group(3, { requiredQuantity: 2 }, {}, {});

/** Presses modifiers by their ids; a full group is noted as such. */
const press = (...ids: number[]) => {
  let details: ModifierDetail[] = [];
  const full: number[] = [];
  for (const id of ids) {
    const pressed = [size, extras, sauces].find(one => one.modifiers!.some(modifier => modifier.id === id))!;
    const added = addModifier(details, pressed, pressed.modifiers!.find(modifier => modifier.id === id)!);
    if (added) details = added;
    else full.push(id);
  }
  return { details, full, chosen: details.map(({ itemModifierId, quantity }) => [itemModifierId, quantity]) };
};

// In the second row 20, 20 and 22 fill the group of 3, so the next 22 and 20 are refused. In the
// third, 21 meets its own limit of 1, which does not count as full. In the last, 12 takes the
// place of 10.
test.each<[string, number[], number[][], number[]]>([
  ['the same one again', [20, 20], [[20, 2]], []],
  [
    'more than a group holds',
    [20, 20, 22, 22, 20],
    [
      [20, 2],
      [22, 1],
    ],
    [22, 20],
  ],
  ['more than there may be of one', [21, 21], [[21, 1]], []],
  [
    'another where only one can be',
    [10, 20, 12, 12],
    [
      [12, 1],
      [20, 1],
    ],
    [],
  ],
])('choosing %s', (_, pressed, chosen, full) => {
  expect(press(...pressed)).toMatchObject({ chosen, full });
});

it('takes one back, and says which groups still lack something', () => {
  const { details } = press(20, 20, 30);
  const [sauce] = sauces.modifiers!;
  // Size has none of 1 and sauces 1 of 2, while extras require nothing.
  expect(unfilledGroups([size, extras, sauces], details)).toEqual([size, sauces]);
  expect(unfilledGroups([size, extras, sauces], press(11, 30, 31).details)).toEqual([]);
  expect(removeModifier(details, extras.modifiers![0])).toMatchObject([{ quantity: 1 }, { itemModifierId: 30 }]);
  expect(removeModifier(details, sauce)).toHaveLength(1);
});

it('prices choices by the menu or the catalog, as a card pays them, and leaves the catalog alone', () => {
  const item = new Item().deserialize({
    id: 5,
    itemModifierAssignations: [
      { itemModifierGroupId: 1, itemModifierGroup: { id: 1, name: 'As it came with the item' } },
      { itemModifierGroupId: 9, itemModifierGroup: { id: 9, modifiers: [{ id: 90, price: 2 }] } },
      { itemModifierGroupId: 404 },
    ],
  });
  // An override of 0 is a price too and must not fall back to the catalog.
  const modifiers = [
    { itemModifierId: 10, priceOverride: 0 },
    { itemModifierId: 11, priceOverride: 2.5 },
  ];
  const overrides = { groups: [{ itemModifierGroupId: 1, modifiers }] };
  const menu = new CatalogMenu().deserialize({
    categories: [{ items: [{ itemId: 5, modifierOverrides: overrides }] }],
  });
  // Group 404 is neither loaded nor sent with the item, so it drops out.
  const groups = groupsOf(item, [size, extras]);
  const prices = () => withSalePrices(groups, item, menu, 0.04).map(one => one.modifiers!.map(({ price }) => price));
  // Run twice to show that the rate is not added again: 1 becomes 1.04 and not 1.0816.
  prices();
  expect(prices()).toEqual([[0, 2.6, 1.04], [2.08]]);
  expect(size.modifiers![0].price).toBe(1);
});
