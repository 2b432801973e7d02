import { OrderManager } from '@/features/draft/OrderManager';
import type { User } from '@/models/accounts/User';
import type { Business } from '@/models/business/Business';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** Whether an order that she puts together is for this shop, or for somebody who works alone. */
export const isWith = (order: OrderManager, business: Business | null, professional: User | null) =>
  business ? order.businessId === business.id : !order.businessId && order.userId === professional?.id;

/**
 * Begins an order with a shop, perhaps because of somebody who works there, or with somebody who works alone, and shows what
 * there is. What was chosen there stays.
 */
export function openShop(navigation: Navigation, business: Business | null, professional: User | null = null) {
  const manager = OrderManager.getInstance();
  const me = ApplicationManager.getInstance().getUser();
  if (!manager.isOpen || !isWith(manager, business, professional))
    manager.initializeForCustomerUserSale(me, professional, business);
  return navigate(navigation, Screens.CUSTOMER_ORDER_SALE, {
    professionalSerialized: business ? professional?.getSerialized() : undefined,
  });
}
