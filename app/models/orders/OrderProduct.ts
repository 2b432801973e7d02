import { Item, ItemType } from '../catalog/Item';
import type { Json } from '../Model';
import { OrderLine } from './OrderLine';

/** A product line of an order, and the form every catalog item takes in a sale until it is placed in a service. */
export class OrderProduct extends OrderLine {
  static override nested = { item: () => Item };
  static override dates = ['createdAt'];

  /** Names the line within its order, also before the server has seen it. */
  orderReference: string | null = null;
  type: ItemType | null = null;
  itemCategoryId: number | null = null;
  /** Goods sold by weight have fractions. */
  quantity: number | null = null;
  status: string | null = null;
  /** When it joined the order. */
  createdAt: Date | null = null; // assumed
  subtotal: number | null = null;
  discount: number | null = null;
  total: number | null = null;
  taxRate: number | null = null;
  taxFixed: number | null = null;
  snapEligible: boolean | null = null;
  snapTaxExempted: number | null = null;
  metadata: Json | null = null;
  /** A custom line that also becomes a catalog item, and whether its stock is then tracked. */
  addToInventory: boolean | null = null;
  trackInventory: boolean | null = null;

  override loadFromItem(item: Item) {
    this.type = item.type;
    this.itemCategoryId = item.itemCategoryId;
    this.snapEligible = item.snapEligible;
    this.quantity = 1;
    return super.loadFromItem(item);
  }

  override toDisplayItem() {
    return this.item ?? super.toDisplayItem().copyWith({ type: this.type });
  }

  /** Typed at the counter instead of taken from the catalog. */
  isCustomLineItem() {
    return this.itemId === null && this.customPricing === true;
  }

  /** Buying it creates a card that the customer can use later. */
  generatesPlatformCard() {
    return this.type === ItemType.GIFT_CARD || this.type === ItemType.COUPON;
  }

  getRaffleTicketLabels(): string[] {
    const tickets = this.undeclared('raffleTickets') as { label?: string | null }[] | null | undefined; // assumed
    return (tickets ?? []).map(ticket => ticket.label ?? '');
  }

  protected override getUnits() {
    return Number(this.quantity ?? 1);
  }
}
