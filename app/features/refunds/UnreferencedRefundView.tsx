/*
 * Takes goods back without their sale and pays the money out. The page moves through three views:
 * choosing items, reviewing counts with customer and revenue center, and paying. The lines in the
 * state drive the first two, and as soon as a refund is in the state, created here or handed over
 * by the route, the third takes over. Cash is recorded and then announced with its amount, while a
 * card refund runs on the terminal and is judged by how that ended. Each way of paying leaves the
 * latest refund in the state before the result leads to its detail page.
 */
import React from 'react';
import { ScrollView, View } from 'react-native';
import { RevenueCenterManager } from '@/features/business/RevenueCenterManager';
import CustomerPicker from '@/features/customers/CustomerPicker';
import { PaymentManager } from '@/features/payments/PaymentManager';
import SearchItemSelectorComponent from '@/features/picker/SearchItemSelectorComponent/SearchItemSelectorComponent';
import { type OperationEnd, terminalOperation } from '@/features/transactions/terminalOperation';
import { EventAction, type EventPayload, EventType } from '@/foundation/EventManager';
import { formatAmount } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { refund as refundTexts } from '@/foundation/texts/refund';
import { transactionActs } from '@/foundation/texts/transactions/transactionActs';
import { sumOf, toAmount } from '@/models/amounts';
import type { RevenueCenter } from '@/models/business/RevenueCenter';
import type { Customer } from '@/models/customers/Customer';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import type { OrderRefund } from '@/models/orders/OrderRefund';
import { TransactionType } from '@/models/payments/Transaction';
import type { Currency } from '@/models/places/Currency';
import { leaveFor } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { type WayBack, watchWayBack } from '@/shell/navigation/watchWayBack';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import ActionResultComponent from '@/ui/dialogs/ActionResultComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import SelectRow from '@/ui/lists/SelectRow';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import Section from '@/ui/parts/Section';
import { finishRefund } from './finishRefund';
import { type LooseLine, readChosen, stepLine, toProducts } from './looseLines';
import PayoutChoice from './PayoutChoice';
import { countUnits, toEntries } from './quantities';
import RefundLine from './RefundLine';
import RefundSums from './RefundSums';
import {
  announceRefund,
  createLooseRefund,
  findLostCash,
  mayRefund,
  payInCash,
  readRefund,
  readRefundText,
  refundFailureDialog,
  writeRefund,
} from './refundActs';
import StepPage from './StepPage';

const texts = textsOf(orderRecords, refundTexts, transactionActs);

/**
 * Shared by act() and isRunning(), so that the way back can tell a cash payout from other work.
 */
const PAY_IN_CASH = 'UnreferencedRefundView/handleOnPressCash';

interface Params {
  /** One that has been created and still owes money. */
  orderRefundJson?: string;
  currency?: Currency | null;
}

interface State {
  /**
   * Replaced by a new array on each change, never altered in place: componentDidUpdate() compares
   * the references to see whether the item search needs the new lines.
   */
  lines: LooseLine[];
  customer: Customer | null;
  centers: RevenueCenter[];
  /**
   * Null while none is chosen, and sent like that when the refund is created.
   */
  revenueCenterId: number | null;
  /** Once the server has said what it comes to. */
  refund: OrderRefund | null;
  /** This device takes cards. */
  hasTerminal: boolean;
}

/** Goods come back and nobody knows their sale: which ones, for whom, and how the money goes back. */
class UnreferencedRefundView extends ScreenComponent<ScreenProps<Params>, State> {
  /**
   * A refund from the route makes the page open on the payment view at once. Without one it starts
   * with choosing items.
   */
  override state: State = {
    lines: [],
    customer: null,
    centers: [],
    revenueCenterId: null,
    refund: readRefundText(this.props.route.params?.orderRefundJson),
    hasTerminal: false,
  };
  private items = React.createRef<InstanceType<typeof SearchItemSelectorComponent>>();
  private customers = React.createRef<InstanceType<typeof CustomerPicker>>();
  /**
   * Set while the payment view is shown, since PayoutChoice is not mounted in the other two.
   */
  private payout = React.createRef<InstanceType<typeof PayoutChoice>>();
  private result = React.createRef<InstanceType<typeof ActionResultComponent>>();

  override componentDidMount() {
    const { businessId = null } = session().getOwner() ?? {};
    // Leaves before anything is listened to or loaded when the user may not give refunds.
    if (!mayRefund()) return this.props.navigation.goBack();
    this.releases.add(watchWayBack(this.props.navigation, this.handleOnWayBack));
    this.listenInFront(EventType.SCANNER_RECEIVE_CHANGED, this.handleOnCode);
    // Until the answer is there, and also when the question fails, hasTerminal stays false and the
    // row for paying to a card is not shown.
    PaymentManager.getInstance()
      .hasIntegratedPayment()
      .then(hasTerminal => this.setState({ hasTerminal }))
      .catch(failure => error('UnreferencedRefundView/hasIntegratedPayment', failure));
    // A refund from the route may have been paid in the meantime, so it is read again before
    // anyone relies on its figures.
    if (this.state.refund) this.refresh();
    // Revenue centers are needed just for creating a refund, so they are not loaded for one that
    // already exists. If loading fails, the list stays empty and the choice is not offered.
    if (!businessId || this.state.refund) return;
    RevenueCenterManager.getInstance()
      .load(businessId)
      .then(centers => this.setState({ centers: centers.filter(({ archived }) => !archived) }))
      .catch(failure => error('UnreferencedRefundView/loadRevenueCenters', failure));
  }

  /** What is scanned next joins the lines as they are here. */
  override componentDidUpdate(_: ScreenProps<Params>, { lines }: State) {
    if (lines !== this.state.lines) this.items.current?.updateProducts({ products: toProducts(this.state.lines) });
  }

  /** Nobody leaves while cash is on its way: here stands how much she hands over. */
  private handleOnWayBack = (event: WayBack) => {
    // Holds the page for a cash payout alone. Nothing is cancelled on leaving: a refund that still
    // owes money stays as it is.
    if (this.isRunning(PAY_IN_CASH)) event.preventDefault();
  };

  // What comes back ----------------------------------------------------------------------------------------------------

  presentItemSearch = () =>
    this.items.current?.present({ showCategories: true, products: toProducts(this.state.lines) });

  private handleOnCode = ({ code }: EventPayload<'SCANNER_RECEIVE_CHANGED'>) => {
    // Once the refund exists its goods are settled, so further scans are ignored.
    if (!this.state.refund) this.items.current?.loadItemFromBarcode(code);
  };

  private handleOnUnknownCode = (code: string) =>
    this.dialogComponent.current?.present({ title: fillText(texts.refund_code_unknown, { code }) });

  /**
   * Uses the updater form, so the chosen products are read against the lines as they are at that
   * moment and not against an older render.
   */
  handleOnSearchCompleted = (products: OrderProduct[]) =>
    this.setState(({ lines }) => ({ lines: readChosen(products, lines) }));

  handleOnPressCreate = () => {
    const { lines, customer, revenueCenterId } = this.state;
    // Flattens the lines into one list: each line adds whatever entries toEntries() makes of its
    // quantities, and each entry carries the item's id as a number.
    const items = lines.flatMap(({ item, quantities }) =>
      toEntries(quantities).map(entry => ({ itemId: Number(item.id), ...entry })),
    );
    // Putting the new refund into the state is what switches the page from the review to the
    // payment view.
    this.act(
      'UnreferencedRefundView/handleOnPressCreate',
      () => createLooseRefund(items, customer?.id ?? null, revenueCenterId),
      refund => this.setState({ refund }),
    );
  };

  // How the money goes back --------------------------------------------------------------------------------------------

  handleOnPressCash = () => {
    const refund = this.state.refund!;
    // Read before the payout, while the refund still owes it. Afterwards this sum could no longer
    // be taken from the paid refund.
    const cash = refund.getOutstanding();
    this.act(
      PAY_IN_CASH,
      () => payInCash(refund),
      paid => this.finish(paid, cash),
    );
  };

  /**
   * The refund goes into the state first, because handleOnFinish() writes it from there for the
   * detail page.
   */
  private finish(refund: OrderRefund, cash?: number) {
    this.setState({ refund });
    finishRefund(this.result.current, refund, cash);
  }

  /** The amount goes to whichever card is presented, once: a terminal that was interrupted is asked first. */
  handleOnPressCard = () =>
    this.act('UnreferencedRefundView/handleOnPressCard', async () => {
      const refund = this.state.refund!;
      // If lost cash turned up, the card is not asked for: the user has to deal with that cash
      // first, and the page is brought up to date.
      if (await this.tellOfLostCash()) return void this.refresh();
      const { id, currency } = refund;
      // Read anew instead of taken from the state, so that money paid out elsewhere in the
      // meantime is not given a second time.
      const amount = (await readRefund(refund)).getOutstanding();
      // There is no transaction to refer to because the sale is unknown. The id of the refund is
      // what ties the card operation to it.
      const operation = {
        type: TransactionType.REFUND,
        transaction: null,
        orderRefundId: Number(id),
        amount,
        currency,
      };
      // If the page shows 25 but another device has paid them, the fresh amount is 0. The terminal
      // is then not started, and "outdated" leads to the message that it was paid elsewhere.
      const end: OperationEnd = amount > 0 ? await terminalOperation(operation) : { name: 'outdated' };
      // Done for every ending, not just for success, so the page shows what is really still owed
      // before the user reads the message.
      const paid = await this.refresh();
      // Anything but "done" is explained by tell() and neither announced nor shown as a result.
      if (end.name !== 'done') return this.tell(end);
      announceRefund(paid, EventAction.UPDATE);
      finishRefund(this.result.current, paid);
    });

  private tell(end: OperationEnd) {
    const say = (title: string) => this.dialogComponent.current?.present({ title });
    // filter(Boolean) drops a missing reason, so the message does not end in an empty line.
    if (end.name === 'declined') say([texts.transaction_declined, end.reason].filter(Boolean).join('\n'));
    else if (end.name === 'failed') this.dialogComponent.current?.present(refundFailureDialog(end.failure));
    else if (end.name === 'outdated' || end.name === 'found') say(texts.refund_paid_elsewhere);
    // What is still open stands in place of the ways to pay.
    else this.payout.current?.look();
  }

  /** It may have been paid out all the same, here or elsewhere. */
  protected override presentFailure(failure: unknown) {
    this.dialogComponent.current?.present(refundFailureDialog(failure));
    // Before the refund is created there is nothing to read again, and the dialog is all that
    // happens.
    if (this.state.refund) this.refresh();
  }

  /** Cash that is on record already still has to reach the customer. */
  private tellOfLostCash = async () => {
    // Needs a refund in the state. Its callers, refresh() and the card payout, run only once there
    // is one.
    const found = await findLostCash(this.state.refund!);
    if (found) this.dialogComponent.current?.present({ title: found });
    return found !== null;
  };

  private refresh = async () => {
    // The lookup comes before the reading, so the figures are taken after it has finished.
    const read = () => this.tellOfLostCash().then(() => readRefund(this.state.refund!));
    // A failure of either step is logged, and the refund at hand is kept. Callers therefore get a
    // refund to go on with and need no handling of their own for a failed reading.
    const refund = await read().catch(failure => {
      error('UnreferencedRefundView/refresh', failure);
      return this.state.refund!;
    });
    this.setState({ refund });
    return refund;
  };

  /**
   * Runs when the timeout of the result is over, and sends along the refund as the state holds it
   * by then.
   */
  private handleOnFinish = () =>
    leaveFor(this.props.navigation, Screens.ORDER_REFUND_DETAIL, { orderRefundJson: writeRefund(this.state.refund!) });

  // What is seen ---------------------------------------------------------------------------------------------------------

  private get currency() {
    const { refund, lines } = this.state;
    // The route comes first, then the refund, then the item of the first line. Before anything is
    // chosen and with no currency in the route, this is null.
    return this.props.route.params?.currency ?? refund?.currency ?? lines[0]?.item.currency ?? null;
  }

  renderPick() {
    return (
      <InfoCardComponent
        icon="package-variant"
        title={texts.refund_without_sale}
        subtitle={texts.refund_without_sale_text}
        buttonTitle={texts.refund_choose_items}
        onPress={this.presentItemSearch}
        buttonTestID="unreferenced-refund-items"
      />
    );
  }

  renderReview() {
    const { lines, customer, centers, revenueCenterId } = this.state;
    // Price times units, summed over the lines: an item at 4.50 with 3 units counted adds 13.50,
    // and a line with no units adds nothing.
    const subtotal = sumOf(lines, ({ item, quantities }) => toAmount(item.price) * countUnits(quantities));
    // Stays disabled while the sum is zero, which also covers lines whose counts have all been
    // stepped down to nothing.
    const main = {
      title: texts.word_continue,
      disabled: subtotal <= 0,
      onPress: this.handleOnPressCreate,
      testID: 'unreferenced-refund-create',
    };
    // With a null tax, RefundSums writes that the sum is before tax. The total repeats the
    // subtotal until the created refund brings the real figures.
    const foot = (
      <View>
        <RefundSums
          subtotal={subtotal}
          tax={null}
          total={subtotal}
          currency={this.currency}
          testID="unreferenced-refund"
        />
        <ActionBar main={main} />
      </View>
    );
    // The text of each line is the price of one unit, not of the counted ones. The customer row
    // uses || so that an empty full name falls back to the same wording as no customer, and the
    // choice of revenue center is left out when there is none to choose.
    return (
      <StepPage question={texts.refund_how_many} foot={foot}>
        <Section
          title={texts.refund_products}
          link={texts.refund_change_items}
          onPress={this.presentItemSearch}
          testID="unreferenced-refund-items"
        >
          {lines.map(({ item, quantities }) => (
            <RefundLine
              key={item.id}
              name={item.name ?? ''}
              text={formatAmount(this.currency, item.price ?? 0)}
              quantities={quantities}
              onStep={(kind, step) => this.setState({ lines: stepLine(lines, item, kind, step) })}
              testID="unreferenced-refund"
            />
          ))}
        </Section>
        <Section title={texts.word_details}>
          <OptionRowComponent
            icon="account-outline"
            title={texts.word_customer}
            subtitle={customer?.getFullName() || texts.refund_no_customer}
            onPress={() =>
              this.customers.current?.present(undefined, ([{ customer: chosen }]) =>
                this.setState({ customer: chosen }),
              )
            }
            testID="unreferenced-refund-customer"
          />
          {centers.length > 0 && (
            <SelectRow
              title={texts.order_revenue_center}
              value={revenueCenterId}
              options={centers.map(({ id, name }) => ({ title: name ?? '', value: id }))}
              onChange={id => this.setState({ revenueCenterId: id })}
              testID="unreferenced-refund-center"
            />
          )}
        </Section>
      </StepPage>
    );
  }

  renderPay(refund: OrderRefund) {
    // The sums now come from the refund and no longer from the lines. toAmount() turns the tax
    // into a number, so the bar lists the single parts instead of the note about tax. onFound
    // reads the refund again when PayoutChoice reports something.
    return (
      <>
        <ScrollView style={this.theme.flex_1}>
          <View style={this.theme.tablet_center}>
            <PayoutChoice
              refund={refund}
              currency={this.currency}
              ref={this.payout}
              onPressCash={this.handleOnPressCash}
              onFound={this.refresh}
              testID="unreferenced-refund"
            >
              {this.state.hasTerminal && (
                <OptionRowComponent
                  icon="credit-card-refund-outline"
                  title={texts.refund_to_any_card}
                  subtitle={texts.refund_to_any_card_text}
                  onPress={this.handleOnPressCard}
                  testID="unreferenced-refund-card"
                />
              )}
            </PayoutChoice>
          </View>
        </ScrollView>
        <RefundSums
          subtotal={toAmount(refund.subtotal)}
          tax={toAmount(refund.tax)}
          total={refund.getTotal()}
          currency={this.currency}
          testID="unreferenced-refund"
        />
      </>
    );
  }

  override render() {
    const { refund, lines } = this.state;
    const { userId, businessId } = session().getOwner() ?? {};
    // The refund is tested before the lines, because the lines stay in the state after creating.
    // The item search is mounted beside all three views: a scan has to reach it even before the
    // first item is chosen. The result likewise stays in place while the view above it changes.
    return this.frame(
      { title: texts.refund_without_sale, back: true, backTestID: 'unreferenced-refund-back' },
      <>
        {refund ? this.renderPay(refund) : lines.length ? this.renderReview() : this.renderPick()}
        <SearchItemSelectorComponent
          ref={this.items}
          testIDPrefix="unreferenced-refund-search"
          navigation={this.props.navigation}
          userId={userId}
          businessId={businessId}
          unreferencedRefund
          nothing={{ title: texts.refund_none_allowed, subtitle: texts.refund_none_allowed_text }}
          showSalesCategories
          showSections={false}
          cashDiscounts={false}
          validateOverlaps={false}
          cartButtonSingularLabel={texts.refund_item_chosen}
          cartButtonPluralLabel={texts.refund_items_chosen}
          onCompleted={this.handleOnSearchCompleted}
          onUnknownCode={this.handleOnUnknownCode}
        />
        <CustomerPicker ref={this.customers} navigation={this.props.navigation} />
        <ActionResultComponent ref={this.result} timeout={2000} onTimeout={this.handleOnFinish} />
      </>,
    );
  }
}

export default withAppearance(UnreferencedRefundView);
