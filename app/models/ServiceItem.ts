import type { Currency } from './Currency';
import { Item } from './Item';
import { Model } from './Model';
import type { ModifierDetail } from './OrderProduct';

/** One catalog service performed within an appointment. */
export class ServiceItem extends Model {
  static override nested = { item: () => Item };
  static override dates = ['createdAt'];

  id: number | null = null;
  createdAt: Date | null = null;
  item: Item | null = null;
  itemId: number | null = null;
  name: string | null = null;
  description: string | null = null;
  reference: string | null = null;
  resourceId: number | null = null;
  resourceUrl: string | null = null;
  currency: Currency | null = null;
  /** Modifiers included. */
  price: number | null = null;
  customPricing: boolean | null = null;
  customPrice: number | null = null;
  /** In minutes. */
  duration: number | null = null;
  /** Minutes that must stay free when booked for the same day. */
  lastMinuteBuffer: number | null = null;
  notes: string | null = null;
  modifiersDetails: ModifierDetail[] | null = null;
  warehouseId: number | null = null;
  requiresPreparation: boolean | null = null;
}
