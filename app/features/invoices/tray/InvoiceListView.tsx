import { withAppearance } from '@/ui/base/BaseComponent';
import { InvoiceBoard } from './InvoiceBoard';

/** The invoices that another screen has looked for, as those of one customer. */
class InvoiceListView extends InvoiceBoard {
  about() {
    return this.aboutInvoices('InvoiceListView', 'invoice-list');
  }
}

export default withAppearance(InvoiceListView);
