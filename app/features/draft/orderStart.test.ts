/*
 * Drives orders through the shared OrderManager and checks what each way of starting one leaves
 * behind: its source, payment, buyer and price list, and what is kept or dropped when the buyer
 * changes. Steps go in through the manager's methods and the result is read back with getOrder,
 * which hands out a copy. Manager and application are singletons, so state would pass from one
 * test to the next without the release in between. The order of calls matters within a test, since
 * a later start replaces or sets aside what an earlier one built.
 */
import { User } from '@/models/accounts/User';
import { Business } from '@/models/business/Business';
import { Customer } from '@/models/customers/Customer';
import { OrderDiscount } from '@/models/orders/OrderDiscount';
import { OrderProduct } from '@/models/orders/OrderProduct';
import { Address } from '@/models/places/Address';
import { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { OrderManager } from './OrderManager';

const app = ApplicationManager.getInstance();
const orders = OrderManager.getInstance();
// The spies sit on the one ApplicationManager and would still answer in the next test; the release
// drops the draft that the last test left.
beforeEach(() => {
  jest.restoreAllMocks();
  orders.release();
});

const card = { id: 4, default: true };
const consumer = new User().deserialize({ id: 1, paymentMethods: [card] });
const withCards = { entityMeta: { allowedCardPayment: true } };

// Focus is asked before mode, and mode before role: an administrator at the pos is still a
// cashier. The role decides only in the two rows where the mode is professional and the focus is
// neither kiosk nor pos.
test.each([
  ['customer_kiosk', 'professional', null, 'kiosk'],
  ['pos', 'professional', 'administrator', 'cashier'],
  ['none', 'professional', 'manager', 'manager'],
  ['none', 'professional', 'professional', 'professional'],
  ['none', 'customer', null, 'customer'],
])('in focus %s and %s mode a %s starts orders as %s', (focus, mode, role, source) => {
  jest.spyOn(app, 'getApplicationFocus').mockReturnValue(focus);
  jest.spyOn(app, 'isApplicationModeProfessional').mockReturnValue(mode === 'professional');
  jest.spyOn(app, 'isApplicationModeCustomer').mockReturnValue(mode === 'customer');
  jest.spyOn(app, 'resolveEntity').mockReturnValue({ entity: 'business', entityId: 1, role, businessUser: null });
  orders.initializeForSale(null, null);
  expect(orders.getOrder()!.sourceEntity).toBe(source);
});

// The business is the seller where there is one, so in the second row the professional's cards do
// not count. In the third the seller would take cards, but user 2 has no default payment method,
// and the order stays at present.
test.each([
  ['a business that takes cards', consumer, withCards, {}, 'online'],
  ['one that does not, whatever its professional does', consumer, {}, withCards, 'present'],
  ['a consumer without a saved card', new User().deserialize({ id: 2 }), withCards, {}, 'present'],
])('%s is paid accordingly', (_, requestUser, business, professional, accepted) => {
  const seller = new Business().deserialize({ id: 7, type: 'registered', ...business });
  const professionalUser = new User().deserialize({ id: 8, ...professional });
  orders.initializeForCustomerUserSale(requestUser, professionalUser, seller);
  expect(orders.getOrder()).toMatchObject({
    paymentAcceptType: accepted,
    businessId: 7,
    userId: null,
    type: 'take-out',
  });
  // For a registered business it is again the business that is asked about cards, so choosing the
  // professional must not change how the order is paid.
  orders.setProfessionalUser('local', professionalUser);
  expect(orders.getOrder()).toMatchObject({ paymentAcceptType: accepted });
  expect(orders.getProfessionalUser()).toBe(professionalUser);
});

test('an order without anything in it is still an order, until it is released', () => {
  orders.initialize('local', null);
  const order = orders.getOrder()!;
  expect(order).toMatchObject({ behavior: null, type: 'local', products: [] });
  // Writing to what getOrder returned must not reach the draft, so the next read still has no
  // notes.
  order.notes = 'Only on this copy';
  expect(orders.getOrder()!.notes).toBeNull();
  orders.release();
  expect(orders.getOrder()).toBeNull();
});

test('a save that is answered after the next sale has begun does not touch it', () => {
  orders.initializeForSale(null, null);
  // The generation is what a request remembers of its sale. The second start makes this one stale,
  // so the answer with id 12 is dropped; given the current generation, the same answer is taken
  // and the sale no longer counts as open.
  const generation = orders.getOrderGeneration();
  const saved = orders.getOrder()!.copyWith({ id: 12 });
  orders.initializeForSale(null, null);
  orders.setSavedOrder(saved, generation);
  expect([orders.getOrder()!.id, orders.hasOpenSale()]).toEqual([null, true]);
  orders.setSavedOrder(saved, orders.getOrderGeneration());
  expect([orders.getOrder()!.id, orders.hasOpenSale()]).toEqual([12, false]);
});

test('a sale goes on where it can, and a booking that nobody has finished is none', () => {
  const [own, other] = [5, 6].map(id => new SubscriptionSubscriber().deserialize({ id }));
  // Three answers in a row: is there a sale, could membership 5 join it, could membership 6. A
  // booking gives none, a sale begun for 5 takes only 5, and a plain sale takes either.
  const joined = () => [orders.hasSale(), orders.hasOpenSale(own), orders.hasOpenSale(other)];
  orders.initializeWithSelfProfessional('local', consumer, null);
  expect(joined()).toEqual([false, false, false]);
  orders.initializeForSubscription(null, null, own);
  expect(joined()).toEqual([true, true, false]);
  orders.initializeForSale(null, null);
  expect(joined()).toEqual([true, true, true]);
});

test('a sale waits while the next visit is booked, and goes on as it was', () => {
  const visit = () => orders.initializeWithSelfProfessional('local', consumer, null);
  orders.initializeForSale(null, null);
  orders.setProducts('unassigned', null, [new OrderProduct().copyWith({ itemId: 5, quantity: 2 })]);
  orders.setNotes('For later');
  const [before, generation] = [orders.getOrder(), orders.getOrderGeneration()];
  visit();
  // The second booking must not put the first one aside in place of the sale, or endBooking would
  // bring back a visit instead of the two items and the note.
  visit();
  expect(orders.getOrder()).toMatchObject({ behavior: 'appointment', products: [], notes: null });
  orders.setSavedOrder(orders.getOrder()!.copyWith({ id: 12 }), orders.getOrderGeneration());
  orders.endBooking();
  expect(orders.getOrder()).toEqual(before);
  // Whatever was asked for the sale before may have been answered for the visit.
  expect(orders.getOrderGeneration()).toBeGreaterThan(generation);
  // A new sale leaves nothing waiting, so ending a booking now must not bring the old products
  // back.
  orders.initializeForSale(null, null);
  orders.endBooking();
  expect(orders.getOrder()!.products).toEqual([]);
});

test('a delivery does not go to the door of whoever was chosen before', () => {
  const customer = (id: number) => new Customer().deserialize({ id });
  const address = (id: number | null) => new Address().deserialize({ id, firstLine: '22 Elm Street' });
  orders.initializeForSale(null, null);
  // An address without an id belongs to no saved customer. It outlives the first naming, because
  // nobody was chosen before whose things would have to go.
  orders.setAddress(address(null));
  orders.setRequestCustomer(customer(3));
  expect(orders.getOrder()!.address).not.toBeNull(); // typed before anybody said her name
  orders.setAddress(address(9));
  orders.setRequestCustomer(customer(3));
  expect(orders.getOrder()!.addressId).toBe(9);
  // Going from 3 to 4 is a change of customer, so the saved address 9 goes, object and id
  // together. Naming 3 again above was no change.
  orders.setRequestCustomer(customer(4));
  expect(orders.getOrder()).toMatchObject({ address: null, addressId: null });
});

test('what one customer has collected pays for nobody else', () => {
  const customer = (id: number) => new Customer().deserialize({ id });
  orders.initializeForSale(null, null, customer(3));
  const [reward, own] = [{ loyaltyRewardId: 8 }, {}].map(more =>
    new OrderDiscount().deserialize({ discount: { name: 'Off', value: 5 }, ...more }),
  );
  // Only the first carries a loyaltyRewardId. On the change to customer 4 it leaves with the
  // credit, while the other discount belongs to the sale and stays.
  orders.setRelatedDiscounts([reward, own]);
  orders.setLoyaltyCreditApply(5, 100);
  orders.setRequestCustomer(customer(3));
  expect(orders.getOrder()).toMatchObject({ relatedDiscounts: [reward, own], loyaltyCreditApplyAmount: 5 });
  orders.setRequestCustomer(customer(4));
  expect(orders.getOrder()).toMatchObject({ relatedDiscounts: [own], loyaltyCreditApplyAmount: null });
});

test('what was added before anybody said her name is done for her, and nothing that is booked for another', () => {
  const customer = (id: number) => new Customer().deserialize({ id });
  const line = () => new OrderProduct().copyWith({ type: 'service', itemId: 5, quantity: 1 });
  orders.initializeForSale(null, null);
  orders.setProducts('assigned', null, [line(), line()]);
  const [, other] = orders.getServices();
  // The second appointment gets customer 7 of its own. The first has none, so it follows the buyer
  // of the sale: 3, then 4, then nobody.
  orders.setServiceForEdition(other);
  orders.setCurrentServiceCustomer(customer(7));
  orders.addToOrder();
  const ids = () => orders.getServices().map(({ customerId }) => customerId);
  for (const [chosen, expected] of [
    [customer(3), [3, 7]],
    [customer(4), [4, 7]],
    [null, [null, 7]],
  ] as const) {
    orders.setRequestCustomer(chosen);
    expect(ids()).toEqual(expected);
    // Whatever is added to the cart brings all its lines again.
    const booked = orders.getServices().map(({ reference }) => line().copyWith({ orderReference: reference }));
    // The lines come back with only their references, so the customer of each appointment has to
    // be found again by reference and not reset to the chosen one.
    orders.setProducts('assigned', chosen, booked);
    expect(ids()).toEqual(expected);
  }
});

test('a sale that is taken out after all goes to nobody’s door', () => {
  orders.initializeForSale(null, null);
  orders.setOrderType('delivery');
  orders.setAddress(new Address().deserialize({ id: 9, firstLine: '22 Elm Street' }));
  // The customer has not changed here; it is the type alone that makes the address go.
  orders.setOrderType('take-out');
  expect(orders.getOrder()).toMatchObject({ type: 'take-out', address: null, addressId: null });
});

test('a membership brings the charge it waits for, and takes it along when it leaves', () => {
  const membership = { id: 5, userId: 1, user: { id: 1 }, subscription: { name: 'Coffee Club', price: 30 } };
  const due = new SubscriptionSubscriber().deserialize({ ...membership, status: 'pending-payment' });
  orders.initializeForSale(null, null);
  orders.attachMembershipToOpenSale(due);
  const products = () => orders.getOrder()!.products!.map(({ type, name, price }) => [type, name, price]);
  expect(products()).toEqual([['renewal', 'Coffee Club', 30]]);
  expect(orders.getOrder()!.requestUser?.id).toBe(1);
  // The renewal is tied to the membership and not to the cart, so an empty list of products does
  // not remove it. Taking the membership away does, and an active one brings no charge.
  orders.setProducts('unassigned', null, []);
  expect(products()).toHaveLength(1);
  orders.setRequestSubscriptionSubscriber(null);
  expect(products()).toEqual([]);
  orders.setRequestSubscriptionSubscriber(due.copyWith({ status: 'active' }));
  expect(products()).toEqual([]);
});

test('whoever has a price list of her own buys by it, however her sale begins', () => {
  const customer = new Customer().deserialize({ id: 3, catalogMenuId: 12 });
  const membership = new SubscriptionSubscriber().deserialize({ id: 5, requestCustomer: customer });
  orders.initializeForSale(null, null, customer);
  expect(orders.getCatalogMenuId()).toBe(12);
  orders.initializeForSubscription(null, null, membership);
  expect(orders.getCatalogMenuId()).toBe(12);
  orders.initializeForSale(null, null);
  expect(orders.getCatalogMenuId()).toBeNull();
  // The open sale has no named customer, so it takes the one of the membership, and her menu 12
  // with her.
  orders.attachMembershipToOpenSale(membership);
  expect(orders.getCatalogMenuId()).toBe(12);
});
