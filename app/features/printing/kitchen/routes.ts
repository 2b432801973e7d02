import { ConnectionManager } from '@/api/ConnectionManager';
import { TerminalsApi } from '@/api/terminals';
import { error } from '@/foundation/logs/errors';
import { type Tag, TagType } from '@/models/catalog/Tag';
import type { Printer } from '@/models/devices/Printer';
import { type Order, OrderPaymentStatus } from '@/models/orders/Order';
import type { OrderLine } from '@/models/orders/OrderLine';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { type AnyPrinter, getBluetoothDevice, readPrinter } from '../printers';
import { addressOf } from '../queue/transmit';
import { getIntegratedPrinterDevice, INTEGRATED_PRINTER_ID } from '../transports/integrated';

export interface OnlineProxyOptions {
  /** Only the tags that this print proxy serves, before or after the payment. */
  onlineProxy?: { proxyId: number; tagSet: 'not-after-payment' | 'after-payment' | 'both' };
}

/** The share of an order that one printer is told of, and how. */
export interface Route {
  printer: AnyPrinter;
  order: Order;
  tags: Tag[];
}

const tagsOf = (line: OrderLine) =>
  (line.item?.itemTagAssignations ?? []).flatMap(({ tag }) => (tag?.type === TagType.ITEMS ? [tag] : []));

/** Whether the time has come for the first ticket of this tag. */
const isDue = (order: Order, { onlineProxy }: OnlineProxyOptions) => {
  const isPaid = order.paymentStatus === OrderPaymentStatus.COMPLETED;
  return (tag: Tag) => {
    const isAfterPayment = tag.triggerAfterPayment === true;
    if (!onlineProxy) return isPaid || !isAfterPayment;
    const { proxyId, tagSet } = onlineProxy;
    return (
      tag.onlineProxyId === Number(proxyId) && (tagSet === 'both' || (tagSet === 'after-payment') === isAfterPayment)
    );
  };
};

async function retrievePrinters(): Promise<Printer[]> {
  const { userId = null, businessId = null } = ApplicationManager.getInstance().getOwner() ?? {};
  try {
    return await ConnectionManager.getInstance(TerminalsApi).retrievePrinters(userId, businessId);
  } catch (failure) {
    error('PrinterManager/retrievePrinters', failure);
    return [];
  }
}

/** A printer that is no longer known leaves its tickets to that of the counter, whence somebody can carry them. */
async function printerOf(tag: Tag, printers: Promise<Printer[]>) {
  const own = tag.printerId === INTEGRATED_PRINTER_ID ? await getIntegratedPrinterDevice() : null;
  const registered = own ?? (await printers).find(({ id }) => id === tag.printerId);
  return registered ?? readPrinter(tag.printerDetails) ?? getBluetoothDevice();
}

/**
 * Divides an order among the printers of its items' tags. A line whose tags share a printer goes there once; the printers
 * of earlier tickets (`told`) have a share even if nothing is left for them.
 */
export async function routeByTags(order: Order, options: OnlineProxyOptions, told: AnyPrinter[]): Promise<Route[]> {
  const due = isDue(order, options);
  const lines: OrderLine[] = [
    ...(order.products ?? []),
    ...(order.services ?? []).flatMap(service => service.serviceItems ?? []),
  ];
  const isServed = (tag: Tag) => (options.onlineProxy ? due(tag) : tag.printerId !== null);
  const tags = new Map(lines.flatMap(tagsOf).flatMap(tag => (isServed(tag) ? [[tag.id, tag] as const] : [])));
  const printers = tags.size ? retrievePrinters() : Promise.resolve([]);
  const known = new Set(told.map(addressOf));
  const routes = new Map<string, Omit<Route, 'order'>>(
    told.map(printer => [addressOf(printer), { printer, tags: [] }]),
  );
  for (const tag of tags.values()) {
    const printer = await printerOf(tag, printers);
    if (!printer) error('PrinterManager/printOrderItemsFromTags', new Error(`The tag ${tag.name} has no printer`));
    else if (due(tag) || known.has(addressOf(printer)))
      routes.set(addressOf(printer), { printer, tags: [...(routes.get(addressOf(printer))?.tags ?? []), tag] });
  }
  return [...routes.values()].map(route => {
    const isFor = (line: OrderLine) => tagsOf(line).some(({ id }) => route.tags.some(tag => tag.id === id));
    const services = order.services?.map(service =>
      service.copyWith({ serviceItems: service.serviceItems?.filter(isFor) ?? null }),
    );
    return { ...route, order: order.copyWith({ services, products: order.products?.filter(isFor) ?? null }) };
  });
}
