import { atCardRate } from '@/features/draft/cardRate';
import { sumOf, toAmount } from '@/models/amounts';
import type { CatalogMenu } from '@/models/catalog/CatalogMenu';
import type { Item } from '@/models/catalog/Item';
import type { ItemModifier } from '@/models/catalog/ItemModifier';
import type { ItemModifierGroup } from '@/models/catalog/ItemModifierGroup';
import type { ModifierDetail } from '@/models/orders/OrderLine';

export type Details = readonly ModifierDetail[];

/** The groups that an item offers. One that the server has not sent by itself comes with the item. */
export const groupsOf = (item: Item | null, loaded: readonly ItemModifierGroup[]): ItemModifierGroup[] =>
  (item?.itemModifierAssignations ?? []).flatMap(({ itemModifierGroupId, itemModifierGroup }) => {
    const group = loaded.find(({ id }) => id !== null && id === itemModifierGroupId);
    return group ?? itemModifierGroup ?? [];
  });

/** The same with the prices of this sale: those of the menu, else the catalog's, as a card pays them. */
export function withSalePrices(
  groups: readonly ItemModifierGroup[],
  item: Item | null,
  menu: CatalogMenu | null,
  cardRate: number,
): ItemModifierGroup[] {
  const entry = menu?.findMenuItemByItemId(item?.id ?? null) ?? null;
  const priceOf = ({ id, price }: ItemModifier) => atCardRate(entry?.getModifierPriceOverride(id) ?? price, cardRate);
  return groups.map(group =>
    group.copyWith({
      modifiers: (group.modifiers ?? []).map(modifier => modifier.copyWith({ price: priceOf(modifier) })),
    }),
  );
}

export const quantityOfModifier = (details: Details, { id }: ItemModifier) =>
  toAmount(details.find(detail => detail.itemModifierId === id)?.quantity);

export const quantityOfGroup = (details: Details, { id }: ItemModifierGroup) =>
  sumOf(
    details.filter(detail => detail.itemModifierGroupId === id),
    ({ quantity }) => quantity ?? 1,
  );

export const isRequired = ({ requiredQuantity }: ItemModifierGroup) => toAmount(requiredQuantity) > 0;

/** The groups in which something must still be chosen. */
export const unfilledGroups = (groups: readonly ItemModifierGroup[], details: Details) =>
  groups.filter(group => quantityOfGroup(details, group) < toAmount(group.requiredQuantity));

const detailOf = (group: ItemModifierGroup, modifier: ItemModifier, quantity: number): ModifierDetail => ({
  itemModifierGroupId: group.id,
  itemModifierGroupName: group.name,
  itemModifierId: modifier.id,
  name: modifier.name,
  price: modifier.price,
  quantity,
});

/**
 * One more of a modifier. Where only one can be chosen, it takes the place of the other; a group that is full otherwise
 * answers null.
 */
export function addModifier(
  details: Details,
  group: ItemModifierGroup,
  modifier: ItemModifier,
): ModifierDetail[] | null {
  const most = toAmount(group.maxQuantity);
  const chosen = quantityOfModifier(details, modifier);
  const isFull = most > 0 && quantityOfGroup(details, group) >= most;
  if (most === 1 && isFull) {
    if (chosen) return [...details];
    const isReplaced = ({ itemModifierGroupId }: ModifierDetail) => itemModifierGroupId === group.id;
    return details.map(detail => (isReplaced(detail) ? detailOf(group, modifier, 1) : detail));
  }
  if (toAmount(modifier.maxQuantity) > 0 && chosen >= toAmount(modifier.maxQuantity)) return [...details];
  if (isFull) return null;
  const detail = detailOf(group, modifier, chosen + 1);
  return chosen ? details.map(other => (other.itemModifierId === modifier.id ? detail : other)) : [...details, detail];
}

export const removeModifier = (details: Details, modifier: ItemModifier): ModifierDetail[] =>
  details.flatMap(detail => {
    if (detail.itemModifierId !== modifier.id) return [detail];
    const quantity = Number(detail.quantity ?? 1) - 1;
    return quantity > 0 ? [{ ...detail, quantity }] : [];
  });
