/*
 * Shows one quotation and leads it on: a draft is opened, and one that can be converted becomes an
 * order or is billed as an invoice. The quotation comes from fetch, and its status and its own
 * canEdit and canConvert decide which buttons and actions appear. Status changes run through
 * setStatus and carryOut. Converting takes a longer path: a question about fulfilment, then the
 * server, then an event for listeners and a move to the new order. Once an order or invoice
 * exists, more links to it.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { QuotationsApi } from '@/api/quotations';
import { ReportsApi } from '@/api/reports';
import ShareLinkQRComponent from '@/features/documents/ShareLinkQRComponent';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { requestFulfillmentSetup } from '@/features/sale/fulfillmentPort';
import { getQuotationStatusAttributes } from '@/foundation/captions/documentAttributes';
import { EventManager, EventType } from '@/foundation/EventManager';
import { getPrettyDateForOrder } from '@/foundation/format/dates';
import { type Owner, session } from '@/foundation/session';
import { invoice } from '@/foundation/texts/invoice';
import { textsOf } from '@/foundation/texts/Localization';
import { quotation as quotationTexts } from '@/foundation/texts/quotation';
import { toAmount } from '@/models/amounts';
import { ItemType } from '@/models/catalog/Item';
import type { Quotation } from '@/models/documents/Quotation';
import { QuotationStatus } from '@/models/documents/values';
import { Order } from '@/models/orders/Order';
import { navigate, push } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { RecordAction } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';
import { explained } from '../explained';
import { numberOf } from '../invoiceRules';
import { DocumentDetail } from './DocumentDetail';
import DocumentHead from './DocumentHead';

const texts = textsOf(invoice, quotationTexts);
const client = () => ConnectionManager.getInstance(QuotationsApi);

interface Params {
  quotationId: number;
}

/** An offer with what has become of it. */
class QuotationDetailView extends DocumentDetail<Quotation, ScreenProps<Params>> {
  /**
   * Filled when render mounts the share sheet; handleOnPressShare opens it from there.
   */
  private link = React.createRef<InstanceType<typeof ShareLinkQRComponent>>();

  about() {
    return {
      name: 'QuotationDetailView',
      title: texts.quotation_detail_title,
      testID: 'quotation-detail',
      event: EventType.QUOTATION_CHANGED,
    } as const;
  }

  protected override wantedId() {
    // Undefined when the route came without parameters.
    return this.props.route.params?.quotationId;
  }

  fetch({ userId, businessId }: Owner) {
    return client().retrieveQuotation(userId, businessId, this.wantedId());
  }

  // What people do -------------------------------------------------------------------------------------------------------

  protected override openForm(quotation: Quotation) {
    navigate(this.props.navigation, Screens.QUOTATION_SALE, { quotationId: quotation.id! });
  }
  protected override buttons() {
    // Before the quotation has loaded there is nothing to ask, so the buttons are left out then as
    // well as when it cannot be edited.
    return this.state.data?.canEdit() ? super.buttons() : null;
  }

  private handleOnPressShare = (quotation: Quotation) => {
    const userId = ApplicationManager.getInstance().getUser()?.id ?? null;
    const businessId = ApplicationManager.getInstance().getBusiness()?.id ?? null;
    // The server makes the paper first and answers with its address. Without a resourceUrl the
    // sheet stays closed.
    this.act(
      'QuotationDetailView/handleOnPressShare',
      () => ConnectionManager.getInstance(ReportsApi).generateReportQuotationsInvoice(userId, businessId, quotation.id),
      ({ resourceUrl }) =>
        resourceUrl &&
        this.link.current?.present({
          title: `${texts.quotation_detail_title} ${numberOf(quotation)}`,
          link: resourceUrl,
          type: 'pdf',
        }),
    );
  };

  /** How it reaches the customer is settled first, where the house asks for that. Whoever closes the question changes nothing. */
  private convert = async (quotation: Quotation) => {
    // Builds the lines of a provisional order from those of the quotation: title becomes name, and
    // each line is marked as a product. Missing items give an empty list.
    const products = (quotation.items ?? []).map(({ title: name, quantity, itemId }) => ({
      ...{ name, quantity, itemId },
      type: ItemType.PRODUCT,
    }));
    const { requestCustomer, requestCustomerId } = quotation;
    // This order serves only to ask the question. It is not sent to the server, which converts by
    // the id of the quotation and the setup.
    const draft = new Order().deserialize({ products, requestCustomer, requestCustomerId });
    const setup = await requestFulfillmentSetup(draft);
    // Read after the wait, since the question may stay open for long. The conversion then runs for
    // whoever is signed in at the time of the answer.
    const owner = session().getOwner();
    // Only the exact value false means that the question was closed. Any other answer, an empty
    // one included, goes on to the conversion, so this must not become a plain falsy check.
    if (setup === false || !owner) return;
    this.act(
      'QuotationDetailView/convert',
      () => explained(client().convertQuotation(owner.userId, owner.businessId, quotation.id, setup)),
      ({ quotation: converted, order }) => {
        // Listeners get the converted quotation before the screen changes.
        EventManager.getInstance().dispatchEvent(EventType.QUOTATION_CHANGED, converted);
        // The answer holds plain data, while openOrder calls getSerialized, so an Order has to be
        // made of it first.
        this.openOrder(new Order().deserialize(order));
      },
    );
  };

  private openOrder = (order: Order) =>
    navigate(this.props.navigation, Screens.ORDER_DETAIL, { orderSerialized: order.getSerialized() });

  /**
   * The status is fixed when the function is made, the id is read from the state when it runs.
   * Cancelling and submitting share it.
   */
  private setStatus =
    (status: QuotationStatus) =>
    ({ userId, businessId }: Owner) =>
      explained(client().updateQuotationStatus(userId, businessId, this.state.data?.id, status));

  protected override actions(quotation: Quotation): RecordAction<Quotation>[] {
    const print = {
      title: texts.word_print,
      icon: 'printer',
      run: () => PrinterManager.getInstance().printQuotation(quotation),
    };
    // Asks before it runs, and is added below only while the quotation can be edited.
    const cancel = {
      title: texts.quotation_cancel,
      icon: 'close-circle-outline',
      destructive: true,
      ask: texts.quotation_cancel_confirm,
      run: this.setStatus(QuotationStatus.CANCELED),
    };
    // Sharing and starting a new quotation are offered in every status. Printing depends on the
    // device, converting and cancelling on the quotation; a refused one adds an empty list and so
    // leaves no gap.
    return [
      { title: texts.invoice_share, icon: 'share-variant', onPress: () => this.handleOnPressShare(quotation) },
      ...(ApplicationManager.getInstance().hasPrinterCapabilities() ? [print] : []),
      ...(quotation.canConvert()
        ? [{ title: texts.quotation_convert, icon: 'file-swap-outline', onPress: () => void this.convert(quotation) }]
        : []),
      {
        title: texts.quotation_tray_add,
        icon: 'plus-circle-outline',
        onPress: () => push(this.props.navigation, Screens.QUOTATION_SALE, {}),
      },
      ...(quotation.canEdit() ? [cancel] : []),
    ];
  }

  /**
   * The status turns to open only from the positive button of the dialog.
   */
  private handleOnPressSubmit = () =>
    this.dialogComponent.current?.present({
      title: texts.quotation_submit_confirm,
      buttonPositiveTitle: texts.invoice_submit_open,
      buttonPositiveStyle: this.theme.background_positive,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: () => this.carryOut({ run: this.setStatus(QuotationStatus.OPEN) }),
    });

  /** Whoever has accepted it gets goods first, or an invoice at once. */
  protected override next(quotation: Quotation) {
    const { navigation } = this.props;
    // The draft is tested first, so it gets the submit button whatever canConvert says.
    if (quotation.quotationStatus === QuotationStatus.DRAFT) {
      const buttonStyle = this.theme.background_positive;
      const onPress = this.handleOnPressSubmit;
      return { main: { title: texts.invoice_submit_open, buttonStyle, onPress, testID: 'quotation-detail-submit' } };
    }
    // Neither a draft nor convertible, so there is no next step to offer.
    if (!quotation.canConvert()) return null;
    // Billing converts nothing here. It opens the invoice form with the id of the quotation,
    // whereas the main button goes through convert and ends at an order.
    const bill = () => navigate(navigation, Screens.INVOICE_SALE, { quotationId: quotation.id! });
    return {
      main: {
        title: texts.quotation_convert,
        onPress: () => void this.convert(quotation),
        testID: 'quotation-detail-convert',
      },
      other: { title: texts.quotation_bill, onPress: bill, testID: 'quotation-detail-bill' },
    };
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  protected head(quotation: Quotation) {
    // A second badge beside that of the status, added only if expired is exactly true; null or
    // undefined adds none.
    const expired = { text: texts.quotation_expired, color: this.colors.destructive };
    return (
      <DocumentHead
        title={`${texts.quotation_detail_title} ${numberOf(quotation)}`}
        amount={toAmount(quotation.total)}
        label={texts.word_total}
        currency={quotation.currency}
        createdAt={quotation.createdAt}
        states={[
          getQuotationStatusAttributes(quotation.quotationStatus),
          ...(quotation.expired === true ? [expired] : []),
        ]}
        testID="quotation-detail"
      />
    );
  }

  protected party({ requestCustomer }: Quotation) {
    return this.renderCustomer(requestCustomer);
  }
  /**
   * A single row. Without an end date its value stays empty and the date is not formatted.
   */
  protected facts({ validUntil }: Quotation) {
    return [[texts.quotation_valid_until, validUntil && getPrettyDateForOrder(validUntil)]] as const;
  }
  protected discountOf({ discountAmount }: Quotation) {
    return discountAmount;
  }

  /** What it was made into. */
  protected override more({ orderId, invoiceId }: Quotation) {
    const { navigation } = this.props;
    // Without this check an untouched quotation would show a section with a title and nothing in
    // it. Either id alone is enough, and each has its own row.
    if (!orderId && !invoiceId) return null;
    return (
      <Section title={texts.quotation_accepted}>
        {!!orderId && (
          <OptionRowComponent
            icon="receipt-text-outline"
            title={`${texts.word_order} #${orderId}`}
            onPress={() => navigate(navigation, Screens.ORDER_DETAIL, { orderId })}
            testID="quotation-detail-order"
          />
        )}
        {!!invoiceId && (
          <OptionRowComponent
            icon="file-document-outline"
            title={texts.invoice_detail_title}
            onPress={() => push(navigation, Screens.INVOICE_DETAIL, { invoiceId })}
            testID="quotation-detail-invoice"
          />
        )}
      </Section>
    );
  }

  /**
   * The share sheet is mounted beside the screen, not within its content, and is there before the
   * quotation has loaded.
   */
  override render() {
    return (
      <>
        {super.render()}
        <ShareLinkQRComponent ref={this.link} testIDPrefix="quotation-detail-link" />
      </>
    );
  }
}

export default withAppearance(QuotationDetailView);
