import { PaymentManager } from '@/features/payments/PaymentManager';
import type { Recovered } from '@/features/payments/pending/saleSettlement';
import type { CardCharge, CardPurpose } from './cardPurpose';

const payments = () => PaymentManager.getInstance();

/** Brings a charge to the server once, however often it is called. When it fails, the ledger keeps the charge. */
export const reportCharge = <Paid>(purpose: CardPurpose<Paid>, charge: CardCharge): Promise<Paid> =>
  payments().reportTerminalSale(charge, () => purpose.report(charge), purpose.reload);

const settle = async <Paid>(purpose: CardPurpose<Paid>, reference?: string | null) => {
  const { key, orderId, invoiceId, report, reload } = purpose;
  let recovered: Recovered<Paid> | null = null;
  await payments().runExclusivePendingRecovery(key, async () => {
    recovered = await payments().recoverPendingSales({ orderId, invoiceId, reference }, { report, reload });
    return recovered.paid !== null || recovered.open !== null;
  });
  return recovered as Recovered<Paid> | null;
};

/**
 * Settles what is open of that purpose, the named charge first, and charges nothing. Null while a signature is being taken
 * for one, which is then reported with it.
 */
export const settleOpenCharges = async <Paid>(purpose: CardPurpose<Paid>, reference?: string | null) =>
  // A run that was already under way has kept its findings to itself.
  (await settle(purpose, reference)) ?? settle(purpose, reference);
