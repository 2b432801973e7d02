/*
 * Lets staff pay out a refund, either in cash or by going on to the page of a card payment. The
 * refund and its order arrive through the route, begin() reads them for the first picture, and
 * fetch() replaces them with fresh copies. From that data sections() works out which payments can
 * still take money back. Before money goes to a payment, and on each fetch, the page looks for
 * cash that was recorded but not yet reported. A cash payout stores the paid refund first and then
 * shows the result, whose timeout leads to the order.
 */
import React, { type ReactNode } from 'react';
import { OrderManager } from '@/features/draft/OrderManager';
import { formatAmount } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { refund as refundTexts } from '@/foundation/texts/refund';
import type { Order, OrderSerialized } from '@/models/orders/Order';
import type { OrderRefund } from '@/models/orders/OrderRefund';
import { type Transaction, TransactionType } from '@/models/payments/Transaction';
import { TransactionTenderType } from '@/models/payments/TransactionTender';
import type { Currency } from '@/models/places/Currency';
import { leaveFor, navigatePastRefundSteps } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { type WayBack, watchWayBack } from '@/shell/navigation/watchWayBack';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ActionResultComponent from '@/ui/dialogs/ActionResultComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';
import { finishRefund } from './finishRefund';
import PayoutChoice from './PayoutChoice';
import {
  cancelRefund,
  findLostCash,
  mayRefund,
  payInCash,
  readRefund,
  readRefundText,
  refundFailureDialog,
} from './refundActs';

const texts = textsOf(refundTexts);

interface Params {
  orderRefundJson?: string;
  orderSerialized?: OrderSerialized;
  currency?: Currency | null;
  /** Made by the step before: whoever goes back does without it. */
  isNew?: boolean;
}

interface Data {
  refund: OrderRefund;
  /** Whose payments can take the money back. */
  order: Order | null;
}

/**
 * Names the cash payout for act() and is asked for again with isRunning(). Both have to use the
 * same text, or the way back would not be held while cash is being paid.
 */
const PAY_IN_CASH = 'RefundMethodView/handleOnPressCash';
const { CASH } = TransactionTenderType;
/** What was paid in cash goes back in cash. */
const isElsewhere = ({ tenders }: Transaction) => tenders.some(({ type }) => type !== CASH);

/** Why nothing can go back to a payment now; null when it can. */
function hindranceOf(payment: Transaction): string | null {
  // The batch is checked before the age, so a payment that fails both tests shows the reason about
  // the batch.
  if (!payment.canRefund()) return texts.refund_payment_open_batch;
  const isInTime = ApplicationManager.getInstance().isTransactionRefundWithinPolicy(payment.createdAt);
  return isInTime ? null : texts.refund_payment_too_old;
}

/** Last step of a refund by item: the money, in cash or back to where it came from. */
class RefundMethodView extends Overview<Data, ScreenProps<Params>, { choosing: boolean }> {
  /**
   * Mounted by renderData() next to the sections, so it is empty until there is data to draw.
   */
  private result = React.createRef<InstanceType<typeof ActionResultComponent>>();

  about() {
    return { name: 'RefundMethodView', title: texts.refund_title, testID: 'refund-method' };
  }

  protected override extra() {
    return { choosing: false };
  }

  protected override begin(): Data | null {
    const { orderRefundJson, orderSerialized } = this.props.route.params ?? {};
    const refund = readRefundText(orderRefundJson);
    // Null when no refund could be read, which makes componentDidMount() leave. A missing order is
    // no obstacle: the page then starts without payments, and fetch() may still find the sale
    // through the refund.
    return refund && { refund, order: orderSerialized?.deserialize() ?? null };
  }

  override componentDidMount() {
    // Without a refund, or without the right to give one, the page goes back and skips the mount
    // of its base class. The methods below read state.data without a check and count on this.
    if (!this.state.data || !mayRefund()) this.props.navigation.goBack();
    else super.componentDidMount();
    this.releases.add(watchWayBack(this.props.navigation, this.handleOnWayBack));
  }

  /**
   * Nobody leaves while cash is on its way: here stands how much she hands over. What was free has come back already:
   * nothing of it is left to decide.
   */
  private handleOnWayBack = (event: WayBack) => {
    // Returns before the cancelling below, so a refund whose cash is being paid out is not
    // cancelled by a press on back.
    if (this.isRunning(PAY_IN_CASH)) return event.preventDefault();
    const refund = this.state.data?.refund;
    // Cancels when three things hold: the step before has just made the refund, money is still
    // owed, and it can be cancelled. A refund opened without isNew stays as it is. Leaving does
    // not wait for the cancelling, and a failure is logged.
    if (this.props.route.params?.isNew && refund?.hasOutstanding() && refund.isCancellable())
      cancelRefund(refund).catch(failure => error('RefundMethodView/handleOnWayBack', failure));
  };

  /** Cash that is on record already still has to reach the customer. */
  private tellOfLostCash = async () => {
    const found = await findLostCash(this.state.data!.refund);
    if (found) this.dialogComponent.current?.present({ title: found });
    // True tells the caller that the figures on the page may be out of date. giveBackTo() then
    // reloads instead of going on, while fetch() ignores the answer because it reads anew anyway.
    return found !== null;
  };

  async fetch(): Promise<Data> {
    const { refund, order } = this.state.data!;
    // Awaited before the reading below, so that the refund is read after the lookup for lost cash
    // has ended and not beside it.
    await this.tellOfLostCash();
    // The refund's own order counts first, then the one handed over. With neither there is no sale
    // to load, and the list of payments stays empty.
    const orderId = refund.orderId ?? order?.id ?? null;
    // Both are loaded side by side. If one of them fails, the whole fetch fails and the data at
    // hand is not replaced by half a result.
    const [current, sale] = await Promise.all([
      readRefund(refund),
      orderId ? OrderManager.getInstance().retrieveOrder(session().getUser()?.id ?? null, orderId) : null,
    ]);
    return { refund: current, order: sale };
  }

  private get currency() {
    const { refund, order } = this.state.data!;
    // The currency of the route wins, then that of the refund, then that of the order. Null
    // remains when none of them has one.
    return this.props.route.params?.currency ?? refund.currency ?? order?.currency ?? null;
  }

  // Back to a payment --------------------------------------------------------------------------------------------------

  /** The page of the payment does it, up to what the refund still owes. */
  private giveBackTo = (payment: Transaction) => {
    const { refund } = this.state.data!;
    // The lookup for lost cash runs first. If it finds something, the page reloads and stays,
    // since the amount still owed may be smaller than the one shown here.
    this.act('RefundMethodView/giveBackTo', this.tellOfLostCash, isPaid => {
      if (isPaid) return void this.loadData();
      // Hands over the payment together with the id of this refund and a cap, which is what the
      // refund still owes to this very payment and not its whole outstanding sum.
      navigatePastRefundSteps(this.props.navigation, Screens.TRANSACTION_DETAIL, {
        transactionSerialized: payment.getSerialized(),
        requestedTransactionType: TransactionType.REFUND,
        refundOrderRefundId: Number(refund.id),
        refundCap: refund.getOutstandingFor(payment),
      });
    });
  };

  private renderPayment = (payment: Transaction) => {
    const names = payment.getTendersAttributes().map(({ text }) => text);
    // A hindered payment stays in the list without a press handler and shows the reason in place
    // of its number. In the title, equal tender names appear once: Card, Card, Cash becomes "Card,
    // Cash".
    const hindrance = hindranceOf(payment);
    return (
      <OptionRowComponent
        key={payment.id}
        icon="credit-card-refund-outline"
        title={`${[...new Set(names)].join(', ')} · ${formatAmount(this.currency, payment.amount ?? 0)}`}
        subtitle={hindrance ?? `#${payment.id}`}
        onPress={hindrance ? undefined : () => this.giveBackTo(payment)}
        testID="refund-method-payment"
      />
    );
  };

  private renderToPayment(payments: Transaction[]): ReactNode {
    const possible = payments.filter(payment => !hindranceOf(payment));
    // Shown when no payment is possible. The reason of the first payment then speaks for the whole
    // list, and an empty list means that there is no payment other than cash with something owed
    // to it.
    const hindrance = payments.length ? hindranceOf(payments[0]) : texts.refund_payment_cash_only;
    const { refund } = this.state.data!;
    // True when credit is due and nothing is left under getOutstandingFor(null), the figure the
    // cash payout works with. The row then explains itself with the text about credit.
    const isOwed = !!refund.creditDue && refund.getOutstandingFor(null) <= 0;
    const text = isOwed ? texts.refund_in_cash_credit : texts.refund_to_payment_text;
    // Counts all listed payments, not just the possible ones. With two payments, one of them too
    // old, the list still opens and shows why the other cannot be used. A single payment skips the
    // list.
    const open = () => (payments.length === 1 ? this.giveBackTo(payments[0]) : this.setState({ choosing: true }));
    return (
      <OptionRowComponent
        icon="credit-card-refund-outline"
        title={texts.refund_to_payment}
        subtitle={possible.length ? text : (hindrance ?? undefined)}
        onPress={possible.length ? open : undefined}
        testID="refund-method-card"
      />
    );
  }

  // Out of the drawer --------------------------------------------------------------------------------------------------

  handleOnPressCash = () => {
    const { refund } = this.state.data!;
    // Noted before the payout, because the refund that comes back no longer owes this sum, and the
    // result has to say how much to hand over.
    const cash = refund.getOutstandingFor(null);
    this.act(
      PAY_IN_CASH,
      () => payInCash(refund),
      async paid => {
        // Awaited so that the paid refund is in the state before the result appears. The spread
        // keeps the order, which handleOnFinish() may need for its id.
        await this.keep({ data: { ...this.state.data!, refund: paid } });
        finishRefund(this.result.current, paid, cash);
      },
    );
  };

  /** It may have been paid out all the same, here or elsewhere. */
  protected override presentFailure(failure: unknown) {
    this.dialogComponent.current?.present(refundFailureDialog(failure));
    this.loadData(true);
  }

  private handleOnFound = () => void this.loadData(true);

  /**
   * Called when the timeout of the result has run out, and takes the user to the order the refund
   * belongs to.
   */
  private handleOnFinish = () => {
    const { refund, order } = this.state.data!;
    leaveFor(this.props.navigation, Screens.ORDER_DETAIL, { orderId: Number(refund.orderId ?? order?.id) });
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  sections({ refund, order }: Data) {
    // A payment stays when at least one tender is not cash and the refund still owes something to
    // it. One paid partly in cash and partly by card therefore counts. Without an order the list
    // is empty.
    const payments = (order?.getPurchaseTransactions() ?? []).filter(
      payment => isElsewhere(payment) && refund.getOutstandingFor(payment) > 0,
    );
    // The payment row needs a transaction page that can be opened. The list of payments also asks
    // for an outstanding sum, so it disappears once everything is paid, even though choosing stays
    // true.
    return [
      {
        body: (
          <PayoutChoice
            refund={refund}
            currency={this.currency}
            onPressCash={this.handleOnPressCash}
            onFound={this.handleOnFound}
            testID="refund-method"
          >
            {canOpen(Screens.TRANSACTION_DETAIL) && this.renderToPayment(payments)}
          </PayoutChoice>
        ),
      },
      {
        body: refund.hasOutstanding() && this.state.choosing && (
          <Section title={texts.refund_which_payment}>{payments.map(this.renderPayment)}</Section>
        ),
      },
    ];
  }

  override renderData(data: Data) {
    return (
      <>
        {super.renderData(data)}
        <ActionResultComponent ref={this.result} timeout={2000} onTimeout={this.handleOnFinish} />
      </>
    );
  }
}

export default withAppearance(RefundMethodView);
