/*
 * Lists quotations page by page, with a filter by status, and leads from a row to its details or
 * back into the sale. DocumentTray does the loading and asks this class for the parts: page
 * fetches, row turns a quotation into what is shown, and open and next say where a press leads.
 * The filter in the state is what ties the choice of a status to the next fetch.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { QuotationsApi } from '@/api/quotations';
import { portraitOf } from '@/features/customers/customerRow';
import { getQuotationStatusAttributes } from '@/foundation/captions/documentAttributes';
import { EventType } from '@/foundation/EventManager';
import { formatDateYear } from '@/foundation/format/dates';
import type { Owner } from '@/foundation/session';
import { invoice } from '@/foundation/texts/invoice';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { quotation as quotationTexts } from '@/foundation/texts/quotation';
import { toAmount } from '@/models/amounts';
import type { Quotation } from '@/models/documents/Quotation';
import { QuotationStatus } from '@/models/documents/values';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { withAppearance } from '@/ui/base/BaseComponent';
import { numberOf } from '../invoiceRules';
import DocumentRow from './DocumentRow';
import { DocumentTray, type QuickStep } from './DocumentTray';

const texts = textsOf(invoice, quotationTexts);

/** What was offered in writing, the newest first. */
class QuotationsTrayView extends DocumentTray<Quotation> {
  about() {
    return {
      name: 'QuotationsTrayView',
      testID: 'quotations-tray',
      title: texts.quotation_tray_title,
      empty: texts.quotation_tray_empty,
      emptyText: texts.quotation_tray_empty_text,
      icon: 'file-document-edit-outline',
      add: texts.quotation_tray_add,
      event: EventType.QUOTATION_CHANGED,
      table: true,
      lineFrom: 88,
    };
  }

  /**
   * The choices come straight from the enum, so a status added there appears in the filter without
   * a change here.
   */
  protected statuses() {
    return { mode: 'quotation', values: Object.values(QuotationStatus) } as const;
  }

  /**
   * The status is set after the shared query, so it wins over a quotationStatus that the query
   * might bring along.
   */
  page({ userId, businessId }: Owner, from: number, limit: number) {
    const { status } = this.state.filter;
    return ConnectionManager.getInstance(QuotationsApi).searchQuotations(userId, businessId, {
      ...this.query(from, limit),
      quotationStatus: status,
    });
  }

  row(quotation: Quotation) {
    const { id, requestCustomer, currency, total, quotationStatus, validUntil, expired } = quotation;
    // With 1 item the line reads "1" and the singular word; 0 or 3 items take the plural.
    const count = quotation.getItemsCount();
    const size = `${count} ${count === 1 ? texts.invoice_item : texts.invoice_items}`;
    const date = formatDateYear(validUntil);
    // A date of validity is worth showing only while the quotation is open. Any other status, or a
    // missing date, falls back to the number of items.
    const isHeld = validUntil && quotationStatus === QuotationStatus.OPEN;
    // The empty text is a default for expired quotations, which carry an alert instead; the other
    // branch overwrites it. Only a plain true counts as expired, so an absent flag shows the usual
    // text.
    return new DocumentRow({
      id,
      name: requestCustomer?.getFullName() || texts.word_general,
      ...(requestCustomer && portraitOf(requestCustomer)),
      number: numberOf(quotation),
      text: '',
      ...(expired === true
        ? { alert: fillText(texts.quotation_expired_on, { date }) }
        : { text: isHeld ? fillText(texts.quotation_valid_on, { date }) : size }),
      amount: toAmount(total),
      currency,
      state: getQuotationStatusAttributes(quotationStatus),
      onPress: () => this.open(quotation),
      testID: 'quotations-tray-row',
    });
  }

  /**
   * Null stands for a new quotation and opens an empty sale. The id of an existing one is taken
   * for granted, so only saved quotations may be passed.
   */
  open(quotation: Quotation | null) {
    const { navigation } = this.props;
    if (quotation) navigate(navigation, Screens.QUOTATION_DETAIL, { quotationId: quotation.id! });
    else navigate(navigation, Screens.QUOTATION_SALE, {});
  }

  protected next(quotation: Quotation): QuickStep | null {
    if (!quotation.canEdit()) return null;
    // The same screen that writes a new quotation edits this one, because it is given an id.
    const take = () => navigate(this.props.navigation, Screens.QUOTATION_SALE, { quotationId: quotation.id! });
    return { name: 'edit', title: texts.word_edit, take };
  }
}

export default withAppearance(QuotationsTrayView);
