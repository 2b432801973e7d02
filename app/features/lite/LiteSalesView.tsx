/*
 * Draws the selling screen of the simple till: a header, a row of actions, the product picker, and
 * a summary with notices, the total and the pay button. The sale itself lives in OrderManager, and
 * the state holds only the order last read from it with readSale, so a change to the cart is
 * written there first and then read back. Products come in through the picker, a custom-line event
 * or a refused checkout named in the route. The notices about waiting, failed and undecided
 * checkouts come from LiteCheckoutManager and are recounted whenever it reports a change.
 */
import React from 'react';
import { Dimensions, Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { EntityOptionsApi } from '@/api/entityOptions';
import { LiteCheckoutManager } from '@/features/checkout/LiteCheckoutManager/LiteCheckoutManager';
import MissingAddress from '@/features/customers/MissingAddress';
import { fromMinor } from '@/features/draft/liteCart';
import { OrderFlow, OrderManager } from '@/features/draft/OrderManager';
import SearchItemSelectorComponent from '@/features/picker/SearchItemSelectorComponent/SearchItemSelectorComponent';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { sellAgain } from '@/features/sale/sellAgain';
import { EventManager, type EventPayload, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { addressWords } from '@/foundation/texts/addressWords';
import { textsOf } from '@/foundation/texts/Localization';
import { liteTill } from '@/foundation/texts/lites/liteTill';
import { order as orderTexts } from '@/foundation/texts/orders/order';
import { printer } from '@/foundation/texts/printers/printer';
import { sale } from '@/foundation/texts/sales/sale';
import { sumOf } from '@/models/amounts';
import type { Order } from '@/models/orders/Order';
import { OrderProduct } from '@/models/orders/OrderProduct';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { fetchAhead } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { LayoutColumns, LayoutItemDirection } from '@/ui/base/AppearanceManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { LitePalette } from '@/ui/base/LitePalette';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import BottomSheetSafeAreaMarginComponent from '@/ui/sheets/BottomSheetSafeAreaMarginComponent';
import { LitePayButton } from './LitePayButton';
import styles from './LiteSalesView.styles';
import { beginSale, readSale, totalsOf } from './liteSale';
import { formatMinor } from './minor';

const texts = textsOf(addressWords, liteTill, orderTexts, printer, sale);

/** Lower screens, as of payment terminals, have the search behind its icon. */
const LOW = 700;
/** A sale that was begun can be ended without a network. */
const AHEAD = [Screens.LITE_CHARGE, Screens.LITE_RESULT, Screens.LITE_AMOUNT_SALE];

interface Params {
  /**
   * Looked at once, while the first state is built. Setting it on a screen that is already mounted
   * begins nothing.
   */
  freshSale?: boolean;
  /** A sale that was paid and refused: what it held is sold again. */
  checkoutId?: string;
}

/**
 * What a notice needs of a checkout: the id to set it aside and the amount to show and ask about.
 */
interface Checking {
  checkoutId: string;
  totalMinor: number;
}

interface State {
  order: Order;
  /**
   * Leaves out checkouts that are being charged at this moment.
   */
  pendingCount: number;
  /**
   * Counts only the failed checkouts that isOfHere lets through.
   */
  failedCount: number;
  /** Nobody knows yet whether these cards have paid. */
  checking: Checking[];
  /**
   * Matters on low windows only; on higher ones the search bar is shown whatever this says.
   */
  isSearching: boolean;
}

/**
 * Looked up at each call, so nothing is asked of the managers while the module loads.
 */
const checkouts = () => LiteCheckoutManager.getInstance();
const app = () => ApplicationManager.getInstance();

/** A sale with two thumbs: what is sold, what it costs and the way on are seen together. */
class LiteSalesView extends ScreenComponent<ScreenProps<Params>, State> {
  /**
   * Needed to flush the picker from outside. It is null until the picker is mounted, hence the
   * optional calls, and it follows to the new instance when the key in render changes.
   */
  private catalog = React.createRef<InstanceType<typeof SearchItemSelectorComponent>>();

  /**
   * Runs while the instance is being built, so the first render already has an order. begin has to
   * stay an ordinary method: an arrow function in a field further down would not exist yet at this
   * point.
   */
  override state: State = { order: this.begin(), pendingCount: 0, failedCount: 0, checking: [], isSearching: false };

  /**
   * With freshSale a sale is begun even if one is open. Otherwise readSale goes on with the open
   * one and begins another only where there is none.
   */
  private begin() {
    if (this.props.route.params?.freshSale) beginSale();
    return readSale();
  }

  override componentDidMount() {
    // This screen stays mounted beneath the ones it opens, so coming back does not build it again;
    // the focus event is what reads the sale anew.
    this.releases.add(this.props.navigation.addListener('focus', this.refreshSaleMode));
    // Keeps the notices right after this screen has started a retry or set a charge aside, as
    // neither of those counts again by itself.
    this.releases.add(checkouts().watch(() => this.count()));
    this.listen(EventType.ORDER_CUSTOMER, this.refreshSaleMode);
    this.listen(EventType.LITE_CUSTOM_LINE, this.handleCustomLine);
    this.retryPending();
    this.refreshTaxIncluded();
    fetchAhead(AHEAD);
  }

  /**
   * The argument holds the previous props. Comparing the ids keeps an ordinary state change from
   * opening the same sale twice: from undefined to "a" opens it, and from "a" back to undefined is
   * passed over because the new id is empty.
   */
  override componentDidUpdate({ route }: ScreenProps<Params>) {
    const { checkoutId } = this.props.route.params ?? {};
    if (checkoutId && checkoutId !== route.params?.checkoutId) this.openRefused(checkoutId);
  }

  // What waits -----------------------------------------------------------------------------------------------------------

  private retryPending = () => {
    // Counting starts before the retry, so the notices need not wait for the network.
    this.count();
    checkouts().retryPending();
  };

  /**
   * Loads the three lists together and sets their numbers in one go. If one of them fails to load,
   * the failure is logged and the earlier numbers stay on the screen.
   */
  private count() {
    // Taken before loading and asked again afterwards, so that a slow answer cannot overwrite that
    // of a later count.
    const isCurrent = this.turn('count');
    Promise.all([checkouts().loadPending(), checkouts().loadChecking(), checkouts().loadFailed()]).then(
      ([pending, unknown, failed]) => {
        const checking = unknown.map(({ checkoutId, totals }) => ({ checkoutId, totalMinor: totals.totalMinor }));
        // A checkout in the middle of its charge is no cause for a notice: of three pending ones
        // with one charging, two are counted.
        const waiting = pending.filter(({ isCharging }) => !isCharging);
        // Another business deals with its own.
        const failedCount = failed.filter(checkouts().isOfHere).length;
        if (isCurrent()) this.setState({ pendingCount: waiting.length, failedCount, checking });
      },
      failure => error('LiteSalesView/count', failure),
    );
  }

  /**
   * Only the negative button has a handler. Choosing to wait changes nothing here, and the notice
   * stays until a recount no longer finds the checkout.
   */
  private handleChecking = ({ checkoutId, totalMinor }: Checking) =>
    this.dialogComponent.current?.present({
      title: `${texts.formatString(texts.lite_checkout_checking_question, formatMinor(totalMinor))}\n${texts.lite_checkout_checking_text}`,
      buttonPositiveTitle: texts.lite_checkout_wait,
      buttonNegativeTitle: texts.lite_checkout_not_charged,
      buttonNegativeOnPress: () =>
        this.act('LiteSalesView/setAsideCharge', () => checkouts().setAsideCharge(checkoutId)),
    });

  // The cart -------------------------------------------------------------------------------------------------------------

  /** Another screen may have changed the sale or its customer, and somebody in the back office how prices are meant. */
  private refreshSaleMode = () => {
    // Read from OrderManager and not from the state, which still holds the order from before the
    // other screen was opened.
    this.setState({ order: readSale() });
    this.refreshTaxIncluded();
  };

  /** Without an answer, what this device knows stays in force. */
  private async refreshTaxIncluded() {
    const owner = app().getOwner();
    // Without an owner there is nobody to ask the options for, and the total keeps following the
    // option already known.
    if (!owner) return;
    const { userId, businessId } = owner;
    const isCurrent = this.turn('tax');
    try {
      const options = await ConnectionManager.getInstance(EntityOptionsApi).retrieveEntityOptions(userId, businessId);
      // A later refresh has taken over, so this answer is neither applied nor drawn.
      if (!isCurrent()) return;
      // Has to come before the redraw, because totalsOf reads the tax option from
      // ApplicationManager while rendering.
      app().applyEntityOptionsLocally(userId, businessId, options);
      // The tax option is not part of the state, so React would not notice that the total has
      // changed.
      this.forceUpdate();
    } catch (failure) {
      error('LiteSalesView/refreshTaxIncluded', failure);
    }
  }

  /**
   * Takes the whole list of products, not a difference. The picker, a custom line and clearing the
   * cart all end here, so the rule about the refused checkout below holds for each of them.
   */
  private handleProductsChanged = (products: OrderProduct[]) => {
    const manager = OrderManager.getInstance();
    manager.setProductsUnassigned(products);
    // A refused sale that was taken out again still has to be entered.
    if (!products.length) manager.refusedCheckoutId = null;
    // Reads the order back after writing, so that the state shows what OrderManager now holds.
    this.setState({ order: readSale() });
  };

  private handleCustomLine = (line: EventPayload<'LITE_CUSTOM_LINE'>) => {
    // The new list is built from the stored sale. Selections that the picker has not handed over
    // yet would be missing from it, so they are flushed first.
    this.catalog.current?.flush();
    // The line goes to the end of the cart: with two lines there, the list handed on has three and
    // the custom one is last.
    this.handleProductsChanged([...(readSale().products ?? []), new OrderProduct().deserialize(line)]);
  };

  /** It takes the place of the cart, so nobody loses that unasked. */
  private openRefused(checkoutId: string) {
    // Cleared at once, so that the same checkout can be asked for again later; an unchanged id
    // would not be noticed in componentDidUpdate.
    this.props.navigation.setParams({ checkoutId: undefined });
    // Has to come before the check below, so that a product pressed just now counts as something
    // to lose.
    this.catalog.current?.flush();
    // An empty cart loses nothing, so no question is asked.
    if (!readSale().products?.length) return this.sellAgain(checkoutId);
    this.dialogComponent.current?.present({
      title: texts.sale_discard_for_refused,
      buttonPositiveTitle: texts.sale_discard_short,
      buttonPositiveStyle: this.theme.background_destructive,
      // The cart is replaced only after this press. Keeping it needs no handler, since the
      // parameter is already gone and the question does not come back by itself.
      buttonPositiveOnPress: () => this.sellAgain(checkoutId),
      buttonNegativeTitle: texts.sale_keep,
    });
  }

  /**
   * The bare sellAgain inside is the imported function, not this method. It is given a callback
   * that puts the lines into OrderManager directly, without handleProductsChanged, so the order is
   * read back into the state in a step of its own.
   */
  private sellAgain(checkoutId: string) {
    this.act(
      'LiteSalesView/sellAgain',
      () => sellAgain(checkoutId, lines => OrderManager.getInstance().setProductsUnassigned(lines)),
      () => this.setState({ order: readSale() }),
    );
  }

  /**
   * Empties the cart by handing over an empty list, which also makes the sale forget the refused
   * checkout it came from.
   */
  private handleClearCart = () =>
    this.dialogComponent.current?.present({
      title: texts.order_clear_cart_confirm,
      buttonPositiveTitle: texts.order_clear_cart,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonPositiveOnPress: () => this.handleProductsChanged([]),
      buttonNegativeTitle: texts.word_cancel,
    });

  /**
   * Nothing is awaited here. The chosen customer shows up through the ORDER_CUSTOMER event or when
   * this screen regains focus.
   */
  private handleCustomer = () => navigate(this.props.navigation, Screens.ORDER_CUSTOMER, { flow: OrderFlow.SALE });

  private handlePrintProforma = async () => {
    this.catalog.current?.flush();
    // Read after the flush and from OrderManager, because this.state may not have caught up within
    // the same press.
    const order = readSale();
    // An empty cart prints nothing and says nothing.
    if (!order.products?.length) return;
    const { subtotalMinor, taxMinor, totalMinor } = totalsOf(order);
    // The names on the left have to stay in the order of the array on the right, or the ticket
    // would show one amount in place of another.
    const [subtotal, tax, total] = [subtotalMinor, taxMinor, totalMinor].map(fromMinor);
    await this.act('LiteSalesView/handlePrintProforma', async () => {
      // The printer is looked for first; without one a dialog says so and no ticket is sent.
      if (await PrinterManager.getInstance().getBluetoothDevice())
        await PrinterManager.getInstance().printLiteTicket(order.copyWith({ subtotal, tax, total }), 'proforma');
      else this.dialogComponent.current?.present({ title: texts.printer_not_available });
    });
  };

  /** What was pressed a moment ago is charged, too. */
  private handleCharge = () => {
    // The charge screen is given no cart in its parameters, so the sale in OrderManager has to be
    // complete before it opens.
    this.catalog.current?.flush();
    navigate(this.props.navigation, Screens.LITE_CHARGE, {});
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderHeader(units: number) {
    // Null stands for no customer of one's own and gives the plain icon and the label for adding
    // one. The cart count beside it is also the button that clears the cart, switched off at zero
    // units.
    const chosen = this.customerName();
    return (
      <View style={this.styles.header}>
        <Text style={this.styles.brand} accessibilityRole="header">
          {texts.lite_onboarding_brand}
        </Text>
        <Touchable
          style={[this.styles.cart, units <= 0 && this.styles.cart_empty]}
          disabled={units <= 0}
          onPress={this.handleClearCart}
          hitSlop={6}
          testID="lite-sales-clear-cart"
        >
          <Text style={this.styles.cart_text}>{texts.formatString(texts.lite_sale_cart, units)}</Text>
        </Touchable>
        <Touchable
          style={[this.styles.icon, !!chosen && this.styles.icon_chosen]}
          onPress={this.handleCustomer}
          accessibilityLabel={chosen ?? texts.lite_sale_add_customer}
          testID="lite-sales-customer"
        >
          <Icon name={chosen ? 'account-check' : 'account-plus-outline'} color={LitePalette.icon} />
        </Touchable>
        <Touchable
          style={this.styles.icon}
          onPress={() => navigate(this.props.navigation, Screens.LITE_SETTINGS, {})}
          accessibilityLabel={texts.lite_sale_settings}
          testID="lite-sales-open-settings"
        >
          <Icon name="cog-outline" color={LitePalette.icon} />
        </Touchable>
      </View>
    );
  }

  /**
   * The default customer counts as none, so both cases give null and the callers fall back to the
   * text for adding a customer.
   */
  private customerName() {
    const { requestCustomer } = this.state.order;
    return requestCustomer && !requestCustomer.default ? requestCustomer.getFullName() : null;
  }

  /**
   * isLow is handed in by render, so that this search button and the search bar of the picker
   * follow the same measurement.
   */
  private renderActions(isLow: boolean) {
    const chosen = this.customerName();
    const { isSearching } = this.state;
    return (
      <View style={this.styles.actions}>
        {isLow && (
          <Touchable
            style={[this.styles.action, this.styles.action_small, isSearching && this.styles.action_chosen]}
            onPress={() => this.setState({ isSearching: !isSearching })}
            accessibilityLabel={texts.word_search}
            testID="lite-sales-search"
          >
            <Icon name="magnify" size={22} color={LitePalette.icon} />
          </Touchable>
        )}
        <Touchable
          style={[this.styles.action, !!chosen && this.styles.action_chosen]}
          onPress={this.handleCustomer}
          testID="lite-sales-customer-5"
        >
          <Icon name={chosen ? 'account-check' : 'account-plus-outline'} size={20} color={LitePalette.icon} />
          <Text style={this.styles.action_text} numberOfLines={1}>
            {chosen ?? texts.lite_sale_add_customer}
          </Text>
        </Touchable>
        <Touchable style={this.styles.action} onPress={this.handlePrintProforma} testID="lite-sales-print-proforma">
          <Icon name="printer-outline" size={20} color={LitePalette.icon} />
          <Text style={this.styles.action_text} numberOfLines={1}>
            {texts.lite_sale_proforma}
          </Text>
        </Touchable>
      </View>
    );
  }

  /**
   * Without onPress the row is disabled and has no chevron. The icon serves as the key as long as
   * a kind of notice appears once; undecided checkouts share an icon and so pass their own id.
   */
  private renderNotice(icon: string, text: string, onPress?: () => void, key = icon) {
    return (
      <Touchable
        key={key}
        style={this.styles.notice}
        disabled={!onPress}
        onPress={onPress}
        testID={`lite-sales-${icon}`}
      >
        <Icon name={icon} size={20} color="#c77700" />
        <Text style={this.styles.notice_text}>{text}</Text>
        {onPress && <Icon name="chevron-right" size={20} color={LitePalette.chevron} />}
      </Touchable>
    );
  }

  /**
   * lines counts the rows of the cart and units adds up their quantities: two rows with quantities
   * 3 and 1 give 2 lines and 4 units.
   */
  private renderSummary(lines: number, units: number) {
    const { pendingCount, failedCount, checking, order } = this.state;
    // Worked out at each render and kept nowhere, which is why a forced redraw is enough after the
    // tax option has changed.
    const { totalMinor } = totalsOf(order);
    // One text for both the total and the pay button, so the two show the same amount. At a total
    // of zero or less the button is disabled.
    const total = formatMinor(totalMinor);
    return (
      <View style={this.styles.summary}>
        {checking.map(one =>
          this.renderNotice(
            'credit-card-clock-outline',
            texts.formatString(texts.lite_checkout_checking, formatMinor(one.totalMinor)),
            () => this.handleChecking(one),
            one.checkoutId,
          ),
        )}
        {pendingCount > 0 &&
          this.renderNotice('cloud-upload-outline', texts.formatString(texts.lite_checkout_pending, pendingCount))}
        {failedCount > 0 &&
          this.renderNotice('cloud-alert', texts.formatString(texts.lite_checkout_failed_count, failedCount), () =>
            EventManager.getInstance().dispatchEvent(EventType.REFUSED_SALES_WANTED),
          )}
        <MissingAddress customer={order.requestCustomer}>
          {add => this.renderNotice('map-marker-outline', texts.address_missing, add)}
        </MissingAddress>
        <View style={this.styles.sum}>
          <View style={this.theme.flex_1}>
            <Text style={this.styles.count} numberOfLines={1}>
              {texts.formatString(texts.lite_sale_summary, lines, units)}
            </Text>
            <Text style={this.styles.caption} numberOfLines={1}>
              {texts.lite_sale_total_included}
            </Text>
          </View>
          <Text style={this.styles.total} testID="lite-sales-total">
            {total}
          </Text>
        </View>
        <LitePayButton
          title={texts.formatString(texts.lite_charge_amount, total)}
          disabled={totalMinor <= 0}
          onPress={this.handleCharge}
          testID="lite-sales-charge"
        />
        <BottomSheetSafeAreaMarginComponent type="bottom" />
      </View>
    );
  }

  override render() {
    const { order, isSearching } = this.state;
    const products = order.products ?? [];
    const units = sumOf(products, ({ quantity }) => quantity);
    // Measured at each render: a height of 699 is low, 700 is not.
    const isLow = Dimensions.get('window').height < LOW;
    // The key of the picker turns from "false" to "true" when the search is opened on a low
    // window, so React mounts a new picker and drops the inner state of the old one. On a higher
    // window the key stays "false" and the picker is kept.
    return this.frame(
      null,
      <View style={this.styles.page}>
        <BottomSheetSafeAreaMarginComponent type="top" />
        {this.renderHeader(units)}
        {this.renderActions(isLow)}
        <SearchItemSelectorComponent
          ref={this.catalog}
          key={String(isLow && isSearching)}
          testIDPrefix="lite-sales-products-changed"
          navigation={this.props.navigation}
          userId={app().getUser()?.id}
          businessId={app().getBusiness()?.id}
          order={order}
          catalogMenuId={order.catalogMenuId}
          extended
          fillContent
          showCategories
          showSearchBar={!isLow || isSearching}
          showSalesCategories
          liteCatalog
          clearSearchAfterSelection
          showSections={false}
          validateOverlaps={false}
          cashDiscounts={false}
          catalogTopSpacing={12}
          itemColumnLayout={LayoutColumns.TWO}
          itemLayoutDirection={LayoutItemDirection.VERTICAL}
          onPressLiteCustomAmount={() => navigate(this.props.navigation, Screens.LITE_AMOUNT_SALE, {})}
          onCompleted={this.handleProductsChanged}
        />
        {this.renderSummary(products.length, units)}
      </View>,
    );
  }
}

export default withAppearance(LiteSalesView, styles);
