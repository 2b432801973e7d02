/*
 * Idle screen of a payment device: ReadyBoard does the drawing, and this class supplies the
 * record, the event to follow and the payment listener.
 */
import { PaymentManager } from '@/features/payments/PaymentManager';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ReadyBoard } from './ReadyBoard';

/** A payment device between two payments. */
class PaymentDeviceMainView extends ReadyBoard {
  protected readonly mark = 'PD';
  /**
   * Keeps the state badge visible over ads even while the connection is good.
   */
  protected override readonly isForStaff = true;

  about() {
    return {
      name: 'PaymentDeviceMainView',
      testID: 'payment-device-main',
      event: 'PAYMENT_DEVICE_CHANGED',
      key: 'paymentDevice',
    } as const;
  }

  protected readRecord() {
    return ApplicationManager.getInstance().getPaymentDevice();
  }
  protected follow() {
    return PaymentManager.getInstance().initializePaymentListener();
  }
}

export default withAppearance(PaymentDeviceMainView);
