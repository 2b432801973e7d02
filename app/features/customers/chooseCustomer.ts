/*
 * Passes a customer on to where one is needed: `chooseCustomer` announces her by an event that
 * depends on the flow, `startOrderFor` puts her on the sale and opens its screen. Both share the
 * one OrderManager.
 */
import { CustomerManager } from '@/features/draft/caches/CustomerManager/CustomerManager';
import { OrderFlow, OrderManager } from '@/features/draft/OrderManager';
import { saleScreen } from '@/features/draft/saleScreen';
import { EventManager, EventType } from '@/foundation/EventManager';
import type { Customer } from '@/models/customers/Customer';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** Hands a chosen customer to whoever asked for one. */
export function chooseCustomer(customer: Customer, flow: OrderFlow = OrderFlow.SALE) {
  CustomerManager.getInstance().syncUnsyncedCustomerInBackground(customer);
  const events = EventManager.getInstance();
  if (flow === OrderFlow.SUBSCRIPTION) events.dispatchEvent(EventType.SUBSCRIPTION_CUSTOMER, { customer });
  else if (flow === OrderFlow.INVOICE) events.dispatchEvent(EventType.INVOICE_CUSTOMER, { customer });
  else {
    // Only an open order takes her directly. The event goes out either way, and after that call.
    const order = OrderManager.getInstance();
    if (order.isOpen) order.setRequestCustomer(customer);
    events.dispatchEvent(EventType.ORDER_CUSTOMER, { customer });
  }
}

/** Begins a sale for her, or goes on with the one in progress. */
export function startOrderFor(customer: Customer, navigation: Navigation) {
  // The sale is set up before `sellTo` needs it. If it already belongs to customer 8 and she is
  // chosen again, `sellTo` is skipped; a customer without an id cannot be compared, so it is
  // called for her each time.
  const order = OrderManager.getInstance();
  const app = ApplicationManager.getInstance();
  if (!order.hasSale()) order.initializeForSale(app.getUser(), app.getBusiness());
  // Hers goes on as it is.
  if (!customer.id || order.requestCustomerId !== customer.id) order.sellTo(customer);
  navigate(navigation, saleScreen());
}
