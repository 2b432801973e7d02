/*
 * Groups items under a name and a colour, and keeps them in order of priority. Sorting happens in
 * `normalize`, while `refreshItemRelationship` later changes the list without sorting it here. The
 * counts are taken from the current list, and a null list counts as empty.
 */
import { getInitialsFromName, stringToHslColorExtended } from '@/foundation/format/names';
import { refreshRelationship } from '../lists';
import { Model, twinOf } from '../Model';
import { Item, ItemType } from './Item';

export class ItemCategory extends Model {
  static override nested = { items: () => Item };
  id: number | null = null;
  name: string | null = null;
  priority: number | null = null;
  /** "#" and six hexadecimal digits; any other text counts as not chosen. */
  color: string | null = null;
  createdAt: string | null = null;
  items: Item[] | null = null;

  getSerialized() {
    return new ItemCategorySerialized(JSON.stringify(this));
  }

  protected override normalize() {
    const place = (item: Item) => item.priority ?? Number.POSITIVE_INFINITY;
    // Two items without a priority would give Infinity minus Infinity, which is NaN, so equal
    // places are answered with 0 first.
    this.items?.sort((one, other) => (place(one) === place(other) ? 0 : place(one) - place(other)));
  }

  getName() {
    return this.name;
  }

  getItemsCount() {
    return this.items?.length ?? 0;
  }

  getServicesCount() {
    return this.items?.filter(item => item.type === ItemType.SERVICE).length ?? 0;
  }

  /** Whatever is not a service counts as a product. */
  getProductsCount() {
    return this.getItemsCount() - this.getServicesCount();
  }

  refreshItemRelationship(item: Item) {
    // The last argument tells whether the item still belongs here; when both ids are null it
    // counts as belonging.
    this.items = refreshRelationship(this.items, item, item.itemCategoryId === this.id);
  }

  getCalculatedColor() {
    return stringToHslColorExtended(this.name ?? '');
  }

  getColor() {
    const color = this.color?.trim() ?? '';
    // The pattern is anchored at both ends, so "#abc" or "red" falls through to the colour made
    // from the name.
    return /^#[0-9a-f]{6}$/i.test(color) ? color : this.getCalculatedColor();
  }

  getInitials() {
    return getInitialsFromName(this.name, null, 5);
  }

  hasId() {
    return this.id !== null;
  }
}
export class ItemCategorySerialized extends twinOf(() => ItemCategory) {}
