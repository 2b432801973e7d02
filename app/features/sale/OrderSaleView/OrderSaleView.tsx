import React from 'react';
import { Dimensions, View } from 'react-native';
import OrderProfessionalAssignationSelectorComponent from '@/features/appointments/OrderProfessionalAssignationSelectorComponent';
import CashWithoutNetwork from '@/features/checkout/CashWithoutNetwork/CashWithoutNetwork';
import { findWays } from '@/features/checkout/charge/offeredWays';
import AddressListSelectorComponent from '@/features/customers/AddressListSelectorComponent';
import AddressSheet from '@/features/customers/AddressSheet';
import CustomerQuickAddComponent from '@/features/customers/CustomerQuickAddComponent';
import { followMenuOfNow } from '@/features/draft/customerMenu';
import { isCutOff } from '@/features/draft/cutOff';
import { OrderManager } from '@/features/draft/OrderManager';
import { log } from '@/features/draft/orderLog';
import { reopenOrder } from '@/features/draft/saveOrder';
import CancellationReasonComponent, { type CancellationQuestion } from '@/features/orders/CancellationReasonComponent';
import OrderItemEditSelectorComponent from '@/features/picker/OrderItemEditSelectorComponent/OrderItemEditSelectorComponent';
import type SearchItemSelectorComponent from '@/features/picker/SearchItemSelectorComponent/SearchItemSelectorComponent';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { type EventPayload, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle, hasNoAnswer } from '@/foundation/logs/errorTitles';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { order } from '@/foundation/texts/orders/order';
import { sale } from '@/foundation/texts/sales/sale';
import { newUuid } from '@/foundation/uuid';
import type { User } from '@/models/accounts/User';
import type { Order, OrderStatus } from '@/models/orders/Order';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import type { Service } from '@/models/orders/Service';
import { OrderType } from '@/models/orders/values';
import type { TaxConfigurationOverride } from '@/models/prices/TaxSetting';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import type { DialogOptions } from '@/ui/dialogs/DialogComponent';
import type { ToastKind } from '@/ui/dialogs/ToastCard';
import ToastComponent from '@/ui/dialogs/ToastComponent';
import { type CartLine, isService } from './CartLineComponent';
import { CustomLine } from './CustomLine';
import HeaderButtons from './HeaderButtons';
import SaleCart, { type CartActions } from './SaleCart';
import { SaleCatalog } from './SaleCatalog';
import { SaleCustomer } from './SaleCustomer';
import { SaleDelivery } from './SaleDelivery';
import { SaleDiscounts } from './SaleDiscounts';
import { numberOf, SaleEnding } from './SaleEnding';
import {
  CommissionEntry,
  CustomerEntry,
  DeliveryEntry,
  DiscountEntries,
  NoteEntry,
  TaxEntry,
  TypeEntry,
} from './SaleEntries';
import { SaleOptions } from './SaleOptions';
import type { SaleScreen } from './SaleScreen';
import SaleVehicles from './SaleVehicles';
import { canOpenDrawer } from './saleCompletion';
import { applyCart, countLines, editAddedLine, hasSaleAtStake, opensEditor } from './saleLines';
import { TotalsCycle, type TotalsState } from './TotalsCycle';
import { findTeam, hasWalkIns, markServed } from './walkIns';
import { describeCashSale, prepareForCutOff, whyItWaits } from './withoutNetwork';

const texts = textsOf(order, sale);

interface SaleParams {
  /** A saved order to change; else the order in progress is sold. */
  orderId?: number;
}

interface State {
  /** None while a saved one is fetched. */
  order: Order | null;
  calculationsLoading: boolean;
  /** Why nobody knows what the order costs as it is now. */
  problem: string | null;
  /** The cloud is out of reach: sales are paid in cash, and reach it later. */
  isCutOff: boolean;
  /** The catalog stands beside the cart. */
  extended: boolean;
  showOpenDrawer: boolean;
}

const TOAST_MS = 2000;

/** The till: what is being sold, and the catalog it comes from. Whatever else belongs to a sale has a class of its own. */
class OrderSaleView extends ScreenComponent<ScreenProps<SaleParams>, State> implements SaleScreen, CartActions {
  override state = this.begin();
  private customer = new SaleCustomer(this);
  private delivery = new SaleDelivery(this);
  private discounts = new SaleDiscounts(this);
  private ending = new SaleEnding(this);
  private totals = new TotalsCycle({
    onLoading: () => this.state.calculationsLoading || this.setState({ calculationsLoading: true }),
    onSettled: (order, state) => this.showTotals(order, state),
    onOtherPrices: () => this.picker.current?.loadData(),
  });
  private picker = React.createRef<InstanceType<typeof SearchItemSelectorComponent>>();
  private editor = React.createRef<InstanceType<typeof OrderItemEditSelectorComponent>>();
  private booking = React.createRef<InstanceType<typeof OrderProfessionalAssignationSelectorComponent>>();
  private choices = React.createRef<InstanceType<typeof ActionSheet>>();
  private customLine = React.createRef<CustomLine>();
  private options = React.createRef<SaleOptions>();
  private cash = React.createRef<InstanceType<typeof CashWithoutNetwork>>();
  private cancellation = React.createRef<InstanceType<typeof CancellationReasonComponent>>();
  private toast = React.createRef<ToastComponent>();
  private stops: (() => void)[] = [];
  /** What the catalog handed over last cannot be sold. */
  private isRefused = false;

  // From start to end --------------------------------------------------------------------------------------------------

  private begin(): State {
    const manager = OrderManager.getInstance();
    const application = ApplicationManager.getInstance();
    const { orderId } = this.props.route.params ?? {};
    // Whoever opens the screen without an order, or with one that is done, wants to sell.
    if (!orderId && (!manager.isOpen || manager.isSaved))
      manager.initializeForSale(application.getUser(), application.getBusiness());
    return {
      order: orderId && !hasSaleAtStake(manager) ? null : manager.getOrder(),
      calculationsLoading: false,
      problem: null,
      isCutOff: isCutOff(),
      extended: application.isTabletHorizontal(),
      showOpenDrawer: false,
    };
  }

  override componentDidMount() {
    const { navigation, route } = this.props;
    // The way out asks before anything is lost.
    navigation.setOptions({ gestureEnabled: false });
    this.listen(EventType.ORDER_TOTAL, this.loadCalculations);
    this.listen(EventType.ORDER_CUSTOMER, this.customer.handleOnCustomerChange);
    this.listen(EventType.CUSTOMER_CHANGED, this.customer.handleOnCustomerEdited);
    // On a new device a sale may begin before there are any.
    this.listen(EventType.CUSTOMERS_RECEIVED, this.handleOnCustomersReceived);
    this.listen(EventType.ADDRESS_CHANGED, this.delivery.handleOnAddressChanged);
    this.listenInFront(EventType.CODE_VERIFIER_CHANGED, this.customer.handleOnCodeVerifierChanged);
    this.listenInFront(EventType.SCANNER_RECEIVE_CHANGED, this.handleOnScannerReceive);
    const resized = Dimensions.addEventListener('change', this.handleOnResize);
    this.stops = [
      navigation.addListener('focus', this.handleNavigationFocus),
      navigation.addListener('beforeRemove', this.handleOnWayBack as never),
      () => resized.remove(),
      followMenuOfNow(OrderManager.getInstance(), this.showOrder),
    ];
    this.loadPrinterDrawerCapability();
    prepareForCutOff();
    findWays();
    if (this.state.order) this.handleOnOrderOpened();
    if (route.params?.orderId) this.openSaved(route.params.orderId);
  }

  /** From a sale people reach saved orders, and opening one leads back to this very screen. */
  override componentDidUpdate({ route }: ScreenProps<SaleParams>) {
    const orderId = this.props.route.params?.orderId;
    if (orderId && orderId !== route.params?.orderId) this.openSaved(orderId);
  }

  override componentWillUnmount() {
    this.totals.release();
    for (const stop of this.stops) stop();
    super.componentWillUnmount();
  }

  /** It takes the place of the sale in progress, so nobody loses that unasked. */
  private openSaved(orderId: number) {
    this.flush();
    const manager = OrderManager.getInstance();
    if (!hasSaleAtStake(manager)) return this.loadOrder(orderId);
    this.props.navigation.setParams({ orderId: undefined });
    if (manager.id === orderId) return;
    this.ask({
      title: texts.sale_discard_for_saved,
      buttonPositiveTitle: texts.sale_discard_short,
      buttonNegativeTitle: texts.sale_keep,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonPositiveOnPress: () => this.loadOrder(orderId),
    });
  }

  /** Takes a saved order as the server has it now. Until it is here, what is shown stays. */
  loadOrder = (orderId: number) =>
    this.load(
      'OrderSaleView/loadOrder',
      () => reopenOrder(orderId),
      order => {
        if (!order)
          return this.ask({ title: texts.sale_not_editable, buttonPositiveOnPress: this.handleOnNothingOpened });
        const manager = OrderManager.getInstance();
        manager.setOrderForUpdate(order);
        this.setState({ order: manager.getOrder(), problem: null }, this.handleOnOrderOpened);
      },
    );

  private handleOnNothingOpened = () => {
    if (!this.state.order) this.props.navigation.goBack();
  };

  private handleOnOrderOpened = () => {
    this.later(0, () => this.editor.current?.ensureModifierGroupsLoaded());
    this.showOrder();
    this.customer.begin();
    // A phone shows one thing at a time, and a new sale begins in the catalog.
    if (!this.state.extended && !countLines(this.state.order)) this.later(0, this.handleOnPressAddProduct);
  };

  private handleOnCustomersReceived = () => {
    if (this.state.order && !this.ending.hasEnded) this.customer.begin();
  };

  /** Another screen may have changed the order meanwhile. */
  handleNavigationFocus = () => {
    if (this.state.order && !this.ending.hasEnded) this.customer.refresh(this.state.order);
  };

  /** What was tapped last belongs to the order, whichever layout comes next. */
  handleOnResize = () => {
    const extended = ApplicationManager.getInstance().isTabletHorizontal();
    this.flush();
    if (extended !== this.state.extended) this.setState({ extended }, this.showOrder);
  };

  // The cart -----------------------------------------------------------------------------------------------------------

  /** The one way in which a change is seen: here, in the catalog, and in the totals where it counts there. */
  private showOrder = () => {
    const order = OrderManager.getInstance().getOrder();
    if (!order || !this.state.order) return;
    this.picker.current?.updateProducts({ order });
    this.setState({ order });
    this.totals.follow();
  };

  change = (run: (order: OrderManager) => void) => {
    this.flush();
    run(OrderManager.getInstance());
    this.showOrder();
  };

  /** What was tapped last may still be on its way here. */
  flush = () => {
    this.isRefused = false;
    this.picker.current?.flush();
    return !this.isRefused;
  };

  handleOnSearchCompleted = (lines: readonly OrderProduct[]): boolean => {
    const refusal = applyCart(lines);
    this.isRefused = !!refusal;
    if (refusal) this.ask({ title: refusal });
    this.showOrder();
    return !refusal;
  };

  /** False: the line is here already, and its editor open. */
  handleOnItemAdded = (line: OrderProduct, lines: OrderProduct[]): boolean => {
    line.orderReference ??= newUuid();
    if (!opensEditor(line.item, this.editor.current)) return true;
    if (this.handleOnSearchCompleted(lines)) editAddedLine(line, this.editor.current);
    // The catalog counts the unit as sold, whatever became of it here.
    this.later(0, this.showOrder);
    return false;
  };

  handleOnPressLine = (line: CartLine) => {
    this.flush();
    if (isService(line)) this.editor.current?.present(null, line);
    else if (line.isCustomLineItem()) this.customLine.current?.present(line);
    else this.editor.current?.present(line, null);
  };

  handleOnRemoveLine = (line: CartLine) =>
    this.change(manager =>
      isService(line) ? manager.deleteService(line.reference) : manager.deleteProduct(line.orderReference),
    );

  handleOnPressBook = (service: Service) => {
    this.flush();
    this.booking.current?.present({ service, order: null });
  };

  /** Whoever books for somebody sells to her, too, unless the sale has a customer of its own. */
  private handleOnBooked = () => {
    const { requestCustomer, currentService } = OrderManager.getInstance();
    const customer = currentService?.customer;
    if (customer && (!requestCustomer || requestCustomer.default)) this.customer.handleOnCustomerChange({ customer });
    else this.showOrder();
  };

  handleOnPressAddProduct = () => {
    const order = OrderManager.getInstance().getOrder();
    this.picker.current?.present({ order, showCategories: true });
  };

  handleOnPressClearCart = () =>
    this.ask({
      title: texts.order_clear_cart_confirm,
      buttonPositiveTitle: texts.order_clear_cart,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonPositiveOnPress: () => this.change(() => applyCart([])),
    });

  handleOnScannerReceive = (payload: EventPayload<'SCANNER_RECEIVE_CHANGED'>) => {
    log('ordersale_handleonscannerreceive');
    if (payload?.code) this.picker.current?.loadItemFromBarcode(payload.code);
  };

  handleOnUnknownCode = (code: string) => this.say(fillText(texts.sale_code_unknown, { code }), 'negative');

  // Totals -------------------------------------------------------------------------------------------------------------

  loadCalculations = () => this.totals.load();

  private showTotals(order: Order, state: TotalsState) {
    const { loading, failure, isCutOff } = state;
    if (failure) error('OrderSaleView/loadCalculations', failure);
    if (failure) this.customer.handleOnTotalsFailed(failure);
    if (!this.state.order) return;
    if (this.state.isCutOff && !isCutOff) this.customer.handleOnNetworkBack();
    const problem = failure ? (isCutOff ? whyItWaits(order) : connectionErrorTitle(failure)) : null;
    this.setState({ order, calculationsLoading: loading, problem, isCutOff });
  }

  // What else goes with it ---------------------------------------------------------------------------------------------

  handleOnCommission = (userId: number | null) => this.change(manager => manager.setCommissionUserId(userId));
  handleOnPressClearCommission = () => this.handleOnCommission(null);
  handleOnTaxes = (override: TaxConfigurationOverride | null) =>
    this.change(manager => manager.setTaxConfigurationOverride(override));
  handleOnPressTaxes = () => this.options.current?.chooseTaxes();
  handleOnPressType = () => this.options.current?.chooseType();
  handleOnNote = (note: string | null) => this.change(manager => manager.setNotes(note));
  handleOnPressNote = () => this.options.current?.writeNote();
  handleOnPressLineDiscount = ({ orderReference }: OrderProduct) =>
    this.options.current?.chooseDiscount(orderReference);

  private loadPrinterDrawerCapability() {
    const isCurrent = this.turn('drawer');
    canOpenDrawer().then(
      showOpenDrawer => isCurrent() && this.setState({ showOpenDrawer }),
      failure => error('OrderSaleView/loadPrinterDrawerCapability', failure),
    );
  }
  handleOnOpenDrawer = () => this.act('OrderSaleView/handleOnOpenDrawer', PrinterManager.getInstance().openDrawer);

  // How it ends --------------------------------------------------------------------------------------------------------

  handleOnPressComplete = (status: OrderStatus, pay: boolean) => {
    const { problem, isCutOff } = this.state;
    if (pay && problem) {
      // Nobody pays what nobody can say.
      this.say(problem);
      return this.loadCalculations();
    }
    const finish = () => {
      const complete = () => this.ending.complete(status, pay);
      if (pay && this.flush()) this.askWhoServed(complete);
      else complete();
    };
    if (!isCutOff || problem) return finish();
    // One request may have been lost, and the customer has a card in her hand.
    this.act('OrderSaleView/isBack', this.totals.isBack, isBack =>
      isBack ? finish() : this.ending.completeWithoutNetwork(pay),
    );
  };

  /** Goes on once it is known who has done what nobody had booked. */
  private askWhoServed(goOn: () => void) {
    if (!hasWalkIns()) return goOn();
    const serve = (professional: User) => {
      this.change(() => markServed(professional));
      goOn();
    };
    this.act('OrderSaleView/findTeam', findTeam, team => {
      if (team.length === 1) return serve(team[0]);
      const actions = team.map(one => ({
        title: one.getFullName(),
        icon: 'account-outline',
        onPress: () => serve(one),
      }));
      this.choices.current?.present({ title: texts.sale_who_served, actions });
    });
  }
  handleOnPressBack = () => this.ending.back();
  handleOnPressDeleteOrder = () => this.ending.remove();

  /** The device's own way back asks as the one on the screen does. */
  private handleOnWayBack = (event: { data: { action: { type: string } }; preventDefault(): void }) => {
    if (this.ending.hasEnded || !['GO_BACK', 'POP'].includes(event.data.action.type)) return;
    event.preventDefault();
    this.handleOnPressBack();
  };

  // What its parts ask of the screen -----------------------------------------------------------------------------------

  ask = (options: DialogOptions) => this.dialogComponent.current?.present(options);
  takeCash = () => this.askWhoServed(() => this.cash.current?.present(describeCashSale()));
  loseNetwork = (failure: unknown) => this.totals.cutOff(failure);
  askReason = (question: CancellationQuestion) => this.cancellation.current?.present(question);
  say = (text: string, kind?: ToastKind) => this.toast.current?.present(text, kind);
  override act<T>(tag: string, run: () => Promise<T>, done?: (answer: T) => void) {
    return super.act(tag, run, done);
  }
  protected override presentFailure(failure: unknown) {
    if (hasNoAnswer(failure)) this.loseNetwork(failure);
    const explained = this.ending.explain(failure);
    if (explained) this.ask(explained);
    else super.presentFailure(failure);
  }

  // What is seen -------------------------------------------------------------------------------------------------------

  private renderHeaderButtons = () => (
    <HeaderButtons
      onPressDiscount={() => this.options.current?.chooseDiscount()}
      onPressMenu={() => this.options.current?.present()}
    />
  );

  private renderCart(order: Order) {
    const { extended, calculationsLoading, problem, isCutOff } = this.state;
    return (
      <SaleCart
        order={order}
        calculationsLoading={calculationsLoading}
        problem={problem}
        isCutOff={isCutOff}
        extended={extended}
        header={
          <>
            <CustomerEntry order={order} extended={extended} customer={this.customer} />
            <SaleVehicles order={order} screen={this} customer={this.customer} />
            <TypeEntry order={order} onPress={this.handleOnPressType} />
            <DeliveryEntry order={order} onPress={this.delivery.handleOnPressDeliveryAddress} />
            <CommissionEntry order={order} onRemove={this.handleOnPressClearCommission} />
          </>
        }
        footer={
          <>
            <DiscountEntries order={order} discounts={this.discounts} />
            <TaxEntry order={order} onPress={this.handleOnPressTaxes} onRemove={() => this.handleOnTaxes(null)} />
            <NoteEntry order={order} onPress={this.handleOnPressNote} />
          </>
        }
        actions={this}
      />
    );
  }

  private renderSale(order: Order) {
    const { extended, showOpenDrawer } = this.state;
    const { navigation } = this.props;
    return (
      <View style={[this.theme.flex_1, extended && this.theme.row]}>
        <SaleCatalog
          pickerRef={this.picker}
          order={order}
          extended={extended}
          navigation={navigation}
          onCompleted={this.handleOnSearchCompleted}
          onItemAdded={this.handleOnItemAdded}
          onUnknownCode={this.handleOnUnknownCode}
        />
        {this.renderCart(order)}
        <OrderItemEditSelectorComponent
          ref={this.editor}
          onComplete={this.showOrder}
          relatedDiscounts={order.relatedDiscounts}
          onPressDiscount={this.handleOnPressLineDiscount}
          onRemoveDiscount={this.discounts.handleRemoveDiscount}
          allowPriceChange
          modifierColumnLayout={ApplicationManager.getInstance().getModifierColumnLayout() ?? undefined}
          testIDPrefix="order-sale-edit"
          navigation={navigation}
        />
        <OrderProfessionalAssignationSelectorComponent
          ref={this.booking}
          onComplete={this.handleOnBooked}
          testIDPrefix="order-sale-booking"
        />
        <SaleOptions
          ref={this.options}
          onDiscount={this.discounts.handleOnAddDiscountComplete}
          onCoupon={this.discounts.handleOnAddCouponComplete}
          onTaxes={this.handleOnTaxes}
          onCustomLine={() => this.customLine.current?.present()}
          onMembership={this.customer.handleOnPressSellMembership}
          onNote={this.handleOnNote}
          onCommission={this.handleOnCommission}
          onRevenueCenter={id => this.change(manager => manager.setRevenueCenterId(id))}
          onType={type => this.change(manager => manager.setOrderType(type))}
          onClearCart={this.handleOnPressClearCart}
          onDelete={this.handleOnPressDeleteOrder}
          onOpenDrawer={showOpenDrawer ? this.handleOnOpenDrawer : undefined}
        />
        <CustomLine ref={this.customLine} screen={this} />
        <CancellationReasonComponent ref={this.cancellation} />
        <CashWithoutNetwork ref={this.cash} onKept={this.ending.handleOnKept} onSold={this.ending.handleOnSold} />
        <CustomerQuickAddComponent ref={this.customer.quickAdd} />
        {order.type === OrderType.DELIVERY && (
          <>
            <AddressListSelectorComponent ref={this.delivery.picker} />
            <AddressSheet ref={this.delivery.form} />
          </>
        )}
        <ActionSheet ref={this.choices} testID="order-sale-served" />
        <ActionSheet ref={this.customer.matches} testID="order-sale-matches" />
        <ToastComponent ref={this.toast} timeout={TOAST_MS} />
      </View>
    );
  }

  override render() {
    const { order } = this.state;
    const title = order?.id ? fillText(texts.sale_title_saved, { number: numberOf(order) }) : texts.sale_title;
    return this.frame(
      {
        title: order ? title : '',
        back: true,
        onPressClose: this.handleOnPressBack,
        backTestID: 'order-sale-back',
        rightButton: order ? this.renderHeaderButtons : undefined,
      },
      order && this.renderSale(order),
    );
  }
}

export default withAppearance(OrderSaleView);
