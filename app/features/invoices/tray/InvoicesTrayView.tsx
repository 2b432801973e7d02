import { withAppearance } from '@/ui/base/BaseComponent';
import { InvoiceBoard } from './InvoiceBoard';

/** Everything that was billed, and what is still to be done with it. */
class InvoicesTrayView extends InvoiceBoard {
  about() {
    return this.aboutInvoices('InvoicesTrayView', 'invoices-tray');
  }
}

export default withAppearance(InvoicesTrayView);
