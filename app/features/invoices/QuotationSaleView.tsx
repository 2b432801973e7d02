/*
 * Gives the shared document editor what is peculiar to quotations: loading, previewing and saving
 * through the quotations client, the fields for validity and notes, and the screen that follows.
 * With a quotationId in the route the saved offer is fetched; without one an empty offer begins.
 * Lines are edited with the same component as those of invoices, only told to leave out the
 * catalog.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { QuotationsApi } from '@/api/quotations';
import { EventManager, EventType } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { quotation } from '@/foundation/texts/quotation';
import { Quotation } from '@/models/documents/Quotation';
import { leaveFor } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import DateField from '@/ui/controls/DateField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import { CustomerDocumentEditor } from './editor/CustomerDocumentEditor';
import InvoiceLineEditorComponent from './InvoiceLineEditorComponent';

const texts = textsOf(quotation);

interface Params {
  /** The saved one to change. */
  quotationId?: number;
}

/** An offer while it is written. */
class QuotationSaleView extends CustomerDocumentEditor<Quotation, QuotationsApi, ScreenProps<Params>> {
  about() {
    // The sequence is preferred and the id is the fallback; `??` passes over null and undefined
    // alone.
    const number = this.record.sequence ?? this.record.id;
    return {
      name: 'QuotationSaleView',
      title: this.isNew ? texts.quotation_sale_title : `${texts.quotation_detail_title} #${number}`,
      testID: 'quotation-sale',
    };
  }

  begin() {
    // Starts blank: unlike a new invoice, an offer takes no customer from the route.
    return new Quotation();
  }
  protected override mustFetch() {
    // An id of 0 counts as none, as a missing one does.
    return !!this.props.route.params?.quotationId;
  }
  /**
   * Relies on mustFetch(): the id is optional in the route, and only with one is there something
   * to retrieve.
   */
  protected override fetch({ userId, businessId }: Owner) {
    return this.client().retrieveQuotation(userId, businessId, this.props.route.params?.quotationId);
  }

  client() {
    return ConnectionManager.getInstance(QuotationsApi);
  }
  preview(client: QuotationsApi, { userId, businessId }: Owner, item: Quotation) {
    return client.previewQuotation(userId, businessId, item);
  }
  create(client: QuotationsApi, { userId, businessId }: Owner, item: Quotation) {
    return client.createQuotation(userId, businessId, item);
  }
  update(client: QuotationsApi, { userId, businessId }: Owner, item: Quotation) {
    // The id is handed over separately beside the whole record, so the item must be one that has
    // been saved before.
    return client.updateQuotation(userId, businessId, item.id, item);
  }

  /**
   * Names the field in which a quotation keeps its status; the literal type lets the compiler tell
   * it from other strings.
   */
  protected statusField() {
    return 'quotationStatus' as const;
  }
  protected lineEditor() {
    return InvoiceLineEditorComponent;
  }
  /** Nothing of an offer is in the catalog before somebody has taken it. */
  protected override lineProps() {
    return { withoutCatalog: true };
  }

  protected override announce(saved: Quotation) {
    EventManager.getInstance().dispatchEvent(EventType.QUOTATION_CHANGED, saved);
  }
  protected override leave({ id }: Quotation) {
    // The detail screen is opened by id, so `id!` takes for granted that the saved offer has one.
    leaveFor(this.props.navigation, Screens.QUOTATION_DETAIL, { quotationId: id! });
  }

  protected details() {
    return (
      <>
        <DateField {...this.bindValue('validUntil')} placeholder={texts.quotation_valid_until} />
        <TextInputComponent
          {...this.bind('notes')}
          placeholder={texts.word_notes}
          multiline
          maxLength={1000}
          autoCapitalize="sentences"
        />
      </>
    );
  }
}

export default withAppearance(QuotationSaleView);
