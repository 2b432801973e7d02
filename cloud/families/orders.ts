/*
 * Answers the requests that create, price, change, split, merge and complete orders. A handler
 * typically opens the order with openOrder, which yields the record, its owner and whether staff
 * is asking, then checks what forbids the change, writes through the helpers and returns the
 * stored row. Rules wrapped in answering turn that row into the view that devices get; previews,
 * totals and splits shape their own answers. Creating and editing share a last step that pays with
 * loyalty points chosen at a kiosk. Checks stand before the first write, so a refused request
 * leaves the order as it was.
 */
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { toAmount } from '@/models/amounts';
import { Order, SourceEntity } from '@/models/orders/Order';
import { OrderPaymentBill } from '@/models/orders/OrderPaymentBill';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { Refusal } from '../http';
import { type Call, forbidden, hasRight, missing } from '../rest/call';
import type { Family } from '../rest/family';
import { noteOrder } from '../rest/feed';
import { readAs } from '../rest/fields';
import type { Row } from '../rest/records';
import { shown } from '../rest/shown';
import { type Answer, byCustomerToo, byStaff } from '../rest/who';
import { linkEvent, orderOfEvent } from './connectedCalendars/conversion';
import { paidByPoints, payWithPoints } from './loyalty/orderPoints';
import {
  accountOfNewOrder,
  type OrderAccess,
  openOrder,
  ownCustomerId,
  readOrder,
  requireSelling,
} from './orders/access';
import { addServiceItem, removeServiceItem } from './orders/additions';
import { assignWithOrder } from './orders/assign';
import { availabilities } from './orders/availabilities';
import { billViews, deleteBills, splitByAmounts, splitByLines } from './orders/bills';
import { requireRight } from './orders/closing';
import { billFields, orderFields, totalsFields } from './orders/customers';
import { changeLines, editOrder } from './orders/edit';
import { kitchenTicketRules } from './orders/kitchenTickets';
import { liteCheckout } from './orders/lite';
import { mergeOrders, sendLines, splitOrder } from './orders/moves';
import { recordPayment } from './orders/pay';
import { atCashPrices, cashSettingOf, previewTotals, totalsRecord } from './orders/price';
import { paymentStateOf, refreshOrder, requireUnpaid, servicesOf } from './orders/refresh';
import { nameRequester } from './orders/requester';
import { createOrder, requireTaxRight, setOrderStatus } from './orders/save';
import { requireNoneRunning } from './orders/schedule';
import { readSent } from './orders/sent';
import { agreeAsCustomer } from './orders/storeRules';
import { orderComposer, orderView } from './orders/view';
import { requireChoice } from './savedCards/cards';
import { membershipAtPayment } from './subscriptions/atPayment';
import { ownMembershipId } from './subscriptions/uses';

/** Answers the order as it is after the work. */
const answering =
  (work: (call: Call) => Row): Answer =>
  call => {
    // The work runs to its end before the owner is looked up, and the lookup uses the id of the
    // row returned. So work may answer with another order than the one in the path.
    const order = work(call);
    return orderView(call.records, call.records.ownerOf(order.id)!, order);
  };

/** Changes made while somebody pays: the lines stay, whatever a device thinks they are. */
function editAtCheckout(call: Call): Row {
  const { records, body } = call;
  const access = openOrder(call, call.params.orderId);
  const { order } = access;
  if (order.orderStatus === 'canceled' || order.orderRefunds)
    throw new Refusal(409, ErrorReferences.ORDER_NOT_EDITABLE, 'The order can no longer be changed');
  // Other fields of the body are not taken from here, so products that a checkout sends along have
  // no effect.
  const { taxConfigurationOverride, relatedDiscounts, excludedDiscountIds } = readAs(Order, body);
  const { cashDiscountState } = body;
  // The last argument falls back to the saved override. A body that says nothing about taxes thus
  // compares equal values and asks for no change.
  requireTaxRight(
    call,
    access,
    order.taxConfigurationOverride,
    taxConfigurationOverride ?? order.taxConfigurationOverride,
  );
  // Without a state the saved choice stays. "disabled" means refused, and any other text means not
  // refused.
  const cashDiscountRefused = cashDiscountState ? cashDiscountState === 'disabled' : order.cashDiscountRefused === true;
  // Like the taxes, the price for cash is for those to change who answer for it.
  const isOther = cashDiscountRefused !== (order.cashDiscountRefused === true);
  // Asked only when the choice really changes, so staff without the right may still send the
  // current state along with other edits.
  if (isOther && !hasRight(records, call.caller, access.owner)) throw forbidden();
  // Written before the lines are worked out again. The updated row then goes on in both the access
  // and the record, so that changeLines does not calculate with the old cash price or tax setting.
  const changed = records.update(order, {
    cashDiscountRefused,
    taxConfigurationOverride: taxConfigurationOverride ?? order.taxConfigurationOverride,
  });
  const services = servicesOf(records, order.id);
  // The discounts come after the spread, so what was read from the body stands in place of what
  // the order had.
  const record = { ...changed, services, relatedDiscounts, excludedDiscountIds };
  return changeLines(call, { ...access, order: changed }, record);
}

/**
 * Leaving requestUserId out differs from null: sellToMember spreads this over the order, so an
 * absent key keeps the saved user while null clears it.
 */
interface Customer {
  requestCustomerId: number | null;
  requestUserId?: number | null;
}

/** What the order costs for this customer, where she comes with a membership or the one before did. */
function sellToMember(call: Call, access: OrderAccess, customer: Customer, mayOwe?: boolean): Row | null {
  const { order, owner } = access;
  // Nothing is written if this finds no change; the function then returns null and the caller has
  // to save the customer itself.
  const change = membershipAtPayment(call, owner, order, customer.requestCustomerId, mayOwe);
  const services = servicesOf(call.records, order.id);
  // The order of the spreads matters: the customer goes over the saved order, and the membership
  // change over both.
  return change && changeLines(call, access, { ...order, services, ...customer, ...change });
}

/**
 * Completes an order in a fixed order: refuse canceled ones, refuse while an appointment is
 * running, settle the member's price, then set the status and refresh. Repricing has to come
 * before the status so that the completed order carries the final price.
 */
function complete(call: Call): Row {
  const access = openOrder(call, call.params.orderId);
  const { order, owner } = access;
  const { records, caller } = call;
  if (order.orderStatus === 'canceled')
    throw new Refusal(409, ErrorReferences.ORDER_CANCELED, 'The order was canceled');
  requireNoneRunning(records, owner, servicesOf(records, order.id));
  // Whoever has only typed her number at a kiosk is seen now, and pays what members do; never more than she was told there.
  const { requestCustomerId = null, requestSubscriptionSubscriberId } = order;
  // Applies to orders from a kiosk that are still "requested". Once completed and reopened they
  // are "in-progress", so the price is not settled this way a second time.
  const isSeen = order.orderStatus === 'requested' && order.sourceEntity === SourceEntity.KIOSK;
  const sold = isSeen && !requestSubscriptionSubscriberId && sellToMember(call, access, { requestCustomerId }, false);
  // sold is false, null or the repriced row. With the repriced row the status goes onto the newest
  // state; otherwise the order as opened serves.
  setOrderStatus(records, sold || order, 'completed', caller.user.id);
  return refreshOrder(records, order.id, caller.user.id);
}

function reopen(call: Call): Row {
  const access = openOrder(call, call.params.orderId);
  const { order } = access;
  // Who has just gone to the payment goes back when the customer wants one thing more.
  const isHers =
    order.orderStatusChanges?.at(-1)?.userId === call.caller.user.id && order.paymentStatus !== 'completed';
  // Undoing one's own last step on an order not fully paid needs no extra right. Everybody else,
  // and everybody once it is paid, needs ORDER_REOPEN.
  if (!isHers) requireRight(call, access, Permission.ORDER_REOPEN);
  // Holds for those with the right too: a canceled order, one with refunds or one with a tax
  // receipt number stays closed.
  if (order.orderStatus === 'canceled' || order.orderRefunds || order.taxReceiptSequence)
    throw new Refusal(409, ErrorReferences.ORDER_NOT_EDITABLE, 'The order can no longer be changed');
  setOrderStatus(call.records, order, 'in-progress', call.caller.user.id);
  return refreshOrder(call.records, order.id, call.caller.user.id);
}

/** Only the quantities of a customer's order, with the catalog's prices. */
function setProducts(call: Call): Row {
  const access = openOrder(call, call.params.orderId);
  const { order } = access;
  // The list sent replaces the lines of the order. With a mug at quantity 3 and a latte at 0, the
  // mug alone remains; a missing or unreadable quantity drops the line as well.
  const wanted = (call.body.products ?? []).filter(({ quantity }: Record<string, unknown>) => Number(quantity) > 0);
  // An item already in the order keeps its line, with notes and modifiers, under the new quantity.
  // For a new one find gives undefined, which spreads to nothing, so the line starts with its id
  // and quantity and the catalog supplies the rest.
  const products = wanted.map(({ itemId, quantity }: Record<string, unknown>) => ({
    ...order.products.find((line: Record<string, unknown>) => line.itemId === itemId),
    itemId,
    quantity,
  }));
  return editOrder(call, access, { ...order, services: servicesOf(call.records, order.id), products });
}

/**
 * Makes a handler that writes the named fields and no others, whatever else the body holds. A
 * field missing from the body is stored as null, so callers must send every field they want to
 * keep.
 */
const patch =
  (...fields: string[]) =>
  (call: Call): Row => {
    const { order } = openOrder(call, call.params.orderId);
    const changed = Object.fromEntries(fields.map(field => [field, call.body[field] ?? null]));
    const patched = call.records.update(order, changed);
    // Gets the row from before the update and the one after it, so keep both variables apart.
    assignWithOrder(call.records, order, patched);
    noteOrder(call.records, order.id);
    return patched;
  };

/** In person, or with a card of hers: nobody names that of somebody else. */
const setPaymentMethod = (call: Call): Row => {
  const { paymentAcceptType, paymentMethodId = null } = call.body;
  const { order, owner, byStaff } = openOrder(call, call.params.orderId);
  // Both checks stand before the write: the method cannot change once something is paid, and the
  // chosen card has to pass requireChoice.
  requireUnpaid(call.records, order.id);
  requireChoice(call, owner, order, paymentMethodId);
  // Rebuilt so that an absent paymentMethodId is stored as null, which drops a card chosen earlier
  // when somebody decides to pay in person.
  const body = { paymentAcceptType, paymentMethodId };
  const changed = patch('paymentAcceptType', 'paymentMethodId')({ ...call, body });
  return byStaff ? changed : agreeAsCustomer(call, owner, changed);
};

const setCustomer = (call: Call): Row => {
  const { records, body } = call;
  const access = openOrder(call, call.params.orderId);
  // The id from the body is resolved against the account of the order before anything is sold or
  // saved with it.
  const requestCustomerId = ownCustomerId(records, access.owner, body.requestCustomerId);
  const { requestUserId = null } = body;
  // If a membership changes the price, the customer is saved together with the new lines and the
  // work is done. Otherwise the steps below save her, name the requester and refresh the order.
  const sold = sellToMember(call, access, { requestCustomerId, requestUserId });
  if (sold) return sold;
  const patched = patch('requestCustomerId')({ ...call, body: { requestCustomerId } });
  nameRequester(call, patched, requestUserId);
  return refreshOrder(records, patched.id, call.caller.user.id);
};

function cashTotals(call: Call) {
  const { order, owner } = openOrder(call, call.params.orderId);
  const { settled } = paymentStateOf(call.records, order);
  const setting = cashSettingOf(call.records, owner, order);
  // Starts from the saved prices and from what is already settled, so the result shows what is
  // left at cash prices without writing anything.
  const totals = atCashPrices(totalsRecord(order.priced, settled, { snapTotal: order.snapTotal, setting }));
  return { ...totals, relatedDiscounts: order.relatedDiscounts };
}

function billCashTotals(call: Call) {
  const { order, owner } = openOrder(call, call.query.get('orderId'));
  // Searches the bills of the opened order alone, so the id of another order's bill counts as
  // missing even if that bill exists.
  const found = paymentStateOf(call.records, order).bills.find(({ bill }) => bill.id === Number(call.params.billId));
  if (!found) throw missing();
  const { bill, settled } = found;
  const setting = cashSettingOf(call.records, owner, order);
  return atCashPrices(totalsRecord(bill.priced, settled, { snapTotal: bill.snapTotal ?? 0, setting }));
}

/** What a customer has chosen at a kiosk to pay with her points, as soon as her order is there. */
function payChosenCredit(call: Call, order: Row): Row {
  const { records } = call;
  // An absent or zero amount returns the order untouched, which lets every create and edit pass
  // through here.
  const asked = toAmount(call.body.loyaltyCreditAmount);
  if (asked <= 0) return order;
  const access = openOrder(call, order.id);
  // Only a device of the shop knows who stands before it.
  if (!access.byStaff) throw forbidden();
  // The amount is the smaller of the points still to use and the sum still open. If 10 is asked, 4
  // was paid by points, and 7 of 12 is paid in all, then min(6, 5) gives 5. Saving again after all
  // 10 were used gives 0 and ends below.
  const { settled, payments } = paymentStateOf(records, access.order);
  // Whoever saves the order again does not pay again.
  const amount = round(Math.min(asked - paidByPoints(payments), settled.total - settled.paid));
  if (amount <= 0) return order;
  // The tender is made first, and the payment is recorded with the amount on it, so that the two
  // agree.
  const tender = payWithPoints(records, access.owner, access.order, amount);
  recordPayment(call, access, {
    ...{ amount: tender.amount, tenders: [tender], tips: [], cashDiscount: false, billId: null },
  });
  // Read afresh, because the row passed in is from before the payment.
  return records.get('orders', order.id)!;
}

function preview(call: Call) {
  const { records, caller } = call;
  const body = readAs(Order, call.body);
  // A body with an id previews a change to a saved order, which must be open to the caller.
  // Without one the account comes from the body.
  const known = body.id ? openOrder(call, body.id) : null;
  const { owner, byStaff } = known ?? accountOfNewOrder(call, body);
  const saved = known && { order: known.order, services: servicesOf(records, known.order.id) };
  // A customerId of null is what tells SaleReader that staff is asking: typed prices, chosen menus
  // and fractions of a quantity count only then.
  if (byStaff) return previewTotals(records, owner, { record: body, saved, customerId: null });
  const customerId = caller.user.id;
  // Looked up and laid over the body, so that a customer's preview uses the membership found for
  // her and not one that she names.
  const requestSubscriptionSubscriberId = ownMembershipId(records, owner, customerId, saved?.order ?? {});
  return previewTotals(records, owner, { record: { ...body, requestSubscriptionSubscriberId }, saved, customerId });
}

function split(call: Call) {
  const { records, body } = call;
  const access = openOrder(call, body.orderId);
  const { originalOrder, newOrders } = splitOrder(call, access, body.bills ?? []);
  const view = orderComposer(records, access.owner);
  return { originalOrder: view(originalOrder), newOrders: newOrders.map(view) };
}

/**
 * An event that already has an order gives that order back, with no second order and no points
 * paid again. Otherwise the checks run first, and the event is linked once the order exists and
 * has an id.
 */
const create = (call: Call): Row => {
  const known = orderOfEvent(call);
  if (known) return known;
  const order = readSent(call.body);
  requireSelling(call, order);
  const created = createOrder(call, order);
  linkEvent(call, created);
  return payChosenCredit(call, created);
};

const edit = (call: Call): Row =>
  payChosenCredit(call, editOrder(call, openOrder(call, call.params.orderId), readSent(call.body)));

const splitPayment: Answer = call => splitByLines(call, openOrder(call, call.body.orderId), call.body.bills ?? []);
const splitPaymentByAmounts: Answer = call => {
  const { orderId, amounts = [], ebtAccountType = null } = call.body;
  return splitByAmounts(call, openOrder(call, orderId), amounts, ebtAccountType);
};

/**
 * The order in the path takes part as the opened one, while the others come as ids in the body;
 * without ids the list is empty.
 */
const merge = (call: Call) => mergeOrders(call, openOrder(call, call.params.orderId), call.body.orderIds ?? []);
const send = (call: Call) => {
  const { targetOrderId, products = [], services = [] } = call.body;
  return sendLines(call, openOrder(call, call.params.orderId), targetOrderId, { products, services });
};

/**
 * Names the times alone, so whatever else a reservation holds is not listed among the fields
 * handed to byCustomerToo.
 */
const availabilityFields = shown('timezone', {
  availabilities: shown('startAt endAt'),
  reservations: shown('startAt endAt'),
});

/** Sales from their first line to their bills. */
export const orders: Family = {
  models: { 'order-bills': OrderPaymentBill },
  rules: {
    ...kitchenTicketRules,
    'POST ORDER_TOTALS': byCustomerToo(totalsFields, preview),
    'GET ORDER_CASH_DISCOUNT_TOTALS': byCustomerToo(totalsFields, cashTotals),
    'GET ORDER_BILL_PREVIEW_CASH_DISCOUNT_TOTALS': byCustomerToo(totalsFields, billCashTotals),

    'POST ORDER_CREATE': byCustomerToo(orderFields, answering(create)),
    'PUT ORDER_UPDATE': byCustomerToo(orderFields, answering(edit)),
    'POST ORDER_PRODUCTS_UPDATE': byCustomerToo(orderFields, answering(setProducts)),
    'POST ORDER_PAYMENT_METHOD_UPDATE': byCustomerToo(orderFields, answering(setPaymentMethod)),
    'PUT ORDER_UPDATE_AT_CHECKOUT': byStaff(answering(editAtCheckout)),
    'PUT ORDER_CHECKOUT_CUSTOMER': byStaff(answering(setCustomer)),
    'PUT ORDER_REVENUE_CENTER': byStaff(answering(patch('revenueCenterId'))),
    'POST ORDER_LITE_CHECKOUT': byStaff(answering(liteCheckout)),
    'PUT ORDER_COMPLETE': byStaff(answering(complete)),
    'PUT ORDER_IN_PROGRESS': byStaff(answering(reopen)),

    'POST ORDER_SPLIT': byStaff(split),
    'POST ORDER_SPLIT_PAYMENT': byStaff(splitPayment),
    'POST ORDER_SPLIT_PAYMENT_AMOUNT': byStaff(splitPaymentByAmounts),
    'GET ORDER_BILLS': byCustomerToo({ bills: billFields }, call => ({
      bills: billViews(call, readOrder(call, call.query.get('orderId')).order),
    })),
    'DELETE ORDER_BILLS_DELETE': byStaff(call => deleteBills(call, openOrder(call, call.query.get('orderId')))),
    'POST ORDER_MERGE_BUSINESS': byStaff(answering(merge)),
    'POST ORDER_SEND_PRODUCTS_BUSINESS': byStaff(answering(send)),

    'POST ORDER_SERVICE_ADDITIONAL_CREATE': byStaff(addServiceItem),
    'DELETE ORDER_SERVICE_ADDITIONAL_DELETE': byStaff(removeServiceItem),
    'POST ORDER_AVAILABILITIES': byCustomerToo(availabilityFields, availabilities),
  },
};
