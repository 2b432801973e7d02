/*
 * Takes in the money of an order, from tenders handed over to charges on a stored card, and gives
 * the settings that go with it. Payments that staff report run through one wrapper: it opens the
 * order, lets a small reader turn the request body into tenders and an amount, records the report
 * unless it is a repeat, and answers with the order as it then stands. Charges on a stored card go
 * through payRest instead, which hands the amount due to a callback that charges the card. A
 * recovered charge takes two calls: the first records it as unapplied, the second counts it
 * towards its order and batch. The table at the end binds each handler to its route and to who may
 * call it.
 */
import { randomUUID } from 'node:crypto';
import { formatAmount, roundToTwoDecimals as round } from '@/foundation/format/money';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { credit } from '@/foundation/texts/credit';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { isDue, sumOf, toAmount } from '@/models/amounts';
import { CashDiscountSetting } from '@/models/prices/CashDiscountSetting';
import { TipSetting } from '@/models/prices/TipSetting';
import { Refusal } from '../http';
import { actsFor, type Call, missing, recordOf } from '../rest/call';
import type { Family } from '../rest/family';
import { inLanguageOf } from '../rest/language';
import type { OwnerPath, Records, Row } from '../rest/records';
import { done, shown } from '../rest/shown';
import { byCustomerToo, byManager, byStaff } from '../rest/who';
import { owedBy } from './collections/credit';
import { requireHere } from './displays/handedPayments';
import { payWithPoints } from './loyalty/orderPoints';
import { type OrderAccess, openOrder, orderToPay } from './orders/access';
import { batchAt, countInBatch } from './orders/batches';
import { giveTip } from './orders/bills';
import { readCharge } from './orders/charge';
import { payByCards } from './orders/giftCards';
import { billOf, findReported, findReportedFor, type PaymentReport, payRest, recordPayment } from './orders/pay';
import { refreshOrder, requireUnpaid } from './orders/refresh';
import { cashProgramme } from './orders/sale';
import { addCommissions } from './orders/shares';
import { orderView, transactionView } from './orders/view';
import { cardOf, isPaidByCard, payingCard } from './savedCards/cards';
import { chargeCard } from './savedCards/charge';

/**
 * Loose shape for tenders, both as they arrive in a request body and as they are passed on;
 * readTender turns the first into the second.
 */
type Fields = Record<string, any>;

const texts = textsOf(credit);

/** What every report says beside the money itself. */
const common = ({ body }: Call): Omit<PaymentReport, 'tenders' | 'amount'> => ({
  tips: body.tips ?? [],
  cashDiscount: body.cashDiscount === true,
  billId: body.paymentBillId ? Number(body.paymentBillId) : null,
});

/** A charge reported again answers with the order, and changes nothing. */
const reporting =
  (read: (call: Call, access: OrderAccess) => Pick<PaymentReport, 'tenders' | 'amount'> & Partial<PaymentReport>) =>
  (call: Call): Row => {
    const { records, params } = call;
    const access = orderToPay(call, params.orderId);
    const { order, owner } = access;
    // Looks the order up again when it is called, after the payment was recorded, because the row
    // in access was fetched before it.
    const paidOrder = () => orderView(records, owner, records.get('orders', order.id)!);
    // What read returns wins over the common fields. It has to run before the check for a repeat,
    // since the onceKey to look for comes from read and never from common.
    const report = { ...common(call), ...read(call, access) };
    if (!findReportedFor(call, order, report.onceKey)) recordPayment(call, access, report);
    return paidOrder();
  };

/** What people hand over, or have to their credit: it can still be kept back. */
const reportingByHand = (read: Parameters<typeof reporting>[0]) =>
  reporting((call, access) => {
    // Comes before read, so that a refused call never gets as far as gift cards or points.
    requireHere(call.records, access.owner, access.order, call.body.paymentRequestId);
    return read(call, access);
  });

/** The change comes out of the cash, so that the tenders add up to what stays. */
function keepChange(tenders: Fields[], change: number): Fields[] {
  // Works from the last tender to the first. With cash of 20 and then 30 and a change of 35, the
  // 30 gives all it has, the 20 gives the remaining 5, and a single cash tender of 15 stays.
  // Tenders that are not cash give nothing.
  let rest = change;
  const kept = [...tenders].reverse().map(tender => {
    const given = tender.type === 'cash' ? Math.min(rest, tender.amount) : 0;
    // Rounded at each step, as floating point would otherwise leave crumbs: 0.3 - 0.1 is
    // 0.19999999999999998, which might no longer match what the other tenders hold.
    rest = round(rest - given);
    return { ...tender, amount: round(tender.amount - given) };
  });
  // Whatever is left here found no cash to come out of, for instance a change of 5 on a bank
  // transfer alone.
  if (isDue(rest)) throw new Refusal(409, 'payment/change', 'The change exceeds the cash that was given');
  // Restores the order in which the tenders were given, and drops those that the change used up.
  return kept.reverse().filter(tender => tender.amount > 0);
}

/**
 * What people hand over, and what was paid on a terminal of another system. Our own terminals report cards themselves, and
 * so do the balances that pay something.
 */
export function readTender(records: Records, owner: OwnerPath, tender: Fields): Fields {
  // A custom tender may come without a customTypeId, but one that is named has to be found among
  // the owner's own types. A 'present' tender passes only when cardExternalTerminal is exactly
  // true; any other type is refused with 400.
  const { type, amount, customTypeId = null } = tender;
  const cardExternalTerminal = type === 'present' && tender.cardExternalTerminal === true;
  const custom = type === 'custom' && customTypeId ? records.getOwn(owner, 'tender-types', customTypeId) : null;
  const isKnown =
    ['cash', 'bank-transfer'].includes(type) ||
    cardExternalTerminal ||
    (type === 'custom' && (custom || !customTypeId));
  if (!isKnown) throw new Refusal(400, 'payment/tender', 'This is not taken over the counter');
  return {
    type,
    amount: toAmount(amount),
    customTypeId,
    customTypeName: custom?.name ?? null,
    cardExternalTerminal,
  };
}

/**
 * The amount is summed after the change was taken out: 50 in cash with a change of 12.50 is
 * reported as 37.50, and the change goes along separately.
 */
const payInCash = reportingByHand(({ records, body }, { owner }) => {
  // Never below zero, because a change of -5 would make keepChange raise a cash tender of 20 to
  // 25.
  const change = Math.max(0, toAmount(body.change));
  const tenders = (body.tenders ?? []).map((tender: Fields) => readTender(records, owner, tender));
  const kept = keepChange(tenders, change);
  return { tenders: kept, amount: sumOf(kept, tender => tender.amount), change };
});

/**
 * The card must belong to the owner of the order, else the call ends as missing before payByCards
 * is asked for the tenders.
 */
const payByGiftCard = reportingByHand(({ records, body }, { owner, order }) => {
  const card = records.getOwn(owner, 'platform-cards', body.platformCardId);
  const amount = Math.max(0, toAmount(body.amount));
  if (!card) throw missing();
  return { amount, tenders: payByCards(records, card, amount, order) };
});

/**
 * The reported amount is that of the tender payWithPoints returns, not the one requested, so
 * amount and tenders agree even if the two differ.
 */
const payByPoints = reportingByHand(({ records, body }, { owner, order }) => {
  const tender = payWithPoints(records, owner, order, Math.max(0, toAmount(body.amount)));
  return { amount: tender.amount, tenders: [tender] };
});

/** Buying now and paying by invoice later, within the limit of the customer's terms. */
const payByClientCredit = reportingByHand((call, { owner, order }) => {
  const { records, body } = call;
  const profile = records.getOwn(owner, 'credit-profiles', body.creditProfileId);
  const amount = Math.max(0, toAmount(body.amount));
  const customerId = order.requestCustomerId;
  // It is not enough that the owner has this profile: it must also be the one assigned to the
  // customer of the order. Both cases get the same answer.
  if (!profile || records.getOwn(owner, 'customers', customerId)?.creditProfileId !== profile.id) throw missing();
  const limit = toAmount(profile.limitAmount);
  // A limit of 0 or less means no limit, so left equals the amount and nothing exceeds it. With a
  // limit of 500 and 420 owed, 80 is left: a purchase of 100 is refused, and the message names the
  // 80.
  const left = limit > 0 ? Math.max(0, round(limit - owedBy(records, owner, customerId))) : amount;
  // Only an explicit false makes a profile inactive. It then refuses every amount, even with room
  // under the limit, and the message names 0 as what is left.
  if (profile.active === false || isDue(amount - left)) {
    const still = profile.active === false ? 0 : left;
    const reason = inLanguageOf(call, () =>
      fillText(texts.credit_profiles_left, { amount: formatAmount(order.currency, still) }),
    );
    throw new Refusal(409, 'credit_profile/limit_reached', reason);
  }
  return { amount, tenders: [{ type: 'client-credit', amount, creditProfileId: profile.id }] };
});

/**
 * Records the charge for the order but marks it unapplied, which applyRecovered later undoes. The
 * mark is spread last so that nothing in the charge can override it. A charge already known by its
 * onceKey is returned as it was recorded, so repeating the call adds no second transaction.
 */
function recoverCharge(call: Call): Row {
  const access = orderToPay(call, call.params.orderId);
  const charge = readCharge(call, access.owner, call.query.get('terminalId'), call.body);
  const report = { ...common(call), ...charge, isUnapplied: true };
  const known = findReported(call, report.onceKey);
  return transactionView(known ?? recordPayment(call, access, report));
}

/** From now on the charge counts as a payment of its order. */
function applyRecovered(call: Call): Row {
  const { records, params, caller } = call;
  const transaction = recordOf(call, 'transactions', params.transactionId);
  // Makes applying repeatable: once the flag is cleared, a further call returns the transaction
  // without counting it in the batch or adding commissions again.
  if (transaction.historyRecoveredUnapplied !== true) return transactionView(transaction);
  const { amount, subtotal, tax, orderId, currency } = transaction;
  // The batch is looked up by the terminal of the first tender and the currency. There may be
  // none, in which case the transaction keeps a null batchId.
  const batch = batchAt(records, transaction.tenders[0]?.processorTerminalTransaction?.terminalId, currency);
  const counted = records.update(transaction, {
    historyRecoveredUnapplied: false,
    orderPaymentBillId: billOf(records, orderId, transaction.orderPaymentBillId),
    batchId: batch?.id ?? null,
  });
  const applied = addCommissions(records, counted);
  // Gross and net both take the full amount. A transaction of 110 with a subtotal of 100 and a tax
  // of 10 adds one sale, 110 gross, 110 net, 100 subtotal and 10 tax.
  const sums = { grossSalesAmount: amount, subtotalAmount: subtotal, taxAmount: tax, netAmount: amount };
  countInBatch(records, batch?.id, { salesCount: 1, ...sums });
  // Comes last, when the transaction is no longer marked unapplied and has its bill and
  // commissions.
  refreshOrder(records, orderId, caller.user.id);
  return transactionView(applied);
}

function tipFromCard(call: Call, access: OrderAccess, service: Row, amount: number) {
  const { order, owner } = access;
  const card = payingCard(call.records, owner, order, order.paymentMethodId);
  // The tip goes to the professional of the service, or to nobody in particular when none is set.
  const tips = [{ userId: service.professionalUserId ?? null, amount }];
  // The tip travels in the report, and payRest works out the amount to charge. The key is built
  // from the service id, so a repeated request sends the same one.
  payRest(call, access, { tips, cashDiscount: false, billId: null }, due =>
    chargeCard(call, owner, card, { key: `tip for visit ${service.id}`, amount: due, currency: order.currency }),
  );
}

/** Until somebody has paid, a tip comes on top of what is due. Later only the customer gives one, from the card that paid. */
function tipService(call: Call) {
  const { records, params, body, caller } = call;
  const service = records.get('services', Number(params.serviceId));
  if (!service) throw missing();
  const access = openOrder(call, service.orderId);
  const { order } = access;
  const tip = Math.max(0, toAmount(body.amount));
  // All three must hold: a caller who is not staff, an order paid by card, and a completed
  // payment. Everyone else goes on to requireUnpaid, so staff cannot add a tip here once somebody
  // has paid.
  if (!access.byStaff && isPaidByCard(order) && order.paymentStatus === 'completed')
    return tipFromCard(call, access, service, tip);
  // Has to precede giveTip and the update, so that a refusal leaves the order and the service
  // untouched.
  requireUnpaid(records, order.id);
  giveTip(records, order, service.id, tip);
  records.update(service, { tip });
  // Follows both writes, so that the order is refreshed with the new tip in place.
  refreshOrder(records, order.id, caller.user.id);
}

/** What the platform charges: the cloud on one's own machine costs nothing. */
const freeOfCharge = {
  name: 'Local',
  collectionRate: 0,
  collectionFixedAmount: 0,
  platformRate: 0,
  platformFixedAmount: 0,
  cashRate: 0,
  cashFixedAmount: 0,
  godaddyOnboarding: false,
  default: true,
};

function cashDiscountSetting({ records, owner }: Call): Row {
  const [setting] = records.list('cash-discount-settings', owner);
  if (!setting) throw new Refusal(404, ErrorReferences.CASH_DISCOUNT_NOT_FOUND, 'There is no discount for cash');
  // The stored enabled value is overridden: the answer says whether cashProgramme finds a
  // programme in force for this owner.
  return { ...setting, enabled: cashProgramme(records, owner) !== null };
}

/** Devices suggest the usual tips until the owner has set her own. Customers hear of none where nobody asks for any. */
function tipSetting({ records, owner, caller }: Call): Row | object {
  const [setting] = records.list('tip-settings', owner);
  const isCustomer = !actsFor(caller, owner);
  // An owner without options yields undefined for both, so customers hear of no tips until saleTip
  // is explicitly true.
  const { saleTip, saleTipIncludeTax } = records.list('entity-options', owner)[0] ?? {};
  const takesTips = !isCustomer || saleTip === true;
  // A customer gets an answer even when the owner has no setting: it then holds only
  // saleTipIncludeTax. Staff get a 404 in that case.
  if (isCustomer && takesTips) return { ...setting, saleTipIncludeTax: saleTipIncludeTax === true };
  if (!setting || !takesTips) throw new Refusal(404, ErrorReferences.GENERAL_RECORD_NOT_FOUND, 'No tips were set');
  return setting;
}

/** Charges a stored card of the customer with all that is due: the one that is named, or that she has ordered with. */
function payByStoredCard(call: Call): Row {
  const { records, params, body, exchange } = call;
  const access = orderToPay(call, params.orderId);
  const { order, owner } = access;
  // No payment request is named here, unlike in the payments by hand, which pass the one from the
  // body.
  requireHere(records, owner, order, null);
  // Naming the order's own card counts the same as naming none: both go through payingCard. Any
  // other id is looked up among the cards of the order's customer.
  const id = body.paymentMethodId ?? order.paymentMethodId;
  // What she has chosen herself may be a card of her own.
  const card =
    id === order.paymentMethodId
      ? payingCard(records, owner, order, id)
      : cardOf(records, owner, order.requestCustomerId, id);
  // With the header, a repeated request carries the same key as the first. Without it, the random
  // part makes each request a charge of its own.
  const key = `order ${order.id} ${exchange.headers['x-tandrel-idempotency-key'] ?? randomUUID()}`;
  const { currency } = order;
  // The discount for cash is switched off whatever the body says, since a card pays. The amount
  // charged is the one payRest passes in, not one from the request.
  payRest(call, access, { ...common(call), cashDiscount: false }, amount =>
    chargeCard(call, owner, card, { key, amount, currency }),
  );
  return orderView(records, owner, records.get('orders', order.id)!);
}

/**
 * Goes through reporting directly, without the requireHere check of the payments by hand: a card
 * charge has already been made when it is reported, so it is not kept back.
 */
const payByCard = reporting((call, { owner }) => readCharge(call, owner, call.query.get('terminalId'), call.body));

/** Money that orders receive. */
export const payments: Family = {
  rules: {
    'POST ORDER_SERVICE_CASH_PAYMENT_RECEIVE': byStaff(payInCash),
    'POST ORDER_SERVICE_CARD_PAYMENT_RECEIVE': byStaff(payByCard),
    'POST ORDER_PAYMENT_CAPTURE': byStaff(payByStoredCard),
    'POST ORDER_SERVICE_GIFT_CARD_PAYMENT_RECEIVE': byStaff(payByGiftCard),
    'POST ORDER_SERVICE_LOYALTY_CREDIT_PAYMENT_RECEIVE': byStaff(payByPoints),
    'POST ORDER_SERVICE_CLIENT_CREDIT_PAYMENT_RECEIVE': byStaff(payByClientCredit),
    'POST ORDER_SERVICE_CARD_PAYMENT_RECOVER_HISTORY': byStaff(recoverCharge),
    'POST PAYMENTS_BUSINESS_TRANSACTION_APPLY_RECOVERED': byStaff(applyRecovered),
    'PUT ORDER_SERVICE_TIP': byCustomerToo(done, tipService),
    'GET ORDER_COSTS_BUSINESS': byStaff(() => freeOfCharge),
    'GET ORDER_CASH_DISCOUNT_BUSINESS': byStaff(cashDiscountSetting),
    'GET ORDER_TIP_SETTING_BUSINESS': byCustomerToo(shown('rate1 rate2 rate3 rate4 saleTipIncludeTax'), tipSetting),
    'GET ORDER_TIP_SETTING_USER': byStaff(tipSetting),
  },
  resources: {
    'cash-discount-settings': byManager({ model: CashDiscountSetting, list: 'cashDiscountSettings', single: {} }),
    'tip-settings': byManager({ model: TipSetting, list: 'tipSettings', single: {}, copied: 'tip-setting' }),
  },
};
