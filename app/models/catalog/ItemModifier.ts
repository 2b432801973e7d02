import { Model, twinOf } from '../Model';
import { type CashDiscountSetting, getCardPrice } from '../prices/CashDiscountSetting';
import { ItemBundle } from './Item';

export class ItemModifier extends Model {
  static override nested = { itemBundles: () => ItemBundle };
  static override dates = ['createdAt'];
  id: number | null = null;
  itemModifierGroupId: number | null = null;
  name: string | null = null;
  requiredQuantity: number | null = null;
  /** Most units of this modifier on one line; no limit unless above 0. */
  maxQuantity: number | null = null;
  price: number | null = null;
  priority: number | null = null;
  stockRecipe: boolean | null = null;
  itemBundles: ItemBundle[] | null = [];
  createdAt: Date | null = null;

  getSerialized() {
    return new ItemModifierSerialized(JSON.stringify(this));
  }

  /** For copies only: a second call would add the difference again. */
  adjustPriceForCashDiscount(setting: CashDiscountSetting | null, creditCardPriceIncluded: boolean) {
    this.price = getCardPrice(this.price, setting, creditCardPriceIncluded);
  }
}
export class ItemModifierSerialized extends twinOf(() => ItemModifier) {}
