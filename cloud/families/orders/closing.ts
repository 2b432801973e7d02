/*
 * Ends open orders by cancelling them, and lets the team accept or decline those that wait for a
 * decision. Cancelling, declining and the closing of a whole shop all run through close, which
 * writes the statuses of appointments and order, gives coupons back and tells the people
 * concerned. It does not look at payments itself, so each caller settles the question of money
 * before calling it. Apart from the closing of a shop, each action first gets its order, and
 * whether the team is acting, from openOrder.
 */
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { Refusal } from '../../http';
import { type Call, forbidden, hasRight } from '../../rest/call';
import { noteOrder } from '../../rest/feed';
import { noteUse } from '../subscriptions/renewals';
import { type OrderAccess, openOrder } from './access';
import { changeStatus, requireHandling, requireWorking } from './booking';
import { tellCustomer, tellProfessional } from './notices';
import { hasMoney, refreshOrder, requireUnpaid, servicesOf } from './refresh';
import { withdrawRefunds } from './refunds';
import { acceptOrder, OPEN, setOrderStatus } from './save';
import { isPending, requireNoneRunning } from './schedule';
import { isKeptWhenCanceled } from './storeRules';

/** Closes an order and the appointments that still wait. Members who may cancel orders may cancel those, too. */
function close(call: Call, access: OrderAccess, reason: Record<string, unknown>) {
  const { records, caller } = call;
  const { order, owner, byStaff } = access;
  const orderId = order.id;
  // A completed order is out of reach for customers only; the team gets past this check.
  if (!byStaff && order.orderStatus === 'completed')
    throw new Refusal(409, ErrorReferences.ORDER_NOT_EDITABLE, 'The order can no longer be changed');
  const services = servicesOf(records, orderId);
  requireNoneRunning(records, owner, services);
  const mayCancel = hasRight(records, caller, owner, BusinessRolePermissionsEnum.ORDER_CANCEL);
  // Only appointments that still wait are canceled, so the others keep the status they have.
  // Without the right to cancel orders, a member has to pass requireHandling for each of them.
  for (const service of services.filter(isPending)) {
    if (!mayCancel) requireHandling(call, access, service);
    tellProfessional(call, owner, service, records.update(service, changeStatus(call, access, service, 'canceled')));
  }
  // Coupon limits are counted from these rows. With a maxUse of 1, an order that was canceled
  // would otherwise use up the coupon for good.
  for (const use of records.list('coupon-uses', null, { orderId })) records.remove(use.id);
  noteUse(records, owner, order, false);
  // With orderState back at null the order no longer counts as pending, so a later call of decide
  // is refused with 409.
  setOrderStatus(records, order, 'canceled', caller.user.id, { orderState: null, ...reason });
  refreshOrder(records, orderId, caller.user.id);
  tellCustomer(call, order, 'canceled');
}

/** Customers of a shop that closes for good read that nothing comes. What is paid or under way stays as it is. */
export function callOffOpen(call: Call) {
  const { records, owner } = call;
  for (const order of records.find('orders', owner, { where: { orderStatus: OPEN } })) {
    const isRunning = servicesOf(records, order.id).some(({ status }) => status === 'in-progress');
    // Orders that nobody requested through an account stay open, too. The access is put together
    // by hand with byStaff set, so the appointments record a professional-action and not one of
    // the customer.
    if (order.requestUserId && !isRunning && !hasMoney(records, order.id))
      close(call, { order, owner, byStaff: true }, {});
  }
}

const reasonOf = ({ body }: Call) => ({
  cancellationReasonType: body.cancellationReasonType ?? null,
  cancellationReasonComment: body.cancellationReasonComment ?? null,
});

/** Customers call off what they have ordered; on the team it takes the right, whoever she says has ordered it. */
export function requireRight({ records, caller }: Call, access: OrderAccess, permission: BusinessRolePermissionsEnum) {
  if (access.byStaff && !hasRight(records, caller, access.owner, permission)) throw forbidden();
}

export const cancel = (call: Call) => {
  const access = openOrder(call, call.params.orderId);
  requireRight(call, access, BusinessRolePermissionsEnum.ORDER_CANCEL);
  requireUnpaid(call.records, access.order.id);
  close(call, access, reasonOf(call));
  // Comes last, because a refusal in any step before it throws and so leaves the refunds alone.
  withdrawRefunds(call, access.order.id);
};

/** The payments stay: all of them were made for keeps. */
export const cancelProtected = (call: Call) => {
  const { records, params } = call;
  const access = openOrder(call, params.orderId);
  requireRight(call, access, BusinessRolePermissionsEnum.ORDER_CANCEL);
  // Orders whose payments are kept skip the check for money; the rest have to be unpaid, just as
  // in cancel. Neither a reason nor refunds are touched here.
  if (!isKeptWhenCanceled(records, access.order.id)) requireUnpaid(records, access.order.id);
  close(call, access, {});
};

export const decide = (call: Call) => {
  const { records, params, query, body } = call;
  const access = openOrder(call, params.orderId);
  const { order } = access;
  // An orderState of null fails this test as well, so an order can't be decided once it has been
  // canceled.
  if (!order.orderState?.startsWith('pending'))
    throw new Refusal(409, 'order/decided', 'Nobody waits for a decision about this order');
  if (query.get('decision') === 'decline') {
    // A till may have taken her money meanwhile: that goes back first.
    requireUnpaid(records, order.id);
    return close(call, access, reasonOf(call));
  }
  if (query.get('decision') !== 'approved') throw new Refusal(400, 'order/decision', 'This decision is unknown');
  // The professional may have left the team since the request was made, so each visit is checked
  // again before it is promised. Visits in another status are not touched.
  for (const service of servicesOf(records, order.id).filter(({ status }) => status === 'requested')) {
    requireHandling(call, access, service);
    requireWorking(records, access.owner, service);
    records.update(service, changeStatus(call, access, service, 'scheduled'));
  }
  const { readyForPickupTime = null, pickupInstructions = null } = body;
  acceptOrder(call, order, { readyForPickupTime, pickupInstructions });
  tellCustomer(call, order, 'accepted');
};

/** Another time at which the rider of a delivery provider can come. */
export const promiseReady = (call: Call) => {
  const { order } = openOrder(call, call.params.orderId);
  const readyForPickupTime = new Date(call.body.readyForPickupTime);
  // A missing field gives an invalid date, on which toISOString below would throw a RangeError
  // instead of a proper refusal.
  if (Number.isNaN(+readyForPickupTime)) throw new Refusal(400, 'order/ready_time', 'A time is needed');
  if (order.sourceEntity !== 'uber-eats' || order.orderStatus !== 'in-progress')
    throw new Refusal(409, ErrorReferences.ORDER_NOT_EDITABLE, 'Nobody comes to pick up this order');
  // Stored in UTC whatever offset was sent: 18:00+02:00 is kept as 16:00Z.
  call.records.update(order, { readyForPickupTime: readyForPickupTime.toISOString() });
  noteOrder(call.records, order.id);
};
