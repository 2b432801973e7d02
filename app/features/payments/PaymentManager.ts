/*
 * Builds the modules that charge, record, recover and report card payments and that serve customer
 * displays, wires them to one another, and offers their functions through one shared instance. A
 * charge goes through `sale` into `operations`, while the ledger keeps what is pending;
 * `settlement`, `undoings` and `recovery` all work on that same ledger. What other devices ask for
 * is held in `requests`, which `device` and `links` share. Nothing listens to events, touches or
 * session steps until `initialize` has run, and `release` ends those subscriptions.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { provideDisplayLink } from '@/api/displayLink';
import type { PaymentDeviceRecord } from '@/api/displays';
import { DisplaysApi } from '@/api/displays';
import { TendersApi } from '@/api/tenders';
import { type EventAction, EventManager, EventType, type Subscriber } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { textsOf } from '@/foundation/texts/Localization';
import { payment } from '@/foundation/texts/payments/payment';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import {
  CustomerDisplayMode,
  type CustomerDisplayRecord,
  CustomerDisplayState,
  type RemoteRequest,
} from '@/models/devices/CustomerDisplay';
import type { TransactionTenderTypeCustom } from '@/models/payments/TransactionTenderTypeCustom';
import { terminalHardware } from '@/platform/terminal';
import type { TerminalAnswer } from '@/platform/terminal/contract';
import type { Navigation } from '@/shell/navigation/navigate';
import { watchTouches } from '@/shell/root/touches';
import { provideCustomerDisplayLink } from '@/shell/session/customerDisplayLink';
import { isLimitCustomerInteractionEnabled } from '@/shell/session/options';
import { sessionSteps } from '@/shell/session/steps';
import { CustomerSession } from './displays/CustomerSession';
import {
  configureCustomerDisplayKeepAlive,
  startCustomerDisplayKeepAlive,
  stopCustomerDisplayKeepAlive,
} from './displays/displayKeepAlive';
import { type CustomerDisplayUpdate, DisplaySession, describeShown } from './displays/displaySession';
import { isCustomerDisplayOrderingIdleEligible } from './displays/idleTime';
import type { SettleLeft } from './displays/leftPayments';
import { RecordCache } from './displays/recordCache';
import { RemoteRequests } from './displays/remoteRequests';
import { ServingDevice } from './displays/servingDevice';
import { DisplayLinks } from './link/DisplayLinks';
import { log } from './log';
import { OperationSettlement } from './pending/operationSettlement';
import { PendingLedger } from './pending/pendingLedger';
import { PendingRecovery } from './pending/pendingRecovery';
import { SaleSettlement } from './pending/saleSettlement';
import { ExclusiveRuns } from './terminal/exclusiveRuns';
import { buildPaymentEntityKey } from './terminal/saleGate';
import { SaleLock } from './terminal/saleLock';
import { TerminalBatch } from './terminal/terminalBatch';
import { TerminalHistory } from './terminal/terminalHistory';
import { TerminalLine } from './terminal/terminalLine';
import { TerminalOperations } from './terminal/terminalOperations';
import { TerminalQueue } from './terminal/terminalQueue';
import { TerminalService } from './terminal/terminalService';

const texts = textsOf(payment);

type Id = number | null | undefined;

/**
 * Everything that the device does with its card terminal. A table of contents: each operation stands in the module named
 * before it. On the way of a card payment they follow each other so: `tryBeginTerminalSale`, `sale`,
 * `completeTerminalSale`, `reportTerminalSale`. Before a new one, `recoverPendingSales` settles what was interrupted.
 */
export class PaymentManager {
  private static instance: PaymentManager | null = null;
  static getInstance() {
    return (PaymentManager.instance ??= new PaymentManager());
  }

  /**
   * The fields are initialised from top to bottom, so a module that is handed over directly must
   * stand above its user. What stands further down is reached through an arrow function, which
   * looks it up only when called. Moving a field can therefore pass undefined to a constructor.
   */
  private readonly queue = new TerminalQueue();
  /**
   * One queue and one line serve history, operations and batch alike. A second instance for any of
   * them would know nothing of the work of the others.
   */
  private readonly line = new TerminalLine();
  private readonly ledger = new PendingLedger();
  private readonly runs = new ExclusiveRuns();
  /**
   * The callback needs `recovery`, which does not exist yet at this point, so the service must not
   * call it from its own constructor.
   */
  private readonly service: TerminalService = new TerminalService(this.line, () =>
    this.recover('PaymentManager/initializeService recovery retry'),
  );
  private readonly history = new TerminalHistory(this.queue, this.line, this.service, this.ledger);
  /**
   * `operations` receives this object directly, while recovery in turn has to ask `operations`,
   * `requests` and `undoings`. The arrow functions break that circle, and they must not be called
   * before all the fields are set.
   */
  private readonly recovery: PendingRecovery = new PendingRecovery(
    this.ledger,
    this.service,
    this.history,
    {
      isRunning: reference => this.operations.isRunning(reference),
      mayStillAnswer: reference => this.operations.mayStillAnswer(reference),
      isLeft: orderId => this.requests.left.hasOrder(orderId),
    },
    () => this.undoings.settleOwn(),
  );
  private readonly lock = new SaleLock({
    isPendingRecoveryInProgress: this.runs.isPendingRecoveryInProgress,
    // Looked up at each question, not fixed when the lock is built. A null module means that there
    // is no terminal history to query.
    supportsTerminalHistoryQuery: () => terminalHardware.paymentModule() !== null,
  });
  private readonly operations: TerminalOperations = new TerminalOperations(
    this.queue,
    this.line,
    this.service,
    this.ledger,
    this.lock,
    this.recovery,
  );
  private readonly settlement = new SaleSettlement(this.ledger, this.runs, this.lock, this.recovery);
  /**
   * The last argument is the bare function, not a call through an arrow, so `operations` must
   * already exist here and `isRunning` must not depend on the object it is called on.
   */
  private readonly undoings: OperationSettlement = new OperationSettlement(
    this.ledger,
    this.runs,
    this.recovery,
    this.operations.isRunning,
  );
  private readonly batch = new TerminalBatch(this.queue, this.line, this.service);
  /**
   * These hooks let the requests act on the terminal, the ledger and the display without holding
   * those modules. Several of them reach fields that are declared below, such as `device` and
   * `freeDisplay`.
   */
  private readonly requests: RemoteRequests = new RemoteRequests({
    closeBatch: () => this.batch.closeBatch(),
    // Either sign is enough. `isCharging` is raised by `sale` before it hands the charge on,
    // whereas the guard belongs to the queue, which the batch and the history use too.
    isAtWork: () => this.isCharging || this.queue.isPaymentGuardActive(),
    stop: () => this.operations.cancelTerminalTransaction(),
    requireUnpaid: orderId => this.ledger.requireNoOpenSale(orderId),
    // Settles the ledger once it is known how the payment of an order ended: its pending sales are
    // confirmed if the card was charged, and set aside if not.
    noteOutcome: (orderId, isCharged) =>
      isCharged ? this.ledger.confirmPendingSales({ orderId }) : this.ledger.setAsidePendingSales({ orderId }),
    // Without a display record the comparison is simply false, and the session option alone
    // decides.
    startsWithCard: () =>
      this.device.getRecord()?.mode === CustomerDisplayMode.INSTANT_CARD || isLimitCustomerInteractionEnabled(),
    paid: orderId => {
      // With order 7 paid, a display that shows order 9 is left alone, and so is one whose order
      // has no id yet. It is freed if it shows order 7 or no order at all.
      const shown = this.device.getRecord()?.order as { id?: number | null } | null | undefined;
      // Meanwhile another till may have begun to show the order of its own customer.
      if (shown && shown.id !== orderId) return;
      // Not awaited, and a failure is only logged: the payment is over by now and must not appear
      // to fail because the display could not be cleared.
      this.freeDisplay().catch(failure => error('PaymentManager/freeDisplay', failure));
    },
  });
  private readonly device: ServingDevice = new ServingDevice(this.requests);
  /**
   * Gets the same `requests` as `device`, so both work on one state of what has been asked of this
   * device.
   */
  private readonly links: DisplayLinks = new DisplayLinks(this.requests);
  private readonly display = new DisplaySession(this.links);
  private readonly customer = new CustomerSession({
    isBusy: () => this.requests.isBusyWithPaymentRequest(),
    free: () => this.freeDisplay(),
  });
  /**
   * Devices and displays are cached apart, each under its own preference, so a change to one kind
   * does not discard what is known of the other.
   */
  private readonly knownDevices = new RecordCache<PaymentDeviceRecord>({
    preference: ApplicationPreference.PAYMENT_DEVICES_CACHE,
    field: 'devices',
    retrieve: businessId => ConnectionManager.getInstance(DisplaysApi).retrievePaymentDevices(businessId),
  });
  private readonly knownDisplays = new RecordCache<CustomerDisplayRecord>({
    preference: ApplicationPreference.CUSTOMER_DISPLAYS_CACHE,
    field: 'displays',
    retrieve: businessId => ConnectionManager.getInstance(DisplaysApi).retrieveCustomerDisplays(businessId),
  });
  /**
   * Also serves as the mark that `initialize` has run: while it holds anything, another call
   * returns at once. `release` empties it.
   */
  private subscriptions: Pick<Subscriber, 'unsubscribe'>[] = [];

  // While the terminal works -------------------------------------------------------------------------------------------

  enqueueTerminalOperation = this.queue.enqueueTerminalOperation;
  /**
   * From here on many members are references copied from the modules while this object is built.
   * Such a function has to carry its own `this`, since callers invoke it on the PaymentManager or
   * detached. Replacing a module's function later does not change the copy here.
   */
  isPaymentGuardActive = this.queue.isPaymentGuardActive;

  // May a card be charged now? -----------------------------------------------------------------------------------------

  buildPaymentEntityKey = buildPaymentEntityKey;
  evaluateTerminalSaleGate = this.lock.evaluateTerminalSaleGate;
  tryBeginTerminalSale = this.lock.tryBeginTerminalSale;
  completeTerminalSale = this.lock.completeTerminalSale;
  releaseTerminalSaleLockIfHeld = this.lock.releaseTerminalSaleLockIfHeld;
  invalidateLastApprovedSale = this.lock.invalidateLastApprovedSale;

  // The terminal -------------------------------------------------------------------------------------------------------

  hasIntegratedPayment = this.service.hasIntegratedPayment;
  getIntegratedPaymentType = this.service.getIntegratedPaymentType;
  ensurePaymentTerminalServiceStarted = this.service.ensurePaymentTerminalServiceStarted;
  ensurePaymentTerminalReady = this.service.ensurePaymentTerminalReady;
  getAccessToken = this.service.getAccessToken;
  /** From the first call on, when the terminal does not know of it yet. */
  private isCharging = false;
  /**
   * Wraps the terminal's sale so that whoever waits at another device can follow it. The step is
   * `card` while it runs, null once there is an answer, and `declined` when it throws. An answer
   * that is returned clears the step whatever it says, so the caller still has to read it.
   */
  sale: TerminalOperations['sale'] = async (...given) => {
    // Stands before the flag and the first step, so a payment refused here neither makes the
    // device look busy nor tells anybody that a card was declined.
    if (!this.requests.mayCharge()) throw new Error('The till takes this payment itself');
    this.isCharging = true;
    this.requests.tellStep('card');
    try {
      const answer = await this.operations.sale(...given);
      this.requests.tellStep(null);
      return answer;
    } catch (failure) {
      // Told for every failure, whatever its cause. The error itself goes on to the caller, who
      // needs it to tell the causes apart.
      this.requests.tellStep('declined');
      throw failure;
    } finally {
      // In `finally`, because a flag left standing after a failed charge would make `isAtWork`
      // answer true from then on.
      this.isCharging = false;
    }
  };
  /**
   * Unlike `sale`, this and the operations after it are passed on unwrapped: they neither set
   * `isCharging` nor tell a step.
   */
  void = this.operations.void;
  refund = this.operations.refund;
  tipAdjustment = this.operations.tipAdjustment;
  cancelTerminalTransaction = this.operations.cancelTerminalTransaction;
  closeBatch = this.batch.closeBatch;
  transactions = this.batch.transactions;
  getOpenBatchTransactions = this.batch.getOpenBatchTransactions;
  findPendingTransaction = this.ledger.find;
  queryTransactionsFirstPage = this.history.queryTransactionsFirstPage;
  lookupTransactionByReference = this.history.lookupTransactionByReference;

  // Charges that the server does not know yet --------------------------------------------------------------------------

  generateTransactionReference = this.ledger.generateTransactionReference;
  addPendingTransaction = this.ledger.addPendingTransaction;
  setPendingTransactionSignature = this.ledger.setPendingTransactionSignature;
  hasRecoverablePendingSaleForOrder = this.ledger.hasRecoverablePendingSaleForOrder;
  requireNoOpenSale = this.ledger.requireNoOpenSale;
  hasRecoverablePendingSaleForInvoice = this.ledger.hasRecoverablePendingSaleForInvoice;
  getPendingTransactionsForOrder = this.ledger.getPendingTransactionsForOrder;
  getPendingTransactionsForInvoice = this.ledger.getPendingTransactionsForInvoice;
  removePendingTransactionByReference = this.ledger.removePendingTransactionByReference;
  removePendingTransactionsForOrder = this.ledger.removePendingTransactionsForOrder;
  removePendingTransactionsForInvoice = this.ledger.removePendingTransactionsForInvoice;
  setAsidePendingSales = this.ledger.setAsidePendingSales;
  /** For a cashier who has seen that the card did not pay for this checkout. */
  setAsideCheckout = (reference: string) =>
    this.ledger.setAside(entry => entry.isCheckout && entry.reference === reference);
  confirmPendingSales = this.ledger.confirmPendingSales;
  wasCharged = this.ledger.wasCharged;
  /** For a charge that the caller has made and will report. */
  resolvePendingTransaction = async (
    reference: string,
    payload: Partial<TerminalAnswer>,
    approvedAmount?: number | null,
  ) => {
    // Comes before the first await. Otherwise a recovery that runs while the ledger is being
    // written could take up the same charge that the caller is about to report.
    this.recovery.leaveToCaller(reference);
    await this.ledger.resolvePendingTransaction(reference, payload, approvedAmount);
  };

  // Reporting them once ------------------------------------------------------------------------------------------------

  reportTerminalSale = this.settlement.reportTerminalSale;
  recoverPendingSales = this.settlement.recoverPendingSales;
  buildPaymentReportKey = this.runs.buildPaymentReportKey;
  settleOperations = this.undoings.settleOperations;
  hasOpenOperation = this.undoings.hasOpenOperation;
  setAsideOperations = this.undoings.setAsideOperations;
  reportTerminalOperation = this.undoings.reportTerminalOperation;
  /**
   * Belongs to the same `runs` that `settlement` and `undoings` were given and that the lock asks
   * about recovery, so a run started from outside counts for them as well.
   */
  runExclusivePaymentReport = this.runs.runExclusivePaymentReport;
  runExclusivePendingRecovery = this.runs.runExclusivePendingRecovery;
  holdPendingRecoveryForReport = this.runs.holdPendingRecoveryForReport;
  releasePendingRecoveryHold = this.runs.releasePendingRecoveryHold;
  isOrderPendingRecoveryHeld = this.runs.isOrderPendingRecoveryHeld;
  resolvePendingTransactionFromTerminal = this.recovery.resolvePendingTransactionFromTerminal;
  recoverPendingPaymentOnStartup = this.recovery.recoverPendingPaymentOnStartup;
  /**
   * Both modules need it, and each keeps its own reference. Whoever registers a new navigation has
   * to come through here, or the two would differ.
   */
  registerNavigationForRecovery = (navigation: Navigation) => {
    this.requests.navigation = navigation;
    this.recovery.registerNavigationForRecovery(navigation);
  };

  // From start to end --------------------------------------------------------------------------------------------------

  initialize() {
    // A second set of subscriptions would handle every event twice.
    if (this.subscriptions.length) return;
    log('PaymentManager initialized');
    this.configurePaymentGuardNotification();
    // The callbacks are set before anything is subscribed, so the first event already finds them
    // in place.
    this.device.onRecord = display => {
      // The customer session gets an empty record where there is no display, so that it drops what
      // it held of the former one instead of having to deal with null.
      this.customer.take(display ?? {});
      if (display && isCustomerDisplayOrderingIdleEligible(display))
        this.requests.noteOrder((display.order as { id?: number }).id ?? null);
      // Called for null as well, so that the links learn when there is no longer a display to
      // serve.
      void this.links.serve(display);
    };
    // This and `onBound` hold one function each; assigning either again elsewhere would cut off
    // the display module behind it.
    this.links.onShown = this.device.hear;
    this.links.onBound = this.display.catchUp;
    provideDisplayLink(this.links);
    provideCustomerDisplayLink({
      publishCustomerDisplayTerminalReferences: this.device.publishReferences,
      isCustomerDisplaySaleTipBindLoggedUser: this.customer.isTipBound,
      tippedUser: this.customer.tippedUser,
    });
    const events = EventManager.getInstance();
    // Event subscriptions and the removers of session steps are brought into one shape, so that
    // `release` can end them all in a single loop. A listener added outside this list would
    // outlive it.
    this.subscriptions = [
      events.subscribeEvent(EventType.USER_LOAD_SOFT, this.handleOnEventUserLoadSoft),
      events.subscribeEvent(EventType.APPLICATION_OPENNED, () => {
        // Needs no `forget` first, because `handleApplicationClosed` has already done that when
        // the application closed.
        this.recovery.start('PaymentManager/handleApplicationOpened recovery');
        void this.device.ensureCustomerDisplayListener();
      }),
      events.subscribeEvent(EventType.APPLICATION_CLOSED, this.handleApplicationClosed),
      events.subscribeEvent(EventType.ORDER_INTERACTION_CHANGED, served => {
        // Without a word it is only the application that went to the background; the customer is still there.
        if (served !== undefined) this.recovery.noteServed(served?.order ?? null);
      }),
      events.subscribeEvent(EventType.LANGUAGE_CHANGED, this.display.handleLanguageChanged),
      events.subscribeEvent(EventType.PAYMENT_DEVICE_CHANGED, this.forget(this.knownDevices)),
      events.subscribeEvent(EventType.CUSTOMER_DISPLAY_CHANGED, this.forget(this.knownDisplays)),
      { unsubscribe: watchTouches(this.resetCustomerDisplayOrderingIdleTimerFromTouch) },
      { unsubscribe: sessionSteps.logout.add(stopCustomerDisplayKeepAlive) },
      { unsubscribe: sessionSteps.logout.add(this.device.release) },
      { unsubscribe: sessionSteps.focusLeft.add(this.device.release) },
      { unsubscribe: sessionSteps.logout.add(this.links.release) },
      { unsubscribe: sessionSteps.logout.add(this.display.forget) },
      { unsubscribe: sessionSteps.focusLeft.add(this.links.release) },
      {
        unsubscribe: sessionSteps.focusChanged.add(focus =>
          focus === ApplicationFocus.CUSTOMER_DISPLAY
            ? startCustomerDisplayKeepAlive()
            : stopCustomerDisplayKeepAlive(),
        ),
      },
    ];
  }

  /**
   * Leaves the instance itself in place. Since the list of subscriptions is empty afterwards,
   * `initialize` can be called on it again.
   */
  release() {
    this.service.release();
    this.device.release();
    this.links.release();
    // Without this, a later start would still pass over what was taken care of before the release.
    this.recovery.forget();
    for (const subscription of this.subscriptions) subscription.unsubscribe();
    this.subscriptions = [];
  }

  /** The texts of the notification under which Android lets the application run while a card is charged. */
  private configurePaymentGuardNotification() {
    configureCustomerDisplayKeepAlive();
    try {
      const notification = {
        notificationTitle: texts.payment_guard_notification_title,
        notificationText: texts.payment_guard_notification_text,
        notificationTicker: texts.payment_guard_notification_ticker,
        notificationChannel: texts.payment_guard_notification_channel,
      };
      // Does nothing where there is no payment module or where the module lacks this function. The
      // texts cross over as one JSON string, and the answer is only logged.
      terminalHardware
        .paymentModule()
        ?.configurePaymentGuard?.(JSON.stringify(notification), answer =>
          log('PaymentModule/configurePaymentGuard', answer),
        );
    } catch (failure) {
      // Goes no further than the log, so `initialize` still wires up everything else when the
      // notification cannot be set.
      error('PaymentManager/configurePaymentGuardNotification', failure);
    }
  }

  /** Somebody has just changed one of them on this device, and looks for it next. */
  private forget = (cache: { invalidate(businessId: number): unknown }) => (change: { action?: EventAction }) => {
    // The cache is chosen when subscribing, the business when the event arrives, so the one signed
    // in at that moment counts. A change without an action, or with no business signed in, leaves
    // the cache as it is.
    const businessId = session().getOwner()?.businessId;
    if (change.action && businessId) cache.invalidate(businessId);
  };

  /** Asks again also for what this visit has taken care of. */
  private recover(tag: string) {
    // Has to come before `start`, which would otherwise skip what is still remembered.
    this.recovery.forget();
    this.recovery.start(tag);
  }

  /**
   * Runs the steps side by side without waiting for any of them. Each promise has its own catch,
   * so references that cannot be loaded hold up neither the display's configuration nor the
   * recovery.
   */
  private handleOnEventUserLoadSoft = () => {
    this.configurePaymentGuardNotification();
    this.device
      .initializePaymentDeviceReferenes()
      .catch(failure => error('PaymentManager/initializePaymentReferences', failure));
    this.links
      .refreshBindedCustomerDisplayConfiguration()
      .catch(failure => error('PaymentManager/refreshBindedCustomerDisplayConfiguration', failure));
    // With the service already running, this is a repeated load, and everything is asked again
    // through `recover`. Otherwise the service is started first and recovery begins without
    // forgetting.
    if (this.service.isPaymentTerminalServiceStarted())
      return this.recover('PaymentManager/recoverPendingPaymentOnStartup');
    this.service
      .ensurePaymentTerminalServiceStarted()
      .catch(failure => error('PaymentManager/handleOnEventUserLoadSoft ensureTerminal', failure));
    // Does not wait for the terminal service. What cannot be settled yet gets another chance when
    // the service calls the function it was given, which runs `recover`.
    this.recovery.start('PaymentManager/recoverPendingPaymentOnStartup');
  };

  private handleApplicationClosed = () => {
    // Clears the memory of recovery and of the exclusive runs together, so that the next opening
    // begins with neither.
    this.recovery.forget();
    this.runs.forget();
  };

  // The display that faces the customer --------------------------------------------------------------------------------

  sendCustomerDisplayOrderUpdate = this.display.sendCustomerDisplayOrderUpdate;
  /**
   * A touch counts twice: for the customer session, which begins its wait anew, and for the
   * requests, which note that somebody is there.
   */
  resetCustomerDisplayOrderingIdleTimerFromTouch = () => {
    this.customer.wait();
    this.requests.noteTouch();
  };
  /** A kiosk may want its customers to pay by card alone. */
  mayPayAtCounter = () => this.device.getRecord()?.allowPayAtCounter !== false;
  /** Shows something else on this display, and tells its till. */
  updateOrderFromCustomerAction = async (update: CustomerDisplayUpdate) => {
    // Worked out once, so that this display and its till are given the same description.
    const shown = describeShown(update);
    // Read before the await, because the record may be a different one by the time the display has
    // changed. The report goes out for the display that was asked.
    const display = this.device.getRecord();
    // Comes first and is awaited: if it fails, the till is not told of something that was never
    // shown. Without a record the change still happens here, but there is no till to tell.
    await this.device.show(shown);
    if (display) await this.links.report(display, shown);
  };
  /**
   * Used when an order is paid and by the customer session. It goes the usual way, so the till
   * hears that the display is available.
   */
  private freeDisplay = () =>
    this.updateOrderFromCustomerAction({ order: null, state: CustomerDisplayState.AVAILABLE });

  refreshBindedCustomerDisplayConfiguration = this.links.refreshBindedCustomerDisplayConfiguration;
  isCustomerDisplayLocalTransportConnected = this.links.isConnected;
  isDisplayNear = this.links.isDisplayNear;

  // What other devices ask of this one ---------------------------------------------------------------------------------

  initializePaymentListener = this.device.initializePaymentListener;
  updatCustomerDisplayResolutionInformation = this.device.updatCustomerDisplayResolutionInformation;
  beginPaymentRequest: RemoteRequests['begin'] = ask => this.requests.begin(ask);
  isBusyWithPaymentRequest = this.requests.isBusyWithPaymentRequest;
  isServing = this.requests.isServing;
  /** Names what another device has asked for, where that is being paid here. */
  getPaymentRequestId = this.requests.getPaymentRequestId;
  /** What the customer does at this device, for whoever waits at the till. */
  tellStep = (step: RemoteRequest['step']) => this.requests.tellStep(step);
  /** How payments end whose customers have left the kiosk to ask at the counter. */
  settleLeftPaymentsWith = (settle: SettleLeft) => {
    // There is room for one function, so the last caller replaces whoever came before.
    this.requests.left.settle = settle;
  };
  /** Whether a card was charged, which only somebody at the terminal can see. */
  askTill: RemoteRequests['askTill'] = (...given) => this.requests.askTill(...given);
  leavePaymentRequest = this.requests.leavePaymentRequest;
  completePaymentRequest = this.requests.completePaymentRequest;
  cancelPaymentRequest = this.requests.cancelPaymentRequest;
  failPaymentRequest = this.requests.failPaymentRequest;

  // Devices beside this one --------------------------------------------------------------------------------------------

  getCustomerDisplays = this.knownDisplays.get;
  getPaymentDevices = this.knownDevices.get;
  /**
   * Takes the business id, as the cache does. After changes made on this device, `forget` does the
   * same through the event, for payment devices as well.
   */
  invalidateCustomerDisplaysCache = this.knownDisplays.invalidate;
  /**
   * The business goes before the user: user 5 with business 12 gets the types of business 12, and
   * user 5 with null those of user 5. A business id of 0 counts as none.
   */
  getTransactionTenderTypesCustom = (userId: Id, businessId: Id): Promise<TransactionTenderTypeCustom[]> =>
    businessId
      ? ConnectionManager.getInstance(TendersApi).retrieveTransactionTenderTypesCustomByBusiness(businessId)
      : ConnectionManager.getInstance(TendersApi).retrieveTransactionTenderTypesCustomByUser(userId);
}
