import { calculateLiteCart } from '@/features/draft/liteCart';
import { OrderManager } from '@/features/draft/OrderManager';
import type { Order } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

// The sale in progress at the simple till is the one of the device, so that a customer or a scanned item reaches it, too.

const app = () => ApplicationManager.getInstance();
const draft = () => OrderManager.getInstance();

/** Whether the prices of the catalog have their taxes in them. */
export const hasTaxInPrices = () => app().getEntityOption()?.taxSaleIncluded === true;

export function beginSale() {
  draft().initializeForSale(app().getUser(), app().getBusiness());
}

/** The one in progress; a new one where there is none, or where another screen has left a saved order. */
export function readSale(): Order {
  if (!draft().hasOpenSale()) beginSale();
  return draft().getOrder()!;
}

export const totalsOf = ({ products }: Order) => calculateLiteCart(products ?? [], hasTaxInPrices());
