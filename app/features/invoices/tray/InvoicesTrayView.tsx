/*
 * Shows the board of invoices and adds two things to it: a menu that leads to other billing
 * screens, and the calls that turn a file of a paper into an invoice. Both meet in one action: the
 * camera entry of the menu starts the inherited readPaper, and papers() supplies the client and
 * the two calls for such papers. The listing itself is left to InvoiceBoard.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import type { Upload } from '@/api/core/forms';
import { InvoicesApi } from '@/api/invoices';
import { session } from '@/foundation/session';
import { invoice } from '@/foundation/texts/invoice';
import { textsOf } from '@/foundation/texts/Localization';
import { quotation } from '@/foundation/texts/quotation';
import { sequence } from '@/foundation/texts/sequence';
import type { Invoice } from '@/models/documents/Invoice';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { InvoiceBoard } from './InvoiceBoard';

const texts = textsOf(invoice, quotation, sequence);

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
    const read = {
      title: texts.invoice_from_image,
      icon: 'camera-outline',
      onPress: this.readPaper,
    };
    // Reading a paper comes first and needs the professional permission. The other entries fall
    // away when canOpen refuses their screen, so the menu can end up empty.
    return [
      ...(ApplicationManager.getInstance().hasProfessionalPermission() ? [read] : []),
      ...ways
        .filter(({ screen }) => canOpen(screen))
        .map(({ screen, ...way }) => ({ ...way, onPress: () => navigate(this.props.navigation, screen, {}) })),
    ];
  }

  /** What was written by hand at a customer's. */
  protected override papers() {
    // Without an owner both ids become null, and the calls below are still made with them.
    const { userId = null, businessId = null } = session().getOwner() ?? {};
    const client = ConnectionManager.getInstance(InvoicesApi);
    return {
      title: texts.invoice_from_image,
      client,
      act: 'invoice from a paper',
      // Reading runs on the client handed in as keyed, attaching on the one fetched above. The
      // attachment needs the id of an invoice that already exists, so it can only follow the
      // reading.
      read: (keyed: InvoicesApi, file: Upload) => keyed.generateInvoiceFromFile(userId, businessId, file),
      attach: (invoice: Invoice, file: Upload) => client.createInvoiceAttachment(userId, businessId, invoice.id, file),
    };
  }
}

export default withAppearance(InvoicesTrayView);
