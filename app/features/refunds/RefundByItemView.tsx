/*
 * Asks how many units of each chosen line come back and in what condition, then creates the
 * refund. The order and its chosen lines are fixed at construction from the route params, while
 * quantities, earlier refunds and the server's figures live in state. A press changes the
 * quantities and then has calculate ask for new sums after a short pause. Continuing creates the
 * refund and moves on to the payment methods, or ends here if nothing is outstanding. After a
 * failure the refunds are read again and choices that no longer fit are dropped.
 */
import React from 'react';
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderListsApi } from '@/api/orderLists';
import { type OrderRefundCalculation, TransactionsApi } from '@/api/transactions';
import { isRenewal } from '@/features/draft/membership';
import { formatAmount } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { refund as refundTexts } from '@/foundation/texts/refund';
import { ItemType } from '@/models/catalog/Item';
import type { Order } from '@/models/orders/Order';
import { RefundInventoryType } from '@/models/orders/OrderRefund';
import { leaveFor, navigatePastRefundSteps } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import ActionResultComponent from '@/ui/dialogs/ActionResultComponent';
import Section from '@/ui/parts/Section';
import { countUnits, noQuantities, type Quantities, stepQuantity, toEntries } from './quantities';
import RefundLine from './RefundLine';
import { type RefundedOrder, readRefunds } from './RefundSelectProductsView';
import RefundSums from './RefundSums';
import { createItemRefund, mayRefund, refundFailureDialog, writeRefund } from './refundActs';
import StepPage from './StepPage';

const texts = textsOf(refundTexts);

interface Params extends RefundedOrder {
  /** What was chosen. */
  productIds: number[];
  serviceItemIds: number[];
  /**
   * Makes start fill in all that is left of each chosen product line, not only of those with a
   * single unit.
   */
  isWhole?: boolean;
}

interface State {
  /** By the id of the line. */
  quantities: Record<number, Quantities>;
  /**
   * Earlier refunds of the order, against which the rest of a line is reckoned. They are replaced
   * after a failed attempt.
   */
  refunds: ReturnType<typeof readRefunds>;
  calculation: OrderRefundCalculation | null;
}

/** After the last press, before the server is asked what it comes to. */
const PAUSE_MS = 250;

/** Second step of a refund by item: how many of each line, and what becomes of them. */
class RefundByItemView extends ScreenComponent<ScreenProps<Params>, State> {
  private result = React.createRef<InstanceType<typeof ActionResultComponent>>();
  /**
   * Null when the params carry no order. The two lists below then come out empty, and
   * componentDidMount goes back.
   */
  private order: Order | null = this.props.route.params?.orderSerialized?.deserialize() ?? null;
  private products = (this.order?.products ?? []).filter(({ id }) =>
    this.props.route.params?.productIds.includes(Number(id)),
  );
  /**
   * Pairs each chosen item with the entry the server is sent, always with quantity 1. If service 4
   * has items 7 and 8 and only 8 was chosen, the single entry holds serviceId 4, serviceItemId 8
   * and quantity 1.
   */
  private services = (this.order?.services ?? []).flatMap(({ id: serviceId, serviceItems }) =>
    (serviceItems ?? [])
      .filter(({ id }) => this.props.route.params?.serviceItemIds.includes(Number(id)))
      .map(item => ({ item, entry: { serviceId: Number(serviceId), serviceItemId: Number(item.id), quantity: 1 } })),
  );
  /**
   * Has to stay below order and products: class fields are initialised from top to bottom, and
   * start reads both.
   */
  override state = this.start();

  /** Of a single unit, and where everything comes back, there is nothing to ask; most can be sold again. */
  private start(): State {
    const { orderRefundsSerialized, isWhole } = this.props.route.params ?? {};
    const refunds = readRefunds(orderRefundsSerialized);
    const left = this.products.map(line => [Number(line.id), this.order!.getRemainingRefundQuantity(line, refunds)]);
    const known = left.filter(([, units]) => isWhole || units === 1);
    const back = known.map(([id, units]) => [id, { ...noQuantities, [RefundInventoryType.RETURN]: units }]);
    return { quantities: Object.fromEntries(back), refunds, calculation: null };
  }

  override componentDidMount() {
    // Services and filled-in quantities may already make up a refund, so the sums are asked for at
    // once and not only after the first press.
    if (!this.order || !mayRefund()) this.props.navigation.goBack();
    else this.calculate();
  }

  /**
   * State holds entries only for lines that were filled in or changed; noQuantities stands in for
   * the rest.
   */
  private quantitiesOf = (id: unknown) => this.state.quantities[Number(id)] ?? noQuantities;
  /**
   * Reckons with the refunds in state and not those from the params, so the limit follows when
   * they are read again.
   */
  private leftOf = (line: (typeof this.products)[number]) =>
    this.order!.getRemainingRefundQuantity(line, this.state.refunds);

  private get items() {
    // Each line gives a list of entries, which is flattened into one list for the request, with
    // the id of the line put on each entry.
    return this.products.flatMap(({ id }) =>
      toEntries(this.quantitiesOf(id)).map(entry => ({ productId: Number(id), ...entry })),
    );
  }
  private get serviceItems() {
    return this.services.map(({ entry }) => entry);
  }
  private get isComplete() {
    // Each chosen product needs at least one unit. With no products the test is true, which is
    // what lets a refund of services alone go on.
    return this.products.every(({ id }) => countUnits(this.quantitiesOf(id)) > 0);
  }

  private step = (line: (typeof this.products)[number], kind: RefundInventoryType, step: number) => {
    const changed = stepQuantity(this.quantitiesOf(line.id), kind, step, this.leftOf(line));
    // The figures are asked for in the callback of setState because calculate reads the quantities
    // from state; called directly, it could still see the old ones.
    this.setState(({ quantities }) => ({ quantities: { ...quantities, [Number(line.id)]: changed } }), this.calculate);
  };

  /** Only the figures of the newest choice are shown, and none while they are not known. */
  private calculate = () => {
    // The turn is taken before the check for an empty choice, so that clearing the last unit also
    // voids a request under way. Its figures would otherwise arrive later and replace the null.
    const current = this.turn('calculate');
    if (!this.items.length && !this.serviceItems.length) return this.setState({ calculation: null });
    this.later(PAUSE_MS, async () => {
      // Checked here so that presses during the pause send nothing: three of them within 250 ms
      // lead to one request. The second check, after the answer, drops figures that were overtaken
      // while the server was working.
      if (!current()) return;
      const { userId = null, businessId = null } = session().getOwner() ?? {};
      const client = ConnectionManager.getInstance(TransactionsApi);
      const ask = client.calculateOrderRefund(userId, businessId, this.order!.id, this.items, this.serviceItems);
      const calculation = await ask.catch(failure => {
        error('RefundByItemView/calculate', failure);
        // A failed calculation only takes the sums away. Continuing stays possible, because the
        // button does not depend on them.
        return null;
      });
      if (current()) this.setState({ calculation });
    });
  };

  handleOnPressContinue = () => {
    const { orderSerialized, currency } = this.props.route.params!;
    this.act(
      'RefundByItemView/handleOnPressContinue',
      () => createItemRefund(this.order!.id, this.items, this.serviceItems),
      refund => {
        // With nothing outstanding there is no payment method to choose, so the result is shown
        // instead, and its timeout of 2000 ms leads to the order through handleOnFinish.
        if (!refund.hasOutstanding()) return this.result.current?.present(texts.refund_free_done);
        navigatePastRefundSteps(this.props.navigation, Screens.REFUND_METHOD, {
          orderRefundJson: writeRefund(refund),
          isNew: true,
          orderSerialized,
          currency,
        });
      },
    );
  };

  private handleOnFinish = () =>
    leaveFor(this.props.navigation, Screens.ORDER_DETAIL, { orderId: Number(this.order!.id) });

  /** Somebody else may have refunded some of it: what is left is read again. */
  protected override presentFailure(failure: unknown) {
    this.dialogComponent.current?.present(refundFailureDialog(failure));
    const { userId = null, businessId = null } = session().getOwner() ?? {};
    // The lines are fitted in the callback of setState, when leftOf already counts the new
    // refunds. If this reading fails too, it is logged and the choice stays as it was.
    ConnectionManager.getInstance(OrderListsApi)
      .retrieveOrderRefunds(userId, businessId, this.order!.id)
      .then(refunds => this.setState({ refunds }, this.fitToWhatIsLeft))
      .catch(again => error('RefundByItemView/refunds', again));
  }

  private fitToWhatIsLeft = () => {
    // A choice that is too large is dropped whole, not cut down: with 3 chosen and 2 left the line
    // starts again from noQuantities, while 2 chosen with 2 left is kept. The user thus decides
    // anew instead of sending a number nobody picked.
    const fitting = this.products.filter(line => countUnits(this.quantitiesOf(line.id)) <= this.leftOf(line));
    const quantities = Object.fromEntries(fitting.map(({ id }) => [Number(id), this.quantitiesOf(id)]));
    this.setState({ quantities }, this.calculate);
  };

  renderProduct = (line: (typeof this.products)[number]) => {
    const quantities = this.quantitiesOf(line.id);
    // Rounding to twelve significant digits removes the noise of binary fractions: 0.3 less 0.1
    // comes out as 0.19999999999999998 and is shown as 0.2. The text below stops at 0 for a choice
    // that exceeds what is left until it has been fitted.
    const left = Number((this.leftOf(line) - countUnits(quantities)).toPrecision(12));
    return (
      <RefundLine
        key={line.id}
        name={line.name ?? ''}
        text={fillText(texts.refund_left, { count: Math.max(0, left) })}
        quantities={quantities}
        isUncounted={!line.itemId || line.type === ItemType.SERVICE || line.item?.isWash === true || isRenewal(line)}
        onStep={(kind, step) => this.step(line, kind, step)}
        testID="refund-by-item"
      />
    );
  };

  override render() {
    const { calculation } = this.state;
    const currency = this.props.route.params?.currency ?? this.order?.currency ?? null;
    // Needed beside isComplete, which is true when there are no products and would by itself let
    // an empty refund through.
    const hasAny = this.items.length > 0 || this.serviceItems.length > 0;
    return this.frame(
      { title: texts.refund_items, back: true, backTestID: 'refund-by-item-back' },
      <>
        <StepPage
          question={this.products.length ? texts.refund_how_many : texts.refund_items_text}
          foot={
            <View>
              {calculation && <RefundSums {...calculation} currency={currency} testID="refund-by-item" />}
              <ActionBar
                main={{
                  title: texts.word_continue,
                  disabled: !hasAny || !this.isComplete,
                  onPress: this.handleOnPressContinue,
                  testID: 'refund-by-item-continue',
                }}
              />
            </View>
          }
        >
          {this.products.length > 0 && (
            <Section title={texts.refund_products}>{this.products.map(this.renderProduct)}</Section>
          )}
          {this.services.length > 0 && (
            <Section title={texts.refund_services}>
              {this.services.map(({ item }) => (
                <RefundLine
                  key={item.id}
                  name={item.name ?? ''}
                  text={formatAmount(currency, item.price ?? 0)}
                  testID="refund-by-item-service"
                />
              ))}
            </Section>
          )}
        </StepPage>
        <ActionResultComponent ref={this.result} timeout={2000} onTimeout={this.handleOnFinish} />
      </>,
    );
  }
}

export default withAppearance(RefundByItemView);
