import type { Item } from '@/models/Item';
import type { OrderDiscount } from '@/models/OrderDiscount';
import type { OrderProduct } from '@/models/OrderProduct';
import type { Service } from '@/models/Service';
import type { LayoutColumns } from '@/ui/AppearanceManager';
import type { HeaderNavigation } from '@/ui/HeaderHost';
import { ManagedComponent } from '@/ui/ManagedComponent';

export interface LineEditorProps {
  /** The changed line, as a product or as a service; two nulls after it was deleted. */
  onComplete: (product: OrderProduct | null, service: Service | null) => void;
  relatedDiscounts?: OrderDiscount[] | null;
  /** Offered for lines without a discount of their own. */
  onPressDiscount?: (product: OrderProduct) => void;
  allowPriceChange?: boolean;
  modifierColumnLayout?: LayoutColumns;
  testIDPrefix?: string;
  navigation?: HeaderNavigation;
}

/** The sheet in which one line of the order gets its quantity, price, note and modifiers. */
class OrderItemEditSelectorComponent extends ManagedComponent<LineEditorProps> {
  /** One of the two is null. */
  present(_product: OrderProduct | null, _service: Service | null) {}

  /** Whether this item asks for its modifiers as soon as it is added. */
  hasAutoPopupModifiers(_item: Item): boolean {
    return false;
  }

  async hasAutoPopupModifiersAsync(item: Item): Promise<boolean> {
    await this.ensureModifierGroupsLoaded();
    return this.hasAutoPopupModifiers(item);
  }

  async ensureModifierGroupsLoaded(): Promise<void> {}
}

export default OrderItemEditSelectorComponent;
