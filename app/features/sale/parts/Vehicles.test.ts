/*
 * Checks how a plate leads to a customer and a membership, with the requests to the service
 * replaced by fixed answers. Handlers are called directly on parts that were never mounted, and a
 * small fake till applies changes at once to the shared OrderManager. Because that manager is
 * shared, each scenario starts a sale of its own with initializeForSale.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { SubscriptionsApi } from '@/api/subscriptions';
import { startOrderFor } from '@/features/customers/chooseCustomer';
import { OrderManager } from '@/features/draft/OrderManager';
import { provideSession, session } from '@/foundation/session';
import { Customer } from '@/models/customers/Customer';
import { MembershipVerificationResult } from '@/models/subscriptions/SubscriptionCode';
import { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import type { Navigation } from '@/shell/navigation/navigate';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { findMembership } from '../sellTo';
import { Membership } from './Membership';
import type { SalePartProps } from './SalePart';
import { Vehicles } from './Vehicles';

// Customer 3 is found by the plate and goes when the plate goes. The second time the cashier picks
// customer 4 in between, so removing the same plate must leave 4 alone.
it('lets a customer go with the plate that was taken for hers, and nobody whom the cashier has chosen', async () => {
  const known = new MembershipVerificationResult().deserialize({ customers: [{ id: 3 }] });
  jest.spyOn(SubscriptionsApi.prototype, 'verifyMembership').mockResolvedValue(known);
  const orders = OrderManager.getInstance();
  const till = { change: (run: (order: OrderManager) => void) => run(orders) };
  const cars = new Vehicles({ till } as SalePartProps);
  orders.initializeForSale(null, null);
  // The plate has to be on the order before the handler runs, since an answer for a plate that is
  // no longer there is dropped.
  orders.appendMetadata({ licensePlate: 'FK 1185' });
  await cars.handleOnVehicleSeen('FK 1185');
  expect(orders.requestCustomerId).toBe(3);
  cars.handleOnVehicleRemoved('FK 1185');
  expect(orders.requestCustomerId).toBeNull();
  await cars.handleOnVehicleSeen('FK 1185');
  orders.sellTo(new Customer().deserialize({ id: 4 }));
  cars.handleOnVehicleRemoved('FK 1185');
  expect(orders.requestCustomerId).toBe(4);

  // A plate that was corrected before anybody knew whose it is.
  orders.initializeForSale(null, null);
  orders.appendMetadata({ licensePlate: 'FK 1185' });
  // Not awaited yet: the plate is removed while the request is still under way, and the late
  // answer must not bring in customer 3.
  const answer = cars.handleOnVehicleSeen('FK 1185');
  orders.removeMetadata(0);
  await answer;
  expect(orders.requestCustomerId).toBeNull();
});

it('finds out who drives a car that came while the network was gone', async () => {
  const known = new MembershipVerificationResult().deserialize({ customers: [{ id: 3 }] });
  // Only the first request fails; line by line the test then swaps in a real answer, as if the
  // network had returned.
  const ask = jest.spyOn(SubscriptionsApi.prototype, 'verifyMembership').mockRejectedValueOnce(new Error('No answer'));
  const order = OrderManager.getInstance();
  const till = { change: (run: (order: OrderManager) => void) => run(order) };
  // The order in these props is the live manager, so componentDidUpdate sees the plate that is
  // added later.
  const during = (isCutOff: boolean) => ({ till, order, totals: { isCutOff } }) as unknown as SalePartProps;
  const cars = new Vehicles(during(false));
  order.initializeForSale(null, null);
  order.appendMetadata({ licensePlate: 'FK 1185' });
  await cars.handleOnVehicleSeen('FK 1185');
  expect(order.requestCustomerId).toBeNull();
  ask.mockResolvedValue(known);
  // The argument stands for the earlier props. Cut off before and not cut off now is the one
  // change that asks again.
  cars.componentDidUpdate(during(true));
  // componentDidUpdate does not hand back its promise, so a timer lets the pending answers settle
  // before the check.
  await new Promise(resolve => setTimeout(resolve));
  expect(order.requestCustomerId).toBe(3);
});

// Three ways to the same member must end in the same sale. She holds membership 1, active but
// paused until tomorrow, and membership 2, whose payment failed; each way has to pick 2 and put
// its fee of 39 on the order as the one product.
it('charges a member whose fee is due alike, whether she is found by her name, by her car or on her page', async () => {
  jest.spyOn(ApplicationManager.getInstance(), 'hasManagementMemberships').mockReturnValue(true);
  provideSession({ ...session(), getOwner: () => ({ userId: null, businessId: 7 }) });
  const member = (id: number, more: object) => ({
    ...{ id, requestCustomerId: 3, subscription: { name: 'Club', price: 39 } },
    ...more,
  });
  // A day in milliseconds, so the pause is still running during the test.
  const pausedUntil = new Date(Date.now() + 86_400_000);
  const held = [member(1, { status: 'active', pausedUntil }), member(2, { status: 'payment-failed' })];
  // Two customers share the car, but both memberships belong to customer 3, which is what settles
  // who drives.
  const known = new MembershipVerificationResult().deserialize({
    customers: [{ id: 3 }, { id: 4 }],
    memberships: held,
  });
  jest.spyOn(SubscriptionsApi.prototype, 'verifyMembership').mockResolvedValue(known);
  // The search by customer gives the same memberships as the one by plate, so a difference in the
  // results can come only from the code under test.
  jest
    .spyOn(ConnectionManager.getInstance(SubscriptionsApi), 'advancedSearchBusinessSubscriptionSubscribers')
    .mockResolvedValue(known.memberships);
  const order = OrderManager.getInstance();
  const till = { change: (run: (order: OrderManager) => void) => run(order) };
  // Begins an empty sale for each way, so the fee from one cannot be counted in the next.
  const sold = async (find: () => Promise<void>) => {
    order.initializeForSale(null, null);
    await find();
    return [order.requestSubscriptionSubscriberId, order.products.map(({ price }) => price)];
  };
  const byCar = await sold(() => {
    order.appendMetadata({ licensePlate: 'FK 1185' });
    return new Vehicles({ till } as SalePartProps).handleOnVehicleSeen('FK 1185');
  });
  const byName = await sold(() => {
    order.setRequestCustomer(known.customers[0]);
    return findMembership(till, known.customers[0]);
  });
  // Here the sale is started from outside the till, and the Membership part has to notice it on
  // its next update.
  const onHerPage = await sold(async () => {
    startOrderFor(known.customers[0], { dispatch: () => {} } as unknown as Navigation);
    const props = { till, order, totals: {} } as unknown as SalePartProps;
    new Membership(props).componentDidUpdate(props);
    await new Promise(resolve => setTimeout(resolve));
  });
  expect([byCar, byName, onHerPage]).toEqual(new Array(3).fill([2, [39]]));
});

// Membership 1 belongs to FK 1185 and membership 2 to FK 2000. Plates typed without the space must
// still match, and a car that neither was sold for leaves the last choice standing.
it('sells by the membership of the car that stands there where a customer has one for each of hers', async () => {
  const member = (id: number, licensePlate: string) => ({
    ...{ id, requestCustomerId: 3, status: 'active', subscription: { vehicleRequired: true } },
    details: [{ userVehicle: { id, licensePlate } }],
  });
  const held = ['FK 1185', 'FK 2000'].map((plate, at) =>
    new SubscriptionSubscriber().deserialize(member(at + 1, plate)),
  );
  jest
    .spyOn(ConnectionManager.getInstance(SubscriptionsApi), 'advancedSearchBusinessSubscriptionSubscribers')
    .mockResolvedValue(held);
  const order = OrderManager.getInstance();
  const till = { change: (run: (order: OrderManager) => void) => run(order) };
  const customer = new Customer().deserialize({ id: 3 });
  order.initializeForSale(null, null, customer);
  await findMembership(till, customer);
  const cars = new Vehicles({ till } as SalePartProps);
  const sell = async (licensePlate: string) => {
    // Replaces the list instead of adding to it, so a single car stands there at a time.
    order.metadata = [{ licensePlate }];
    await cars.handleOnVehicleSeen(licensePlate);
    return order.requestSubscriptionSubscriberId;
  };
  // The calls run from left to right on one sale: the first moves it to 2, the second back to 1,
  // and the unknown plate keeps that 1.
  expect([await sell('FK2000'), await sell('FK1185'), await sell('VX 7390')]).toEqual([2, 1, 1]);
});
