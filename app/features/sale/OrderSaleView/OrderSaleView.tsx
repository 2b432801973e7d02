import { CommonActions } from '@react-navigation/native';
import React from 'react';
import { Dimensions, View } from 'react-native';
import { ErrorReferences } from '@/foundation/ErrorReferences';
import { type EventPayload, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/errors';
import { fillText, texts } from '@/foundation/Localization';
import { sleep } from '@/foundation/requests';
import { ServerError } from '@/foundation/ServerError';
import { newUuid } from '@/foundation/uuid';
import type { Coupon } from '@/models/Coupon';
import type { Customer } from '@/models/Customer';
import type { Discount } from '@/models/Discount';
import type { Order, OrderStatus } from '@/models/Order';
import type { OrderDiscount } from '@/models/OrderDiscount';
import type { OrderProduct } from '@/models/OrderProduct';
import { ApplicationManager } from '@/shell/ApplicationManager';
import { navigate } from '@/shell/navigate';
import { Screens } from '@/shell/Screens';
import { canOpen, fetchScreen } from '@/shell/screenFiles';
import { withAppearance } from '@/ui/BaseComponent';
import { Icon } from '@/ui/Icon';
import { ScreenComponent, type ScreenProps } from '@/ui/ScreenComponent';
import ToastComponent from '@/ui/ToastComponent';
import { Touchable } from '@/ui/Touchable';
import CancellationReasonComponent, { type CancellationReason } from '../../orders/CancellationReasonComponent';
import OrderItemEditSelectorComponent from '../OrderItemEditSelectorComponent';
import { OrderFlow, OrderManager } from '../OrderManager';
import { log } from '../orderLog';
import type SearchItemSelectorComponent from '../SearchItemSelectorComponent';
import { type CartLine, isService } from './CartLineComponent';
import SaleCart, { type SaleActions } from './SaleCart';
import { SaleCatalog } from './SaleCatalog';
import { SaleOptions } from './SaleOptions';
import { cancelOrder, discardOrder, reopenOrder, saveOrder } from './saleCompletion';
import { withCoupon, withDiscount, withoutCoupon, withoutDiscount } from './saleDiscounts';
import { applyCart, countLines, editAddedLine, isSameCart, opensEditor } from './saleLines';
import { confirmMenu, loadMenu, type MenuSelection, readMenuSelection, syncCatalogMenuSelection } from './saleMenus';
import { TotalsCycle } from './TotalsCycle';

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
}

const SAVED_MS = 500;
const RETRY_MS = 5000;

/** The till: what is being sold, and the catalog it comes from. */
class OrderSaleView extends ScreenComponent<ScreenProps<SaleParams>, State> implements SaleActions {
  override state = this.begin();
  private picker = React.createRef<InstanceType<typeof SearchItemSelectorComponent>>();
  private editor = React.createRef<InstanceType<typeof OrderItemEditSelectorComponent>>();
  private options = React.createRef<SaleOptions>();
  private cancellation = React.createRef<InstanceType<typeof CancellationReasonComponent>>();
  private toast = React.createRef<ToastComponent>();
  /** The line that the discount being chosen is for. */
  private pendingLineKey: string | null = null;
  /** The sale has ended: nothing may be pressed twice while the screen goes. */
  private hasEnded = false;
  private stops: (() => void)[] = [];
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
    };
  }

  // From start to end --------------------------------------------------------------------------------------------------

  override componentDidMount() {
    const { navigation } = this.props;
    // The way out asks before anything is lost.
    navigation.setOptions({ gestureEnabled: false });
    this.listen(EventType.ORDER_TOTAL, this.loadCalculations);
    this.listen(EventType.ORDER_CUSTOMER, this.handleOnCustomerChange);
    this.listen(EventType.SCANNER_RECEIVE_CHANGED, this.handleOnScannerReceive);
    const resized = Dimensions.addEventListener('change', this.handleOnResize);
    this.stops = [
      navigation.addListener('focus', this.handleNavigationFocus),
      navigation.addListener('beforeRemove', this.handleOnWayBack as never),
      () => resized.remove(),
    ];
    this.later(0, () => this.editor.current?.ensureModifierGroupsLoaded());
    if (this.state.order) this.handleOnOrderOpened();
    else this.loadOrder();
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
        else
          this.dialogComponent.current?.present({
            title: texts.sale_not_editable,
            buttonPositiveOnPress: () => this.leave(),
          });
      },
    );

  private handleOnOrderOpened = () => {
    loadMenu(this.state);
    if (countLines(this.state.order)) this.loadCalculations();
    // A phone shows one thing at a time, and a new sale begins in the catalog.
    else if (!this.state.extended) this.later(0, this.handleOnPressAddProduct);
  };

  /** Another screen may have changed the order meanwhile. */
  handleNavigationFocus = () => {
    const before = this.state.order;
    const order = OrderManager.getInstance().getOrder();
    if (!before || !order || this.hasEnded) return;
    const menu = order.id ? readMenuSelection() : syncCatalogMenuSelection();
    if (menu.activeCatalogMenuId !== this.state.activeCatalogMenuId) loadMenu(menu);
    this.setState({ order, ...menu });
    if (!isSameCart(before, order)) this.loadCalculations();
  };

  /** What was tapped last belongs to the order, whichever layout comes next. */
  handleOnResize = () => {
    const extended = ApplicationManager.getInstance().isTabletHorizontal();
    this.picker.current?.flush();
    if (extended !== this.state.extended) this.setState({ extended }, this.showOrder);
  };

  // The cart -----------------------------------------------------------------------------------------------------------

  /** Shows the order as it is now, here and in the catalog. Its totals are asked for once the change can be seen. */
  private showOrder = () => {
    const before = this.state.order;
    const order = OrderManager.getInstance().getOrder();
    if (!order) return;
    this.picker.current?.updateProducts({ order });
    const isChanged = !isSameCart(before, order);
    this.setState({ order, calculationsLoading: this.state.calculationsLoading || isChanged });
    if (isChanged) requestAnimationFrame(() => setTimeout(this.loadCalculations));
  };

  /** A change from beside the catalog, which may still hold back what was tapped last. */
  private change(run: (manager: OrderManager) => void) {
    this.picker.current?.flush();
    run(OrderManager.getInstance());
    this.showOrder();
  }

  handleOnSearchCompleted = (lines: readonly OrderProduct[]): boolean => {
    const refusal = applyCart(lines);
    if (refusal) this.dialogComponent.current?.present({ title: refusal });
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
    this.picker.current?.flush();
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
    this.dialogComponent.current?.present({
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
    const isRefused = failure instanceof ServerError;
    if (isRefused)
      this.dialogComponent.current?.present({ title: `${texts.order_retrieving_error}. ${failure.message}` });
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

  handleOnPressLineDiscount = ({ orderReference }: OrderProduct) => {
    this.pendingLineKey = orderReference;
    this.options.current?.chooseDiscount();
  };
  handleOnAddDiscountComplete = (discount: Discount) => {
    const lineKey = this.pendingLineKey;
    this.pendingLineKey = null;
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
  handleOnPressCustomer = () => navigate(this.props.navigation, Screens.ORDER_CUSTOMER, { flow: OrderFlow.SALE });
  handleOnPressEditCustomer = ({ id }: Customer) => {
    if (canOpen(Screens.CUSTOMER_SUMMARY))
      navigate(this.props.navigation, Screens.CUSTOMER_SUMMARY, { customerId: id });
  };
  handleOnCommission = (userId: number | null) => this.change(manager => manager.setCommissionUserId(userId));
  handleOnPressClearCommission = () => this.handleOnCommission(null);
  handleOnNote = (note: string | null) => this.change(manager => manager.setNotes(note));
  handleOnPressNote = () => this.options.current?.writeNote();

  // How it ends --------------------------------------------------------------------------------------------------------

  handleOnPressComplete = (status: OrderStatus, pay: boolean) => {
    if (this.hasEnded) return;
    this.picker.current?.flush();
    if (!countLines(OrderManager.getInstance().getOrder())) {
      this.toast.current?.present(texts.sale_nothing_yet);
      return;
    }
    this.act(
      'OrderSaleView/handleOnPressComplete',
      async () => {
        const saved = await saveOrder(status);
        const isDue = pay && saved.needPayment();
        if (!isDue) await sleep(SAVED_MS);
        return { saved, isDue };
      },
      ({ saved, isDue }) => this.handleOnSubmitted(saved, isDue),
    );
  };

  private handleOnSubmitted(saved: Order, isDue: boolean) {
    if (isDue && canOpen(Screens.SERVICE_PAYMENT_ACTION)) {
      this.leave(Screens.SERVICE_PAYMENT_ACTION, { orderSerialized: saved.getSerialized() });
      return;
    }
    this.toast.current?.present(fillText(texts.sale_saved, { number: saved.sequence ?? saved.id ?? '' }), 'positive');
    const isTable = saved.restaurantTableSessionId !== null;
    const goesOn = !isTable && ApplicationManager.getInstance().isCashierModeAutoSalesEnabled();
    this.leave(goesOn ? Screens.ORDER_SALE : undefined);
  }

  /** To where the sale was opened from: the table, or the first screen. */
  private async leave(next?: Screens, params?: object) {
    if (this.hasEnded) return;
    this.hasEnded = true;
    const isTable = !!this.state.order?.restaurantTableSessionId;
    if (next) await fetchScreen(next).catch(failure => error('OrderSaleView/leave', failure));
    this.props.navigation.dispatch(state => {
      const kept: { name: string }[] = isTable ? state.routes.slice(0, -1) : state.routes.slice(0, 1);
      const routes = next ? [...kept, { name: next, params }] : kept;
      return CommonActions.reset({ index: routes.length - 1, routes });
    });
  }

  /** The device's own way back asks as the one on the screen does. */
  handleOnWayBack = (event: { data: { action: { type: string } }; preventDefault(): void }) => {
    if (this.hasEnded || !['GO_BACK', 'POP'].includes(event.data.action.type)) return;
    event.preventDefault();
    this.handleOnPressBack();
  };

  handleOnPressBack = () => {
    this.picker.current?.flush();
    const order = OrderManager.getInstance().getOrder();
    if (!order?.id && !countLines(order)) {
      this.leave();
      return;
    }
    this.dialogComponent.current?.present({
      title: texts.order_go_back_discard_changes,
      buttonPositiveTitle: texts.order_go_back_confirm,
      buttonNegativeTitle: texts.order_stay,
      buttonPositiveOnPress: () => this.discard('OrderSaleView.handleOnPressBack (confirm discard changes)'),
    });
  };

  private discard(message: string) {
    discardOrder(message);
    this.leave();
  }

  handleOnPressDeleteOrder = () => {
    const { order } = this.state;
    if (order?.id) {
      this.cancellation.current?.present({
        title: texts.order_cancel_reason_title,
        message: texts.order_cancel_text,
        confirmButtonTitle: texts.word_continue,
        order,
        onConfirm: reason => this.performCancelExistingOrder(order, reason),
      });
      return;
    }
    this.dialogComponent.current?.present({
      title: texts.service_when_cancel_order,
      buttonPositiveTitle: texts.word_continue,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonPositiveOnPress: () => this.discard('OrderSaleView.handleOnPressDeleteOrder (new / discard draft)'),
    });
  };

  private performCancelExistingOrder = (order: Order, reason: CancellationReason) =>
    this.act(
      'OrderSaleView/handleOnPressDeleteOrder',
      () => cancelOrder(order, reason),
      () => this.leave(),
    );

  protected override presentFailure(failure: unknown) {
    const reference = failure instanceof ServerError ? failure.reference : null;
    const known: Record<string, string> = {
      [ErrorReferences.ORDER_SERVICE_RUNNING]: texts.order_pending_service,
      [ErrorReferences.ORDER_HAS_SUCCESSFUL_TRANSACTIONS]: texts.order_error_has_successful_transactions,
    };
    if (reference && known[reference]) this.dialogComponent.current?.present({ title: known[reference] });
    else super.presentFailure(failure);
  }

  // What is seen -------------------------------------------------------------------------------------------------------

  private renderHeaderButtons = () => (
    <View style={this.theme.row}>
      <Touchable
        style={this.theme.menu_header_button}
        onPress={() => this.options.current?.chooseDiscount()}
        accessibilityLabel={texts.discounts_add}
        testID="order-sale-add-discount"
      >
        <Icon name="sale-outline" color={this.colors.iconPrimary} />
      </Touchable>
      <Touchable
        style={this.theme.menu_header_button}
        onPress={() => this.options.current?.present()}
        accessibilityLabel={texts.word_actions}
        testID="order-sale-menu"
      >
        <Icon name="dots-horizontal" color={this.colors.iconPrimary} />
      </Touchable>
    </View>
  );

  private renderSale(order: Order) {
    const { extended, activeCatalogMenuId, calculationsLoading, outdated } = this.state;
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
        />
        <CancellationReasonComponent ref={this.cancellation} />
        <ToastComponent ref={this.toast} />
      </View>
    );
  }

  override render() {
    const { order } = this.state;
    const title = order?.id
      ? fillText(texts.sale_title_saved, { number: order.sequence ?? order.id })
      : texts.sale_title;
    return this.frame(
      {
        title,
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
