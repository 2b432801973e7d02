import { error } from '@/foundation/logs/errors';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { CatalogMenuSessionCache } from '../caches/CatalogMenuSessionCache';
import { OrderManager } from '../order/OrderManager';

/** Whose menu the sale is priced by: the one of everybody, or the customer's own. */
export type MenuMode = 'general' | 'customer';
export interface MenuSelection {
  activeCatalogMenuId: number | null;
  menuMode: MenuMode;
}

const app = () => ApplicationManager.getInstance();
const customerMenuId = () => OrderManager.getInstance().getOrder()?.requestCustomer?.catalogMenuId ?? null;

/** A saved order keeps the menu that it was sold from. */
export function readMenuSelection(): MenuSelection {
  const activeCatalogMenuId = OrderManager.getInstance().getCatalogMenuId();
  const isOwn = activeCatalogMenuId !== null && activeCatalogMenuId === customerMenuId();
  return { activeCatalogMenuId, menuMode: isOwn ? 'customer' : 'general' };
}

/** The menu that goes with the customer of the order, which from now on is sold from it. */
export function syncCatalogMenuSelection(): MenuSelection {
  const activeCatalogMenuId = app().resolveOrderSaleCatalogMenuId(customerMenuId());
  OrderManager.getInstance().setCatalogMenuId(activeCatalogMenuId);
  return readMenuSelection();
}

export function applyMenuMode(menuMode: MenuMode): MenuSelection {
  const activeCatalogMenuId = menuMode === 'customer' ? customerMenuId() : app().getDefaultCatalogMenuId();
  OrderManager.getInstance().setCatalogMenuId(activeCatalogMenuId);
  return { activeCatalogMenuId, menuMode };
}

/** Before each request: the server must price by the menu that the cashier sees. */
export const confirmMenu = ({ activeCatalogMenuId, menuMode }: MenuSelection) =>
  OrderManager.getInstance().setCatalogMenuId((menuMode === 'customer' && customerMenuId()) || activeCatalogMenuId);

/** Modifiers have prices of their own in a menu, so its items are fetched before they are asked for. */
export const loadMenu = ({ activeCatalogMenuId }: MenuSelection) => {
  if (activeCatalogMenuId)
    CatalogMenuSessionCache.ensureLoaded(activeCatalogMenuId).catch(failure =>
      error('OrderSaleView/loadMenu', failure),
    );
};
