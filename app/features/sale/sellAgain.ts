import { LiteCheckoutManager } from '@/features/checkout/LiteCheckoutManager/LiteCheckoutManager';
import { ItemManager } from '@/features/draft/caches/ItemManager';
import { OrderManager } from '@/features/draft/OrderManager';
import { error } from '@/foundation/logs/errors';
import { newUuid } from '@/foundation/uuid';
import type { OrderDiscount } from '@/models/orders/OrderDiscount';
import type { OrderLine } from '@/models/orders/OrderLine';
import { OrderProduct } from '@/models/orders/OrderProduct';
import { DiscountType } from '@/models/prices/Discount';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { applyCart } from './saleLines';

/** What people have chosen of a line; all else is the catalog's of today. */
const CHOSEN = ['name', 'notes', 'quantity', 'modifiersDetails', 'customPricing', 'customPrice'] as const;

/** Begins a sale with what one held that was paid and refused. That one is let go once this one is saved. */
export async function sellAgain(checkoutId: string, fill: (lines: OrderProduct[]) => unknown = applyCart) {
  const checkouts = LiteCheckoutManager.getInstance();
  const refused = await checkouts.getFailedCheckout(checkoutId);
  if (!refused) return;
  const application = ApplicationManager.getInstance();
  const [user, business] = [application.getUser(), application.getBusiness()];
  const [userId, businessId] = [business ? null : user?.id, business?.id ?? null];
  const { items } = await ItemManager.getInstance().getItemsAndCategories(
    userId,
    businessId,
    false,
    false,
    false,
    false,
    true,
  );
  const catalog = new Map(items.map(item => [item.id, item]));
  const again = (line: OrderLine) => {
    const item = catalog.get(line.itemId);
    const sold = new OrderProduct().deserialize({ quantity: 1, ...line.toJSON(), id: null });
    const chosen = Object.fromEntries(CHOSEN.map(field => [field, sold[field]]));
    return (item ? new OrderProduct().loadFromItem(item) : sold).copyWith({ ...chosen, orderReference: newUuid() });
  };
  const sold = checkouts.buildOrder(refused);
  const manager = OrderManager.getInstance();
  manager.initializeForSale(user, business);
  // She has paid already, as everybody does.
  manager.sellTo(sold.requestCustomer, null);
  fill([...(sold.products ?? []), ...(sold.services ?? []).flatMap(one => one.serviceItems ?? [])].map(again));
  const isChosen = ({ discount }: OrderDiscount) =>
    discount && discount.type !== DiscountType.ASSIGN && !discount.lineKey;
  manager.setRelatedDiscounts((sold.relatedDiscounts ?? []).filter(isChosen));
  manager.setNotes(sold.notes);
  manager.sellerUserId = sold.sellerUserId;
  manager.refusedCheckoutId = checkoutId;
}

/** The order in progress is saved, or lies on this device: what it replaces is needed no longer. */
export async function letGoOfRefused() {
  const manager = OrderManager.getInstance();
  const { refusedCheckoutId } = manager;
  if (!refusedCheckoutId) return;
  manager.refusedCheckoutId = null;
  const checkouts = LiteCheckoutManager.getInstance();
  try {
    const refused = await checkouts.getFailedCheckout(refusedCheckoutId);
    if (refused) await checkouts.dropFailed(refused);
  } catch (failure) {
    error('sellAgain/letGoOfRefused', failure);
  }
}
