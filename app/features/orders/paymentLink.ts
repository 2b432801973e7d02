import { ConnectionManager } from '@/api/ConnectionManager';
import { TendersApi } from '@/api/tenders';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { ServerError } from '@/foundation/logs/ServerError';
import type { Order } from '@/models/orders/Order';
import { type OrderPaymentLink, OrdersPaymentsLinkType } from '@/models/orders/OrderPaymentLink';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

const LINK_DAYS = 30;

/** How customers can pay from where they are. */
export function paymentLinkTypes(): OrdersPaymentsLinkType[] {
  const application = ApplicationManager.getInstance();
  const { CARD, BANK } = OrdersPaymentsLinkType;
  return [
    ...(application.entitySupportCardPayment() ? [CARD] : []),
    ...(application.isRequiredBankTransferPaymentReceipt() ? [BANK] : []),
  ];
}

/** The page on which the customer pays: the one that is still open, or a new one. */
export async function paymentLinkOf({ id }: Order, type: OrdersPaymentsLinkType): Promise<OrderPaymentLink> {
  const application = ApplicationManager.getInstance();
  const userId = application.getUser()?.id ?? null;
  const businessId = application.getBusiness()?.id ?? null;
  const client = ConnectionManager.getInstance(TendersApi);
  const findOpen = async () =>
    (await client.retrieveOrderPaymentLinks(userId, businessId, id)).find(link => link.isValid());
  const open = await findOpen();
  if (open) return open;
  const expiredAt = new Date();
  expiredAt.setDate(expiredAt.getDate() + LINK_DAYS);
  try {
    return await client.generateOrderPaymentLink(userId, businessId, id, false, false, expiredAt, type);
  } catch (failure) {
    // Another device was faster.
    const isThere = failure instanceof ServerError && failure.reference === ErrorReferences.ORDER_PAYMENT_LINK_EXISTS;
    const other = isThere && (await findOpen());
    if (other) return other;
    throw failure;
  }
}
