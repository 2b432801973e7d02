/*
 * Turns an order into the flat lines that the kitchen works on, and gives lines the keys by which
 * they are matched later. Notes are looked up in the order by id, while quantities and modifiers
 * come from the line itself.
 */
import type { KitchenLine } from '@/models/orders/KitchenTicket';
import { serviceReference } from '@/models/orders/kitchenTickets';
import type { Order } from '@/models/orders/Order';
import type { ModifierDetail, OrderLine } from '@/models/orders/OrderLine';

type Ids = Pick<KitchenLine, 'orderProductId' | 'serviceItemId' | 'subscriptionSubscriberId'>;

/**
 * The first id that is set wins, and zero counts as unset. The field name in the key keeps product
 * 7 apart from service item 7.
 */
export const getItemIdKeyFromDetail = (detail: Ids): string | null => {
  const field = (['orderProductId', 'serviceItemId', 'subscriptionSubscriberId'] as const).find(name => detail[name]);
  return field ? `${field}:${detail[field]}` : null;
};

/** What the guest has asked for, as the order says it now. */
export function getNotesForDetailFromOrder(order: Order, detail: Partial<KitchenLine>): string | null {
  const { orderProductId, serviceItemId } = detail;
  const items = order.services?.flatMap(service => service.serviceItems ?? []);
  const line = orderProductId
    ? order.products?.find(({ id }) => id === orderProductId)
    : serviceItemId
      ? items?.find(({ id }) => id === serviceItemId)
      : null;
  return line?.notes || null;
}

/**
 * Gaps are filled here, so that a missing quantity and a 1 do not later compare as different.
 */
const modifiersOf = (line: OrderLine) =>
  (line.modifiersDetails ?? []).map(({ name, quantity }: ModifierDetail) => ({
    name: name ?? '',
    quantity: quantity ?? 1,
  }));

/** The lines of an order that the kitchen works on. */
export function getDetails(order: Order): KitchenLine[] {
  const detailOf = (line: OrderLine, ids: Partial<KitchenLine>, quantity: number): KitchenLine => ({
    ...ids,
    name: line.name ?? '',
    quantity,
    modifiers: modifiersOf(line),
    notes: getNotesForDetailFromOrder(order, ids)?.trim() || null,
  });
  // Service items come before products, as in `linesOf` of the kitchen order, which pairs its
  // lines with these by index; change both together.
  return [
    ...(order.services ?? []).flatMap(service =>
      (service.serviceItems ?? []).map((item, at) =>
        detailOf(item, { serviceItemId: item.id, reference: serviceReference(service.reference, at) }, 1),
      ),
    ),
    ...(order.products ?? []).map(product =>
      detailOf(
        product,
        { orderProductId: product.id, reference: product.orderReference },
        Number(product.quantity ?? 1),
      ),
    ),
  ];
}

/** The same line removed in several steps is told once. */
export function deduplicateRemovedDetails(details: readonly KitchenLine[]): KitchenLine[] {
  const merged = new Map<string, KitchenLine>();
  for (const detail of details) {
    // A line without ids gets a key of its own, as the map grows with each new one, so such lines
    // are never merged.
    const key = getItemIdKeyFromDetail(detail) ?? `fallback:${merged.size}`;
    const known = merged.get(key);
    // Quantities add up, 2 and 1 to 3, while the rest stays as in the first line. Copies leave the
    // given lines untouched.
    merged.set(key, known ? { ...known, quantity: known.quantity + detail.quantity } : { ...detail });
  }
  return [...merged.values()];
}
