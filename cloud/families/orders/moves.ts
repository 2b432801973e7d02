import { sumOf, toAmount } from '@/models/amounts';
import { costOfLine } from '@/models/orders/OrderLine';
import { shareOut } from '@/models/orders/shareOut';
import { Refusal } from '../../http';
import type { Call } from '../../rest/call';
import type { Row } from '../../rest/records';
import { type OrderAccess, openOrder } from './access';
import { requireUnsplit } from './bills';
import { requireUnpaid, servicesOf } from './refresh';
import { insertOrder, setOrderStatus, writeOrder } from './save';

type Fields = Record<string, any>;

/** What leaves an order for another: whole lines or some of their units, and appointments. */
interface Moved {
  products: { id: number; quantity?: number }[];
  services: { id: number }[];
}

const asRecord = (call: Call, order: Row) => ({ ...order, services: servicesOf(call.records, order.id) });

/** Takes units out of the lines that stay; a moved line keeps the price that was agreed. */
function takeProducts(products: Fields[], wanted: Moved['products']) {
  const taken = wanted.flatMap(({ id, quantity }): Fields[] => {
    const line = products.find(one => one.id === Number(id));
    const units = Math.min(toAmount(line?.quantity), toAmount(quantity ?? line?.quantity));
    return line && units > 0 ? [{ ...line, quantity: units }] : [];
  });
  const left = products.flatMap(line => {
    const gone = sumOf(
      taken.filter(one => one.id === line.id),
      one => one.quantity,
    );
    const quantity = sumOf([line.quantity, -gone], amount => amount);
    return quantity > 0 ? [{ ...line, quantity }] : [];
  });
  return { left, taken };
}

/** Lines can leave and come as long as nobody has paid or counts on a bill. */
function requireFree(call: Call, access: OrderAccess) {
  requireUnsplit(call, access);
  requireUnpaid(call.records, access.order.id);
}

/** Both orders are totalled anew; discounts on single lines go with them. */
function moveLines(call: Call, from: OrderAccess, to: OrderAccess, { products, services }: Moved): Row {
  const { records } = call;
  for (const access of [from, to]) requireFree(call, access);
  const { left, taken } = takeProducts(from.order.products ?? [], products ?? []);
  const keys = taken.map(line => line.orderReference);
  const ofLines = from.order.relatedDiscounts.filter(({ discount }: Fields) => keys.includes(discount?.lineKey));
  const target = {
    ...asRecord(call, to.order),
    products: [...(to.order.products ?? []), ...taken],
    relatedDiscounts: [...to.order.relatedDiscounts, ...ofLines],
  };
  for (const service of servicesOf(records, from.order.id))
    if ((services ?? []).some(({ id }) => Number(id) === service.id)) records.update(service, { orderId: to.order.id });
  writeOrder(call, from, { ...asRecord(call, from.order), products: left });
  target.services = servicesOf(records, to.order.id);
  return writeOrder(call, to, target, from.order.products);
}

const sameAccount = (one: OrderAccess, other: OrderAccess) =>
  one.owner === other.owner && one.order.id !== other.order.id;

export function sendLines(call: Call, from: OrderAccess, targetOrderId: unknown, moved: Moved): Row {
  const to = openOrder(call, targetOrderId);
  return sameAccount(from, to) ? moveLines(call, from, to, moved) : from.order;
}

/** The other orders end empty and closed; their guests sit at this one now. */
export function mergeOrders(call: Call, target: OrderAccess, orderIds: unknown[]): Row {
  const { records, caller } = call;
  let access = target;
  for (const id of orderIds) {
    const other = openOrder(call, id);
    if (!sameAccount(other, access)) continue;
    const everything = { products: other.order.products, services: servicesOf(records, other.order.id) };
    access = { ...access, order: moveLines(call, other, access, everything) };
    const emptied = records.get('orders', other.order.id)!;
    setOrderStatus(records, emptied, 'canceled', caller.user.id, {
      restaurantTableSessionId: null,
      cancellationReasonType: 'business-decision',
    });
  }
  return access.order;
}

interface SplitBill {
  products: Fields[];
  services: Fields[];
}

/**
 * The lines of one bill. Units stay what they are; a line that was cut into parts goes on as parts at a price of their
 * own, which together make the price of the whole.
 */
function linesOfBills(source: Fields[], bills: SplitBill[]): Fields[][] {
  const result: Fields[][] = bills.map(() => []);
  for (const line of source) {
    const rows = bills.map(({ products }) => (products ?? []).filter(row => row.id === line.id));
    const isCut =
      rows.filter(own => own.length).length > 1 &&
      rows.flat().some(row => row.customPricing === true && toAmount(row.price) < toAmount(line.price));
    if (isCut) {
      const modifiers = sumOf(line.modifiersDetails as Fields[], one => one.basePrice * one.quantity);
      const whole = costOfLine(line.basePrice, line.quantity, modifiers);
      const parts = shareOut(
        whole,
        rows.map(own => sumOf(own, row => row.price)),
      );
      parts.forEach((customPrice, at) => {
        const modifiersDetails = line.modifiersDetails.map((one: Fields) => ({
          ...one,
          customPricing: true,
          customPrice: 0,
        }));
        if (rows[at].length)
          result[at].push({ ...line, quantity: 1, customPricing: true, customPrice, modifiersDetails });
      });
      continue;
    }
    let rest = toAmount(line.quantity);
    rows.forEach((own, at) => {
      const quantity = Math.min(rest, own.length);
      if (quantity > 0) result[at].push({ ...line, quantity });
      rest -= quantity;
    });
    if (rest > 0) result[0].push({ ...line, quantity: rest });
  }
  return result;
}

/** An amount off the whole order stays with it; other discounts follow the lines. */
const shareDiscounts = (relatedDiscounts: Fields[]) =>
  relatedDiscounts.flatMap(({ discount, coupon }) => {
    const terms = discount ?? coupon?.discount;
    const isForAll = !terms?.lineKey && !terms?.details?.length;
    return !terms || terms.type === 'assign' || (isForAll && toAmount(terms.value) > 0)
      ? []
      : [{ discount: { ...terms, id: null } }];
  });

/** The first bill stays in the order, each other one becomes an order of its own. */
export function splitOrder(call: Call, access: OrderAccess, bills: SplitBill[]) {
  const { records } = call;
  const { order } = access;
  requireFree(call, access);
  const appointments = bills.flatMap(({ services }) => (services ?? []).map(({ id }) => id));
  if (new Set(appointments).size < appointments.length)
    throw new Refusal(409, 'order/service_split', 'An appointment belongs to one order: split the payment instead');
  const lines = linesOfBills(order.products ?? [], bills);
  const relatedDiscounts = shareDiscounts(order.relatedDiscounts ?? []);
  const newOrders = bills.slice(1).map((bill, at) => {
    const fresh = insertOrder(call, access, order.orderStatus, { sourceOrderId: order.id });
    for (const { id } of bill.services ?? []) {
      const service = records.get('services', Number(id));
      if (service?.orderId === order.id) records.update(service, { orderId: fresh.id });
    }
    const services = servicesOf(records, fresh.id);
    const record = { ...order, services, relatedDiscounts, products: lines[at + 1] };
    return writeOrder(call, { ...access, order: fresh }, record, lines[at + 1]);
  });
  // The prices of parts were agreed with the split, like those of whole lines before.
  const [products] = lines;
  const agreed = { ...access, order: { ...order, products } };
  const originalOrder = writeOrder(call, agreed, { ...asRecord(call, order), products });
  return { originalOrder, newOrders };
}
