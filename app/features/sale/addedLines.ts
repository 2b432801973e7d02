import type { OrderManager } from '@/features/draft/OrderManager';
import { toAmount } from '@/models/amounts';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/**
 * Two waiters may take orders for one bill at once, and what both have added is wanted. Takes what was added here since the
 * order came from the server, and answers how to put it on the order as somebody else has left it. A line that stands there
 * already, though it was new here, was saved before: nobody gets it twice. Null if nothing was added.
 */
export function takeAdded({ products, services, loaded }: OrderManager) {
  const known = new Map(loaded?.products?.map(line => [line.orderReference, toAmount(line.quantity)]));
  const added = products.flatMap((line): OrderProduct[] => {
    const quantity = toAmount(line.quantity) - (known.get(line.orderReference) ?? 0);
    return quantity > 0 ? [line.copyWith({ quantity })] : [];
  });
  const booked = new Set(loaded?.services?.map(({ reference }) => reference));
  const visits = services.filter(({ reference }) => !booked.has(reference));
  if (!added.length && !visits.length) return null;
  return (cart: OrderManager) => {
    for (const visit of visits) {
      if (cart.getServiceByReference(visit.reference)) continue;
      cart.setServiceForEdition(visit);
      cart.addToOrder();
    }
    for (const line of added) {
      const held = cart.getProductByReference(line.orderReference);
      if (!held) cart.addProduct(line.copyWith({ id: null }));
      else if (known.has(line.orderReference))
        cart.updateProduct(held.copyWith({ quantity: toAmount(held.quantity) + toAmount(line.quantity) }));
    }
  };
}

/** Another order for the same people, who pay what they were told. */
export function beginAnother(order: OrderManager) {
  const { requestCustomer, restaurantTableSessionId, catalogMenuId } = order;
  const application = ApplicationManager.getInstance();
  const [user, business] = [application.getUser(), application.getBusiness()];
  if (restaurantTableSessionId) order.initializeForTableSession(user, business, restaurantTableSessionId);
  else order.initializeForSale(user, business);
  order.setRequestCustomer(requestCustomer);
  order.setCatalogMenuId(catalogMenuId);
}
