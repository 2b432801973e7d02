/*
 * Ties the requests that price, create, change, split, merge and finish orders to the functions
 * that do the work. A handler for an existing order typically opens it through openOrder or
 * openOrderAsStaff, which yields the access (order and owner), and passes that on together with
 * values from the request. Work wrapped in answering has to return an order's row, which then goes
 * through orderView; totals, bills and splits stand unwrapped because they answer in a shape of
 * their own. The handlers keep no state between calls: what they read and write goes through
 * call.records.
 */
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { Refusal } from '../../http';
import { publicBusiness } from '../../identity/people';
import { type Call, missing, type Rules } from '../../rest/call';
import type { Row } from '../../rest/records';
import { accountOfNewOrder, openOrder, openOrderAsStaff } from './access';
import { addServiceItem, removeServiceItem } from './additions';
import { availabilities } from './availabilities';
import { billViews, deleteBills, splitByAmounts, splitByLines } from './bills';
import { liteCheckout } from './lite';
import { mergeOrders, sendLines, splitOrder } from './moves';
import { atCashPrices, cashSettingOf, previewTotals, totalsRecord } from './price';
import { paymentStateOf, refreshOrder, servicesOf } from './refresh';
import { createOrder, editOrder, setOrderStatus, writeOrder } from './save';
import { orderComposer, orderView } from './view';

/** Answers the order as it is after the work. */
const answering =
  (work: (call: Call) => Row) =>
  (call: Call): Row => {
    // The work runs to its end before the view is built, so the answer shows the row that the work
    // returned. The owner is looked up again by that row's id, which lets a work return a bare row
    // without its access.
    const order = work(call);
    return orderView(call.records, call.records.ownerOf(order.id)!, order);
  };

/** Changes made while somebody pays: the lines stay, whatever a device thinks they are. */
function editAtCheckout(call: Call): Row {
  const { records, body } = call;
  const access = openOrderAsStaff(call, call.params.orderId);
  const { order } = access;
  // This has to stand before the update below, or a refused request would already have changed the
  // order.
  if (order.orderStatus === 'canceled' || order.orderRefunds || order.paymentSplit)
    throw new Refusal(409, ErrorReferences.ORDER_NOT_EDITABLE, 'The order can no longer be changed');
  const { cashDiscountState, taxConfigurationOverride, relatedDiscounts, excludedDiscountIds } = body;
  // A value that the request leaves out keeps what is stored. For the cash discount, 'disabled'
  // stores true, another non-empty state stores false, and no state keeps the old value; a null
  // tax override also counts as left out.
  const changed = records.update(order, {
    cashDiscountRefused: cashDiscountState ? cashDiscountState === 'disabled' : order.cashDiscountRefused,
    taxConfigurationOverride: taxConfigurationOverride ?? order.taxConfigurationOverride,
  });
  // The appointments come from the records and the products from the stored order, so lines in the
  // request body are ignored. Both the access and the record carry the changed row, so that
  // writeOrder does not work from the old one.
  const services = servicesOf(records, order.id);
  const record = { ...changed, services, relatedDiscounts, excludedDiscountIds };
  return writeOrder(call, { ...access, order: changed }, record);
}

/**
 * Finishes an order unless it is canceled or one of its appointments has the status 'in-progress'.
 * Both checks precede setOrderStatus, and refreshOrder comes last because its row, not the one
 * opened at the start, is the answer.
 */
function complete(call: Call): Row {
  const { order } = openOrderAsStaff(call, call.params.orderId);
  const { records, caller } = call;
  if (order.orderStatus === 'canceled')
    throw new Refusal(409, ErrorReferences.ORDER_CANCELED, 'The order was canceled');
  const isRunning = servicesOf(records, order.id).some(({ status }) => status === 'in-progress');
  if (isRunning) throw new Refusal(409, ErrorReferences.ORDER_SERVICE_RUNNING, 'An appointment is still running');
  setOrderStatus(records, order, 'completed', caller.user.id);
  return refreshOrder(records, order.id, caller.user.id);
}

/**
 * Puts an order back to 'in-progress'. Unlike complete, it also refuses an order that has
 * orderRefunds.
 */
function reopen(call: Call): Row {
  const { order } = openOrderAsStaff(call, call.params.orderId);
  if (order.orderStatus === 'canceled' || order.orderRefunds)
    throw new Refusal(409, ErrorReferences.ORDER_NOT_EDITABLE, 'The order can no longer be changed');
  setOrderStatus(call.records, order, 'in-progress', call.caller.user.id);
  return refreshOrder(call.records, order.id, call.caller.user.id);
}

/** Only the quantities of a customer's order, with the catalog's prices. */
function setProducts(call: Call): Row {
  const access = openOrder(call, call.params.orderId);
  const { order } = access;
  // The stored line is spread first and the request's itemId and quantity go over it, so other
  // fields in the body, such as a price, are dropped. With a stored line of item 5 and quantity 1,
  // a request for item 5 and quantity 3 keeps that line's details and changes 1 to 3. An item
  // without a stored line carries just these two fields, and stored items that the request does
  // not name are absent from the new list.
  const products = (call.body.products ?? []).map(({ itemId, quantity }: Record<string, unknown>) => ({
    ...order.products.find((line: Record<string, unknown>) => line.itemId === itemId),
    itemId,
    quantity,
  }));
  return editOrder(call, access, { ...order, services: servicesOf(call.records, order.id), products });
}

/**
 * Builds a handler that writes the named fields straight from the body. The open argument decides
 * who gets at the order, so choose it with care for each route.
 */
const patch =
  (open: typeof openOrder, ...fields: string[]) =>
  (call: Call): Row => {
    const { order } = open(call, call.params.orderId);
    // A field that the body lacks is written as null, not kept: { requestUserId: 7 } sent to the
    // customer route also clears requestCustomerId. Devices must send all fields of the route
    // together.
    return call.records.update(order, Object.fromEntries(fields.map(field => [field, call.body[field] ?? null])));
  };

function cashTotals(call: Call) {
  const { order, owner } = openOrder(call, call.params.orderId);
  const { settled } = paymentStateOf(call.records, order);
  const setting = cashSettingOf(call.records, owner, order);
  const totals = atCashPrices(totalsRecord(order.priced, settled, { snapTotal: order.snapTotal, setting }));
  return { ...totals, relatedDiscounts: order.relatedDiscounts };
}

function billCashTotals(call: Call) {
  const { order, owner } = openOrder(call, call.query.get('orderId'));
  // The bill is sought among those of the opened order, so a bill id of another order ends as
  // missing, just like an id that is not a number.
  const found = paymentStateOf(call.records, order).bills.find(({ bill }) => bill.id === Number(call.params.billId));
  if (!found) throw missing();
  const { bill, settled } = found;
  const setting = cashSettingOf(call.records, owner, order);
  return atCashPrices(totalsRecord(bill.priced, settled, { snapTotal: bill.snapTotal ?? 0, setting }));
}

/** Points are not kept here: nobody may think that they have paid. */
function refuseLoyaltyCredit({ body }: Call) {
  // An absent amount becomes NaN, which is not above 0, so requests without the field pass, as do
  // 0 and null; "12.5" is refused.
  if (Number(body.loyaltyCreditAmount) > 0) throw new Refusal(501, 'server/not_available', 'Not available here');
}

function preview(call: Call) {
  const { records, body } = call;
  // A body with an id is priced against the saved order and its owner; without one, the account
  // comes from accountOfNewOrder and saved stays null.
  const known = body.id ? openOrder(call, body.id) : null;
  const { owner, byStaff } = known ?? accountOfNewOrder(call, body);
  const saved = known && { order: known.order, services: servicesOf(records, known.order.id) };
  return previewTotals(records, owner, { record: body, saved, byStaff });
}

function customerHome({ records, caller }: Call) {
  const userId = caller.user.id;
  // The search names no owner, as a customer's orders may lie with several businesses; each is
  // therefore shown with its own owner below.
  const orders = records
    .list('orders', null, { requestUserId: userId })
    .filter(({ orderStatus }) => ['requested', 'in-progress'].includes(orderStatus));
  return {
    quickpicks: { users: [], businesses: records.list('businesses', 'system').map(publicBusiness) },
    categories: [],
    orders: orders.map(order => orderView(records, records.ownerOf(order.id)!, order)),
    subscriptionSubscribers: [],
  };
}

function split(call: Call) {
  const { records, body } = call;
  const access = openOrderAsStaff(call, body.orderId);
  const { originalOrder, newOrders } = splitOrder(call, access, body.bills ?? []);
  // One composer serves the original and the new orders, all shown under the owner of the order
  // that was opened.
  const view = orderComposer(records, access.owner);
  return { originalOrder: view(originalOrder), newOrders: newOrders.map(view) };
}

export const orderRules: Rules = {
  'POST ORDER_TOTALS': preview,
  'GET ORDER_CASH_DISCOUNT_TOTALS': cashTotals,
  'GET ORDER_BILL_PREVIEW_CASH_DISCOUNT_TOTALS': billCashTotals,

  'POST ORDER_CREATE': answering(call => {
    refuseLoyaltyCredit(call);
    return createOrder(call, call.body);
  }),
  'PUT ORDER_UPDATE': answering(call => {
    // Comes before openOrder, so a request with loyalty credit is refused before any order is
    // opened or changed.
    refuseLoyaltyCredit(call);
    return editOrder(call, openOrder(call, call.params.orderId), call.body);
  }),
  'PUT ORDER_UPDATE_AT_CHECKOUT': answering(editAtCheckout),
  'PUT ORDER_CHECKOUT_CUSTOMER': answering(patch(openOrderAsStaff, 'requestUserId', 'requestCustomerId')),
  'POST ORDER_PRODUCTS_UPDATE': answering(setProducts),
  'POST ORDER_PAYMENT_METHOD_UPDATE': answering(patch(openOrder, 'paymentAcceptType', 'paymentMethodId')),
  'POST ORDER_LITE_CHECKOUT': answering(liteCheckout),
  'PUT ORDER_COMPLETE': answering(complete),
  'PUT ORDER_IN_PROGRESS': answering(reopen),
  'PUT ORDER_REVENUE_CENTER': answering(patch(openOrderAsStaff, 'revenueCenterId')),

  'POST ORDER_SPLIT': split,
  'POST ORDER_SPLIT_PAYMENT': call =>
    splitByLines(call, openOrderAsStaff(call, call.body.orderId), call.body.bills ?? []),
  'POST ORDER_SPLIT_PAYMENT_AMOUNT': call => {
    const { orderId, amounts = [], ebtAccountType = null } = call.body;
    return splitByAmounts(call, openOrderAsStaff(call, orderId), amounts, ebtAccountType);
  },
  'GET ORDER_BILLS': call => ({ bills: billViews(call, openOrder(call, call.query.get('orderId')).order) }),
  'DELETE ORDER_BILLS_DELETE': call => deleteBills(call, openOrderAsStaff(call, call.query.get('orderId'))),
  'POST ORDER_MERGE_BUSINESS': answering(call =>
    mergeOrders(call, openOrderAsStaff(call, call.params.orderId), call.body.orderIds ?? []),
  ),
  'POST ORDER_SEND_PRODUCTS_BUSINESS': answering(call => {
    const { targetOrderId, products = [], services = [] } = call.body;
    return sendLines(call, openOrderAsStaff(call, call.params.orderId), targetOrderId, { products, services });
  }),

  'POST ORDER_SERVICE_ADDITIONAL_CREATE': addServiceItem,
  'DELETE ORDER_SERVICE_ADDITIONAL_DELETE': removeServiceItem,
  'POST ORDER_AVAILABILITIES': availabilities,
  'GET USER_HOME_CUSTOMER': customerHome,
};
