/*
 * Reads which lines of an order come back, works out what they are worth, and keeps that as a
 * refund row that owes money until it is paid out or canceled. Reading is cumulative: the lines of
 * earlier refunds are valued together with the new ones, and what those refunds took is then
 * deducted. Money leaves either through payOut or through refundForOrderRefund, and both end in
 * countRefunded, which moves the row to partial or completed. Before that, holdMoney can reserve
 * the amount while a terminal is asked. The limits are shared by all these paths: what the refund
 * still owes, what the order has left, and what is held for others.
 */
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { sumOf, toAmount } from '@/models/amounts';
import { totalOrder } from '@/models/orders/saleTotals';
import { shareOut } from '@/models/orders/shareOut';
import { EbtAccountType } from '@/models/payments/TransactionTender';
import { Refusal } from '../../http';
import { type Call, missing, recordOf } from '../../rest/call';
import { ownerFields, type Row } from '../../rest/records';
import { isCreditSale } from '../collections/credit';
import { noteLostShares } from '../finance/payouts';
import { syncRefund } from '../inventory/sold';
import type { OrderAccess } from './access';
import { batchAt, countInBatch } from './batches';
import { worthOf as worthOfRow } from './bills';
import { terminalOf } from './charge';
import { takenBackFrom } from './earned';
import { endOwnHold, hasOwnHold, insertHold, requireFree } from './holds';
import { refundsOf } from './lines';
import { leftOf, outstandingOf, refundableOf, SUMS, sumsOf, totalOf } from './owedRefunds';
import { findReported } from './pay';
import { billsOf, isPurchase, paymentStateOf, refreshOrder, servicesOf, transactionsOf } from './refresh';
import { readSale } from './sale';
import { commissionsLost } from './shares';
import { chargeIdentity, readTerminalAnswer } from './terminalAnswer';
import { refundPayment, requireAdjustable, requireMoved, requireRefundable, requireVoidable, undoingKey } from './undo';
import { links } from './view';

type Fields = Record<string, any>;

/**
 * What the caller picks: items name an order line by productId with a quantity, serviceItems name
 * one performed item by serviceItemId. Both ids are turned into numbers before they are compared.
 */
interface Wanted {
  items: Fields[];
  serviceItems: Fields[];
}

const refuse = (reason: string, message: string) => new Refusal(409, `order_refund/${reason}`, message);

type Lines = Record<'products' | 'serviceItems', Fields[]>;

/** The chosen lines as the refund keeps them; each unit goes back once. */
function readLines({ records }: Call, order: Row, before: Row[], { items, serviceItems }: Wanted): Lines {
  // Rows of earlier refunds and rows read in this call share one list, so two entries for the same
  // line add up. With 3 sold and 1 returned before, entries of 1 and 2 reach 4 and the second is
  // refused.
  const taken = [...before.flatMap(refund => refund.products as Fields[])];
  const products = items.map(({ productId, quantity: units, inventoryType }) => {
    const line = order.products.find((one: Fields) => one.id === Number(productId));
    if (!line) throw missing();
    const quantity = toAmount(units);
    const { id: orderProductId, itemId, name, price } = line;
    const row = { orderProductId, itemId, name, quantity, inventoryType, price };
    taken.push(row);
    const gone = sumOf(taken, one => (one.orderProductId === line.id ? one.quantity : 0));
    // The negated comparison turns away zero, negative numbers and NaN alike, which a plain
    // "quantity <= 0" would not do for NaN.
    if (!(quantity > 0) || gone > toAmount(line.quantity)) throw refuse('quantity', 'More units than were sold');
    return row;
  });

  // A service item goes back whole, so an id is enough to remember it. Each accepted id joins the
  // set, which also stops the same item from being chosen twice in one call.
  const done = new Set(before.flatMap(refund => refund.serviceItems.map((one: Fields) => one.serviceItemId)));
  const services = servicesOf(records, order.id);
  const performed = serviceItems.map(({ serviceItemId }) => {
    const service = services.find(one => one.serviceItems.some((item: Fields) => item.id === Number(serviceItemId)));
    const item = service?.serviceItems.find((one: Fields) => one.id === Number(serviceItemId));
    if (!service || !item) throw missing();
    if (done.has(item.id)) throw refuse('quantity', 'This was refunded already');
    done.add(item.id);
    const { id, itemId, name, price } = item;
    return { serviceId: service.id, serviceItemId: id, itemId, name, quantity: 1, price };
  });
  return { products, serviceItems: performed };
}

/** Uncut, what lines came to in the end: after all discounts, and by card or in cash as the order was paid. */
function worthOf({ records }: Call, order: Row, { products, serviceItems }: Lines) {
  const { settled } = paymentStateOf(records, order);
  // These are the order's prices before payment. Lines are measured against this total, then
  // scaled to what was really settled.
  const { tip: pricedTip, total } = order.priced.card;
  // Takes out the tip that was added after pricing and the surcharge. With 13 settled, a tip of 3
  // where 1 was priced, and a surcharge of 1, the goods come to 13 - 2 - 1 = 10.
  const goods = settled.total - (settled.tip - pricedTip) - settled.surcharge;
  const services = servicesOf(records, order.id);
  const shares = [
    ...products.map(({ orderProductId, quantity }) => {
      const line: Fields = order.products.find((one: Fields) => one.id === orderProductId);
      return { line, share: quantity / toAmount(line.quantity) };
    }),
    ...serviceItems.map(({ serviceId, price }) => {
      const line: Fields = services.find(({ id }) => id === serviceId)!;
      const whole = sumOf(line.serviceItems as Fields[], one => one.price);
      // Service items without a price would make the whole zero, and the division would yield NaN;
      // their share is 0 instead.
      return { line, share: whole ? price / whole : 0 };
    }),
  ];
  // Scales the returned part of each line from priced to settled money. Half of a line of 20 is
  // 10; when 27 was settled on a priced total of 30, it counts as 10 * 27 / 30 = 9. An order
  // priced at zero gives zero and is never divided by.
  const sum = (amountOf: (line: Fields) => number) =>
    total > 0 ? (sumOf(shares, ({ line, share }) => amountOf(line) * share) * goods) / total : 0;
  const [subtotal, tax, tips] = [
    sum(line => line.subtotal - line.discount),
    sum(line => line.tax),
    sum(line => line.tip),
  ];
  // What a card has cost more goes back with what it has paid for.
  const surcharge = goods > 0 ? (settled.surcharge * (subtotal + tax + tips)) / goods : 0;
  return { subtotal, tax, tips, surcharge };
}

/** What goes back and for how much. A third of ten is 3.33, and the last of three thirds takes the cent that is left. */
function readRefund(call: Call, { order }: OrderAccess, wanted: Wanted) {
  const before = refundsOf(call.records, order.id);
  const lines = readLines(call, order, before, wanted);
  // Earlier lines are valued again together with the new ones, so rounding errors cannot pile up.
  // Three units worth 20 together go back one by one as 6.67, 6.66 and 6.67.
  const worth = worthOf(call, order, {
    products: [...before.flatMap(refund => refund.products), ...lines.products],
    serviceItems: [...before.flatMap(refund => refund.serviceItems), ...lines.serviceItems],
  });
  // One amount for each field of SUMS, in that order; the destructuring below relies on it being
  // subtotal, tax, tips, surcharge. A field that earlier refunds have used up stays at 0 and does
  // not turn negative.
  const sums = SUMS.map(field => Math.max(0, round(round(worth[field]) - sumOf(before, refund => refund[field]))));
  // Earlier refunds that are not paid out yet still have a claim on the order's money, so their
  // outstanding part is deducted here. Otherwise two pending refunds could promise the same money.
  const left = round(leftOf(call.records, order.id) - sumOf(before, outstandingOf));
  // One of two bottles costs half of both, however its tax is rounded.
  const total = Math.max(0, round(round(totalOf(worth)) - sumOf(before, totalOf)));
  // Only lines that are worth something need money to be left. Lines that cost nothing pass and
  // lead to a refund of zero.
  if (total > 0 && left <= 0) throw refuse('amount', 'That money has gone back already');
  // A part may have gone back by itself before, with its part of the tax.
  const [subtotal, tax, tips, surcharge] = shareOut(Math.min(total, left), sums);
  return { ...lines, subtotal, tax, tips, surcharge };
}

/**
 * Goes through the same reading as createRefund but writes no row, so the quoted amounts and the
 * refusals match what creating the refund would give at that moment.
 */
export function calculateRefund(call: Call, access: OrderAccess, wanted: Wanted) {
  const { products, serviceItems, ...sums } = readRefund(call, access, wanted);
  return { ...sums, total: totalOf(sums), currency: access.order.currency };
}

/**
 * The given fields are spread last and would win over the defaults above them. The status depends
 * on their sums, so these must be present in the fields.
 */
const insert = (call: Call, owner: OrderAccess['owner'], fields: Fields): Row => {
  const now = new Date().toISOString();
  const row = call.records.insert('order-refunds', owner, {
    ...ownerFields(owner),
    // What had cost nothing is back already.
    status: totalOf(fields) > 0 ? 'pending' : 'completed',
    requestUserId: call.caller.user.id,
    refunded: 0,
    createdAt: now,
    updatedAt: now,
    ...fields,
  });
  // The reference is built from the id, which exists only after the insert, hence the second
  // write: id 12 becomes R12.
  return call.records.update(row, { reference: `R${row.id}` });
};

export function createRefund(call: Call, access: OrderAccess, wanted: Wanted): Row {
  const { order, owner } = access;
  if (order.orderStatus !== 'completed' || order.paymentStatus !== 'completed')
    throw new Refusal(409, ErrorReferences.PAYMENT_REFUND_ORDER_NOT_COMPLETED, 'The order is not completed yet');
  const lines = readRefund(call, access, wanted);
  if (!lines.products.length && !lines.serviceItems.length) throw refuse('empty', 'Nothing was chosen');
  const { id: orderId, currency, requestCustomerId, revenueCenterId } = order;
  call.records.update(order, { orderRefunds: true });
  const notes = call.body.notes ?? null;
  // The row has to exist before the two calls that follow: one is handed the refund itself, the
  // other works from the order's id.
  const refund = insert(call, owner, { ...lines, orderId, currency, requestCustomerId, revenueCenterId, notes });
  syncRefund(call.records, refund);
  refreshOrder(call.records, orderId, call.caller.user.id);
  return refund;
}

/** Goods without their sale are worth what the catalog says today. */
export function createUnreferencedRefund(call: Call): Row {
  const { records, owner, body } = call;
  const items: Fields[] = body.items ?? [];
  // Only items of this owner are looked up, and the flag must be exactly true, so an unknown item
  // is refused in the same way as one without the flag. Negative quantities become 0.
  const products = items.map(({ itemId, quantity }) => {
    const item = records.getOwn(owner, 'items', itemId);
    if (item?.supportUnreferencedRefund !== true) throw refuse('item', 'This is refunded only with its sale');
    return { itemId: item.id, name: item.name, quantity: Math.max(0, toAmount(quantity)) };
  });
  // Priced as a new sale, with no saved order whose terms would hold and no customer. The
  // discounts are then emptied, and the cash totals are the ones used.
  const { sale } = readSale(records, owner, { record: { products }, saved: null, customerId: null });
  const { cash } = totalOrder({ ...sale, discounts: [] });
  if (!(cash.total > 0)) throw refuse('empty', 'Nothing was chosen');
  // Prices and inventory types are matched to the products by position, so the three lists must
  // keep one order. The first product exists here, because an empty list has no total above zero.
  // An orderId of null later means that there are no payments to give back from.
  const refund = insert(call, owner, {
    orderId: null,
    subtotal: cash.subtotal,
    tax: cash.tax,
    tips: 0,
    currency: records.get('items', products[0].itemId)!.currency,
    requestCustomerId: body.customerId ?? null,
    revenueCenterId: body.revenueCenterId ?? null,
    products: products.map((row, at) => ({
      ...row,
      price: cash.lines[at].price,
      inventoryType: items[at].inventoryType,
    })),
    serviceItems: [],
  });
  syncRefund(records, refund);
  return refund;
}

/**
 * One tender of this kind is enough to mark the whole payment. The type is compared in lower case.
 */
const isPaidByFoodBenefits = ({ tenders }: Row) =>
  (tenders as Fields[]).some(({ ebtAccountType }) => ebtAccountType?.toLowerCase() === EbtAccountType.SNAP);

/** What food benefits have paid of the food that comes back. It goes back to their card, and never out of the drawer. */
function benefitsDueOf({ records }: Pick<Call, 'records'>, refund: Row): number {
  const payments = refund.orderId ? transactionsOf(records, refund.orderId).filter(isPaidByFoodBenefits) : [];
  if (!payments.length) return 0;
  // Eligibility is read from the catalog as it stands now; an item that is no longer found does
  // not count as food.
  const food = (refund.products as Fields[]).filter(
    ({ itemId }) => records.get('items', itemId)?.snapEligible === true,
  );
  const returned = payments.filter(({ orderRefundId }) => orderRefundId === refund.id);
  // Price times quantity, without tax, less what went back to such cards for this refund before.
  // Two units at 4 with 3 returned leave 5 due. The result is further capped by what those
  // payments can still give and by what the refund still owes.
  const due = sumOf(food, ({ price, quantity }) => price * quantity) - sumOf(returned, ({ amount }) => amount);
  const left = sumOf(payments.filter(isPurchase), refundableOf);
  return Math.max(0, round(Math.min(due, left, outstandingOf(refund))));
}

/** What nobody has paid yet: it was bought on credit, comes off that, and never out of the drawer. */
function creditDueOf({ records }: Pick<Call, 'records'>, refund: Row): number {
  const payments = refund.orderId ? transactionsOf(records, refund.orderId).filter(isPurchase) : [];
  if (!payments.some(isCreditSale)) return 0;
  const paid = payments.filter(payment => !isCreditSale(payment));
  // The other payments cover what they can, and the remainder comes off the credit: with 30
  // outstanding and 20 refundable on paid purchases, 10 is due there.
  return Math.max(0, round(outstandingOf(refund) - sumOf(paid, refundableOf)));
}

/** What one payment can take back of a refund; without one, what cash can. */
function owedTo(call: Call, refund: Row, payment: Row | null): number {
  // With 30 outstanding, 5 due to food benefits and 10 due to credit, a benefits payment can take
  // 5, a credit sale 25, and cash or any other payment 15.
  const benefits = benefitsDueOf(call, refund);
  if (payment && isPaidByFoodBenefits(payment)) return benefits;
  const credit = payment && isCreditSale(payment) ? 0 : creditDueOf(call, refund);
  return round(outstandingOf(refund) - benefits - credit);
}

function countRefunded({ records }: Call, refund: Row, amount: number): Row {
  const refunded = round(refund.refunded + amount);
  // The status is worked out on a copy that carries the new sum already, because the stored row
  // still holds the old one.
  const status = outstandingOf({ ...refund, refunded }) > 0 ? 'partial' : 'completed';
  return records.update(refund, { refunded, status, updatedAt: new Date().toISOString() });
}

function requireOwed(call: Call, refund: Row, amount: number, payment: Row | null = null) {
  const { id, orderId, status } = refund;
  if (status === 'canceled') throw refuse('canceled', 'The refund was canceled');
  // Whoever hears that it worked opens the drawer: the money must not leave it at two counters.
  if (amount <= 0 || outstandingOf(refund) <= 0) throw refuse('paid_out', 'The money has gone back already');
  if (amount > owedTo(call, refund, payment)) throw refuse('amount', 'That is more than the refund owes');
  // Money can be held under the refund and under the order. Several refunds draw on one order, so
  // being free within this refund does not yet mean that the order can pay it.
  requireFree(call, { orderRefundId: id }, amount, outstandingOf(refund));
  if (!orderId) return;
  // The payment may have been voided or refunded by itself since.
  const left = leftOf(call.records, orderId);
  if (amount > left) throw refuse('amount', 'That money has gone back already');
  requireFree(call, { orderId }, amount, left);
}

/** Keeps money for the terminal that is asked next to give it back. What is refused here does not reach a terminal. */
export function holdMoney(call: Call) {
  const { records, body } = call;
  const { type } = body;
  const transaction = body.transactionId ? recordOf(call, 'transactions', body.transactionId) : null;
  const refund = body.orderRefundId ? recordOf(call, 'order-refunds', body.orderRefundId) : null;
  // At least one of the two must be named, and when both are, they must belong to the same order.
  if (!(transaction ?? refund) || (transaction && refund && transaction.orderId !== refund.orderId)) throw missing();
  // A void and a new tip concern all of a payment.
  const amount = type === 'refund' ? round(toAmount(body.amount)) : transaction?.amount;
  if (refund) requireOwed(call, refund, amount, transaction);
  if (transaction && type === 'refund') requireRefundable(call, transaction, amount, refund?.id);
  else if (transaction && type === 'void') requireVoidable(call, transaction);
  else if (transaction) requireAdjustable(call, transaction);
  const orderId = transaction?.orderId ?? refund?.orderId ?? null;
  const subject = { transactionId: transaction?.id ?? null, orderRefundId: refund?.id ?? null, orderId };
  // Placed only after every check has passed. The hold belongs to the owner of the payment, or of
  // the refund when no payment is named.
  insertHold(call, records.ownerOf((transaction ?? refund)!.id)!, { type, amount, ...subject });
}

/** Pays out what a refund still owes: over the counter, or by a card that the terminal has credited. */
export function payOut(call: Call, refund: Row, type: 'cash' | 'present'): Row {
  const { records, caller, body } = call;
  const payload = type === 'cash' ? null : body.payload;
  requireMoved(records, { tenders: [{ type }] }, payload);
  const identity = chargeIdentity(payload);
  // Without an identity the key stays empty too. The refund's id is part of it, so the same charge
  // is recognised only within this refund.
  const onceKey = identity && `order-refund/${refund.id}/${identity}`;
  // A repeated report has to leave before the checks below, which would refuse it because the
  // money is already counted.
  if (findReported(call, onceKey)) return refund;
  const owes = owedTo(call, refund, null);
  // An approved amount of zero or none means all that is owed. With 16.88 owed, an approval of 10
  // pays 10, and one of 20 is cut to 16.88.
  const amount = Math.min(owes, toAmount(payload?.approvedAmount) || owes);
  // Ends the hold placed for this payout. Without one the claim has not been checked yet, so
  // requireOwed does it now.
  if (!endOwnHold(call, { orderRefundId: refund.id }, amount)) requireOwed(call, refund, amount);
  const terminal = terminalOf(call, records.ownerOf(refund.id)!, body.terminalId);
  const answer = payload ? readTerminalAnswer(payload, terminal, 'refund', amount) : null;
  const batchId = payload ? (batchAt(records, terminal?.id, refund.currency)?.id ?? null) : null;
  const now = new Date().toISOString();
  // Splits the amount in the proportions of the refund: half of 16 and 0.88 is booked as 8 and
  // 0.44.
  const [subtotal, tax, tips, surcharge] = shareOut(amount, sumsOf(refund));
  // Chosen before anything is written, so the ranking and weights rest on the payments as they
  // were before this payout.
  const payers = payersOf(call, refund, type);
  const payments = payers.map(({ payment }) => payment);
  const { id } = records.insert('transactions', records.ownerOf(refund.id)!, {
    ...ownerFields(records.ownerOf(refund.id)!),
    type: refund.orderId ? 'partial-refund' : 'refund',
    status: 'completed',
    state: 'processed',
    orderId: refund.orderId,
    orderRefundId: refund.id,
    onceKey,
    batchId,
    settled: false,
    principalUserId: caller.user.id,
    collectorUserId: caller.user.id,
    customerId: refund.requestCustomerId ?? null,
    revenueCenterId: refund.revenueCenterId ?? null,
    currency: refund.currency,
    amount,
    ...{ subtotal, tax, tips, surcharge },
    refundedAmount: 0,
    tenders: [{ id: 1, type, amount, currency: refund.currency, processorTerminalTransaction: answer, createdAt: now }],
    transfers: [],
    takenBack: payments.length
      ? {
          userId: payments[0].collectorUserId,
          tips: takenBackFrom({ transfers: payments.flatMap(one => one.transfers) }, tips, true).tips,
          commissions: commissionsLost(records, amount, { refund }),
        }
      : undefined,
    createdAt: now,
  });
  countInBatch(records, batchId, { refundCount: 1, refundAmount: amount, netAmount: -amount });
  spreadOver(call, payers, amount);
  // For an order, the lost shares are noted on the payments that gave the money; without one, on
  // the transaction just written.
  for (const one of refund.orderId ? payments : [{ id }]) noteLostShares(records, { id: one.id, orderId: null });
  if (refund.orderId) refreshOrder(records, refund.orderId, caller.user.id);
  return countRefunded(call, refund, amount);
}

/**
 * A payment with no tenders also counts as cash, since every() is true for an empty list.
 */
const isCash = ({ tenders }: Row) => (tenders as Fields[]).every(({ type }) => type === 'cash');

/** A payment that a refund gives back: the higher ranks first, and those of one rank by their weights. */
interface Payer {
  payment: Row;
  rank: number;
  weight: number;
}

/** What of the lines that come back somebody pays for on this bill. */
function returnedOn({ products, serviceItems }: Row, bill: Row) {
  const isBack = (lines: Fields[], name: string) => (row: Fields) => lines.some(line => line[name] === row.id);
  const goods: Fields[] = (bill.products ?? []).filter(isBack(products, 'orderProductId'));
  const visits: Fields[] = (bill.services ?? []).filter(isBack(serviceItems, 'serviceId'));
  return sumOf(goods, row => worthOfRow(row.price, row.quantity)) + sumOf(visits, row => worthOfRow(row.total, 1));
}

/**
 * What a refund gives back: of guests who have shared the bill, first those who have paid for its lines, each her part of
 * them, and what was paid in the same way first.
 */
function payersOf({ records }: Call, refund: Row, type: 'cash' | 'present'): Payer[] {
  const { orderId } = refund;
  if (!orderId) return [];
  const payments = transactionsOf(records, orderId).filter(one => isPurchase(one) && !isCreditSale(one));
  const bills = billsOf(records, orderId);
  return payments
    .map(payment => {
      const bill = bills.find(({ id }) => id === payment.orderPaymentBillId);
      const hers = bill ? returnedOn(refund, bill) : 0;
      const onBill = payments.filter(one => one.orderPaymentBillId === bill?.id);
      // Payments on one bill divide its returned lines by their size: of 12 returned, payments of
      // 10 and 30 carry 3 and 9. Where none of the lines is on the bill, what is still refundable
      // serves as the weight.
      const weight = hers ? (hers * payment.amount) / sumOf(onBill, one => one.amount) : refundableOf(payment);
      // Having paid for the lines counts 2 and having paid in the same way counts 1, so the ranks
      // run from 3 down to 0.
      return { payment, rank: 2 * Number(hers > 0) + Number(isCash(payment) === (type === 'cash')), weight };
    })
    .sort((one, other) => other.rank - one.rank);
}

/** Money that went back in another way is no longer refundable on the payments of the order. */
function spreadOver({ records }: Call, payers: Payer[], amount: number) {
  let rest = amount;
  const give = ({ payment: { id } }: Payer, wanted: number) => {
    // Read afresh, because give may run twice for one payment and the row in the payer does not
    // change with the first write.
    const payment = records.get('transactions', id)!;
    const part = Math.min(rest, wanted, refundableOf(payment));
    if (part <= 0) return;
    rest = round(rest - part);
    const refundedAmount = round(toAmount(payment.refundedAmount) + part);
    records.update(payment, {
      refundedAmount,
      refundedInMoney: round(toAmount(payment.refundedInMoney) + part),
      state: refundedAmount >= payment.amount ? 'refunded' : 'partial-refunded',
    });
  };
  // A Set keeps the order of insertion and the payers arrive sorted, so the highest rank is
  // emptied before the next one is touched.
  for (const rank of new Set(payers.map(one => one.rank))) {
    const alike = payers.filter(one => one.rank === rank);
    const whole = Math.min(
      rest,
      sumOf(alike, one => refundableOf(one.payment)),
    );
    const shares = shareOut(
      whole,
      alike.map(({ weight }) => weight),
    );
    // Two rounds: with 10 to give, equal weights and refundable amounts of 2 and 8, the first
    // yields 2 and 5, and the second takes the missing 3 from the other payment.
    for (const [at, payer] of alike.entries()) give(payer, shares[at]);
    // What one of them has had back already comes from the others.
    for (const payer of alike) give(payer, rest);
  }
}

export function refundForOrderRefund(call: Call, transaction: Row, body: Fields) {
  const refund = recordOf(call, 'order-refunds', body.orderRefundId);
  if (refund.orderId !== transaction.orderId) throw missing();
  if (findReported(call, undoingKey(transaction, body.payload))) return;
  const amount = round(toAmount(body.amount ?? Math.min(owedTo(call, refund, transaction), refundableOf(transaction))));
  // A hold on this refund stands in for the check, which holdMoney makes before it places one.
  if (!hasOwnHold(call, { orderRefundId: refund.id })) requireOwed(call, refund, amount, transaction);
  refundPayment(call, transaction, { payload: body.payload, amount, orderRefundId: refund.id, sums: sumsOf(refund) });
  countRefunded(call, refund, amount);
}

export function cancelRefund(call: Call, refund: Row) {
  const { records } = call;
  if (refund.refunded > 0) throw refuse('paid_out', 'Money has gone back already');
  requireFree(call, { orderRefundId: refund.id }, outstandingOf(refund), outstandingOf(refund));
  // The status is written first, so that syncRefund receives the refund as canceled.
  syncRefund(records, records.update(refund, { status: 'canceled', updatedAt: new Date().toISOString() }));
  const order = refund.orderId ? records.get('orders', refund.orderId) : null;
  if (!order) return;
  records.update(order, { orderRefunds: refundsOf(call.records, order.id).length > 0 });
  refreshOrder(records, order.id, call.caller.user.id);
}

/** An order that is called off brings back its goods itself. What nobody has paid out by then is not owed any more. */
export function withdrawRefunds(call: Call, orderId: number) {
  // Refunds that have paid out something are passed over; cancelRefund would refuse them and stop
  // the loop.
  for (const refund of refundsOf(call.records, orderId)) if (!refund.refunded) cancelRefund(call, refund);
}

/** With the payments that gave the money back. */
export function refundView({ records }: Call, refund: Row): Row {
  const { refunded, onceKey, ...shown } = refund;
  // With an order, all its transactions are listed and then narrowed to this refund; without one,
  // the refund's own id is the only way to find them.
  const of: Record<string, number> = refund.orderId ? { orderId: refund.orderId } : { orderRefundId: refund.id };
  const transactions = records.list('transactions', null, of).filter(one => one.orderRefundId === refund.id);
  const link = links(records);
  const requestCustomer = link('customers', refund.requestCustomerId, records.ownerOf(refund.id)!);
  const benefitsDue = benefitsDueOf({ records }, refund);
  return {
    ...shown,
    benefitsDue,
    creditDue: creditDueOf({ records }, refund),
    transactions,
    requestUser: link('users', refund.requestUserId),
    requestCustomer,
  } as Row;
}
