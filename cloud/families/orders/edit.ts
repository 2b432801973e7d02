import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { Refusal } from '../../http';
import type { Call } from '../../rest/call';
import type { Row } from '../../rest/records';
import type { OrderAccess } from './access';
import { fitBills } from './bills';
import { askedStatus, OPEN, requireTaxRight, setOrderStatus, writeOrder } from './save';
import { passOnShared } from './sharedWork';
import { agreeAsCustomer } from './storeRules';

type Fields = Record<string, any>;

/** A device says as of when it knows the order: what somebody else has saved since must not be lost. */
const isBehind = ({ updatedAt }: Fields, order: Row) =>
  !!updatedAt && Date.parse(updatedAt) < Date.parse(order.updatedAt);

/** Refuses lines for an order that can no longer take them, or that somebody else has changed. */
export function requireCurrent(order: Row, record: Fields) {
  if (order.orderStatus === 'canceled')
    throw new Refusal(409, ErrorReferences.ORDER_CANCELED, 'The order was canceled');
  if (order.orderRefunds)
    throw new Refusal(409, ErrorReferences.ORDER_NOT_EDITABLE, 'The order can no longer be changed');
  if (isBehind(record, order))
    throw new Refusal(409, ErrorReferences.ORDER_CHANGED_MEANWHILE, 'Somebody else has changed the order meanwhile');
}

/** Lines may still come when a part is paid already; what is paid for stays. */
export function changeLines(call: Call, access: OrderAccess, record: Fields): Row {
  const { order } = access;
  const stays = (line: Fields) =>
    record.products?.some(({ orderReference }: Fields) => orderReference === line.orderReference);
  const known = passOnShared(call.records, order, call.caller.user.id, line => !stays(line));
  return fitBills(call, access, () => writeOrder(call, { ...access, order: known }, record));
}

export function editOrder(call: Call, access: OrderAccess, record: Fields): Row {
  const { records, caller } = call;
  const { order, byStaff } = access;
  const isOpen = byStaff ? OPEN.includes(order.orderStatus) : order.orderStatus === 'requested' && !order.paymentSplit;
  if (order.orderStatus !== 'canceled' && !isOpen)
    throw new Refusal(409, ErrorReferences.ORDER_NOT_EDITABLE, 'The order can no longer be changed');
  requireCurrent(order, record);
  requireTaxRight(call, access, order.taxConfigurationOverride, record.taxConfigurationOverride);
  const status = byStaff ? (askedStatus(record) ?? order.orderStatus) : order.orderStatus;
  const open = setOrderStatus(records, order, status, caller.user.id);
  const changed = changeLines(call, { ...access, order: open }, record);
  return byStaff ? changed : agreeAsCustomer(call, access.owner, changed);
}
