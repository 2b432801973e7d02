import { error } from '@/foundation/logs/errors';
import { type Tag, TagType } from '@/models/catalog/Tag';
import type { Printer } from '@/models/devices/Printer';
import { type Order, OrderPaymentStatus } from '@/models/orders/Order';
import type { OrderLine } from '@/models/orders/OrderLine';
import { type AnyPrinter, getBluetoothDevice, readPrinter } from '../printers';
import { retrievePrinters } from '../registeredPrinters';
import { getIntegratedPrinterDevice, INTEGRATED_PRINTER_ID } from '../transports/integrated';

export interface OnlineProxyOptions {
  /** Only the tags that this print proxy serves, before or after the payment. */
  onlineProxy?: { proxyId: number; tagSet: 'not-after-payment' | 'after-payment' | 'both' };
}

/** The share of an order that one printer is told of, and how. */
export interface Route {
  /** The printer as the tags name it; the same on every device. */
  name: string;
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

/** A printer that is no longer known leaves its tickets to that of the counter, whence somebody can carry them. */
async function findPrinter(name: string, tag: Tag | undefined, printers: Promise<Printer[]>) {
  const id = Number(name);
  const own = id === INTEGRATED_PRINTER_ID ? await getIntegratedPrinterDevice() : null;
  const registered = own ?? (await printers).find(printer => printer.id === id);
  return registered ?? readPrinter(tag?.printerDetails ?? null) ?? getBluetoothDevice();
}

/**
 * Divides an order among the printers of its items' tags. A line whose tags share a printer goes there once; the printers
 * of earlier tickets (`told`) have a share even if nothing is left for them.
 */
export async function routeByTags(order: Order, options: OnlineProxyOptions, told: readonly string[]) {
  const due = isDue(order, options);
  const lines: OrderLine[] = [
    ...(order.products ?? []),
    ...(order.services ?? []).flatMap(service => service.serviceItems ?? []),
  ];
  const isServed = (tag: Tag) => (options.onlineProxy ? due(tag) : tag.printerId !== null);
  const tags = new Map(lines.flatMap(tagsOf).flatMap(tag => (isServed(tag) ? [[tag.id, tag] as const] : [])));
  const shares = new Map<string, Tag[]>(told.map(name => [name, []]));
  for (const tag of tags.values()) {
    const name = String(tag.printerId ?? `proxy ${tag.onlineProxyId}`);
    if (due(tag) || shares.has(name)) shares.set(name, [...(shares.get(name) ?? []), tag]);
  }
  const printers = shares.size ? retrievePrinters() : Promise.resolve([]);
  const routes: Route[] = [];
  for (const [name, own] of shares) {
    const printer = await findPrinter(name, own[0], printers);
    if (!printer) {
      error('PrinterManager/printOrderItemsFromTags', new Error(`No printer for ${own[0]?.name ?? name}`));
      continue;
    }
    const isFor = (line: OrderLine) => tagsOf(line).some(({ id }) => own.some(tag => tag.id === id));
    const services = order.services?.map(service =>
      service.copyWith({ serviceItems: service.serviceItems?.filter(isFor) ?? null }),
    );
    const share = order.copyWith({ services, products: order.products?.filter(isFor) ?? null });
    routes.push({ name, printer, tags: own, order: share });
  }
  return routes;
}
