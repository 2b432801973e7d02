import { sanitizeTerm } from '@/foundation/names';
import { type Item, ItemType } from '@/models/Item';
import type { ItemCategory } from '@/models/ItemCategory';
import { atCardRate } from '../cardRate';
import type { PickerProps } from './PickerProps';

type Purpose = Pick<PickerProps, 'inventory' | 'unreferencedRefund' | 'isWash' | 'servicesOnly'>;

const canServe = ({ inventory, unreferencedRefund, isWash, servicesOnly }: Purpose) => {
  const rules = [
    inventory && (({ allowedStock, stockRecipe }: Item) => allowedStock === true && stockRecipe !== true),
    unreferencedRefund && ((item: Item) => item.supportUnreferencedRefund === true),
    isWash && ((item: Item) => item.isWash === true),
    servicesOnly && ((item: Item) => item.type === ItemType.SERVICE),
  ].filter(rule => !!rule);
  return (item: Item) => rules.every(rule => rule(item));
};

/** Names as the search compares them, worked out once for each item of a long catalog. */
const names = new WeakMap<Item, string>();
const nameOf = (item: Item) => {
  let name = names.get(item);
  if (name === undefined) names.set(item, (name = sanitizeTerm(item.name)));
  return name;
};

export interface Wanted {
  /** None for all categories. */
  categoryId?: number | null;
  /** Only these, whatever their category. */
  itemIds?: ReadonlySet<number>;
  text: string;
}

/** What one picker offers: the items that serve its purpose, and the categories that hold them. */
export class PickerCatalog {
  readonly items: readonly Item[];
  readonly categories: readonly ItemCategory[];
  private readonly priced = new Map<Item, Item>();

  constructor(
    private readonly source: readonly Item[],
    categories: readonly ItemCategory[],
    purpose: Purpose,
    private readonly cardRate = 0,
  ) {
    this.items = source.filter(canServe(purpose));
    const used = new Set(this.items.map(({ itemCategoryId }) => Number(itemCategoryId)));
    this.categories = categories.filter(({ id }) => id !== null && used.has(Number(id)));
  }

  /** Reading a catalog again mostly gives the same items, and then nothing needs to be drawn again. */
  isMadeOf(items: readonly Item[], cardRate: number) {
    const { source } = this;
    return (
      cardRate === this.cardRate && items.length === source.length && items.every((item, at) => item === source[at])
    );
  }

  /** The item as it is sold here. The catalog's own is shared and stays as it is. */
  priceOf(item: Item): Item {
    if (!this.cardRate) return item;
    let priced = this.priced.get(item);
    if (!priced) this.priced.set(item, (priced = item.copyWith({ price: atCardRate(item.price, this.cardRate) })));
    return priced;
  }

  find({ categoryId = null, itemIds, text }: Wanted): readonly Item[] {
    const term = sanitizeTerm(text);
    if (categoryId === null && !itemIds && !term) return this.items;
    return this.items.filter(
      item =>
        (categoryId === null || Number(item.itemCategoryId) === Number(categoryId)) &&
        (!itemIds || itemIds.has(Number(item.id))) &&
        (!term || nameOf(item).includes(term)),
    );
  }
}

/** The categories that the items name themselves, in the order in which they come. */
export const categoriesOf = (items: readonly Item[]): ItemCategory[] => {
  const byId = new Map<number, ItemCategory>();
  for (const { itemCategory } of items)
    if (itemCategory?.id && itemCategory.name && !byId.has(Number(itemCategory.id)))
      byId.set(Number(itemCategory.id), itemCategory);
  return [...byId.values()];
};
