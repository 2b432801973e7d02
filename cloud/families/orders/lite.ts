import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { isDue, sumOf, toAmount } from '@/models/amounts';
import { Refusal } from '../../http';
import type { Call } from '../../rest/call';
import { readAs } from '../../rest/fields';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { deviceProfileId, hasSignedInHere } from '../deviceProfile';
import { findParty } from '../tables/seats';
import { workedHere } from '../team/pastColleagues';
import { accountOfNewOrder, type OrderAccess, orderToPay, requireSelling } from './access';
import { endVisits } from './appointments';
import { requireUnsplit } from './bills';
import { readCharge } from './charge';
import { earlierTerms, LATEST_MS } from './earlierTerms';
import { requireCurrent } from './edit';
import { findReportedFor, type PaymentReport, recordPayment } from './pay';
import { paymentStateOf, refreshOrder, requireUnpaid, servicesOf, sumOfTips } from './refresh';
import { CREDITS } from './SaleReader';
import { type Agreed, insertOrder, requireTaxRight, setOrderStatus, writeOrder } from './save';
import { readSent } from './sent';
import type { Amounts } from './settlement';
import { withNews, withoutDue } from './tickets';
import { finishTasks } from './workstationTasks';

type Fields = Record<string, any>;

/** By then the customer has what she paid for: no cook makes it again. */
const SERVED_MS = 15 * 60 * 1000;

/**
 * When the customer paid, and who took the money: for the figures of that hour and of that person. A device speaks for
 * those who have signed in on it, and for nobody else.
 */
function readTaken(call: Call, owner: OwnerPath, { createdAt, sellerUserId }: Fields) {
  const { caller } = call;
  const [now, at] = [Date.now(), Date.parse(createdAt)];
  const taken = new Date(at > now - LATEST_MS && at < now ? at : now).toISOString();
  const seller = Number(sellerUserId);
  const isSeller =
    owner.startsWith('businesses/') && hasSignedInHere(call, seller) && workedHere(call.records, owner, seller, taken);
  return { createdAt: taken, userId: isSeller ? seller : caller.user.id };
}

/** The number that stands on the customer's receipt already. */
const readSequence = ({ sequence }: Fields) => (/^[A-Z]\d{3}$/.test(sequence) ? { sequence } : {});

/** What a line was told to cost, and each of its modifiers. */
const AGREED = { id: 'number', itemId: 'number', orderReference: 'text', basePrice: 'number' } as const;
const readAgreed = (line: Fields): Fields => ({
  ...readAs(AGREED, line),
  modifiersDetails: (line.modifiersDetails ?? []).map((one: Fields) =>
    readAs({ itemModifierId: 'number', basePrice: 'number' }, one),
  ),
});

/** Credit is only sold while the cloud is asked. */
const givesCredit =
  ({ records }: Call, owner: OwnerPath) =>
  ({ type, itemId }: Fields) =>
    [type, records.getOwn(owner, 'items', itemId)?.type].some(one => CREDITS.includes(one));

/** What holds as the customer was told: the prices of these lines, and perhaps taxes and discounts that have changed. */
function agreedThen(call: Call, owner: OwnerPath, { products, services }: Fields, terms?: Records): Agreed {
  const isCredit = givesCredit(call, owner);
  const isAgreed = (line: Fields) => Number.isFinite(line.basePrice) && !isCredit(line);
  return {
    terms,
    products: (products ?? []).filter(isAgreed).map(readAgreed),
    services: (services ?? [])
      .filter(({ serviceItems }: Fields) => serviceItems?.every(isAgreed))
      .map(({ id, reference, professionalUserId, serviceItems }: Fields) => ({
        ...{ id, reference, professionalUserId },
        serviceItems: serviceItems.map(readAgreed),
      })),
  };
}

/** The order that was sold: a new one, or one whose saving the device never heard of. */
function writeSale(call: Call, told: Fields, terms?: Records): { access: OrderAccess; order: Row } {
  const { records, caller } = call;
  const sent = readSent(told);
  if (sent.id) {
    const known = orderToPay(call, sent.id);
    requireCurrent(known.order, sent);
    requireUnsplit(call, known);
    requireUnpaid(records, known.order.id);
    const { taxConfigurationOverride: taxes } = known.order;
    requireTaxRight(call, known, taxes, sent.taxConfigurationOverride ?? taxes);
    // A table that has paid may go on ordering.
    const status = sent.orderStatus === 'in-progress' ? 'in-progress' : 'completed';
    const heard = { ...readSequence(sent), kitchenTickets: withNews(known.order.kitchenTickets, sent.kitchenTickets) };
    const access = { ...known, order: setOrderStatus(records, known.order, status, caller.user.id, heard) };
    return { access, order: writeOrder(call, access, sent, agreedThen(call, known.owner, told, terms)) };
  }
  requireSelling(call, sent);
  const account = accountOfNewOrder(call, sent);
  requireTaxRight(call, account, null, sent.taxConfigurationOverride);
  const { createdAt } = readTaken(call, account.owner, sent);
  const { kitchenTickets } = sent;
  const fields = {
    deviceProfileId: deviceProfileId(call, account.owner),
    ...readSequence(sent),
    ...{ createdAt, kitchenTickets },
    // Guests who have paid may be gone before the cloud hears of it: it is still what they had.
    restaurantTableSessionId: findParty(records, account.owner, sent.restaurantTableSessionId)?.id ?? null,
  };
  const access = { ...account, order: insertOrder(call, account, 'completed', fields) };
  return { access, order: writeOrder(call, access, sent, agreedThen(call, account.owner, told, terms)) };
}

const MISMATCH = 'order/lite_total_mismatch';

/** What goes back later is worked out from the lines: the dearest takes what rounding has left over. */
function adoptInLines(lines: readonly Row[], subtotal: number, tax: number): Row[] {
  const dearest = lines.reduce((one, other) => (other.total > one.total ? other : one), lines[0]);
  const adopt = (line: Row) => ({
    ...line,
    subtotal: round(line.subtotal + subtotal),
    tax: round(line.tax + tax),
    total: round(line.total + subtotal + tax),
  });
  return lines.map(line => (line === dearest ? adopt(line) : line));
}

/** The device may round each line, so its totals may differ by a hundredth for each; its ticket is printed already. */
function adoptTotals({ records, caller }: Call, order: Row, sent: Fields, asked: Amounts): Row {
  const tolerance = 0.01 * (order.products.length + 1) + 0.001;
  const offBy = (field: 'subtotal' | 'tax' | 'total', more = 0) =>
    Math.abs(asked[field] + more - toAmount(sent[field]));
  // The total of a saved order has the tip in it that was promised for an appointment; that of a cart has not.
  const offInTotal = Math.min(offBy('total'), offBy('total', sumOfTips(order.givenTips)));
  const difference = Math.max(offBy('subtotal'), offBy('tax'), offInTotal);
  if (difference < 0.001) return order;
  if (difference >= tolerance) throw new Refusal(409, MISMATCH, 'The totals of the sale do not match');
  const [subtotal, tax] = [toAmount(sent.subtotal), toAmount(sent.tax)];
  const amounts = { ...asked, subtotal, tax, total: round(subtotal - asked.discount + tax + asked.tip) };
  const products = adoptInLines(order.products, subtotal - asked.subtotal, tax - asked.tax);
  records.update(order, { products, priced: { card: amounts, cash: amounts } });
  return refreshOrder(records, order.id, caller.user.id);
}

/** How the till came to its total, where that is not to be read from the records. */
interface Told {
  /** Whether its prices had their taxes in them. */
  taxIncluded?: unknown;
  /**
   * The simple till sells at the prices that it shows, and rounds each line: nothing comes off by itself, and nothing is
   * added to the whole.
   */
  simple?: unknown;
}

/** The records, as they say what that till has charged. */
const pricedAs = (records: Records, { taxIncluded, simple }: Told): Records =>
  Object.create(records, {
    list: {
      value: (collection: string, ...limits: [owner?: OwnerPath | null, where?: Record<string, string | number>]) => {
        const found = records.list(collection, ...limits);
        if (collection === 'entity-options')
          return found.map(one => ({
            ...one,
            ...(typeof taxIncluded === 'boolean' && { taxSaleIncluded: taxIncluded }),
            ...(simple === true && { cashDiscount: false, roundsLines: true }),
          }));
        if (simple !== true) return found;
        return collection === 'discounts' ? [] : found.filter(({ type }) => collection !== 'taxes' || type !== 'order');
      },
    },
  });

/** The terms that the till may have known, the latest first. Whoever pays with her credit is told by the cloud. */
function* termsOfThen(call: Call, sent: Fields, told: Told): Iterable<Records> {
  const { records } = call;
  const owner = sent.id ? records.ownerOf(sent.id)! : accountOfNewOrder(call, sent).owner;
  const isGranted = ({ couponId, loyaltyRewardId, platformCardId }: Fields) =>
    couponId || loyaltyRewardId || platformCardId;
  const hasCredit = sent.products?.some(givesCredit(call, owner)) || sent.relatedDiscounts?.some(isGranted);
  if (hasCredit) return;
  const { taxIncluded, simple } = told;
  const isSwitched =
    typeof taxIncluded === 'boolean' &&
    taxIncluded !== (records.list('entity-options', owner)[0]?.taxSaleIncluded === true);
  if (isSwitched && !simple) yield pricedAs(records, told);
  for (const terms of earlierTerms(records, owner)) yield isSwitched || simple ? pricedAs(terms, told) : terms;
}

/**
 * The order with the totals that the customer has paid. If taxes or discounts have changed before the cloud heard of it,
 * those count that give these totals, and the order says so.
 */
function sellAsTold(call: Call, { order: sent = {}, payment, elsewhere, cash, taxIncluded, simple }: Fields) {
  const { records } = call;
  const told = { taxIncluded, simple };
  const sell = (terms?: Records, isEarlier = true) =>
    records.atomically(() => {
      const { access, order } = writeSale(call, sent, terms);
      const { card, cash: inCash }: Record<'card' | 'cash', Amounts> = order.priced;
      const paysCashPrice = !payment && !elsewhere && !!cash && inCash.total !== card.total;
      const sold = adoptTotals(call, order, sent, paysCashPrice ? inCash : card);
      const marked = terms && isEarlier ? records.update(sold, { earlierTerms: true }) : sold;
      return { access: { ...access, order: marked }, paysCashPrice };
    });
  try {
    return sell(simple === true ? pricedAs(records, told) : undefined, false);
  } catch (refusal) {
    if (refusal instanceof Refusal && refusal.reference === MISMATCH)
      for (const terms of termsOfThen(call, sent, told))
        try {
          return sell(terms);
        } catch {} // the ones before may be it
    throw refusal;
  }
}

const readCash = ({ amount, tendered, tips }: Fields) => ({
  amount: toAmount(amount),
  tips: (tips ?? []) as PaymentReport['tips'],
  change: Math.max(0, round(toAmount(tendered) - toAmount(amount))),
  tenders: [{ type: 'cash', amount: toAmount(amount) }],
});

/** One of several who share a saved order has paid her bill. */
function payBill(call: Call, { order: sent, cash }: Fields): Row {
  const { records, caller } = call;
  const known = orderToPay(call, sent.id);
  const billId = Number(cash.paymentBillId);
  const bill = paymentStateOf(records, known.order).bills.find(one => one.bill.id === billId);
  if (!bill) throw new Refusal(409, 'order/payment_split', 'The order is shared in another way by now');
  const order =
    known.order.orderStatus === 'in-progress' && sent.orderStatus === 'completed'
      ? setOrderStatus(records, known.order, 'completed', caller.user.id)
      : known.order;
  const { total, cashTotal } = bill.settled;
  const given = readCash(cash);
  const cashDiscount = cashTotal !== total && !isDue(given.amount - sumOf(given.tips, tip => tip.amount) - cashTotal);
  const taken = readTaken(call, known.owner, sent);
  recordPayment(call, { ...known, order }, { ...given, cashDiscount, billId, taken });
  endVisits(call, known, sent.services ?? [], taken.createdAt);
  return records.get('orders', order.id)!;
}

/** A finished sale with its money. */
export function liteCheckout(call: Call): Row {
  const { records, body } = call;
  const { terminalId, order: sent = {}, payment, cash } = body;
  if (sent.id && cash?.paymentBillId) return payBill(call, body);
  const elsewhere = toAmount(body.elsewhere);
  const { access, paysCashPrice } = sellAsTold(call, body);
  const { order } = access;
  const usual = { tips: [], cashDiscount: false, billId: null, taken: readTaken(call, access.owner, sent) };
  if (payment) {
    const charge = readCharge(call, access.owner, terminalId, payment);
    findReportedFor(call, order, charge.onceKey);
    recordPayment(call, access, { ...usual, ...charge });
  }
  if (elsewhere > 0) {
    const tenders = [{ type: 'present', amount: elsewhere, cardExternalTerminal: true }];
    recordPayment(call, access, { ...usual, amount: elsewhere, tenders });
  }
  if (cash) recordPayment(call, access, { ...usual, ...readCash(cash), cashDiscount: paysCashPrice });
  if (!order.products.length && !servicesOf(records, order.id).length)
    throw new Refusal(400, 'order/empty', 'Nothing was sold');
  if (sent.id) endVisits(call, access, sent.services ?? [], usual.taken.createdAt);
  const written = records.get('orders', order.id)!;
  if (sent.id || Date.now() - Date.parse(order.createdAt) < SERVED_MS) return written;
  finishTasks(records, order);
  return records.update(written, { kitchenTickets: withoutDue(written.kitchenTickets) });
}
