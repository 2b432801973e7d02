import { getInvoiceStatusAttributes } from '@/foundation/captions/documentAttributes';
import { todayInShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { invoice as invoiceTexts } from '@/foundation/texts/invoice';
import { textsOf } from '@/foundation/texts/Localization';
import { toAmount } from '@/models/amounts';
import type { Invoice } from '@/models/documents/Invoice';
import { InvoicePaymentStatus, InvoiceStatus } from '@/models/documents/values';

const texts = textsOf(invoiceTexts);

// What can be done with an invoice, as the cloud holds it too.

const isDraft = ({ invoiceStatus }: Invoice) => invoiceStatus === InvoiceStatus.DRAFT;
const isOpen = ({ invoiceStatus }: Invoice) => invoiceStatus === InvoiceStatus.OPEN;
const isUntouched = (invoice: Invoice) =>
  !(invoice.getReceivedAmount() > 0) && !invoice.sentTaxReceiptNumber() && !invoice.verifactuRecordId;

export const canSubmit = isDraft;
export const canEdit = (invoice: Invoice) => isDraft(invoice) || (isOpen(invoice) && isUntouched(invoice));
export const canMerge = (invoice: Invoice) => isOpen(invoice) && isUntouched(invoice);
export const canCancel = (invoice: Invoice) => {
  const isGone = invoice.invoiceStatus === InvoiceStatus.PAID && toAmount(invoice.returned) > 0;
  return (isDraft(invoice) || isOpen(invoice) || isGone) && !(invoice.getReceivedAmount() > 0);
};
export const canPay = (invoice: Invoice) => isOpen(invoice) && invoice.getRemainingAmount() > 0;

export const isOverdue = (invoice: Invoice) => canPay(invoice) && !!invoice.dueDate && invoice.dueDate < todayInShop();

/** Where it stands: its state, and what of it is paid while that is not all. */
export function statesOf(invoice: Invoice, colors: Palette) {
  const states = [getInvoiceStatusAttributes(invoice.invoiceStatus)];
  const isPartly = canPay(invoice) && invoice.paymentStatus === InvoicePaymentStatus.PARTIAL;
  return [
    ...states,
    ...(isPartly ? [{ text: texts.invoice_payment_partial, color: colors.amber }] : []),
    ...(isOverdue(invoice) ? [{ text: texts.invoice_overdue, color: colors.destructive }] : []),
  ];
}

/** As people call it: by its number, a draft by the one that it has here. */
export const numberOf = ({ sequence, id }: Pick<Invoice, 'sequence' | 'id'>) => sequence ?? `#${id}`;
