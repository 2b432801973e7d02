import { roundToTwoDecimals } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { TransactionType } from '@/models/payments/Transaction';
import type { Done, PaymentModule, TerminalAnswer } from '@/platform/terminal/contract';
import { log, loggable } from '../log';
import { isApprovedAs, isRefusedAs } from '../pending/approval';
import { isRefused } from '../pending/historyRecords';
import { acting, type PendingLedger } from '../pending/pendingLedger';
import { actsOn, belongsTo, type PaymentPersistenceContext, type PendingPayment } from '../pending/pendingPayment';
import type { PendingRecovery } from '../pending/pendingRecovery';
import { holdMoney, releaseMoney } from '../serverPayments';
import { buildPaymentEntityKey, type EntityKey } from './saleGate';
import type { SaleLock } from './saleLock';
import { TerminalFailure } from './TerminalFailure';
import type { TerminalLine } from './terminalLine';
import type { TerminalQueue } from './terminalQueue';
import type { TerminalService } from './terminalService';

/** A card operation as its caller asks for it. */
export interface TerminalRequest {
  /** Under which the terminal records the operation; a new one when the caller gives none. */
  reference?: string | null;
  amount?: number;
  currency?: string | null;
  refundType?: string | null;
  [field: string]: unknown;
}

export interface CardSaleRequest extends TerminalRequest {
  /** From `generateTransactionReference`. The report and the recovery of the sale go by it. */
  reference: string;
  paymentType: string;
  currency: string;
  amount: number;
  tip?: number;
  cashback?: number;
  /** The terminal takes it on top of the amount. */
  surcharge?: number;
  tax?: number;
  taxSecondary?: number;
  merchantFee?: number;
  installments?: number;
  version?: string;
}

interface Operation {
  /** As it stands in the log. */
  name: string;
  type: TransactionType;
  call(module: PaymentModule, request: string, done: Done): void;
  approvedField?: 'approvedAmount' | 'approvedTip';
  /** Why the card may be charged for the same amount again. */
  restores?: string;
}

const VOID: Operation = {
  name: 'void',
  type: TransactionType.VOID,
  call: (module, request, done) => module.voidTransaction(request, done),
  restores: 'void',
};

const TIP_ADJUSTMENT: Operation = {
  name: 'tipAdjustment',
  type: TransactionType.TIP_ADJUSTMENT,
  call: (module, request, done) => module.tipAdjustment(request, done),
  approvedField: 'approvedTip',
};

const SALE: Operation = {
  name: 'sale',
  type: TransactionType.SALE,
  call: (module, request, done) => module.sale(request, done),
};

const REFUND: Operation = {
  name: 'refund',
  type: TransactionType.REFUND,
  call: (module, request, done) => module.refund(request, done),
  restores: 'refund',
};

const INDEPENDENT_REFUND: Operation = {
  ...REFUND,
  name: 'independentRefund',
  call: (module, request, done) => module.independentRefund(request, done),
  restores: 'independent_refund',
};

/**
 * A reader beside the device charges the card in place of the terminal. It knows one sum, with the surcharge in it. Null:
 * it was asked, and nobody knows what became of it. It fails only where no card was charged.
 */
type ReaderSale = (request: CardSaleRequest) => Promise<TerminalAnswer | null>;

async function readWhole(reader: ReaderSale, request: CardSaleRequest): Promise<TerminalAnswer | null> {
  const { amount, surcharge } = request;
  if (!surcharge) return reader(request);
  const whole = roundToTwoDecimals(amount + surcharge);
  const answer = await reader({ ...request, amount: whole });
  const approved = answer?.approvedAmount;
  return approved === undefined
    ? answer
    : { ...answer!, approvedAmount: roundToTwoDecimals((approved * amount) / whole) };
}

/** What moves money on a card. Each waits for its turn, and leaves a trace before the terminal is asked. */
export class TerminalOperations {
  private readonly running = new Set<string>();
  private readonly silent = new Set<string>();
  /** How many cards each order or invoice has taken since the application began. */
  private readonly approvals = new Map<EntityKey, number>();

  constructor(
    private readonly queue: TerminalQueue,
    private readonly line: TerminalLine,
    private readonly service: TerminalService,
    private readonly ledger: PendingLedger,
    private readonly lock: SaleLock,
    private readonly recovery: PendingRecovery,
  ) {}

  isRunning = (reference: string) => this.running.has(reference);
  /** The terminal was given up and may still speak. */
  mayStillAnswer = (reference: string) => this.silent.has(reference);

  /**
   * Fails with a `TerminalFailure` unless the card was charged. When that failure says `mayHaveCharged`, recover the
   * order's pending sales before any other try.
   */
  sale = (request: CardSaleRequest, context: PaymentPersistenceContext = {}, reader?: ReaderSale) =>
    this.run(SALE, request, context, reader);
  void = (request: TerminalRequest, context: PaymentPersistenceContext = {}) => this.run(VOID, request, context);
  tipAdjustment = (request: TerminalRequest, context: PaymentPersistenceContext = {}) =>
    this.run(TIP_ADJUSTMENT, request, context);

  /** Back to the card of a sale when `referenced`, else to whichever card is presented. */
  refund = (
    request: TerminalRequest,
    context?: PaymentPersistenceContext | null,
    options?: { referenced?: boolean },
  ) => {
    if (options?.referenced === true) return this.run(REFUND, request, context ?? {});
    const { currency, amount, refundType, reference } = request;
    const plain = { currency: currency ?? '', amount, refundType: refundType ?? 'credit', reference };
    return this.run(INDEPENDENT_REFUND, plain, context ?? {});
  };

  /** Never fails. Whether the card was charged all the same is told by the operation's own end. */
  cancelTerminalTransaction = async () => {
    this.lock.releaseTerminalSaleLockIfHeld('cancelled', 'cancel_terminal_transaction');
    await this.line.cancel();
  };

  private run(operation: Operation, request: TerminalRequest, context: PaymentPersistenceContext, reader?: ReaderSale) {
    const reference = request.reference || this.ledger.generateTransactionReference();
    const entityKey = buildPaymentEntityKey(context.tandrelOrderId, context.tandrelInvoiceId);
    const approvals = () => (entityKey ? this.approvals.get(entityKey) : undefined);
    const before = approvals();
    return this.queue.enqueueTerminalOperation(async () => {
      // The sale before this one was given up, and then approved all the same.
      if (operation === SALE && approvals() !== before)
        throw new TerminalFailure('a card has just paid', { mayHaveCharged: true });
      this.running.add(reference);
      try {
        return await this.perform(operation, { ...request, reference }, context, entityKey, reader);
      } finally {
        this.running.delete(reference);
      }
    }, true);
  }

  private async perform(
    operation: Operation,
    request: TerminalRequest & { reference: string },
    context: PaymentPersistenceContext,
    entityKey: EntityKey | null,
    reader?: ReaderSale,
  ): Promise<TerminalAnswer> {
    const { name, type } = operation;
    const { reference, amount, surcharge } = request;
    const event = `PaymentManager/${name}`;
    const module = reader ? null : await this.openTerminal();
    await this.requireSettled(type, context);

    const noted = { expectedAmount: amount, surcharge: Number(surcharge ?? 0), ...context };
    const isPersisted = await this.hold(type, reference, noted)
      .then(() => this.ledger.persistTerminalOperation(type, reference, noted))
      .catch(failure => {
        // Also when only the answer was lost: the terminal is not asked now.
        releaseMoney({ transactionType: type, reference, ...acting() });
        throw failure;
      });
    log(`${event} start`, { reference, isPersisted, amount });
    const settle = (answer: TerminalAnswer | null) => this.settle(operation, reference, noted, entityKey, answer);

    if (!module) {
      const answer = await readWhole(reader!, request as CardSaleRequest).catch(async failure => {
        await this.ledger.removePendingTransactionByReference(reference);
        throw failure;
      });
      const paid = await settle(answer);
      this.recovery.leaveToCaller(reference);
      return paid;
    }
    const answer = await this.line.ask<TerminalAnswer | null>(
      done => operation.call(module, JSON.stringify(request), done),
      {
        cancels: true,
        onSilence: () => {
          this.silent.add(reference);
          if (operation === SALE && entityKey)
            this.lock.releaseTerminalSaleLockIfHeld('failed', 'watchdog', { entityKey, reference });
        },
        onLate: late => {
          log(`${event} late answer`, { reference });
          settle(late).then(
            () => this.recovery.start(`${event} late answer`),
            () => {},
          );
        },
      },
    );
    const approved = await settle(answer);
    if (operation === SALE) this.recovery.leaveToCaller(reference);
    if (operation.restores && entityKey) this.lock.invalidateLastApprovedSale(entityKey, operation.restores);
    return approved;
  }

  private async openTerminal() {
    this.line.module();
    if (!(await this.service.ensurePaymentTerminalReady())) throw new TerminalFailure('the terminal is not ready');
    return this.line.moneyModule();
  }

  /** Two tills may want to give the same money back: the server lets one of them. */
  private async hold(type: TransactionType, reference: string, context: PaymentPersistenceContext) {
    const { transactionId = null, orderRefundId = null, expectedAmount } = context;
    if (type === TransactionType.SALE || (transactionId ?? orderRefundId) === null) return;
    const isOpen = (entry: PendingPayment) => entry.transactionType !== TransactionType.SALE && !entry.isSetAside;
    const open = (await this.ledger.all()).filter(isOpen).map(entry => entry.reference);
    await holdMoney(reference, { type, amount: expectedAmount ?? 0, transactionId, orderRefundId }, open);
  }

  /** No money moves while it may already have moved for the same purpose. */
  private async requireSettled(type: TransactionType, context: PaymentPersistenceContext) {
    const { tandrelOrderId: orderId, tandrelInvoiceId: invoiceId } = context;
    const isSame = (entry: PendingPayment) =>
      type === TransactionType.SALE
        ? entry.transactionType === type && belongsTo(entry, { orderId, invoiceId })
        : actsOn(entry, context);
    const isOpen = (entry: PendingPayment) => isSame(entry) && !entry.isSetAside && !isRefusedAs(type, entry.payload);
    if ((await this.ledger.all()).some(isOpen))
      throw new TerminalFailure('an earlier card operation is not settled yet', { mayHaveCharged: true });
  }

  /** Brings the ledger in line with what the terminal said; only an approval passes. */
  private async settle(
    operation: Operation,
    reference: string,
    context: PaymentPersistenceContext,
    entityKey: EntityKey | null,
    answer: TerminalAnswer | null,
  ): Promise<TerminalAnswer> {
    const { name, type, approvedField = 'approvedAmount' } = operation;
    this.silent.delete(reference);
    log(`PaymentModule ${name}`, loggable(answer));
    if (!answer) throw new TerminalFailure('invalid response from payment module', { mayHaveCharged: true });
    if (!isApprovedAs(type, answer)) {
      const isClear = isRefused(answer);
      if (isClear) {
        await this.ledger.removePendingTransactionByReference(reference);
        await releaseMoney({ transactionType: type, reference, ...acting() });
      }
      const message = `transaction error: ${answer.resultMessage ?? ''}`;
      throw new TerminalFailure(message, { mayHaveCharged: !isClear, answer });
    }
    if (operation === SALE && entityKey) this.approvals.set(entityKey, (this.approvals.get(entityKey) ?? 0) + 1);
    try {
      const resolve = () => this.ledger.resolvePendingTransaction(reference, answer, answer[approvedField]);
      // The cashier may have given up a sale that the terminal then approved, or the history has told of it already.
      if (!(await resolve()) && (await this.ledger.persistTerminalOperation(type, reference, context))) {
        await this.ledger.markReportBegun(reference);
        await resolve();
      }
    } catch (failure) {
      // The money has moved, whatever the store says. The entry is still pending, and the history knows the rest.
      error(`PaymentManager/${name}/resolvePending`, failure);
    }
    return answer;
  }
}
