import { newUuid } from '@/foundation/uuid';
import { toAmount } from '@/models/amounts';
import { type Item, ItemType } from '@/models/catalog/Item';
import type { Order } from '@/models/orders/Order';
import { OrderProduct } from '@/models/orders/OrderProduct';
import type { Service } from '@/models/orders/Service';
import type { ServiceItem } from '@/models/orders/ServiceItem';
import type { InventoryDocument, LinesContext } from './PickerProps';

export type Lines = readonly OrderProduct[];

/** References of lines that stand for themselves, such as one with a discount of its own. */
type Apart = ReadonlySet<string | null>;
const NONE: Apart = new Set();

/**
 * The same for lines whose units nobody could tell apart: not the customer by the price, not the kitchen by the note.
 * Null for a line that never joins another.
 */
function kindOf(line: OrderProduct, apart: Apart): string | null {
  if (line.itemId === null || line.needsIndividualAssignment() || apart.has(line.orderReference)) return null;
  const { itemId, price, customPricing, customPrice, notes, warehouseId } = line;
  const typed = customPricing ? toAmount(customPrice) : null;
  return JSON.stringify([Number(itemId), toAmount(price), typed, notes || null, warehouseId]);
}

const withMore = (line: OrderProduct, units: number) => line.copyWith({ quantity: toAmount(line.quantity) + units });

/** Equal lines become one. Lines that the server knows keep their ids, so they stay as they are. */
export function buildProducts(lines: Lines, apart = NONE): OrderProduct[] {
  if (lines.some(({ id }) => id !== null)) return [...lines];
  const places = new Map<string, number>();
  const merged: OrderProduct[] = [];
  for (const line of lines) {
    const kind = kindOf(line, apart);
    const place = kind === null ? undefined : places.get(kind);
    if (place !== undefined) merged[place] = withMore(merged[place], toAmount(line.quantity));
    else {
      if (kind !== null) places.set(kind, merged.length);
      merged.push(line);
    }
  }
  return merged;
}

const withoutItem = (line: ServiceItem) => {
  const { itemId, name, reference, description, resourceId, resourceUrl, price, duration, currency } = line;
  const remembered = { itemId, name, reference, description, resourceId, resourceUrl, price, duration, currency };
  const { requiresPreparation } = line;
  return new OrderProduct().deserialize({ ...remembered, requiresPreparation, type: ItemType.SERVICE });
};

function lineOfService({ reference, serviceItems }: Service): OrderProduct[] {
  const [first] = serviceItems ?? [];
  if (!first) return [];
  const line = first.item ? new OrderProduct().loadFromItem(first.item) : withoutItem(first);
  line.quantity = 1;
  line.orderReference = reference;
  if (first.modifiersDetails?.length) line.modifiersDetails = first.modifiersDetails;
  if (first.customPricing !== null) {
    line.customPricing = first.customPricing;
    line.customPrice = first.customPrice;
  }
  line.price = first.price ?? line.price;
  return [line];
}

/** An appointment shows as a unit of its item. Without the item, nobody knows which others are equal. */
function buildProductsFromServices(services: readonly Service[]): OrderProduct[] {
  const lines = services.flatMap(lineOfService);
  return buildProducts(lines, new Set(lines.filter(({ item }) => !item).map(line => line.orderReference)));
}

const buildProductsFromInventory = (document: InventoryDocument | null | undefined): OrderProduct[] => {
  const items = (document?.inventoryMovements ?? []).flatMap(({ item }) => item ?? []);
  const byId = new Map<number | null, OrderProduct>();
  for (const item of items) {
    const line = byId.get(item.id);
    byId.set(item.id, line ? withMore(line, 1) : new OrderProduct().loadFromItem(item));
  }
  return [...byId.values()];
};

/** A discount on one line must not reach the units of another. */
export const discountedLines = (order: Order | null | undefined): Apart =>
  new Set((order?.relatedDiscounts ?? []).flatMap(({ discount }) => discount?.lineKey ?? []));

/** Everything that the caller's context holds. Its groups stay apart. */
export const linesOf = ({ order, service, inventory, products }: LinesContext): OrderProduct[] => [
  ...buildProducts(order?.products ?? [], discountedLines(order)),
  ...buildProducts(service?.products ?? []),
  ...buildProducts(products ?? [], discountedLines(order)),
  ...buildProductsFromServices(order?.services ?? []),
  ...buildProductsFromInventory(inventory),
];

/** One unit of an item, as a line that can already be told from all others. */
export const unitOf = (item: Item) =>
  Object.assign(new OrderProduct().loadFromItem(item), { orderReference: newUuid() });

const replaceAt = (lines: Lines, place: number, line: OrderProduct) =>
  lines.map((other, at) => (at === place ? line : other));

/** The lines with this one more, and the line that now holds it. */
export function addUnit(lines: Lines, unit: OrderProduct, apart = NONE): { line: OrderProduct; lines: OrderProduct[] } {
  const kind = kindOf(unit, apart);
  const place = kind === null ? -1 : lines.findIndex(line => kindOf(line, apart) === kind);
  if (place < 0) return { line: unit, lines: [...lines, unit] };
  const line = withMore(lines[place], toAmount(unit.quantity));
  return { line, lines: replaceAt(lines, place, line) };
}

/** Takes back the unit that was added last: off the line that the next one would join, else off the item's last line. */
export function removeUnit(lines: Lines, item: Item, apart = NONE): OrderProduct[] {
  const kind = kindOf(unitOf(item), apart);
  const joined = kind === null ? -1 : lines.findIndex(line => kindOf(line, apart) === kind);
  const last = lines.findLastIndex(({ itemId }) => itemId !== null && Number(itemId) === Number(item.id));
  const place = joined < 0 ? last : joined;
  if (place < 0) return [...lines];
  const line = withMore(lines[place], -1);
  return toAmount(line.quantity) > 0 ? replaceAt(lines, place, line) : lines.filter((_, at) => at !== place);
}

/** How much of each item the lines hold. */
export function quantitiesOf(lines: Lines): Map<number, number> {
  const quantities = new Map<number, number>();
  for (const { itemId, quantity } of lines) {
    if (itemId === null) continue;
    const id = Number(itemId);
    quantities.set(id, (quantities.get(id) ?? 0) + toAmount(quantity));
  }
  return quantities;
}
