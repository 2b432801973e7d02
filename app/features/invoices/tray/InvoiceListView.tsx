import { textsOf } from '@/foundation/texts/Localization';
import { collections } from '@/foundation/texts/payments/collections';
import { withAppearance } from '@/ui/base/BaseComponent';
import { InvoiceBoard } from './InvoiceBoard';

const texts = textsOf(collections);

/** The invoices that another screen has looked for, as those of one customer. */
class InvoiceListView extends InvoiceBoard {
  about() {
    const about = this.aboutInvoices('InvoiceListView', 'invoice-list');
    if (!this.props.route.params?.unpaidOnly) return about;
    return { ...about, empty: texts.payments_to_collect_pending_empty, emptyText: undefined };
  }
}

export default withAppearance(InvoiceListView);
