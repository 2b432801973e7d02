import React from 'react';
import { Dimensions, View } from 'react-native';
import OrderProfessionalAssignationSelectorComponent from '@/features/appointments/OrderProfessionalAssignationSelectorComponent';
import CashWithoutNetwork from '@/features/checkout/CashWithoutNetwork/CashWithoutNetwork';
import { findWays } from '@/features/checkout/charge/offeredWays';
import { followMenuOfNow, turnToMenuOfNow } from '@/features/draft/customerMenu';
import { isCutOff } from '@/features/draft/cutOff';
import { isRenewal } from '@/features/draft/membership';
import { OrderManager } from '@/features/draft/OrderManager';
import { log } from '@/features/draft/orderLog';
import { reopenOrder } from '@/features/draft/saveOrder';
import CancellationReasonComponent, { type CancellationQuestion } from '@/features/orders/CancellationReasonComponent';
import OrderItemEditSelectorComponent from '@/features/picker/OrderItemEditSelectorComponent/OrderItemEditSelectorComponent';
import type SearchItemSelectorComponent from '@/features/picker/SearchItemSelectorComponent/SearchItemSelectorComponent';
import { isRefused } from '@/foundation/attempts';
import { EventManager, type EventPayload, EventType } from '@/foundation/EventManager';
import { formatAmount } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle, hasNoAnswer } from '@/foundation/logs/errorTitles';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { order } from '@/foundation/texts/orders/order';
import { sale } from '@/foundation/texts/sales/sale';
import { newUuid } from '@/foundation/uuid';
import type { User } from '@/models/accounts/User';
import type { Item } from '@/models/catalog/Item';
import type { Order, OrderStatus } from '@/models/orders/Order';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import type { Service } from '@/models/orders/Service';
import type { Discount } from '@/models/prices/Discount';
import { CodeVerifierMode } from '@/shell/navigation/CodeVerifierMode';
import { type WayBack, watchWayBack } from '@/shell/navigation/watchWayBack';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import type { DialogOptions } from '@/ui/dialogs/DialogComponent';
import type { ToastKind } from '@/ui/dialogs/ToastCard';
import ToastComponent from '@/ui/dialogs/ToastComponent';
import { isPinFocus } from '@/ui/headers/HeaderAvatar';
import { beginAnother, takeAdded } from '../addedLines';
import { CustomLine } from '../parts/CustomLine';
import { DeliveryAddress } from '../parts/DeliveryAddress';
import { Discounts } from '../parts/Discounts';
import type { SalePart } from '../parts/SalePart';
import { saleParts } from '../parts/saleParts';
import type { SaleScreen } from '../SaleScreen';
import { applyCart, countLines, editAddedLine, hasSaleAtStake, opensEditor } from '../saleLines';
import { sellAgain } from '../sellAgain';
import OrderPosSelectorComponent from '../sheets/OrderPosSelectorComponent';
import { findSoldOut } from '../soldOut';
import { TotalsCycle, type TotalsState } from '../TotalsCycle';
import { takeScannedCode } from '../takeScannedCode';
import { findTeam, hasWalkIns, markServed } from '../walkIns';
import { type CartLine, isService } from './CartLineComponent';
import HeaderButtons from './HeaderButtons';
import SaleCart, { type CartActions } from './SaleCart';
import { SaleCatalog } from './SaleCatalog';
import { numberOf, SaleEnding } from './SaleEnding';
import { discardOrder } from './saleCompletion';
import { describeCashSale, prepareForCutOff, whyItWaits } from './withoutNetwork';

export { fetchForSale } from './fetchForSale';

const texts = textsOf(order, sale);

interface SaleParams {
  /** A saved order to change; else the order in progress is sold. */
  orderId?: number;
  /** Where the guests sit who order, such as "Table 4". */
  place?: string;
  /** A paid sale that the cloud has refused, to be entered anew. */
  checkoutId?: string;
}

interface State {
  /** None while a saved one is fetched. */
  order: Order | null;
  totals: TotalsState;
  /** The catalog stands beside the cart. */
  extended: boolean;
}

const TOAST_MS = 2000;

/** The till: what is being sold, and the catalog it comes from. What else belongs to a sale are its `parts`. */
class OrderSaleView extends ScreenComponent<ScreenProps<SaleParams>, State> implements SaleScreen, CartActions {
  override state = this.begin();
  private ending = new SaleEnding(this);
  private totals = new TotalsCycle({
    onLoading: () => this.setState(({ totals }) => (totals.loading ? null : { totals: { ...totals, loading: true } })),
    onSettled: (order, totals) => this.showTotals(order, totals),
    onOtherPrices: lines => this.tellPrices(lines),
  });
  private picker = React.createRef<InstanceType<typeof SearchItemSelectorComponent>>();
  private editor = React.createRef<InstanceType<typeof OrderItemEditSelectorComponent>>();
  private booking = React.createRef<InstanceType<typeof OrderProfessionalAssignationSelectorComponent>>();
  private choices = React.createRef<InstanceType<typeof ActionSheet>>();
  private menu = React.createRef<InstanceType<typeof OrderPosSelectorComponent>>();
  private parts = saleParts.map((Part, place) => ({ place, Part, ref: React.createRef<SalePart>() }));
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
    const { orderId, checkoutId } = this.props.route.params ?? {};
    // Whoever opens the screen without an order, or with one that is done, wants to sell.
    if (!orderId && !manager.hasSale()) manager.initializeForSale(application.getUser(), application.getBusiness());
    return {
      order: (orderId || checkoutId) && !hasSaleAtStake(manager) ? null : manager.getOrder(),
      totals: { loading: false, failure: null, isCutOff: isCutOff() },
      extended: application.isTabletHorizontal(),
    };
  }

  override componentDidMount() {
    const { navigation } = this.props;
    // The way out asks before anything is lost.
    navigation.setOptions({ gestureEnabled: false });
    this.listenInFront(EventType.ORDER_TOTAL, this.loadCalculations);
    this.listenInFront(EventType.SCANNER_RECEIVE_CHANGED, this.handleOnScannerReceive);
    this.listenInFront(EventType.CATEGORY_CHANGED, this.handleOnCatalogChanged);
    // Whoever works here next begins with a sale of her own.
    this.listen(EventType.USER_LOGOUT, () => discardOrder('OrderSaleView.handleOnLogout'));
    const resized = Dimensions.addEventListener('change', this.handleOnResize);
    this.stops = [
      watchWayBack(navigation, this.handleOnWayBack),
      () => resized.remove(),
      followMenuOfNow(OrderManager.getInstance(), this.showOrder),
    ];
    prepareForCutOff();
    findWays();
    if (this.state.order) this.handleOnOrderOpened();
    this.openOther();
  }

  /** From a sale people reach saved orders, and opening one leads back to this very screen. */
  override componentDidUpdate({ route }: ScreenProps<SaleParams>) {
    if (this.props.route.params !== route.params) this.openOther(route.params);
  }

  private openOther(before: SaleParams = {}) {
    const { orderId, checkoutId } = this.props.route.params ?? {};
    if (orderId && orderId !== before.orderId) this.openSaved(orderId);
    if (checkoutId && checkoutId !== before.checkoutId) this.openRefused(checkoutId);
  }

  override componentWillUnmount() {
    this.totals.release();
    for (const stop of this.stops) stop();
    super.componentWillUnmount();
  }

  private openSaved = (orderId: number) =>
    this.takePlace(texts.sale_discard_for_saved, () => this.loadOrder(orderId), orderId);

  private openRefused(checkoutId: string) {
    this.props.navigation.setParams({ checkoutId: undefined });
    this.takePlace(texts.sale_discard_for_refused, () => this.loadRefused(checkoutId));
  }

  /** It takes the place of the sale in progress, so nobody loses that unasked. */
  private takePlace(question: string, open: () => void, orderId?: number) {
    this.flush();
    const manager = OrderManager.getInstance();
    if (!hasSaleAtStake(manager)) return open();
    this.props.navigation.setParams({ orderId: undefined });
    if (orderId && manager.id === orderId) return;
    this.ask({
      title: question,
      buttonPositiveTitle: texts.sale_discard_short,
      buttonNegativeTitle: texts.sale_keep,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonPositiveOnPress: open,
    });
  }

  private loadRefused = (checkoutId: string) =>
    this.load(
      'OrderSaleView/loadRefused',
      () => sellAgain(checkoutId),
      () => this.setState({ order: OrderManager.getInstance().getOrder() }, this.handleOnOrderOpened),
    );

  /** Takes a saved order as the server has it now. Until it is here, what is shown stays. */
  loadOrder = (orderId: number, addAgain?: ReturnType<typeof takeAdded>) =>
    this.load(
      'OrderSaleView/loadOrder',
      () =>
        reopenOrder(orderId).catch(failure => {
          if (addAgain && isRefused(failure)) return null;
          throw failure;
        }),
      order => {
        const manager = OrderManager.getInstance();
        if (!order && addAgain) return this.goOnAnew(addAgain);
        if (!order)
          return this.ask({ title: texts.sale_not_editable, buttonPositiveOnPress: this.handleOnNothingOpened });
        const { catalogMenuId } = manager;
        manager.setOrderForUpdate(order);
        if (addAgain) manager.setCatalogMenuId(catalogMenuId);
        else turnToMenuOfNow(manager);
        this.ending.handleOnOpened();
        addAgain?.(manager);
        this.setState(
          ({ totals }) => ({ order: manager.getOrder(), totals: { ...totals, failure: null } }),
          this.handleOnOrderOpened,
        );
      },
    );

  /** Somebody else has changed it: what was added here joins that. */
  loadAgain = (orderId: number) => this.loadOrder(orderId, takeAdded(OrderManager.getInstance()));

  /** The order was paid or called off meanwhile: what was added becomes another one for the same people. */
  private goOnAnew(addAgain: NonNullable<ReturnType<typeof takeAdded>>) {
    const manager = OrderManager.getInstance();
    beginAnother(manager);
    addAgain(manager);
    this.setState({ order: manager.getOrder() }, this.handleOnOrderOpened);
    this.ask({ title: texts.sale_closed_meanwhile });
  }

  private handleOnNothingOpened = () => {
    if (!this.state.order) this.props.navigation.goBack();
  };

  /** Whoever serves a table goes on there. */
  protected override offerRetry(tag: string, failure: unknown, again: () => unknown) {
    if (this.state.order || !hasNoAnswer(failure)) return super.offerRetry(tag, failure, again);
    this.ask({ title: texts.sale_offline_not_opened, buttonPositiveOnPress: this.handleOnNothingOpened });
  }

  private handleOnOrderOpened = () => {
    this.later(0, () => this.editor.current?.ensureModifierGroupsLoaded());
    this.showOrder();
  };

  /** What was tapped last belongs to the order, whichever layout comes next. */
  handleOnResize = () => {
    const extended = ApplicationManager.getInstance().isTabletHorizontal();
    this.flush();
    if (extended !== this.state.extended) this.setState({ extended }, this.showOrder);
  };

  /** Lines whose end was told already: whoever keeps one is not asked again with each dish that runs out after it. */
  private toldGone = new Set<string | null>();

  /** A colleague has said that something is sold out, which stands in the cart already. */
  private handleOnCatalogChanged = async () => {
    if (!this.isOurs) return;
    this.flush();
    const found = await findSoldOut(OrderManager.getInstance().products);
    const gone = found.filter(({ orderReference }) => !this.toldGone.has(orderReference));
    if (!gone.length || !this.isOurs) return;
    for (const { orderReference } of gone) this.toldGone.add(orderReference);
    this.ask({
      title: fillText(texts.sale_sold_out, { names: gone.map(({ name }) => name).join(', ') }),
      buttonPositiveTitle: texts.sale_sold_out_remove,
      buttonNegativeTitle: texts.sale_sold_out_keep,
      buttonPositiveOnPress: () =>
        this.change(order => {
          for (const { orderReference } of gone) order.deleteProduct(orderReference);
        }),
    });
  };

  // The cart -----------------------------------------------------------------------------------------------------------

  /** The one way in which a change is seen: here, in the catalog, and in the totals where it counts there. */
  private showOrder = () => {
    const order = OrderManager.getInstance().getOrder();
    if (!order || !this.state.order || !this.isOurs) return;
    this.picker.current?.updateProducts({ order });
    this.setState({ order });
    this.totals.follow();
  };

  /** False while the customer's next visit is booked, on another screen: the sale waits. */
  private get isOurs() {
    return OrderManager.getInstance().hasSale();
  }

  change = (run: (order: OrderManager) => void) => {
    if (!this.isOurs) return;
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
    else if (line.isCustomLineItem()) this.part(CustomLine)?.edit(line);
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
    if (customer && (!requestCustomer || requestCustomer.default)) this.change(order => order.sellTo(customer));
    else this.showOrder();
  };

  handleOnPressAddProduct = () => {
    const order = OrderManager.getInstance().getOrder();
    this.picker.current?.present({ order, showCategories: true });
  };

  /** A phone shows one thing at a time. */
  openCatalog = () => {
    if (!this.state.extended && !countLines(this.state.order)) this.handleOnPressAddProduct();
  };

  handleOnScannerReceive = (payload: EventPayload<'SCANNER_RECEIVE_CHANGED'>) => {
    log('ordersale_handleonscannerreceive');
    if (payload?.code) this.picker.current?.loadItemFromBarcode(payload.code);
  };

  handleOnUnknownCode = (code: string) =>
    takeScannedCode(code, {
      catalog: this.picker.current,
      navigation: this.props.navigation,
      change: this.change,
      recognize: shown =>
        EventManager.getInstance().dispatchEvent(EventType.CODE_VERIFIER_CHANGED, {
          mode: CodeVerifierMode.CUSTOMER_SALE_VERIFIER,
          ...shown,
        }),
      say: this.say,
      refuse: text => this.say(text, 'negative'),
    });

  handleOnScannedUnseen = ({ name, currency, price }: Item) =>
    this.say(`${name} · ${formatAmount(currency, price)}`, 'positive');

  // Totals -------------------------------------------------------------------------------------------------------------

  loadCalculations = () => this.totals.load();

  /** The customer may have been told the old ones. What a member owes is no news: only its taxes have come off the line. */
  private tellPrices(lines: OrderProduct[]) {
    this.picker.current?.loadData();
    const sold = lines.filter(line => !isRenewal(line));
    const news = sold.map(({ name, price, currency }) =>
      fillText(texts.sale_price_changed, { name: name ?? '', price: formatAmount(currency, price ?? 0) }),
    );
    if (news.length) this.say(news.join('\n'));
  }

  private showTotals(order: Order, totals: TotalsState) {
    if (totals.failure) error('OrderSaleView/loadCalculations', totals.failure);
    if (this.state.order) this.setState({ order, totals });
  }

  /** Why nobody knows what the order costs as it is now. */
  private get problem() {
    const { order, totals } = this.state;
    if (!order || !totals.failure) return null;
    return totals.isCutOff ? whyItWaits(order) : connectionErrorTitle(totals.failure);
  }

  // What else goes with it ---------------------------------------------------------------------------------------------

  private part<Part extends SalePart<any>>(type: abstract new (...given: any[]) => Part) {
    return this.parts.map(({ ref }) => ref.current).find(part => part instanceof type) as Part | undefined;
  }

  private getActions = () => [
    ...this.parts.flatMap(({ ref }) => ref.current?.actions() ?? []),
    ...this.ending.actions(),
  ];

  private handleOnPressDiscount = () => this.part(Discounts)?.choose();
  private handleOnPressMenu = () => this.menu.current?.present(this.getActions);
  private handleOnPressLineDiscount = (line: OrderProduct) => this.part(Discounts)?.choose(line);
  private handleOnRemoveDiscount = (discount: Discount) => this.part(Discounts)?.handleRemoveDiscount(discount);

  // How it ends --------------------------------------------------------------------------------------------------------

  handleOnPressComplete = (status: OrderStatus, pay: boolean) => {
    const { problem } = this;
    if (pay && problem) {
      // Nobody pays what nobody can say.
      this.say(problem);
      return this.loadCalculations();
    }
    this.part(DeliveryAddress)?.ask(() => this.complete(status, pay));
  };

  private complete(status: OrderStatus, pay: boolean) {
    const finish = () => {
      const complete = () => this.ending.complete(status, pay);
      if (pay && this.flush()) this.askWhoServed(complete);
      else complete();
    };
    if (!this.state.totals.isCutOff || this.problem) return finish();
    // One request may have been lost, and the customer has a card in her hand.
    this.act('OrderSaleView/isBack', this.totals.isBack, isBack =>
      isBack ? finish() : this.ending.completeWithoutNetwork(pay),
    );
  }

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
  /** Of an order that has not come nothing can be lost. */
  handleOnPressBack = () => (this.state.order ? this.ending.back() : this.props.navigation.goBack());

  /** The device's own way back asks as the one on the screen does. */
  private handleOnWayBack = (event: WayBack) => {
    if (this.ending.hasEnded || !this.state.order) return;
    event.preventDefault();
    this.handleOnPressBack();
  };

  // What its parts ask of the screen -----------------------------------------------------------------------------------

  ask = (options: DialogOptions) => this.dialogComponent.current?.present(options);
  takeCash = () => this.askWhoServed(() => this.cash.current?.present(describeCashSale()));
  loseNetwork = (failure: unknown) => this.totals.cutOff(failure);
  getSettledTotals = () => this.totals.getSettledTotals();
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
    <HeaderButtons onPressDiscount={this.handleOnPressDiscount} onPressMenu={this.handleOnPressMenu} />
  );

  private renderParts(order: Order, isAboveLines: boolean) {
    const { totals } = this.state;
    const shown = this.parts.filter(({ Part }) => Part.isAboveLines === isAboveLines);
    return shown.map(({ place, Part, ref }) => (
      <Part key={place} ref={ref} order={order} totals={totals} till={this} />
    ));
  }

  private renderSale(order: Order) {
    const { extended, totals } = this.state;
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
          onScannedUnseen={this.handleOnScannedUnseen}
        />
        <SaleCart
          order={order}
          calculationsLoading={totals.loading}
          problem={this.problem}
          isCutOff={totals.isCutOff}
          extended={extended}
          header={this.renderParts(order, true)}
          footer={this.renderParts(order, false)}
          actions={this}
        />
        <OrderItemEditSelectorComponent
          ref={this.editor}
          onComplete={this.showOrder}
          relatedDiscounts={order.relatedDiscounts}
          onPressDiscount={this.handleOnPressLineDiscount}
          onRemoveDiscount={this.handleOnRemoveDiscount}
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
        <OrderPosSelectorComponent ref={this.menu} />
        <CancellationReasonComponent ref={this.cancellation} />
        <CashWithoutNetwork ref={this.cash} onKept={this.ending.handleOnKept} onSold={this.ending.handleOnSold} />
        <ActionSheet ref={this.choices} testID="order-sale-served" />
        <ToastComponent ref={this.toast} timeout={TOAST_MS} />
      </View>
    );
  }

  override render() {
    const { order } = this.state;
    const { place } = this.props.route.params ?? {};
    const name = order?.id ? fillText(texts.sale_title_saved, { number: numberOf(order) }) : texts.sale_title;
    const title = order?.restaurantTableSessionId && place ? `${place} · ${name}` : name;
    return this.frame(
      {
        title: order ? title : '',
        back: true,
        onPressClose: this.handleOnPressBack,
        backTestID: 'order-sale-back',
        // Whoever comes to a till finds it ready for the next sale.
        showAvatar: isPinFocus() && !!order && !order.id && !countLines(order),
        testIDPrefix: 'order-sale',
        rightButton: order ? this.renderHeaderButtons : undefined,
      },
      order && this.renderSale(order),
    );
  }
}

export default withAppearance(OrderSaleView);
