/*
 * Gives the shared document editor what is peculiar to invoices: where the record comes from, how
 * it is previewed and saved, and which fields it adds. The route decides how it starts: a saved
 * invoice is fetched by its id, an accepted offer is fetched and copied into a new invoice, and
 * otherwise an empty one begins, perhaps with a customer. The offer's id is read from the route
 * once more on creation, so it has to stay there until then.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { InvoicesApi } from '@/api/invoices';
import { QuotationsApi } from '@/api/quotations';
import RevenueCenterPickerComponent from '@/features/business/RevenueCenterPickerComponent';
import { MissingAddressSection } from '@/features/customers/MissingAddressSection';
import { EventManager, EventType } from '@/foundation/EventManager';
import { todayInShop } from '@/foundation/format/shopDays';
import { type Owner, session } from '@/foundation/session';
import { invoice } from '@/foundation/texts/invoice';
import { textsOf } from '@/foundation/texts/Localization';
import type { CustomerSerialized } from '@/models/customers/Customer';
import { Invoice } from '@/models/documents/Invoice';
import { leaveFor } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import DateField from '@/ui/controls/DateField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import { CustomerDocumentEditor } from './editor/CustomerDocumentEditor';
import InvoiceLineEditorComponent from './InvoiceLineEditorComponent';

const texts = textsOf(invoice);

interface Params {
  /** The saved one to change. */
  invoiceId?: number;
  /** An offer that was accepted, and is billed as it was made. */
  quotationId?: number;
  /** For whom a new one is. */
  customerSerialized?: CustomerSerialized;
}

/** An invoice while it is written. */
class InvoiceSaleView extends CustomerDocumentEditor<Invoice, InvoicesApi, ScreenProps<Params>> {
  about() {
    // The id stands in while there is no sequence: sequence 12 with id 480 gives "#12", no
    // sequence gives "#480".
    const number = this.record.sequence ?? this.record.id;
    return {
      name: 'InvoiceSaleView',
      title: this.isNew ? texts.invoice_sale_title : `${texts.invoice_edit_title} #${number}`,
      testID: 'invoice-sale',
    };
  }

  begin() {
    // A customer travels through the route in serialized form and becomes a model again here.
    // Without one, both the customer and the id are null.
    const requestCustomer = this.props.route.params?.customerSerialized?.deserialize() ?? null;
    return new Invoice().copyWith({ requestCustomer, requestCustomerId: requestCustomer?.id ?? null });
  }
  protected override mustFetch() {
    const { invoiceId, quotationId } = this.props.route.params ?? {};
    return !!(invoiceId || quotationId);
  }
  /**
   * The offer goes first: with both ids in the route, invoiceId is not looked at.
   */
  protected override async fetch({ userId, businessId }: Owner) {
    const { invoiceId, quotationId } = this.props.route.params ?? {};
    if (!quotationId) return this.client().retrieveInvoice(userId, businessId, invoiceId);
    const offers = ConnectionManager.getInstance(QuotationsApi);
    const { requestCustomer, requestCustomerId, currency, items, discounts, subtotal, tax, total, notes } =
      await offers.retrieveQuotation(userId, businessId, quotationId);
    // Just these fields pass from the offer to the invoice. Its id and sequence stay behind,
    // because they number the offer and would otherwise pass for those of an invoice.
    const offered = { requestCustomer, requestCustomerId, currency, items, discounts, subtotal, tax, total, notes };
    return new Invoice().copyWith(offered);
  }

  client() {
    return ConnectionManager.getInstance(InvoicesApi);
  }
  preview(client: InvoicesApi, { userId, businessId }: Owner, item: Invoice) {
    return client.previewInvoiceTotals(userId, businessId, item);
  }
  create(client: InvoicesApi, { userId, businessId }: Owner, item: Invoice) {
    // The offer's id goes along with the new invoice; it is undefined for one that was not made
    // from an offer.
    return client.createInvoice(userId, businessId, item, this.props.route.params?.quotationId);
  }
  update(client: InvoicesApi, { userId, businessId }: Owner, item: Invoice) {
    return client.updateInvoice(userId, businessId, item.id, item);
  }

  /**
   * `as const` keeps the literal type, where a plain return could widen to string.
   */
  protected statusField() {
    return 'invoiceStatus' as const;
  }
  /**
   * This editor does not count a line that has an orderId.
   */
  protected lineEditor() {
    return InvoiceLineEditorComponent;
  }

  /** One that is late already may stay so. */
  protected override problem(draft: Invoice) {
    const { dueDate } = draft;
    // Compared as numbers, because two Date objects of the same moment are still different objects
    // to `!==`.
    const isNewDay = Number(dueDate) !== Number(this.record.dueDate);
    // An invoice due on the 3rd and opened on the 10th can keep the 3rd, but moving it to the 5th
    // is refused. No due date at all passes, and the inherited checks follow.
    if (dueDate && isNewDay && dueDate < todayInShop()) return texts.invoice_due_date_min_today;
    return super.problem(draft);
  }

  protected override announce(saved: Invoice) {
    EventManager.getInstance().dispatchEvent(EventType.INVOICE_CHANGED, saved);
  }
  protected override leave({ id }: Invoice) {
    leaveFor(this.props.navigation, Screens.INVOICE_DETAIL, { invoiceId: id! });
  }

  protected override belowCustomer() {
    // Reads the draft and not the record, so the section follows the customer who is chosen at the
    // moment.
    return <MissingAddressSection customer={this.state.draft.requestCustomer} testID="invoice-sale-address" />;
  }

  /**
   * Archived revenue centers are allowed once the invoice is a saved one, which may already refer
   * to such a center; a new one starts without them.
   */
  protected details() {
    return (
      <>
        <DateField {...this.bindValue('dueDate')} placeholder={texts.invoice_due_date} minDate={todayInShop()} />
        <RevenueCenterPickerComponent
          businessId={session().getBusiness()?.id}
          allowArchived={!this.isNew}
          {...this.bindChoice('revenueCenterId')}
        />
        <TextInputComponent
          {...this.bind('notes')}
          placeholder={texts.invoice_notes}
          multiline
          maxLength={512}
          autoCapitalize="sentences"
        />
      </>
    );
  }
}

export default withAppearance(InvoiceSaleView);
