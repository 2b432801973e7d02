/*
 * Checks how additions survive when an order is opened again, and how a new order takes over the
 * customer, menu and table of the one before. Both tests drive the shared OrderManager through the
 * calls that sales use, then read the resulting order back.
 */
import { OrderManager } from '@/features/draft/OrderManager';
import { Customer } from '@/models/customers/Customer';
import { Order } from '@/models/orders/Order';
import { OrderProduct } from '@/models/orders/OrderProduct';
import { beginAnother, takeAdded } from './addedLines';

test('what was sold and booked here joins the order as a colleague has left it', () => {
  const orders = OrderManager.getInstance();
  const coffee = { id: 1, orderReference: 'coffee', itemId: 4, quantity: 1 };
  const shave = { id: 2, reference: 'shave' };
  const open = (changes: object) =>
    orders.setOrderForUpdate(new Order().deserialize({ id: 9, products: [coffee], services: [shave], ...changes }));
  open({});
  orders.updateProduct(orders.getProductByReference('coffee')!.copyWith({ quantity: 3 }));
  orders.addProduct(new OrderProduct().deserialize({ orderReference: 'cookie', quantity: 1 }));
  // The reference decides what counts as new: haircut is not among the loaded services, while
  // shave is and so is not carried over.
  orders.setServiceForEdition(orders.getServices()[0].copyWith({ id: null, reference: 'haircut' }));
  orders.addToOrder();

  // Has to run before the second open, because it compares the current lines with the loaded
  // order: coffee 3 - 1 leaves 2, and cookie is wholly new.
  const addAgain = takeAdded(orders)!;
  const tea = { id: 3, orderReference: 'tea', quantity: 1 };
  open({ products: [{ ...coffee, quantity: 2 }, tea], services: [] });
  addAgain(orders);
  const { products, services } = orders.getOrder()!;
  // The 2 coffees added here go on top of the colleague's 2, which makes 4; tea stays as it was,
  // and cookie comes last because it is added to the lines already there.
  expect(products!.map(line => [line.orderReference, line.quantity])).toEqual([
    ['coffee', 4],
    ['tea', 1],
    ['cookie', 1],
  ]);
  expect(services!.map(({ reference }) => reference)).toEqual(['haircut']);
});

test('what comes after an order that was closed meanwhile is sold to the same people, from their own menu', () => {
  const orders = OrderManager.getInstance();
  const requestCustomer = new Customer().deserialize({ id: 3, catalogMenuId: 12 });
  // Null leads beginAnother through a plain sale, 5 through a table session; both have to keep the
  // customer and the menu.
  for (const restaurantTableSessionId of [null, 5]) {
    const before = { requestCustomer, requestCustomerId: 3, catalogMenuId: 12, restaurantTableSessionId };
    orders.setOrderForUpdate(new Order().deserialize({ id: 9, ...before }));
    beginAnother(orders);
    expect(orders.getOrder()).toMatchObject({ id: null, ...before });
  }
});
