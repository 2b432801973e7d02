/*
 * Turns the stored answer of an earlier sale into the request that lets a terminal find it again.
 * Refunds on the listed terminal types go by the transaction number alone; all else goes by four
 * identifiers and a currency.
 */
import type { Json } from '@/models/Model';
import { type ProcessorTerminal, TerminalType } from '@/models/payments/ProcessorTerminal';
import { TransactionType } from '@/models/payments/Transaction';
import type { TerminalRequest } from './terminalOperations';

/**
 * Null and undefined become an empty string, so a missing identifier never reaches the terminal as
 * the word "null".
 */
const text = (value: unknown) => (value == null ? '' : String(value));

/**
 * Null is in the element type only so that `includes` accepts a missing terminal type.
 */
const PEMBERLO: readonly (string | null)[] = [TerminalType.ZENTROVA_PEMBERLO_X800, TerminalType.ZENTROVA_PEMBERLO_S1F2];

/** What the terminal needs to find a sale again: its own answer of then. */
export function requestForOriginal(
  result: Json,
  { type, amount, currency }: { type: TransactionType; amount: number; currency: string | null },
  terminal: Pick<ProcessorTerminal, 'type'> | null,
): TerminalRequest {
  // Without a terminal, a refund takes the general shape below.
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
