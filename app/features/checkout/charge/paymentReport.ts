import { ConnectionManager } from '@/api/ConnectionManager';
import { PaymentsApi } from '@/api/payments';
import { PaymentManager } from '@/features/payments/PaymentManager';
import type { PendingPayment } from '@/features/payments/pending/pendingPayment';
import type { Recovered } from '@/features/payments/pending/saleSettlement';
import { OrderManager } from '@/features/sale/order/OrderManager';
import type { Order } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { TenderSheetRequest } from './tenderSheet';

/** What every report says beside the charge itself. */
export type Paying = Pick<TenderSheetRequest, 'order' | 'skippedTotal'>;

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

const payments = () => PaymentManager.getInstance();
const userId = () => ApplicationManager.getInstance().getUser()?.id ?? null;

const report = ({ order, skippedTotal }: Paying, charge: CardCharge) =>
  ConnectionManager.getInstance(PaymentsApi)
    .withKey(charge.reference)
    .cardPaymentReceive(
      userId(),
      order.id,
      charge.terminalId,
      order.cashDiscount === true,
      skippedTotal,
      charge.tipsSnapshot ?? [],
      charge.approvedAmount ?? 0,
      charge.payload,
      charge.signatureBase64,
      charge.paymentBillId,
      charge.ebtAccountType,
      charge.surcharge ?? 0,
    );

const reload = ({ order }: Paying) =>
  OrderManager.getInstance().retrieveOrder(userId(), order.id, { hydrateExtras: 'transactions' });

/** Brings a charge to the server once, however often it is called. When it fails, the ledger keeps the charge. */
export const reportCharge = (paying: Paying, charge: CardCharge): Promise<Order> =>
  payments().reportTerminalSale(
    charge,
    () => report(paying, charge),
    () => reload(paying),
  );

const settle = async (paying: Paying, reference?: string | null) => {
  const orderId = paying.order.id;
  let recovered: Recovered<Order> | null = null;
  await payments().runExclusivePendingRecovery(`order:${orderId}`, async () => {
    recovered = await payments().recoverPendingSales(
      { orderId, reference },
      { report: entry => report(paying, entry), reload: () => reload(paying) },
    );
    return recovered.paid !== null || recovered.open !== null;
  });
  return recovered as Recovered<Order> | null;
};

/**
 * Settles what is open of the order, the named charge first, and charges nothing. Null while a signature is being taken
 * for one, which is then reported with it.
 */
export const settleOpenCharges = async (paying: Paying, reference?: string | null) =>
  // A run that was already under way has kept its findings to itself.
  (await settle(paying, reference)) ?? settle(paying, reference);
