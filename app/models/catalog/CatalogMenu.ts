import { stringToHslColorExtended } from '@/foundation/format/names';
import { refreshRelationship } from '../lists';
import { type Json, Model, twinOf } from '../Model';
import { isInForce } from '../schedules/inForce';
import { Item } from './Item';
import { ItemCategory } from './ItemCategory';

/** How a menu departs from the catalog's prices. */
interface MenuPrices {
  /** Instead of the catalog's price; only above 0. */
  priceOverride: number | null;
  adjustmentFixed: number | null;
  /** In percent: 10 is 10 %. */
  adjustmentRate: number | null;
  groups: {
    itemModifierGroupId?: number | null;
    modifiers?: { itemModifierId: number | null; priceOverride: number | null }[] | null;
  }[];
}

/** What an item costs on a menu; null when neither the catalog nor the menu knows. */
export const resolveCatalogMenuItemPrice = (price: number | null, prices: MenuPrices | null): number | null => {
  const override = prices?.priceOverride && prices.priceOverride > 0 ? prices.priceOverride : null;
  const base = override ?? price;
  if (base === null) return null;
  const adjusted = (base + (prices?.adjustmentFixed ?? 0)) * (1 + (prices?.adjustmentRate ?? 0) / 100);
  return Math.round((Math.max(adjusted, 0) + Number.EPSILON) * 100) / 100;
};

/** A selection of the catalog with prices of its own, for some customers or some hours. */
export class CatalogMenu extends Model {
  static override nested = { categories: () => CatalogMenuCategory };
  static override wholeDays = ['startedAt', 'endedAt'];
  id: number | null = null;
  name: string | null = null;
  startedAt: Date | null = null;
  endedAt: Date | null = null;
  /** Weekdays as a bit mask. */
  days: number | null = null;
  dayStartHour: string | null = null;
  dayEndHour: string | null = null;
  /** The period, days and hours are in force. */
  scheduled: boolean | null = null;
  categories: CatalogMenuCategory[] | null = null;

  /** Whether its hours have come. A menu that nobody has filled yet would leave tills with nothing to sell. */
  isInForce(now: Date): boolean {
    return this.scheduled === true && this.hasItems() && isInForce(this, now);
  }

  hasItems() {
    return (this.categories ?? []).some(category => category.getItemsCount() > 0);
  }

  findMenuItemByItemId(itemId: number | null) {
    const items = (this.categories ?? []).flatMap(category => category.items ?? []);
    return items.find(entry => entry.itemId === itemId) ?? null;
  }

  /**
   * The menu in the form of the catalog, on copies of its items. Its categories stand in for the catalog's, so an item
   * that two of them list appears in both, at the price of the first, which is what an order is charged. What is not
   * offered stays out.
   */
  buildSaleCatalog(isOffered = (_: Item) => true): { items: Item[]; categories: ItemCategory[] } {
    const items: Item[] = [];
    const prices = new Map<number | null, number | null>();
    for (const entry of (this.categories ?? []).flatMap(category => category.items ?? []))
      if (!prices.has(entry.itemId)) prices.set(entry.itemId, entry.getEffectivePrice());
    const categories = [...(this.categories ?? [])].sort(byPriority).map(({ id, name, priority, items: entries }) => {
      const category = new ItemCategory().deserialize({ id, name, priority, items: [] });
      for (const entry of [...(entries ?? [])].sort(byPriority)) {
        const price = prices.get(entry.itemId) ?? null;
        if (!entry.item || price === null || !isOffered(entry.item)) continue;
        items.push(entry.item.copyWith({ price, itemCategoryId: id, itemCategory: category }));
      }
      return category;
    });
    return { items, categories };
  }

  getSerialized() {
    return new CatalogMenuSerialized(JSON.stringify(this));
  }
}
export class CatalogMenuSerialized extends twinOf(() => CatalogMenu) {}

const byPriority = (one: { priority: number | null }, other: { priority: number | null }) =>
  (one.priority ?? 0) - (other.priority ?? 0);

export class CatalogMenuCategory extends Model {
  static override nested = { items: () => CatalogMenuItem };
  static override dates = ['createdAt'];
  id: number | null = null;
  catalogMenuId: number | null = null;
  name: string | null = null;
  priority: number | null = null;
  createdAt: Date | null = null;
  items: CatalogMenuItem[] | null = null;

  getItemsCount() {
    return this.items?.length ?? 0;
  }

  getColor() {
    return this.name ? stringToHslColorExtended(this.name) : '';
  }

  refreshMenuItemRelationship(entry: CatalogMenuItem) {
    this.items = refreshRelationship(this.items, entry, entry.catalogMenuCategoryId === this.id);
  }

  getSerialized() {
    return new CatalogMenuCategorySerialized(JSON.stringify(this));
  }
}
export class CatalogMenuCategorySerialized extends twinOf(() => CatalogMenuCategory) {}

export class CatalogMenuItem extends Model {
  static override nested = { item: () => Item };
  static override dates = ['createdAt'];
  id: number | null = null;
  catalogMenuCategoryId: number | null = null;
  itemId: number | null = null;
  priority: number | null = null;
  modifierOverrides: MenuPrices | null = null;
  createdAt: Date | null = null;
  item: Item | null = null;

  protected override normalize() {
    this.modifierOverrides = CatalogMenuItem.normalizeModifierOverrides(this.modifierOverrides);
  }

  /** Menus saved by earlier versions hold a bare list of groups, or one adjustment with its type. */
  static normalizeModifierOverrides(value: unknown): MenuPrices | null {
    if (value === null || value === undefined) return null;
    const given: Json = Array.isArray(value) ? { groups: value } : (value as Json);
    const adjustment = (name: 'fixed' | 'rate', amount: unknown) => {
      const earlier = given.adjustmentType === name ? given.adjustment : null;
      return [amount, earlier].find(one => Number.isFinite(one)) ?? null;
    };
    return {
      priceOverride: typeof given.priceOverride === 'number' && given.priceOverride > 0 ? given.priceOverride : null,
      adjustmentFixed: adjustment('fixed', given.adjustmentFixed),
      adjustmentRate: adjustment('rate', given.adjustmentRate),
      groups: given.groups ?? given.modifierGroups ?? [],
    };
  }

  getEffectivePrice() {
    return resolveCatalogMenuItemPrice(this.item?.price ?? null, this.modifierOverrides);
  }

  /** 0 makes the modifier free on this menu. */
  getModifierPriceOverride(itemModifierId: number | null) {
    const modifiers = (this.modifierOverrides?.groups ?? []).flatMap(group => group.modifiers ?? []);
    return modifiers.find(modifier => modifier.itemModifierId === itemModifierId)?.priceOverride ?? null;
  }

  getSerialized() {
    return new CatalogMenuItemSerialized(JSON.stringify(this));
  }
}
export class CatalogMenuItemSerialized extends twinOf(() => CatalogMenuItem) {}
