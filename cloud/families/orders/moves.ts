import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { asQuantity, sumOf, toAmount } from '@/models/amounts';
import type { AgreedCost, LineCost } from '@/models/orders/saleTotals';
import { shareOut } from '@/models/orders/shareOut';
import { Refusal } from '../../http';
import type { Call } from '../../rest/call';
import type { Row } from '../../rest/records';
import { invoicesOfOrder } from '../collections/credit';
import { type OrderAccess, openOrder } from './access';
import { requireUnsplit, worthOf } from './bills';
import { setupOfPart } from './fulfillments';
import { type MovedWork, moveWork } from './movedWork';
import { totalsOf } from './price';
import { isRefunded, requireUnpaid, servicesOf, transactionsOf } from './refresh';
import { cashProgramme } from './sale';
import { insertOrder, newReference, setOrderStatus, writeOrder } from './save';
import { withTickets } from './tickets';

type Fields = Record<string, any>;

/** What leaves an order for another: whole lines or some of their units, and appointments. */
interface Moved {
  products: { id: number; quantity?: number }[];
  services: { id: number }[];
}

const asRecord = (call: Call, order: Row) => ({ ...order, services: servicesOf(call.records, order.id) });

/** How much of a line somebody gets, and what part of its price goes with that. */
interface Part {
  quantity: number;
  worth: number;
}

/** What each line costs, and of which price the catalog knows. */
interface Costs {
  lines: LineCost[];
  kind: keyof LineCost;
}

function costsOf({ records }: Call, { order, owner }: OrderAccess): Costs {
  const { card, cash } = totalsOf(records, owner, order);
  return {
    lines: card.lines.map(({ gross }, at) => ({ card: gross, cash: cash.lines[at].gross })),
    kind: cashProgramme(records, owner)?.catalogHasCardPrices ? 'card' : 'cash',
  };
}

/** A dish that guests share out is still one dish: of the parts, only as many are made as there were to make. */
function shareWork(line: Fields, parts: (Fields | null)[]): (Fields | null)[] {
  let toMake = line.quantity - (line.madeElsewhere ?? 0);
  const last = parts.findLast(Boolean);
  return parts.map(part => {
    if (!part) return null;
    const units = part === last ? toMake : Math.min(part.quantity, toMake);
    toMake = asQuantity(toMake - units);
    return { ...part, madeElsewhere: asQuantity(part.quantity - units) || undefined };
  });
}

/** The parts of a line, which together cost what it did, to the hundredth; null where nothing is left for somebody. */
const divideLine = (line: Fields, ...how: [at: number, costs: Costs, parts: Part[]]) =>
  shareWork(line, dividePrice(line, ...how));

function dividePrice(line: Fields, at: number, { lines, kind }: Costs, parts: Part[]): (Fields | null)[] {
  const takers = parts.filter(({ quantity }) => quantity > 0);
  const isWhole = takers.length < 2 && takers[0]?.quantity === line.quantity;
  // Units at a price of their own add up by themselves.
  const isPlain = !line.modifiersDetails?.length && !line.agreed && takers.every(one => Number.isInteger(one.quantity));
  const [first] = takers;
  const areUnits =
    sumOf(takers, one => one.quantity) === line.quantity &&
    takers.every(({ quantity, worth }) => worth * first.quantity === first.worth * quantity);
  if (isWhole || (isPlain && areUnits))
    return parts.map(({ quantity }) => (quantity > 0 ? { ...line, quantity } : null));
  const worths = parts.map(({ quantity, worth }) => (quantity > 0 ? worth : 0));
  const [card, cash] = [shareOut(lines[at].card, worths), shareOut(lines[at].cash, worths)];
  const modifiersDetails = (line.modifiersDetails ?? []).map((one: Fields) => ({
    ...one,
    customPricing: true,
    customPrice: 0,
  }));
  const whole = sumOf(worths, worth => worth);
  return parts.map(({ quantity }, of) => {
    if (!(quantity > 0)) return null;
    const units = ((line.agreed?.units ?? line.quantity) * worths[of]) / whole;
    const agreed: AgreedCost = { card: card[of], cash: cash[of], units };
    return { ...line, quantity, customPricing: true, customPrice: agreed[kind] / quantity, modifiersDetails, agreed };
  });
}

/** Takes units out of the lines that stay; a moved line keeps the price that was agreed. */
function takeProducts(products: Fields[], wanted: Moved['products'], costs: Costs) {
  const left: Fields[] = [];
  const taken: Fields[] = [];
  products.forEach((line, at) => {
    const asked = wanted.filter(({ id }) => Number(id) === line.id);
    const units = Math.min(
      toAmount(line.quantity),
      sumOf(asked, ({ quantity }) => quantity ?? line.quantity),
    );
    const [stays, goes] = divideLine(
      line,
      at,
      costs,
      [asQuantity(line.quantity - units), units].map(quantity => ({ quantity, worth: quantity })),
    );
    if (stays) left.push(stays);
    if (goes) taken.push(goes);
  });
  return { left, taken };
}

/** What has gone back is written down for the lines as they are. */
function requireNoRefunds({ records }: Call, { order }: OrderAccess) {
  if (isRefunded(records, order))
    throw new Refusal(409, ErrorReferences.ORDER_NOT_EDITABLE, 'The order can no longer be changed');
}

/** Lines can leave and come as long as nobody has paid or counts on a bill. */
function requireFree(call: Call, access: OrderAccess) {
  requireNoRefunds(call, access);
  requireUnsplit(call, access);
  requireUnpaid(call.records, access.order.id);
}

/** Lines as the kitchen knows them, with as many units as are made for them. */
const workOn = (products: Fields[], services: Fields[]): MovedWork[] => [
  ...products.map(({ id, orderReference, quantity, madeElsewhere }) => ({
    orderProductId: id,
    reference: orderReference,
    units: asQuantity(quantity - (madeElsewhere ?? 0)),
  })),
  ...services.flatMap(({ id: serviceId, serviceItems }) =>
    serviceItems.map(({ id }: Fields) => ({ serviceId, serviceItemId: id, units: 1 })),
  ),
];

const knownIn = ({ records }: Call, { order }: OrderAccess) =>
  withTickets(records, order, servicesOf(records, order.id));

/** Both orders are totalled anew; discounts on single lines go with them, and `others` with all of them. */
function moveLines(
  call: Call,
  from: OrderAccess,
  to: OrderAccess,
  { products, services }: Moved,
  others: Fields[] = [],
): Row {
  const { records } = call;
  const { left, taken } = takeProducts(from.order.products ?? [], products ?? [], costsOf(call, from));
  const known = (to.order.products ?? []).map((line: Fields) => line.orderReference);
  // A part that comes home finds the line that it was cut from.
  const names = new Map(
    taken.map(({ orderReference }) => [
      orderReference,
      known.includes(orderReference) ? newReference() : orderReference,
    ]),
  );
  const ofLines = from.order.relatedDiscounts.flatMap((entry: Fields) => {
    const lineKey = names.get(entry.discount?.lineKey);
    return lineKey ? { ...entry, discount: { ...entry.discount, lineKey } } : [];
  });
  const leaving = servicesOf(records, from.order.id).filter(({ id }) => services?.some(one => Number(one.id) === id));
  const work = workOn(taken, leaving).map(line => ({ ...line, newReference: names.get(line.reference) }));
  const [source, target] = moveWork(records, knownIn(call, from), knownIn(call, to), work);
  for (const service of leaving) records.update(service, { orderId: to.order.id });
  const staying = source.relatedDiscounts.filter((entry: Fields) => !others.some(({ id }) => id === entry.id));
  const rest = { ...asRecord(call, source), products: left, relatedDiscounts: staying };
  writeOrder(call, { ...from, order: source }, rest);
  const joined = {
    ...asRecord(call, target),
    products: [
      ...(target.products ?? []),
      ...taken.map(line => ({ ...line, orderReference: names.get(line.orderReference) })),
    ],
    relatedDiscounts: [...target.relatedDiscounts, ...ofLines, ...others],
  };
  return writeOrder(call, { ...to, order: target }, joined, { products: from.order.products });
}

const termsOf = ({ discount, coupon }: Fields): Fields | null => discount ?? coupon?.discount ?? null;
/** Not those that come by themselves: each order has its own. */
const isAmountOffAll = (terms: Fields | null) =>
  !!terms && terms.type !== 'assign' && !terms.lineKey && !terms.details?.length && toAmount(terms.value) > 0;

const sameAccount = (one: OrderAccess, other: OrderAccess) =>
  one.owner === other.owner && one.order.id !== other.order.id;

export function sendLines(call: Call, from: OrderAccess, targetOrderId: unknown, moved: Moved): Row {
  const to = openOrder(call, targetOrderId);
  if (!sameAccount(from, to)) return from.order;
  for (const access of [from, to]) requireFree(call, access);
  return moveLines(call, from, to, moved);
}

/** Guests at a table may have paid a part before they ask for one bill: that counts there. */
function carryPayments(call: Call, from: OrderAccess, to: OrderAccess) {
  for (const access of [from, to]) {
    requireNoRefunds(call, access);
    requireUnsplit(call, access);
    if (access.order.paymentStatus === 'completed') requireUnpaid(call.records, access.order.id);
  }
  // An invoice names the order that it asks for.
  if (invoicesOfOrder(call.records, from.order.id).length) requireUnpaid(call.records, from.order.id);
  for (const payment of transactionsOf(call.records, from.order.id))
    call.records.update(payment, { orderId: to.order.id });
}

/**
 * The other orders end empty and closed; their guests sit at this one now. An amount that was taken off for them comes
 * along; points that were spent on one go back to whom they belong.
 */
export function mergeOrders(call: Call, target: OrderAccess, orderIds: unknown[]): Row {
  const { records, caller } = call;
  let access = target;
  for (const id of orderIds) {
    const other = openOrder(call, id);
    if (!sameAccount(other, access)) continue;
    if (other.order.restaurantTableSessionId && access.order.restaurantTableSessionId)
      carryPayments(call, other, access);
    else for (const one of [other, access]) requireFree(call, one);
    const everything = { products: other.order.products, services: servicesOf(records, other.order.id) };
    const promised = other.order.relatedDiscounts.filter(
      (entry: Fields) => !entry.loyaltyRewardId && isAmountOffAll(termsOf(entry)),
    );
    access = { ...access, order: moveLines(call, other, access, everything, promised) };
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

/** The lines of each bill. Units stay what they are; a line that was cut up goes on as parts, each at a price of its own. */
function linesOfBills(source: Fields[], bills: SplitBill[], costs: Costs): Fields[][] {
  const result: Fields[][] = bills.map(() => []);
  source.forEach((line, at) => {
    const rows = bills.map(({ products }) => (products ?? []).filter(row => row.id === line.id));
    const isCut =
      rows.filter(own => own.length).length > 1 &&
      rows.flat().some(row => row.customPricing === true && toAmount(row.price) < toAmount(line.price));
    let rest = toAmount(line.quantity);
    const parts = rows.map((own): Part => {
      const worth = sumOf(own, row => worthOf(row.price, row.quantity));
      if (isCut) return { quantity: own.length ? 1 : 0, worth };
      const quantity = Math.min(
        rest,
        sumOf(own, row => row.quantity ?? 1),
      );
      rest = asQuantity(rest - quantity);
      return { quantity, worth: quantity };
    });
    // What nobody took stays with the first.
    if (!isCut) {
      const quantity = asQuantity(parts[0].quantity + rest);
      parts[0] = { quantity, worth: quantity };
    }
    divideLine(line, at, costs, parts).forEach((part, of) => {
      if (part) result[of].push(part);
    });
  });
  return result;
}

/** An amount off the whole order stays with it; other discounts follow the lines. */
const shareDiscounts = (relatedDiscounts: Fields[]) =>
  relatedDiscounts.flatMap(entry => {
    const terms = termsOf(entry);
    return !terms || terms.type === 'assign' || isAmountOffAll(terms) ? [] : [{ discount: { ...terms, id: null } }];
  });

/** The first bill stays in the order, each other one becomes an order of its own. */
export function splitOrder(call: Call, access: OrderAccess, bills: SplitBill[]) {
  const { records } = call;
  const { order } = access;
  requireFree(call, access);
  const appointments = bills.flatMap(({ services }) => (services ?? []).map(({ id }) => id));
  if (new Set(appointments).size < appointments.length)
    throw new Refusal(409, 'order/service_split', 'An appointment belongs to one order: split the payment instead');
  const lines = linesOfBills(order.products ?? [], bills, costsOf(call, access));
  const relatedDiscounts = shareDiscounts(order.relatedDiscounts ?? []);
  // Each order pays whole hundredths of tax; what that leaves over is for the next.
  let { carriedTax } = order;
  let source = knownIn(call, access);
  const newOrders = bills.slice(1).map((bill, at) => {
    const { id: sourceOrderId, cashDiscountRefused, restaurantTableSessionId = null } = order;
    const same = { sourceOrderId, cashDiscountRefused, restaurantTableSessionId };
    const empty = insertOrder(call, access, order.orderStatus, { ...same, carriedTax });
    for (const { id } of bill.services ?? []) {
      const service = records.get('services', Number(id));
      if (service?.orderId === order.id) records.update(service, { orderId: empty.id });
    }
    const services = servicesOf(records, empty.id);
    const [left, fresh] = moveWork(records, source, empty, workOn(lines[at + 1], services));
    source = left;
    const products = lines[at + 1];
    const fulfillmentSetup = setupOfPart(records, order, products);
    const record = { ...order, services, relatedDiscounts, products, fulfillmentSetup };
    const written = writeOrder(call, { ...access, order: fresh }, record, { products });
    const { card, cash } = totalsOf(records, access.owner, written);
    carriedTax = { card: card.taxRests, cash: cash.taxRests };
    return written;
  });
  // The prices of parts were agreed with the split, like those of whole lines before.
  const [products] = lines;
  const agreed = { ...access, order: { ...records.update(source, { carriedTax }), products } };
  const originalOrder = writeOrder(call, agreed, { ...asRecord(call, order), products });
  return { originalOrder, newOrders };
}
