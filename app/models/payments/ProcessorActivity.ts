import { type Json, Model } from '../Model';

/** What a receipt or the transaction screen tells about a card payment. */
export interface ProcessingInformation {
  transactionDate: string | null;
  approvalCode: string | null;
  merchantId: string | null;
  terminalId: string | null;
  batchNumber: string | null;
  maskedPan: string | null;
  aid: string | null;
  cardName: string | null;
  reference: string | null;
  transactionId: string | null;
  resultMessage: string | null;
}

/** Terminals and processors name the same things differently; the first name that holds a value counts. */
const NAMES: Record<keyof ProcessingInformation, readonly string[]> = {
  transactionDate: ['transactionDate', 'date'],
  approvalCode: ['approvalCode', 'hostAuthorizationCode', 'authorizationCode'],
  merchantId: ['merchantId'],
  terminalId: ['terminalId'],
  batchNumber: ['batchNumber'],
  maskedPan: ['maskedPan', 'maskedCardNumber'],
  aid: ['aid'],
  cardName: ['cardName', 'cardType', 'rangeName'],
  reference: ['retrievalReferenceNum', 'transactionReference', 'reference'],
  transactionId: ['transactionId', 'transNumber'],
  resultMessage: ['resultMessage', 'respMsg', 'hostResponse'],
};

export const readProcessingInformation = (answer?: Json | null) =>
  Object.fromEntries(
    Object.entries(NAMES).map(([field, names]) => {
      const name = names.find(candidate => (answer?.[candidate] ?? '') !== '');
      return [field, name ? String(answer?.[name]) : null];
    }),
  ) as unknown as ProcessingInformation;

/** The card processor's record of a transaction. */
export class ProcessorActivity extends Model {
  id: number | null = null;

  getProcessorTransactionInformation() {
    return readProcessingInformation(this.toJSON());
  }
}
