import { PaymentManager } from '@/features/payments/PaymentManager';
import { approvedOf, takenOf } from '@/features/payments/pending/approved';
import type { SaleOutcome } from '@/features/payments/terminal/saleGate';
import { TerminalFailure } from '@/features/payments/terminal/TerminalFailure';
import { roundToTwoDecimals } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { sleep } from '@/foundation/requests';
import type { ProcessorTerminal } from '@/models/payments/ProcessorTerminal';
import type { TerminalAnswer } from '@/platform/terminal/contract';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { type CardCharger, ReaderProblem, type ReaderQuestions, terminalCharger } from './cardCharger';
import { type CardCharge, type CardPurpose, type Payee, purposeOf } from './cardPurpose';
import { type CardKind, resolveTerminalSurcharge } from './cardSurcharge';
import { reportCharge, settleOpenCharges } from './paymentReport';
import type { TenderSheetRequest } from './tenderSheet';

/** What happens now. `unstopped`: the terminal was told to stop and goes on. */
export type CardStep =
  'checking' | 'starting' | 'presenting' | 'tapping' | 'stopping' | 'unstopped' | 'signing' | 'saving';

/** How it ended. Where no name says otherwise, no card was charged. */
export type CardEnd =
  /** `rest` is left when the card had no more to give; `isLate`: after the cashier had cancelled. */
  | { name: 'paid'; order: Payee; approved: number; rest: number; isLate: boolean }
  /** A charge that was open is recorded now; the card was not charged again. */
  | { name: 'found'; order: Payee }
  | { name: 'declined'; reason: string | null }
  | { name: 'cancelled' }
  /** The terminal takes another payment. */
  | { name: 'refused' }
  | { name: 'failed'; reason?: string }
  /** What was handed over before could not be recorded. */
  | { name: 'unrecorded' }
  /** This device has no terminal. */
  | { name: 'absent' }
  /** The customer did not want to pay so. */
  | { name: 'dropped' }
  /** The terminal cannot say yet whether the card was charged. */
  | { name: 'unknown' }
  /** Its history has no such charge: the cashier looks at it and decides. */
  | { name: 'missing' }
  /** A reader keeps no history: the cashier says what it has shown. */
  | { name: 'reader' }
  /** The card was charged, and the server does not know it yet. */
  | { name: 'unsaved' };

/** Whoever shows the sale to people. */
export interface CardSaleHost {
  show(step: CardStep): void;
  /** A credit card costs that much more. Null: the customer does not want to pay so. */
  chooseCardKind(surcharge: number): Promise<CardKind | null>;
  /** For a reader that has to know more before it can begin. */
  choose: ReaderQuestions['choose'];
  /** Null without a signature. */
  sign(amount: number): Promise<string | null>;
}

/** A terminal that is just beginning does not hear the first call to stop. */
const STOP_CALLS = 5;
const STOP_PAUSE_MS = 1_000;

const app = () => ApplicationManager.getInstance();
const payments = () => PaymentManager.getInstance();

/** What became of the open charges; null when there are none. It charges nothing and may be called again. */
export async function settleCharges(purpose: CardPurpose, reference?: string | null): Promise<CardEnd | null> {
  try {
    const settled = await settleOpenCharges(purpose, reference);
    if (!settled) return { name: 'unknown' };
    if (settled.open) return { name: settled.open };
    return settled.paid && { name: 'found', order: settled.paid };
  } catch (failure) {
    error('CardSale/settleCharges', failure);
    return { name: 'unsaved' };
  }
}

/**
 * How a charge ended for which somebody waits. Nothing that is open says nothing yet: only the terminal or a person can
 * say that no card was charged.
 */
export async function findEnd(purpose: CardPurpose, reference?: string | null): Promise<CardEnd> {
  const end = await settleCharges(purpose, reference);
  if (end) return end;
  const wasCharged = payments().wasCharged(purpose);
  if (!wasCharged) return { name: wasCharged === false ? 'cancelled' : 'unknown' };
  try {
    return { name: 'found', order: await purpose.reload() };
  } catch (failure) {
    error('CardSale/findEnd', failure);
    return { name: 'unsaved' };
  }
}

/** One card payment, from the first question to the server's record of it. */
export class CardSale {
  private readonly reference = payments().generateTransactionReference();
  private isAtTerminal = false;
  private isCancelled = false;

  constructor(
    private readonly request: TenderSheetRequest,
    private readonly amount: number,
    private readonly host: CardSaleHost,
    private readonly purpose: CardPurpose = purposeOf(request),
    private readonly charger: CardCharger = terminalCharger,
  ) {}

  private get currency() {
    return this.request.currency ?? app().getCurrency() ?? 'eur';
  }

  /** Whether people stop it here, and not at the terminal. */
  isStoppedHere = () => this.charger.isStoppedHere();

  /** Never fails. */
  async run(): Promise<CardEnd> {
    this.host.show('checking');
    // Money that was taken before and never recorded pays first.
    const earlier = await settleCharges(this.purpose);
    if (earlier) return earlier;
    try {
      await this.request.recordEntered?.();
    } catch (failure) {
      error('CardSale/recordEntered', failure);
      return { name: 'unrecorded' };
    }
    try {
      return await this.charge();
    } catch (failure) {
      error('CardSale/run', failure);
      return { name: 'failed', reason: failure instanceof ReaderProblem ? failure.message : undefined };
    }
  }

  /** The sale's own end tells whether that was in time. */
  async cancel() {
    if (!this.isAtTerminal) return;
    this.isCancelled = true;
    this.host.show('stopping');
    for (let call = 0; call < STOP_CALLS && this.isAtTerminal; call++) {
      await this.charger.stop();
      await sleep(STOP_PAUSE_MS);
    }
    if (this.isAtTerminal) this.host.show('unstopped');
  }

  private async charge(): Promise<CardEnd> {
    if (!(await this.charger.isHere())) return { name: 'absent' };
    const terminal = this.request.terminal ?? (await app().getBindedTerminal());
    const surcharges = this.request.ebtAccountType
      ? 0
      : await resolveTerminalSurcharge(terminal, 'credit', this.amount);
    const kind = surcharges > 0 ? await this.host.chooseCardKind(surcharges) : 'credit';
    if (!kind) return { name: 'dropped' };
    this.host.show('starting');
    let isDropped = false;
    const choose: ReaderQuestions['choose'] = async (title, options) => {
      const place = await this.host.choose(title, options);
      isDropped = place === null;
      return place;
    };
    if (!(await this.charger.getReady({ currency: this.currency, choose })))
      return { name: isDropped ? 'dropped' : 'failed' };

    const { pending } = this.request;
    const start = payments().tryBeginTerminalSale({
      trigger: 'card',
      entityKey: this.purpose.key,
      remainingAmount: pending > 0 ? pending : this.amount,
    });
    if (!start.ok) return { name: 'refused' };
    const complete = (outcome: SaleOutcome, amount: number) =>
      payments().completeTerminalSale(outcome, { entityKey: this.purpose.key, amount, sale: start.sale });

    const charge = this.describe(terminal, kind === 'credit' ? surcharges : 0);
    let answer: TerminalAnswer;
    try {
      answer = await this.ask(charge, kind);
    } catch (failure) {
      complete(this.isCancelled ? 'cancelled' : 'failed', this.amount);
      return this.explain(failure);
    }
    const approved = approvedOf(charge, answer);
    complete('approved', approved.approvedAmount);
    return this.record({ ...charge, ...approved, payload: answer });
  }

  /** As it will be reported if all of it is approved. */
  private describe(terminal: ProcessorTerminal | null, surcharge: number) {
    const { tips, paymentBillId = null, ebtAccountType = null } = this.request;
    const { orderId, invoiceId } = this.purpose;
    return {
      reference: this.reference,
      orderId,
      invoiceId,
      payload: null,
      terminalId: terminal?.id ?? null,
      approvedAmount: this.amount,
      signatureBase64: null,
      surcharge: terminal?.addsSurcharge() ? null : surcharge,
      paymentBillId,
      ebtAccountType,
      tipsSnapshot: tips.map(({ userId, user, amount }) => ({ userId: userId ?? user?.id ?? null, amount })),
    } satisfies CardCharge;
  }

  private async ask(charge: CardCharge & { approvedAmount: number }, kind: CardKind) {
    const { reference, orderId, invoiceId, approvedAmount: amount, surcharge, ebtAccountType } = charge;
    const { terminalId, paymentBillId, tipsSnapshot } = charge;
    this.isAtTerminal = true;
    this.host.show(this.charger.isPhone ? 'tapping' : 'presenting');
    try {
      return await this.charger.charge(
        {
          paymentType: ebtAccountType ? 'ebt' : kind, // assumed: "ebt" and "debit"
          ebtAccountType: ebtAccountType ?? undefined,
          currency: this.currency.toUpperCase(),
          amount,
          surcharge: surcharge ?? 0,
          reference,
        },
        {
          tandrelOrderId: orderId,
          tandrelInvoiceId: invoiceId,
          terminalId,
          expectedAmount: amount,
          surcharge,
          ebtAccountType,
          paymentBillId,
          tipsSnapshot,
          tipFlowResolved: true,
        },
      );
    } finally {
      this.isAtTerminal = false;
    }
  }

  /** Why there is no approval. Where the terminal has not said so, its history is asked. */
  private async explain(failure: unknown): Promise<CardEnd> {
    if (!(failure instanceof TerminalFailure)) throw failure;
    if (failure.mayHaveCharged) {
      this.host.show('checking');
      return findEnd(this.purpose, this.reference);
    }
    if (!failure.resultCode) return { name: 'failed' };
    return this.isCancelled ? { name: 'cancelled' } : { name: 'declined', reason: failure.resultMessage };
  }

  /** The card is charged: from here on only the server's record of it counts. */
  private async record(charge: CardCharge & { approvedAmount: number }): Promise<CardEnd> {
    const { reference } = charge;
    const approved = takenOf(charge);
    const rest = roundToTwoDecimals(this.amount - charge.approvedAmount);
    opsLog(LogAction.PAYMENT, 'CardSale/approved', { reference, paid: this.purpose.key, approved, rest });
    try {
      const isSigned = app().isTransactionSignatureEnabled() && !this.charger.isPhone;
      const signatureBase64 = isSigned ? await this.sign(approved) : null;
      this.host.show('saving');
      const order = await reportCharge(this.purpose, { ...charge, signatureBase64 });
      return { name: 'paid', order, approved, rest, isLate: this.isCancelled };
    } catch (failure) {
      error('CardSale/record', failure);
      return { name: 'unsaved' };
    } finally {
      payments().releasePendingRecoveryHold(this.purpose.key);
    }
  }

  /** Kept with the charge, so that whoever reports it has it. A payment without a signature is better than none. */
  private async sign(amount: number): Promise<string | null> {
    try {
      payments().holdPendingRecoveryForReport(this.purpose.key);
      this.host.show('signing');
      const signature = await this.host.sign(amount);
      if (signature) await payments().setPendingTransactionSignature(this.reference, signature);
      return signature;
    } catch (failure) {
      error('CardSale/sign', failure);
      return null;
    }
  }
}
