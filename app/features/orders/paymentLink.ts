/*
 * Finds or makes the page on which a customer pays an order or an invoice. Both exported link
 * functions pass a way to read links and a way to create one to the same helper, which looks for
 * an open link first, creates one if there is none, and looks again when the server says that one
 * exists.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TendersApi } from '@/api/tenders';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { hasReference } from '@/foundation/logs/ServerError';
import { session } from '@/foundation/session';
import type { Invoice } from '@/models/documents/Invoice';
import type { Order } from '@/models/orders/Order';
import {
  type InvoicePaymentLink,
  type OrderPaymentLink,
  OrdersPaymentsLinkType,
} from '@/models/orders/OrderPaymentLink';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

const LINK_DAYS = 30;
/**
 * What the server answers when a link is already there, for orders and for invoices.
 */
const IS_THERE = [ErrorReferences.ORDER_PAYMENT_LINK_EXISTS, ErrorReferences.INVOICE_PAYMENT_LINK_EXISTS];

/** How customers can pay from where they are. */
export function paymentLinkTypes(): OrdersPaymentsLinkType[] {
  const application = ApplicationManager.getInstance();
  const { CARD, BANK } = OrdersPaymentsLinkType;
  // Card comes before bank, and the list is empty where the business supports neither.
  return [
    ...(application.entitySupportCardPayment() ? [CARD] : []),
    ...(application.isRequiredBankTransferPaymentReceipt() ? [BANK] : []),
  ];
}

/** The page on which a customer pays: the one that is still open, or a new one. */
async function openOrNew<Link extends OrderPaymentLink | InvoicePaymentLink>(
  read: () => Promise<readonly Link[]>,
  create: (expiredAt: Date) => Promise<Link>,
): Promise<Link> {
  // Reads anew on each call, so the second look can see a link made after the first.
  const findOpen = async () => (await read()).find(link => link.isValid());
  const open = await findOpen();
  if (open) return open;
  const expiredAt = new Date();
  // Days beyond the end of a month roll over: 15 June becomes 45 June, which is 15 July.
  expiredAt.setDate(expiredAt.getDate() + LINK_DAYS);
  try {
    // Without await a rejection would leave the function past the catch below.
    return await create(expiredAt);
  } catch (failure) {
    // Another device was faster.
    const other = hasReference(failure, ...IS_THERE) && (await findOpen());
    if (other) return other;
    // Another kind of failure, or a link that exists but is not valid, reaches the caller as it
    // came.
    throw failure;
  }
}

const client = () => ConnectionManager.getInstance(TendersApi);

export function paymentLinkOf({ id }: Order, type: OrdersPaymentsLinkType): Promise<OrderPaymentLink> {
  const application = ApplicationManager.getInstance();
  // Without a user or a business null is sent in its place.
  const userId = application.getUser()?.id ?? null;
  const businessId = application.getBusiness()?.id ?? null;
  return openOrNew(
    () => client().retrieveOrderPaymentLinks(userId, businessId, id),
    expiredAt => client().generateOrderPaymentLink(userId, businessId, id, false, false, expiredAt, type),
  );
}

export function invoicePaymentLinkOf({ id }: Invoice, type: OrdersPaymentsLinkType): Promise<InvoicePaymentLink> {
  const { userId = null, businessId = null } = session().getOwner() ?? {};
  return openOrNew(
    () => client().retrieveInvoicePaymentLinks(userId, businessId, id),
    expiredAt => client().generateInvoicePaymentLink(userId, businessId, id, false, false, expiredAt, type),
  );
}
