/*
 * A sheet in which several invoices can be ticked to be merged into the one given by invoiceId. It
 * fetches the candidates and draws a row for each; the merging itself is done by whoever presented
 * the sheet and receives the choice.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { InvoicesApi } from '@/api/invoices';
import { formatDateYear } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { inShop } from '@/foundation/format/shopDays';
import type { Owner } from '@/foundation/session';
import { invoice } from '@/foundation/texts/invoice';
import { textsOf } from '@/foundation/texts/Localization';
import type { Invoice } from '@/models/documents/Invoice';
import { type PickerProps, PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import ChoiceRowComponent from '@/ui/lists/ChoiceRowComponent';

const texts = textsOf(invoice);

/** Further invoices of the same customer, to become one with this one. */
class InvoiceMergeSelectorComponent extends PickerSheet<Invoice, PickerProps & { invoiceId: number }> {
  /**
   * Settings for the PickerSheet base. More than one row may be chosen, and a choice is required.
   */
  about() {
    return {
      name: 'InvoiceMergeSelectorComponent',
      title: texts.invoice_merge,
      empty: texts.invoice_merge_empty,
      icon: 'call-merge',
      event: 'INVOICE_CHANGED',
      testID: 'invoice-detail-merge-invoices',
      several: true,
      mustChoose: true,
    } as const;
  }

  fetch({ userId, businessId }: Owner) {
    const client = ConnectionManager.getInstance(InvoicesApi);
    // Which invoices qualify is decided by the server from invoiceId; nothing is filtered here.
    return client.retrieveInvoiceMergeCandidates(userId, businessId, this.props.invoiceId);
  }

  /**
   * The text of a row for the base class, empty if the invoice has no sequence.
   */
  words({ sequence }: Invoice) {
    return sequence ?? '';
  }

  row({ sequence, total, currency, createdAt }: Invoice, choice: { selected: boolean; onPress: () => void }) {
    // Number, amount and date in one line, with a missing total counted as 0. The date is taken in
    // shop time.
    const title = [`#${sequence}`, formatAmount(currency, total ?? 0), formatDateYear(inShop(createdAt))].join(' · ');
    return new ChoiceRowComponent({ title, ...choice, testID: 'invoice-detail-merge-row' });
  }
}

export default withAppearance(InvoiceMergeSelectorComponent);
