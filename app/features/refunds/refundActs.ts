import { ConnectionManager } from '@/api/ConnectionManager';
import { findLost, once } from '@/api/core/once';
import { OrderListsApi } from '@/api/orderLists';
import {
  type OrderRefundItem,
  type ServiceItemRefund,
  TransactionsApi,
  type UnreferencedRefundItem,
} from '@/api/transactions';
import { OrderManager } from '@/features/draft/OrderManager';
import { tellKitchen } from '@/features/orders/cancelOrder';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { describeUnderWay, isUnderWay, underWayDialog } from '@/features/transactions/underWay';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { formatAmount } from '@/foundation/format/money';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import { byReference } from '@/foundation/logs/ServerError';
import { session } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { refund as refundTexts } from '@/foundation/texts/refund';
import { transactionActs } from '@/foundation/texts/transactions/transactionActs';
import { OrderRefund } from '@/models/orders/OrderRefund';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { DialogOptions } from '@/ui/dialogs/DialogComponent';

const texts = textsOf(refundTexts, transactionActs);

const server = () => ConnectionManager.getInstance(OrderListsApi, TransactionsApi);
const owner = () => {
  const { userId = null, businessId = null } = session().getOwner() ?? {};
  return [userId, businessId] as const;
};

/** Who may take a sale back may give its money back. */
export const mayRefund = () =>
  ApplicationManager.getInstance().hasProfessionalPermission(BusinessRolePermissionsEnum.ORDER_CANCEL);

/** Why it did not work, in words that say what to do about it. */
export function describeRefundFailure(failure: unknown): string {
  if (isUnderWay(failure)) return describeUnderWay(failure);
  const refusals: Record<string, string> = {
    [ErrorReferences.PAYMENT_REFUND_ORDER_NOT_COMPLETED]: texts.refund_not_completed,
    'order_refund/quantity': texts.refund_more_than_sold,
    'order_refund/amount': texts.refund_more_than_sold,
    'order_refund/paid_out': texts.refund_paid_elsewhere,
    [ErrorReferences.AUTH_FORBIDDEN]: texts.refund_not_allowed,
  };
  return byReference(failure, refusals) ?? connectionErrorTitle(failure);
}

/** The same for people to answer, where a till that broke down still holds the money. */
export const refundFailureDialog = (failure: unknown): DialogOptions =>
  isUnderWay(failure) ? underWayDialog(failure, () => {}) : { title: describeRefundFailure(failure) };

// As routes carry it ---------------------------------------------------------------------------------------------------

export const writeRefund = (refund: OrderRefund) => JSON.stringify(refund);

export function readRefundText(text: string | undefined): OrderRefund | null {
  try {
    return text ? new OrderRefund().deserialize(JSON.parse(text)) : null;
  } catch (failure) {
    error('refundActs/readRefundText', failure);
    return null;
  }
}

// Asking and telling ---------------------------------------------------------------------------------------------------

/** How many refunds without a sale are looked through for one. */
const RECENT = 200;

/** As it stands now; the one at hand when the server no longer lists it. */
export async function readRefund(refund: OrderRefund): Promise<OrderRefund> {
  const { id, orderId } = refund;
  const refunds = orderId
    ? await server().retrieveOrderRefunds(...owner(), orderId)
    : await server().retrieveOwnerOrderRefunds(...owner(), 0, RECENT);
  return refunds.find(one => Number(one.id) === Number(id)) ?? refund;
}

/** Tells the lists of refunds, the pages of the order, and the kitchen, which may not have made it yet. */
export function announceRefund(orderRefund: OrderRefund, action: EventAction) {
  const events = EventManager.getInstance();
  events.dispatchEvent(EventType.ORDER_REFUND_CHANGED, { action, orderRefund });
  if (!orderRefund.orderId) return;
  OrderManager.getInstance()
    .retrieveOrder(session().getUser()?.id ?? null, orderRefund.orderId)
    .then(order => {
      events.dispatchEvent(EventType.ORDER_CHANGED, order);
      tellKitchen(order);
    })
    .catch(failure => error('refundActs/announceRefund', failure));
}

// What must happen once ------------------------------------------------------------------------------------------------

/** An earlier try whose answer was lost is taken up again if it was for the same goods and nobody has gone on with it. */
async function createOnce(
  name: string,
  wanted: object,
  send: (client: ReturnType<typeof server>) => Promise<OrderRefund>,
): Promise<OrderRefund> {
  const about = JSON.stringify(wanted);
  const create = () => once(server(), name, about, send);
  const first = await create();
  let refund = first.answer;
  if (first.isEarlier) {
    refund = await readRefund(refund);
    if (first.about !== about || !refund.isCancellable()) refund = (await create()).answer;
  }
  announceRefund(refund, EventAction.CREATE);
  return refund;
}

export const createItemRefund = (
  orderId: number | null,
  items: readonly OrderRefundItem[],
  serviceItems: readonly ServiceItemRefund[],
) =>
  createOnce(`refund of order ${orderId}`, [items, serviceItems], client =>
    client.createOrderRefund(...owner(), orderId, items, serviceItems),
  );

export const createLooseRefund = (
  items: readonly UnreferencedRefundItem[],
  customerId: number | null,
  revenueCenterId: number | null,
) =>
  createOnce('refund without a sale', [items, customerId, revenueCenterId], client =>
    client.createUnreferencedRefund(...owner(), items, customerId, revenueCenterId),
  );

const cashName = ({ id }: OrderRefund) => `cash for refund ${id}`;

const openDrawer = () =>
  PrinterManager.getInstance()
    .openDrawer()
    .catch(failure => error('refundActs/openDrawer', failure));

/**
 * Whether cash is on record as paid out of which nobody was told: what to say then, while the drawer opens. Ask before the
 * money goes back in another way.
 */
export async function findLostCash(refund: OrderRefund): Promise<string | null> {
  const cash = await findLost<number>(server(), cashName(refund));
  if (cash === null) return null;
  openDrawer();
  return fillText(texts.transaction_found_cash, { amount: formatAmount(refund.currency, cash) });
}

/** Records that the money goes out of the drawer, and opens it. */
export async function payInCash(refund: OrderRefund): Promise<OrderRefund> {
  const pay = (client: ReturnType<typeof server>) => client.refundOrderRefundCash(...owner(), refund.id);
  const { answer } = await once(server(), cashName(refund), refund.getOutstandingFor(null), pay);
  announceRefund(answer, EventAction.UPDATE);
  openDrawer();
  return answer;
}

/** Before any money has gone back: the customer keeps the goods, or gets them refunded another time. */
export async function cancelRefund(refund: OrderRefund) {
  await server().cancelOrderRefund(...owner(), refund.id);
  announceRefund(refund, EventAction.DELETE);
}
