/*
 * Sets up a signed-in till for tests against a cloud opened for them, and returns one object with
 * both sides in reach. The order matters: the cloud supplies the user and the business, the app
 * must hold both before the catalog is loaded, and the catalog must be there before lines can be
 * made. Lines, totals and saves all work on the single order held by the OrderManager, so a test
 * has to start a sale before it asks for totals or saves.
 */
import { openTestCloud } from '@cloud/testing';
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrdersApi } from '@/api/orders';
import { OrderProduct } from '@/models/orders/OrderProduct';

const client = ConnectionManager.getInstance(OrdersApi);

/** The demo café with its administrator at the till, and a cloud of its own behind it. */
export async function openTestShop() {
  const cloud = await openTestCloud();
  const { ApplicationManager } = await import('@/shell/session/ApplicationManager');
  const { EventManager } = await import('@/foundation/EventManager');
  const { ItemManager } = await import('@/features/draft/caches/ItemManager');
  const { OrderManager } = await import('@/features/draft/OrderManager');
  const { user, records } = cloud;
  const business = user.businesses![0];
  const app = ApplicationManager.getInstance();
  app.setUser(user);
  app.setBusiness(business);
  const orders = OrderManager.getInstance();
  const catalog = ItemManager.getInstance();
  // Read once on opening. What a test later changes in the records does not reach the items that
  // line() copies from.
  const { items } = await catalog.getItemsAndCategories(null, business.id);

  return {
    ...cloud,
    app,
    business,
    orders,
    catalog,
    events: EventManager.getInstance(),
    /** Changes what the business has chosen, where no screen does. */
    choose(options: object) {
      // This changes the cloud's row alone; what the app holds has to be changed separately.
      const [row] = records.list('entity-options', `businesses/${Number(business.id)}`);
      records.update(row, options);
    },
    /** A line as the item picker makes it. */
    line(name: string, fields: Partial<OrderProduct> = {}) {
      const item = items.find(one => one.name === name);
      if (!item) throw new Error(`The café does not sell ${name}`);
      // The fields go on last, so they win over what the item has set.
      return Object.assign(new OrderProduct().loadFromItem(item), fields);
    },
    async total() {
      orders.setOrderTotals(await client.retrieveOrderTotals(user.id, orders.getOrder()!));
      return orders.getOrder()!;
    },
    async save() {
      const order = orders.getOrder()!;
      const saved = order.id
        ? await client.editOrder(user.id, order.id, order, 'in-progress')
        : await client.createOrder(user.id, order, 'in-progress');
      orders.setSavedOrder(saved, orders.getOrderGeneration());
      return saved;
    },
  };
}
