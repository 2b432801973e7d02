import { kitchenTagsFromProduct } from '@/features/draft/customLines';
import { type Tag, TagType } from '@/models/catalog/Tag';
import type { KitchenLine, KitchenTicket } from '@/models/orders/KitchenTicket';
import { findLine, type KitchenWork, refreshTickets, serviceReference } from '@/models/orders/kitchenTickets';
import { type Order, OrderStatus } from '@/models/orders/Order';
import type { OrderLine } from '@/models/orders/OrderLine';
import { OrderProduct } from '@/models/orders/OrderProduct';
import { WorkstationType } from '@/models/workstations/Workstation';
import { getDetails } from './details';

/** A print proxy, and whether it prints for tags before or after the payment. */
export interface OnlineProxy {
  proxyId: number;
  tagSet: 'not-after-payment' | 'after-payment' | 'both';
  /** What is to be printed, where the cloud says so itself. */
  ticket?: KitchenTicket;
}

/** Those of its item; what is not in the catalog says them itself. */
const tagsOfLine = (line: OrderLine) =>
  line instanceof OrderProduct && line.isCustomLineItem()
    ? kitchenTagsFromProduct(line)
    : (line.item?.itemTagAssignations ?? []).flatMap(({ tag }) => (tag?.type === TagType.ITEMS ? [tag] : []));

const linesOf = ({ services, products }: Order): OrderLine[] => [
  ...(services ?? []).flatMap(({ serviceItems }) => serviceItems ?? []),
  ...(products ?? []),
];

const nameOf = ({ printerId, onlineProxyId }: Tag) => String(printerId ?? `proxy ${onlineProxyId}`);

/** The tags that send something to this printer. */
export const tagsFor = (order: Order, printer: string): Tag[] => [
  ...new Map(
    linesOf(order)
      .flatMap(tagsOfLine)
      .filter(tag => nameOf(tag) === printer)
      .map(tag => [tag.id, tag]),
  ).values(),
];

/** The tickets of an order that the cloud cannot be asked about, or those of a print proxy alone. */
export function ticketsHere(order: Order, proxy?: OnlineProxy): KitchenTicket[] {
  const isPaid = order.isPaid();
  const printersOf = (tag: Tag) => {
    const isAfterPayment = tag.triggerAfterPayment === true;
    const isServed = proxy ? tag.onlineProxyId === Number(proxy.proxyId) : tag.printerId !== null;
    const isTimeUp = proxy
      ? proxy.tagSet === 'both' || (proxy.tagSet === 'after-payment') === isAfterPayment
      : isPaid || !isAfterPayment;
    return isServed ? [{ name: nameOf(tag), isTimeUp }] : [];
  };
  const details = getDetails(order);
  const work = linesOf(order).map(
    (line, at): KitchenWork => ({ line: details[at], printers: tagsOfLine(line).flatMap(printersOf) }),
  );
  const isCanceled = order.orderStatus === OrderStatus.CANCELED;
  const known = proxy ? [] : (order.kitchenTickets ?? []);
  return refreshTickets({ work, notes: order.notes?.trim() || null, isCanceled }, known);
}

/** What a kitchen without a printer has to make. Its screen hears of nothing while there is no network. */
export const linesForScreensOnly = (order: Order): KitchenLine[] =>
  linesOf(order).flatMap((line, at) => {
    const tags = tagsOfLine(line);
    const isShown = tags.some(
      ({ workstationId, workstationDetails }) =>
        workstationId && workstationDetails?.type !== WorkstationType.TUNNEL_DISPLAY,
    );
    return isShown && tags.every(({ printerId }) => printerId === null) ? getDetails(order)[at] : [];
  });

/** The order as one ticket tells of it: with its lines only, and as many units as are to be made. */
export function shareOf(order: Order, { lines }: KitchenTicket): Order {
  const products = order.products?.flatMap(product => {
    const line = findLine(lines, { orderProductId: product.id, reference: product.orderReference });
    return line ? product.copyWith({ quantity: line.quantity }) : [];
  });
  const services = order.services?.map(service =>
    service.copyWith({
      serviceItems: service.serviceItems?.filter(({ id }, at) =>
        findLine(lines, { serviceItemId: id, reference: serviceReference(service.reference, at) }),
      ),
    }),
  );
  return order.copyWith({ products, services });
}
