import { ConnectionManager } from '@/api/ConnectionManager';
import { InvoicesApi } from '@/api/invoices';
import { PaymentsApi } from '@/api/payments';
import { OrderManager } from '@/features/draft/OrderManager';
import { takenOf } from '@/features/payments/pending/approved';
import type { PendingPayment } from '@/features/payments/pending/pendingPayment';
import type { EntityKey } from '@/features/payments/terminal/saleGate';
import type { Invoice } from '@/models/documents/Invoice';
import type { Order } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { TenderSheetRequest } from './tenderSheet';

/** An approved charge as it is reported, whether it has just been made or was found in the ledger. */
export type CardCharge = Pick<
  PendingPayment,
  | 'reference'
  | 'orderId'
  | 'invoiceId'
  | 'payload'
  | 'terminalId'
  | 'approvedAmount'
  | 'signatureBase64'
  | 'paymentBillId'
  | 'ebtAccountType'
  | 'surcharge'
  | 'tipsSnapshot'
>;

/** What the payment sheet can be asked to be paid for. */
export type Payee = Order | Invoice;

/** What a card pays for: an order, or something else that the server can be told of. */
export interface CardPurpose<Paid = Payee> {
  /** One charge for it at a time. */
  key: EntityKey;
  orderId: number | null;
  invoiceId: number | null;
  /** Tells the server of the charge; sent again, it counts once. */
  report(charge: CardCharge): Promise<Paid>;
  /** What is paid, as the server has it now. */
  reload(): Promise<Paid>;
}

const userId = () => ApplicationManager.getInstance().getUser()?.id ?? null;

export const payingOrder = ({ order, skippedTotal }: { order: Order; skippedTotal: number }): CardPurpose<Order> => ({
  key: `order:${order.id}`,
  orderId: order.id,
  invoiceId: null,
  report: charge =>
    ConnectionManager.getInstance(PaymentsApi)
      .withKey(charge.reference)
      .cardPaymentReceive(
        userId(),
        order.id,
        charge.terminalId,
        order.cashDiscount === true,
        skippedTotal,
        charge.tipsSnapshot ?? [],
        takenOf(charge),
        charge.payload,
        charge.signatureBase64,
        charge.paymentBillId,
        charge.ebtAccountType,
        charge.surcharge ?? 0,
      ),
  reload: () => OrderManager.getInstance().retrieveOrder(userId(), order.id, { hydrateExtras: 'transactions' }),
});

function payingInvoice({ id }: Invoice): CardPurpose<Invoice> {
  const client = ConnectionManager.getInstance(InvoicesApi);
  const { userId, businessId } = ApplicationManager.getInstance().getOwner() ?? {};
  return {
    key: `invoice:${id}`,
    orderId: null,
    invoiceId: id,
    report: charge => {
      const { terminalId, payload, signatureBase64, surcharge, tipsSnapshot } = charge;
      const payment = { terminalId, amount: takenOf(charge), payload, signatureBase64, surcharge: surcharge ?? 0 };
      return client
        .withKey(charge.reference)
        .invoiceCardPaymentReceived(userId, businessId, id, payment, tipsSnapshot ?? []);
    },
    reload: () => client.retrieveInvoice(userId, businessId, id),
  };
}

export const purposeOf = ({ order, skippedTotal, invoice }: TenderSheetRequest): CardPurpose =>
  invoice ? payingInvoice(invoice) : payingOrder({ order: order!, skippedTotal });
