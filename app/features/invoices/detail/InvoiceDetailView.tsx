/*
 * Shows one invoice with its payments, attachments and fiscal records, and offers what its status
 * allows. The invoice comes from fetch; related then loads what hangs on it into the state, and
 * head, facts and more draw from the two. The predicates of invoiceRules decide which actions,
 * buttons and labels appear, so the same invoice gives a consistent screen. Actions either call
 * the server through act and carryOut or open one of the sheets that render mounts and the refs
 * reach. A new tax receipt may move the screen to another invoice by changing its route parameter.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { FiscalRecordsApi } from '@/api/fiscalRecords';
import { InvoicesApi } from '@/api/invoices';
import { ReportsApi } from '@/api/reports';
import { RevenueCenterManager } from '@/features/business/RevenueCenterManager';
import AttachmentStrip from '@/features/documents/AttachmentStrip';
import ShareLinkQRComponent from '@/features/documents/ShareLinkQRComponent';
import { followInvoices } from '@/features/orders/followColleagues';
import GenerateTaxReceiptSelectorComponent from '@/features/orders/GenerateTaxReceiptSelectorComponent';
import { invoicePaymentLinkOf, paymentLinkTypes } from '@/features/orders/paymentLink';
import { FiscalSection } from '@/features/orders/sections/orderSections';
import { TaxpayerPicker } from '@/features/orders/TaxpayerPicker';
import OrderTransactionCellComponent from '@/features/payments/OrderTransactionCellComponent';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import { getPrettyDateForOrder } from '@/foundation/format/dates';
import { formatAmount, isENFC } from '@/foundation/format/money';
import { hasManagerRights } from '@/foundation/permissions';
import type { Owner } from '@/foundation/session';
import { invoice as invoiceTexts } from '@/foundation/texts/invoice';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { order } from '@/foundation/texts/orders/order';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { revenueCenters } from '@/foundation/texts/revenueCenters';
import { toAmount } from '@/models/amounts';
import type { Invoice, InvoiceItem } from '@/models/documents/Invoice';
import { InvoiceStatus } from '@/models/documents/values';
import type { DgiiOrderDocument } from '@/models/fiscal/DgiiOrderDocument';
import type { VerifactuRecord } from '@/models/fiscal/VerifactuRecord';
import type { InvoiceAttachment } from '@/models/orders/OrderAttachment';
import { InvoicePaymentsLinkType } from '@/models/orders/OrderPaymentLink';
import { Currency } from '@/models/places/Currency';
import { navigate, push } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { RecordAction } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import NoticeStrip from '@/ui/parts/NoticeStrip';
import Section from '@/ui/parts/Section';
import { explained } from '../explained';
import { canCancel, canEdit, canMerge, canPay, canSubmit, numberOf, statesOf } from '../invoiceRules';
import { DocumentDetail } from './DocumentDetail';
import DocumentHead from './DocumentHead';
import InvoiceMergeSelectorComponent from './InvoiceMergeSelectorComponent';

const texts = textsOf(invoiceTexts, order, orderRecords, revenueCenters);
/**
 * The manager is looked up on each call and not when the module is imported.
 */
const application = () => ApplicationManager.getInstance();
const client = () => ConnectionManager.getInstance(InvoicesApi);

interface Params {
  invoiceId: number;
}

/**
 * What is loaded beside the invoice and kept in the same state. The names must match the keys that
 * related sets.
 */
interface Extra {
  records: readonly VerifactuRecord[];
  documents: readonly DgiiOrderDocument[];
  papers: readonly InvoiceAttachment[];
  revenueCenterName: string | null;
}

/** An invoice with all that has become of it. */
class InvoiceDetailView extends DocumentDetail<Invoice, ScreenProps<Params>, Extra> {
  /**
   * The refs are filled once render has mounted the sheets. Callers reach them with an optional
   * call, so a press before that does nothing.
   */
  private link = React.createRef<InstanceType<typeof ShareLinkQRComponent>>();
  private taxReceipt = React.createRef<InstanceType<typeof GenerateTaxReceiptSelectorComponent>>();
  private taxpayers = React.createRef<TaxpayerPicker>();
  /**
   * This one stays empty longer than the others, because its sheet is mounted only when there is
   * an invoice.
   */
  private merge = React.createRef<InstanceType<typeof InvoiceMergeSelectorComponent>>();

  /**
   * The event is the one that handleOnPressTaxReceipt dispatches after a receipt has been issued.
   */
  about() {
    return {
      name: 'InvoiceDetailView',
      title: texts.invoice_detail_title,
      testID: 'invoice-detail',
      event: EventType.INVOICE_CHANGED,
    } as const;
  }

  override componentDidMount() {
    super.componentDidMount();
    // A change reported by followInvoices loads this screen again. What the call returns is handed
    // to releases, which the base class owns, so super.componentDidMount runs first.
    this.releases.add(followInvoices(() => this.loadData(true)));
  }

  /**
   * Empty lists instead of null, because facts and more call some and read length on them without
   * a check, also before related has finished.
   */
  protected override extra(): Extra {
    return { records: [], documents: [], papers: [], revenueCenterName: null };
  }

  /**
   * The route may come without parameters, and then this is undefined. After setParams in
   * handleOnPressTaxReceipt it gives the new id.
   */
  protected override wantedId() {
    return this.props.route.params?.invoiceId;
  }

  fetch({ userId, businessId }: Owner) {
    return client().retrieveInvoice(userId, businessId, this.wantedId());
  }

  /**
   * Loads the extras for an invoice that has already arrived. It reads the ids and flags on the
   * invoice to decide which requests are worth making.
   */
  protected override async related({ userId, businessId }: Owner, invoice: Invoice) {
    const { id, revenueCenterId, verifactuRecordId, ecfTrackId } = invoice;
    const fiscal = ConnectionManager.getInstance(FiscalRecordsApi);
    // Either sign is enough. A track id of blanks trims to an empty string and does not count, so
    // then the receipt number decides.
    const isElectronic = !!ecfTrackId?.trim() || isENFC(invoice.sentTaxReceiptNumber());
    // The requests run side by side. An extra that does not apply resolves to an empty list
    // without a request, which also clears what an earlier load left in the state. If one request
    // fails, the whole wait fails, setState is not reached and all four extras keep their former
    // values.
    const [revenueCenterName, records, documents, papers] = await Promise.all([
      RevenueCenterManager.getInstance().resolveName(invoice.businessId, revenueCenterId, null),
      verifactuRecordId ? fiscal.retrieveInvoiceVerifactuRecords(userId, businessId, id) : [],
      isElectronic ? client().retrieveInvoiceDgiiDocuments(userId, businessId, id) : [],
      invoice.attachments ? client().retrieveInvoiceAttachments(userId, businessId, id) : [],
    ]);
    this.setState({ revenueCenterName, records, documents, papers });
  }

  private titleOf(invoice: Invoice) {
    return `${texts.invoice_detail_title} ${numberOf(invoice)}`;
  }

  // What people do -------------------------------------------------------------------------------------------------------

  protected override openForm(invoice: Invoice) {
    // The form gets only the id, not the invoice held here.
    navigate(this.props.navigation, Screens.INVOICE_SALE, { invoiceId: invoice.id! });
  }
  protected override buttons() {
    // Without loaded data, or where canEdit refuses, the buttons of the base class are left out
    // altogether.
    return this.state.data && canEdit(this.state.data) ? super.buttons() : null;
  }

  /** The paper is what customers get. Once they have paid, another one says so. */
  private handleOnPressShare = (invoice: Invoice, make: 'Invoice' | 'Receipt' = 'Invoice') => {
    // A missing user or business is passed on as null, not as undefined.
    const userId = application().getUser()?.id ?? null;
    const businessId = application().getBusiness()?.id ?? null;
    // Offered inside the share sheet of a paid invoice. Pressing it runs this same method with
    // 'Receipt', and that second sheet gets an empty documents list, so the offer does not repeat
    // itself.
    const receipt = {
      title: texts.order_document_receipt,
      icon: 'receipt-text-outline',
      onPress: () => this.handleOnPressShare(invoice, 'Receipt'),
      testID: 'receipt',
    };
    const isPaid = invoice.invoiceStatus === InvoiceStatus.PAID;
    // The value of make completes the method name: 'Receipt' calls generateReportInvoicesReceipt
    // and 'Invoice' calls generateReportInvoicesInvoice. Renaming either in the API breaks this
    // call. If the answer has no resourceUrl, no sheet opens.
    this.act(
      `InvoiceDetailView/handleOnPressShare/${make}`,
      () => ConnectionManager.getInstance(ReportsApi)[`generateReportInvoices${make}`](userId, businessId, invoice.id),
      ({ resourceUrl }) =>
        resourceUrl &&
        this.link.current?.present({
          title: make === 'Receipt' ? texts.order_document_receipt : this.titleOf(invoice),
          link: resourceUrl,
          type: 'pdf',
          documents: isPaid && make === 'Invoice' ? [receipt] : [],
        }),
    );
  };

  /**
   * The link has to be fetched first; generatePaymentLink then turns what was found into the
   * address that the sheet shows.
   */
  private handleOnPressPaymentLink = (invoice: Invoice, type: InvoicePaymentsLinkType) =>
    this.act(
      'InvoiceDetailView/handleOnPressPaymentLink',
      () => invoicePaymentLinkOf(invoice, type),
      found => this.link.current?.present({ title: this.titleOf(invoice), link: found.generatePaymentLink() }),
    );

  /** Customers pay what is left from where they are. */
  private payLinks(invoice: Invoice): RecordAction<Invoice>[] {
    // Nothing left to pay means no links, whatever types the house has.
    if (!canPay(invoice)) return [];
    const types = paymentLinkTypes();
    // The bank is named only where there is something to tell it apart from. With BANK as the
    // single type the length is 1, so it gets the general title and the link icon; with two types
    // the bank one gets its own title and icon.
    const isBank = (type: InvoicePaymentsLinkType) => types.length > 1 && type === InvoicePaymentsLinkType.BANK;
    return types.map(type => ({
      title: isBank(type) ? texts.invoice_payment_link_bank : texts.order_payment_link,
      icon: isBank(type) ? 'bank' : 'link-variant',
      onPress: () => this.handleOnPressPaymentLink(invoice, type),
    }));
  }

  private handleOnPressMerge = (invoice: Invoice) =>
    this.merge.current?.present(undefined, chosen => {
      // The server wants ids, not invoices. They are taken when the choice is made, and an empty
      // choice ends here without a request.
      const ids = chosen.map(({ id }) => id);
      const run = ({ userId, businessId }: Owner) =>
        explained(client().mergeInvoices(userId, businessId, invoice.id, ids));
      if (ids.length) this.carryOut({ run, done: texts.invoice_merge_success });
    });

  private handleOnPressTaxReceipt = (invoice: Invoice) =>
    this.taxReceipt.current?.present({ document: invoice, customer: invoice.requestCustomer }, receipted => {
      // Listeners hear of the receipted invoice before the route changes.
      EventManager.getInstance().dispatchEvent(EventType.INVOICE_CHANGED, receipted as Invoice);
      // The receipt may come back on an invoice with another id. The route must then follow, since
      // wantedId reads it and a later load would otherwise ask for the former invoice.
      if (receipted.id !== invoice.id) this.props.navigation.setParams({ invoiceId: receipted.id });
    });

  /** Puts right for whom the tax office was told that it is. */
  private handleOnCorrect = (record: VerifactuRecord) =>
    this.taxpayers.current?.present(false, customer =>
      this.carryOut({
        // Two calls in a fixed order: the correction must have gone through before the invoice is
        // read again, or the answer could still show the former state. If the correction fails,
        // the second call is not made. The invoice is found through the record, not through the
        // screen.
        run: async ({ userId, businessId }) => {
          const fiscal = ConnectionManager.getInstance(FiscalRecordsApi);
          await fiscal.createVerifactuSubsanacion(businessId, record.id, 'customer', customer.id);
          return client().retrieveInvoice(userId, businessId, record.invoiceId);
        },
        done: texts.order_fiscal_corrected,
      }),
    );

  /**
   * Needs a business as well as manager rights in the current entity. Where this is false, more
   * passes no onCorrect to FiscalSection.
   */
  private mayCorrect() {
    return !!application().getBusiness() && hasManagerRights(application().resolveEntity()?.role);
  }

  /**
   * Takes the status now and gives back the function that carryOut or an action runs later. The id
   * is read from the state at that later moment, so it belongs to the invoice shown when the
   * change is confirmed.
   */
  private setStatus =
    (status: InvoiceStatus) =>
    ({ userId, businessId }: Owner) =>
      explained(client().updateInvoiceStatus(userId, businessId, this.state.data?.id, status));

  /**
   * Three conditions must hold together: the invoice is open or paid, it is in DOP, and the entity
   * has the taxReceipt option. The comparison with true makes missing options count as no.
   */
  private canGenerateTaxReceipt({ invoiceStatus, currency }: Invoice) {
    const isIssued = invoiceStatus === InvoiceStatus.OPEN || invoiceStatus === InvoiceStatus.PAID;
    return isIssued && currency === Currency.DOP && application().getEntityOption()?.taxReceipt === true;
  }

  protected override actions(invoice: Invoice): RecordAction<Invoice>[] {
    // Gives a list of one or of none, to be spread into the result. A refused action thus leaves
    // no gap: action(false, one) adds nothing, and the list holds no null or false.
    const action = (isOffered: boolean, one: RecordAction<Invoice>) => (isOffered ? [one] : []);
    // Whatever can still be submitted counts as a draft, and a draft is not shared.
    const isDraft = canSubmit(invoice);
    return [
      ...action(!isDraft, {
        title: texts.invoice_share,
        icon: 'share-variant',
        onPress: () => this.handleOnPressShare(invoice),
      }),
      ...this.payLinks(invoice),
      ...action(application().hasPrinterCapabilities(), {
        title: texts.word_print,
        icon: 'printer',
        run: () => PrinterManager.getInstance().printInvoice(invoice),
      }),
      ...action(this.canGenerateTaxReceipt(invoice), {
        title: texts.order_tax_receipt_issue,
        icon: 'receipt-text-outline',
        onPress: () => this.handleOnPressTaxReceipt(invoice),
      }),
      ...action(canMerge(invoice), {
        title: texts.invoice_merge,
        icon: 'call-merge',
        onPress: () => this.handleOnPressMerge(invoice),
      }),
      {
        title: texts.invoice_new,
        icon: 'plus-circle-outline',
        onPress: () => push(this.props.navigation, Screens.INVOICE_SALE, {}),
      },
      ...action(canCancel(invoice), {
        title: texts.invoice_cancel,
        icon: 'close-circle-outline',
        destructive: true,
        ask: texts.invoice_cancel_confirm,
        run: this.setStatus(InvoiceStatus.CANCELED),
      }),
    ];
  }

  /**
   * Opening an invoice asks first. The status changes only from the positive button; closing the
   * dialog leaves the draft as it is.
   */
  private handleOnPressSubmit = () =>
    this.dialogComponent.current?.present({
      title: texts.invoice_submit_open_confirm,
      buttonPositiveTitle: texts.invoice_submit_open,
      buttonPositiveStyle: this.theme.background_positive,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: () => this.carryOut({ run: this.setStatus(InvoiceStatus.OPEN) }),
    });

  /** A draft is issued, an open one is paid, and any other is sent. */
  protected override next(invoice: Invoice) {
    // Used in two places below: as the main button of a paid invoice, and as the second one beside
    // paying.
    const share = {
      title: texts.invoice_share,
      onPress: () => this.handleOnPressShare(invoice),
      testID: 'invoice-detail-share',
    };
    // What was read from a paper may lack its customer yet, for which the form asks.
    if (canSubmit(invoice) && !(invoice.requestCustomerId && invoice.items?.length))
      return {
        main: { title: texts.word_edit, onPress: () => this.openForm(invoice), testID: 'invoice-detail-complete' },
      };
    // Reached only by a draft with both a customer id and at least one line. A draft with a
    // customer but an empty items list has length 0 and was sent to the form above.
    if (canSubmit(invoice)) {
      const buttonStyle = this.theme.background_positive;
      const onPress = this.handleOnPressSubmit;
      return { main: { title: texts.invoice_submit_open, buttonStyle, onPress, testID: 'invoice-detail-submit' } };
    }
    // No longer a draft and not payable: a paid invoice can be shared, and any other status gets
    // no button here. Sharing remains in the actions list for those.
    if (!canPay(invoice)) return invoice.invoiceStatus === InvoiceStatus.PAID ? { main: share } : null;
    const pay = () => navigate(this.props.navigation, Screens.INVOICE_PAYMENT, { invoiceId: invoice.id! });
    return { main: { title: texts.invoice_pay, onPress: pay, testID: 'invoice-detail-pay' }, other: share };
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  protected head(invoice: Invoice) {
    // Decides the amount and the label together, so the figure and its caption cannot disagree.
    // With 100 in total and 30 left, a payable invoice shows 30 as remaining; one that is not
    // payable shows 100 as total.
    const isDue = canPay(invoice);
    // The strip below appears only above zero, so a missing or zero overpayment shows nothing.
    const { overpaid, currency } = invoice;
    return (
      <>
        <DocumentHead
          title={this.titleOf(invoice)}
          amount={isDue ? invoice.getRemainingAmount() : toAmount(invoice.total)}
          label={isDue ? texts.invoice_remaining : texts.word_total}
          currency={currency}
          createdAt={invoice.createdAt}
          states={statesOf(invoice, this.colors)}
          testID="invoice-detail"
        />
        {toAmount(overpaid) > 0 && (
          <NoticeStrip
            icon="cash-refund"
            text={fillText(texts.invoice_overpaid, { amount: formatAmount(currency, overpaid) })}
            testID="invoice-detail-overpaid"
          />
        )}
      </>
    );
  }

  protected party(invoice: Invoice) {
    const { requestCustomer } = invoice;
    // The remark that a customer is required is given for drafts alone, as next will not offer to
    // submit one without.
    return this.renderCustomer(requestCustomer, canSubmit(invoice) ? texts.invoice_customer_required : undefined);
  }

  /**
   * Pairs of a caption and a value. A value may be null, undefined or false when there is nothing
   * to tell.
   */
  protected facts(invoice: Invoice) {
    const number = invoice.sentTaxReceiptNumber();
    // True when one of the loaded DGII documents carries this number, so that it is not told
    // twice. Blanks around encf and upper or lower case do not matter: " e31" matches "E31". If
    // the number is missing and a document has no encf either, the two undefined values match,
    // which is harmless because the row has no value anyway.
    const isTold = this.state.documents.some(({ encf }) => encf?.trim().toUpperCase() === number?.toUpperCase());
    return [
      [texts.invoice_due_date, invoice.dueDate && getPrettyDateForOrder(invoice.dueDate)],
      [texts.word_reference, invoice.reference],
      [isENFC(number) ? texts.order_electronic_receipt : texts.order_tax_receipt, !isTold && number],
      [texts.revenue_center_edit, this.state.revenueCenterName],
    ] as const;
  }

  protected discountOf({ discount }: Invoice) {
    return discount;
  }
  protected override paidOf(invoice: Invoice) {
    return invoice.getReceivedAmount();
  }
  protected override returnedOf({ returned }: Invoice) {
    return toAmount(returned);
  }
  protected override badgeOf({ orderId, orderSequence }: InvoiceItem) {
    // Lines that came from an order show its sequence, or its id where there is none: order 40
    // with sequence 7 gives #7, without a sequence #40. Other lines get no badge.
    return orderId ? `#${orderSequence ?? orderId}` : null;
  }

  /**
   * Payments come from the invoice itself, the rest from what related has loaded, so attachments
   * and fiscal records can appear a moment later. Payments and attachments have no section when
   * empty, while FiscalSection is handed its lists even if they are empty.
   */
  protected override more({ transactions }: Invoice) {
    const { documents, records, papers } = this.state;
    return (
      <>
        {!!transactions?.length && (
          <Section title={texts.invoice_payments}>
            {transactions.map(transaction => (
              <OrderTransactionCellComponent
                key={transaction.id}
                transaction={transaction}
                onPress={() =>
                  push(this.props.navigation, Screens.TRANSACTION_DETAIL, {
                    transactionSerialized: transaction.getSerialized(),
                  })
                }
                testID="invoice-detail-transaction"
              />
            ))}
          </Section>
        )}
        {papers.length > 0 && (
          <Section title={texts.invoice_attachments}>
            <AttachmentStrip
              attachments={papers}
              title={texts.invoice_attachments}
              testID="invoice-detail-attachment"
            />
          </Section>
        )}
        <FiscalSection
          documents={documents}
          records={records}
          onCorrect={this.mayCorrect() ? this.handleOnCorrect : undefined}
        />
      </>
    );
  }

  override render() {
    // The sheets are siblings of the screen, so they stay mounted while the content below
    // super.render changes. The merge sheet waits for data, because it needs the id of the invoice
    // to find candidates.
    const { data } = this.state;
    return (
      <>
        {super.render()}
        <ShareLinkQRComponent ref={this.link} testIDPrefix="invoice-detail-link" />
        <GenerateTaxReceiptSelectorComponent ref={this.taxReceipt} navigation={this.props.navigation} />
        <TaxpayerPicker ref={this.taxpayers} navigation={this.props.navigation} />
        {data && <InvoiceMergeSelectorComponent ref={this.merge} invoiceId={data.id!} />}
      </>
    );
  }
}

export default withAppearance(InvoiceDetailView);
