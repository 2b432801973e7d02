import { CommonActions } from '@react-navigation/native';
import { OrderManager } from '@/features/draft/OrderManager';
import { saveOrder } from '@/features/draft/saveOrder';
import { findCloudMatter } from '@/features/draft/totalsHere';
import type { CancellationQuestion, CancellationReason } from '@/features/orders/CancellationReasonComponent';
import { tellKitchen } from '@/features/orders/cancelOrder';
import { formatAmount } from '@/foundation/format/money';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { error } from '@/foundation/logs/errors';
import { hasNoAnswer } from '@/foundation/logs/errorTitles';
import {
  formatInventoryNegativeStockDialogTitle,
  raffleSaleRejectedDialogTitle,
} from '@/foundation/logs/rejectionTitles';
import { ServerError } from '@/foundation/logs/ServerError';
import { themeColors } from '@/foundation/palette';
import { sleep } from '@/foundation/requests';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { order } from '@/foundation/texts/orders/order';
import { printer } from '@/foundation/texts/printers/printer';
import { sale } from '@/foundation/texts/sales/sale';
import { service } from '@/foundation/texts/services/service';
import { table } from '@/foundation/texts/table';
import { isSameAmount, toAmount } from '@/models/amounts';
import { type Order, OrderStatus } from '@/models/orders/Order';
import type { OrderTotals } from '@/models/orders/OrderTotals';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { replace } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen, fetchScreen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { DialogOptions } from '@/ui/dialogs/DialogComponent';
import { requestFulfillmentSetup } from '../fulfillmentPort';
import type { SaleAction } from '../parts/SalePart';
import type { SaleScreen } from '../SaleScreen';
import { countLines, writeChoices } from '../saleLines';
import { letGoOfRefused } from '../sellAgain';
import { cancelAndLeave, discardOrder, printFinished, printOffered } from './saleCompletion';
import { whyItWaits } from './withoutNetwork';

const texts = textsOf(order, printer, sale, service, table);

interface EndingScreen extends SaleScreen {
  /** While there is no network. */
  takeCash(): void;
  /** From now on the till works without it. */
  loseNetwork(failure: unknown): void;
  /** Which the customer has been told; null while it is being worked out. */
  getSettledTotals(): OrderTotals | null;
  askReason(question: CancellationQuestion): void;
  loadAgain(orderId: number): void;
}

/** Why an order cannot be sold as it is. */
const refusals: Record<string, (failure: ServerError) => string> = {
  [ErrorReferences.ORDER_SERVICE_OVERLAP_ERROR]: () => texts.service_when_taken,
  [ErrorReferences.ITEM_DISCOUNT_MAX_REACHED]: () => texts.sale_coupon_used_up,
  [ErrorReferences.INVENTORY_NEGATIVE_STOCK_NOT_ALLOWED]: formatInventoryNegativeStockDialogTitle,
};

/** So that the word can be read before the screen goes. */
const SAVED_MS = 500;

/** What people call it. */
export const numberOf = ({ sequence, id }: Order) => sequence ?? id ?? '';

const currentOrder = () => OrderManager.getInstance().getOrder();
const destructive = () => ({ backgroundColor: themeColors.destructive });

/** Of guests who share the bill, each may have paid by terms of her own. */
const costsOther = (saved: Order, told: OrderTotals) =>
  !toAmount(saved.paid) && !isSameAmount(toAmount(saved.total), toAmount(told.total));

/** The ways in which a sale ends: saved, paid, left or canceled. Each can be taken once. */
export class SaleEnding {
  hasEnded = false;
  /** What was tried last. */
  private again = () => {};

  constructor(private readonly screen: EndingScreen) {}

  // Saved and paid -----------------------------------------------------------------------------------------------------

  async complete(status: OrderStatus, pay: boolean) {
    this.again = () => this.complete(status, pay);
    if (this.hasEnded || !this.screen.flush()) return;
    const order = currentOrder();
    if (!order || !countLines(order)) {
      this.screen.say(texts.sale_nothing_yet);
      return;
    }
    const fulfillmentSetup = await requestFulfillmentSetup(order);
    if (fulfillmentSetup === false) return;
    const told = this.screen.getSettledTotals();
    this.screen.act(
      'OrderSaleView/handleOnPressComplete',
      async () => {
        const saved = await saveOrder(status, fulfillmentSetup).catch(failure => {
          if (!pay || !hasNoAnswer(failure)) throw failure;
          error('OrderSaleView/handleOnPressComplete', failure);
          this.screen.loseNetwork(failure);
        });
        // The sheet for cash says why there is no other way: that needs no question.
        if (!saved) return () => this.completeWithoutNetwork(true);
        letGoOfRefused();
        // Paper follows the rule of the kitchen's screens: stations that do not wait for the money begin now.
        tellKitchen(saved);
        if (pay && saved.needPayment())
          return () => (told && costsOther(saved, told) ? this.tellTotal(saved, told) : this.openPayment(saved));
        const [offered] = await Promise.all([printFinished(saved), sleep(SAVED_MS)]);
        return () => (offered ? this.offerPrint(saved, offered) : this.goOn(saved));
      },
      next => next(),
    );
  }

  /** Nothing can be kept open in the cloud, but cash is taken as ever. */
  completeWithoutNetwork(pay: boolean) {
    if (this.hasEnded || !this.screen.flush()) return;
    const order = currentOrder();
    if (!order || !countLines(order)) this.screen.say(texts.sale_nothing_yet);
    else if (findCloudMatter(order)) this.screen.ask({ title: whyItWaits(order) });
    else if (pay) this.screen.takeCash();
    else this.screen.ask(this.cashInstead());
  }

  private cashInstead = (): DialogOptions => ({
    title: texts.sale_offline_not_saved,
    buttonPositiveTitle: texts.sale_offline_take_cash,
    buttonNegativeTitle: texts.word_close,
    buttonPositiveOnPress: this.screen.takeCash,
  });

  handleOnKept = () => {
    letGoOfRefused();
    discardOrder('OrderSaleView.handleOnKept (paid without a network)');
  };
  handleOnSold = (order: Order, startsNewSale: boolean) => {
    const isNextSale = startsNewSale || ApplicationManager.getInstance().isCashierModeAutoSalesEnabled();
    this.leave(order, isNextSale ? Screens.ORDER_SALE : undefined);
  };

  /** A colleague may have paused the customer's membership meanwhile, or have used the last of it. */
  private tellTotal = (saved: Order, told: OrderTotals) =>
    this.screen.ask({
      title: fillText(texts.sale_total_changed, {
        amount: formatAmount(saved.currency, toAmount(saved.total)),
        before: formatAmount(saved.currency, toAmount(told.total)),
      }),
      buttonPositiveTitle: texts.word_pay,
      enablePanDownToClose: false,
      buttonPositiveOnPress: () => this.openPayment(saved),
    });

  private openPayment = (saved: Order) =>
    this.leave(saved, Screens.SERVICE_PAYMENT_ACTION, { orderSerialized: saved.getSerialized() });

  private offerPrint = (saved: Order, offered: 'receipt' | 'copy') =>
    this.screen.ask({
      title: offered === 'copy' ? texts.printer_copy_text : fillText(texts.sale_saved, { number: numberOf(saved) }),
      buttonPositiveTitle: texts.order_print,
      buttonNegativeTitle: texts.printer_do_not_print,
      enablePanDownToClose: false,
      buttonPositiveOnPress: () => {
        printOffered(saved, offered);
        this.goOn(saved);
      },
      buttonNegativeOnPress: () => this.goOn(saved),
    });

  /** A cashier's next customer is waiting already. */
  private goOn(saved: Order) {
    this.screen.say(fillText(texts.sale_saved, { number: numberOf(saved) }), 'positive');
    // A member whose wash costs nothing sees no payment screen, from which the next sale would begin.
    const isFree = saved.requestSubscriptionSubscriberId !== null && saved.orderStatus === OrderStatus.COMPLETED;
    const isNextSale =
      !saved.restaurantTableSessionId &&
      !this.isRevisit &&
      (isFree || ApplicationManager.getInstance().isCashierModeAutoSalesEnabled());
    this.leave(saved, isNextSale ? Screens.ORDER_SALE : undefined);
  }

  /** The screen was opened for a saved order, from a list or the page of that order. */
  private get isRevisit() {
    return !!this.screen.props.route.params?.orderId;
  }

  /** To where the sale was opened from, the table, the order or the first screen, and on to the next one. */
  private async leave(order: Order | null, next?: Screens, params?: object) {
    if (this.hasEnded) return;
    this.hasEnded = true;
    if (next) await fetchScreen(next).catch(failure => error('OrderSaleView/leave', failure));
    this.screen.props.navigation.dispatch(({ routes }) => {
      const goesBack = order?.restaurantTableSessionId || this.isRevisit;
      const kept: { name: string }[] = goesBack ? routes.slice(0, -1) : routes.slice(0, 1);
      if (next) kept.push({ name: next, params } as { name: string });
      return CommonActions.reset({ index: kept.length - 1, routes: kept });
    });
  }

  // Left ---------------------------------------------------------------------------------------------------------------

  /** What was in the saved order when it was opened. */
  private opened = '';

  handleOnOpened() {
    this.opened = writeChoices(currentOrder());
  }

  back() {
    this.screen.flush();
    const order = currentOrder();
    if (!order?.id && !countLines(order)) return this.leaveEmpty(order);
    // Whoever has only looked is asked nothing.
    if (order?.id && writeChoices(order) === this.opened)
      return this.discard('OrderSaleView.handleOnPressBack (unchanged)');
    this.screen.ask({
      title: texts.order_go_back_discard_changes,
      buttonPositiveTitle: texts.order_go_back_confirm,
      buttonNegativeTitle: texts.order_stay,
      buttonPositiveStyle: destructive(),
      buttonPositiveOnPress: () => this.discard('OrderSaleView.handleOnPressBack (confirm discard changes)'),
    });
  }

  /** Whoever was chosen for a sale that came to nothing must not be named in the next one. */
  private leaveEmpty(order: Order | null) {
    const manager = OrderManager.getInstance();
    // The customer's display has seen what was in it. Else it may still thank the one before.
    if (manager.orderTotals) discardOrder('OrderSaleView.handleOnPressBack (empty)');
    else manager.release();
    this.leave(order);
  }

  private discard(message: string) {
    const order = currentOrder();
    discardOrder(message);
    this.leave(order);
  }

  // Canceled -----------------------------------------------------------------------------------------------------------

  /** What is saved already is called off by those who may. */
  actions(): SaleAction[] {
    const isSaved = !!currentOrder()?.id;
    const { ORDER_CANCEL } = BusinessRolePermissionsEnum;
    if (isSaved && !ApplicationManager.getInstance().hasProfessionalPermission(ORDER_CANCEL)) return [];
    const title = isSaved ? texts.order_cancel : texts.sale_discard;
    return [{ title, icon: 'trash-can-outline', color: 'destructive', onPress: () => this.remove() }];
  }

  remove() {
    const order = currentOrder();
    if (order?.id)
      this.screen.askReason({
        title: texts.order_cancel_reason_title,
        message: texts.order_cancel_text,
        confirmButtonTitle: texts.order_cancel,
        order,
        onConfirm: reason => this.cancel(order, reason),
      });
    else
      this.screen.ask({
        title: texts.service_when_cancel_order,
        buttonPositiveTitle: texts.sale_discard_short,
        buttonNegativeTitle: texts.sale_keep,
        buttonPositiveStyle: destructive(),
        buttonPositiveOnPress: () => this.discard('OrderSaleView.handleOnPressDeleteOrder (new / discard draft)'),
      });
  }

  private cancel = (order: Order, reason: CancellationReason) =>
    this.screen.act(
      'OrderSaleView/handleOnPressDeleteOrder',
      () => cancelAndLeave(order, reason),
      () => {
        this.screen.say(fillText(texts.sale_canceled, { number: numberOf(order) }));
        this.leave(order);
      },
    );

  /** Guests may leave while somebody still types: what they have ordered is not lost. */
  private leaveTable = () => {
    OrderManager.getInstance().restaurantTableSessionId = null;
    this.again();
  };

  /** What keeps an order from being saved or canceled, and what can be done about it; null for any other failure. */
  explain(failure: unknown): DialogOptions | null {
    const order = currentOrder();
    const orderId = order?.id ?? undefined;
    if (order && hasNoAnswer(failure)) {
      if (findCloudMatter(order)) return { title: whyItWaits(order) };
      return this.cashInstead();
    }
    if (!(failure instanceof ServerError)) return null;
    const refusal = refusals[failure.reference];
    if (refusal) return { title: refusal(failure) };
    if (failure.reference.startsWith('raffle/')) return { title: raffleSaleRejectedDialogTitle(failure) }; // assumed
    if (failure.reference === ErrorReferences.TABLE_SESSION_CLOSED)
      return {
        title: texts.table_session_closed_order,
        buttonPositiveTitle: texts.table_session_without_table,
        buttonNegativeTitle: texts.word_back,
        buttonPositiveOnPress: this.leaveTable,
      };
    switch (orderId && failure.reference) {
      case ErrorReferences.ORDER_CHANGED_MEANWHILE:
      case ErrorReferences.ORDER_NOT_EDITABLE:
      case ErrorReferences.ORDER_CANCELED:
      // What a colleague has closed, not everybody sees.
      case ErrorReferences.NOT_FOUND:
        return {
          title: texts.sale_changed_elsewhere,
          buttonPositiveTitle: texts.sale_load_again,
          buttonNegativeTitle: texts.word_close,
          buttonPositiveOnPress: () => this.screen.loadAgain(orderId!),
        };
      case ErrorReferences.ORDER_LINES_PAID:
        return { title: texts.order_lines_paid };
      case ErrorReferences.ORDER_SERVICE_RUNNING:
        return { title: texts.order_pending_service };
      case ErrorReferences.ORDER_HAS_SUCCESSFUL_TRANSACTIONS: {
        const openOrder = () => replace(this.screen.props.navigation, Screens.ORDER_DETAIL, { orderId });
        return {
          title: texts.order_error_has_successful_transactions,
          buttonPositiveOnPress: canOpen(Screens.ORDER_DETAIL) ? openOrder : undefined,
        };
      }
      default:
        return null;
    }
  }
}
