/*
 * Fills the shared OrderManager with a fresh draft made from an existing service: its
 * professional, the given customer and those of its items that the catalogue still holds. The
 * catalogue is awaited before this function touches the draft, so a failed load rejects without
 * having started a new one.
 */
import { ItemManager } from '@/features/draft/caches/ItemManager';
import { OrderManager } from '@/features/draft/OrderManager';
import type { Customer } from '@/models/customers/Customer';
import type { Service } from '@/models/orders/Service';
import { OrderType } from '@/models/orders/values';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** Begins the next appointment of a customer with what was done in this one, or would have been, by the same person. */
export async function bookAgain(service: Service, customer: Customer | null) {
  const application = ApplicationManager.getInstance();
  const [user, business] = [application.getUser(), application.getBusiness()];
  const professional = service.professionalUser ?? user;
  if (!professional) return;
  // With a business of id 5 this is [null, 5]; without one it is [user id, null].
  const owner = [business ? null : user?.id, business?.id ?? null] as const;
  const { items } = await ItemManager.getInstance().getItemsAndCategories(...owner, true);
  const manager = OrderManager.getInstance();
  manager.initializeWithSelfProfessional(OrderType.LOCAL, professional, business);
  manager.setRequestCustomer(customer);
  for (const { itemId } of service.serviceItems ?? []) {
    const item = items.find(({ id }) => id === itemId);
    // An item that isn't found is skipped without notice.
    if (item) manager.addServiceItem(item);
  }
}
