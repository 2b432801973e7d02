import { getTaxReceiptTypeFromSequence } from '@/foundation/format/money';
import { sumOf } from '@/models/amounts';
import { TaxReceiptType } from '@/models/fiscal/values';
import { type Order, OrderStatus } from '@/models/orders/Order';
import type { OrderRefund } from '@/models/orders/OrderRefund';
import { ServiceStatus } from '@/models/orders/Service';
import { Currency } from '@/models/places/Currency';

/** What a person may do, as her role and her business have it. */
export interface OrderRights {
  cancel: boolean;
  reopen: boolean;
  /** By card or by transfer: a page where the customer pays needs one of them. */
  payOnline: boolean;
  taxReceipt: boolean;
  /** Puts right what the tax office was told. */
  correct: boolean;
}

const isDone = ({ orderStatus }: Order) => orderStatus === OrderStatus.COMPLETED;
const hasPayments = (order: Order) => order.getPurchaseTransactions().length > 0;

/** The one step that most probably comes next with an order. */
export type NextStep = 'edit' | 'pay' | 'new' | 'print' | 'share';

export function nextStepOf(order: Order, canPrint: boolean): NextStep | null {
  // Nobody prepares it before it is accepted, also when it is paid: whoever answers reads it first.
  if (order.isPendingApproval()) return null;
  // What a delivery provider has sold is not for the till to change.
  if (order.isEditable() && order.isExternalProviderOrder()) return canPrint ? 'print' : 'share';
  if (order.isEditable() && !paysAtCounter(order)) return 'edit';
  if (order.needPayment()) return 'pay';
  if (!isDone(order)) return 'new';
  return canPrint ? 'print' : 'share';
}

/** With money in it an order is refunded first. What a delivery provider sent can always be called off there. */
export function canCancel(order: Order, rights: OrderRights) {
  if (!rights.cancel || order.orderStatus === OrderStatus.CANCELED) return false;
  if (order.isExternalProviderOrder()) return true;
  return !hasPayments(order) && (!order.isPaid() || !Number(order.total));
}

export const canCloseProtected = (order: Order, rights: OrderRights) =>
  rights.cancel && order.orderStatus !== OrderStatus.CANCELED && order.canCloseWithCancellationProtection();

/**
 * A customer who has paid may want one thing more, or the better wash: she pays the difference. What went back, or was
 * reported to the tax office, stays as it is.
 */
export const canReopen = (order: Order, rights: OrderRights) =>
  rights.reopen &&
  isDone(order) &&
  !order.hasRefunds() &&
  !order.isExternalProviderOrder() &&
  !order.sentTaxReceiptNumber() &&
  !order.verifactuRecordId;

/** Its customer chose at a kiosk or by a link, and stands there now to pay. An appointment comes before its money. */
export const paysAtCounter = (order: Order) =>
  order.orderStatus === OrderStatus.REQUESTED &&
  order.isEditable() &&
  order.needPayment() &&
  !order.services?.some(service => service.isPending());

/** Its rider is on the way, and can still be told another time. */
export const awaitsRider = (order: Order) =>
  order.isExternalProviderOrder() && order.orderStatus === OrderStatus.IN_PROGRESS && !order.isPendingApproval();

export const canLinkPayment = (order: Order, rights: OrderRights) =>
  rights.payOnline && isDone(order) && !order.isPaid() && !order.hasRefunds();

/** What any consumer gets. Whoever then wants one in her name may exchange it. */
const isForAnybody = (number: string) => getTaxReceiptTypeFromSequence(number) === TaxReceiptType.DO_32;

export const canIssueTaxReceipt = (order: Order, rights: OrderRights) =>
  rights.taxReceipt &&
  order.currency === Currency.DOP &&
  isDone(order) &&
  order.isPaid() &&
  (!order.sentTaxReceiptNumber() || isForAnybody(order.sentTaxReceiptNumber()!));

/** Lines can leave and come as long as nobody has paid or counts on a bill. */
export const canRearrange = (order: Order) =>
  order.isEditable() && !order.isExternalProviderOrder() && !order.paymentSplit && !hasPayments(order);

interface Counted {
  products: readonly { quantity: number | null }[] | null;
  services: readonly unknown[] | null;
}

const countUnits = ({ products, services }: Counted) =>
  (services?.length ?? 0) + sumOf(products, ({ quantity }) => quantity ?? 1);

export const hasSeveral = (order: Order) => countUnits(order) > 1;
export const canSplit = (order: Order) => canRearrange(order) && hasSeveral(order);

export const canRefundByItem = (order: Order, refunds: readonly OrderRefund[]) => order.canRefundByItem(refunds);

// At a table ---------------------------------------------------------------------------------------------------------

/** Guests who pay together ask for one bill, also when one of them has paid a part. */
export const canMergeAtTable = (order: Order) =>
  order.orderStatus !== OrderStatus.CANCELED &&
  !order.isPaid() &&
  !order.isExternalProviderOrder() &&
  !order.paymentSplit;
export const canRearrangeAtTable = (order: Order) => canMergeAtTable(order) && !hasPayments(order);

export const canTransfer = (order: Order) =>
  !!order.restaurantTableSessionId && order.orderStatus !== OrderStatus.CANCELED;

export const canCancelAtTable = (order: Order, rights: OrderRights) =>
  rights.cancel && order.orderStatus !== OrderStatus.CANCELED && !hasPayments(order) && !order.isPaid();

/** Still to be completed before somebody pays: nobody waits for a decision, and no appointment is open. */
export const canCompleteAtTable = (order: Order) => order.isEditable() && order.canClose();
/** Keeps its guests at the table. */
export const isUnpaidAtTable = (order: Order) => order.orderStatus !== OrderStatus.CANCELED && !order.isPaid();

/** What a customer has asked for is hers to call off until somebody has begun with it, or been paid more than what is kept. */
export const canCallOff = (order: Order) =>
  (order.orderStatus === OrderStatus.REQUESTED || order.orderStatus === OrderStatus.IN_PROGRESS) &&
  (!order.transactions?.length || order.canCloseWithCancellationProtection()) &&
  !order.services?.some(({ status }) => status === ServiceStatus.IN_PROGRESS || status === ServiceStatus.COMPLETED);
