/*
 * Shows a single order and lets its viewer act on it, on top of RecordSummary, which supplies the
 * loading, acting and dialog helpers used here. The order comes from the route or from a read by
 * id, and side data is then fetched piece by piece into the state. That state feeds the sections,
 * the menu actions and the bar with the next step. Work that changes the order goes through
 * carryOut and resolves to the updated order, while dialogs are opened through refs that
 * renderData must keep mounted. Whether the application runs in professional mode decides which
 * controls and sections appear.
 */
import React from 'react';
import { View } from 'react-native';
import { BalancesApi } from '@/api/balances';
import { ConnectionManager } from '@/api/ConnectionManager';
import { FiscalRecordsApi } from '@/api/fiscalRecords';
import { ReportsApi } from '@/api/reports';
import { RevenueCenterManager } from '@/features/business/RevenueCenterManager';
import ShareLinkQRComponent from '@/features/documents/ShareLinkQRComponent';
import PlatformCardQrSelector from '@/features/loyalty/PlatformCardQrSelector';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { isENFC } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import { openMap } from '@/foundation/maps';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { order as orderTexts } from '@/foundation/texts/order';
import { orderRecords } from '@/foundation/texts/orderRecords';
import { serviceSteps } from '@/foundation/texts/serviceSteps';
import type { Report } from '@/models/documents/Report';
import type { DgiiOrderDocument } from '@/models/fiscal/DgiiOrderDocument';
import type { VerifactuRecord } from '@/models/fiscal/VerifactuRecord';
import type { PlatformCard } from '@/models/loyalty/PlatformCard';
import { type Order, type OrderSerialized, OrderState, OrderStatus } from '@/models/orders/Order';
import { OrdersPaymentsLinkType } from '@/models/orders/OrderPaymentLink';
import type { Service } from '@/models/orders/Service';
import type { Transaction } from '@/models/payments/Transaction';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { type RecordAction, RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar, { type Act } from '@/ui/controls/ActionBar';
import IconButton from '@/ui/controls/IconButton';
import OrderActionButtonComponent from '@/ui/controls/OrderActionButtonComponent';
import ActionResultComponent from '@/ui/dialogs/ActionResultComponent';
import Section from '@/ui/parts/Section';
import CancellationReasonComponent from '../CancellationReasonComponent';
import { cancelOrder } from '../cancelOrder';
import { followOrders } from '../followOrders';
import { shareOrder, startSale } from '../OrderBoard';
import * as actions from '../orderActions';
import * as rules from '../orderRules';
import { paymentLinkOf } from '../paymentLink';
import OrderHead from '../sections/OrderHead';
import OrderServiceCard from '../sections/OrderServiceCard';
import * as parts from '../sections/orderSections';
import { canRestoreService, nextServiceStep, takeServiceStep } from '../serviceSteps';
import UberEatsApprovalComponent from '../UberEatsApprovalComponent';

const texts = textsOf(orderTexts, orderRecords, serviceSteps);

interface Params {
  /** Of an order that is not at hand. */
  orderId?: number;
  /**
   * Deserialized at the start, so an order handed over by the previous screen is there without
   * waiting for a read.
   */
  orderSerialized?: OrderSerialized;
}

/**
 * Side data kept in the state next to the order. The keys double as the names that related writes
 * to, so a new field needs a starting value in extra and a read in related.
 */
interface Extra {
  canPrint: boolean;
  center: string | null;
  cards: PlatformCard[];
  documents: DgiiOrderDocument[];
  records: VerifactuRecord[];
}

/** One order from its first line to its last payment, and everything that can be done with it. */
class OrderDetailView extends RecordSummary<Order, ScreenProps<Params>, Extra> {
  /**
   * These refs reach the dialogs mounted by renderData. Calls go through optional chaining, so
   * presenting a dialog that is not mounted does nothing instead of throwing.
   */
  private reason = React.createRef<InstanceType<typeof CancellationReasonComponent>>();
  private pickup = React.createRef<InstanceType<typeof UberEatsApprovalComponent>>();
  private choice = React.createRef<InstanceType<typeof ActionSheet>>();
  private link = React.createRef<InstanceType<typeof ShareLinkQRComponent>>();
  private card = React.createRef<InstanceType<typeof PlatformCardQrSelector>>();
  private result = React.createRef<InstanceType<typeof ActionResultComponent>>();

  about() {
    return {
      name: 'OrderDetailView',
      title: texts.word_order,
      testID: 'order-detail',
      event: 'ORDER_CHANGED',
    } as const;
  }

  // What it knows ------------------------------------------------------------------------------------------------------

  protected override begin() {
    // Without a serialized order this yields null, and fetch then has to rely on the orderId of
    // the route.
    return this.props.route.params?.orderSerialized?.deserialize() ?? null;
  }
  protected override extra() {
    return { canPrint: false, center: null, cards: [], documents: [], records: [] };
  }

  override componentDidMount() {
    super.componentDidMount();
    this.releases.add(followOrders());
  }

  fetch() {
    // The id of the order already held wins over the one in the route. A screen opened with
    // orderId 12 and no order at hand asks for 12; one opened with only a serialized order has no
    // orderId and reloads by that order's own id.
    return actions.readOrder(this.state.data?.id ?? this.props.route.params?.orderId ?? null);
  }

  /** Each stands for itself: the page does without what cannot be read. */
  protected override async related({ businessId }: Owner, order: Order) {
    const userId = ApplicationManager.getInstance().getUser()?.id ?? null;
    const client = ConnectionManager.getInstance(BalancesApi, FiscalRecordsApi);
    // Either sign is enough to ask for the documents: a tracking id that is more than blanks, or a
    // receipt number that isENFC accepts. A tracking id of two spaces trims to an empty string and
    // does not count.
    const isReported = !!order.ecfTrackId?.trim() || isENFC(order.sentTaxReceiptNumber());
    // Runs ask only when isThere holds and puts the result under its own key. A rejected request
    // is logged and ends there, so it neither rejects the Promise.all below nor holds up the
    // others, and the state keeps the value it had. The cast is needed because a computed key
    // loses its exact type.
    const read = <Name extends keyof Extra>(name: Name, isThere: boolean, ask: () => Promise<Extra[Name]>) =>
      isThere &&
      ask().then(
        found => this.setState({ [name]: found } as never),
        failure => error(`OrderDetailView/${name}`, failure),
      );
    // The requests run side by side and each sets its state on arrival, so the sections fill in
    // one by one. The waiting ends when the slowest has settled.
    await Promise.all([
      read('canPrint', true, () => PrinterManager.getInstance().hasPrinterCapabilities()),
      read('center', true, () =>
        RevenueCenterManager.getInstance().resolveName(order.businessId, order.revenueCenterId, null),
      ),
      read('cards', order.hasGeneratedProducts(), () => client.retrieveOrderPlatformCards(userId, order.id)),
      read('documents', isReported, () => client.retrieveOrderDgiiDocuments(userId, businessId, order.id)),
      read('records', !!order.verifactuRecordId, () =>
        client.retrieveOrderVerifactuRecords(userId, businessId, order.id),
      ),
    ]);
  }

  /** Some screens tell of an order without everything that stands on this page. */
  protected override changed(order: Order) {
    // The event can concern any order; those with another id than the one on show are dropped, as
    // are events that come before an order is loaded.
    if (order.id !== this.state.data?.id) return;
    // An order with a businessId must carry its business; one without must carry its user if it
    // names a userId. An order that names neither passes, since there is no seller to miss.
    const hasSeller = order.businessId ? order.business : !order.userId || order.user;
    // Absent transactions are acceptable only when the order itself says it has none; otherwise
    // the payments section would lose entries that do exist.
    const hasPayments = order.transactions || !order.hasTransactions;
    // A complete order is taken over as it is. A partial one, say with businessId 7 but no
    // business object, is not shown; it only triggers a reload of the full order.
    if (hasSeller && hasPayments && order.relatedDiscounts) super.changed(order);
    else this.loadData(true);
  }

  protected override presentFailure(failure: unknown) {
    // The specific reason for a refusal comes first; when describeRefusal has none, the title
    // falls back to the general connection message.
    this.dialogComponent.current?.present({
      title: actions.describeRefusal(failure) ?? connectionErrorTitle(failure),
    });
  }

  // What can be done ---------------------------------------------------------------------------------------------------

  private get rights(): rules.OrderRights {
    // Worked out anew on each access, so a change of permissions or business settings counts the
    // next time the actions are built. One of the two payment ways is enough for payOnline, and a
    // missing entity option counts as no taxReceipt.
    const application = ApplicationManager.getInstance();
    const { ORDER_CANCEL, ORDER_REOPEN } = BusinessRolePermissionsEnum;
    return {
      cancel: application.hasProfessionalPermission(ORDER_CANCEL),
      reopen: application.hasProfessionalPermission(ORDER_REOPEN),
      payOnline: application.entitySupportCardPayment() || application.isRequiredBankTransferPaymentReceipt(),
      taxReceipt: application.getEntityOption()?.taxReceipt === true,
    };
  }

  /**
   * Besides the bar and the appointment controls, this also decides between the seller section and
   * the customer section.
   */
  protected override canAct() {
    return ApplicationManager.getInstance().isApplicationModeProfessional();
  }

  /**
   * The handlers read the order from the state at the moment of the press. The non-null assertions
   * rest on their being reachable only from controls drawn for a loaded order.
   */
  handleOnPressEdit = () => navigate(this.props.navigation, Screens.ORDER_SALE, { orderId: this.state.data!.id! });
  handleOnPressCollect = () => this.collect(this.state.data!);
  /**
   * Takes the order as a parameter because completing calls it with the order just returned,
   * before that order has been handed back to carryOut.
   */
  private collect = (order: Order) =>
    navigate(this.props.navigation, Screens.SERVICE_PAYMENT_ACTION, { orderSerialized: order.getSerialized() });

  handleOnPressComplete = () =>
    this.carryOut({
      title: texts.order_service_complete,
      run: async () => {
        // What follows is decided on the returned order and not on the one in the state, which
        // still dates from before the completion. With money owed the payment screen opens;
        // otherwise a short confirmation appears. A failure in completeOrder skips both.
        const completed = await actions.completeOrder(this.state.data!);
        if (completed.needPayment()) this.collect(completed);
        else this.result.current?.present(texts.order_completed);
        return completed;
      },
    });

  /**
   * Nothing is sent until the reason is confirmed; closing the dialog without confirming leaves
   * the order untouched.
   */
  private handleOnPressCancel = (order: Order) =>
    this.reason.current?.present({
      title: texts.order_cancel_reason_title,
      message: texts.order_cancel_text,
      confirmButtonTitle: texts.order_cancel,
      order,
      onConfirm: reason => this.carryOut({ title: texts.order_cancel, run: () => cancelOrder(order, reason) }),
    });

  handleOnPressAccept = () => {
    const order = this.state.data!;
    // Orders from an external provider need a pickup answer before they can be approved, so the
    // decision waits for that dialog. All others are approved at once.
    if (!order.isExternalProviderOrder()) return this.decide('approved');
    this.pickup.current?.present({
      title: texts.order_pickup_when,
      confirmButtonTitle: texts.order_accept,
      order,
      // The undefined fills the place where a decline passes its reason, so that the pickup value
      // lands in the argument after it.
      onConfirm: promise => this.decide('approved', undefined, promise),
    });
  };
  handleOnPressDecline = () => {
    const order = this.state.data!;
    // A reason is asked only in the state PENDING_REQUEST_APPROVAL; in any other state the decline
    // goes out directly and without one.
    if (order.orderState !== OrderState.PENDING_REQUEST_APPROVAL) return this.decide('decline');
    this.reason.current?.present({
      title: texts.order_decline_reason_title,
      message: texts.order_decline_reason_message,
      confirmButtonTitle: texts.order_decline,
      order,
      onConfirm: reason => this.decide('decline', reason),
    });
  };
  /**
   * The conditional type drops the leading Order from the parameters of decideOrder, so callers
   * pass only the decision and what belongs to it, and a change in that signature shows up here at
   * compile time. The order is taken from the state when run executes.
   */
  private decide = (
    ...decision: Parameters<typeof actions.decideOrder> extends [Order, ...infer Rest] ? Rest : never
  ) => this.carryOut({ title: texts.order_accept, run: () => actions.decideOrder(this.state.data!, ...decision) });

  private handleOnPressPaymentLink = (order: Order) => {
    const application = ApplicationManager.getInstance();
    const { CARD, BANK } = OrdersPaymentsLinkType;
    // Returns a function instead of starting the request, so that the same helper serves as a
    // sheet entry and as an immediate call. The generated link is placed after the spread of
    // shareOrder and so replaces any link found there.
    const create = (type: OrdersPaymentsLinkType) => () =>
      this.act(
        'OrderDetailView/executeGeneratePaymentLink',
        () => paymentLinkOf(order, type),
        found => this.link.current?.present({ ...shareOrder(order), link: found.generatePaymentLink() }),
      );
    // The choice is put to the user only when both ways are open. Without bank transfer the card
    // link is made straight away; with bank transfer but no card payment, the bank link.
    if (!application.isRequiredBankTransferPaymentReceipt()) return create(CARD)();
    if (!application.entitySupportCardPayment()) return create(BANK)();
    this.choice.current?.present({
      title: texts.order_generate_payment_link_type,
      actions: [
        { title: texts.order_generate_payment_link_card, icon: 'credit-card-outline', onPress: create(CARD) },
        { title: texts.order_generate_payment_link_bank, icon: 'bank', onPress: create(BANK) },
      ],
    });
  };

  /**
   * The centers are loaded on each press and the sheet opens once they have arrived. Archived ones
   * are left out unless the order is assigned to one: with center 1 active, 2 and 3 archived and
   * the order at 3, the sheet lists 1 and 3, with 3 selected. The businessId may be asserted
   * because the action is offered only for orders that have one.
   */
  private handleOnPressRevenueCenter = (order: Order) =>
    this.act(
      'OrderDetailView/loadRevenueCenters',
      () => RevenueCenterManager.getInstance().load(order.businessId!),
      centers =>
        this.choice.current?.present({
          title: texts.order_revenue_center,
          actions: centers
            .filter(({ archived, id }) => !archived || id === order.revenueCenterId)
            .map(({ id, name }) => ({
              title: name ?? '',
              selected: id === order.revenueCenterId,
              onPress: () =>
                this.carryOut({
                  title: texts.order_revenue_center,
                  run: async () => {
                    const assigned = await actions.assignRevenueCenter(order, id);
                    // The references section shows the name from the state, not from the order, so
                    // it has to be set here along with the assignment. Coming after the await, it
                    // leaves the old name in place when the assignment fails.
                    this.setState({ center: name });
                    return assigned;
                  },
                }),
            })),
        }),
    );

  /**
   * Takes the name of a ReportsApi method and returns the press handler, so invoice and receipt
   * share one path and the name also tells them apart in the label passed to act. The order is
   * read at the press, not when the menu is built. A report without a resourceUrl opens nothing.
   */
  private openDocument = (make: 'generateReportOrdersInvoice' | 'generateReportOrdersReceipt') => () => {
    const application = ApplicationManager.getInstance();
    const order = this.state.data!;
    this.act<Report>(
      `OrderDetailView/${make}`,
      () =>
        ConnectionManager.getInstance(ReportsApi)[make](
          application.getUser()?.id ?? null,
          application.getBusiness()?.id ?? null,
          order.id,
        ),
      ({ resourceUrl }) => resourceUrl && this.link.current?.present({ ...shareOrder(order), link: resourceUrl }),
    );
  };

  protected override actions(order: Order): RecordAction<Order>[] {
    // Read once, so that all the rules below judge by the same rights.
    const { rights } = this;
    // Gives an array of one entry or none, which lets a conditional action be spread into the list
    // at its place without leaving gaps. Entries with run do their work directly and return its
    // promise; those with onPress open a dialog, a link or another screen, or start their own
    // request.
    const offer = (isOffered: boolean, action: RecordAction<Order>) => (isOffered ? [action] : []);
    return [
      ...offer(this.state.canPrint, {
        title: texts.order_print,
        icon: 'printer',
        run: () => PrinterManager.getInstance().printOrder(order),
      }),
      {
        title: texts.order_share,
        icon: 'share-variant',
        onPress: () => this.link.current?.present(shareOrder(order)),
      },
      ...offer(rules.canLinkPayment(order, rights), {
        title: texts.order_payment_link,
        icon: 'link-variant',
        onPress: () => this.handleOnPressPaymentLink(order),
      }),
      {
        title: texts.order_document_invoice,
        icon: 'file-document-outline',
        onPress: this.openDocument('generateReportOrdersInvoice'),
      },
      {
        title: texts.order_document_receipt,
        icon: 'receipt',
        onPress: this.openDocument('generateReportOrdersReceipt'),
      },
      { title: texts.order_new, icon: 'cart-plus', onPress: () => startSale(this.props.navigation, order) },
      ...offer(!!order.businessId, {
        title: texts.order_revenue_center,
        icon: 'store-outline',
        onPress: () => this.handleOnPressRevenueCenter(order),
      }),
      ...offer(rules.canReopen(order, rights), {
        title: texts.order_reopen,
        icon: 'lock-open-outline',
        run: () => actions.reopenOrder(order),
      }),
      ...offer(rules.canCloseProtected(order, rights), {
        title: texts.order_close_protected,
        icon: 'shield-check',
        ask: texts.order_close_keep_protection_confirmation,
        run: () => actions.closeProtectedOrder(order),
      }),
      ...offer(rules.canCancel(order, rights), {
        title: texts.order_cancel,
        icon: 'close-circle-outline',
        destructive: true,
        onPress: () => this.handleOnPressCancel(order),
      }),
    ];
  }

  // Its appointments ---------------------------------------------------------------------------------------------------

  private step(service: Service, command: Parameters<typeof takeServiceStep>[1]) {
    this.carryOut({
      title: texts.order_service_complete,
      run: async () => {
        await takeServiceStep(service, command);
        const order = await actions.readOrder(service.orderId);
        const isDone = order.orderStatus === OrderStatus.COMPLETED;
        // All three conditions are needed. If the first of two appointments is completed, the
        // order is normally not yet COMPLETED and the page stays; if the second completes it with
        // a balance left, payment opens. A cancellation or restoration never opens it.
        if (command === 'updateOrderServiceCompleted' && isDone && order.needPayment()) this.collect(order);
        return order;
      },
    });
  }

  /**
   * Restore and cancel are tested separately, so the sheet can hold either or both. The tests are
   * the same as those behind hasMenu in renderService; keep the two in line, or the button could
   * open an empty sheet.
   */
  private handleOnPressServiceMenu = (service: Service) =>
    this.choice.current?.present({
      title: service.getDisplayName(),
      actions: [
        ...(canRestoreService(service)
          ? [
              {
                title: texts.service_restore,
                icon: 'undo',
                onPress: () => this.step(service, 'resetOrderServiceToScheduled'),
              },
            ]
          : []),
        ...(service.isEditable()
          ? [
              {
                title: texts.service_cancel,
                icon: 'close-circle-outline',
                destructive: true,
                // Cancelling takes a second confirmation, and the command is sent only from its
                // positive button. Restoring is sent straight from the sheet.
                onPress: () =>
                  this.dialogComponent.current?.present({
                    title: texts.service_cancel_question,
                    buttonPositiveTitle: texts.service_cancel,
                    buttonPositiveStyle: this.theme.background_destructive,
                    buttonNegativeTitle: texts.word_back,
                    buttonPositiveOnPress: () => this.step(service, 'updateOrderServiceCanceled'),
                  }),
              },
            ]
          : []),
      ],
    });

  /**
   * An arrow field, because it is handed to ItemsSection as a plain function and still needs this
   * component as its this.
   */
  renderService = (service: Service) => {
    // Viewers who cannot act get neither the step button nor the menu, whatever state the service
    // is in. For the others a null from nextServiceStep hides only the button.
    const next = this.canAct() ? nextServiceStep(service) : null;
    const hasMenu = this.canAct() && (service.isEditable() || canRestoreService(service));
    return (
      <OrderServiceCard
        key={service.id}
        service={service}
        requestUser={this.state.data!.requestUser}
        menu={
          hasMenu && (
            <IconButton
              icon="dots-horizontal"
              label={`${texts.word_actions}: ${service.getDisplayName()}`}
              onPress={() => this.handleOnPressServiceMenu(service)}
              testID="order-detail-service-menu"
            />
          )
        }
      >
        {next && (
          <OrderActionButtonComponent
            title={next.title}
            icon="arrow-right"
            onPress={() => this.step(service, next.command)}
            testID="order-detail-service-step"
          />
        )}
      </OrderServiceCard>
    );
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  /** The next step, and the one other way on. */
  private getActs(order: Order): { main: Act; other?: Act } | null {
    // The tests run from the most pressing to the least, and the first match wins, so their order
    // matters. An order awaiting approval offers accept and decline even if it could also be
    // edited.
    if (!this.canAct()) return null;
    if (order.isPendingApproval())
      return {
        main: { title: texts.order_accept, onPress: this.handleOnPressAccept, testID: 'order-detail-accept' },
        other: { title: texts.order_decline, onPress: this.handleOnPressDecline, testID: 'order-detail-decline' },
      };
    const edit = { title: texts.word_edit, onPress: this.handleOnPressEdit, testID: 'order-detail-edit' };
    // An order that can be closed and still owes money shows the title for completing and paying,
    // with edit beside it. Both titles lead to the same handler, which checks the payment again on
    // the completed order.
    if (order.canClose())
      return {
        main: {
          title: order.needPayment() ? texts.order_complete_and_pay : texts.order_service_complete,
          onPress: this.handleOnPressComplete,
          testID: 'order-detail-complete',
        },
        other: edit,
      };
    // Editing becomes the main act when closing is not possible, and paying is offered only when
    // neither is. An order that is not editable and owes nothing yields null, and the bar
    // disappears.
    if (order.isEditable()) return { main: edit };
    if (!order.needPayment()) return null;
    return { main: { title: texts.word_pay, onPress: this.handleOnPressCollect, testID: 'order-detail-pay' } };
  }

  /**
   * Pairs each part of the page with its column. The seller and customer entries get a body of
   * false for the viewer they are not meant for, so the list keeps its length and order in both
   * modes.
   */
  sections(order: Order) {
    const { center, cards, documents, records } = this.state;
    const { requestCustomer } = order;
    // Left undefined when there is no customer id or the screen cannot be opened, so the section
    // receives no handler that would lead nowhere. The same holds for openPayment below.
    const openCustomer =
      requestCustomer?.id && canOpen(Screens.CUSTOMER_SUMMARY)
        ? () => navigate(this.props.navigation, Screens.CUSTOMER_SUMMARY, { customerId: requestCustomer.id! })
        : undefined;
    const openPayment = canOpen(Screens.TRANSACTION_DETAIL)
      ? (transaction: Transaction) =>
          navigate(this.props.navigation, Screens.TRANSACTION_DETAIL, {
            transactionSerialized: transaction.getSerialized(),
          })
      : undefined;
    // Here a customer is simply a viewer who cannot act. Such a viewer sees the seller and no
    // customer name in the head; a professional sees the customer instead.
    const isCustomer = !this.canAct();
    return [
      {
        side: true,
        body: (
          <Section>
            <OrderHead order={order} name={isCustomer ? undefined : order.getCustomerName()} />
          </Section>
        ),
      },
      { side: true, body: isCustomer && <parts.SellerSection order={order} /> },
      { body: <parts.MembershipSection order={order} /> },
      { body: <parts.ItemsSection order={order} renderService={this.renderService} /> },
      { body: <parts.NotesSection order={order} /> },
      { body: <parts.DiscountsSection order={order} /> },
      { body: <parts.TotalsSection order={order} /> },
      { side: true, body: <parts.PaymentsSection order={order} onPress={openPayment} /> },
      {
        side: true,
        body: <parts.CardsSection cards={cards} onPress={card => this.card.current?.present(card)} />,
      },
      { side: true, body: !isCustomer && <parts.CustomerSection order={order} onPress={openCustomer} /> },
      { side: true, body: <parts.AddressSection order={order} onPress={() => openMap(order.address)} /> },
      { side: true, body: <parts.HistorySection order={order} /> },
      { side: true, body: <parts.FiscalSection documents={documents} records={records} /> },
      { side: true, body: <parts.ReferencesSection order={order} center={center} /> },
    ];
  }

  /**
   * The base draws the sections inside a flexible view, which leaves the bar its place beneath
   * them. The dialogs stand outside the condition on acts because menu actions, cards and links
   * need them even when there is no bar.
   */
  override renderData(order: Order) {
    const acts = this.getActs(order);
    return (
      <>
        <View style={this.theme.flex_1}>{super.renderData(order)}</View>
        {acts && <ActionBar {...acts} />}
        <CancellationReasonComponent ref={this.reason} />
        <UberEatsApprovalComponent ref={this.pickup} />
        <ActionSheet ref={this.choice} testID="order-detail-choice" />
        <ShareLinkQRComponent ref={this.link} testIDPrefix="order-detail-link" />
        <PlatformCardQrSelector ref={this.card} testID="order-detail-card" />
        <ActionResultComponent ref={this.result} timeout={1500} />
      </>
    );
  }
}

export default withAppearance(OrderDetailView);
