/*
 * Reads the answers of card terminals and processors in two ways: as a key that recognises a
 * charge reported more than once, and as the record that is kept of an operation. Both first take
 * off the wrapper that some services put around the answer.
 */
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { readProcessingInformation } from '@/models/payments/ProcessorActivity';
import { lastFourDigits } from '@/models/payments/TransactionTender';
import { Refusal } from '../../http';
import type { Row } from '../../rest/records';

type Fields = Record<string, any>;

/** Some services wrap what the processor said. */
const bodyOf = (payload: unknown): Fields | null => {
  const answer = payload && typeof payload === 'object' ? (payload as Fields) : null;
  return answer?.transactionOutput ?? answer;
};

/** What tells one charge from every other, whoever reports it and however often. */
export function chargeIdentity(payload: unknown): string | null {
  const answer = bodyOf(payload);
  if (!answer) return null;
  const { transactionId, reference, approvalCode } = readProcessingInformation(answer);
  const parts = [transactionId, reference, approvalCode].filter(Boolean);
  // With transactionId T1 and approvalCode 123 but no reference, the key is T1/123. The payment
  // intent or plain id serves only when all three are missing; null means that nothing identifies
  // the charge.
  return (parts.length ? parts.join('/') : (answer.paymentIntentId ?? answer.id ?? null)) as string | null;
}

/** The terminal's record of a card operation; a declined one is no payment. */
export function readTerminalAnswer(payload: unknown, terminal: Row | null, type: string, amount: number) {
  const answer = bodyOf(payload);
  // Only a code of two digits is judged: 05 is refused, while 00, 10 or no code at all pass.
  if (/^\d\d$/.test(answer?.resultCode) && !['00', '10'].includes(answer?.resultCode))
    throw new Refusal(409, ErrorReferences.PAYMENT_AUTHORIZATION_FAILED, 'The card was declined');
  const { maskedPan, transactionId, reference } = readProcessingInformation(answer);
  return {
    type,
    terminalId: terminal?.id ?? null,
    status: 'completed',
    amount,
    providerReference: transactionId ?? answer?.paymentIntentId ?? reference,
    providerRetrievalReference: reference,
    maskedCardNumber: maskedPan,
    last4: lastFourDigits(maskedPan),
    result: answer,
    createdAt: new Date().toISOString(),
  };
}
