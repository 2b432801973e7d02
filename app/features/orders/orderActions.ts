import { ConnectionManager } from '@/api/ConnectionManager';
import { FiscalRecordsApi } from '@/api/fiscalRecords';
import { type OrderDecision, OrderStatesApi } from '@/api/orderStates';
import { OrdersApi } from '@/api/orders';
import { OrderManager } from '@/features/draft/OrderManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { connectionErrorTitle, hasNoAnswer } from '@/foundation/logs/errorTitles';
import { byReference, hasReference } from '@/foundation/logs/ServerError';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { order as orderTexts } from '@/foundation/texts/orders/order';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { serviceSteps } from '@/foundation/texts/services/serviceSteps';
import type { Customer } from '@/models/customers/Customer';
import type { VerifactuRecord } from '@/models/fiscal/VerifactuRecord';
import { CancellationReasonType, type Order, OrderStatus, type PaymentAcceptType } from '@/models/orders/Order';
import type { Service } from '@/models/orders/Service';
import type { PaymentMethod } from '@/models/payments/PaymentMethod';
import { type Navigation, push } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { DialogOptions } from '@/ui/dialogs/DialogComponent';
import type { CancellationReason } from './CancellationReasonComponent';
import { tellKitchen } from './cancelOrder';
import type { PickupPromise } from './UberEatsApprovalComponent';

const texts = textsOf(orderTexts, orderRecords, serviceSteps);

const client = () => ConnectionManager.getInstance(OrdersApi, OrderStatesApi);
const me = () => ApplicationManager.getInstance().getUser()?.id ?? null;
const businessId = () => ApplicationManager.getInstance().getBusiness()?.id ?? null;

/** Why the server refuses, in words that say what to do about it. */
const refusals = (): Record<string, string> => ({
  [ErrorReferences.ORDER_SAME_USER_ERROR]: texts.order_error_same_user,
  [ErrorReferences.ORDER_SERVICE_OVERLAP_ERROR]: texts.order_error_service_overlaps,
  [ErrorReferences.ORDER_SERVICE_RUNNING]: texts.order_error_service_running,
  [ErrorReferences.ORDER_SERVICE_STATUS]: texts.service_changed_elsewhere,
  [ErrorReferences.ORDER_SERVICE_PRIORITY]: texts.service_start_priority,
  [ErrorReferences.ORDER_HAS_SUCCESSFUL_TRANSACTIONS]: texts.order_error_has_successful_transactions,
  [ErrorReferences.PAYMENT_AUTHORIZATION_FAILED]: texts.order_error_card_refused,
  [ErrorReferences.PAYMENT_COMPLETION_FAILED]: texts.order_error_card_open,
  [ErrorReferences.USER_MISSING_LOCATION]: texts.service_on_the_way_location_required,
});

/** Why something did not work, and the way to the appointment that has to end before it does. */
export function explainRefusal(failure: unknown, navigation: Navigation): DialogOptions {
  const title = byReference(failure, refusals()) ?? connectionErrorTitle(failure);
  const details = hasReference(failure, ErrorReferences.ORDER_SERVICE_RUNNING) && failure.details;
  if (!details || !canOpen(Screens.SERVICE_DETAIL)) return { title };
  const { serviceId, customerName: name } = details;
  return {
    title: name ? fillText(texts.order_error_service_running_named, { name }) : title,
    buttonPositiveTitle: texts.service_open,
    buttonPositiveOnPress: () => push(navigation, Screens.SERVICE_DETAIL, { serviceId }),
    buttonNegativeTitle: texts.word_back,
  };
}

// Each answers the order as it is afterwards --------------------------------------------------------------------------------

/** So many of those that were read last are at hand without a network. */
const MOST_KNOWN = 50;
const known = new Map<string, Order>();
/** Whoever signs in next knows nothing of them. */
const keyOf = (id: number | null) => `${me()} ${id}`;

export async function readOrder(id: number | null) {
  const order = await OrderManager.getInstance().retrieveOrder(me(), id);
  known.delete(keyOf(id));
  known.set(keyOf(id), order);
  if (known.size > MOST_KNOWN) known.delete([...known.keys()][0]);
  return order;
}

/** The same, or what this device knew of it last where nobody answers. */
export const recallOrder = (id: number | null) =>
  readOrder(id).catch(failure => {
    const order = hasNoAnswer(failure) && known.get(keyOf(id));
    if (!order) throw failure;
    return order;
  });

/** Without a network, customers still pay in cash for what they owe, and the cloud completes the order with that. */
export async function completeOrder(order: Order) {
  const { id } = order;
  try {
    await client().updateOrderComplete(me(), id);
  } catch (failure) {
    if (!hasNoAnswer(failure) || !order.needPayment()) throw failure;
    return order.copyWith({ orderStatus: OrderStatus.COMPLETED });
  }
  return readOrder(id);
}

/** In person, or online with a stored card. */
export const changePaymentMethod = ({ id }: Order, acceptType: PaymentAcceptType, card?: PaymentMethod) =>
  client().updateOrderPaymentMethod(me(), id, acceptType, card?.id ?? null);

export async function reopenOrder({ id }: Order) {
  await client().updateOrderInProgress(me(), id);
  return readOrder(id);
}

export async function closeProtectedOrder({ id }: Order) {
  await client().updateOrderCanceledProtected(me(), id);
  const closed = await readOrder(id);
  tellKitchen(closed);
  return closed;
}

/** What a business says to an order that somebody has sent. */
export async function decideOrder(
  { id }: Order,
  decision: OrderDecision,
  reason?: CancellationReason,
  promise?: PickupPromise,
) {
  await client().updateOrderStateWithDecision(
    me(),
    businessId(),
    id,
    decision,
    reason && CancellationReasonType.BUSINESS_DECISION,
    reason?.comment,
    reason?.uberEatsDenyReasonType,
    promise?.readyForPickupTime,
    promise?.pickupInstructions,
  );
  const decided = await readOrder(id);
  // It begins, or stops: what waited for its payment only was being prepared before.
  tellKitchen(decided);
  return decided;
}

export async function assignRevenueCenter(order: Order, revenueCenterId: number | null) {
  await client().assignOrderRevenueCenter(me(), order.id, revenueCenterId);
  return order.copyWith({ revenueCenterId });
}

/** Tells a delivery provider when its rider can come. */
export async function promiseReady({ id }: Order, readyForPickupTime: Date | string) {
  await client().updateOrderReadyTime(me(), id, readyForPickupTime);
  return readOrder(id);
}

/** Registers a sale again, now with the customer to whom it was made. */
export async function correctRecord({ id }: Order, record: VerifactuRecord, customer: Customer) {
  await ConnectionManager.getInstance(FiscalRecordsApi).createVerifactuSubsanacion(
    businessId(),
    record.id,
    'customer',
    customer.id,
  );
  return readOrder(id);
}

/** Takes the lines of other orders in, which end there. */
export async function mergeOrders({ id }: Order, others: readonly Order[]) {
  const ids = others.flatMap(other => other.id ?? []);
  await client().mergeOrders(me(), businessId(), id, ids);
  for (const ended of await Promise.all(ids.map(readOrder)))
    EventManager.getInstance().dispatchEvent(EventType.ORDER_CHANGED, ended);
  const joined = await readOrder(id);
  tellKitchen(joined);
  return joined;
}

/** What leaves one order for another: units of products, and whole appointments. */
export interface SendRequest {
  sourceOrderId: number;
  targetOrderId: number;
  products: { id: number; quantity: number }[];
  services: { id: number }[];
}

export async function sendProducts({ sourceOrderId, targetOrderId, products, services }: SendRequest) {
  await client().sendOrderProducts(me(), businessId(), sourceOrderId, targetOrderId, products, services);
  const joined = await readOrder(targetOrderId);
  EventManager.getInstance().dispatchEvent(EventType.ORDER_CHANGED, joined);
  tellKitchen(joined);
  return readOrder(sourceOrderId);
}

export async function moveAppointment({ id, orderId }: Service, professionalUserId: number, start: Date) {
  await client().rescheduleOrderService(me(), id, professionalUserId, start);
  return readOrder(orderId);
}
