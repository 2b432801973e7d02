import { PaymentManager } from '@/features/payments/PaymentManager';
import type { EventPayload } from '@/foundation/EventManager';
import { TransactionTenderType } from '@/models/payments/TransactionTender';
import { log } from './log';
import type { PaymentScreen } from './PaymentScreen';

/** Settles a card charge that the server does not know yet, instead of charging the card again. */
export class PaymentRecovery {
  /** The terminal's name of the charge, as far as it is known; null while nobody asks. */
  private wanted: { reference: string | null } | null;
  private isRunning = false;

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
  executePendingPaymentRecovery = async () => {
    if (this.isRunning || !this.screen.totals.isLoaded) return;
    this.isRunning = true;
    while (this.wanted) {
      const { reference } = this.wanted;
      this.wanted = null;
      const settle = () => this.settle(true, reference);
      await this.screen.act('ServicePaymentActionView/executePendingPaymentRecovery', settle);
    }
    this.isRunning = false;
  };

  /** Before any other money is taken: the card may have paid already. True when that has to be dealt with first. */
  async hasOpenCharge() {
    const { order } = this.screen.totals;
    const isOpen = await PaymentManager.getInstance().hasRecoverablePendingSaleForOrder(order.id);
    return isOpen && this.settle(false);
  }

  private async settle(auto: boolean, reference: string | null = null) {
    const { totals, tenders } = this.screen;
    const sheet = this.screen.tenderSheet();
    log('settle', { orderId: totals.order.id, reference });
    sheet?.present(tenders.request({ supportedTypes: [TransactionTenderType.PRESENT], prepareOnly: true }));
    return (await sheet?.recoverPendingPaymentTransaction({ auto, reference })) ?? false;
  }
}
