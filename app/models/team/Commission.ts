/*
 * Keeps one commission entry and tells from its two ids how far it reaches. The three checks look
 * only at the ids, not at the loaded item or category, and at most one of them holds.
 */
import { Item } from '../catalog/Item';
import { ItemCategory } from '../catalog/ItemCategory';
import { Model, twinOf } from '../Model';

/** What a member earns on an item, a category, or everything when neither is set. */
export class Commission extends Model {
  static override nested = { item: () => Item, itemCategory: () => ItemCategory };
  static override dates = ['createdAt'];

  id: number | null = null;
  businessUserId: number | null = null;
  itemId: number | null = null;
  itemCategoryId: number | null = null;
  /** A fixed amount. */
  value: number | null = null;
  rate: number | null = null;
  item: Item | null = null;
  itemCategory: ItemCategory | null = null;
  createdAt: Date | null = null;

  isApplicableToAll() {
    return this.itemId === null && this.itemCategoryId === null;
  }
  isApplicableToItem() {
    return this.itemId !== null && this.itemCategoryId === null;
  }
  /**
   * An entry with both ids set, say item 7 and category 3, passes none of the three checks.
   */
  isApplicableToItemCategory() {
    return this.itemId === null && this.itemCategoryId !== null;
  }

  getSerialized() {
    return new CommissionSerialized(JSON.stringify(this));
  }
}
export class CommissionSerialized extends twinOf(() => Commission) {}
