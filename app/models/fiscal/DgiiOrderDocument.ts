import { Model } from '../Model';

/** What the Dominican tax office holds about an electronic receipt. */
export class DgiiOrderDocument extends Model {
  /** The receipt's number. */
  encf: string | null = null;
  mode: string | null = null;
  status: string | null = null;
  error: string | null = null;
  trackId: string | null = null;
  securityCode: string | null = null;
  /** Where anybody can verify the receipt that prints it. */
  consultaUrl: string | null = null;
  dgiiEnv: string | null = null;
  createdAt: string | null = null;
  typeName: string | null = null;
  /** When it was signed. */
  fechaFirma: string | null = null;
  fechaVencimiento: string | null = null;
  /** The receipt that a credit or debit note changes. */
  ncfModificado: string | null = null;
  modificationName: string | null = null;
  /** The payment that a credit note gives back. */
  transactionId: number | null = null;
}

/** Of the documents about one receipt, the one to print. */
export const chooseDgiiDocument = (documents: readonly DgiiOrderDocument[]): DgiiOrderDocument | null =>
  documents.find(({ consultaUrl, securityCode }) => consultaUrl || securityCode) ?? documents[0] ?? null;
