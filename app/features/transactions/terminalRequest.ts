import type { TerminalRequest } from '@/features/payments/terminal/terminalOperations';
import { ServerError } from '@/foundation/logs/ServerError';
import { textsOf } from '@/foundation/texts/Localization';
import { transactionActs } from '@/foundation/texts/transactions/transactionActs';
import { type ProcessorTerminal, TerminalType } from '@/models/payments/ProcessorTerminal';
import { TransactionType } from '@/models/payments/Transaction';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { TerminalOperation } from './terminalOperation';

const texts = textsOf(transactionActs);

const text = (value: unknown) => (value == null ? '' : String(value));

const PEMBERLO: readonly (string | null)[] = [TerminalType.ZENTROVA_PEMBERLO_X800, TerminalType.ZENTROVA_PEMBERLO_S1F2];

export const terminalRequired = () =>
  new ServerError('terminal/not_found', 'terminal/not_found', texts.error_terminal_required);

/** What the terminal needs to find the sale again: its own answer of then. */
export function requestFor(
  { type, transaction, amount, currency }: TerminalOperation,
  terminal: Pick<ProcessorTerminal, 'type'> | null = ApplicationManager.getInstance().getTerminal(),
): TerminalRequest {
  if (!transaction) return { amount, currency: text(currency).toUpperCase(), refundType: 'credit' };
  const result = transaction.getTerminalPaymentTender()?.processorTerminalTransaction?.result;
  if (!result) throw terminalRequired();
  if (type === TransactionType.REFUND && PEMBERLO.includes(terminal?.type ?? null))
    return {
      originalOrderId: '',
      originalTransactionId: '',
      originalApprovalCode: '',
      originalRetrievalReferenceNum: text(result.transNumber),
      version: 'v2',
      bankId: '',
      amount,
    };
  return {
    originalOrderId: text(result.orderId),
    originalTransactionId: text(result.transactionId),
    originalApprovalCode: text(result.approvalCode),
    originalRetrievalReferenceNum: text(result.retrievalReferenceNum),
    // Tips are adjusted by terminals of one country only.
    currency: type === TransactionType.TIP_ADJUSTMENT ? 'USD' : text(currency).toUpperCase(),
    amount,
  };
}
