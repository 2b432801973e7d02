/*
 * Runs the sale in which a customer fills an order that OrderManager holds. A change made from the
 * cart first flushes the picker, then alters the manager's order, and showOrder passes the result
 * to the picker, the state and the totals. Goods stay on this page, some by way of the editor,
 * while a service leaves for the screen that asks for its hour. Coming back into focus reads the
 * order again, since other screens work on the same manager. Leaving with something at stake has
 * to be confirmed.
 */
import React from 'react';
import { View } from 'react-native';
import { OrderManager } from '@/features/draft/OrderManager';
import type { CustomerDisplayUpdate } from '@/features/payments/displays/displaySession';
import OrderItemEditSelectorComponent from '@/features/picker/OrderItemEditSelectorComponent/OrderItemEditSelectorComponent';
import SearchItemSelectorComponent from '@/features/picker/SearchItemSelectorComponent/SearchItemSelectorComponent';
import { applyCart, countLines, editAddedLine, hasSaleAtStake, opensEditor } from '@/features/sale/saleLines';
import { TotalsCycle } from '@/features/sale/TotalsCycle';
import { EventManager, EventType } from '@/foundation/EventManager';
import { formatAmount } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { kiosk } from '@/foundation/texts/kiosk';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRequest } from '@/foundation/texts/orders/orderRequest';
import { newUuid } from '@/foundation/uuid';
import type { UserSerialized } from '@/models/accounts/User';
import { type Item, ItemType } from '@/models/catalog/Item';
import type { Order } from '@/models/orders/Order';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import type { Service } from '@/models/orders/Service';
import { OrderType } from '@/models/orders/values';
import type { Workstation } from '@/models/workstations/Workstation';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { type WayBack, watchWayBack } from '@/shell/navigation/watchWayBack';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import BottomBar from '@/ui/parts/BottomBar';
import CustomerCart from './CustomerCart';

const texts = textsOf(kiosk, orderRequest);
const manager = () => OrderManager.getInstance();

export interface SaleParams {
  /** With whom she would like to have her visits. */
  professionalSerialized?: UserSerialized;
  /** The kiosk on which somebody orders. */
  workstation?: Workstation | null;
}

/** Only where the shop goes to people does it ask where that is. */
const typeFor = ({ allowedServiceTypeLocal, allowedServiceTypeOnSite }: Item) =>
  allowedServiceTypeOnSite === true && allowedServiceTypeLocal === false ? OrderType.ON_SITE : OrderType.LOCAL;

interface SaleState {
  order: Order | null;
  loading: boolean;
  /** Its total is that of before. */
  failed: boolean;
}

/**
 * What a shop offers, for its customers: goods go into the cart, and whatever takes an appointment leads to its hour. The
 * order has been begun by whoever opens this page.
 */
export class CustomerSale extends ScreenComponent<ScreenProps<SaleParams>, SaleState> {
  /**
   * Without an order begun beforehand this is null, and the page shows no more than its header.
   */
  override state: SaleState = { order: manager().getOrder(), loading: false, failed: false };
  protected picker = React.createRef<InstanceType<typeof SearchItemSelectorComponent>>();
  protected editor = React.createRef<InstanceType<typeof OrderItemEditSelectorComponent>>();
  /**
   * Only these two calls are asked of a cart, so another sheet that has them can take this ref.
   * That is why renderSale casts it for CustomerCart.
   */
  protected cart = React.createRef<{ present(): void; dismiss(): void }>();
  private isDiscarded = false;
  /**
   * While a calculation runs, failed keeps its last value. Once it settles, the order and both
   * flags are set together; a failure is logged and kept in the state, not thrown.
   */
  protected totals = new TotalsCycle({
    onLoading: () => this.setState({ loading: true }),
    onSettled: (order, { loading, failure }) => {
      if (failure) error('CustomerOrderSaleView/loadCaculations', failure);
      this.setState({ order, loading, failed: !!failure });
    },
    onOtherPrices: () => {},
    describeShown: () => this.describeShown(),
  });

  /** What the display beside this device is told besides the order. */
  protected describeShown(): Partial<CustomerDisplayUpdate> {
    // Nothing to add here. The totals ask through an arrow function, so an override in a subclass
    // is what gets called.
    return {};
  }

  override componentDidMount() {
    const { navigation } = this.props;
    this.listen(EventType.ORDER_TOTAL, () => this.totals.follow());
    // The screen for the hour changes the order while this one stays mounted below it, so mounting
    // alone would not be enough to show the outcome.
    this.releases.add(navigation.addListener('focus', this.showOrder));
    this.releases.add(watchWayBack(navigation, this.handleOnWayBack));
    this.later(0, () => this.editor.current?.ensureModifierGroupsLoaded());
    this.showOrder();
  }

  override componentWillUnmount() {
    // The hooks of the totals call setState on this component, so they are let go of before it is
    // gone.
    this.totals.release();
    super.componentWillUnmount();
  }

  // The cart -------------------------------------------------------------------------------------------------------------

  protected showOrder = () => {
    const order = manager().getOrder();
    // Without an order nothing is updated, and what was shown last stays on the page.
    if (!order) return;
    this.picker.current?.updateProducts({ order });
    this.setState({ order });
    this.totals.follow();
    // An emptied cart closes by itself. This also covers the last visit deleted inside the cart,
    // because change ends in showOrder.
    if (!countLines(order)) this.cart.current?.dismiss();
  };

  protected change = (run: (order: OrderManager) => void) => {
    // The flush comes before the change, so that run finds an order which already has what was
    // pressed. Somebody who taps an item and saves a note right after gets the item in first, then
    // the note, and both are shown together.
    this.picker.current?.flush();
    run(manager());
    this.showOrder();
  };

  handleOnSearchCompleted = (lines: readonly OrderProduct[]) => {
    // A refusal is the text for the dialog. The order is shown in either case, so after a refusal
    // the picker is brought back to what the order holds.
    const refusal = applyCart(lines);
    if (refusal) this.dialogComponent.current?.present({ title: refusal });
    this.showOrder();
  };

  /** False: the line is here already, or it is a visit, which has to have its hour. */
  handleOnItemAdded = (line: OrderProduct, lines: OrderProduct[]): boolean => {
    // Only a line without a reference gets one; a line that passes here twice keeps its first.
    line.orderReference ??= newUuid();
    // Where booksHours is false, a service goes on below just as goods do.
    if (line.item?.type === ItemType.SERVICE && this.booksHours) {
      this.book(line.item);
      return false;
    }
    if (!opensEditor(line.item, this.editor.current)) return true;
    // The line has to be in the order before the editor opens on it, so the lines are applied
    // first. Returning false afterwards keeps the picker from adding it a second time.
    this.handleOnSearchCompleted(lines);
    editAddedLine(line, this.editor.current);
    // The picker still has to finish once it gets the false, so the order is shown to it again
    // when this handler is over.
    this.later(0, this.showOrder);
    return false;
  };

  /** Whoever is in the shop already is served next. */
  protected booksHours = true;

  private book(item: Item) {
    // What was pressed just before is still on its way into the order.
    this.picker.current?.flush();
    const order = manager();
    // On-site allowed and local refused gives ON_SITE. With both allowed, or with either of them
    // not set, the visit is LOCAL.
    order.setOrderType(typeFor(item));
    order.initializeService(this.props.route.params?.professionalSerialized?.deserialize() ?? null);
    order.setItems([item]);
    // No params go along: the type, the person and the item have to be in the manager by now,
    // which is why they are set first.
    navigate(this.props.navigation, Screens.SERVICE_WHEN);
    // The catalog counts the visit once it has been booked.
    this.later(0, this.showOrder);
  }

  private handleOnPressService = (service: Service) => {
    this.cart.current?.dismiss();
    // The screen is the same as for a new visit and gets no params either, so the manager has to
    // know beforehand which visit is meant.
    manager().setServiceForEdition(service);
    navigate(this.props.navigation, Screens.SERVICE_WHEN);
  };

  // How it ends ----------------------------------------------------------------------------------------------------------

  handleOnPressComplete = () => {
    // Presses the picker still holds would otherwise be missing from the order when the request
    // opens.
    this.picker.current?.flush();
    navigate(this.props.navigation, Screens.ORDER_REQUEST);
  };

  /** Nobody loses by a slip what she has chosen. */
  protected handleOnWayBack = (event: WayBack) => {
    // Two cases may leave unasked: the sale was given up already, or there is nothing in it to
    // lose.
    if (this.isDiscarded || !hasSaleAtStake(manager())) return;
    // The dialog is answered later, so leaving is stopped right away. The action stays in the
    // event and is dispatched again once she confirms; if she keeps the order, nothing more
    // happens here.
    event.preventDefault();
    this.dialogComponent.current?.present({
      title: texts.order_request_discard,
      buttonPositiveTitle: texts.order_request_discard_action,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.order_request_keep,
      buttonPositiveOnPress: () => {
        // Set before the dispatch below, because the repeated action comes through this handler
        // again and has to get past it.
        this.isDiscarded = true;
        manager().release();
        // Sent after the release, so that whoever listens finds the manager released already.
        EventManager.getInstance().dispatchEvent(EventType.ORDER_INTERACTION_CHANGED, { order: null });
        this.props.navigation.dispatch(event.data.action);
      },
    });
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderCartButton(order: Order) {
    const count = order.getTotalItemCount();
    // With a count of 0 the whole bar is left out, and with it the button that presents the cart.
    if (!count) return null;
    // Only a count of exactly 1 takes the singular. With 3 items and a total that is still null,
    // the button has 3, the plural and an amount of 0.
    const items = count === 1 ? texts.kiosk_item_in_cart : texts.kiosk_items_in_cart;
    return (
      <BottomBar>
        <ButtonComponent
          title={`${count} ${items} · ${formatAmount(order.currency, order.total ?? 0)}`}
          onPress={() => this.cart.current?.present()}
          testID="customer-order-sale-cart"
        />
      </BottomBar>
    );
  }

  /**
   * The cart and the editor are rendered along with the picker, not when they are needed, because
   * they are opened through their refs.
   */
  protected renderSale(order: Order) {
    return (
      <>
        <View style={this.theme.flex_1}>
          <SearchItemSelectorComponent
            ref={this.picker}
            navigation={this.props.navigation as never}
            userId={order.userId}
            businessId={order.businessId}
            business={order.business}
            order={order}
            cashDiscounts={false}
            extended
            showSearchBar
            showCategories
            onCompleted={this.handleOnSearchCompleted}
            onItemAdded={this.handleOnItemAdded}
            testIDPrefix="customer-order-sale"
          />
        </View>
        {this.renderCartButton(order)}
        <CustomerCart
          ref={this.cart as React.Ref<InstanceType<typeof CustomerCart>>}
          order={order}
          onPressProduct={line => this.editor.current?.present(line, null)}
          onPressService={this.handleOnPressService}
          onDeleteService={service => this.change(one => one.deleteService(service.reference))}
          onNote={note => this.change(one => one.setNotes(note))}
          onPressComplete={this.handleOnPressComplete}
        />
        <OrderItemEditSelectorComponent
          ref={this.editor}
          onComplete={this.showOrder}
          testIDPrefix="customer-order-sale-editor"
        />
      </>
    );
  }

  override render() {
    const { order } = this.state;
    return this.frame(
      {
        title: order?.getOwnerName() ?? '',
        back: true,
        backTestID: 'customer-order-sale-back',
        testIDPrefix: 'customer-order-sale',
      },
      order && this.renderSale(order),
    );
  }
}

/**
 * Screens get the wrapped component. The bare class is exported by name as well, with protected
 * members that a subclass can use or override.
 */
export default withAppearance(CustomerSale);
