/*
 * Shows the draft order held by the shared OrderManager, lets its type, address, persons and
 * payment be changed, and on a swipe goes on to the confirmation page. A change runs against the
 * manager first and then through refresh, which copies the order back into state and has the
 * totals cycle follow it; the swipe stays disabled while totals load. Nothing is sent here: the
 * next page is given just the wish for a tax receipt and the order status, while the order itself
 * stays in the manager.
 */
import React from 'react';
import { ScrollView, Text, View } from 'react-native';
import AddressListSelectorComponent from '@/features/customers/AddressListSelectorComponent';
import { OrderManager } from '@/features/draft/OrderManager';
import OrderTotalsComponent from '@/features/orders/OrderTotalsComponent';
import { TotalsCycle, type TotalsState } from '@/features/sale/TotalsCycle';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { EventType } from '@/foundation/EventManager';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { legal } from '@/foundation/texts/legal';
import { orderRequest } from '@/foundation/texts/orders/orderRequest';
import { store } from '@/foundation/texts/presences/store';
import type { Customer } from '@/models/customers/Customer';
import type { Order, OrderStatus, PaymentAcceptType } from '@/models/orders/Order';
import type { Service } from '@/models/orders/Service';
import { OrderType } from '@/models/orders/values';
import type { PaymentMethod } from '@/models/payments/PaymentMethod';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ButtonSwipeComponent from '@/ui/controls/ButtonSwipeComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import BottomBar from '@/ui/parts/BottomBar';
import Section from '@/ui/parts/Section';
import { OrderLinesSection } from './OrderLinesSection';
import PaymentChoice from './PaymentChoice';
import PersonChoice from './PersonChoice';
import TaxReceiptChoice from './TaxReceiptChoice';

const texts = textsOf(orderRequest, legal, store);
const manager = () => OrderManager.getInstance();
/**
 * The types for which an address is required before the order can go on. Null is part of the
 * element type so that includes can also be asked about an order without a type.
 */
const TO_HER: (OrderType | null)[] = [OrderType.DELIVERY, OrderType.ON_SITE];
const BACK_MS = 1_000;

/**
 * SendingParams extends these, so a field added here is part of what RequestSending can be opened
 * with, too.
 */
export interface RequestParams {
  requestTaxReceipt?: boolean;
  /** With which the order is to be sent, where it is not a mere wish. */
  orderStatus?: OrderStatus;
}

interface State {
  order: Order | null;
  /**
   * Only the progress and the failure of the totals; the sums on the page are read from the order.
   */
  totals: Pick<TotalsState, 'loading' | 'failure'>;
  requestTaxReceipt: boolean;
}

const styles = (colors: Palette) => ({
  legal: {
    marginHorizontal: 24,
    marginTop: 16,
    fontFamily: FontFamily.regular,
    fontSize: 14,
    color: colors.secondaryText,
  },
  link: { color: colors.secondaryAccent, textDecorationLine: 'underline' },
});

/** All that a customer is about to ask for: what, when, where and how she pays. */
class OrderSummaryView extends ScreenComponent<ScreenProps<RequestParams>, State> {
  /**
   * Loading starts as true, so the swipe is disabled from the first render until the totals have
   * settled.
   */
  override state: State = {
    order: manager().getOrder(),
    totals: { loading: true, failure: null },
    requestTaxReceipt: false,
  };
  private addresses = React.createRef<InstanceType<typeof AddressListSelectorComponent>>();
  private payment = React.createRef<InstanceType<typeof PaymentChoice>>();
  private swipe = React.createRef<InstanceType<typeof ButtonSwipeComponent>>();
  /**
   * A new load clears the failure of the one before. Settling sets order and totals in one go, so
   * that new sums are not drawn beside an old failure.
   */
  private totals = new TotalsCycle({
    onLoading: () => this.setState({ totals: { loading: true, failure: null } }),
    onSettled: (order, totals) => this.setState({ order, totals }),
    onOtherPrices: () => {},
  });

  /**
   * The order is read again on mounting, on an ORDER_TOTAL event and whenever the page regains
   * focus, because the pages opened from here work on the same order in the manager.
   */
  override componentDidMount() {
    this.listen(EventType.ORDER_TOTAL, this.refresh);
    this.releases.add(this.props.navigation.addListener('focus', this.refresh));
    this.refresh();
  }

  /**
   * The cycle holds callbacks that set the state of this view, so it is released together with it.
   */
  override componentWillUnmount() {
    this.totals.release();
    super.componentWillUnmount();
  }

  /** Other pages change the order, too: where a visit has gone from it, the goods that stay are still fetched. */
  private refresh = () => {
    const order = manager().getOrder();
    // A LOCAL order without a visit becomes TAKE_OUT; one that still has a visit, or is of another
    // type, is left alone.
    if (order?.type === OrderType.LOCAL && !order.getServiceCount()) manager().setOrderType(OrderType.TAKE_OUT);
    // Asks the manager again, as the order read above may be out of date once its type has been
    // set.
    this.setState({ order: manager().getOrder() });
    // Comes after the correction of the type, so that the totals are those of the corrected order.
    this.totals.follow();
  };

  /**
   * Pairs a change of the order with a refresh. Without the second step the manager would hold the
   * new value while the page and its totals showed the old one until the next refresh.
   */
  private change(run: (order: OrderManager) => void) {
    run(manager());
    this.refresh();
  }

  // What people do -------------------------------------------------------------------------------------------------------

  private handleOnPayment = (acceptType: PaymentAcceptType, card: PaymentMethod | null) =>
    this.change(order => order.setPayment(acceptType, card));

  /**
   * The address is set when the selector calls back, not when it opens, and goes through change so
   * that the totals follow the new place, too.
   */
  private handleOnPressAddress = () =>
    this.addresses.current?.presentOwn(address => this.change(order => order.setAddress(address)));

  /**
   * The visit is named to the manager by its reference; a person of null makes it the customer's
   * own.
   */
  private handleOnPerson = ({ reference }: Service, person: Customer | null) =>
    this.change(order => order.setServiceRelatedPersonCustomer(reference, person));

  /** Whoever wants it brought says where to. */
  private handleOnPressType(type: OrderType) {
    // The type is set before the address is asked for. If she closes the list without choosing,
    // the order remains a delivery, and handleOnPressContinue holds it back until there is an
    // address.
    this.change(order => order.setOrderType(type));
    if (type === OrderType.DELIVERY && !manager().getOrder()?.address) this.handleOnPressAddress();
  }

  /**
   * The manager has to know which visit is meant before the page for the hour opens. On the way
   * back the focus listener brings the new hour in.
   */
  private handleOnPressService = (service: Service) => {
    manager().setServiceForEdition(service);
    navigate(this.props.navigation, Screens.SERVICE_WHEN);
  };

  /**
   * Looks for reasons to stay and shows the first one found: nothing ordered, no address, a card
   * needed, failed totals. An empty delivery without an address is thus told of its emptiness
   * alone.
   */
  private handleOnPressContinue = () => {
    const { order, totals, requestTaxReceipt } = this.state;
    // A missing order counts as empty, too, so the checks below that take an order for granted are
    // not reached without one.
    const isEmpty = !order || order.getServiceCount() + order.getProductsCount() === 0;
    const missing =
      (isEmpty && texts.order_request_empty) ||
      (TO_HER.includes(order!.type) && !order!.address && texts.order_request_address_missing) ||
      (this.payment.current?.needsCard() && texts.store_card_needed) ||
      (totals.failure ? connectionErrorTitle(totals.failure) : null);
    // After a failure the swipe doubles as a retry: the totals are loaded again even where another
    // reason is the one shown.
    if (totals.failure) this.totals.load();
    if (missing) {
      this.dialogComponent.current?.present({ title: missing });
      // Puts the button back, so that she can swipe again once the reason is gone.
      this.swipe.current?.reset();
      return;
    }
    const { orderStatus } = this.props.route.params ?? {};
    navigate(this.props.navigation, Screens.ORDER_CONFIRMATION, { requestTaxReceipt, orderStatus });
    // The reset waits a second, while the next page opens, and leaves the button ready for
    // somebody who comes back.
    this.later(BACK_MS, () => this.swipe.current?.reset());
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  /** Where a shop comes to people, they say whether it has to. */
  private canChoosePlace = (order: Order) =>
    order.business?.entityMeta?.allowedServiceTypeOnsite === true && !order.getServiceCount();

  /**
   * Draws nothing where the order stays at the shop and no choice is offered, the address alone
   * where the place is settled, as with ON_SITE and a visit, and otherwise the two options, with
   * the address below them if it is to be brought.
   */
  private renderPlace(order: Order) {
    const isToHer = TO_HER.includes(order.type);
    const hasChoice = this.canChoosePlace(order);
    if (!isToHer && !hasChoice) return null;
    // Marks an option by comparing two booleans. With ON_SITE, isToHer is true, so the delivery
    // option is marked though the type differs; with TAKE_OUT both sides are false for the pick-up
    // option, and that one is marked.
    const option = (type: OrderType, icon: string, title: string) => (
      <OptionRowComponent
        selectable
        selected={isToHer === (type === OrderType.DELIVERY)}
        icon={icon}
        title={title}
        onPress={() => this.handleOnPressType(type)}
        testID={`order-request-${type}`}
      />
    );
    return (
      <Section title={hasChoice ? texts.order_request_how : texts.order_request_where}>
        {hasChoice && option(OrderType.TAKE_OUT, 'shopping-outline', texts.order_request_pick_up)}
        {hasChoice && option(OrderType.DELIVERY, 'moped-outline', texts.order_request_bring)}
        {isToHer && (
          <OptionRowComponent
            icon="map-marker-outline"
            title={order.address?.getSanitizedText() || texts.order_request_address}
            onPress={this.handleOnPressAddress}
            testID="order-request-address"
          />
        )}
      </Section>
    );
  }

  /**
   * The address from the texts is a template into which the site is filled. The key is needed
   * because the link ends up in the array that renderDisclaimer builds.
   */
  private renderLink(title: string, address: string) {
    const url = fillText(address, { site: DeveloperConstants.TANDREL_SITE });
    return (
      <Text
        key={title}
        style={this.styles.link}
        role="link"
        onPress={() => navigate(this.props.navigation, Screens.WEBVIEW, { title, url })}
      >
        {title}
      </Text>
    );
  }

  private renderDisclaimer(order: Order) {
    // One visit is enough for the words about cancellation, even with goods beside it.
    const text = order.getServiceCount() ? texts.order_cancellation_disclousure : texts.order_products_disclousure;
    const links: Record<string, React.ReactNode> = {
      '%tos%': this.renderLink(texts.legal_tos_title, texts.legal_tos_url),
      '%privacy%': this.renderLink(texts.legal_privacy_title, texts.legal_privacy_url),
    };
    // The group in the pattern makes split keep the marks: "a %tos% b" gives "a ", "%tos%" and "
    // b", of which the middle one is swapped for its link and the others stay text.
    return <Text style={this.styles.legal}>{text.split(/(%tos%|%privacy%)/).map(part => links[part] ?? part)}</Text>;
  }

  /**
   * Draws from the order in state, except for isPaymentChosen, which is asked of the manager at
   * each render. That works because changes made here go through refresh, whose setState draws the
   * page again.
   */
  private renderOrder(order: Order) {
    const { navigation } = this.props;
    const { currency, subtotal, discount, tax: taxes, tip, total, taxDetails } = order;
    return (
      <ScrollView style={this.theme.flex_1} contentContainerStyle={this.theme.pb24}>
        <View style={this.theme.tablet_center}>
          <OrderLinesSection order={order} onPressService={this.handleOnPressService} testID="order-request" />
          <PersonChoice
            services={order.services ?? []}
            navigation={navigation}
            onChange={this.handleOnPerson}
            testID="order-request-person"
          />
          {this.renderPlace(order)}
          <PaymentChoice
            ref={this.payment}
            order={order}
            businessId={order.businessId}
            userId={order.userId}
            currency={currency}
            card={order.paymentMethod}
            isChosen={manager().isPaymentChosen}
            note={order.getServiceCount() ? texts.order_request_card_visit : texts.order_request_card_goods}
            navigation={navigation}
            onChange={this.handleOnPayment}
            testID="order-request-payment-method-change"
          />
          <TaxReceiptChoice
            businessCode={order.business?.code}
            active={this.state.requestTaxReceipt}
            navigation={navigation}
            onChange={requestTaxReceipt => this.setState({ requestTaxReceipt })}
            testID="order-request-tax-receipt"
          />
          <Section title={texts.word_total}>
            <OrderTotalsComponent {...{ currency, subtotal, discount, tax: taxes, tip, total, taxDetails }} />
          </Section>
          {this.renderDisclaimer(order)}
        </View>
      </ScrollView>
    );
  }

  /**
   * Without an order only the frame is drawn. The address list, the payment and the swipe are then
   * not mounted and their refs are empty, hence the optional calls in the handlers.
   */
  override render() {
    const { order, totals } = this.state;
    return this.frame(
      {
        title: order?.getOwnerName() || texts.order_request_title,
        back: true,
        backTestID: 'order-request-back',
        testIDPrefix: 'order-request',
      },
      order && (
        <>
          <AddressListSelectorComponent ref={this.addresses} />
          {this.renderOrder(order)}
          <BottomBar>
            <ButtonSwipeComponent
              ref={this.swipe}
              title={texts.order_swipe}
              hint={texts.order_swipe_hint}
              submittedTitle={texts.order_submitted}
              disabled={totals.loading}
              onSubmit={this.handleOnPressContinue}
              testID="order-request-swipe"
            />
          </BottomBar>
        </>
      ),
    );
  }
}

export default withAppearance(OrderSummaryView, styles);
