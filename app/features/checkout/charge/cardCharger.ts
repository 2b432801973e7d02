import { PaymentManager } from '@/features/payments/PaymentManager';
import type { PaymentPersistenceContext } from '@/features/payments/pending/pendingPayment';
import type { CardSaleRequest } from '@/features/payments/terminal/terminalOperations';
import { type ProcessorTerminal, TerminalType } from '@/models/payments/ProcessorTerminal';
import { terminalHardware } from '@/platform/terminal';
import type { TerminalAnswer } from '@/platform/terminal/contract';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { readDefaultTerminalId } from './defaultTerminal';

export interface ReaderOption {
  title: string;
}

/** What a reader may have to ask of the person before it. */
export interface ReaderQuestions {
  currency: string;
  /** The place of the option that was pressed; null for none. */
  choose(title: string, options: readonly ReaderOption[]): Promise<number | null>;
}

/** Who charges a card: the terminal in this device, or a reader beside it. */
export interface CardCharger {
  /** Customers hold their card to the device that the cashier has in her hand, and sign nothing. */
  isPhone?: boolean;
  isHere(): Promise<boolean>;
  /** Fails with a `ReaderProblem` where people can do something about it. */
  getReady(questions: ReaderQuestions): Promise<boolean>;
  /** Fails with a `TerminalFailure` unless the card was charged. The ledger knows of it before the card is presented. */
  charge(request: CardSaleRequest, context: PaymentPersistenceContext): Promise<TerminalAnswer>;
  /** The application has to offer a way to stop a charge. */
  isStoppedHere(): boolean;
  /** It may be too late for that: only the end of the charge tells. */
  stop(): Promise<void>;
}

/** Why a reader takes no card now, in words for people. */
export class ReaderProblem extends Error {
  override name = 'ReaderProblem';
}

type Reader = (terminal: ProcessorTerminal) => CardCharger;

/** The readers beside a device that this build can drive, by the type of their terminal. */
export const readers: Partial<Record<TerminalType, () => Promise<{ reader: Reader }>>> = {
  [TerminalType.AZUL_STANDALONE]: () => import('../readers/azulReader'),
  [TerminalType.MASTERCARD_TAP_TO_PAY]: () => import('../readers/tapToPayReader'),
  [TerminalType.MAGTEK_DYNAFLEX]: () => import('../readers/magtekReader'),
  [TerminalType.MAGTEK_DYNAPROX]: () => import('../readers/magtekReader'),
};

const payments = () => PaymentManager.getInstance();

export const terminalCharger: CardCharger = {
  isHere: () => payments().hasIntegratedPayment(),
  getReady: () => payments().ensurePaymentTerminalReady(),
  charge: (request, context) => payments().sale(request, context),
  isStoppedHere: () => terminalHardware.isStoppedHere(),
  stop: () => payments().cancelTerminalTransaction(),
};

/** The terminal inside this device if it has one, else the reader that it was told to use. */
export async function findCharger(): Promise<{ charger: CardCharger; terminal: ProcessorTerminal | null }> {
  if (!(await terminalCharger.isHere())) {
    const id = await readDefaultTerminalId();
    const terminal = ApplicationManager.getInstance()
      .getTerminals()
      .find(one => one.id === id);
    const load = terminal?.type && readers[terminal.type];
    if (load) return { charger: (await load()).reader(terminal), terminal };
  }
  return { charger: terminalCharger, terminal: null };
}
