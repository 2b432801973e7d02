import { kitchenTagsFromProduct } from '@/features/draft/customLines';
import { error } from '@/foundation/logs/errors';
import { type Tag, TagType } from '@/models/catalog/Tag';
import type { Printer } from '@/models/devices/Printer';
import type { KitchenTicket } from '@/models/orders/KitchenTicket';
import { type Order, OrderPaymentStatus } from '@/models/orders/Order';
import type { OrderLine } from '@/models/orders/OrderLine';
import { OrderProduct } from '@/models/orders/OrderProduct';
import { type AnyPrinter, getBluetoothDevice, readPrinter } from '../printers';
import { isGone, retrievePrinters } from '../registeredPrinters';
import { getIntegratedPrinterDevice, INTEGRATED_PRINTER_ID } from '../transports/integrated';
import { getItemIdKeyFromDetail } from './details';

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

/** Those of its item; what is not in the catalog says them itself. */
const tagsOf = (line: OrderLine) =>
  line instanceof OrderProduct && line.isCustomLineItem()
    ? kitchenTagsFromProduct(line)
    : (line.item?.itemTagAssignations ?? []).flatMap(({ tag }) => (tag?.type === TagType.ITEMS ? [tag] : []));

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
  const remembered = readPrinter(tag?.printerDetails ?? null);
  return registered ?? (remembered && !isGone(remembered) ? remembered : getBluetoothDevice());
}

const keysOf = (ticket: KitchenTicket | undefined) => new Set(ticket?.lines.map(getItemIdKeyFromDetail));

/**
 * Divides an order among the printers of its items' tags. A line whose tags share a printer goes there once; the printers
 * of earlier tickets (`told`) have a share even if nothing is left for them. They also keep the lines that no tag leads
 * anywhere any more: whoever deletes a station or an article takes no dish back.
 */
export async function routeByTags(order: Order, options: OnlineProxyOptions, told: readonly KitchenTicket[]) {
  const due = isDue(order, options);
  const lines: OrderLine[] = [
    ...(order.products ?? []),
    ...(order.services ?? []).flatMap(service => service.serviceItems ?? []),
  ];
  const isServed = (tag: Tag) => (options.onlineProxy ? due(tag) : tag.printerId !== null);
  const tags = new Map(lines.flatMap(tagsOf).flatMap(tag => (isServed(tag) ? [[tag.id, tag] as const] : [])));
  const shares = new Map<string, Tag[]>(told.map(({ printer }) => [printer, []]));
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
    const known = keysOf(told.findLast(ticket => ticket.printer === name));
    const isFor = (line: OrderLine, ids: Parameters<typeof getItemIdKeyFromDetail>[0]) =>
      tagsOf(line).some(isServed)
        ? tagsOf(line).some(({ id }) => own.some(tag => tag.id === id))
        : known.has(getItemIdKeyFromDetail(ids));
    const services = order.services?.map(service =>
      service.copyWith({
        serviceItems: service.serviceItems?.filter(line => isFor(line, { serviceItemId: line.id })) ?? null,
      }),
    );
    const products = order.products?.filter(line => isFor(line, { orderProductId: line.id })) ?? null;
    const share = order.copyWith({ services, products });
    routes.push({ name, printer, tags: own, order: share });
  }
  return routes;
}
