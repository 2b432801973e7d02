import { textsOf } from '@/foundation/texts/Localization';
import { quotation } from '@/foundation/texts/quotation';
import { sequence } from '@/foundation/texts/sequence';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { withAppearance } from '@/ui/base/BaseComponent';
import { InvoiceBoard } from './InvoiceBoard';

const texts = textsOf(quotation, sequence);

/** Everything that was billed, and what is still to be done with it. */
class InvoicesTrayView extends InvoiceBoard {
  about() {
    return this.aboutInvoices('InvoicesTrayView', 'invoices-tray');
  }

  /** What else belongs to billing. */
  protected override menu() {
    const ways = [
      { title: texts.quotation_tray_title, icon: 'file-sign', screen: Screens.QUOTATION_TRAY },
      { title: texts.sequence_numbers, icon: 'numeric', screen: Screens.INVOICE_SETTINGS },
    ];
    return ways
      .filter(({ screen }) => canOpen(screen))
      .map(({ screen, ...way }) => ({ ...way, onPress: () => navigate(this.props.navigation, screen, {}) }));
  }
}

export default withAppearance(InvoicesTrayView);
