/*
 * Sells for cash while the cloud cannot be used, and shows the change. A sum comes with the
 * request, from a tile or from the typed field, and ends up in take, which has the sale stored on
 * this device. After that finish reports it, prints where that applies, lowers the sheet and shows
 * the result. Once the result has been seen, onSold tells the parent whether a new sale is to
 * start. The isTaking flag and the sold order are plain fields, as they steer this order of events
 * and are not drawn.
 */
import React from 'react';
import { Text, View } from 'react-native';
import { isCloudFull } from '@/features/draft/cutOff';
import { linesForScreensOnly } from '@/features/printing/kitchen/kitchenOrder';
import { formatAmount } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { payment } from '@/foundation/texts/payments/payment';
import { sale } from '@/foundation/texts/sales/sale';
import { tender } from '@/foundation/texts/tender';
import { isDue } from '@/models/amounts';
import type { Order } from '@/models/orders/Order';
import { withAppearance } from '@/ui/base/BaseComponent';
import AmountField from '@/ui/controls/AmountField';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import ActionResultComponent from '@/ui/dialogs/ActionResultComponent';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';
import { SheetComponent } from '@/ui/sheets/SheetComponent';
import CashTiles from '../CashTiles';
import { likelyCash } from '../charge/likelyCash';
import { offeredWays } from '../charge/offeredWays';
import styles from './CashWithoutNetwork.styles';
import { type CashRequest, changeFor, dueOf, printSold, sellForCash } from './cashSale';

export type { CashRequest } from './cashSale';

const texts = textsOf(payment, sale, tender);

interface Props {
  /** What is paid goes on where it was: no new sale is offered. */
  goesOn?: (order: Order) => boolean;
  /** The sale lies on this device: from now on nobody is asked to pay for it again, wherever people go next. */
  onKept?: () => void;
  /** The customer has her change, and the cashier has seen how much. */
  onSold: (order: Order, startsNewSale: boolean) => void;
}

/**
 * The typed sum is null until there is a number, and the problem, while set, is shown in place of
 * the reason for being offline.
 */
interface State {
  /** What is typed, once nobody wants one of the usual sums. */
  given: number | null;
  isTyping: boolean;
  problem: string | null;
  /** There is nothing but cash now. */
  why: string;
}

const HEIGHT = 410;
const RESULT_MS = 2000;

/** Takes cash while the cloud is out of reach: the due, the sum that was handed over, the change. */
class CashWithoutNetwork extends SheetComponent<Props, CashRequest, State> {
  override state: State = { given: null, isTyping: false, problem: null, why: texts.payment_offline };
  private result = React.createRef<InstanceType<typeof ActionResultComponent>>();
  /**
   * A field and not state, since setState may take effect only later and a second quick press
   * would slip through in between.
   */
  private isTaking = false;
  /**
   * Holds the sale from the moment it is stored until the result has been seen, which is when the
   * parent hears of it.
   */
  private sold: { order: Order; startsNewSale: boolean } | null = null;

  protected override opened() {
    // After a successful sale the flag stays set, and this is where it is released for the next
    // one.
    this.isTaking = false;
    // Chosen when the sheet opens and kept while it is up, so the explanation does not change
    // under the cashier's eyes.
    const why = isCloudFull() ? texts.payment_offline_full : texts.payment_offline;
    this.setState({ given: null, isTyping: false, problem: null, why });
  }

  override present(request: CashRequest) {
    super.present(request);
    // A sum that was already chosen elsewhere is taken at once, without a press here. The test is
    // for undefined, so 0 would count as a given sum too.
    if (request.given !== undefined) this.take(request, request.given);
  }

  /** One press is one sale, also while the sheet is sinking. */
  private take = async (request: CashRequest, given: number) => {
    if (this.isTaking) return;
    // Set before the first await, so nothing can come between the check and the flag.
    this.isTaking = true;
    try {
      const order = await sellForCash(request, given);
      // Not awaited, and with a catch of its own. If a failure in printing or reporting reached
      // the catch below, the sheet would say that the sale was not kept and allow it to be taken
      // again, although it is stored.
      this.finish(order, given, !!request.bill).catch(failure => error('CashWithoutNetwork/finish', failure));
    } catch (failure) {
      error('CashWithoutNetwork/take', failure);
      this.setState({ problem: texts.payment_offline_not_kept });
      // Released only when storing failed: nothing has been sold then, and the cashier may try
      // again.
      this.isTaking = false;
    }
  };

  /** Whatever fails from here on, the customer has paid. The sheet stays until the result takes its place. */
  private async finish(order: Order, given: number, isShared: boolean) {
    // Stored before printing is awaited, so it is in place by the time the result can be closed.
    this.sold = { order, startsNewSale: false };
    this.props.onKept?.();
    // Of an order that several pay for, the receipt comes once the cloud has it all.
    const printReceipt = await (isShared ? Promise.resolve(null) : printSold(order)).finally(this.dismiss);
    // Comes after the printing and the lowering of the sheet, which happens whether or not
    // printing worked.
    this.showResult(order, given, printReceipt, isShared);
  }

  private showResult(order: Order, given: number, printReceipt: (() => Promise<void>) | null, isShared: boolean) {
    // If 20 was handed over and the change is 1.50, the title names the 20 and the large figure is
    // 1.50. Without change the title just says that the payment was received, and there is no
    // figure.
    const change = changeFor(order.total, given);
    const write = (amount: number) => formatAmount(order.currency, amount);
    // Only leaves a mark. The parent is told when the result closes, so there is a single call to
    // onSold whether or not the button was pressed.
    const startNewSale = () => {
      if (this.sold) this.sold.startsNewSale = true;
    };
    // No new sale is offered for an order at a table, for a shared bill, or where the parent says
    // that it goes on.
    const goesOn = order.restaurantTableSessionId || isShared || this.props.goesOn?.(order);
    // Two soups and a tea are read out to the cashier as "2 Soup, 1 Tea", to be passed on to the
    // kitchen by word of mouth. A shared bill lists nothing.
    const untold = (isShared ? [] : linesForScreensOnly(order)).map(({ quantity, name }) => `${quantity} ${name}`);
    this.result.current?.present(
      isDue(change) ? fillText(texts.payment_change_from, { amount: write(given) }) : texts.payment_received,
      {
        figure: isDue(change) ? write(change) : undefined,
        note: untold.length ? fillText(texts.payment_offline_tell_kitchen, { what: untold.join(', ') }) : undefined,
        button: goesOn ? undefined : { title: texts.sale_title, onPress: startNewSale },
        aside: printReceipt ? { title: texts.payment_print_receipt, onPress: printReceipt } : undefined,
      },
    );
  }

  private handleOnResultSeen = () => {
    // The sale is taken out of the field before it is reported, so a second call finds nothing and
    // the parent hears of each sale once.
    const { sold } = this;
    this.sold = null;
    if (sold) this.props.onSold(sold.order, sold.startsNewSale);
  };

  private handleOnEnter = (request: CashRequest) => {
    // Enter counts only while a sum is being typed and a number is there; with the tiles on show
    // it does nothing.
    const { given, isTyping } = this.state;
    if (isTyping && given !== null) this.takeTyped(request, given);
  };

  private takeTyped(request: CashRequest, given: number) {
    // With 18.50 due and 15 typed, 3.50 is still due, so nothing is sold and the problem is shown.
    // Typing the exact sum or more goes on to take.
    if (isDue(dueOf(request) - given)) this.setState({ problem: texts.payment_cash_too_little });
    else this.take(request, given);
  }

  protected override look(request: CashRequest) {
    return {
      snapPoints: [HEIGHT],
      label: texts.sale_offline_take_cash,
      testID: 'offline-cash',
      // Bound to the request that the sheet shows, so Enter and the button end in the same check.
      onEnter: () => this.handleOnEnter(request),
    };
  }

  private renderTyping(request: CashRequest) {
    // While it is null the button is disabled, so the 0 that stands in for it below serves the
    // type and is not a sum that can be sold. Each change of the field also clears the problem.
    const { given } = this.state;
    const { currency } = request.order;
    return (
      <>
        <AmountField
          placeholder={texts.tender_received}
          value={given}
          currency={currency}
          onChange={amount => this.setState({ given: amount, problem: null })}
          autoFocus
          testID="offline-cash-given"
        />
        <ButtonComponent
          title={texts.tender_take}
          disabled={given === null}
          onPress={() => this.takeTyped(request, given ?? 0)}
          buttonStyle={this.theme.background_positive}
          testID="offline-cash-take"
        />
      </>
    );
  }

  protected override content(request: CashRequest) {
    const { order } = request;
    // The same sum is shown, turned into likely notes and taken by the exact tile, so what the
    // cashier reads is what gets sold.
    const due = dueOf(request);
    // Pressing the tile for another sum swaps the tiles for the field; they come back when the
    // sheet is next opened.
    const { isTyping, problem, why } = this.state;
    return (
      <View style={this.styles.container}>
        <View style={this.styles.note} role={problem ? 'alert' : undefined}>
          <Icon name="cloud-off-outline" color={this.colors.iconSecondary} />
          <Text style={this.styles.note_text}>{problem ?? why}</Text>
        </View>
        <View style={this.styles.due}>
          <Text style={this.styles.due_title}>{texts.payment_due}</Text>
          <FitText style={this.styles.due_text} testID="offline-cash-due">
            {formatAmount(order.currency, due)}
          </FitText>
        </View>
        {isTyping ? (
          this.renderTyping(request)
        ) : (
          <CashTiles
            currency={order.currency}
            due={due}
            likely={likelyCash(due, order.currency, offeredWays().denominations)}
            onPressExact={() => this.take(request, due)}
            onPressLikely={given => this.take(request, given)}
            onPressOther={() => this.setState({ isTyping: true })}
            testIDPrefix="offline"
          />
        )}
      </View>
    );
  }

  /**
   * The result stands beside the sheet and not inside it, so it can still appear when the sheet
   * has been dismissed.
   */
  override render() {
    return (
      <>
        {super.render()}
        <ActionResultComponent ref={this.result} timeout={RESULT_MS} onTimeout={this.handleOnResultSeen} />
      </>
    );
  }
}

export default withAppearance(CashWithoutNetwork, styles);
