import type { EventPayload } from '@/foundation/EventManager';
import { TransactionTenderType } from '@/models/TransactionTender';
import { log } from './log';
import type { PaymentScreen } from './PaymentScreen';

/** Settles a card charge that the server does not know yet, instead of charging the card again. */
export class PaymentRecovery {
  /** The terminal's name of the charge, as far as it is known; null while nobody asks. */
  private wanted: { reference: string | null } | null;

  constructor(private readonly screen: PaymentScreen) {
    const { autoRecoverPendingPayment, recoveryReference = null } = screen.params;
    this.wanted = autoRecoverPendingPayment ? { reference: recoveryReference } : null;
  }

  handlePendingPaymentRecoveryRequired = (asked: EventPayload<'PENDING_PAYMENT_RECOVERY_REQUIRED'>) => {
    const { order } = this.screen.totals;
    if (asked.invoiceId || (asked.orderId && order.id && asked.orderId !== order.id)) return;
    this.wanted = { reference: asked.reference ?? this.screen.params.recoveryReference ?? null };
    this.executePendingPaymentRecovery();
  };

  /** Waits for the order, since the sheet settles what it has been shown. */
  executePendingPaymentRecovery = () => {
    const { wanted } = this;
    const { totals, tenders } = this.screen;
    const sheet = this.screen.tenderSheet();
    if (!wanted || !totals.isLoaded || !sheet) return;
    this.wanted = null;
    log('executePendingPaymentRecovery', { orderId: totals.order.id, ...wanted });
    this.screen.act('ServicePaymentActionView/executePendingPaymentRecovery', () => {
      sheet.present(tenders.request({ supportedTypes: [TransactionTenderType.PRESENT], prepareOnly: true }));
      return sheet.recoverPendingPaymentTransaction({ auto: true, skipTipFlow: true, reference: wanted.reference });
    });
  };
}
