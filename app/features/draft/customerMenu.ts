import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogMenusApi } from '@/api/catalogMenus';
import { error } from '@/foundation/logs/errors';
import type { CatalogMenu } from '@/models/catalog/CatalogMenu';
import type { Order } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { OrderInProgress } from './OrderInProgress';
import type { OrderManager } from './OrderManager';

/** Whose menu the sale is priced by: the one of everybody, or the customer's own. */
type MenuMode = 'general' | 'customer';
type Sold = Pick<Order, 'catalogMenuId' | 'requestCustomer'>;

const ownMenuOf = ({ requestCustomer }: Sold) => requestCustomer?.catalogMenuId ?? null;

export const menuModeOf = (order: Sold): MenuMode =>
  order.catalogMenuId !== null && order.catalogMenuId === ownMenuOf(order) ? 'customer' : 'general';

const resolve = (ownMenuId: number | null) => ApplicationManager.getInstance().resolveOrderSaleCatalogMenuId(ownMenuId);

export const applyMenuMode = (order: OrderManager, mode: MenuMode) =>
  order.setCatalogMenuId(mode === 'customer' ? ownMenuOf(order) : resolve(null));

/** From now on the order is sold from the menu that goes with its customer. */
export const syncCatalogMenuSelection = (order: OrderInProgress) => {
  order.catalogMenuId = resolve(ownMenuOf(order));
};

const MINUTE_MS = 60_000;

/**
 * Sells from the menu of now. What is saved keeps its price; while somebody has been told what the rest costs, that holds,
 * too. Answers whether the menu has changed.
 */
export function turnToMenuOfNow(order: OrderManager): boolean {
  const { catalogMenuId } = order;
  if (!order.hasSale() || [...order.products, ...order.services].some(({ id }) => !id)) return false;
  // The cashier may have chosen the general menu for somebody who has her own.
  applyMenuMode(order, menuModeOf(order));
  return order.catalogMenuId !== catalogMenuId;
}

/** Which menus there are, and which of them have hours. */
export async function learnMenus(): Promise<readonly CatalogMenu[]> {
  const application = ApplicationManager.getInstance();
  const owner = application.getOwner();
  if (!owner) return [];
  const { userId, businessId } = owner;
  const menus = await ConnectionManager.getInstance(CatalogMenusApi).retrieveCatalogMenus(userId, businessId);
  application.keepScheduledMenus(businessId, menus);
  return menus;
}

/** Keeps to the menu of now: also a till that nobody touches hands back in time. Returns what ends it. */
export function followMenuOfNow(order: OrderManager, onChanged: () => void): () => void {
  if (!ApplicationManager.getInstance().isApplicationModeProfessional()) return () => {};
  const turn = () => {
    if (turnToMenuOfNow(order)) onChanged();
  };
  const everyMinute = setInterval(turn, MINUTE_MS);
  learnMenus().then(turn, failure => error('followMenuOfNow', failure));
  return () => clearInterval(everyMinute);
}
