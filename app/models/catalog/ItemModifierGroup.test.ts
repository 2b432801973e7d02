/*
 * Checks that a list sent as `itemModifiers` becomes real modifiers and survives serializing under
 * the name `modifiers`.
 */
import { ItemModifier } from './ItemModifier';
import { ItemModifierGroup } from './ItemModifierGroup';

test('the modifiers may come under another name, and travel on as the group holds them', () => {
  const group = new ItemModifierGroup().deserialize({
    id: 1,
    itemModifiers: [
      { id: 2, price: 1 },
      { id: 3, price: 2 },
    ],
  });
  expect(group.modifiers?.[0]).toBeInstanceOf(ItemModifier);

  // Modifier 2 now points to group 9, so only 3 is left after the round trip.
  group.refreshModifierRelationship(new ItemModifier().deserialize({ id: 2, itemModifierGroupId: 9 }));
  expect(
    group
      .getSerialized()
      .deserialize()
      .modifiers?.map(modifier => modifier.id),
  ).toEqual([3]);
});
