/*
 * Shows one order to the team or to its customer and carries out what either may do with it. The
 * order comes from the route or from fetch, and related then reads the extras beside it, each into
 * its own state. Sections and the action bar are derived from order and state at each render. Work
 * started by the page, its menu or its appointments goes through run. Events reload the order, the
 * customer display follows what is due, and leaving is held back while a payment request is open.
 */
import React from 'react';
import { View } from 'react-native';
import BusinessOrderComponent from '@/features/consumers/BusinessOrderComponent';
import { openShopPage } from '@/features/consumers/shop';
import { nextVisit } from '@/features/consumers/visit';
import { isCustomerInformationLimited } from '@/features/customers/limitedInformation';
import { MissingAddressSection } from '@/features/customers/MissingAddressSection';
import PlatformCardQrSelector from '@/features/loyalty/PlatformCardQrSelector';
import { callOffQuestion } from '@/features/orders/callOffQuestion';
import { cancelOrder } from '@/features/orders/cancelOrder';
import { DeviceMonitorManager } from '@/features/orders/DeviceMonitorManager';
import { followColleagues } from '@/features/orders/followColleagues';
import { startSale } from '@/features/orders/OrderBoard';
import * as actions from '@/features/orders/orderActions';
import * as rules from '@/features/orders/orderRules';
import OrderHead from '@/features/orders/sections/OrderHead';
import OrderReadyTime from '@/features/orders/sections/OrderReadyTime';
import { OverpaidNotice } from '@/features/orders/sections/OverpaidNotice';
import * as parts from '@/features/orders/sections/orderSections';
import { PaymentManager } from '@/features/payments/PaymentManager';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { RefundsSection } from '@/features/refunds/RefundsSection';
import { VehicleFacts } from '@/features/subscriptions/VehicleFacts';
import { EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { isOvertaken } from '@/foundation/logs/ServerError';
import { type Owner, session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { order as orderTexts } from '@/foundation/texts/orders/order';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { orderRequest } from '@/foundation/texts/orders/orderRequest';
import { UserVehicle } from '@/models/customers/UserVehicle';
import { CustomerDisplayState } from '@/models/devices/CustomerDisplay';
import type { PlatformCard } from '@/models/loyalty/PlatformCard';
import { type Order, type OrderSerialized, OrderStatus } from '@/models/orders/Order';
import { OrderType } from '@/models/orders/values';
import type { Transaction } from '@/models/payments/Transaction';
import { navigate, push } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import ActionSheet, { type Action } from '@/ui/archetypes/ActionSheet';
import { type RecordAction, RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar, { type Act } from '@/ui/controls/ActionBar';
import ActionResultComponent from '@/ui/dialogs/ActionResultComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';
import { OrderMenu } from '../order/OrderMenu';
import type { OrderPage } from '../order/OrderPage';
import { extraReaders, noExtras, type OrderExtras } from '../order/orderExtras';
import { orderRights } from '../order/orderRights';
import { OrderAppointments } from './OrderAppointments';
import OrderPaymentMethod, { canChangePaymentMethod } from './OrderPaymentMethod';
import VisitTips from './VisitTips';

const texts = textsOf(orderTexts, orderRecords, orderRequest);

interface Params {
  /** Of an order that is not at hand. */
  orderId?: number;
  orderSerialized?: OrderSerialized;
  /** It was completed just now: if something is due, its payment comes next. */
  completed?: boolean;
}

/** One order from its first line to its last payment, and everything that can be done with it. */
class OrderDetailView extends RecordSummary<Order, ScreenProps<Params>, OrderExtras> implements OrderPage {
  /**
   * The sheets below are opened through these refs, so renderData has to keep them mounted. Until
   * then present is skipped without an error.
   */
  private choice = React.createRef<InstanceType<typeof ActionSheet>>();
  private card = React.createRef<InstanceType<typeof PlatformCardQrSelector>>();
  private result = React.createRef<InstanceType<typeof ActionResultComponent>>();

  /**
   * Both helpers receive the page while it is still being built: run, confirm, collect and the
   * other arrow fields are assigned further down. Their constructors may keep the page but must
   * not call it.
   */
  private appointments = new OrderAppointments(this);
  private orderMenu = new OrderMenu(this);
  /** Counts what was read beside the order: an answer about an earlier state comes too late. */
  private reading = 0;
  /**
   * Once true, handleOnWayBack lets the page go without asking again.
   */
  private isCalledOff = false;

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
    // The order to start with, if the route brought one. With orderId 7 and a serialized order 5,
    // or none at all, the result is null and the order has to be fetched; without an orderId
    // whatever was given is used.
    const { orderId, orderSerialized } = this.props.route.params ?? {};
    const given = orderSerialized?.deserialize() ?? null;
    return orderId && given?.id !== orderId ? null : given;
  }
  protected override extra() {
    // Starts with the empty extras, so sections can use lists such as records before related has
    // answered. Whether this device prints is known at once and needs no reading.
    return { ...noExtras, canPrint: ApplicationManager.getInstance().hasPrinterCapabilities() };
  }

  override componentDidMount() {
    super.componentDidMount();
    // Changes made by colleagues lead to a new reading, as do the two events below when they
    // concern this order or its customer.
    this.releases.add(followColleagues(() => this.loadData(true)));
    this.listen(EventType.SERVICE_CHANGED, ({ orderId }) => orderId === this.state.data?.id && this.loadData(true));
    this.listen(
      EventType.CUSTOMER_CHANGED,
      ({ customer }) => customer.id === this.state.data?.requestCustomer?.id && this.loadData(true),
    );
    // Its remover goes to releases like that of the other subscription.
    this.releases.add(this.props.navigation.addListener('beforeRemove', this.handleOnWayBack as never));
    // Works with an order that is already in state. One that still has to be fetched does not open
    // the payment by itself.
    if (this.props.route.params?.completed && this.state.data?.needPayment()) this.collect(this.state.data);
  }

  protected override wantedId() {
    // The explicit id wins over the serialized order. Null means that the route named neither.
    return this.props.route.params?.orderId ?? this.begin()?.id ?? null;
  }

  async fetch() {
    const order = await actions.readOrder(this.wantedId());
    // Each reading with something due refreshes the customer display, so an amount changed by a
    // colleague appears there too.
    if (order.needPayment()) this.show(order);
    return order;
  }

  /** The customer sees on her own display what is still to be paid, for as long as somebody is at it here. */
  private show(order: Order | null) {
    // Set before the sending, so that leaving during a slow call still resets the display.
    this.isShown = order !== null;
    const state = order ? CustomerDisplayState.ORDERING : CustomerDisplayState.AVAILABLE;
    // Not awaited, and a failure is just logged: a display that does not answer must not hold up
    // the order.
    PaymentManager.getInstance()
      .sendCustomerDisplayOrderUpdate({ order, state })
      .catch(failure => error('OrderDetailView/show', failure));
  }
  /**
   * True while the display was last given an order by this page. It keeps componentWillUnmount
   * from clearing a display that this page has never used.
   */
  private isShown = false;

  override componentWillUnmount() {
    if (this.isShown) this.show(null);
    super.componentWillUnmount();
  }

  /** A device that takes payments for others is asked for this one: whoever leaves calls the request off. */
  private handleOnWayBack = (event: { data: { action: object }; preventDefault(): void }) => {
    const { navigation } = this.props;
    // Without an open request, or once it was called off, the navigation goes on untouched.
    if (this.isCalledOff || !PaymentManager.getInstance().isBusyWithPaymentRequest()) return;
    // Has to happen before the question, since the event does not wait for an answer. Whoever
    // declines simply stays on the page.
    event.preventDefault();
    this.confirm(texts.order_leave_request, texts.order_leave_request_action, async () => {
      // Set before the action is dispatched again: that triggers beforeRemove a second time, and
      // this flag lets it pass.
      this.isCalledOff = true;
      await PaymentManager.getInstance().cancelPaymentRequest();
      // Repeats the very action that was held back, so the user ends up where she was heading, be
      // it one screen back or elsewhere.
      navigation.dispatch(event.data.action as never);
    });
  };

  /** Each stands for itself: the page does without what cannot be read. */
  protected override async related(owner: Owner, order: Order) {
    // Each call takes a number of its own. If call 1 is still reading when a change starts call 2,
    // the counter stands at 2 and the answers of call 1 are dropped.
    const reading = ++this.reading;
    DeviceMonitorManager.getInstance().resume(order.services ?? []);
    // Catches its own failures, so one reader that fails neither rejects the Promise.all below nor
    // keeps the others from being shown.
    const read = async (name: keyof OrderExtras) => {
      try {
        const found = await extraReaders[name](order, owner);
        // The name of the reader is also the key in state, and each answer appears as soon as it
        // arrives.
        if (reading === this.reading) this.setState({ [name]: found } as never);
      } catch (failure) {
        error(`OrderDetailView/${name}`, failure);
      }
    };
    // The readers run side by side. The list comes from extraReaders, so a reader added there is
    // run here without further change.
    await Promise.all((Object.keys(extraReaders) as (keyof OrderExtras)[]).map(read));
  }

  /** Some screens tell of an order without everything that stands on this page. */
  protected override changed(order: Order) {
    // The event tells of orders in general; those of others are ignored.
    if (order.id !== this.state.data?.id) return;
    // With a businessId the business itself must be there. Without one, a userId needs its user,
    // and an order with neither lacks nothing.
    const hasSeller = order.businessId ? order.business : !order.userId || order.user;
    // Missing transactions matter only if the order says that it has some.
    const hasPayments = order.transactions || !order.hasTransactions;
    // An order told with businessId 3 but without its business would empty the seller's section,
    // so the page reads it in full. An empty list of discounts is enough, a missing one is not.
    if (!hasSeller || !hasPayments || !order.relatedDiscounts) return void this.loadData(true);
    super.changed(order);
    // The extras belong to the earlier state of the order. Reading them again also raises the
    // counter, which discards answers still on their way.
    this.related(session().getOwner()!, order);
  }

  protected override presentFailure(failure: unknown) {
    // The reason is shown first; an order that was overtaken is then read again, so that the next
    // attempt starts from its present state.
    this.dialogComponent.current?.present(actions.explainRefusal(failure, this.props.navigation));
    if (isOvertaken(failure)) this.loadData(true);
  }

  // What its parts ask for ---------------------------------------------------------------------------------------------

  run = (work: () => Promise<unknown>, done?: string) => this.carryOut({ run: work, done });
  /**
   * For work that does not return the order itself: it is read afterwards, so that run ends with
   * an order here too. It needs a loaded order because of the id.
   */
  private runAndRead = (work: () => Promise<unknown>) =>
    this.run(async () => {
      // Awaited before the reading, which could otherwise still find the old state.
      await work();
      return actions.readOrder(this.state.data!.id);
    });
  ask = <Answer,>(name: string, ask: () => Promise<Answer>, show: (answer: Answer) => void) =>
    this.act(`OrderDetailView/${name}`, ask, show);
  say = (text: string) => this.toastComponent.current?.present(text, 'positive');
  collect = (order: Order, isTransferred = false) =>
    navigate(this.props.navigation, Screens.SERVICE_PAYMENT_ACTION, {
      orderSerialized: order.getSerialized(),
      autoTriggerBankTransfer: isTransferred,
    });
  offer = (title: string, choices: Action[]) => this.choice.current?.present({ title, actions: choices });
  /**
   * The work hangs on the positive button alone; the other one carries no handler. That button has
   * the destructive colour for any question, also for one that leads to a payment.
   */
  confirm = (question: string, act: string, onConfirm: () => void) =>
    this.dialogComponent.current?.present({
      title: question,
      buttonPositiveTitle: act,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_back,
      buttonPositiveOnPress: onConfirm,
    });

  // What can be done ---------------------------------------------------------------------------------------------------

  protected override canAct() {
    // Depends on the mode of the app, not on the order. It decides about the action bar and also
    // which of the two views sections builds.
    return ApplicationManager.getInstance().isApplicationModeProfessional();
  }

  /**
   * Open to the customer through the row in sections. The question is worded for this order, and
   * the cancellation carries neither a comment nor a reason.
   */
  private callOff = (order: Order) =>
    this.confirm(callOffQuestion(order, texts.order_call_off_question), texts.order_call_off, () =>
      this.run(() => cancelOrder(order, { comment: null, uberEatsDenyReasonType: null })),
    );

  /**
   * This handler and the two below take the order from state when they are pressed, so they get
   * the latest one, but must not be offered before it is loaded.
   */
  handleOnPressEdit = () => navigate(this.props.navigation, Screens.ORDER_SALE, { orderId: this.state.data!.id! });
  handleOnPressCollect = () => this.collect(this.state.data!);

  handleOnPressComplete = () =>
    this.run(async () => {
      // The answer counts, not the order on screen: completing can change what is due.
      const completed = await actions.completeOrder(this.state.data!);
      // Either the payment opens or the short notice appears, never both.
      if (completed.needPayment()) this.collect(completed);
      else this.result.current?.present(texts.order_completed);
      // Returned in both cases, so that run receives the completed order.
      return completed;
    });

  protected override actions(order: Order): RecordAction<Order>[] {
    // Offered for a known customer only, as the new sale is started from this order.
    const onPressNew = () => startSale(this.props.navigation, order);
    return [
      ...this.orderMenu.actions(order, this.state),
      ...(order.hasKnownCustomer() ? [{ title: texts.order_new, icon: 'cart-plus', onPress: onPressNew }] : []),
      ...this.orderMenu.ends(order, this.state.refunds),
    ];
  }

  /**
   * Reached only through the card sheet, which gets this handler if the device can print and the
   * team is using the app.
   */
  private handleOnPrintCard = (card: PlatformCard) =>
    this.run(() => PrinterManager.getInstance().printPlatformCards(this.state.data!, [card]));

  /** A delivery starts here; to an appointment its professional goes. */
  private handleOnPressAddress(order: Order) {
    // Only the first service counts: with two appointments the map is opened for the first. An
    // order without services takes the order's own way, whatever its type.
    const [service] = order.services ?? [];
    const isDelivery = order.type === OrderType.DELIVERY || !service;
    navigate(
      this.props.navigation,
      Screens.ORDER_MAP,
      isDelivery ? { orderSerialized: order.getSerialized() } : { serviceSerialized: service.getSerialized() },
    );
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  private getComplete = (order: Order): Act => ({
    title: order.needPayment() ? texts.order_complete_and_pay : texts.order_service_complete,
    onPress: this.handleOnPressComplete,
    testID: 'order-detail-complete',
  });

  /** The next step, and the one other way on. */
  private getActs(order: Order): { main: Act; other?: Act } | null {
    // The cases below are tried from top to bottom and the first that fits wins, so their order is
    // part of the rule. A customer has no action bar at all.
    if (!this.canAct()) return null;
    // Comes first: as long as nobody has accepted the order, it can be neither completed nor paid
    // from the bar.
    if (order.isPendingApproval())
      return {
        main: {
          title: texts.order_accept,
          onPress: () => this.orderMenu.decisions.accept(order),
          testID: 'order-detail-accept',
        },
        other: {
          title: texts.order_decline,
          onPress: () => this.orderMenu.decisions.decline(order),
          testID: 'order-detail-decline',
        },
      };
    if (rules.awaitsRider(order)) {
      // Without a time the order is not ready. Ready for 14:00, it is so from 14:00 on, and the
      // button is then disabled.
      const isReady = order.readyForPickupTime !== null && order.readyForPickupTime.getTime() <= Date.now();
      const ready = {
        title: texts.order_ready_now,
        onPress: () => this.orderMenu.decisions.markReady(order),
        disabled: isReady,
        testID: 'order-detail-ready',
      };
      // An order that can be closed puts completion first and keeps the ready button beside it;
      // otherwise that button stands alone, even if disabled.
      return order.canClose() ? { main: this.getComplete(order), other: ready } : { main: ready };
    }
    const edit = { title: texts.word_edit, onPress: this.handleOnPressEdit, testID: 'order-detail-edit' };
    // Ahead of the appointments, because an order that can be closed needs no service ended first.
    if (order.canClose() || rules.paysAtCounter(order)) return { main: this.getComplete(order), other: edit };
    // Ends what is left of the appointments and then takes the payment. Null if nothing is due,
    // nothing is open, or one of the open services may not be ended.
    const collect = this.appointments.getCollect(order);
    if (collect) return { main: collect, other: edit };
    // Still open to changes but not ready to be ended: editing moves up to be the main act.
    if (order.isEditable()) return { main: edit };
    // From here on nothing but a payment can be left. If 0 is due, the bar disappears.
    if (!order.needPayment()) return null;
    return { main: { title: texts.word_pay, onPress: this.handleOnPressCollect, testID: 'order-detail-pay' } };
  }

  /** Where she has to go, and the way to book there again. */
  private renderSeller(order: Order) {
    const { business } = order;
    // The booking link needs the business itself; an order of a single seller falls back to the
    // plain section.
    if (!business) return <parts.SellerSection order={order} />;
    return (
      <Section>
        <BusinessOrderComponent
          business={business}
          style={{ paddingHorizontal: 24 }}
          onPress={() => openShopPage(this.props.navigation, business)}
          testID="order-detail-shop"
        />
      </Section>
    );
  }

  /**
   * Lists the parts from top to bottom for both views. A part that does not apply keeps its entry
   * with a false body, so the order of the others stays the same for team and customer.
   */
  sections(order: Order) {
    const { center, cards, attachments, refunds, documents, records } = this.state;
    const { requestCustomer } = order;
    // Whoever enters a name for the invoice there would give it to all who have none.
    const openCustomer =
      requestCustomer?.id &&
      !requestCustomer.default &&
      canOpen(Screens.CUSTOMER_SUMMARY) &&
      !isCustomerInformationLimited()
        ? () => navigate(this.props.navigation, Screens.CUSTOMER_SUMMARY, { customerId: requestCustomer.id! })
        : undefined;
    // The other way for the customer's section, used if openCustomer is undefined: a name can be
    // added once the order is paid, and only if neither a known customer nor a user stands behind
    // it.
    const nameCustomer =
      !order.hasKnownCustomer() && !order.requestUser && order.isPaid() && !isCustomerInformationLimited()
        ? () => this.orderMenu.papers.nameCustomer(order)
        : undefined;
    const member = order.requestSubscriptionSubscriber;
    // Without an id or without that screen there is no handler, and the section is shown without a
    // way on. The same holds for openPayment below.
    const openMember =
      member?.id && canOpen(Screens.SUBSCRIPTION_SUBSCRIBER_SUMMARY)
        ? () =>
            push(this.props.navigation, Screens.SUBSCRIPTION_SUBSCRIBER_SUMMARY, {
              subscriptionSubscriberSerialized: member.getSerialized(),
            })
        : undefined;
    const openPayment = canOpen(Screens.TRANSACTION_DETAIL)
      ? (transaction: Transaction) =>
          navigate(this.props.navigation, Screens.TRANSACTION_DETAIL, {
            transactionSerialized: transaction.getSerialized(),
          })
      : undefined;
    // One switch for both views: the customer sees seller, visit tips and calling off, the team
    // sees refunds, customer data and the notice about overpayment.
    const isCustomer = !this.canAct();
    // Until then a visit that was agreed upon days ahead is still to come for her.
    const isOver = order.orderStatus === OrderStatus.COMPLETED || order.orderStatus === OrderStatus.CANCELED;
    return [
      {
        side: true,
        body: (
          <Section>
            {isCustomer ? (
              <OrderHead order={order} status={isOver ? undefined : nextVisit(order)?.getStatusAttributes()} />
            ) : (
              <OrderHead order={order} name={order.getGuestName()} />
            )}
          </Section>
        ),
      },
      { side: true, body: !isCustomer && <OverpaidNotice order={order} navigation={this.props.navigation} /> },
      {
        side: true,
        body: rules.awaitsRider(order) && (
          <OrderReadyTime
            order={order}
            onPressChange={isCustomer ? undefined : () => this.orderMenu.decisions.changeReadyTime(order)}
          />
        ),
      },
      { side: true, body: isCustomer && this.renderSeller(order) },
      { body: <parts.MembershipSection order={order} onPress={openMember} /> },
      {
        body: (
          <parts.ItemsSection
            order={order}
            renderService={service => this.appointments.render(service, order, this.canAct())}
          />
        ),
      },
      { body: <parts.NotesSection order={order} /> },
      { body: <parts.DiscountsSection order={order} /> },
      { body: <parts.TotalsSection order={order} /> },
      {
        side: true,
        body: canChangePaymentMethod(order) ? (
          <OrderPaymentMethod
            order={order}
            navigation={this.props.navigation}
            onChange={(...method) => this.run(() => actions.changePaymentMethod(order, ...method))}
          />
        ) : (
          <parts.PaymentsSection order={order} onPress={openPayment} />
        ),
      },
      {
        side: true,
        body: isCustomer && <VisitTips order={order} navigation={this.props.navigation} run={this.runAndRead} />,
      },
      {
        side: true,
        body: !isCustomer && <RefundsSection order={order} refunds={refunds} navigation={this.props.navigation} />,
      },
      {
        side: true,
        body: <parts.CardsSection cards={cards} onPress={card => this.card.current?.present(card)} />,
      },
      {
        side: true,
        body: !isCustomer && <parts.CustomerSection order={order} onPress={openCustomer || nameCustomer} />,
      },
      {
        side: true,
        body: !isCustomer && records.length > 0 && (
          <MissingAddressSection customer={order.requestCustomer} testID="order-detail-address-missing" />
        ),
      },
      {
        side: true,
        body: <VehicleFacts vehicles={(order.metadata ?? []).flatMap(seen => UserVehicle.from(seen) ?? [])} />,
      },
      { side: true, body: <parts.AddressSection order={order} onPress={() => this.handleOnPressAddress(order)} /> },
      {
        side: true,
        body: isCustomer && rules.canCallOff(order) && (
          <Section>
            <OptionRowComponent
              icon="calendar-remove-outline"
              title={texts.order_call_off}
              onPress={() => this.callOff(order)}
              testID="order-detail-call-off"
            />
          </Section>
        ),
      },
      { side: true, body: <parts.AttachmentsSection attachments={attachments} /> },
      { side: true, body: <parts.HistorySection order={order} /> },
      {
        side: true,
        body: (
          <parts.FiscalSection
            documents={documents}
            records={records}
            onCorrect={orderRights().correct ? record => this.orderMenu.papers.correct(order, record) : undefined}
          />
        ),
      },
      { side: true, body: <parts.ReferencesSection order={order} center={center} documents={documents} /> },
    ];
  }

  /**
   * Puts the record, the bar and the sheets on one page. The sheets stand beside the record
   * because they are opened from many of its parts; the appointment selector is mounted here once,
   * while a card is rendered for each service.
   */
  override renderData(order: Order) {
    const acts = this.getActs(order);
    return (
      <>
        <View style={this.theme.flex_1}>{super.renderData(order)}</View>
        {acts && <ActionBar {...acts} />}
        {this.orderMenu.renderSheets(order)}
        {this.appointments.renderBooking()}
        <ActionSheet ref={this.choice} testID="order-detail-choice" />
        <PlatformCardQrSelector
          ref={this.card}
          onPrint={this.state.canPrint && this.canAct() ? this.handleOnPrintCard : undefined}
          testID="order-detail-card"
        />
        <ActionResultComponent ref={this.result} timeout={1500} />
      </>
    );
  }
}

export default withAppearance(OrderDetailView);
