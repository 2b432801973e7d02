import type { Currency } from './Currency';
import { Item, type ItemType } from './Item';
import { type Json, Model } from './Model';

/** One modifier chosen on a line; the line's price includes it. */
export interface ModifierDetail {
  itemModifierGroupId?: number | null;
  itemModifierGroupName?: string | null;
  itemModifierId?: number | null;
  name?: string | null;
  price?: number | null;
  /** 1 when absent. */
  quantity?: number | null;
}

/** A product line of an order, and the form every catalog item takes in a sale until it is placed in a service. */
export class OrderProduct extends Model {
  static override nested = { item: () => Item };

  id: number | null = null;
  /** Names the line within its order, also before the server has seen it. */
  orderReference: string | null = null;
  type: ItemType | null = null;
  item: Item | null = null;
  itemId: number | null = null;
  itemCategoryId: number | null = null;
  name: string | null = null;
  description: string | null = null;
  reference: string | null = null;
  resourceId: number | null = null;
  resourceUrl: string | null = null;
  currency: Currency | null = null;
  /** For one unit, modifiers included. */
  price: number | null = null;
  customPricing: boolean | null = null;
  customPrice: number | null = null;
  quantity: number | null = null;
  notes: string | null = null;
  modifiersDetails: ModifierDetail[] | null = null;
  warehouseId: number | null = null;
  duration: number | null = null;
  requiresPreparation: boolean | null = null;
  status: string | null = null;
  subtotal: number | null = null;
  discount: number | null = null;
  total: number | null = null;
  metadata: Json | null = null;
  addToInventory: boolean | null = null;
  trackInventory: boolean | null = null;
}
