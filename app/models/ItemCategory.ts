import { Item } from './Item';
import { Model, twinOf } from './Model';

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
}
export class ItemCategorySerialized extends twinOf(() => ItemCategory) {}
