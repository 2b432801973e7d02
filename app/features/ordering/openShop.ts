import { OrderManager } from '@/features/draft/OrderManager';
import type { User } from '@/models/accounts/User';
import type { Business } from '@/models/business/Business';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/**
 * Begins an order with a shop, perhaps because of somebody who works there, or with somebody who works alone, and shows what
 * there is. What was chosen there stays.
 */
export function openShop(navigation: Navigation, business: Business | null, professional: User | null = null) {
  const manager = OrderManager.getInstance();
  const alone = business ? null : professional;
  const isSame =
    manager.isOpen && manager.businessId === (business?.id ?? null) && manager.userId === (alone?.id ?? null);
  const me = ApplicationManager.getInstance().getUser();
  if (!isSame) manager.initializeForCustomerUserSale(me, professional, business);
  return navigate(navigation, Screens.CUSTOMER_ORDER_SALE, {
    professionalSerialized: business ? professional?.getSerialized() : undefined,
  });
}
