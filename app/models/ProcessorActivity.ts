import { Model } from './Model';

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

/** The card processor's record of a transaction. */
export class ProcessorActivity extends Model {
  id: number | null = null;
}
