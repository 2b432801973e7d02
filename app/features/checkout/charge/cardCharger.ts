import { PaymentManager } from '@/features/payments/PaymentManager';
import type { PaymentPersistenceContext } from '@/features/payments/pending/pendingPayment';
import type { CardSaleRequest } from '@/features/payments/terminal/terminalOperations';
import type { TerminalType } from '@/models/payments/ProcessorTerminal';
import type { TerminalAnswer } from '@/platform/terminal/contract';

/** Who charges a card: the terminal in this device, or a reader beside it. */
export interface CardCharger {
  isHere(): Promise<boolean>;
  getReady(): Promise<boolean>;
  /** Fails with a `TerminalFailure` unless the card was charged. The ledger knows of it before the card is presented. */
  charge(request: CardSaleRequest, context: PaymentPersistenceContext): Promise<TerminalAnswer>;
  /** It may be too late for that: only the end of the charge tells. */
  stop(): Promise<void>;
}

/** The readers beside a device that this build can drive, by the type of their terminal. */
export const readers: Partial<Record<TerminalType, CardCharger>> = {};

const payments = () => PaymentManager.getInstance();

export const terminalCharger: CardCharger = {
  isHere: () => payments().hasIntegratedPayment(),
  getReady: () => payments().ensurePaymentTerminalReady(),
  charge: (request, context) => payments().sale(request, context),
  stop: () => payments().cancelTerminalTransaction(),
};
