/*
 * Exercises the customer part without rendering it: handlers are called directly on instances
 * built from hand-made props. The `change` of the fake till runs its callback at once on the
 * shared OrderManager, so each result can be read straight afterwards.
 */
import { menuModeOf } from '@/features/draft/customerMenu';
import { OrderManager } from '@/features/draft/OrderManager';
import { Customer } from '@/models/customers/Customer';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { SaleCustomer } from './SaleCustomer';
import type { SalePartProps } from './SalePart';

it('sells from the menu of the customer, or from the one of everybody when the cashier wants that', () => {
  // A customer's own menu wins, and 7 stands in for the general one where the argument is null or
  // undefined.
  jest.spyOn(ApplicationManager.getInstance(), 'resolveOrderSaleCatalogMenuId').mockImplementation(own => own ?? 7);
  const orders = OrderManager.getInstance();
  const till = { change: (run: (order: OrderManager) => void) => run(orders) };
  // Each call takes the order as it is at that moment, so an instance made earlier still holds the
  // earlier customer. The last step needs this: `before` was drawn without a customer, so its
  // refresh sees null become 12 and goes back to her menu.
  const drawn = () => new SaleCustomer({ order: orders.getOrder(), till } as SalePartProps);
  const now = () => {
    const order = orders.getOrder()!;
    return [order.catalogMenuId, menuModeOf(order)];
  };
  orders.initializeForSale(null, null);
  const before = drawn();
  before.handleOnCustomerChange({ customer: new Customer().deserialize({ id: 3, catalogMenuId: 12 }) });
  expect(now()).toEqual([12, 'customer']);
  drawn().handleToggleMenuMode();
  expect(now()).toEqual([7, 'general']);
  // Somebody has corrected her phone number.
  const corrected = new Customer().deserialize({ id: 3, catalogMenuId: 12, note: 'New number' });
  // Her menu is 12 before and after the edit, so the cashier's switch to the general one has to
  // survive.
  drawn().handleOnCustomerEdited({ action: 'update', customer: corrected });
  expect(now()).toEqual([7, 'general']);
  // Coming back from another screen changes nothing, unless the customer has got another menu there.
  drawn().refresh();
  expect(now()).toEqual([7, 'general']);
  before.refresh();
  expect(now()).toEqual([12, 'customer']);
});
