import { PaymentManager } from '@/features/payments/PaymentManager';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import { formatAmount } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { order } from '@/foundation/texts/orders/order';
import { payment } from '@/foundation/texts/payments/payment';
import { printer } from '@/foundation/texts/printers/printer';
import { sale } from '@/foundation/texts/sales/sale';
import { isDue, toAmount } from '@/models/amounts';
import { CustomerDisplayState } from '@/models/devices/CustomerDisplay';
import type { Order } from '@/models/orders/Order';
import { OrderPaymentBillStatus } from '@/models/orders/OrderPaymentBill';
import type { Transaction } from '@/models/payments/Transaction';
import { TransactionTenderType } from '@/models/payments/TransactionTender';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { isStation } from '@/shell/session/station';
import { findEarned, tellsEarned } from '../charge/findEarned';
import type { Received } from '../charge/payOnce';
import { partPaidWords, settledWords } from '../charge/settledWords';
import { log } from './log';
import type { PaymentScreen } from './PaymentScreen';

const texts = textsOf(order, payment, printer, sale);

const CARDS: (TransactionTenderType | null)[] = [TransactionTenderType.PRESENT, TransactionTenderType.EBT];
/** The receipt of a card comes from the terminal that has read it. */
const isByCard = ({ tenders }: Transaction) =>
  tenders.some(({ type, cardExternalTerminal }) => CARDS.includes(type) && !cardExternalTerminal);

/** What a customer may choose once she has paid. */
export interface ReceiptOffer {
  order: Order;
  /** On paper, where something can print it. */
  print?: () => Promise<unknown>;
  /** The house asks how she wants it. */
  isAsked: boolean;
}

/** Lists and calendars show the order as it is now. */
function announce(order: Order) {
  const events = EventManager.getInstance();
  events.dispatchEvent(EventType.ORDER_CHANGED, order);
  for (const service of order.services ?? []) events.dispatchEvent(EventType.SERVICE_CHANGED, service);
}

/** The display that faces the customer is free for the next one, or thanks her for what she has `paid` at the till. */
export function releaseDisplay(paid: Order | null = null) {
  const state = paid ? CustomerDisplayState.PAYMENT_SUCCESS : CustomerDisplayState.AVAILABLE;
  PaymentManager.getInstance()
    .sendCustomerDisplayOrderUpdate({ order: paid, state })
    .catch(failure => error('ServicePaymentActionView/releaseDisplay', failure));
  EventManager.getInstance().dispatchEvent(EventType.ORDER_INTERACTION_CHANGED, null);
}

/** From a payment that the server has recorded to the next sale: receipt, result with the change, copies, way back. */
export class PaymentCompletion {
  private lastPrintedOrderId: number | null = null;
  private startsNewSale = false;
  /** Not on a display, which has thanked her itself. */
  private isPaidHere = false;

  constructor(private readonly screen: PaymentScreen) {}

  /** The sheet has settled a payment by itself. */
  handleOnUpdateOrder = (order: Order) => {
    return this.screen.act(
      'ServicePaymentActionView/handleOnUpdateOrder',
      () => this.takeOrder(order, this.screen.totals.bill?.id),
      isSettled => this.goOn(isSettled, null),
    );
  };

  /** Shows the order as the server has it now. True when what was being paid, the order or that bill of it, is settled. */
  async takeOrder(order: Order, billId: number | null | undefined): Promise<boolean> {
    const { totals } = this.screen;
    const { paymentStatus, id, paid } = order;
    log('takeOrder', { id, paymentStatus, paid });
    announce(order);
    if (order.isPaid()) {
      totals.close(order);
      return true;
    }
    try {
      totals.apply(await totals.loadOrderExtraData(order));
      const isBillPaid = totals.bills.some(bill => bill.id === billId && bill.status === OrderPaymentBillStatus.PAID);
      return isBillPaid || totals.isShareSettled();
    } catch (failure) {
      // The payment is recorded all the same; only what is left to pay has to be asked for again.
      error('ServicePaymentActionView/takeOrder', failure);
      totals.order = order;
      totals.forgetBills(order.paymentSplit === true);
      this.screen.loadData();
      return true;
    }
  }

  goOn(isSettled: boolean, received: Received | null) {
    const { totals, tenders, submission } = this.screen;
    this.screen.redraw();
    if (isSettled) {
      this.tellEarned(received);
      return;
    }
    // A card has paid what the cash that lies on the counter does not cover.
    const pending = totals.getResolvedPending();
    if (tenders.entered.length && pending !== null && !isDue(pending)) submission.submitPaymentReceived();
  }

  /** The receipt waits until the customer knows of her points, or somebody got them. */
  private tellEarned(received: Received | null) {
    const { order } = this.screen.totals;
    if (!order.isPaid() || !tellsEarned()) return this.finish(received);
    return this.screen.act(
      'ServicePaymentActionView/tellEarned',
      () => findEarned(order),
      earned => {
        const sheet = earned && this.screen.earned();
        if (!sheet) return this.finish(received);
        const onComplete = (hers: Order) => {
          this.screen.totals.order = hers.copyWith({ loyaltyPromptHandled: true });
          this.finish(received);
        };
        const change = received && isDue(received.change) ? formatAmount(order.currency, received.change) : undefined;
        sheet.present({ ...earned, change, onComplete });
      },
    );
  }

  // The receipt --------------------------------------------------------------------------------------------------------

  /** Under the overlay: whoever went on before the result is here would never see the change. */
  private finish(received: Received | null) {
    return this.screen.act('ServicePaymentActionView/finish', this.prepareReceipt, receipt =>
      this.presentPaymentSuccessActionResult(received, receipt),
    );
  }

  /** Prints what comes out unasked. Answers what is offered beside the result. */
  private prepareReceipt = async (): Promise<ReceiptOffer | null> => {
    const { order } = this.screen.totals;
    const printer = PrinterManager.getInstance();
    const isNew = order.isPaid() && order.id !== this.lastPrintedOrderId;
    const canPrint = isNew && (await this.isSaid(printer.canPrintAutomatic));
    const isAsked = ApplicationManager.getInstance().getEntityOption()?.askHowToReceiveReceipt === true;
    const asks = canPrint && (isAsked || (await this.isSaid(printer.needPrintDialog)));
    // As it is by then: somebody may have got its points meanwhile.
    const printReceipt = () => this.printOrderReceipt(this.screen.totals.order);
    // The kitchen hears of it whatever the customer wants on paper, also from a device that prints no receipts.
    if (canPrint && !asks) this.inBackground('printOrderReceipt', printReceipt());
    else if (isNew) this.inBackground('printOrderItemTags', printer.printOrderItemsFromTags(order));
    const print = asks ? printReceipt : undefined;
    // On a display nobody else could ask her, and an e-mail needs no printer.
    return print || (isNew && isAsked && this.screen.tenders.isCardOnly()) ? { order, print, isAsked } : null;
  };

  /** A printer that cannot be asked is no reason to hold up a customer who has paid. */
  private isSaid = (ask: () => Promise<boolean>) =>
    ask().catch(failure => {
      error('ServicePaymentActionView/printer', failure);
      return false;
    });

  private inBackground(operation: string, work: Promise<unknown>) {
    work.catch(failure => error(`ServicePaymentActionView/${operation}`, failure));
  }

  /** One that could not be made has not been printed. */
  private async printOrderReceipt(order: Order) {
    this.lastPrintedOrderId = order.id;
    const loyaltyPointsEarned = order.loyaltyReceiptPointsEarned;
    try {
      await PrinterManager.getInstance().printOrder(order, 'payment', { loyaltyPointsEarned });
    } catch (failure) {
      this.lastPrintedOrderId = null;
      throw failure;
    }
  }

  // The result ---------------------------------------------------------------------------------------------------------

  private get hasOpenBill() {
    const { order } = this.screen.totals;
    return order.paymentSplit === true && !order.isPaid();
  }

  private presentPaymentSuccessActionResult(received: Received | null, receipt: ReceiptOffer | null) {
    const { order } = this.screen.totals;
    const { change = 0, amount = 0 } = received ?? {};
    // Somebody else has taken the same money on another device.
    const excess = toAmount(order.overpaid);
    const back = excess + change;
    const text = isDue(excess)
      ? texts.payment_too_much
      : isDue(change)
        ? fillText(texts.payment_change_from, { amount: formatAmount(order.currency, amount) })
        : settledWords(order);
    this.startsNewSale = false;
    this.isPaidHere = !!received;
    const figure = isDue(back) ? formatAmount(order.currency, back) : undefined;
    this.screen.tellPaid(text, { figure, button: this.nextStep(order) }, receipt);
  }

  private nextStep(order: Order) {
    if (this.hasOpenBill) return { title: texts.payment_next_bill };
    const hasNext = !this.screen.goesOn(order) && !isStation() && canOpen(Screens.ORDER_SALE);
    if (!hasNext) return undefined;
    const onPress = () => {
      this.startsNewSale = true;
    };
    return { title: texts.sale_title, onPress };
  }

  /** Another device has taken the money, and has printed what was wanted there. */
  handleOnPaidElsewhere = (order: Order) =>
    this.tellState('handleOnPaidElsewhere', () => this.takeOrder(order, this.screen.totals.bill?.id));

  /** The customer leaves a part of the money, and takes home on paper how much. */
  handleOnPressRestLater = () => this.tellState('handleOnPressRestLater', this.screen.submission.recordEntered);

  private tellState(operation: string, update: () => Promise<unknown>) {
    return this.screen.act(
      `ServicePaymentActionView/${operation}`,
      async () => {
        await update();
        return this.isSaid(PrinterManager.getInstance().canPrintAutomatic);
      },
      canPrint => {
        this.screen.redraw();
        const { order } = this.screen.totals;
        const onPress = () => this.printOrderReceipt(order);
        this.screen.result()?.present(order.isPaid() ? settledWords(order) : partPaidWords(order), {
          button: this.nextStep(order),
          aside: canPrint ? { title: texts.payment_print_receipt, onPress } : undefined,
        });
      },
    );
  }

  handleOnStartActionResult = () => {
    this.inBackground('completePaymentRequest', PaymentManager.getInstance().completePaymentRequest({ stays: true }));
    releaseDisplay(this.isPaidHere ? this.screen.totals.order : null);
    this.isPaidHere = false;
  };

  // Copies -------------------------------------------------------------------------------------------------------------

  handleOnSubmitted = async () => {
    const { order } = this.screen.totals;
    const printer = PrinterManager.getInstance();
    // Whoever wants the next sale wants no copy.
    const isOffered = order.isPaid() && !this.startsNewSale && (await this.isSaid(printer.needPrintCopy));
    if (!isOffered) return this.tryShowCardReceiptsThenPop();
    this.screen.ask({
      title: texts.printer_copy_text,
      buttonPositiveTitle: texts.order_print,
      buttonNegativeTitle: texts.printer_do_not_print,
      enablePanDownToClose: false,
      buttonPositiveOnPress: () => {
        this.inBackground('printCopy', printer.printOrder(order, 'standby'));
        this.tryShowCardReceiptsThenPop();
      },
      buttonNegativeOnPress: this.tryShowCardReceiptsThenPop,
    });
  };

  private tryShowCardReceiptsThenPop = async () => {
    const { order } = this.screen.totals;
    const isOffered = order.isPaid() && (await this.isSaid(PrinterManager.getInstance().needPrintCardReceipts));
    this.showNextCardReceiptDialog(isOffered ? order.getPurchaseTransactions().filter(isByCard) : [], 0);
  };

  private showNextCardReceiptDialog(transactions: Transaction[], index: number) {
    if (index >= transactions.length) return this.handlePopToTop();
    const { order } = this.screen.totals;
    this.screen.ask({
      title: fillText(texts.printer_print_receipt_number, { number: index + 1 }),
      buttonPositiveTitle: texts.order_print,
      buttonNegativeTitle: texts.printer_do_not_print,
      enablePanDownToClose: false,
      buttonPositiveOnPress: () => {
        const printed = PrinterManager.getInstance().printOrderTransaction(order, transactions[index]);
        this.inBackground('printOrderTransaction', printed);
        this.showNextCardReceiptDialog(transactions, index + 1);
      },
      buttonNegativeOnPress: () => this.handlePopToTop(),
    });
  }

  // The way back -------------------------------------------------------------------------------------------------------

  handlePopToTop() {
    if (this.hasOpenBill) return this.screen.showToCustomer();
    releaseDisplay();
    this.screen.leave(this.screen.totals.order, this.startsNewSale);
  }
}
