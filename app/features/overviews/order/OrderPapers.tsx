/*
 * Hands out links, payment pages and documents for an order, and starts the corrections that its
 * fiscal papers may need. Reading goes through page.ask and ends in the share sheet, while
 * corrections and naming a customer pick a person first and then go through page.run. Issuing a
 * tax receipt is different: its sheet hands back the finished order, which is announced to other
 * screens from here. The refs work once renderSheets is mounted.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { ReportsApi } from '@/api/reports';
import { giveOrderTo } from '@/features/checkout/charge/collectPoints';
import CustomerPicker from '@/features/customers/CustomerPicker';
import ShareLinkQRComponent from '@/features/documents/ShareLinkQRComponent';
import { CustomerManager } from '@/features/draft/caches/CustomerManager/CustomerManager';
import GenerateTaxReceiptSelectorComponent from '@/features/orders/GenerateTaxReceiptSelectorComponent';
import { shareOrder } from '@/features/orders/OrderBoard';
import { correctRecord } from '@/features/orders/orderActions';
import { canLinkPayment, type OrderRights } from '@/features/orders/orderRules';
import { paymentLinkOf, paymentLinkTypes } from '@/features/orders/paymentLink';
import { TaxpayerPicker } from '@/features/orders/TaxpayerPicker';
import { EventManager, EventType } from '@/foundation/EventManager';
import { textsOf } from '@/foundation/texts/Localization';
import { order as orderTexts } from '@/foundation/texts/orders/order';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import type { VerifactuRecord } from '@/models/fiscal/VerifactuRecord';
import type { Order } from '@/models/orders/Order';
import { OrdersPaymentsLinkType } from '@/models/orders/OrderPaymentLink';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { OrderPage } from './OrderPage';

const texts = textsOf(orderTexts, orderRecords);
/**
 * Looked up at each use, so user and business are those of the moment and not of the time of
 * import.
 */
const application = () => ApplicationManager.getInstance();

/** What a customer is handed for an order: its link, a page to pay on, its documents and receipts for the tax office. */
export class OrderPapers {
  private link = React.createRef<InstanceType<typeof ShareLinkQRComponent>>();
  private taxReceipt = React.createRef<InstanceType<typeof GenerateTaxReceiptSelectorComponent>>();
  private people = React.createRef<InstanceType<typeof CustomerPicker>>();
  private taxpayers = React.createRef<TaxpayerPicker>();

  constructor(private readonly page: OrderPage) {}

  private share(order: Order, link?: string | null) {
    // The spread comes last, so a given link replaces the one from shareOrder; null, undefined or
    // an empty link leaves that one in place.
    this.link.current?.present({ ...shareOrder(order), ...(link && { link }) });
  }

  private linkPayment(order: Order) {
    const { CARD, BANK } = OrdersPaymentsLinkType;
    // Returns a handler instead of asking at once, so the same function serves the entries of the
    // choice and the direct call below.
    const create = (type: OrdersPaymentsLinkType) => () =>
      this.page.ask(
        'executeGeneratePaymentLink',
        () => paymentLinkOf(order, type),
        found => this.share(order, found.generatePaymentLink()),
      );
    const types = paymentLinkTypes();
    // With a single type there is nothing to choose, so its handler is called right away. From two
    // on the customer's way to pay is picked first; those entries are written out by hand, so a
    // further type needs one of its own.
    if (types.length < 2) return create(types[0])();
    this.page.offer(texts.order_generate_payment_link_type, [
      { title: texts.order_generate_payment_link_card, icon: 'credit-card-outline', onPress: create(CARD) },
      { title: texts.order_generate_payment_link_bank, icon: 'bank', onPress: create(BANK) },
    ]);
  }

  /**
   * The name is both the method called on ReportsApi and the name given to page.ask, so it has to
   * match the API exactly. An answer without a resourceUrl opens nothing.
   */
  private openDocument(order: Order, make: 'generateReportOrdersInvoice' | 'generateReportOrdersReceipt') {
    const userId = application().getUser()?.id ?? null;
    const businessId = application().getBusiness()?.id ?? null;
    this.page.ask(
      make,
      () => ConnectionManager.getInstance(ReportsApi)[make](userId, businessId, order.id),
      ({ resourceUrl }) => resourceUrl && this.share(order, resourceUrl),
    );
  }

  issueTaxReceipt(order: Order) {
    // Once the receipt is there, the event goes out before the page changes its orderId. If order
    // 12 comes back as 15, the page then points to 15; if it comes back as 12, the parameters stay
    // as they are.
    this.taxReceipt.current?.present({ document: order, customer: order.requestCustomer }, receipted => {
      this.page.say(texts.order_tax_receipt_issued);
      EventManager.getInstance().dispatchEvent(EventType.ORDER_CHANGED, receipted as Order);
      // Some receipts need an order of their own, which takes the place of this one.
      if (receipted.id !== order.id) this.page.props.navigation.setParams({ orderId: receipted.id });
    });
  }

  /** Puts right for whom the tax office was told that it is, or makes an invoice of a ticket. */
  correct(order: Order, record: VerifactuRecord) {
    // Read once, before the picker opens, so that the picker and the closing message agree on
    // whether a ticket is named or a record corrected.
    const isTicket = record.isTicket();
    this.taxpayers.current?.present(isTicket, customer =>
      this.page.run(
        () => correctRecord(order, record, customer),
        isTicket ? texts.order_fiscal_named : texts.order_fiscal_corrected,
      ),
    );
  }

  /** Whoever has forgotten to say who she is still gets the points of what she has paid. */
  nameCustomer(order: Order) {
    // Uses the first of the picked entries and ignores further ones, so the picker has to hand
    // over at least one. The customer is synced before the order is given, and a failure there
    // means that giveOrderTo is not called.
    this.people.current?.present(undefined, ([{ customer }]) =>
      this.page.run(async () =>
        giveOrderTo(order, await CustomerManager.getInstance().trySyncUnsyncedCustomer(customer)),
      ),
    );
  }

  /**
   * Sharing and both documents are offered for any order; the payment link depends on the order
   * and the rights passed in.
   */
  actions(order: Order, rights: OrderRights) {
    const payment = {
      title: texts.order_payment_link,
      icon: 'link-variant',
      onPress: () => this.linkPayment(order),
    };
    return [
      { title: texts.order_share, icon: 'share-variant', onPress: () => this.share(order) },
      ...(canLinkPayment(order, rights) ? [payment] : []),
      {
        title: texts.order_document_invoice,
        icon: 'file-document-outline',
        // Made on the server when tapped, not when the menu is built.
        onPress: () => this.openDocument(order, 'generateReportOrdersInvoice'),
      },
      {
        title: texts.order_document_receipt,
        icon: 'receipt-text-outline',
        onPress: () => this.openDocument(order, 'generateReportOrdersReceipt'),
      },
    ];
  }

  /** Have to stand on the page once. */
  renderSheets = () => (
    <>
      <GenerateTaxReceiptSelectorComponent ref={this.taxReceipt} navigation={this.page.props.navigation} />
      <CustomerPicker ref={this.people} navigation={this.page.props.navigation} />
      <TaxpayerPicker ref={this.taxpayers} navigation={this.page.props.navigation} />
      <ShareLinkQRComponent ref={this.link} testIDPrefix="order-detail-link" />
    </>
  );
}
