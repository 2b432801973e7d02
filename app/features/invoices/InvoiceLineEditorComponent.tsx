import type { InvoiceItem } from '@/models/documents/Invoice';
import { withAppearance } from '@/ui/base/BaseComponent';
import { DocumentLineSheet } from './editor/DocumentLineSheet';

/** A line of an invoice or quotation. One that bills an order is as large as that. */
class InvoiceLineEditorComponent extends DocumentLineSheet<InvoiceItem> {
  protected override isCounted({ orderId }: InvoiceItem) {
    return !orderId;
  }
}

export default withAppearance(InvoiceLineEditorComponent);
