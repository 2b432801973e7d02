/*
 * Turns an operation into the request that a terminal understands. A change to an earlier payment
 * is built from the result its terminal gave at the sale; money without a sale needs only amount
 * and currency.
 */
import { requestForOriginal } from '@/features/payments/terminal/originalRequest';
import type { TerminalRequest } from '@/features/payments/terminal/terminalOperations';
import { ServerError } from '@/foundation/logs/ServerError';
import { textsOf } from '@/foundation/texts/Localization';
import { transactionActs } from '@/foundation/texts/transactions/transactionActs';
import type { ProcessorTerminal } from '@/models/payments/ProcessorTerminal';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { TerminalOperation } from './terminalOperation';

const texts = textsOf(transactionActs);

export const terminalRequired = () =>
  new ServerError('terminal/not_found', 'terminal/not_found', texts.error_terminal_required);

/**
 * The terminal bound to the session is looked up only when the argument is left out: an explicit
 * null stays null.
 */
export function requestFor(
  { transaction, ...operation }: TerminalOperation,
  terminal: Pick<ProcessorTerminal, 'type'> | null = ApplicationManager.getInstance().getTerminal(),
): TerminalRequest {
  const { amount, currency } = operation;
  if (!transaction) return { amount, currency: (currency ?? '').toUpperCase(), refundType: 'credit' };
  const result = transaction.getTerminalPaymentTender()?.processorTerminalTransaction?.result;
  // Thrown before the terminal is asked, so no money has moved, and `terminalOperation` ends as
  // "failed".
  if (!result) throw terminalRequired();
  return requestForOriginal(result, operation, terminal);
}
