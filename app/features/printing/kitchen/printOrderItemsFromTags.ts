import { ConnectionManager } from '@/api/ConnectionManager';
import { TablesApi } from '@/api/tables';
import { error } from '@/foundation/logs/errors';
import { type Order, OrderStatus } from '@/models/orders/Order';
import type { RestaurantTableSession } from '@/models/tables/RestaurantTableSession';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { isMoneyBack } from '../documents/cardReceipt';
import { buildPrintOrderKitchen, buildPrintOrderTasks } from '../documents/kitchenTicket';
import { buildLegibly } from '../escpos/paperText';
import { print } from '../print';
import { outbox } from '../queue/Outbox';
import { addressOf } from '../queue/transmit';
import { buildCategorizedItemsFromOrder, isNews } from './comparison';
import { type Detail, getDetails } from './details';
import { type OnlineProxyOptions, type Route, routeByTags } from './routes';
import { TicketMemory } from './TicketMemory';

const memory = new TicketMemory();
outbox.onTicketKept = memory.save;
outbox.onTicketDropped = memory.forget;

export async function resolveOrderTableSession(order: Order): Promise<RestaurantTableSession | null> {
  const owner = ApplicationManager.getInstance().getOwner();
  if (!order.restaurantTableSessionId || !owner) return null;
  const { userId, businessId } = owner;
  const client = ConnectionManager.getInstance(TablesApi);
  try {
    const session = await client.getTableSession(userId, businessId, order.restaurantTableSessionId);
    const table = session.restaurantTable;
    if (table?.restaurantFloorplanId && !table.floorPlan?.name)
      try {
        table.floorPlan = await client.retrieveFloorPlan(userId, businessId, table.restaurantFloorplanId);
      } catch (failure) {
        error('resolveOrderTableSession/floorPlan', failure);
      }
    return session;
  } catch (failure) {
    error('resolveOrderTableSession', failure);
    return null;
  }
}

/** Another device may have told the kitchen of it. */
const mayBeKnown = (order: Order) =>
  !!order.transactions?.length ||
  !!order.hasTransactions ||
  order.isEcommerceOrder() ||
  order.isExternalProviderOrder();

/** Takes down what the printer is told now, and answers what it knew before; null when there is nothing new. */
function tell({ printer, order }: Route, details: Detail[]) {
  const ticket = order.id ? { orderId: order.id, printer: addressOf(printer) } : undefined;
  const told = ticket ? memory.find(ticket) : null;
  const isCanceled = order.orderStatus === OrderStatus.CANCELED;
  const before = told && !told.isCanceled ? told.details : null;
  // Another device has told the kitchen, before the money went back.
  if (!told && !isCanceled && order.transactions?.some(isMoneyBack)) return null;
  const hasNews = isCanceled
    ? before || (!told && mayBeKnown(order))
    : JSON.stringify(before ?? []) !== JSON.stringify(details);
  if (!hasNews) return null;
  if (ticket) memory.keep(ticket, { record: printer.toJSON(), details, isCanceled });
  return { ticket, before, isCanceled };
}

async function printTicket(route: Route, session: RestaurantTableSession | null) {
  const { printer, order, tags } = route;
  const details = getDetails(order);
  const news = tell(route, details);
  if (!news) return;
  const { ticket, before, isCanceled } = news;
  const hasReceiptHeader = tags.some(tag => tag.showReceiptHeaders);
  const hasOrderInformation = tags.some(tag => tag.showReceiptOrderInformation);
  const width = printer.getPrinterSize();

  const build = async () => {
    if (!before && !isCanceled && !hasReceiptHeader && !hasOrderInformation)
      return buildPrintOrderKitchen(order, width, session);
    const { tasks, comparison } = isCanceled
      ? buildCategorizedItemsFromOrder(order, [], before ?? details)
      : buildCategorizedItemsFromOrder(order, details, before);
    const hasOnlyNews = comparison !== null && tags.every(tag => tag.printOnlyChanges);
    const shown = hasOnlyNews ? tasks.filter(task => isNews(task, comparison)) : tasks;
    return buildPrintOrderTasks(order, shown, width, comparison, {
      session,
      hasReceiptHeader,
      hasOrderInformation,
      isCanceled,
    });
  };
  const document = await buildLegibly(build).catch(async failure => {
    if (ticket) await memory.forget(ticket);
    throw failure;
  });
  const copies = tags.some(tag => tag.printTwoCopies) ? [...document, ...document] : document;
  await print(printer, copies, 'normal', false, ticket);
}

/**
 * Tells the kitchen: each printer receives one ticket with the lines whose tags name it, and later only what has
 * changed. It may be called at every step of an order.
 */
export async function printOrderItemsFromTags(
  order: Order,
  _unused: null = null,
  options: OnlineProxyOptions = {},
): Promise<void> {
  await memory.load();
  const told = order.id && !options.onlineProxy ? memory.printersOf(order.id) : [];
  const [routes, session] = await Promise.all([routeByTags(order, options, told), resolveOrderTableSession(order)]);
  const prints = await Promise.allSettled(routes.map(route => printTicket(route, session)));
  const failed = prints.find(one => one.status === 'rejected');
  if (failed) throw failed.reason;
}
