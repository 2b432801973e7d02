import type { OrderSplit } from '@/api/orders';
import { truncateToTwoDecimals as cut } from '@/foundation/format/money';
import { newUuid } from '@/foundation/uuid';
import { asQuantity, isDue, sumOf, toAmount } from '@/models/amounts';
import type { Json } from '@/models/Model';
import type { Order } from '@/models/orders/Order';
import type { OrderPaymentBill } from '@/models/orders/OrderPaymentBill';
import { OrderProduct } from '@/models/orders/OrderProduct';
import { Service, ServiceStatus } from '@/models/orders/Service';
import { shareOut } from '@/models/orders/shareOut';
import {
  type CardRate,
  cloneOrderProductWithPrice,
  cloneServiceWithPrice,
  getCorrectedProductCustomPriceAndQuantity,
  getCorrectedServiceItemCustomPrice,
} from './splitPricing';

/** What moves between bills as a whole: a unit of a product, an appointment, or a part of either. */
export type SplitRow = { id: string } & (
  | { type: 'product'; product: OrderProduct; productIndex: number; unitIndex?: number }
  | { type: 'service'; service: Service; serviceIndex: number }
);

export interface SplitBill {
  items: SplitRow[];
  /** The bill that it was taken from, which gets back what this one gives up. */
  parentIndex?: number;
}

// Rows -----------------------------------------------------------------------------------------------------------------

export function buildDefragmentedRows({ services, products }: Order): SplitRow[] {
  const appointments = (services ?? []).flatMap((service, serviceIndex): SplitRow[] =>
    service.status === ServiceStatus.CANCELED
      ? []
      : [{ id: `s-${serviceIndex}`, type: 'service', service, serviceIndex }],
  );
  const units = (products ?? []).flatMap((product, productIndex) =>
    Array.from({ length: Math.ceil(Math.max(1, toAmount(product.quantity))) }, (_, unitIndex): SplitRow => {
      const id = `p-${productIndex}-${unitIndex}`;
      return { id, type: 'product', product: product.copyWith({ quantity: 1 }), productIndex, unitIndex };
    }),
  );
  return [...appointments, ...units];
}

export function buildRowsFromPaymentBill({ services, products }: OrderPaymentBill, place: number): SplitRow[] {
  return [
    ...(services ?? []).map((record, serviceIndex): SplitRow => {
      const service = new Service().deserialize(record);
      return { id: `saved-${place}-s-${serviceIndex}`, type: 'service', service, serviceIndex };
    }),
    ...(products ?? []).map((record, productIndex): SplitRow => {
      const product = new OrderProduct().deserialize({ ...record, quantity: toAmount(record.quantity) || 1 });
      return { id: `saved-${place}-p-${productIndex}`, type: 'product', product, productIndex };
    }),
  ];
}

const rowsOf = (records: readonly (Json | null)[], id: number | null) =>
  records.filter(record => record?.id === id).map(record => new OrderProduct().deserialize(record));

/** What others can still share of an order: everything that is not on these bills. */
export function withoutBills(order: Order, bills: readonly OrderPaymentBill[]): Order {
  const taken = bills.flatMap(({ products }) => products ?? []);
  const visits = bills.flatMap(({ services }) => services ?? []);
  const products = (order.products ?? []).flatMap(line => {
    const rows = rowsOf(taken, line.id);
    if (!rows.length) return [line];
    const left = sumOf([line.getTotalPrice(), ...rows.map(row => -row.getTotalPrice())], amount => amount);
    const quantity = asQuantity(toAmount(line.quantity) - sumOf(rows, row => row.quantity));
    const areUnits = rows.every(row => cut(row.price) === cut(line.price));
    if (areUnits) return quantity > 0 ? [line.copyWith({ quantity })] : [];
    return isDue(left) ? [line.copyWith({ quantity: 1, price: left, modifiersDetails: [] })] : [];
  });
  const services = (order.services ?? []).flatMap(service => {
    const shares = visits.filter(({ id }) => id === service.id).map(({ total }) => -toAmount(total));
    const left = sumOf([costOfService(service), ...shares], amount => amount);
    if (!shares.length) return [service];
    const [item] = service.serviceItems ?? [];
    return isDue(left)
      ? [service.copyWith({ serviceItems: [item.copyWith({ price: left, modifiersDetails: [] })] })]
      : [];
  });
  return order.copyWith({ products, services });
}

// Bills ----------------------------------------------------------------------------------------------------------------

/** Bills come and go, and each keeps naming the one it was taken from. */
const withParents = (bills: readonly SplitBill[], place: (parent: number) => number): SplitBill[] =>
  bills.map(bill => (bill.parentIndex === undefined ? bill : { ...bill, parentIndex: place(bill.parentIndex) }));

export function compactBills(bills: readonly SplitBill[]): SplitBill[] {
  const kept = bills.filter(({ items }) => items.length);
  return withParents(kept, parent => Math.max(0, kept.indexOf(bills[parent])));
}

/** The selected rows of a bill become the one after it. Null: something has to stay in the first. */
export function moveToNewBill(
  bills: readonly SplitBill[],
  at: number,
  selected: ReadonlySet<string>,
): SplitBill[] | null {
  const bill = bills[at];
  const moved = bill?.items.filter(({ id }) => selected.has(id)) ?? [];
  if (!moved.length) return [...bills];
  const stay = bill.items.filter(({ id }) => !selected.has(id));
  if (at === 0 && !stay.length) return null;
  const others = withParents(bills, parent => (parent > at ? parent + 1 : parent));
  others.splice(at, 1, { ...others[at], items: stay }, { items: moved, parentIndex: at });
  return compactBills(others);
}

const parentOf = (bills: readonly SplitBill[], at: number) => {
  const parent = bills[at]?.parentIndex ?? at - 1;
  return at > 0 && at < bills.length && parent >= 0 && parent < bills.length ? parent : null;
};

const giveTo = (bills: readonly SplitBill[], parent: number, rows: readonly SplitRow[]) =>
  bills.map((bill, at) => (at === parent ? { ...bill, items: [...bill.items, ...rows] } : bill));

export function deleteBill(bills: readonly SplitBill[], at: number): SplitBill[] {
  const parent = parentOf(bills, at);
  if (parent === null) return [...bills];
  const adopted = withParents(bills, own => (own === at ? parent : own));
  const given = giveTo(adopted, parent, bills[at].items).filter((_, place) => place !== at);
  return compactBills(withParents(given, own => (own > at ? own - 1 : own)));
}

export function removeItemFromBill(bills: readonly SplitBill[], at: number, rowId: string): SplitBill[] {
  const parent = parentOf(bills, at);
  const row = bills[at]?.items.find(({ id }) => id === rowId);
  if (parent === null || !row) return [...bills];
  const left = bills.map((bill, place) =>
    place === at ? { ...bill, items: bill.items.filter(one => one !== row) } : bill,
  );
  return compactBills(giveTo(left, parent, [row]));
}

// Parts ----------------------------------------------------------------------------------------------------------------

/** One of so many equal parts; as the only one, the row at the price that the server can work with. */
const partOfRow = (row: SplitRow, parts: number, rate: CardRate): SplitRow =>
  row.type === 'product'
    ? { ...row, product: cloneOrderProductWithPrice(row.product, parts, rate) }
    : { ...row, service: cloneServiceWithPrice(row.service, parts, rate) };

const newPart = (row: SplitRow, parts: number, rate: CardRate) => ({ ...partOfRow(row, parts, rate), id: newUuid() });

export function splitItemInBill(
  bills: readonly SplitBill[],
  at: number,
  rowId: string,
  parts: number,
  rate: CardRate,
): SplitBill[] {
  const row = bills[at]?.items.find(({ id }) => id === rowId);
  if (parts < 2 || !row) return [...bills];
  const pieces = Array.from({ length: parts }, () => newPart(row, parts, rate));
  return bills.map((bill, place) =>
    place === at ? { ...bill, items: [...bill.items.filter(one => one !== row), ...pieces] } : bill,
  );
}

/** So many people share everything on a bill: each gets one of her own. */
export function splitBillByCustomers(
  bills: readonly SplitBill[],
  at: number,
  parts: number,
  rate: CardRate,
): SplitBill[] {
  const bill = bills[at];
  if (parts < 2 || !bill) return [...bills];
  const parentIndex = bill.parentIndex ?? (at > 0 ? at - 1 : undefined);
  const shares = Array.from({ length: parts }, () => ({
    items: bill.items.map(row => newPart(row, parts, rate)),
    ...(parentIndex !== undefined && { parentIndex }),
  }));
  const others = withParents(bills, parent => (parent > at ? parent + parts - 1 : parent));
  others.splice(at, 1, ...shares);
  return compactBills(others);
}

// What the parts come to -------------------------------------------------------------------------------------------------

const unitOf = (row: SplitRow) =>
  row.type === 'product' ? `p-${row.productIndex}-${row.unitIndex}` : `s-${row.serviceIndex}`;

/** Of 2.5 pounds the third unit is half a one. */
const unitsOf = (quantity: number) =>
  Array.from({ length: Math.ceil(Math.max(1, quantity)) }, (_, at) => Math.min(1, asQuantity(quantity - at)));

function quantityOf(row: SplitRow, { products }: Order) {
  if (row.type !== 'product' || row.unitIndex === undefined) return 1;
  return unitsOf(toAmount(products?.[row.productIndex]?.quantity) || 1)[row.unitIndex];
}

const costOfService = (service: Service | undefined) => sumOf(service?.serviceItems, item => item.getTotalPrice());

const priceOf = (row: SplitRow) => (row.type === 'product' ? toAmount(row.product.price) : costOfService(row.service));

/** What the order asks for the unit that a row stands for, or is a part of. */
function costOfUnit(row: SplitRow, { products, services }: Order): number {
  if (row.type === 'service') return cut(costOfService(services?.[row.serviceIndex]));
  const line = products?.[row.productIndex];
  return line ? shareOut(line.getTotalPrice(), unitsOf(toAmount(line.quantity)))[row.unitIndex ?? 0] : 0;
}

/**
 * What each row costs. Parts are cut, and what is left of each unit goes to one of them: to the last, then to the one
 * before it, so that people who share many things in equal parts pay the same to the hundredth.
 */
export function amountsOfRows(order: Order, bills: readonly SplitBill[]): Map<string, number> {
  const units = new Map<string, SplitRow[]>();
  for (const row of bills.flatMap(({ items }) => items))
    units.set(unitOf(row), [...(units.get(unitOf(row)) ?? []), row]);
  const amounts = new Map<string, number>();
  let given = 0;
  for (const parts of units.values()) {
    const cost = costOfUnit(parts[0], order);
    const whole = sumOf(parts, priceOf);
    for (const part of parts) amounts.set(part.id, whole ? cut((cost * priceOf(part)) / whole) : 0);
    const rest = sumOf([cost, ...parts.map(({ id }) => -amounts.get(id)!)], amount => amount);
    for (let hundredths = whole ? Math.round(rest * 100) : 0; hundredths > 0; hundredths--) {
      const { id } = parts.at(-1 - (given++ % parts.length))!;
      amounts.set(
        id,
        sumOf([amounts.get(id), 0.01], amount => amount),
      );
    }
  }
  return amounts;
}

/** The same of a split that the server has, which says how much of each line a payer takes. */
export const amountsOfSavedRows = (bills: readonly SplitBill[]): Map<string, number> =>
  new Map(
    bills
      .flatMap(({ items }) => items)
      .map(row => [row.id, row.type === 'product' ? row.product.getTotalPrice() : toAmount(row.service.total)]),
  );

const recordOf = ({ item, ...record }: Record<string, unknown>) => record;

function rowRecord(row: SplitRow, order: Order, amount: number, rate: CardRate) {
  if (row.type === 'service') {
    const { id, serviceItems } = row.service;
    const items = serviceItems?.map(item =>
      recordOf({ ...item.toJSON(), customPrice: getCorrectedServiceItemCustomPrice(item, rate) }),
    );
    return { id, total: amount, serviceItems: items };
  }
  const quantity = quantityOf(row, order);
  // Where a hundredth was cut off or came on top, the price is worked out anew: payers are asked for what they saw.
  const price = amount === priceOf(row) * quantity ? null : amount / quantity;
  const priced = price === null ? row.product : row.product.copyWith({ price, customPrice: price });
  const corrected = rate ? getCorrectedProductCustomPriceAndQuantity(priced, rate) : {};
  return recordOf({ ...priced.toJSON(), ...corrected, quantity });
}

/** The bills for the server. Null while there is nothing to split. */
export function getSplitOrderPayload(order: Order, bills: readonly SplitBill[], rate: CardRate): OrderSplit | null {
  if (!order.id || bills.length < 2) return null;
  const amounts = amountsOfRows(order, bills);
  const records = (rows: SplitRow[], type: SplitRow['type']) =>
    rows
      .filter(row => row.type === type)
      .map(row => rowRecord(rate ? partOfRow(row, 1, rate) : row, order, amounts.get(row.id)!, rate));
  return {
    orderId: order.id,
    bills: bills.map(({ items }) => ({ products: records(items, 'product'), services: records(items, 'service') })),
  };
}

// Amounts ----------------------------------------------------------------------------------------------------------------

/** A payer who gives a sum of her own choice. */
export interface CustomAmount {
  id: string;
  cardAmount: number;
  cashAmount: number;
  /** How she means to pay. */
  chip: 'card' | 'cash';
}

export const getRemainingCard = (total: number, amounts: readonly CustomAmount[]) =>
  Math.max(
    0,
    sumOf([total, ...amounts.map(({ cardAmount }) => -cardAmount)], amount => amount),
  );
