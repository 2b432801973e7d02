import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { OrderManager } from './OrderManager';

/** From now on the order is sold from the menu that goes with its customer. */
export const syncCatalogMenuSelection = (order: OrderManager) =>
  order.setCatalogMenuId(
    ApplicationManager.getInstance().resolveOrderSaleCatalogMenuId(order.requestCustomer?.catalogMenuId ?? null),
  );
