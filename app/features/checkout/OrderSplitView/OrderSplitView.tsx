/*
 * Splits an order among payers, either into bills for one order or into orders of their own. Rows
 * start in a single bill; the user moves or shares them, or leaves them and chooses sums instead,
 * and the result goes to the server. The changes to the bills come from the functions in
 * splitBills, while this screen holds state, sheets, dialogs and requests. If the server already
 * has a split, its bills are shown for reading, and can be undone or, in part, split anew.
 * getNextStep picks the one main button from all this, and end tells the other screens and goes
 * back.
 */
import React from 'react';
import { Dimensions, type NativeScrollEvent, type NativeSyntheticEvent, ScrollView, Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrdersApi } from '@/api/orders';
import { loadCardRate } from '@/features/draft/cardRate';
import { EventManager, EventType } from '@/foundation/EventManager';
import { formatAmount, roundToTwoDecimals } from '@/foundation/format/money';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { hasReference } from '@/foundation/logs/ServerError';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { order as orderTexts } from '@/foundation/texts/orders/order';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { orderSplit } from '@/foundation/texts/orders/orderSplit';
import { newUuid } from '@/foundation/uuid';
import { isDue, sumOf, toAmount } from '@/models/amounts';
import type { Order, OrderSerialized } from '@/models/orders/Order';
import { type OrderPaymentBill, OrderPaymentBillStatus } from '@/models/orders/OrderPaymentBill';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar, { type Act } from '@/ui/controls/ActionBar';
import IconButton from '@/ui/controls/IconButton';
import AmountCards from './AmountCards';
import BillColumn, { type BillActions, nameOf } from './BillColumn';
import SplitAmountSelectorComponent from './SplitAmountSelectorComponent';
import SplitPartsSelectorComponent from './SplitPartsSelectorComponent';
import * as split from './splitBills';

const texts = textsOf(orderTexts, orderRecords, orderSplit);

interface SplitParams {
  orderSerialized: OrderSerialized;
  orderId: number;
  /** Bills of their own for what the order costs, or orders of their own for its lines. */
  strategy: 'payment' | 'order';
}

interface State {
  /**
   * The index in this list is the place that the columns, titles and actions use.
   */
  bills: split.SplitBill[];
  /**
   * Covers all bills, and is replaced by a new set at each change, never altered in place.
   */
  selectedRowIds: ReadonlySet<string>;
  /** The bill that a phone shows. */
  scrollPageIndex: number;
  /**
   * customAmount puts the list of sums where the columns were. The bills stay in state, so
   * cancelling brings them back as they were.
   */
  splitMode: 'items' | 'customAmount';
  customAmounts: split.CustomAmount[];
  /** The split that the server has; its bills are only looked at. */
  savedPaymentBills: OrderPaymentBill[];
}

const styles = (colors: Palette) => ({
  note_text: {
    paddingHorizontal: 24,
    paddingBottom: 12,
    fontFamily: FontFamily.regular,
    fontSize: 14,
    color: colors.secondaryText,
    textAlign: 'center',
  },
});

const client = () => ConnectionManager.getInstance(OrdersApi);
/**
 * Asked at each request and not kept, and null when no user is known.
 */
const me = () => ApplicationManager.getInstance().getUser()?.id ?? null;

/** Divides an order among several people: by what each had, in equal parts, or by sums that they choose. */
class OrderSplitView extends ScreenComponent<ScreenProps<SplitParams>, State> implements BillActions {
  /**
   * The order of these fields matters: the order is read from the params, and the first state is
   * built from the order.
   */
  private params = this.props.route.params!;
  /**
   * Replaced by a changed copy when a split is undone or the rest is split anew. It is not state,
   * so whoever replaces it must also cause a render, as handleReset does.
   */
  private order = this.params.orderSerialized.deserialize();
  override state = this.begin();
  private partsSheet = React.createRef<InstanceType<typeof SplitPartsSelectorComponent>>();
  private amountSheet = React.createRef<InstanceType<typeof SplitAmountSelectorComponent>>();
  /**
   * Takes back the listener for window changes; set on mount.
   */
  private stop?: () => void;
  /** What a card pays on top of the price for cash. */
  private cardRate = 0;
  /** The bills that the others share anew, once somebody has begun to pay hers. */
  private rest: OrderPaymentBill[] | null = null;

  private get isOrder() {
    return this.params.strategy === 'order';
  }

  /**
   * The starting point for the first state, for a reset and for a loaded split: one bill with all
   * rows of the current order, nothing selected, no sums and no saved split.
   */
  private begin(): State {
    return {
      bills: [{ items: split.buildDefragmentedRows(this.order) }],
      selectedRowIds: new Set(),
      scrollPageIndex: 0,
      splitMode: 'items',
      customAmounts: [],
      savedPaymentBills: [],
    };
  }

  override componentDidMount() {
    // The column width is read from the window during render, so a turned device needs a new
    // render although no state has changed.
    const resized = Dimensions.addEventListener('change', () => this.forceUpdate());
    this.stop = () => resized.remove();
    // An order split needs neither the card rate nor saved bills, so the rate stays 0 there.
    if (this.isOrder) return;
    this.load(
      'OrderSplitView/loadCashDiscountSetting',
      () => loadCardRate(me(), ApplicationManager.getInstance().getBusiness()?.id),
      rate => {
        // Kept outside state because nothing drawn reads it directly: it is used when rows are
        // shared and when the payload is built.
        this.cardRate = rate;
      },
    );
    if (this.order.paymentSplit) this.loadSavedPaymentBills();
  }

  override componentWillUnmount() {
    this.stop?.();
    super.componentWillUnmount();
  }

  private loadSavedPaymentBills = () =>
    this.load(
      'OrderSplitView/loadSavedPaymentBills',
      () => client().retrieveOrderPaymentBills(me(), this.order.id),
      savedPaymentBills => {
        // With no bills on the server the rows from begin stay, and the order can be split as
        // usual.
        if (!savedPaymentBills.length) return;
        // One bill for each saved one, in the same order: renderBills takes the total from
        // savedPaymentBills by the same place.
        const bills = savedPaymentBills.map((bill, place) => ({ items: split.buildRowsFromPaymentBill(bill, place) }));
        // begin comes first, so that selection and sums are cleared while the loaded bills replace
        // its single one.
        this.setState({ ...this.begin(), savedPaymentBills, bills });
      },
    );

  /**
   * True only while the server's bills are on show. After handleReset it is false, even if the
   * server still has them.
   */
  private get isSaved() {
    return this.state.savedPaymentBills.length > 0;
  }

  /**
   * The refusal with this reference gets words of its own; every other failure takes the usual
   * way.
   */
  protected override presentFailure(failure: unknown) {
    const isLess = hasReference(failure, ErrorReferences.ORDER_SPLIT_PAID);
    if (isLess) this.dialogComponent.current?.present({ title: texts.order_split_paid_more });
    else super.presentFailure(failure);
  }

  // Who takes what -------------------------------------------------------------------------------------------------------

  private change = (run: (bills: split.SplitBill[]) => split.SplitBill[], selectedRowIds = this.state.selectedRowIds) =>
    this.setState(({ bills }) => ({ bills: run(bills), selectedRowIds }));

  handleOnPressRow = ({ id }: split.SplitRow) =>
    this.setState(({ selectedRowIds }) => {
      const selected = new Set(selectedRowIds);
      // delete answers false when the id was not there, and then it is added: one line for both
      // directions.
      if (!selected.delete(id)) selected.add(id);
      return { selectedRowIds: selected };
    });

  /** The rows of one bill at a time: those of others stay selected for the next press. */
  private moveSelected = () => {
    const { bills, selectedRowIds } = this.state;
    // The first bill from the left that holds a selected row is the one that rows are moved out
    // of.
    const at = bills.findIndex(({ items }) => items.some(({ id }) => selectedRowIds.has(id)));
    const moved = split.moveToNewBill(bills, at, selectedRowIds);
    // A successful move empties the whole selection. Without a result the bills and the selection
    // stay as they are, and a dialog says that not everything can be taken away.
    if (moved) this.change(() => moved, new Set());
    else this.dialogComponent.current?.present({ title: texts.order_split_cannot_remove_all });
  };

  deleteBill = (place: number) => this.change(bills => split.deleteBill(bills, place), new Set());
  removeItemFromBill = (place: number, { id }: split.SplitRow) =>
    this.change(bills => split.removeItemFromBill(bills, place, id));

  /**
   * Place and row are remembered from when the sheet opened, while the bills and the card rate are
   * read when the number of parts comes back.
   */
  openSplitItemSheet = (place: number, row: split.SplitRow) =>
    this.partsSheet.current?.present(nameOf(row), parts =>
      this.change(bills => split.splitItemInBill(bills, place, row.id, parts, this.cardRate)),
    );
  openSplitBillSheet = (place: number) =>
    this.partsSheet.current?.present(this.titleOf(place), parts =>
      this.change(bills => split.splitBillByCustomers(bills, place, parts, this.cardRate), new Set()),
    );

  /**
   * Builds on the order as it is now, so a new order must be put in place before this is called.
   */
  handleReset = () => this.setState(this.begin());

  // Sums of their own ----------------------------------------------------------------------------------------------------

  /** What can be shared: of an order that is split already, the bills that nobody has begun to pay. */
  private get shared() {
    const from: Pick<OrderPaymentBill, 'total' | 'cashTotal' | 'paid'>[] = this.rest ?? [this.order];
    // What is left is the total less what was paid. An order of 100 by card and 96 in cash, with
    // 20 paid, leaves 80 and 76.
    const rest = (of: 'total' | 'cashTotal') => sumOf(from, bill => toAmount(bill[of]) - toAmount(bill.paid));
    return { total: rest('total'), cashTotal: rest('cashTotal') };
  }
  /** What was paid before anybody thought of sharing. */
  private get paidBefore() {
    // Once the rest is split anew, only bills without a payment are shared, so there is nothing to
    // mention.
    return this.rest ? 0 : toAmount(this.order.paid);
  }
  /** Of what a card pays, the part that cash does. */
  private get cashPart() {
    const { total, cashTotal } = this.shared;
    // With 80 left by card and 76 in cash this is 0.95. It is 1 when there is no cash discount or
    // either sum is not above zero, which also rules out dividing by zero; 1 is read elsewhere as
    // a single price.
    return this.order.allowCashDiscount && cashTotal > 0 && total > 0 ? cashTotal / total : 1;
  }
  /**
   * Always a card sum; the cash sum is worked out from it with cashPart.
   */
  private get remaining() {
    return split.getRemainingCard(this.shared.total, this.state.customAmounts);
  }

  /** Whoever has begun to pay keeps her bill; everything else is on the table again. */
  handleOnPressRest = () => {
    const isBegun = ({ paid }: OrderPaymentBill) => toAmount(paid) > 0;
    const { savedPaymentBills } = this.state;
    // Of bills over 30, 30 and 40 where the first has 10 paid, the other two remain and 70 is
    // shared. From here on, shared counts these bills and no longer the whole order.
    this.rest = savedPaymentBills.filter(bill => !isBegun(bill));
    // Has to come before the reset, which builds the rows from this order and empties the saved
    // bills.
    this.order = split.withoutBills(this.order, savedPaymentBills.filter(isBegun));
    this.handleReset();
  };

  enterCustomAmountMode = () => {
    this.setState({ splitMode: 'customAmount' });
    // The first sum is asked for at once. If the sheet is closed without an answer, the list with
    // the remainder stays.
    if (!this.state.customAmounts.length) this.openCustomAmountSheet(null);
  };
  handleCustomAmountCancel = () => this.setState({ splitMode: 'items', customAmounts: [] });

  openCustomAmountSheet = (amount: split.CustomAmount | null) =>
    this.amountSheet.current?.present(
      {
        currency: this.order.currency,
        remainingCard: sumOf([this.remaining, amount?.cardAmount], one => one),
        cashPart: this.cashPart,
        initial: amount,
      },
      answer => {
        // An edited sum keeps its id and its place in the list, so its number does not change; a
        // new one goes to the end.
        const id = amount?.id ?? newUuid();
        this.setState(({ customAmounts }) => ({
          customAmounts: amount
            ? customAmounts.map(one => (one.id === id ? { ...answer, id } : one))
            : [...customAmounts, { ...answer, id }],
        }));
      },
    );

  /**
   * What is removed falls back to the remainder, which is worked out from the sums that are left.
   */
  removeCustomAmount = (id: string) =>
    this.setState(({ customAmounts }) => ({ customAmounts: customAmounts.filter(one => one.id !== id) }));

  // The server -----------------------------------------------------------------------------------------------------------

  private end(order: Order, ...changed: Order[]) {
    const events = EventManager.getInstance();
    for (const one of changed) events.dispatchEvent(EventType.ORDER_CHANGED, one);
    events.dispatchEvent(EventType.ORDER_SPLITTED, order);
    // Where the bills are paid they stand at the top: no word lies over the ways to pay.
    if (this.isOrder) this.toastComponent.current?.present(texts.order_split_success, 'positive');
    this.props.navigation.goBack();
  }

  handleCustomAmountConfirm = () => {
    // The server gets only the two prices; id and chip serve this screen alone. The remainder is
    // not among them, so with 30 chosen out of 100 a single amount is sent.
    const amounts = this.state.customAmounts.map(({ cardAmount, cashAmount }) => ({ cardAmount, cashAmount }));
    if (!amounts.length) return;
    this.act(
      'OrderSplitView/handleCustomAmountConfirm',
      () => client().splitOrderPaymentAmount(me(), { orderId: this.order.id!, amounts }),
      () => this.end(this.order.copyWith({ paymentSplit: true })),
    );
  };

  handleContinue = () => {
    // No payload means that there is nothing to send, and the press does nothing.
    const payload = split.getSplitOrderPayload(this.order, this.state.bills, this.cardRate);
    if (!payload) return;
    // An order split answers with the original and the new orders, and all of them are announced
    // as changed. For a payment split the answer is not used, only the order marked as split.
    if (this.isOrder)
      this.act(
        'OrderSplitView/handleContinue',
        () => client().splitOrder(me(), payload),
        ({ originalOrder, newOrders }) => this.end(originalOrder, originalOrder, ...newOrders),
      );
    else
      this.act(
        'OrderSplitView/handleContinue',
        () => client().splitOrderPayment(me(), payload),
        () => this.end(this.order.copyWith({ paymentSplit: true })),
      );
  };

  /**
   * Bills can be undone only while no money has come in. Every trace counts: a paid bill, a sum
   * paid on the order, transactions that are flagged or attached, or the order being paid as a
   * whole. An unknown hasTransactions does not count as money.
   */
  private canResetSavedSplit() {
    const { paid, hasTransactions } = this.order;
    const isPaid = this.state.savedPaymentBills.some(({ status }) => status === OrderPaymentBillStatus.PAID);
    const hasMoney = toAmount(paid) > 0 || hasTransactions === true || this.order.getPurchaseTransactions().length > 0;
    return this.isSaved && !isPaid && !hasMoney && !this.order.isPaid();
  }

  handleResetSavedSplit = () =>
    this.dialogComponent.current?.present({
      title: texts.order_split_undo_question,
      buttonPositiveTitle: texts.order_split_undo,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      // Nothing is deleted before this button of the dialog is pressed.
      buttonPositiveOnPress: () =>
        this.act(
          'OrderSplitView/handleResetSavedSplit',
          () => client().deleteOrderPaymentBills(me(), this.order.id),
          () => {
            // The mark is taken off first, so that the reset and both events work with an order
            // that is no longer split. The screen stays open, ready for another split.
            this.order = this.order.copyWith({ paymentSplit: false });
            this.handleReset();
            const events = EventManager.getInstance();
            events.dispatchEvent(EventType.ORDER_CHANGED, this.order);
            events.dispatchEvent(EventType.ORDER_SPLITTED, this.order);
          },
        ),
    });

  // What is seen ---------------------------------------------------------------------------------------------------------

  private titleOf(place: number) {
    // Bills count from 1. In an order split place 0 is the order that stays, so the new orders
    // take their place as their number: place 1 is new order 1.
    if (!this.isOrder) return fillText(texts.order_split_bill, { x: place + 1 });
    return place ? fillText(texts.order_split_new_order, { x: place }) : texts.order_split_stays;
  }

  private get isWide() {
    return ApplicationManager.getInstance().isTabletHorizontal();
  }

  handleHorizontalScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentOffset, layoutMeasurement } = nativeEvent;
    // Before the list is laid out its width can be 0, and the division below would give no page.
    if (layoutMeasurement.width <= 0) return;
    const page = Math.round(contentOffset.x / layoutMeasurement.width);
    // Scrolling past either end would give a page that does not exist. On a view 390 wide, two
    // columns of 366 scroll at most to 342, and 342 / 390 = 0.88 rounds to page 1.
    const scrollPageIndex = Math.min(Math.max(0, page), this.state.bills.length - 1);
    // Scroll events come in quick succession, so state is touched only when the page really
    // changes.
    if (scrollPageIndex !== this.state.scrollPageIndex) this.setState({ scrollPageIndex });
  };

  private renderBills() {
    const { bills, selectedRowIds, savedPaymentBills } = this.state;
    const { isWide, isSaved, isOrder, order } = this;
    // Saved rows already carry their share from the server; others are priced from the order and
    // the way the bills divide it now.
    const amounts = isSaved ? split.amountsOfSavedRows(bills) : split.amountsOfRows(order, bills);
    const { width } = Dimensions.get('window');
    // Of the next bill on a phone, the edge shows that there is one.
    const column = isWide ? width / 3 : bills.length > 1 ? width - 24 : width;
    return (
      <ScrollView
        horizontal
        style={this.theme.flex_1}
        snapToInterval={isWide ? undefined : column}
        decelerationRate="fast"
        onScroll={this.handleHorizontalScroll}
        scrollEventThrottle={48}
        testID="order-split-bills"
      >
        {bills.map((bill, place) => (
          <BillColumn
            key={bill.items[0]?.id ?? place}
            bill={bill}
            place={place}
            title={this.titleOf(place)}
            total={toAmount(savedPaymentBills[place]?.total ?? sumOf(bill.items, ({ id }) => amounts.get(id)))}
            amounts={amounts}
            selected={selectedRowIds}
            currency={order.currency}
            isOrder={isOrder}
            isSaved={isSaved}
            isFirstStep={!isSaved && bills.length < 2}
            width={column}
            actions={this}
          />
        ))}
      </ScrollView>
    );
  }

  private renderAmounts() {
    const { remaining, cashPart } = this;
    // The remainder is given in both prices: 20 by card at a part of 0.95 is 19 in cash. When
    // nothing is due it is null, and AmountCards then also hides the row for adding.
    const remainder = isDue(remaining)
      ? { cardAmount: remaining, cashAmount: roundToTwoDecimals(remaining * cashPart) }
      : null;
    return (
      <ScrollView style={this.theme.flex_1} contentContainerStyle={this.theme.tablet_center}>
        <AmountCards
          amounts={this.state.customAmounts}
          remainder={remainder}
          hasTwoPrices={cashPart !== 1}
          currency={this.order.currency}
          onPress={this.openCustomAmountSheet}
          onRemove={this.removeCustomAmount}
        />
      </ScrollView>
    );
  }

  /** The one next step: what is selected moves, or the bills are taken over. */
  private getNextStep(): Act | null {
    // The order of the cases decides. Chosen sums come first, then undoing a saved split, then its
    // unpaid rest, then moving the selection, and last the confirmation. Null leaves out the
    // action bar.
    const { bills, selectedRowIds, splitMode, customAmounts } = this.state;
    const { isOrder } = this;
    const testID = 'order-split-continue';
    if (splitMode === 'customAmount') {
      // The remainder counts as a bill of its own: one sum of 30 out of 100 makes two bills and
      // can be confirmed, while one sum over everything makes one and cannot.
      const count = customAmounts.length + (isDue(this.remaining) ? 1 : 0);
      const title = fillText(texts.order_split_confirm, { count });
      const onPress = this.handleCustomAmountConfirm;
      return { title, onPress, disabled: count < 2, testID: 'order-split-custom-amount-confirm' };
    }
    // Must be asked before the plain case of a saved split, which would otherwise catch these
    // bills too.
    if (this.canResetSavedSplit())
      return { title: texts.order_split_undo, onPress: this.handleResetSavedSplit, testID: 'order-split-undo' };
    // Splitting the rest makes sense only while some bill has nothing paid. When each has a
    // payment there is no step left to offer.
    if (this.isSaved)
      return this.state.savedPaymentBills.some(({ paid }) => !toAmount(paid))
        ? { title: texts.order_split_rest, onPress: this.handleOnPressRest, testID: 'order-split-rest' }
        : null;
    // While rows are selected the button moves them, so the split can be confirmed only after the
    // selection is gone.
    if (selectedRowIds.size) {
      const text = isOrder ? texts.order_split_move_order : texts.order_split_move;
      return { title: fillText(text, { count: selectedRowIds.size }), onPress: this.moveSelected, testID };
    }
    // With a single bill the button is disabled but already speaks of 2, the smallest split there
    // is.
    const title = fillText(isOrder ? texts.order_split_confirm_order : texts.order_split_confirm, {
      count: Math.max(2, bills.length),
    });
    return { title, onPress: this.handleContinue, disabled: bills.length < 2, testID };
  }

  private renderResetButton = () => (
    <IconButton
      icon="restore"
      label={texts.order_split_begin_again}
      onPress={this.handleReset}
      testID="order-split-reset"
    />
  );

  override render() {
    const { bills, splitMode } = this.state;
    const isByAmount = splitMode === 'customAmount';
    const next = this.getNextStep();
    // Starting again and the note about prices belong to rows divided here, not to saved bills,
    // chosen sums or an untouched order.
    const hasMore = !this.isSaved && !isByAmount && bills.length > 1;
    // What the lines cost is not yet what is paid.
    const listed = sumOf([...split.amountsOfRows(this.order, bills).values()], amount => amount);
    // An earlier payment is mentioned before anything else. Otherwise lines of 100 against 108 to
    // share bring the note that the prices are before taxes.
    const note = this.paidBefore
      ? fillText(texts.order_split_paid_before, { amount: formatAmount(this.order.currency, this.paidBefore) })
      : isDue(Math.abs(listed - this.shared.total)) && texts.order_split_before_taxes;
    // Both sheets are part of the frame in either mode, so their refs are there when
    // enterCustomAmountMode changes the mode and opens a sheet in the same press.
    return this.frame(
      {
        title: this.isOrder ? texts.order_split : texts.order_split_payment,
        back: true,
        backTestID: 'order-split-back',
        rightButton: hasMore ? this.renderResetButton : undefined,
      },
      <View style={this.theme.flex_1}>
        {isByAmount ? this.renderAmounts() : this.renderBills()}
        {hasMore && note && <Text style={this.styles.note_text}>{note}</Text>}
        {next && (
          <ActionBar
            main={next}
            other={
              isByAmount
                ? {
                    title: texts.word_cancel,
                    onPress: this.handleCustomAmountCancel,
                    testID: 'order-split-custom-amount-cancel',
                  }
                : undefined
            }
          />
        )}
        <SplitPartsSelectorComponent ref={this.partsSheet} />
        <SplitAmountSelectorComponent ref={this.amountSheet} />
      </View>,
    );
  }
}

export default withAppearance(OrderSplitView, styles);
