import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogMenusApi } from '@/api/catalogMenus';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { OrderManager } from './OrderManager';

/** From now on the order is sold from the menu that goes with its customer. */
export const syncCatalogMenuSelection = (order: OrderManager) =>
  order.setCatalogMenuId(
    ApplicationManager.getInstance().resolveOrderSaleCatalogMenuId(order.requestCustomer?.catalogMenuId ?? null),
  );

/** Learns which menus have hours, and sells from the one of now while the order is empty. Answers whether it has changed. */
export async function followMenuOfNow(order: OrderManager): Promise<boolean> {
  const application = ApplicationManager.getInstance();
  const owner = application.getOwner();
  if (!owner || !application.isApplicationModeProfessional()) return false;
  const { userId, businessId } = owner;
  const menus = await ConnectionManager.getInstance(CatalogMenusApi).retrieveCatalogMenus(userId, businessId);
  application.keepScheduledMenus(businessId, menus);
  const { catalogMenuId } = order;
  if (order.id || order.products.length || order.services.length) return false;
  syncCatalogMenuSelection(order);
  return order.catalogMenuId !== catalogMenuId;
}
