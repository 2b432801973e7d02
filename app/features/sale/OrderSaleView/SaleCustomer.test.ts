/** @jest-environment node */
import '@cloud/testPage';
import { Customer } from '@/models/customers/Customer';
import { openTestShop } from '../testing';
import type { SaleScreen } from './SaleScreen';

it('sells from the menu of the customer, or from the one of everybody when the cashier wants that', async () => {
  const { orders, user, business, app, close } = await openTestShop();
  const { menuModeOf, SaleCustomer } = await import('./SaleCustomer');
  jest.spyOn(app, 'getDefaultCatalogMenuId').mockReturnValue(7);
  const screen = { change: (run: (order: typeof orders) => void) => run(orders) } as unknown as SaleScreen;
  const customer = new SaleCustomer(screen);
  const now = () => {
    const order = orders.getOrder()!;
    return [order.catalogMenuId, menuModeOf(order)];
  };
  orders.initializeForSale(user, business);
  const shown = orders.getOrder()!;
  customer.handleOnCustomerChange({ customer: new Customer().deserialize({ id: 3, catalogMenuId: 12 }) });
  expect(now()).toEqual([12, 'customer']);
  customer.handleToggleMenuMode();
  expect(now()).toEqual([7, 'general']);
  // Coming back from another screen changes nothing, unless the customer has got another menu there.
  customer.refresh(orders.getOrder()!);
  expect(now()).toEqual([7, 'general']);
  customer.refresh(shown);
  expect(now()).toEqual([12, 'customer']);
  await close();
});
