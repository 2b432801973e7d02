import { ConnectionManager } from '@/api/ConnectionManager';
import { InvoicesApi } from '@/api/invoices';
import { TransactionsApi } from '@/api/transactions';
import { OrderManager } from '@/features/draft/OrderManager';
import type { CancellationReason } from '@/features/orders/CancellationReasonComponent';
import { cancelOrder } from '@/features/orders/cancelOrder';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import { sumOf, toAmount } from '@/models/amounts';
import type { Order } from '@/models/orders/Order';
import { shareOut } from '@/models/orders/shareOut';
import { type Transaction, TransactionType } from '@/models/payments/Transaction';
import { type TransactionTender, TransactionTenderType } from '@/models/payments/TransactionTender';
import type { Operation } from './carryOut';

export interface Conclusion {
  order: Order | null;
  /** The order was to be canceled, and is not. */
  lacksCancellation: boolean;
  /** What was done, where this device prints such things by itself. */
  receipt: Transaction | null;
}

/** The money has moved, and nothing that fails from here on undoes that: it is reported, or told to people. */
const attempt = <Answer>(step: string, work: () => Promise<Answer>): Promise<Answer | null> =>
  work().catch(failure => {
    error(`transactions/conclude/${step}`, failure);
    return null;
  });

export const readOrderOf = ({ orderId }: Transaction): Promise<Order | null> =>
  orderId === null
    ? Promise.resolve(null)
    : attempt('readOrder', () =>
        OrderManager.getInstance().retrieveOrder(session().getUser()?.id ?? null, orderId, {
          hydrateExtras: 'transactions',
        }),
      );

async function announceInvoice(invoiceId: number) {
  const { userId = null, businessId = null } = session().getOwner() ?? {};
  const server = ConnectionManager.getInstance(InvoicesApi);
  const invoice = await attempt('readInvoice', () => server.retrieveInvoice(userId, businessId, invoiceId));
  if (invoice) EventManager.getInstance().dispatchEvent(EventType.INVOICE_CHANGED, invoice);
}

/** Tells everybody who shows what was paid, an order or an invoice, how it stands now. */
export async function announceOrderOf(transaction: Transaction): Promise<Order | null> {
  if (transaction.invoiceId) await announceInvoice(transaction.invoiceId);
  const order = await readOrderOf(transaction);
  if (order) EventManager.getInstance().dispatchEvent(EventType.ORDER_CHANGED, order);
  return order;
}

export const isInCash = ({ tenders }: Transaction) => tenders.some(({ type }) => type === TransactionTenderType.CASH);

/** What people still have to give back by hand. Of a payment in several ways, each gets back its part. */
export function byHand({ tenders }: Transaction, amount: number) {
  const weights = tenders.map(tender => toAmount(tender.amount));
  const parts = shareOut(amount, weights);
  const partOf = (isMeant: (tender: TransactionTender) => boolean) =>
    sumOf(tenders, tender => (isMeant(tender) ? parts[tenders.indexOf(tender)] : 0));
  return {
    cash: partOf(({ type }) => type === TransactionTenderType.CASH),
    elsewhere: partOf(({ cardExternalTerminal }) => cardExternalTerminal === true),
  };
}

export const openDrawer = () => attempt('openDrawer', () => PrinterManager.getInstance().openDrawer());

async function findReceipt({ id }: Transaction): Promise<Transaction | null> {
  if (!(await PrinterManager.getInstance().canPrintAutomatic())) return null;
  const { userId = null, businessId = null } = session().getOwner() ?? {};
  const server = ConnectionManager.getInstance(TransactionsApi);
  return server.retrieveLatestTransactionByOriginalTransactionId(userId, businessId, id);
}

/** Everything that follows a void, a refund or a new tip: the order, the drawer, the paper. */
export async function conclude(
  { type, transaction }: Operation,
  reason: CancellationReason | null,
): Promise<Conclusion> {
  const isBack = type !== TransactionType.TIP_ADJUSTMENT;
  if (isBack && isInCash(transaction)) openDrawer();
  const order = await announceOrderOf(transaction);
  const canceled = reason && order && (await attempt('cancelOrder', () => cancelOrder(order, reason)));
  const receipt = isBack && order ? await attempt('findReceipt', () => findReceipt(transaction)) : null;
  return { order: canceled ?? order, lacksCancellation: reason !== null && !canceled, receipt };
}
