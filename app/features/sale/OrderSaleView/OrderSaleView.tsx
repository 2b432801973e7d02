import React from 'react';
import { Dimensions, View } from 'react-native';
import CancellationReasonComponent, { type CancellationQuestion } from '@/features/orders/CancellationReasonComponent';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { type EventPayload, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { ServerError } from '@/foundation/logs/ServerError';
import { hasPermission } from '@/foundation/permissions';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { order } from '@/foundation/texts/order';
import { sale } from '@/foundation/texts/sale';
import { newUuid } from '@/foundation/uuid';
import type { Customer } from '@/models/customers/Customer';
import type { Order, OrderStatus } from '@/models/orders/Order';
import type { OrderDiscount } from '@/models/orders/OrderDiscount';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import type { Coupon } from '@/models/prices/Coupon';
import type { Discount } from '@/models/prices/Discount';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import type { DialogOptions } from '@/ui/dialogs/DialogComponent';
import type { ToastKind } from '@/ui/dialogs/ToastCard';
import ToastComponent from '@/ui/dialogs/ToastComponent';
import OrderItemEditSelectorComponent from '../OrderItemEditSelectorComponent/OrderItemEditSelectorComponent';
import { OrderFlow, OrderManager } from '../order/OrderManager';
import { log } from '../order/orderLog';
import type SearchItemSelectorComponent from '../SearchItemSelectorComponent/SearchItemSelectorComponent';
import { type CartLine, isService } from './CartLineComponent';
import HeaderButtons from './HeaderButtons';
import SaleCart, { type SaleActions } from './SaleCart';
import { SaleCatalog } from './SaleCatalog';
import { numberOf, SaleEnding } from './SaleEnding';
import { SaleOptions } from './SaleOptions';
import { canOpenDrawer, reopenOrder } from './saleCompletion';
import { dropDiscountsOfLostLines, withCoupon, withDiscount, withoutCoupon, withoutDiscount } from './saleDiscounts';
import { applyCart, countLines, editAddedLine, isSameCart, opensEditor } from './saleLines';
import {
  applyMenuMode,
  confirmMenu,
  loadMenu,
  type MenuSelection,
  readMenuSelection,
  syncCatalogMenuSelection,
} from './saleMenus';
import { TotalsCycle } from './TotalsCycle';

const texts = textsOf(order, sale);

interface SaleParams {
  /** A saved order to change; else the order in progress is sold. */
  orderId?: number;
}

interface State extends MenuSelection {
  /** None while a saved one is fetched. */
  order: Order | null;
  calculationsLoading: boolean;
  /** The server could not be reached for the last totals. */
  outdated: boolean;
  /** The catalog stands beside the cart. */
  extended: boolean;
  showOpenDrawer: boolean;
}

const TOAST_MS = 2000;
const RETRY_MS = 5000;

/** The till: what is being sold, and the catalog it comes from. */
class OrderSaleView extends ScreenComponent<ScreenProps<SaleParams>, State> implements SaleActions {
  override state = this.begin();
  private picker = React.createRef<InstanceType<typeof SearchItemSelectorComponent>>();
  private editor = React.createRef<InstanceType<typeof OrderItemEditSelectorComponent>>();
  private options = React.createRef<SaleOptions>();
  private cancellation = React.createRef<InstanceType<typeof CancellationReasonComponent>>();
  private toast = React.createRef<ToastComponent>();
  private ending = new SaleEnding(this);
  private stops: (() => void)[] = [];
  /** What the catalog handed over last cannot be sold. */
  private isRefused = false;
  private totals = new TotalsCycle({
    prepare: () => confirmMenu(this.state),
    onLoading: () => this.state.calculationsLoading || this.setState({ calculationsLoading: true }),
    onSettled: (order, loading, failure) => this.showTotals(order, loading, failure),
  });

  private begin(): State {
    const manager = OrderManager.getInstance();
    const application = ApplicationManager.getInstance();
    const isOther = !!this.props.route.params?.orderId;
    // Whoever opens the screen without an order, or with one that is done, wants to sell.
    if (!isOther && (!manager.getOrder() || manager.isSaved))
      manager.initializeForSale(application.getUser(), application.getBusiness());
    return {
      order: isOther ? null : manager.getOrder(),
      ...readMenuSelection(),
      calculationsLoading: false,
      outdated: false,
      extended: application.isTabletHorizontal(),
      showOpenDrawer: false,
    };
  }

  // From start to end --------------------------------------------------------------------------------------------------

  override componentDidMount() {
    const { navigation } = this.props;
    // The way out asks before anything is lost.
    navigation.setOptions({ gestureEnabled: false });
    this.listen(EventType.ORDER_TOTAL, this.loadCalculations);
    this.listen(EventType.ORDER_CUSTOMER, this.handleOnCustomerChange);
    this.listenInFront(EventType.SCANNER_RECEIVE_CHANGED, this.handleOnScannerReceive);
    const resized = Dimensions.addEventListener('change', this.handleOnResize);
    this.stops = [
      navigation.addListener('focus', this.handleNavigationFocus),
      navigation.addListener('beforeRemove', this.handleOnWayBack as never),
      () => resized.remove(),
    ];
    this.loadPrinterDrawerCapability();
    if (this.state.order) this.handleOnOrderOpened();
    else this.loadOrder();
  }

  /** From a sale people reach saved orders, and opening one leads back to this very screen. */
  override componentDidUpdate({ route }: ScreenProps<SaleParams>) {
    const orderId = this.props.route.params?.orderId;
    if (orderId && orderId !== route.params?.orderId)
      this.setState({ order: null, calculationsLoading: false }, this.loadOrder);
  }

  override componentWillUnmount() {
    this.totals.release();
    for (const stop of this.stops) stop();
    super.componentWillUnmount();
  }

  private loadOrder = () =>
    this.load(
      'OrderSaleView/loadOrder',
      () => reopenOrder(this.props.route.params!.orderId!),
      order => {
        if (order) this.setState({ order, ...readMenuSelection() }, this.handleOnOrderOpened);
        else this.ask({ title: texts.sale_not_editable, buttonPositiveOnPress: this.props.navigation.goBack });
      },
    );

  private handleOnOrderOpened = () => {
    loadMenu(this.state);
    this.later(0, () => this.editor.current?.ensureModifierGroupsLoaded());
    if (countLines(this.state.order)) this.loadCalculations();
    // A phone shows one thing at a time, and a new sale begins in the catalog.
    else if (!this.state.extended) this.later(0, this.handleOnPressAddProduct);
  };

  /** Another screen may have changed the order meanwhile. */
  handleNavigationFocus = () => {
    const order = OrderManager.getInstance().getOrder();
    if (!this.state.order || !order || this.ending.hasEnded) return;
    const menu = order.id ? readMenuSelection() : syncCatalogMenuSelection();
    if (menu.activeCatalogMenuId !== this.state.activeCatalogMenuId) loadMenu(menu);
    this.setState(menu, this.showOrder);
  };

  /** What was tapped last belongs to the order, whichever layout comes next. */
  handleOnResize = () => {
    const extended = ApplicationManager.getInstance().isTabletHorizontal();
    this.flush();
    if (extended !== this.state.extended) this.setState({ extended }, this.showOrder);
  };

  // The cart -----------------------------------------------------------------------------------------------------------

  /** Shows the order as it is now, here and in the catalog. Its totals are asked for once the change can be seen. */
  private showOrder = () => {
    const manager = OrderManager.getInstance();
    const isChanged = !isSameCart(this.state.order, manager.getOrder());
    if (isChanged) dropDiscountsOfLostLines(manager);
    const order = manager.getOrder();
    if (!order) return;
    this.picker.current?.updateProducts({ order });
    this.setState({ order, calculationsLoading: this.state.calculationsLoading || isChanged });
    if (isChanged) requestAnimationFrame(() => setTimeout(this.loadCalculations));
  };

  /** A change from beside the catalog, which may still hold back what was tapped last. */
  private change(run: (manager: OrderManager) => void) {
    this.flush();
    run(OrderManager.getInstance());
    this.showOrder();
  }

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
    else this.editor.current?.present(line, null);
  };

  handleOnRemoveLine = (line: CartLine) =>
    this.change(manager =>
      isService(line) ? manager.deleteService(line.reference) : manager.deleteProduct(line.orderReference),
    );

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
    log('ordersale_handleonscannerreceive', { value: payload });
    if (payload?.code) this.picker.current?.loadItemFromBarcode(payload.code);
  };

  // Totals -------------------------------------------------------------------------------------------------------------

  loadCalculations = () => this.totals.load();

  /** Without a connection the till stays usable, says that its total is old, and tries again by itself. */
  private showTotals(order: Order, calculationsLoading: boolean, failure: unknown) {
    if (failure) error('OrderSaleView/loadCalculations', failure);
    // Another order is on its way here.
    if (!this.state.order) return;
    const isRefused = failure instanceof ServerError;
    if (isRefused) this.ask({ title: `${texts.order_retrieving_error}. ${failure.message}` });
    const outdated = !!failure && !isRefused;
    this.setState({ order, calculationsLoading, outdated });
    if (outdated && !calculationsLoading) this.later(RETRY_MS, () => this.state.outdated && this.loadCalculations());
  }

  // Discounts ----------------------------------------------------------------------------------------------------------

  private commitRelatedDiscounts(change: (entries: OrderDiscount[]) => OrderDiscount[]) {
    const manager = OrderManager.getInstance();
    manager.setRelatedDiscounts(change(manager.getOrder()?.relatedDiscounts ?? []));
    this.setState({ order: manager.getOrder() }, this.loadCalculations);
  }

  handleOnAddCouponComplete = (coupon: Coupon) => this.commitRelatedDiscounts(entries => withCoupon(entries, coupon));
  handleRemoveCoupon = (coupon: Coupon) => this.commitRelatedDiscounts(entries => withoutCoupon(entries, coupon));

  handleOnPressLineDiscount = ({ orderReference }: OrderProduct) =>
    this.options.current?.chooseDiscount(orderReference);
  handleOnAddDiscountComplete = (discount: Discount, lineKey: string | null) => {
    // One that is limited to some items finds them by itself.
    const isForLine = lineKey && !discount.getDetailsCount();
    const added = isForLine ? discount.copyWith({ lineKey, general: false }) : discount;
    this.commitRelatedDiscounts(entries => withDiscount(entries, added));
  };
  handleRemoveDiscount = (discount: Discount) =>
    this.commitRelatedDiscounts(entries => withoutDiscount(entries, discount));

  // Who and what else --------------------------------------------------------------------------------------------------

  handleOnCustomerChange = () => {
    const menu = syncCatalogMenuSelection();
    loadMenu(menu);
    this.setState({ order: OrderManager.getInstance().getOrder(), ...menu }, this.loadCalculations);
  };
  handleToggleMenuMode = () => {
    const menu = applyMenuMode(this.state.menuMode === 'customer' ? 'general' : 'customer');
    loadMenu(menu);
    this.setState({ order: OrderManager.getInstance().getOrder(), ...menu }, this.loadCalculations);
  };
  handleOnPressCustomer = () => navigate(this.props.navigation, Screens.ORDER_CUSTOMER, { flow: OrderFlow.SALE });
  /** Some roles may choose customers and not read about them. */
  handleOnPressEditCustomer = ({ id }: Customer) => {
    const member = ApplicationManager.getInstance().resolveEntity()?.businessUser;
    if (hasPermission(member, BusinessRolePermissionsEnum.LIMIT_CUSTOMER_INFORMATION)) this.handleOnPressCustomer();
    else navigate(this.props.navigation, Screens.CUSTOMER_SUMMARY, { customerId: id });
  };
  handleOnCommission = (userId: number | null) => this.change(manager => manager.setCommissionUserId(userId));
  handleOnPressClearCommission = () => this.handleOnCommission(null);
  handleOnNote = (note: string | null) => this.change(manager => manager.setNotes(note));
  handleOnPressNote = () => this.options.current?.writeNote();

  private loadPrinterDrawerCapability() {
    const isCurrent = this.turn('drawer');
    canOpenDrawer().then(
      showOpenDrawer => isCurrent() && this.setState({ showOpenDrawer }),
      failure => error('OrderSaleView/loadPrinterDrawerCapability', failure),
    );
  }
  handleOnOpenDrawer = () => this.act('OrderSaleView/handleOnOpenDrawer', PrinterManager.getInstance().openDrawer);

  // How it ends --------------------------------------------------------------------------------------------------------

  flush = () => {
    this.isRefused = false;
    this.picker.current?.flush();
    return !this.isRefused;
  };
  ask = (options: DialogOptions) => this.dialogComponent.current?.present(options);
  askReason = (question: CancellationQuestion) => this.cancellation.current?.present(question);
  say = (text: string, kind?: ToastKind) => this.toast.current?.present(text, kind);
  override act<T>(tag: string, run: () => Promise<T>, done?: (answer: T) => void) {
    return super.act(tag, run, done);
  }

  handleOnPressComplete = (status: OrderStatus, pay: boolean) => this.ending.complete(status, pay);
  handleOnPressBack = () => this.ending.back();
  handleOnPressDeleteOrder = () => this.ending.remove();

  /** The device's own way back asks as the one on the screen does. */
  private handleOnWayBack = (event: { data: { action: { type: string } }; preventDefault(): void }) => {
    if (this.ending.hasEnded || !['GO_BACK', 'POP'].includes(event.data.action.type)) return;
    event.preventDefault();
    this.handleOnPressBack();
  };

  protected override presentFailure(failure: unknown) {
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

  private renderSale(order: Order) {
    const { extended, activeCatalogMenuId, menuMode, calculationsLoading, outdated, showOpenDrawer } = this.state;
    return (
      <View style={[this.theme.flex_1, extended && this.theme.row]}>
        <SaleCatalog
          pickerRef={this.picker}
          order={order}
          catalogMenuId={activeCatalogMenuId}
          extended={extended}
          navigation={this.props.navigation}
          onCompleted={this.handleOnSearchCompleted}
          onItemAdded={this.handleOnItemAdded}
        />
        <SaleCart
          order={order}
          calculationsLoading={calculationsLoading}
          outdated={outdated}
          menuMode={menuMode}
          extended={extended}
          actions={this}
        />
        <OrderItemEditSelectorComponent
          ref={this.editor}
          onComplete={this.showOrder}
          relatedDiscounts={order.relatedDiscounts}
          onPressDiscount={this.handleOnPressLineDiscount}
          allowPriceChange
          modifierColumnLayout={ApplicationManager.getInstance().getModifierColumnLayout() ?? undefined}
          testIDPrefix="order-sale-edit"
          navigation={this.props.navigation}
        />
        <SaleOptions
          ref={this.options}
          onDiscount={this.handleOnAddDiscountComplete}
          onCoupon={this.handleOnAddCouponComplete}
          onNote={this.handleOnNote}
          onCommission={this.handleOnCommission}
          onClearCart={this.handleOnPressClearCart}
          onDelete={this.handleOnPressDeleteOrder}
          onOpenDrawer={showOpenDrawer ? this.handleOnOpenDrawer : undefined}
        />
        <CancellationReasonComponent ref={this.cancellation} />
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
