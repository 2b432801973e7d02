/*
 * Shows one payment with what can be done to it, and carries that out. The payment comes from the
 * route or from the server; related then looks for operations that were left open and for lost
 * changes before it takes up what the route has asked for. Voids, refunds and tips, pressed or
 * requested, all go through run, which leads to finish or to explain, and explain may call run
 * again with another way to do it. On a serving device the end goes back to the till instead of
 * into a dialog. The cap of a refund by item is shared by these steps and lowered by what is done.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderListsApi } from '@/api/orderLists';
import { PaymentsApi } from '@/api/payments';
import { ReportsApi } from '@/api/reports';
import type { TipLine } from '@/features/checkout/charge/tenders';
import ShareLinkQRComponent from '@/features/documents/ShareLinkQRComponent';
import CancellationReasonComponent, { type CancellationReason } from '@/features/orders/CancellationReasonComponent';
import { PaymentManager } from '@/features/payments/PaymentManager';
import RefundDialogComponent from '@/features/payments/RefundDialogComponent';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { askForTip } from '@/features/tips/askForTip';
import { isRefused } from '@/foundation/attempts';
import { type EventPayload, EventType } from '@/foundation/EventManager';
import { formatAmount, roundToTwoDecimals } from '@/foundation/format/money';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import { error } from '@/foundation/logs/errors';
import type { Owner } from '@/foundation/session';
import { session } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { order as orderTexts } from '@/foundation/texts/orders/order';
import { transaction as transactionTexts } from '@/foundation/texts/transactions/transaction';
import { transactionActs } from '@/foundation/texts/transactions/transactionActs';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { sumOf, toAmount } from '@/models/amounts';
import type { Order } from '@/models/orders/Order';
import { shareOut } from '@/models/orders/shareOut';
import { type Transaction, type TransactionSerialized, TransactionType } from '@/models/payments/Transaction';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { navigate, navigatePastRefundSteps } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import ActionSheet, { type Action } from '@/ui/archetypes/ActionSheet';
import { type RecordAction, RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import { isLiteFocus } from '@/ui/base/LitePalette';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ActionResultComponent from '@/ui/dialogs/ActionResultComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import PendingCardWallComponent from '@/ui/parts/PendingCardWallComponent';
import Section from '@/ui/parts/Section';
import type { Shortcut } from '@/ui/parts/ShortcutCardComponent';
import { carryOut, carryOutAtServer, findLostChange, type Operation } from '../carryOut';
import { announceOrderOf, byHand, type Conclusion, conclude, isInCash, openDrawer, readOrderOf } from '../conclude';
import * as rules from '../operationRules';
import { orderOptions, TransactionOrderAction, TransactionOrderActionType } from '../orderOptions';
import { hasOpenOperation, type OperationEnd, setAsideOperations, settleOperations } from '../terminalOperation';
import { isUnderWay, underWayDialog } from '../underWay';
import { describeEnd, describeSuccess } from './describeEnd';
import { readPayment } from './readPayment';
import { DetailsSection, SharesSection, TransactionHead } from './TransactionDetails';

const texts = textsOf(orderTexts, transactionTexts, transactionActs);

/** A part of a new tip. Without a person it is for the team. */
type ChosenTip = Partial<Pick<TipLine, 'userId' | 'user' | 'amount'>>;

interface Params {
  transactionSerialized?: TransactionSerialized;
  /** Of a payment that is not at hand. */
  transactionId?: number;
  /** Begins it at once. On a device that serves others, nobody is asked. */
  requestedTransactionType?: TransactionType;
  /**
   * Read on a serving device. There 0 or nothing means all that can still be refunded, and more
   * than that is cut down: 50 with 30 refundable gives 30.
   */
  refundAmount?: number;
  requestedTips?: ChosenTip[];
  /** The refund by item that goes back to this payment's card, and what it still owes. */
  refundOrderRefundId?: number;
  /**
   * Has an effect on the refundable amount only together with refundOrderRefundId.
   */
  refundCap?: number;
}

/**
 * Where the application runs with one of these, a requested operation is carried out without a
 * question.
 */
const SERVING: readonly string[] = [ApplicationFocus.CUSTOMER_DISPLAY, ApplicationFocus.PAYMENT];

/** One payment, and all that can be done with it after the sale. */
class TransactionDetailView extends RecordSummary<Transaction, ScreenProps<Params>, { canPrint: boolean }> {
  /**
   * This and the refs below are filled while renderData shows a payment. Until then a call through
   * them does nothing.
   */
  private options = React.createRef<InstanceType<typeof ActionSheet>>();
  private reason = React.createRef<InstanceType<typeof CancellationReasonComponent>>();
  private refundSheet = React.createRef<InstanceType<typeof RefundDialogComponent>>();
  private link = React.createRef<InstanceType<typeof ShareLinkQRComponent>>();
  private result = React.createRef<InstanceType<typeof ActionResultComponent>>();
  /** What the refund by item still owes; each payment to the card lowers it. */
  private cap = this.props.route.params?.refundCap ?? null;
  /**
   * Keeps a request from being begun again when related runs more than once for the same route.
   */
  private isRequestTaken = false;
  /** The payment whose tip is being chosen on the screen above. */
  private tipped: Transaction | null = null;

  about() {
    return {
      name: 'TransactionDetailView',
      title: texts.transaction_payment,
      testID: 'transaction-detail',
      event: 'ORDER_CHANGED',
    } as const;
  }

  // What it knows ------------------------------------------------------------------------------------------------------

  private get params(): Params {
    return this.props.route.params ?? {};
  }
  /**
   * Null when the route brings only an id; fetch then goes by that.
   */
  protected override begin() {
    return this.props.route.params?.transactionSerialized?.deserialize() ?? null;
  }
  protected override extra() {
    // Stays false until related has asked the printer, so printing is not offered before that.
    return { canPrint: false };
  }

  override componentDidMount() {
    super.componentDidMount();
    this.listen(EventType.TIP_CHANGED, this.handleOnTipped);
  }

  /** Another payment may be opened while this one is, or the same one for something else. */
  override componentDidUpdate({ route }: Readonly<ScreenProps<Params>>) {
    // Compares the objects themselves, so an ordinary rerender begins nothing anew. The cap and
    // the mark are set back before startAnew, because the loading that it begins leads to
    // takeRequest, which depends on both.
    if (route.params === this.props.route.params) return;
    this.cap = this.params.refundCap ?? null;
    this.isRequestTaken = false;
    this.startAnew();
  }

  fetch(owner: Owner) {
    // The payment at hand goes first, and the id from the route serves until there is one.
    return readPayment(owner, this.state.data?.id ?? this.params.transactionId ?? null);
  }

  /**
   * The order of the steps protects the money: an operation that was left open has to be settled
   * before a new one begins, or the same refund could be made twice. If something is found, it is
   * told and the method ends there, so the request of the route is not taken up on top of it.
   */
  protected override async related(_: Owner, payment: Transaction) {
    this.setState({ canPrint: await PrinterManager.getInstance().hasPrinterCapabilities() });
    if (await hasOpenOperation({ transactionId: payment.id })) {
      const found = await settleOperations({ transactionId: payment.id });
      if (found?.name === 'found') return this.sayFound(found, payment);
    }
    const lost = await findLostChange(payment);
    if (lost) return this.sayFound(lost, payment);
    this.takeRequest(payment);
  }

  protected override changed(order: Order) {
    // Events of other orders are passed over, and so are those that come before a payment is at
    // hand.
    if (order.id === this.state.data?.orderId) this.loadData(true);
  }

  /** This device carries out what a till has asked of it. */
  private get isServing() {
    // Both have to hold. A customer display on which a payment was opened without a request shows
    // its dialogs like any other device.
    return (
      !!this.params.requestedTransactionType && SERVING.includes(ApplicationManager.getInstance().getApplicationFocus())
    );
  }

  /**
   * What the rules need to know beyond the payment itself. It is gathered anew at each call, so a
   * changed permission counts the next time the offers are worked out.
   */
  private standing({ createdAt }: Transaction): rules.Standing {
    const app = ApplicationManager.getInstance();
    return {
      isRequested: this.isServing,
      mayCancel: app.hasProfessionalPermission(BusinessRolePermissionsEnum.ORDER_CANCEL),
      isWithinPolicy: app.isTransactionRefundWithinPolicy(createdAt),
    };
  }

  private getRefundable(payment: Transaction) {
    // The cap limits a refund by item. For a plain refund null is passed, and whatever this.cap
    // holds does not matter.
    return rules.getRefundable(payment, this.params.refundOrderRefundId ? { cap: this.cap } : null);
  }

  // What was asked for from elsewhere ----------------------------------------------------------------------------------

  private takeRequest(payment: Transaction) {
    const { requestedTransactionType: type, refundAmount = 0, requestedTips } = this.params;
    if (!type || this.isRequestTaken) return;
    // Marked before anything begins, so a reload on the way cannot begin it a second time.
    this.isRequestTaken = true;
    // Keeps the places of the offers, so the place of a type in this list is also that of its
    // offer.
    const offers = this.offers(payment).map(offer => offer.type);
    // A request may do no more than a press: what is not offered for this payment now is refused.
    if (!offers.includes(type as Operation['type'])) return this.refuseRequest(payment);
    if (type === TransactionType.TIP_ADJUSTMENT && requestedTips) return this.setTip(payment, requestedTips);
    // With a person in front of the screen the request does what a press on the button does,
    // questions included.
    if (!this.isServing) return this.offers(payment)[offers.indexOf(type as Operation['type'])].onPress();
    if (type === TransactionType.VOID) return this.run(this.voiding(payment));
    const amount = roundToTwoDecimals(refundAmount > 0 ? refundAmount : this.getRefundable(payment));
    this.run(this.refunding(payment, Math.min(amount, this.getRefundable(payment))));
  }

  private refuseRequest(payment: Transaction) {
    if (this.isServing) return this.answer('outdated');
    // The payment has a batch that is not settled yet. The message then says that it is too early,
    // not that the request is outdated.
    const isOpen = payment.hasBatch() && !payment.isSettled() && payment.canRefund(true);
    this.say(isOpen ? texts.transaction_refund_not_yet : texts.transaction_outdated);
  }

  /** Whoever has asked stands at a till and waits: she hears at once how it has ended, and the customer here does not. */
  private answer(end: OperationEnd['name']) {
    const payments = PaymentManager.getInstance();
    // Both count as completed: with "unsaved" the money has moved as well, so the till must not
    // take it for a failure.
    if (end === 'done' || end === 'unsaved') return payments.completePaymentRequest();
    // Three ends are known to have left the money where it was, and they cancel the request.
    // Others, such as "unknown" or "missing", cannot rule out that something has moved, so they
    // are reported as failed.
    const hasMoved = end !== 'declined' && end !== 'failed' && end !== 'outdated';
    return hasMoved ? payments.failPaymentRequest() : payments.cancelPaymentRequest();
  }

  // Each operation as it begins ------------------------------------------------------------------------------------------

  private operation(payment: Transaction, type: Operation['type'], amount: number): Operation {
    // Goes along with refunds alone. A void or a new tip begun from the same screen gets null, so
    // it is not counted towards the refund by item.
    const { refundOrderRefundId: orderRefundId = null } = this.params;
    const isRefund = type === TransactionType.REFUND;
    return {
      type,
      transaction: payment,
      amount,
      currency: payment.currency,
      orderRefundId: isRefund ? orderRefundId : null,
    };
  }
  /**
   * A void has no partial form and carries the whole amount of the payment.
   */
  private voiding = (payment: Transaction) => this.operation(payment, TransactionType.VOID, toAmount(payment.amount));
  /**
   * The amount is not checked here. Callers cut it to getRefundable, take it from there or hand
   * that to the sheet as the limit.
   */
  private refunding = (payment: Transaction, amount: number) => this.operation(payment, TransactionType.REFUND, amount);

  /** Reads the order first: what is asked depends on it. */
  private withOrder(payment: Transaction, go: (order: Order | null) => void) {
    // The order may be null, so whatever is passed as go has to cope with that.
    this.act('TransactionDetailView/readOrder', () => readOrderOf(payment), go);
  }

  private handleOnPressVoid = (payment: Transaction) =>
    this.withOrder(payment, order => {
      // With the only payment gone the order may be canceled too, so the choice is offered. Where
      // there are other payments, a plain confirmation is enough.
      if (rules.isOnlyPayment(order, payment)) return this.askForOrder(payment, order, TransactionOrderActionType.VOID);
      this.dialogComponent.current?.present({
        title: texts.transaction_void_confirmation,
        buttonPositiveTitle: texts.transaction_void_act,
        buttonPositiveStyle: this.theme.background_destructive,
        buttonNegativeTitle: texts.word_back,
        buttonPositiveOnPress: () => this.run(this.voiding(payment)),
      });
    });

  /**
   * Finds out how to ask, and the first case that fits wins: the rest of a refund by item, money
   * that the order owes to this very payment, a choice of items, a plain amount, and last the
   * choice of what becomes of the order.
   */
  private handleOnPressRefund = (payment: Transaction) =>
    this.withOrder(payment, async order => {
      const refunds = order?.orderRefunds ? await this.readRefunds(order) : [];
      const { refundOrderRefundId } = this.params;
      if (refundOrderRefundId) {
        // Some of it may have been paid meanwhile, here or elsewhere.
        const refund = refunds.find(({ id }) => Number(id) === refundOrderRefundId);
        // If the refund is not in the list, for instance because reading it failed, the cap known
        // so far stays in force.
        this.cap = refund?.getOutstandingFor(payment) ?? this.cap;
        return this.getRefundable(payment) > 0 ? this.askForAmount(payment) : this.say(texts.transaction_outdated);
      }
      const { moneyBack } = order ?? {};
      // The amount owed is only a suggestion; the limit is still what getRefundable says.
      if (moneyBack?.transactionId === payment.id) return this.askForAmount(payment, moneyBack.amount);
      const method = rules.getPartialRefundMethod(order, refunds);
      // Where the screen for items cannot be opened, this falls through to the next condition,
      // which asks for an amount because a method is set.
      if (method === 'item' && canOpen(Screens.REFUND_SELECT_PRODUCTS))
        return navigate(this.props.navigation, Screens.REFUND_SELECT_PRODUCTS, {
          orderSerialized: order!.getSerialized(),
          orderRefundsSerialized: JSON.stringify(refunds),
          currency: payment.currency,
        } as never);
      // Refunding all and canceling the order is offered only for an order's single payment of
      // which nothing has been refunded yet. In all other cases an amount is asked for.
      if (method || toAmount(payment.refundedAmount) > 0 || !rules.isOnlyPayment(order, payment))
        return this.askForAmount(payment);
      this.askForOrder(payment, order, TransactionOrderActionType.REFUND);
    });

  /**
   * A failed read is logged and answered with an empty list, so a refund can still be asked for.
   * To callers it looks like an order without refunds.
   */
  private readRefunds({ id }: Order) {
    const { userId = null, businessId = null } = session().getOwner() ?? {};
    return ConnectionManager.getInstance(OrderListsApi)
      .retrieveOrderRefunds(userId, businessId, id)
      .catch(failure => {
        error('TransactionDetailView/readRefunds', failure);
        return [];
      });
  }

  private askForAmount = (payment: Transaction, amount?: number) =>
    this.refundSheet.current?.present({
      amount,
      maxAmount: this.getRefundable(payment),
      currency: payment.currency,
      // This is the amount that was confirmed; it hides the suggestion of the same name.
      onConfirm: amount => this.run(this.refunding(payment, amount)),
    });

  private askForOrder(payment: Transaction, order: Order | null, type: TransactionOrderActionType) {
    const { VOID_CANCEL_ORDER, REFUND_CANCEL_ORDER, REFUND_PARTIAL } = TransactionOrderAction;
    const isVoid = type === TransactionOrderActionType.VOID;
    // Built before the choice is shown. It serves the whole refund or void, with or without
    // canceling the order; a partial refund drops it and gets a new one from the amount that is
    // typed.
    const operation = isVoid ? this.voiding(payment) : this.refunding(payment, this.getRefundable(payment));
    const askWhy = () =>
      this.reason.current?.present({
        title: texts.order_cancel_reason_title,
        message: texts.order_cancel_text,
        confirmButtonTitle: isVoid ? texts.transaction_void_cancel_order : texts.transaction_refund_cancel_order,
        order,
        // Nothing runs until a reason is confirmed. It travels through run to conclude; without
        // canceling, run gets null in its place.
        onConfirm: reason => this.run(operation, reason),
      });
    this.options.current?.present(orderOptions(type), ({ value }: Action) => {
      if (value === REFUND_PARTIAL) this.askForAmount(payment);
      else if (value === VOID_CANCEL_ORDER || value === REFUND_CANCEL_ORDER) askWhy();
      else this.run(operation);
    });
  }

  private handleOnPressTip = (payment: Transaction) =>
    this.withOrder(payment, order => {
      const subtotal = toAmount(order?.subtotal ?? payment.subtotal);
      // What was paid beyond the payment's part of the order is its present tip. With 115 paid and
      // a part of 100 that is 15, and an order total of 115 leaves 100 for the new tip to come on
      // top of.
      const tip = toAmount(payment.amount) - payment.getPartOfOrder();
      const total = roundToTwoDecimals(toAmount(order?.total ?? payment.amount) - tip);
      const isAsked = askForTip(this.props.navigation, { order, currency: payment.currency, subtotal, total });
      // Remembers which payment the answer is for, as the event itself does not say. When nobody
      // could be asked, no answer is awaited.
      this.tipped = isAsked ? payment : null;
    });

  /** Whoever leaves the question without a tip leaves the payment as it is. */
  private handleOnTipped = ({ draft, tips = [] }: EventPayload<'TIP_CHANGED'>) => {
    // A draft is not the final answer yet, and without a remembered payment the event answers a
    // question that was not opened here.
    if (draft || !this.tipped) return;
    const payment = this.tipped;
    // Cleared at once, also when there is no tip, so a later event cannot change this payment.
    this.tipped = null;
    if (tips.length) this.setTip(payment, tips as ChosenTip[]);
  };

  private setTip(payment: Transaction, chosen: readonly ChosenTip[]) {
    // This is the whole new tip, not what is added to the old one. Rounding the sum instead of its
    // parts keeps it right: three parts of 3.3333 make 10, while rounded one by one they would
    // make 9.99.
    const amount = roundToTwoDecimals(sumOf(chosen, share => share.amount));
    // A till that waits has to hear something even if there is no tip to set. Elsewhere nothing
    // happens.
    if (amount <= 0) return this.isServing && this.answer('outdated');
    // Parts of a rate are no whole hundredths.
    const amounts = shareOut(
      amount,
      chosen.map(share => toAmount(share.amount)),
    );
    // Goes by place, so amounts must keep the order of chosen. A share without a userId takes the
    // id of its user, and without either it is for the team.
    const tips = chosen.map(({ userId, user }, at) => ({ userId: userId ?? user?.id ?? null, amount: amounts[at] }));
    this.run({ ...this.operation(payment, TransactionType.TIP_ADJUSTMENT, amount), tips });
  }

  private handleOnPressApply = ({ id }: Transaction) =>
    this.carryOut({
      title: texts.transaction_apply_to_order,
      done: texts.word_done,
      run: async ({ userId, businessId }) => {
        const applied = await ConnectionManager.getInstance(PaymentsApi).applyRecoveredHistoryPayment(
          userId,
          businessId,
          id,
        );
        // The applied payment is kept first, so the screen already holds it when its order is
        // announced.
        await this.keep({ data: applied });
        await announceOrderOf(applied);
      },
    });

  // How it ends --------------------------------------------------------------------------------------------------------

  private run = (operation: Operation, reason: CancellationReason | null = null, go = this.anywhere) =>
    this.act(
      'TransactionDetailView/run',
      async () => {
        // The way to do it is exchangeable: the usual one, a mere look at what became of it, or
        // the server alone. They answer in the same form, so what follows is the same for all.
        const end = await go(operation);
        // Without success there is nothing to conclude. Null is thus found only beside other ends,
        // on which the callback below relies when it passes the conclusion to finish.
        if (end.name !== 'done') return { end, conclusion: null };
        // Lowered before concluding, because the money has gone by then whatever happens next. A
        // cap of 50 is 30 after a refund of 20, it does not fall below 0, and null stays null.
        this.cap = this.cap === null ? null : Math.max(0, roundToTwoDecimals(this.cap - end.amount));
        return { end, conclusion: await conclude(operation, reason) };
      },
      ({ end, conclusion }) => {
        if (end.name === 'done') this.finish(describeSuccess(operation, end.amount), conclusion!);
        else this.explain(end, operation, reason);
      },
    );

  /**
   * The default way of run. The callback merely shows how far the terminal has come and does not
   * influence the end.
   */
  private anywhere = (operation: Operation): Promise<OperationEnd> =>
    carryOut(operation, (current, total) =>
      this.toastComponent.current?.present(
        fillText(texts.transaction_executing_terminal_progress, { current, total }),
        'normal',
      ),
    );

  /** Looks what became of it, and begins nothing. */
  private lookAgain = async (operation: Operation): Promise<OperationEnd> => {
    const { type, amount, transaction, orderRefundId } = operation;
    const found = await settleOperations({ transactionId: transaction.id, orderRefundId });
    // Type and amount must both match: a refund of 20 that is found does not answer the question
    // about one of 30.
    const isIt = found?.name === 'found' && found.type === type && found.amount === amount;
    // A match becomes "done", so run concludes it as if it had gone through at first, with the
    // reason that was given. Anything else is handed on as it was found.
    if (found) return isIt ? { name: 'done', amount } : found;
    // Another device has asked its terminal, and tells the server once that can say.
    const now = await this.fetch(session().getOwner()!);
    // If the payment reads the same as before, the end is still unknown. Any difference makes it
    // outdated, since it does not show that this very operation was the cause.
    const isSame = (['state', 'amount', 'refundedAmount'] as const).every(field => now[field] === transaction[field]);
    return { name: isSame ? 'unknown' : 'outdated' };
  };

  /** Where receipts are printed on request only, the request stands beside the result. */
  private async finish(
    { text, figure }: ReturnType<typeof describeSuccess>,
    { order, receipt, lacksCancellation }: Conclusion,
  ) {
    // A serving device stops here, so it neither prints nor shows a result.
    if (this.isServing) return this.answer('done');
    this.loadData(true);
    // This message takes the place of the receipt and the result.
    if (lacksCancellation) return this.say(texts.transaction_order_not_canceled);
    const printer = PrinterManager.getInstance();
    // Does nothing without an order or a receipt. A failed print is only logged, as the operation
    // itself has succeeded.
    const onPress = () =>
      order &&
      receipt &&
      printer
        .printOrderTransaction(order, receipt)
        .catch(failure => error('TransactionDetailView/printOrderTransaction', failure));
    // The printer is asked only when there is a receipt. If nobody has to be asked, the receipt is
    // printed at once; without one, the call below has no effect.
    const isAsked = !!receipt && (await printer.needPrintDialog());
    if (!isAsked) onPress();
    const aside = isAsked ? { title: texts.transaction_print_receipt, onPress } : undefined;
    this.result.current?.present(text, { figure, aside });
  }

  /** A refund by item may owe more than this payment had paid: nobody leaves without the rest. */
  private giveBackRest = () => {
    // Called when the time of the result is up. Payments opened without a refund by item stay on
    // the screen.
    const { refundOrderRefundId } = this.params;
    const payment = this.state.data;
    if (!refundOrderRefundId || !payment) return;
    this.withOrder(payment, async order => {
      // Read anew, since the cap covers what is due to this payment, while the rest may be due
      // elsewhere. If 80 are owed and 50 went back to this card, the remaining 30 lead to the
      // choice of a method.
      const refunds = order ? await this.readRefunds(order) : [];
      const refund = refunds.find(({ id }) => Number(id) === refundOrderRefundId);
      // A refund can only come from the list of an order that was read, so the order is present
      // here.
      if (refund?.hasOutstanding())
        navigatePastRefundSteps(this.props.navigation, Screens.REFUND_METHOD, {
          orderRefundJson: JSON.stringify(refund),
          orderSerialized: order!.getSerialized(),
          currency: payment.currency,
        });
    });
  };

  private say = (title: string) => this.dialogComponent.current?.present({ title });

  private sayFound(end: Extract<OperationEnd, { name: 'found' | 'outdated' }>, payment: Transaction) {
    if (this.isServing) return this.answer(end.name);
    // The payment at hand is older than what was found, so it is read again, and others who show
    // its order are told.
    this.loadData(true);
    announceOrderOf(payment);
    // Only a void or refund in cash goes on from here; the rest needs no drawer and gets a plain
    // message.
    if (end.name === 'outdated' || end.type === TransactionType.TIP_ADJUSTMENT || !isInCash(payment))
      return this.say(describeEnd(end, payment.currency));
    // Nobody was told then, so the money still lies in the drawer.
    openDrawer();
    this.say(
      fillText(texts.transaction_found_cash, {
        amount: formatAmount(payment.currency, byHand(payment, end.amount).cash),
      }),
    );
  }

  /**
   * Goes from the special ends to the general ones, and the order counts. A waiting till is
   * answered before any dialog, and the offer to do without the terminal comes last, when the ends
   * that leave the outcome open have been dealt with.
   */
  private explain(
    end: Exclude<OperationEnd, { name: 'done' }>,
    operation: Operation,
    reason: CancellationReason | null,
  ) {
    const { transaction, orderRefundId } = operation;
    if (this.isServing) return this.answer(end.name);
    if (end.name === 'found' || end.name === 'outdated') return this.sayFound(end, transaction);
    // Has to come before the general treatment of failures, which could offer to do the same
    // without the terminal while something is still under way.
    if (end.name === 'failed' && isUnderWay(end.failure))
      return this.dialogComponent.current?.present(
        underWayDialog(
          end.failure,
          () => this.run(operation, reason),
          () => this.loadData(true),
        ),
      );
    const title = describeEnd(end, transaction.currency);
    const ask = (buttonPositiveTitle: string, buttonNegativeTitle: string, buttonPositiveOnPress: () => unknown) =>
      this.dialogComponent.current?.present({
        title,
        buttonPositiveTitle,
        buttonPositiveOnPress,
        buttonNegativeTitle,
      });
    // Asks again with lookAgain, not in the usual way: beginning anew while the end is unknown
    // could move the money twice.
    if (end.name === 'unknown')
      return ask(texts.transaction_check_again, texts.word_close, () => this.run(operation, reason, this.lookAgain));
    // The person has to say whether it took place. The first button says no and begins again; the
    // other has no action of its own and leaves the open operation as it is.
    if (end.name === 'missing')
      return ask(texts.transaction_missing_no, texts.transaction_missing_yes, async () => {
        // Awaited before run, so the record of the earlier attempt no longer stands in the way of
        // the new one.
        await setAsideOperations({ transactionId: transaction.id, orderRefundId });
        this.run(operation, reason);
      });
    // Somebody else may have been quicker.
    if (end.name === 'failed' && isRefused(end.failure)) this.loadData(true);
    // Doing without the terminal takes two things: a terminal tender on the payment, and a setting
    // that allows it.
    const app = ApplicationManager.getInstance();
    const isOffered = transaction.getTerminalPaymentTender() && app.isAllowTransactionOperationsWithoutTerminal();
    // Nothing has moved, so the server may do it alone.
    if (end.name !== 'unsaved' && isOffered)
      return ask(texts.transaction_without_terminal_act, texts.word_cancel, () =>
        this.run(operation, reason, carryOutAtServer),
      );
    // An "unsaved" end comes here without an offer, because the money has moved and a second run
    // would move it again.
    this.say(title);
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  /** What this person can do with this payment now. */
  private offers(payment: Transaction): (Shortcut & { type: Operation['type'] | null })[] {
    // Serves the buttons, the menu and takeRequest alike, so a request is held to the same
    // conditions as a press.
    const app = ApplicationManager.getInstance();
    const standing = this.standing(payment);
    const isOnline = rules.isProcessedOnline(payment, app.getMerchants());
    // In the lite focus neither applying nor a new tip is offered, so a requested tip is refused
    // there as well.
    const lite = isLiteFocus();
    const { aux01, aux02, aux07 } = this.colors;
    // The type is what takeRequest looks for. Applying a recovered payment has none, so it cannot
    // be requested through the route.
    const all = [
      {
        isOffered: !lite && payment.isHistoryRecoveredUnapplied(),
        type: null,
        title: texts.transaction_apply_to_order,
        subtitle: texts.transaction_apply_to_order_text,
        icon: 'check-circle-outline',
        color: aux01,
        onPress: () => this.handleOnPressApply(payment),
        testID: 'transaction-detail-apply',
      },
      {
        isOffered: rules.canVoid(payment, standing),
        type: TransactionType.VOID,
        title: texts.transaction_void_act,
        subtitle: texts.transaction_void_text,
        icon: 'cancel',
        color: aux02,
        onPress: () => this.handleOnPressVoid(payment),
        testID: 'transaction-detail-void',
      },
      {
        isOffered: rules.canRefund(payment, standing) && this.getRefundable(payment) > 0,
        type: TransactionType.REFUND,
        title: texts.transaction_refund_act,
        subtitle: texts.transaction_refund_text,
        icon: 'cash-refund',
        color: aux07,
        onPress: () => this.handleOnPressRefund(payment),
        testID: 'transaction-detail-refund',
      },
      {
        isOffered: !lite && rules.canAdjustTip(payment, standing, isOnline),
        type: TransactionType.TIP_ADJUSTMENT,
        title: texts.transaction_tip_act,
        subtitle: texts.transaction_tip_adjustment_text,
        icon: 'tune',
        color: aux01,
        onPress: () => this.handleOnPressTip(payment),
        testID: 'transaction-detail-tip',
      },
    ];
    // The condition is taken off again, as it has done its work and is no part of a shortcut.
    return all.filter(({ isOffered }) => isOffered).map(({ isOffered, ...offer }) => offer);
  }

  protected override canAct() {
    // Hides the card wall and the hint about the batch. takeRequest does not ask it, so a serving
    // device shows no offers and still carries out its request.
    return !this.isServing && ApplicationManager.getInstance().isApplicationModeProfessional();
  }

  private async printPayment(payment: Transaction) {
    const printer = PrinterManager.getInstance();
    const order = await readOrderOf(payment);
    // Without an order the printer has to make do with the payment alone.
    if (!order) return printer.printOrderRefundTransaction(payment);
    return isLiteFocus()
      ? printer.printLiteTransactionReceipt(order, payment)
      : printer.printOrderTransaction(order, payment);
  }

  /**
   * The server is asked for the receipt at each press and answers with a link. If there is none,
   * nothing opens.
   */
  private openReceipt = ({ id }: Transaction) => {
    const { userId = null, businessId = null } = session().getOwner() ?? {};
    const server = ConnectionManager.getInstance(ReportsApi);
    this.act(
      'TransactionDetailView/openReceipt',
      () => server.generateReportTransactionReceipt(userId, businessId, id),
      ({ resourceUrl }) =>
        resourceUrl && this.link.current?.present({ link: resourceUrl, title: texts.transaction_receipt }),
    );
  };

  protected override actions(payment: Transaction): RecordAction<Transaction>[] {
    const offers = this.offers(payment).map(({ title, icon, onPress }) => ({ title, icon, onPress }));
    const print = { title: texts.word_print, icon: 'printer', run: () => this.printPayment(payment) };
    const receipt = {
      title: texts.transaction_receipt,
      icon: 'receipt-text-outline',
      onPress: () => this.openReceipt(payment),
    };
    // Printing is there once a capable printer is known, and the receipt by link is left out in
    // the lite focus.
    return [...offers, ...(this.state.canPrint ? [print] : []), ...(isLiteFocus() ? [] : [receipt])];
  }

  sections(payment: Transaction) {
    const { orderId } = payment;
    // An empty list also removes the card wall below, whose body is then false.
    const offers = this.canAct() ? this.offers(payment) : [];
    return [
      {
        side: true,
        body: (
          <Section>
            <TransactionHead transaction={payment} />
            {orderId !== null && (
              <OptionRowComponent
                icon="format-list-numbered"
                title={`${texts.word_order} ${payment.order ? formatOrderDisplayLabel(payment.order) : `#${orderId}`}`}
                onPress={() => navigate(this.props.navigation, Screens.ORDER_DETAIL, { orderId })}
                testID="transaction-detail-order"
              />
            )}
            {this.canAct() && rules.waitsForBatch(payment, this.standing(payment)) && (
              <OptionRowComponent
                icon="credit-card-clock-outline"
                title={texts.transaction_batch_open}
                subtitle={texts.transaction_batch_open_text}
              />
            )}
          </Section>
        ),
      },
      { side: true, body: offers.length > 0 && <PendingCardWallComponent data={offers} /> },
      { body: <DetailsSection transaction={payment} /> },
      { body: <SharesSection transaction={payment} /> },
    ];
  }

  /**
   * The sheets stand beside the payment, as the operations open them through their refs. The
   * result goes after 1500 milliseconds and then calls giveBackRest.
   */
  override renderData(payment: Transaction) {
    return (
      <>
        {super.renderData(payment)}
        <ActionSheet ref={this.options} testID="transaction-detail-options" />
        <CancellationReasonComponent ref={this.reason} />
        <RefundDialogComponent ref={this.refundSheet} />
        <ShareLinkQRComponent ref={this.link} testIDPrefix="transaction-detail-link" />
        <ActionResultComponent ref={this.result} timeout={1500} onTimeout={this.giveBackRest} />
      </>
    );
  }
}

export default withAppearance(TransactionDetailView);
