import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { roundToTwoDecimals } from '@/foundation/format/money';
import { toAmount } from '../amounts';
import { Customer } from '../customers/Customer';
import type { Json } from '../Model';
import { Transaction } from '../payments/Transaction';
import { Discount } from '../prices/Discount';
import { DocumentLine, PayableDocument } from './BusinessDocument';
import type { InvoicePaymentStatus, InvoiceStatus, InvoiceType } from './values';

/** What has come in for an invoice, in money: goods that came back bring none. */
export const receivedFor = ({ paid, returned, overpaid }: Json) =>
  roundToTwoDecimals(toAmount(paid) - toAmount(returned) + toAmount(overpaid));

/** What a customer owes, and what they have paid of it. */
export class Invoice extends PayableDocument<InvoiceItem> {
  static override dates = ['createdAt', 'updatedAt', 'issuedAt'];
  static override nested = {
    requestCustomer: () => Customer,
    items: () => InvoiceItem,
    discounts: () => Discount,
    transactions: () => Transaction,
  };
  /** The last part of its public link; without one it cannot be shared. */
  reference: string | null = null;
  /** When its customer got it; drafts lie around for a while. */
  issuedAt: Date | null = null; // assumed
  type: InvoiceType | null = null;
  invoiceStatus: InvoiceStatus | null = null;
  paymentStatus: InvoicePaymentStatus | null = null;
  requestCustomerId: number | null = null;
  requestCustomer: Customer | null = null;
  creditProfileId: number | null = null;
  /** Of the whole invoice and of its lines. */
  discounts: Discount[] | null = null;
  discount: number | null = null;
  /** Of what is paid: goods that came back since, for which no money is due. */
  returned: number | null = null; // assumed
  /** What its customer has to get back, as for goods that she had paid for already. */
  overpaid: number | null = null; // assumed
  /** The server keeps files with it. */
  attachments: boolean | null = null; // assumed
  transactions: Transaction[] | null = null;
  /** Of the Dominican tax receipt. */
  taxReceiptSequence: string | null = null;
  ecfTrackId: string | null = null;
  /** The Spanish tax agency knows of it. */
  verifactuRecordId: number | null = null;

  /** Of the payments that still count. */
  getTenders() {
    const payments = (this.transactions ?? []).filter(transaction => transaction.isPurchase());
    return payments.flatMap(transaction => transaction.tenders);
  }

  getReceivedAmount() {
    return receivedFor(this);
  }

  sentTaxReceiptNumber() {
    return this.taxReceiptSequence?.trim() || null;
  }

  generateQuickLookLink() {
    return `${DeveloperConstants.TANDREL_SHOP}/invoices/quicklook/${encodeURIComponent(this.reference ?? '')}`; // assumed
  }

  getSerialized() {
    return new InvoiceSerialized(JSON.stringify(this));
  }
}

/** An invoice as text, under a name of its own. */
export class InvoiceSerialized {
  constructor(readonly serialized: string) {}

  deserialize() {
    return new Invoice().deserialize(JSON.parse(this.serialized));
  }
}

export class InvoiceItem extends DocumentLine {
  static override dates = ['createdAt', 'updatedAt'];
  invoiceId: number | null = null;
  /** The order that the line bills, with its number. */
  orderId: number | null = null;
  orderSequence: string | null = null;
  createdAt: Date | null = null;
  updatedAt: Date | null = null;
}
