import { roundToTwoDecimals, truncateToTwoDecimals } from '@/foundation/format/money';
import { sumOf, toAmount } from '../amounts';
import { Item, ItemType } from '../catalog/Item';
import { Model } from '../Model';
import type { Currency } from '../places/Currency';

/** One modifier chosen on a line. */
export interface ModifierDetail {
  itemModifierGroupId?: number | null;
  itemModifierGroupName?: string | null;
  itemModifierId?: number | null;
  name?: string | null;
  price?: number | null;
  customPricing?: boolean | null;
  customPrice?: number | null;
  /** 1 when absent. */
  quantity?: number | null;
  /** Nobody chose it: it is what the way to the customer costs, and the cloud writes it. */
  isWay?: boolean;
}

/** What a line costs: its modifiers belong to the line, not to each unit. Without units nothing is left of either. */
export const costOfLine = (unitPrice: number, units: number, modifiers: number) =>
  units > 0 ? truncateToTwoDecimals(unitPrice * units + modifiers) : 0;

/**
 * What product lines and service items have in common. A line from the server carries the price of its modifiers in its
 * own price; `normalizeForUpdate` takes them apart for editing.
 */
export abstract class OrderLine extends Model {
  id: number | null = null;
  item: Item | null = null;
  itemId: number | null = null;
  name: string | null = null;
  description: string | null = null;
  reference: string | null = null;
  resourceId: number | null = null;
  resourceUrl: string | null = null;
  currency: Currency | null = null;
  /** For one unit. */
  price: number | null = null;
  /** The price was set at the sale: `customPrice` holds it as typed. */
  customPricing: boolean | null = null;
  customPrice: number | null = null;
  /** In minutes. */
  duration: number | null = null;
  notes: string | null = null;
  modifiersDetails: ModifierDetail[] | null = null;
  warehouseId: number | null = null;
  requiresPreparation: boolean | null = null;

  loadFromItem(item: Item): this {
    this.item = item;
    this.itemId = item.id;
    this.name = item.name;
    this.description = item.description;
    this.reference = item.reference;
    this.resourceId = item.resourceId;
    this.resourceUrl = item.resourceUrl;
    this.currency = item.currency;
    this.price = item.price;
    this.duration = item.duration;
    this.requiresPreparation = item.requiresPreparation;
    return this;
  }

  /** The catalog item, or what the line remembers of one that is no longer there. */
  toDisplayItem(): Item {
    const { itemId: id, name, description, reference, resourceId, resourceUrl, currency, price, duration } = this;
    const remembered = { id, name, description, reference, resourceId, resourceUrl, currency, price, duration };
    return this.item ?? new Item().deserialize({ type: ItemType.SERVICE, ...remembered });
  }

  getName() {
    return this.name ?? this.item?.name ?? '';
  }

  /** As people say it: "Large, Extra Shot × 2". */
  getModifiersText() {
    const say = ({ name, quantity }: ModifierDetail) => (Number(quantity ?? 1) > 1 ? `${name} × ${quantity}` : name);
    return (this.modifiersDetails ?? []).map(say).join(', ');
  }

  getModifierDetailsTotal() {
    return sumOf(this.modifiersDetails, ({ price, quantity }) => toAmount(price) * Number(quantity ?? 1));
  }

  /** The price has been, or may be, set at the sale. */
  hasCustomPricing() {
    return this.customPricing === true || this.item?.customPricing === true;
  }

  /** Each unit may carry modifiers of its own, so it is a line of its own. */
  needsIndividualAssignment() {
    return !!this.modifiersDetails?.length || !!this.item?.itemModifierAssignations?.length;
  }

  getTotalPrice() {
    const modifiers = this.getModifierDetailsTotal();
    return costOfLine(toAmount(this.price) - modifiers, this.getUnits(), modifiers);
  }

  protected getUnits() {
    return 1;
  }

  /** Call it once for each price received: the line editor adds the modifiers again. */
  normalizeForUpdate() {
    this.price = roundToTwoDecimals(toAmount(this.price) - this.getModifierDetailsTotal());
  }
}
