/*
 * Fills the document tray with invoices: it searches them page by page, turns each into a
 * `DocumentRow` and offers one next step beside it. The chips, the sheet of filters and the route
 * parameters all end up in the one search request made by `page`. What may be done with an invoice
 * is decided by the rules in `invoiceRules`, which steer both the wording of a row and its quick
 * step. The class is abstract: a concrete board still has to supply `about`, for which
 * `aboutInvoices` prepares the answer.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { InvoicesApi } from '@/api/invoices';
import { portraitOf } from '@/features/customers/customerRow';
import { followInvoices } from '@/features/orders/followColleagues';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { getInvoiceStatusAttributes, getInvoiceTypeFilterAttributes } from '@/foundation/captions/documentAttributes';
import { EventType } from '@/foundation/EventManager';
import { formatDateYear } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { type Owner, session } from '@/foundation/session';
import { invoice as invoiceTexts } from '@/foundation/texts/invoice';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { toAmount } from '@/models/amounts';
import type { Invoice } from '@/models/documents/Invoice';
import { InvoicePaymentStatus, InvoiceStatus, InvoiceType } from '@/models/documents/values';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { FilterField } from '@/ui/archetypes/FilterSheet';
import type { ListAbout } from '@/ui/archetypes/ListScreen';
import { canPay, canSubmit, isOverdue, numberOf } from '../invoiceRules';
import DocumentRow from './DocumentRow';
import { DocumentTray, type QuickStep, type TrayParams } from './DocumentTray';

const texts = textsOf(invoiceTexts);
const client = () => ConnectionManager.getInstance(InvoicesApi);

interface InvoiceBoardParams extends TrayParams {
  /** Of one customer alone. */
  requestCustomerId?: number;
  /** Those on which something is owed. */
  unpaidOnly?: boolean;
}

/** What stands below a number: what is left of it, until when it is to be paid, or how much is on it. */
function describeInvoice(invoice: Invoice) {
  const { dueDate, currency, total } = invoice;
  const rest = invoice.getRemainingAmount();
  // With a total of 100 and 40 remaining, the row tells what is left. With all 100 remaining it
  // does not, since the amount column already says so.
  const isPartly = canPay(invoice) && rest < toAmount(total);
  const left = isPartly ? fillText(texts.invoice_left, { amount: formatAmount(currency, rest) }) : '';
  // Comes first, so that lateness is shown even when part is paid. `text` is then the rest, or
  // empty when nothing has been paid.
  if (isOverdue(invoice))
    return { text: left, alert: fillText(texts.invoice_due_since, { date: formatDateYear(dueDate) }) };
  if (left) return { text: left };
  // Reached only when nothing has been paid in part: a partly paid invoice shows its rest instead
  // of the due date.
  if (dueDate && canPay(invoice)) return { text: fillText(texts.invoice_due_on, { date: formatDateYear(dueDate) }) };
  const count = invoice.getItemsCount();
  return { text: `${count} ${count === 1 ? texts.invoice_item : texts.invoice_items}` };
}

/** Invoices, the newest first, with the next step beside each. */
export abstract class InvoiceBoard extends DocumentTray<Invoice, InvoiceBoardParams> {
  /**
   * `event` names the change that the tray announces for a document, so it must be the invoice
   * one.
   */
  protected aboutInvoices(name: string, testID: string): ListAbout {
    return {
      name,
      testID,
      title: texts.invoice_tray_title,
      empty: texts.invoice_tray_empty,
      emptyText: texts.invoice_tray_empty_text,
      icon: 'file-document-outline',
      add: texts.invoice_tray_add,
      event: EventType.INVOICE_CHANGED,
      table: true,
      lineFrom: 88,
    };
  }

  override componentDidMount() {
    super.componentDidMount();
    // Reloads the list when the followed invoices report something. What `followInvoices` returns
    // goes into `releases`, which belongs to the base class.
    this.releases.add(followInvoices(() => this.pages.load('refresh')));
  }

  protected statuses() {
    // The same values become the chips and, once chosen, the `invoiceStatus` of the search.
    return { mode: 'invoice', values: Object.values(InvoiceStatus) } as const;
  }

  page({ userId, businessId }: Owner, from: number, limit: number) {
    const { requestCustomerId, unpaidOnly } = this.props.route.params ?? {};
    const { status } = this.state.filter;
    // The later spreads win over the sheet's values of the same name. An unset condition leaves
    // its key out altogether instead of sending null or false. `query` turns the offset into a
    // page number: from 40 with a limit of 20 is page 2.
    return client().searchInvoices(userId, businessId, {
      ...this.query(from, limit),
      ...(status && { invoiceStatus: status }),
      ...(requestCustomerId && { requestCustomerId }),
      ...(unpaidOnly && { unpaid: true }),
    });
  }

  row(invoice: Invoice) {
    const { requestCustomer, currency, total, invoiceStatus, id } = invoice;
    // `describeInvoice` gives `text`, and `alert` only for an overdue invoice. An invoice without
    // a customer, or whose customer has no name, gets the general word as its name.
    return new DocumentRow({
      id,
      name: requestCustomer?.getFullName() || texts.word_general,
      ...(requestCustomer && portraitOf(requestCustomer)),
      number: numberOf(invoice),
      ...describeInvoice(invoice),
      amount: toAmount(total),
      currency,
      state: getInvoiceStatusAttributes(invoiceStatus),
      onPress: () => this.open(invoice),
      testID: `${this.about().testID}-row`,
    });
  }

  /**
   * Null stands for a new invoice and opens the sale screen without an id. An existing one opens
   * its details.
   */
  open(invoice: Invoice | null) {
    const { navigation } = this.props;
    if (invoice) navigate(navigation, Screens.INVOICE_DETAIL, { invoiceId: invoice.id! });
    else navigate(navigation, Screens.INVOICE_SALE, {});
  }

  protected next(invoice: Invoice): QuickStep | null {
    const { navigation } = this.props;
    const invoiceId = invoice.id!;
    // The order is the priority: an invoice that can still be submitted is offered for editing
    // even if it could also be paid. Printing is left for those that allow neither.
    if (canSubmit(invoice)) {
      const take = () => navigate(navigation, Screens.INVOICE_SALE, { invoiceId });
      return { name: 'edit', title: texts.word_edit, take };
    }
    if (canPay(invoice)) {
      const take = () => navigate(navigation, Screens.INVOICE_PAYMENT, { invoiceId });
      return { name: 'pay', title: texts.invoice_pay_short, take };
    }
    // Without a printer there is no step at all, and `quickAction` then draws no button.
    if (!ApplicationManager.getInstance().hasPrinterCapabilities()) return null;
    return { name: 'print', title: texts.word_print, take: () => this.handleOnPressActionPrint(invoice) };
  }

  private handleOnPressActionPrint = ({ id }: Invoice) =>
    this.act(`${this.about().name}/handleOnPressActionPrint`, async () => {
      const { userId, businessId } = session().getOwner() ?? {};
      // The invoice is fetched anew by its id, so the print comes from the server's current answer
      // and not from the list row.
      await PrinterManager.getInstance().printInvoice(await client().retrieveInvoice(userId, businessId, id));
    });

  protected override moreFilters(): FilterField[] {
    // The field names `type` and `paymentStatus` are also the keys of the request: `query` passes
    // on whatever the sheet holds besides `dates` and `device` unchanged. Renaming one here
    // changes what the server is asked.
    const { PENDING, PARTIAL, COMPLETED } = InvoicePaymentStatus;
    return [
      {
        kind: 'choices',
        name: 'type',
        label: texts.invoice_filter_type,
        choices: Object.values(InvoiceType).map(value => ({ value, ...getInvoiceTypeFilterAttributes(value) })),
      },
      {
        kind: 'choices',
        name: 'paymentStatus',
        label: texts.invoice_filter_payment,
        choices: [
          { value: PENDING, text: texts.invoice_payment_pending },
          { value: PARTIAL, text: texts.invoice_payment_partial },
          { value: COMPLETED, text: texts.invoice_payment_completed },
        ],
      },
    ];
  }
}
