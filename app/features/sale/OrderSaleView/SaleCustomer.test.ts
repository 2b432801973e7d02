/** @jest-environment node */
import '@cloud/testPage';
import { openTestShop } from '@/features/draft/testing';
import { Customer } from '@/models/customers/Customer';
import { MembershipVerificationResult } from '@/models/subscriptions/SubscriptionCode';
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

it('lets a customer go with the plate that was taken for hers, and nobody whom the cashier has chosen', async () => {
  const { orders, user, business, close } = await openTestShop();
  const [{ SaleCustomer }, { SaleMembership }] = await Promise.all([
    import('./SaleCustomer'),
    import('./SaleMembership'),
  ]);
  const known = new MembershipVerificationResult().deserialize({ customers: [{ id: 3 }] });
  jest.spyOn(SaleMembership.prototype, 'findByCar').mockResolvedValue(known);
  const screen = { change: (run: (order: typeof orders) => void) => run(orders) } as unknown as SaleScreen;
  const customer = new SaleCustomer(screen);
  orders.initializeForSale(user, business);
  orders.appendMetadata({ licensePlate: 'FK 1185' });
  await customer.handleOnVehicleSeen('FK 1185');
  expect(orders.requestCustomer?.id).toBe(3);
  customer.handleOnVehicleRemoved('FK 1185');
  expect(orders.requestCustomer?.id).not.toBe(3);
  await customer.handleOnVehicleSeen('FK 1185');
  customer.handleOnCustomerChange({ customer: new Customer().deserialize({ id: 4 }) });
  customer.handleOnVehicleRemoved('FK 1185');
  expect(orders.requestCustomer?.id).toBe(4);

  // A plate that was corrected before anybody knew whose it is.
  orders.initializeForSale(user, business);
  orders.appendMetadata({ licensePlate: 'FK 1185' });
  const answer = customer.handleOnVehicleSeen('FK 1185');
  orders.removeMetadata(0);
  await answer;
  expect(orders.requestCustomer?.id).not.toBe(3);
  await close();
});
