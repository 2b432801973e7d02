import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogMenusApi } from '@/api/catalogMenus';
import { error } from '@/foundation/logs/errors';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { OrderManager } from './OrderManager';

/** From now on the order is sold from the menu that goes with its customer. */
export const syncCatalogMenuSelection = (order: OrderManager) =>
  order.setCatalogMenuId(
    ApplicationManager.getInstance().resolveOrderSaleCatalogMenuId(order.requestCustomer?.catalogMenuId ?? null),
  );

const MINUTE_MS = 60_000;

/** Sells from the menu of now while the order is empty. Answers whether it has changed. */
function turnToMenuOfNow(order: OrderManager): boolean {
  const { catalogMenuId } = order;
  if (!order.isOpen || order.id || order.products.length || order.services.length) return false;
  syncCatalogMenuSelection(order);
  return order.catalogMenuId !== catalogMenuId;
}

/**
 * Learns which menus have hours, and keeps to the one of now: also a till that nobody touches hands back in time.
 * Returns what ends it.
 */
export function followMenuOfNow(order: OrderManager, onChanged: () => void): () => void {
  const application = ApplicationManager.getInstance();
  const owner = application.getOwner();
  if (!owner || !application.isApplicationModeProfessional()) return () => {};
  const { userId, businessId } = owner;
  const turn = () => {
    if (turnToMenuOfNow(order)) onChanged();
  };
  const everyMinute = setInterval(turn, MINUTE_MS);
  ConnectionManager.getInstance(CatalogMenusApi)
    .retrieveCatalogMenus(userId, businessId)
    .then(
      menus => {
        application.keepScheduledMenus(businessId, menus);
        turn();
      },
      failure => error('followMenuOfNow', failure),
    );
  return () => clearInterval(everyMinute);
}
