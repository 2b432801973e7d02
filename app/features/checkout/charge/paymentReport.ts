import { PaymentManager } from '@/features/payments/PaymentManager';
import type { Recovered } from '@/features/payments/pending/saleSettlement';
import type { CardCharge, CardPurpose } from './cardPurpose';

const payments = () => PaymentManager.getInstance();

/** Brings a charge to the server once, however often it is called. When it fails, the ledger keeps the charge. */
export const reportCharge = <Paid>(purpose: CardPurpose<Paid>, charge: CardCharge): Promise<Paid> =>
  payments().reportTerminalSale(charge, () => purpose.report(charge), purpose.reload);

/**
 * Settles what is open of that purpose, the named charge first, and charges nothing. All who ask at once get one answer.
 * Null while a signature is being taken for a charge, which is then reported with it.
 */
export async function settleOpenCharges<Paid>(
  { key, orderId, invoiceId, report, reload }: CardPurpose<Paid>,
  reference?: string | null,
): Promise<Recovered<Paid> | null> {
  const recover = () => payments().recoverPendingSales({ orderId, invoiceId, reference }, { report, reload });
  const found = await payments().runExclusivePendingRecovery(key, recover);
  return found === true ? null : found;
}
