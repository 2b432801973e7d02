/*
 * Draws the ordering screen of a kiosk, a searchable menu with a cart over it, and leads the
 * customer on to sending the order or to leaving. Two copies of the order matter here: the one in
 * state, which is drawn, and the draft in OrderManager, which checkout reads afresh after flushing
 * the picker. A press on one of the ways to pay runs complete, which may first open a sheet of
 * extras, and both paths end in proceedCompleteAfterAdditionals, which navigates to the sending
 * screen. While that sheet is open, pendingCompleteAfterAdditionals keeps the chosen way, and
 * toldTotal carries the sum she was shown along to the next screen.
 */
import React from 'react';
import { View } from 'react-native';
import LoyaltyRewardSelectorComponent from '@/features/checkout/adjustments/LoyaltyRewardSelectorComponent';
import { spendInProgress } from '@/features/checkout/adjustments/spending';
import { findWays, offeredWays } from '@/features/checkout/charge/offeredWays';
import { cancelCustomerOrder } from '@/features/checkout/kiosk/cancelCustomerOrder';
import { canPayAtKiosk } from '@/features/checkout/kiosk/canPayAtKiosk';
import { isAllowPayAtCounter, nameOfKioskCustomer } from '@/features/checkout/kiosk/kioskSettings';
import { resolveCustomersFromPlatformCard } from '@/features/customers/platformCards';
import { ItemManager } from '@/features/draft/caches/ItemManager';
import { followMenuOfNow } from '@/features/draft/customerMenu';
import { OrderManager } from '@/features/draft/OrderManager';
import { endKioskVisit } from '@/features/kiosk/visit';
import OrderItemEditSelectorComponent from '@/features/picker/OrderItemEditSelectorComponent/OrderItemEditSelectorComponent';
import SearchItemSelectorComponent from '@/features/picker/SearchItemSelectorComponent/SearchItemSelectorComponent';
import { applyCart, countLines } from '@/features/sale/saleLines';
import { type Shown, takeScannedCode } from '@/features/sale/takeScannedCode';
import { EventType } from '@/foundation/EventManager';
import { discreetName } from '@/foundation/format/names';
import type { Palette } from '@/foundation/palette';
import { kioskOrder } from '@/foundation/texts/kioskOrder';
import { kioskVisit } from '@/foundation/texts/kioskVisit';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { order as orderTexts } from '@/foundation/texts/orders/order';
import { sale } from '@/foundation/texts/sales/sale';
import { type Order, OrderStatus } from '@/models/orders/Order';
import type { OrderDiscount } from '@/models/orders/OrderDiscount';
import { OrderProduct } from '@/models/orders/OrderProduct';
import type { Service } from '@/models/orders/Service';
import type { OrderType } from '@/models/orders/values';
import { WorkstationType } from '@/models/workstations/Workstation';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { fetchAhead } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import IconButton from '@/ui/controls/IconButton';
import { FitText } from '@/ui/parts/FitText';
import BottomSheetSafeAreaMarginComponent from '@/ui/sheets/BottomSheetSafeAreaMarginComponent';
import { KioskSystemLockHook } from '@/ui/sheets/KioskSystemLockHook';
import { CustomerSale } from '../CustomerSale';
import { filterAdditionalsNotInCart } from './additionals';
import { dueAfterPoints } from './dueAfterPoints';
import KioskAdditionalsSelectorComponent, { type Selection } from './KioskAdditionalsSelectorComponent';
import type { KioskCartProps, Way } from './KioskCart';
import KioskCartBar from './KioskCartBar';
import KioskCartSheet from './KioskCartSheet';

const texts = textsOf(kioskOrder, kioskVisit, orderTexts, sale);
const manager = () => OrderManager.getInstance();
const { COMPLETED, REQUESTED } = OrderStatus;

const styles = (colors: Palette) => ({
  bar: {
    height: 64,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 14,
    backgroundColor: colors.secondaryContent,
  },
  bar_text: {
    flex: 1,
    fontFamily: FontFamily.special_bold,
    fontSize: 22,
    color: colors.primaryText,
    textAlign: 'center',
  },
  menu: { backgroundColor: colors.secondaryContent },
});

/** The menu of a kiosk: a shop window first, and a cart over it. */
export class KioskSale extends CustomerSale {
  protected override booksHours = false;
  /**
   * This sheet and the one for rewards are opened by calling present on their refs, so no state
   * says whether they are open.
   */
  private additionals = React.createRef<InstanceType<typeof KioskAdditionalsSelectorComponent>>();
  private rewards = React.createRef<InstanceType<typeof LoyaltyRewardSelectorComponent>>();
  private spending = spendInProgress(() => this.showOrder());
  /**
   * A plain field and not state, so whoever changes it has to call forceUpdate.
   */
  private isSearching = false;
  /** The completion that waits for what is offered once more. */
  private pendingCompleteAfterAdditionals: { paysHere: boolean } | null = null;
  /** What she has read that she will pay; undefined while it was being worked out. */
  private toldTotal: number | undefined;
  /**
   * Set when the sheet of extras has been answered, also with nothing chosen, and reset when the
   * cart is cleared. Without it each further press on a way to pay would bring the same offer
   * again.
   */
  private additionalsCompletedThisCheckoutAttempt = false;

  protected get workstation() {
    return this.props.route.params?.workstation ?? null;
  }
  private get kiosk() {
    return this.workstation?.kiosk;
  }

  override componentDidMount() {
    super.componentDidMount();
    // The handler checks for itself whether this screen is in front before it cancels anything.
    this.listen(EventType.KIOSK_SESSION_EXPIRED, this.handleKioskSessionExpired);
    // A scanned code goes to the picker first, and handleOnUnknownCode is what the picker gets for
    // codes it does not know.
    this.listenInFront(EventType.SCANNER_RECEIVE_CHANGED, payload => {
      if (payload?.code) this.picker.current?.loadItemFromBarcode(payload.code);
    });
    // What is served in the evening has its prices of the evening.
    this.releases.add(followMenuOfNow(manager(), this.showOrder));
    // offeredWays and canPayAtKiosk are read while rendering and are not part of state, so the
    // buttons need a forced redraw once the ways have been found.
    findWays(() => this.forceUpdate());
    // Nobody waits for the next page once she has pressed.
    fetchAhead([Screens.ORDER_SENDING, Screens.SERVICE_PAYMENT_ACTION, Screens.TIP]);
  }

  protected override describeShown() {
    const isKiosk = this.workstation?.type === WorkstationType.KIOSK_DISPLAY;
    // A stored false stays false here; null stands for a setting that is absent and for a
    // workstation that is no kiosk display.
    return { allowPayAtCounter: isKiosk ? (this.kiosk?.allowPayAtCounter ?? null) : null };
  }

  /** Nothing is behind the menu to which a slip could lead. */
  protected override handleOnWayBack = () => {};

  // The cart -------------------------------------------------------------------------------------------------------------

  private handleOnUnknownCode = (code: string) =>
    takeScannedCode(code, {
      catalog: this.picker.current,
      navigation: this.props.navigation,
      change: this.change,
      recognize: this.recognize,
      say: text => this.toastComponent.current?.present(text, 'normal'),
      refuse: text => this.toastComponent.current?.present(text, 'negative'),
    });

  /**
   * Turns either kind of scanned card into a list of customers, of which only the first counts. An
   * empty list leaves the order as it was and says that the card is unknown.
   */
  private recognize = (shown: Shown) =>
    this.act(
      'CustomerOrderSaleView/recognize',
      async () =>
        'customerPlatformCard' in shown
          ? resolveCustomersFromPlatformCard(shown.customerPlatformCard)
          : [shown.subscriptionSubscriber.requestCustomer],
      ([customer]) => {
        if (customer) this.change(order => order.sellTo(customer));
        // Only the first word of the discreet name is shown on this public screen. An empty name
        // splits into one empty string, which is falsy, so the greeting without a name is used.
        const [name] = discreetName(customer?.getFullName() ?? '').split(' ');
        const hello = name ? fillText(texts.kiosk_welcome, { name }) : texts.kiosk_welcome_you;
        this.toastComponent.current?.present(customer ? hello : texts.kiosk_card_unknown, 'normal');
      },
    );

  /**
   * Either argument may be null, and each kind of line is found by its own reference:
   * orderReference for a product, reference for a service.
   */
  private handleOnDelete = (product: OrderProduct | null, service: Service | null) =>
    this.change(order => {
      if (product) order.deleteProduct(product.orderReference);
      if (service) order.deleteService(service.reference);
    });

  private handleOnPressClearCart = () =>
    this.dialogComponent.current?.present({
      title: texts.order_clear_cart_confirm,
      buttonPositiveTitle: texts.order_clear_cart,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: () => {
        // A cart begun anew counts as a new attempt, so the extras may be offered again.
        this.additionalsCompletedThisCheckoutAttempt = false;
        this.change(() => applyCart([]));
      },
    });

  /**
   * Compares by identity, so a discount is taken out only if it is the very object in the order's
   * list; an equal copy would remove nothing.
   */
  private handleRemoveDiscount = (discount: OrderDiscount) =>
    this.change(order => order.setRelatedDiscounts(order.relatedDiscounts.filter(one => one !== discount)));

  private handleKioskOrderTypeChange = (type: OrderType) => this.change(order => order.setOrderType(type));

  private handleOnPressRedeemRewards = () => {
    // The flush has to come before the request, so that the points are worked out for the cart as
    // it stands after it. Without a request the sheet stays closed.
    this.picker.current?.flush();
    const request = this.spending.request();
    if (request) this.rewards.current?.present(request);
  };

  // How it ends ----------------------------------------------------------------------------------------------------------

  private getWays(order: Order): Way[] {
    // The flag pays and the argument of complete come from the same value, so a button cannot
    // announce one way and take the other.
    const way = (title: string, name: string, paysHere: boolean): Way => ({
      title,
      name,
      onPress: () => this.complete(paysHere),
      pays: paysHere,
    });
    // Points may have paid it all.
    const isFree = !dueAfterPoints(order);
    // One plain button is enough when there is nothing to pay now: with a total of 12 and points
    // worth 12, dueAfterPoints gives 0. The same goes for pending services and for a kiosk whose
    // paymentRequired is anything but true, a missing setting included.
    if (isFree || manager().hasPendingServices() || this.kiosk?.paymentRequired !== true)
      return [way(texts.kiosk_order_now, 'continue', false)];
    const here = way(texts.kiosk_pay_here, 'pay', true);
    // A kiosk that does not allow the counter has a single way, and canPayAtKiosk is not asked.
    if (!isAllowPayAtCounter(this.kiosk)) return [here];
    const atCounter = way(texts.kiosk_pay_at_the_counter, 'counter', false);
    // The counter comes first in the list; paying here joins it only if this kiosk can take a
    // payment.
    return canPayAtKiosk() ? [atCounter, here] : [atCounter];
  }

  /**
   * First step of checkout. It stops without a word on an empty cart and with a dialog when a
   * professional is missing; otherwise it notes the total, closes the cart and offers extras or
   * goes straight on.
   */
  private complete = (paysHere: boolean) => {
    this.picker.current?.flush();
    // Read after the flush and from the manager, because the order in state may still lack what
    // the flush has just added.
    const order = manager().getOrder();
    if (!order || !countLines(order)) return;
    if (manager().hasMissingProfessional()) {
      this.dialogComponent.current?.present({ title: texts.kiosk_needs_staff });
      return;
    }
    const { order: shown, loading, failed } = this.state;
    // The total counts as read only if the screen was neither loading nor failed and showed as
    // many lines as the draft. If she saw 2 lines and the flush made it 3, then 2 !== 3 and
    // toldTotal stays undefined, so no sum is passed on that she never saw.
    const isTold = !loading && !failed && countLines(shown) === countLines(order);
    this.toldTotal = isTold ? dueAfterPoints(order) : undefined;
    this.cart.current?.dismiss();
    const items = this.findAdditionals(order);
    if (!items.length) return this.proceedCompleteAfterAdditionals(paysHere);
    // Kept before the sheet opens, because the sheet's answer brings selections and a total but
    // not the way she chose to pay.
    this.pendingCompleteAfterAdditionals = { paysHere };
    this.additionals.current?.present({ items, order });
  };

  /** What a new customer has not chosen yet, once. */
  protected findAdditionals({ id, products }: Order) {
    // An order with an id has been saved before and gets no offer, nor does one whose offer was
    // already answered or one on another type of workstation.
    const isOffered =
      !id && !this.additionalsCompletedThisCheckoutAttempt && this.workstation?.type === WorkstationType.KIOSK_DISPLAY;
    if (!isOffered) return [];
    // The stored ids may name items that the cache does not find; the empty array makes flatMap
    // drop those.
    return filterAdditionalsNotInCart(this.kiosk?.additionalItems, products).flatMap(
      itemId => ItemManager.getInstance().retrieveItem(itemId) ?? [],
    );
  }

  /**
   * Second step of checkout, run when the sheet of extras is answered: it adds what was selected
   * and resumes the completion that was waiting.
   */
  handleOnKioskAdditionalsContinue = (selections: readonly Selection[], total: number | null) => {
    const pending = this.pendingCompleteAfterAdditionals;
    // Taken out before anything else happens, so that a second call finds nothing waiting and does
    // not navigate again.
    this.pendingCompleteAfterAdditionals = null;
    this.additionalsCompletedThisCheckoutAttempt = true;
    // Each selection becomes a fresh product line with the quantity chosen in the sheet; an item
    // that is no longer found is left out.
    const added = selections.flatMap(({ itemId, quantity }) => {
      const item = ItemManager.getInstance().retrieveItem(itemId);
      return item ? Object.assign(new OrderProduct().loadFromItem(item), { quantity }) : [];
    });
    if (added.length) {
      // applyCart takes the whole cart, as clearing it with an empty list shows, so the products
      // already there must be passed along with the new ones.
      const refusal = applyCart([...(manager().getOrder()?.products ?? []), ...added]);
      // The sum noted in complete lacks the extras, so the total from the sheet takes its place;
      // null becomes undefined, meaning that no sum was told. With nothing added the earlier sum
      // still holds.
      this.toldTotal = total ?? undefined;
      this.showOrder();
      // A refusal ends this attempt. The waiting completion is already cleared, so she has to
      // press a way to pay again, and the extras are not offered a second time.
      if (refusal) return void this.dialogComponent.current?.present({ title: refusal });
    }
    if (pending) this.proceedCompleteAfterAdditionals(pending.paysHere);
  };

  /**
   * Last step of checkout: settles the status to save and hands over to the sending screen, which
   * does the saving.
   */
  private proceedCompleteAfterAdditionals(isPaidHere: boolean) {
    const order = manager().getOrder();
    if (!order) return;
    const isPending = manager().hasPendingServices();
    // A kiosk asks for COMPLETED if it requires payment or completion, otherwise for REQUESTED.
    const asked = this.kiosk?.paymentRequired || this.kiosk?.requireOrderCompletion ? COMPLETED : REQUESTED;
    // An order saved before keeps its status, unless it has to become COMPLETED; a new one starts
    // as REQUESTED.
    const kept = order.id ? order.orderStatus : REQUESTED;
    // Pending services rule out COMPLETED. A new order with such a service at a kiosk that
    // requires payment has asked = COMPLETED but isPending = true, so it is sent as REQUESTED.
    const orderStatus = isPending || asked !== COMPLETED ? (kept ?? REQUESTED) : COMPLETED;
    const { toldTotal, workstation } = this;
    navigate(this.props.navigation, Screens.ORDER_SENDING, { orderStatus, isPaidHere, toldTotal, workstation });
  }

  /** Whoever leaves before she has pressed anything need not be asked. */
  handleOnPressDeleteOrder = () => {
    // Flushed first, so that an item she has just picked counts and the question is asked.
    this.picker.current?.flush();
    if (!countLines(manager().getOrder())) return this.performDeleteOrder();
    this.dialogComponent.current?.present({
      title: texts.kiosk_leave_question,
      buttonPositiveTitle: texts.kiosk_leave,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.kiosk_stay,
      buttonPositiveOnPress: this.performDeleteOrder,
    });
  };

  private performDeleteOrder = () => {
    // Fetched before the visit ends. The cancelling is not awaited, so the kiosk is free for the
    // next customer without waiting for an answer.
    const order = manager().getOrder();
    if (order) void cancelCustomerOrder(order);
    endKioskVisit('CustomerOrderSaleView.performDeleteOrder');
  };

  /** The visit is over, and forgotten already; what was saved of it is called off. */
  private handleKioskSessionExpired = () => {
    // Taken from state because the manager's draft may be gone by now. The sending screen listens
    // for the same event, so this one acts only while it is in front.
    const { order } = this.state;
    if (order && this.props.navigation.isFocused()) void cancelCustomerOrder(order);
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  private handleOnPressSearch = () => {
    this.isSearching = !this.isSearching;
    this.forceUpdate();
  };

  private renderBar() {
    return (
      <View style={this.styles.menu}>
        <BottomSheetSafeAreaMarginComponent type="top" />
        <View style={this.styles.bar}>
          <IconButton
            icon="close"
            size={28}
            label={texts.kiosk_leave}
            onPress={this.handleOnPressDeleteOrder}
            testID="customer-order-sale-leave"
          />
          <FitText style={this.styles.bar_text} accessibilityRole="header">
            {ApplicationManager.getInstance().getBusiness()?.name ?? ''}
          </FitText>
          <IconButton
            icon="magnify"
            size={28}
            label={texts.kiosk_search}
            onPress={this.handleOnPressSearch}
            testID="customer-order-sale-search-open"
          />
        </View>
      </View>
    );
  }

  /**
   * Gathers what the cart sheet needs anew at each render, so the ways to pay follow the order and
   * the kiosk's settings. Without points among the offered ways onPressRewards is undefined.
   */
  protected describeCart(order: Order): Omit<KioskCartProps, 'onClose'> {
    const { loading, failed } = this.state;
    return {
      order,
      loading,
      failed,
      customerName: nameOfKioskCustomer(order, this.workstation),
      ways: this.getWays(order),
      onType: this.handleKioskOrderTypeChange,
      onNote: note => this.change(one => one.setNotes(note)),
      onClear: this.handleOnPressClearCart,
      onRemoveDiscount: this.handleRemoveDiscount,
      onPressRewards: offeredWays().hasPoints ? this.handleOnPressRedeemRewards : undefined,
    };
  }

  /**
   * The selector shares the spending object whose request handleOnPressRedeemRewards presents to
   * it.
   */
  protected renderRewards = () => (
    <LoyaltyRewardSelectorComponent ref={this.rewards} navigation={this.props.navigation} spending={this.spending} />
  );

  /**
   * Menu and cart bar share the flexible view; the sheets and editors are its siblings and are
   * opened through refs from the handlers above.
   */
  protected override renderSale(order: Order) {
    return (
      <KioskSystemLockHook navigation={this.props.navigation}>
        <View style={this.theme.flex_1}>
          {this.renderBar()}
          <SearchItemSelectorComponent
            ref={this.picker}
            navigation={this.props.navigation as never}
            userId={order.userId}
            businessId={order.businessId}
            order={order}
            catalogMenuId={order.catalogMenuId}
            extended
            fillContent
            large
            showSearchBar={this.isSearching}
            showCategories
            showSections
            onCompleted={this.handleOnSearchCompleted}
            onItemAdded={this.handleOnItemAdded}
            onUnknownCode={this.handleOnUnknownCode}
            testIDPrefix="customer-order-sale"
          />
          <KioskCartBar order={order} onPress={() => this.cart.current?.present()} />
        </View>
        <KioskCartSheet
          ref={this.cart as React.Ref<InstanceType<typeof KioskCartSheet>>}
          {...this.describeCart(order)}
          onEdit={(product, service) => this.editor.current?.present(product, service)}
          onDelete={this.handleOnDelete}
        />
        <OrderItemEditSelectorComponent
          ref={this.editor}
          large
          onComplete={this.showOrder}
          testIDPrefix="customer-order-sale-editor"
        />
        <KioskAdditionalsSelectorComponent ref={this.additionals} onContinue={this.handleOnKioskAdditionalsContinue} />
        {this.renderRewards()}
      </KioskSystemLockHook>
    );
  }

  override render() {
    const { order } = this.state;
    // Until state holds an order only the empty frame is drawn, so renderSale can rely on having
    // one.
    return this.frame(null, order && this.renderSale(order));
  }
}

export default withAppearance(KioskSale, styles);
