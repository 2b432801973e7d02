/*
 * Holds the rules for price overrides as pure functions: one changes a modifier's price in a copy,
 * the other decides what is worth storing.
 */
import type { CatalogMenuItem } from '@/models/catalog/CatalogMenu';

export type MenuPrices = NonNullable<CatalogMenuItem['modifierOverrides']>;

export const NO_PRICES: MenuPrices = { priceOverride: null, adjustmentFixed: null, adjustmentRate: null, groups: [] };

/** The same with another price for one choice: 0 makes it free, and null leaves the catalog's. */
export function withModifierPrice(
  prices: MenuPrices,
  itemModifierGroupId: number | null,
  itemModifierId: number | null,
  priceOverride: number | null,
): MenuPrices {
  const others = prices.groups.filter(group => group.itemModifierGroupId !== itemModifierGroupId);
  const own = prices.groups.find(group => group.itemModifierGroupId === itemModifierGroupId)?.modifiers ?? [];
  const modifiers = own.filter(modifier => modifier.itemModifierId !== itemModifierId);
  // The test is against null so that 0 is kept as a free choice. The push touches only the new
  // array made by `filter`, not the one in `prices`.
  if (priceOverride !== null) modifiers.push({ itemModifierId, priceOverride });
  // A group left without prices is dropped, so `storedPrices` can judge by the length of `groups`
  // alone.
  return { ...prices, groups: modifiers.length ? [...others, { itemModifierGroupId, modifiers }] : others };
}

/** What is stored: nothing where the menu keeps to the catalog. */
export function storedPrices(prices: MenuPrices): MenuPrices | null {
  const { adjustmentFixed, adjustmentRate, groups } = prices;
  // Unlike a modifier price, a 0 here counts as no override.
  const priceOverride = prices.priceOverride || null;
  const isEmpty = !priceOverride && !adjustmentFixed && !adjustmentRate && !groups.length;
  return isEmpty
    ? null
    : { priceOverride, adjustmentFixed: adjustmentFixed || null, adjustmentRate: adjustmentRate || null, groups };
}
