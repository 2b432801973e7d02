/*
 * Asks which products and services of an order are to be refunded. The order and its earlier
 * refunds are read from the route once, when the screen is created, and from them come the lists
 * of what can still be returned. Ticking a row changes the ids in the state, and the way on passes
 * these ids to the next step along with everything the route brought. If nothing is left to
 * refund, a card says so in place of the lists.
 */
import { formatAmount } from '@/foundation/format/money';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { refund } from '@/foundation/texts/refund';
import type { Order, OrderSerialized } from '@/models/orders/Order';
import { OrderRefund } from '@/models/orders/OrderRefund';
import type { Currency } from '@/models/places/Currency';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import Section from '@/ui/parts/Section';
import { mayRefund } from './refundActs';
import StepPage from './StepPage';
import TickRow from './TickRow';

const texts = textsOf(refund);

/** The sale that goods come back from, with what has come back before. */
export interface RefundedOrder {
  orderSerialized: OrderSerialized;
  /** A list as JSON. */
  orderRefundsSerialized: string;
  currency?: Currency | null;
}

/**
 * Counterpart of the JSON.stringify in refundItemsAction. Each plain record becomes an OrderRefund
 * again, because the methods of the class do not survive JSON. A missing text counts as an empty
 * list.
 */
export const readRefunds = (text: string | undefined): OrderRefund[] =>
  JSON.parse(text ?? '[]').map((record: object) => new OrderRefund().deserialize(record));

interface State {
  /**
   * Held as numbers, like the service ids below. The ticks are looked up with includes(), which
   * compares strictly, so an id kept as a string would not be found.
   */
  productIds: number[];
  serviceItemIds: number[];
  /** Everything comes back, each unit of it. */
  isWhole: boolean;
}

/**
 * Gives a new array and leaves the old one untouched: 7 on [4, 7] gives [4], and 9 on [4, 7] gives
 * [4, 7, 9].
 */
const toggled = (ids: number[], id: number) => (ids.includes(id) ? ids.filter(one => one !== id) : [...ids, id]);

/** First step of a refund by item: which lines of the order. */
class RefundSelectProductsView extends ScreenComponent<ScreenProps<RefundedOrder>, State> {
  override state: State = { productIds: [], serviceItemIds: [], isWhole: false };
  /**
   * Has to stand above the lists of products and services: field initialisers run from top to
   * bottom, and those lists read the order and the refunds.
   */
  private order: Order | null = this.props.route.params?.orderSerialized?.deserialize() ?? null;
  private refunds = readRefunds(this.props.route.params?.orderRefundsSerialized);

  /**
   * Lines with nothing left are dropped here, so a product with 2 left gets a row and one with 0
   * does not. Without an order the list is empty.
   */
  private products = (this.order?.products ?? []).flatMap(line => {
    const left = this.order!.getRemainingRefundQuantity(line, this.refunds);
    return left > 0 ? [{ id: Number(line.id), name: line.name ?? '', left }] : [];
  });
  private serviceItems = this.order?.getRefundableServiceItems(this.refunds) ?? [];

  override componentDidMount() {
    if (!this.order || !mayRefund()) this.props.navigation.goBack();
  }

  /**
   * Comparing lengths is enough because the ids come from these two lists and toggled() does not
   * add one twice. With 2 products and 1 service, it takes 2 and 1 ticks.
   */
  private get isAll() {
    const { productIds, serviceItemIds } = this.state;
    return productIds.length === this.products.length && serviceItemIds.length === this.serviceItems.length;
  }

  /**
   * The one place that sets isWhole. Any single tick clears it, even the tick that completes the
   * selection, so isAll can be true while isWhole is false. The services are ticked and cleared
   * along with the products.
   */
  handleOnPressAll = () =>
    this.setState(
      this.isAll
        ? { productIds: [], serviceItemIds: [], isWhole: false }
        : {
            productIds: this.products.map(({ id }) => id),
            serviceItemIds: this.serviceItems.map(({ id }) => Number(id)),
            isWhole: true,
          },
    );

  /**
   * The state is spread last, so the choice made here wins over fields of the same name in the
   * route. The button is disabled until at least one id is chosen.
   */
  handleOnPressContinue = () =>
    navigate(this.props.navigation, Screens.REFUND_BY_ITEM, { ...this.props.route.params!, ...this.state });

  renderProducts() {
    const { productIds } = this.state;
    // The link for choosing everything belongs to this section, so an order with nothing but
    // services left does not show it.
    if (!this.products.length) return null;
    return (
      <Section
        title={texts.refund_products}
        link={this.isAll ? texts.word_clear : texts.word_all}
        onPress={this.handleOnPressAll}
        testID="refund-select-products-all"
      >
        {this.products.map(({ id, name, left }) => (
          <TickRow
            key={id}
            title={name}
            text={fillText(texts.refund_left, { count: left })}
            ticked={productIds.includes(id)}
            onPress={() => this.setState({ productIds: toggled(productIds, id), isWhole: false })}
            testID="refund-select-products-product"
          />
        ))}
      </Section>
    );
  }

  renderServices() {
    const { serviceItemIds } = this.state;
    const currency = this.props.route.params?.currency ?? this.order?.currency;
    if (!this.serviceItems.length) return null;
    return (
      <Section title={texts.refund_services}>
        {this.serviceItems.map(({ id, name, price }) => (
          <TickRow
            key={id}
            title={name ?? ''}
            text={formatAmount(currency, price ?? 0)}
            ticked={serviceItemIds.includes(Number(id))}
            onPress={() => this.setState({ serviceItemIds: toggled(serviceItemIds, Number(id)), isWhole: false })}
            testID="refund-select-products-service"
          />
        ))}
      </Section>
    );
  }

  override render() {
    const { productIds, serviceItemIds } = this.state;
    const isEmpty = !this.products.length && !this.serviceItems.length;
    return this.frame(
      { title: texts.refund_items, back: true, backTestID: 'refund-select-products-back' },
      isEmpty ? (
        <InfoCardComponent icon="cash-refund" title={texts.refund_nothing_left} />
      ) : (
        <StepPage
          question={texts.refund_items_text}
          foot={
            <ActionBar
              main={{
                title: texts.word_continue,
                disabled: !productIds.length && !serviceItemIds.length,
                onPress: this.handleOnPressContinue,
                testID: 'refund-select-products-continue',
              }}
            />
          }
        >
          {this.renderProducts()}
          {this.renderServices()}
        </StepPage>
      ),
    );
  }
}

export default withAppearance(RefundSelectProductsView);
