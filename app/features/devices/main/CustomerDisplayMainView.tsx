import { PaymentManager } from '@/features/payments/PaymentManager';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ReadyBoard } from './ReadyBoard';

/** The display before the customer, between two customers. */
class CustomerDisplayMainView extends ReadyBoard {
  protected readonly mark = 'CD';

  about() {
    return {
      name: 'CustomerDisplayMainView',
      testID: 'customer-display-main',
      event: 'CUSTOMER_DISPLAY_CHANGED',
      key: 'customerDisplay',
    } as const;
  }

  protected readRecord() {
    return ApplicationManager.getInstance().getCustomerDisplay();
  }
  protected follow() {
    return PaymentManager.getInstance().initializePaymentListener();
  }
}

export default withAppearance(CustomerDisplayMainView);
