import { atCardRate } from '@/features/draft/cardRate';
import type { ItemCellLook } from '@/features/picker/cells/ItemProfessionalComponent';
import { sanitizeTerm } from '@/foundation/format/names';
import { type Item, ItemType, isCountable, isCounted } from '@/models/catalog/Item';
import type { ItemCategory } from '@/models/catalog/ItemCategory';
import { CatalogRows } from './catalogRows';
import type { Offer } from './catalogSource';
import type { PickerProps } from './PickerProps';

const PURPOSES = ['inventory', 'countable', 'unreferencedRefund', 'isWash', 'servicesOnly'] as const;
type Purpose = Pick<PickerProps, (typeof PURPOSES)[number]>;

const canServe = ({ inventory, countable, unreferencedRefund, isWash, servicesOnly }: Purpose) => {
  const rules = [
    inventory && (countable ? isCountable : isCounted),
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

const isSameList = <T>(one: readonly T[], other: readonly T[]) =>
  one.length === other.length && one.every((entry, at) => entry === other[at]);

/** What one picker offers: the items that serve its purpose, and the categories that hold them. */
export class PickerCatalog {
  readonly items: readonly Item[];
  readonly categories: readonly ItemCategory[];
  private readonly priced = new Map<Item, Item>();
  private readonly rows = new Map<string, CatalogRows>();

  constructor(
    private readonly offer: Offer,
    private readonly purpose: Purpose,
  ) {
    this.items = offer.items.filter(canServe(purpose));
    const used = new Set(this.items.map(({ itemCategoryId }) => Number(itemCategoryId)));
    this.categories = offer.categories.filter(({ id }) => id !== null && used.has(Number(id)));
  }

  /** Reading a catalog again mostly gives the same records, and then nothing needs to be drawn again. */
  isMadeOf({ items, categories, cardRate }: Offer, purpose: Purpose) {
    return (
      cardRate === this.offer.cardRate &&
      PURPOSES.every(name => !purpose[name] === !this.purpose[name]) &&
      isSameList(categories, this.offer.categories) &&
      isSameList(items, this.offer.items)
    );
  }

  /** Its rows for cells of this look, made once. */
  rowsFor(look: ItemCellLook): CatalogRows {
    const key = `${look.itemLayoutDirection} ${look.uniformListHeight} ${look.large}`;
    let rows = this.rows.get(key);
    if (!rows) this.rows.set(key, (rows = new CatalogRows(this.items, this.categories, look)));
    return rows;
  }

  /** The item as it is sold here. The catalog's own is shared and stays as it is. */
  priceOf(item: Item): Item {
    const { cardRate } = this.offer;
    if (!cardRate) return item;
    let priced = this.priced.get(item);
    if (!priced) this.priced.set(item, (priced = item.copyWith({ price: atCardRate(item.price, cardRate) })));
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

/** The next picker mostly offers what the last one did; then it finds everything worked out. */
let latest: PickerCatalog | null = null;

export const buildCatalog = (offer: Offer, purpose: Purpose): PickerCatalog =>
  latest?.isMadeOf(offer, purpose) ? latest : (latest = new PickerCatalog(offer, purpose));

/** The categories that the items name themselves, in the order in which they come. */
export const categoriesOf = (items: readonly Item[]): ItemCategory[] => {
  const byId = new Map<number, ItemCategory>();
  for (const { itemCategory } of items)
    if (itemCategory?.id && itemCategory.name && !byId.has(Number(itemCategory.id)))
      byId.set(Number(itemCategory.id), itemCategory);
  return [...byId.values()];
};
