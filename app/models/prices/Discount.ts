import { Item } from '../catalog/Item';
import { ItemCategory } from '../catalog/ItemCategory';
import { Model, type OneOf, twinOf } from '../Model';

export const DiscountType = {
  /** Applied by hand at the sale, which may also remove it. */
  MANUAL: 'manual',
  /** Applied by itself; the sale cannot remove it. */
  ASSIGN: 'assign',
} as const;
export type DiscountType = OneOf<typeof DiscountType>;

export const DiscountDetailType = { ITEM: 'item', CATEGORY: 'category' } as const;
export type DiscountDetailType = OneOf<typeof DiscountDetailType>;

export class Discount extends Model {
  static override nested = { details: () => DiscountDetail };
  static override dates = ['createdAt'];
  static override wholeDays = ['startedAt', 'endedAt'];
  id: number | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  name: string | null = null;
  type: DiscountType | null = null;
  value: number | null = null;
  /** A fraction: 0.1 is 10 %. */
  rate: number | null = null;
  startedAt: Date | null = null;
  endedAt: Date | null = null;
  /** Weekdays as a bit mask. */
  days: number | null = null;
  dayStartHour: string | null = null;
  dayEndHour: string | null = null;
  /** The period, days and hours are in force. */
  scheduled: boolean | null = null;
  /** For the whole order rather than for lines. */
  general: boolean | null = null;
  /** The reference of the one order line that this copy was applied to. */
  lineKey: string | null = null;
  createdAt: Date | null = null;
  details: DiscountDetail[] | null = null;

  getSerialized() {
    return new DiscountSerialized(JSON.stringify(this));
  }

  getDetailsCount() {
    return this.details?.length ?? 0;
  }
}
export class DiscountSerialized extends twinOf(() => Discount) {}

/** An item or category that a discount is limited to. */
export class DiscountDetail extends Model {
  static override nested = { item: () => Item, itemCategory: () => ItemCategory };
  static override dates = ['createdAt'];
  id: number | null = null;
  /** Tells the lines apart while the discount is edited. */
  reference: string | null = null;
  discountId: number | null = null;
  itemId: number | null = null;
  itemCategoryId: number | null = null;
  type: DiscountDetailType | null = null;
  value: number | null = null;
  rate: number | null = null;
  quantity: number | null = null;
  applyAll: boolean | null = null;
  createdAt: Date | null = null;
  item: Item | null = null;
  itemCategory: ItemCategory | null = null;

  getSerialized() {
    return new DiscountDetailSerialized(JSON.stringify(this));
  }

  loadFromItem(item: Item) {
    this.type = DiscountDetailType.ITEM;
    this.itemId = item.id;
    this.item = item;
    this.quantity = 1;
    return this;
  }

  loadFromCategory(category: ItemCategory) {
    this.type = DiscountDetailType.CATEGORY;
    this.itemCategoryId = category.id;
    this.itemCategory = category;
    this.quantity = 1;
    return this;
  }

  getName() {
    return (this.item ?? this.itemCategory)?.name ?? '';
  }
}
export class DiscountDetailSerialized extends twinOf(() => DiscountDetail) {}
