import { Model } from '../Model';

/** What the receipt of an order is to the Spanish tax office, as far as the customer has to have it in her hands. */
export class OwnInvoice extends Model {
  invoiceNumber: string | null = null; // assumed
  /** `F2` is a simplified invoice, which names no buyer. */
  invoiceType: string | null = null; // assumed
  /** Where anybody can verify it. */
  qrUrl: string | null = null; // assumed
  /** Who sells, as the office knows her. */
  taxId: string | null = null; // assumed
  legalName: string | null = null; // assumed
}
