import { StackActions } from '@react-navigation/native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderStatesApi } from '@/api/orderStates';
import { requestedPrints } from '@/features/printing/others/RequestedPrints';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { sleep } from '@/foundation/requests';
import { session } from '@/foundation/session';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { isForCashier, PaymentDeviceRequestType, type RemoteRequest } from '@/models/devices/CustomerDisplay';
import { OrderStatus } from '@/models/orders/Order';
import { OrderPaymentBill } from '@/models/orders/OrderPaymentBill';
import { TransactionType } from '@/models/payments/Transaction';
import { TerminalTransactionStatus as Status } from '@/models/payments/TransactionTender';
import { backend } from '@/platform/backend';
import type { HostedFailure } from '@/platform/backend/contract';
import { type Navigation, navigate, navigateFromRoot } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { facesCustomer, isKiosk } from '@/shell/session/station';
import { log } from '../log';
import { LeftPayments } from './leftPayments';

const AGAIN_MS = 10_000;
/** For a customer who has paid and may want a receipt, from her last touch on. */
const FAREWELL_MS = 60_000;
/** When the next one waits, whoever still types is let finish. */
const HURRIED_MS = 15_000;
/** How often the terminal is looked at which is to stop. */
const LOOK_MS = 500;

/** Whoever asks hears of it there: in the request's document, or over the link on which it came. */
type Tell = (request: RemoteRequest, change: Partial<RemoteRequest>) => Promise<unknown>;

interface Terminal {
  closeBatch(): Promise<unknown>;
  /** A card is being charged, and nobody may call that off from elsewhere. */
  isAtWork(): boolean;
  stop(): Promise<unknown>;
  /** Fails while a card may have paid for the order, of which the cloud does not know yet. */
  requireUnpaid(orderId: number | null): Promise<unknown>;
  /** Somebody has looked at the terminal. Once it resolves, no restart can lose what she has seen. */
  noteOutcome(orderId: number | null, isCharged: boolean): Promise<unknown>;
  /** The customer has nothing to choose here. */
  startsWithCard(): boolean;
  /** Whoever stands here has paid for this order. */
  paid(orderId: number): void;
}

interface Current {
  request: RemoteRequest;
  tell: Tell;
  /** What the cashier has answered is known here, and may still stand in the request. */
  isAnswered?: boolean;
}

const application = () => ApplicationManager.getInstance();
const isDisplay = () => session().getApplicationFocus() === ApplicationFocus.CUSTOMER_DISPLAY;

function documentOf({ id, displayId, deviceId, workstationId }: RemoteRequest) {
  if (workstationId) return `workstations/${workstationId}/requests/${id}`;
  return displayId ? `customerDisplays/${displayId}/requests/${id}` : `paymentDevices/${deviceId}/requests/${id}`;
}

const inDocument: Tell = (request, change) => backend.documents.update(documentOf(request), { ...change });

/** Nobody waits for the answer any more. */
const isOver = (failure: unknown) =>
  ['documents/not-found', 'documents/permission-denied'].includes((failure as HostedFailure).code);

/**
 * What other devices ask of this one while it takes payments or faces customers: one payment at a time, and whatever is to
 * be printed. A screen carries it out, and whoever has asked hears how it has ended.
 */
export class RemoteRequests {
  navigation: Navigation = null;
  /** What this device is doing for somebody else now. */
  private current: Current | null = null;
  private stopListening: (() => void) | null = null;
  private stopWatching: (() => void) | null = null;
  private again: ReturnType<typeof setTimeout> | null = null;
  /** The customer before this display reads that she has paid. */
  private farewell: { orderId: number | null; touchedAt: number; timer: ReturnType<typeof setTimeout> } | null = null;
  private isStopping = false;
  private isBeginning = false;
  /** What the cashier has to find out at the terminal, and who goes on after her answer. */
  private question: { step: RemoteRequest['step']; goOn: () => unknown } | null = null;

  readonly left = new LeftPayments((request, isPaid) =>
    this.answer(request, inDocument, {
      status: isPaid ? Status.COMPLETED : Status.CANCELED,
      step: null,
      isCharged: null,
    }),
  );

  constructor(private readonly terminal: Terminal) {}

  isBusyWithPaymentRequest = () => this.current !== null;
  getPaymentRequestId = () => this.current?.request.id ?? null;
  /** Whether this device is the one that takes the money of an order. */
  isServing = (path: string) => !!this.current && documentOf(this.current.request) === path;

  // From the cloud -------------------------------------------------------------------------------------------------------

  /** Follows what is asked of this device, for the person in whose name it works. */
  listen(devicePath: string) {
    const { firebaseId } = session().getUser() ?? {};
    if (this.stopListening || !firebaseId) return;
    this.stopWatching ??= backend.documents.watchConnection(isConnected => isConnected && this.sayStep());
    const lost = (failure: unknown) => {
      error('PaymentManager/transactionSubscription retry', failure);
      this.stopListening = null;
      this.again = setTimeout(() => this.listen(devicePath), AGAIN_MS);
    };
    this.stopListening = backend.documents.listenToQuery(
      {
        collection: `${devicePath}/requests`,
        where: [
          ['status', 'in', [Status.PENDING, Status.NONE]],
          ['memberIds', 'array-contains', firebaseId],
        ],
      },
      found => {
        const requests = found.map(({ id, data }) => ({ ...data, id }) as RemoteRequest);
        for (const request of requests) void this.handle(request, inDocument);
        this.noteCalledOff(requests);
      },
      lost,
    );
  }

  release() {
    this.stopListening?.();
    this.stopListening = null;
    this.stopWatching?.();
    this.stopWatching = null;
    if (this.again) clearTimeout(this.again);
    this.again = null;
    if (this.farewell) clearTimeout(this.farewell.timer);
    this.farewell = null;
    this.current = null;
    this.left.release();
  }

  /** Whoever has asked does not want it any more. A card that is being charged is charged all the same. */
  private noteCalledOff(open: readonly RemoteRequest[]) {
    const { current } = this;
    if (current?.tell !== inDocument || open.some(({ id }) => id === current.request.id) || this.terminal.isAtWork())
      return;
    this.current = null;
    this.showMain();
  }

  /** A kiosk asks itself: its customer stands there and is about to pay. The request may be heard before the answer. */
  async begin(ask: () => Promise<RemoteRequest>) {
    if (this.current || this.isBeginning) return;
    this.isBeginning = true;
    try {
      this.current = { request: await ask(), tell: inDocument };
    } finally {
      this.isBeginning = false;
    }
  }

  /** What it had begun before it was switched off a kiosk takes up between two customers only. */
  private isOccupied = () => this.isBeginning || application().getOpenNavigationRouteNames().length > 1;

  // One request ----------------------------------------------------------------------------------------------------------

  /** It may come any number of times, and is begun once. */
  async handle(request: RemoteRequest, tell: Tell) {
    const { id, requestType, status } = request;
    if (requestType === PaymentDeviceRequestType.PRINT) return this.print(request, tell);
    if (this.current?.request.id === id) {
      await this.noteAnswer(this.current, request);
      if (request.isCalledOff) await this.callOff();
      return;
    }
    log('request', { id, requestType, status });
    if (this.left.has(request)) return this.left.take(request);
    if (request.workstationId && this.isOccupied()) return;
    if (this.current) {
      if (status === Status.NONE) await this.answer(request, tell, { status: Status.CANCELED });
      return;
    }
    // What was begun before a restart may have moved money already: only an order says itself what it still owes.
    if (status !== Status.NONE && !request.orderId) return;
    const current: Current = { request, tell };
    this.current = current;
    try {
      if (status === Status.NONE) await tell(request, { status: Status.PENDING });
      await this.noteAnswer(current, request);
      // It was called off while this device was away: the next customer must not pay for it.
      if (request.isCalledOff && (await this.isUnpaid(request))) return void (await this.cancelPaymentRequest());
      if (this.current === current) await this.processRequest(request);
    } catch (failure) {
      error('PaymentManager/processRequest', failure);
      if (this.current === current) await this.giveUp(request, tell);
    }
  }

  private isUnpaid = ({ orderId }: RemoteRequest) =>
    this.terminal.requireUnpaid(orderId).then(
      () => true,
      () => false,
    );

  /** A till that hears of it takes the money itself: where a card may have paid here, it is begun again instead. */
  private async giveUp(request: RemoteRequest, tell: Tell) {
    try {
      if (request.orderId) await this.terminal.requireUnpaid(request.orderId);
    } catch (failure) {
      error('PaymentManager/giveUp', failure);
      this.current = null;
      this.again = setTimeout(() => this.handle({ ...request, status: Status.PENDING }, tell), AGAIN_MS);
      return;
    }
    await this.cancelPaymentRequest();
  }

  private print(request: RemoteRequest, tell: Tell) {
    return requestedPrints.handle(request.id, {
      print: begin => PrinterManager.getInstance().printFromPayload(request.requestPayload ?? '', begin),
      report: ({ status }) => tell(request, { status }).catch(failure => isOver(failure) || Promise.reject(failure)),
    });
  }

  private async processRequest(request: RemoteRequest) {
    const { requestType, orderId, transactionId, transactionType } = request;
    if (requestType === PaymentDeviceRequestType.BATCH_CLOSE) return this.closeBatch();
    if (orderId) return this.collect(request, orderId);
    if (!transactionId || !transactionType) throw new Error('This device cannot do what it was asked for');
    await navigate(this.navigation, Screens.TRANSACTION_DETAIL, {
      transactionId,
      requestedTransactionType:
        transactionType === TransactionType.PARTIAL_REFUND ? TransactionType.REFUND : transactionType,
      refundAmount: request.refundAmount ?? undefined,
      requestedTips: request.tips as never,
      refundOrderRefundId: request.orderRefundId ?? undefined,
    });
  }

  private async closeBatch() {
    const isClosed = await this.terminal.closeBatch().then(
      () => true,
      failure => {
        error('PaymentManager/closeBatch', failure);
        return false;
      },
    );
    await this.end(isClosed ? Status.COMPLETED : Status.FAILED);
  }

  /** The order may have been paid, or called off, since it was handed over. */
  private async collect(request: RemoteRequest, orderId: number) {
    const { paymentBillId, tips, leaves } = request;
    const userId = session().getUser()?.id;
    const order = await ConnectionManager.getInstance(OrderStatesApi).retrieveOrder(userId, orderId);
    // It was switched off meanwhile. Whoever has paid still waits for her number, and the kitchen for its ticket.
    if (isKiosk() && order.orderStatus === OrderStatus.CANCELED) return this.end(Status.CANCELED, true);
    if (isKiosk())
      return navigate(this.navigation, Screens.SERVICE_PAYMENT_ACTION, {
        orderSerialized: order.getSerialized(),
        isInterrupted: true,
      });
    if (!order.needPayment()) return this.end(order.isPaid() ? Status.COMPLETED : Status.CANCELED);
    const orderSerialized = order.getSerialized();
    // It was switched off while she chose her tip: she begins again.
    if (request.step === 'tip') this.tellStep(null);
    if (isDisplay() && !(await this.letFinish(request))) return;
    // A customer sees what she pays, and nothing else of the business, nor what the one before her has paid.
    if (isDisplay())
      return navigateFromRoot(this.navigation, Screens.SERVICE_PAYMENT_ACTION, {
        orderSerialized,
        orderPaymentBill: paymentBillId ? new OrderPaymentBill().copyWith({ id: paymentBillId }) : null,
        tips: (tips ?? []) as never,
        leaves: leaves ?? 0,
        autoTriggerCard: this.terminal.startsWithCard(),
      });
    await navigate(this.navigation, Screens.ORDER_DETAIL, { orderId, orderSerialized, completed: true });
  }

  /** Where customers pay by themselves, a card pays only for what was handed to this device and is still left to it. */
  mayCharge = () => !this.isStopping && (this.current !== null || !facesCustomer());

  // How it ends ----------------------------------------------------------------------------------------------------------

  /** The till takes the money itself, as soon as no card can pay here any more. */
  private async callOff() {
    const { current } = this;
    if (!current || this.isStopping) return;
    this.isStopping = true;
    try {
      while (this.current === current && this.terminal.isAtWork()) {
        await this.terminal.stop();
        await sleep(LOOK_MS);
      }
      await this.terminal.requireUnpaid(current.request.orderId);
      if (this.current === current) await this.cancelPaymentRequest();
    } catch (failure) {
      error('PaymentManager/callOff', failure);
      // The payment screen finds out what became of the card, or has the cashier asked.
      const { orderId } = current.request;
      EventManager.getInstance().dispatchEvent(EventType.PENDING_PAYMENT_RECOVERY_REQUIRED, { orderId });
    } finally {
      this.isStopping = false;
    }
  }

  /** `step`: what the customer wants instead; `stays`: she goes on here. */
  cancelPaymentRequest = (step?: RemoteRequest['step'], { stays = false } = {}) =>
    this.end(Status.CANCELED, stays, step);
  /** `stays`: the screen still says that it went well, and leaves by itself. */
  completePaymentRequest = ({ stays = false } = {}) => this.end(Status.COMPLETED, stays);

  /** Nobody here can say whether money has moved. */
  failPaymentRequest = () => this.end(Status.FAILED);

  private async end(status: Status, stays = false, step?: RemoteRequest['step']) {
    const { current } = this;
    if (!current) return;
    log('end', { id: current.request.id, status });
    this.current = null;
    if (isDisplay() && current.request.orderId && status === Status.COMPLETED)
      this.terminal.paid(current.request.orderId);
    if (!stays) this.showMain();
    else if (isDisplay()) {
      const { orderId } = current.request;
      this.farewell = { orderId, touchedAt: 0, timer: setTimeout(this.endFarewell, FAREWELL_MS) };
    }
    await this.answer(current.request, current.tell, { status, ...(step && { step }) });
  }

  /** Somebody waits for it, however long the network is gone. */
  private async answer(request: RemoteRequest, tell: Tell, change: Partial<RemoteRequest>): Promise<void> {
    try {
      await tell(request, change);
    } catch (failure) {
      error('PaymentManager/updatePaymentRequest', failure);
      if (!isOver(failure)) setTimeout(() => this.answer(request, tell, change), AGAIN_MS);
    }
  }

  /** The customer before may still type where her receipt goes. False when the payment was called off meanwhile. */
  private async letFinish({ id }: RemoteRequest) {
    const { farewell } = this;
    if (farewell) {
      await sleep(Math.max(0, farewell.touchedAt + HURRIED_MS - Date.now()));
      clearTimeout(farewell.timer);
      if (this.farewell === farewell) this.farewell = null;
    }
    return this.current?.request.id === id;
  }

  /** The till takes an order: if it is another one, the next customer has come. */
  noteOrder(orderId: number | null) {
    const { farewell } = this;
    if (farewell && farewell.orderId !== orderId) this.endAfter(farewell.touchedAt + HURRIED_MS - Date.now());
  }

  /** Somebody still reads or types there. */
  noteTouch() {
    if (!this.farewell) return;
    this.farewell.touchedAt = Date.now();
    this.endAfter(FAREWELL_MS);
  }

  private endAfter(ms: number) {
    if (!this.farewell) return;
    clearTimeout(this.farewell.timer);
    if (ms > 0) this.farewell.timer = setTimeout(this.endFarewell, ms);
    else this.endFarewell();
  }

  private endFarewell = () => {
    if (this.farewell) clearTimeout(this.farewell.timer);
    this.farewell = null;
    if (!this.current) this.showMain();
  };

  /**
   * Nobody can say whether a card was charged, but somebody who looks at the terminal: the cashier is asked at her till, and
   * not the customer. False where no till waits.
   */
  askTill(step: 'unclear' | 'reader', goOn: () => unknown): boolean {
    if (!this.current) return false;
    const isAsked = this.question?.step === step;
    this.question = { step, goOn };
    if (!isAsked) this.tellStep(step);
    return true;
  }

  /** A kiosk serves the next customer, and the cashier finds out what became of this one's card. */
  leavePaymentRequest = () => {
    const { current } = this;
    this.current = null;
    this.question = null;
    if (current) void this.left.take(current.request);
  };

  /**
   * The answer is kept here before it is taken out of the request, so neither a lost network nor a restart loses it. It may
   * be told any number of times, and holds for one question.
   */
  private async noteAnswer(current: Current, { orderId, isCharged }: RemoteRequest) {
    if (typeof isCharged !== 'boolean' || current.isAnswered) return;
    current.isAnswered = true;
    const { question } = this;
    try {
      if (!isForCashier(current.request.step)) return;
      await this.terminal.noteOutcome(orderId, isCharged);
      current.request.step = null;
      this.question = null;
      void question?.goOn();
    } catch (failure) {
      // She is still asked.
      error('PaymentManager/noteAnswer', failure);
    } finally {
      this.sayStep(current);
    }
  }

  /** What the customer does here meanwhile, for whoever waits at the till. */
  tellStep(step: RemoteRequest['step']) {
    if (step !== this.question?.step) this.question = null;
    if (!this.current) return;
    this.current.request.step = step;
    this.sayStep();
  }

  /** What was said without a network is said again once that is back, unless the customer has gone on. */
  private sayStep(current = this.current) {
    if (current?.request.step === undefined) return;
    const { request, tell, isAnswered } = current;
    const { step } = request;
    tell(request, { step, ...(isAnswered && { isCharged: null }) }).then(
      () => {
        if (isAnswered) current.isAnswered = false;
      },
      failure => {
        error('PaymentManager/tellStep', failure);
        const isOpen = () => this.current === current || this.left.hasOrder(request.orderId);
        if (!isOver(failure)) setTimeout(() => request.step === step && isOpen() && this.sayStep(current), AGAIN_MS);
      },
    );
  }

  private showMain() {
    if (isKiosk()) return void this.navigation?.dispatch(StackActions.popToTop());
    void navigate(this.navigation, isDisplay() ? Screens.CUSTOMER_DISPLAY_MAIN : Screens.PAYMENT_DEVICE_MAIN, {});
  }
}
