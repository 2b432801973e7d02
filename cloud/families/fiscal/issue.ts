/*
 * Gives an invoice or an order its Dominican tax receipt number and stores that number with the
 * customer who asked. Both entry points check that a receipt may be given, build a fiscal document
 * and pass it to one shared routine. That routine returns the number already there, takes one from
 * a range, or issues an electronic receipt. The order path also hands the updated order on for
 * assignment and registration.
 */
import { TaxReceiptType } from '@/models/fiscal/values';
import { Refusal } from '../../http';
import { type Call, ownRecord } from '../../rest/call';
import { noteOrder } from '../../rest/feed';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { openOrder } from '../orders/access';
import { assignWithOrder } from '../orders/assign';
import { isPurchase, servicesOf, transactionsOf } from '../orders/refresh';
import { certificateOf } from './certificate';
import { type FiscalDocument, notConnected, taxAccountOf } from './document';
import { creditWhole, ecfsOf, electronicTypeOf, issueEcf, standingIn } from './dominican';
import { documentOfInvoice, withoutKnown } from './ofInvoice';
import { documentOfOrder } from './ofOrder';
import { isElectronic, requireNumber, takeTaxNumber } from './ranges';
import { registerDocument } from './register';

/**
 * The number of the receipt that a customer wants of the Dominican office. Whoever asks again gets the one that there is.
 * A consumer's receipt is called off where somebody then wants one in her name.
 */
function issueTaxReceipt(records: Records, owner: OwnerPath, document: FiscalDocument, customer: Row): string {
  const account = taxAccountOf(records, owner);
  const certificate = certificateOf(records, owner);
  const wanted: TaxReceiptType = customer.taxReceiptType ?? TaxReceiptType.DO_02;
  // With an `ecf` certificate the wanted type is mapped to its electronic one; otherwise it stays
  // as the customer has it, `DO_02` if she has none.
  const type = certificate?.ecf ? electronicTypeOf(wanted) : wanted;
  const { taxReceipt, total, tax, issuedAt } = document;
  const standing = standingIn(ecfsOf(records, document));
  const isForConsumer = standing.some(one => one.encf === taxReceipt && one.type === TaxReceiptType.DO_32);
  // A number is replaced only if it belongs to a standing `DO_32` receipt and another type is
  // wanted. If `DO_32` is wanted again, the same number comes back. A number not among the
  // standing electronic receipts is kept whatever the type.
  if (taxReceipt && (!isForConsumer || type === TaxReceiptType.DO_32)) return taxReceipt;

  if (!isElectronic(type)) return requireNumber(takeTaxNumber(records, owner, type)).number;
  if (!account) throw notConnected();
  // Reached without a certificate only when the customer's own type is already electronic, since
  // nothing was mapped above.
  if (!certificate) throw new Refusal(409, 'tax_receipt/no_certificate', 'Upload the certificate that signs it first');
  const register = { records, owner, account };
  // All of this happens, or nothing: without a number for the credit note the old receipt stands.
  for (const old of standing) requireNumber(numberOf(creditWhole(register, document, old)));
  const dueDate = document.dueDate(register);
  const content = { type, customerId: customer.id, total, tax, issuedAt, dueDate, lines: document.lines() };
  return requireNumber(numberOf(issueEcf(register, document, content))).number;
}

/**
 * Null passes through, so that `requireNumber` is what deals with a receipt that was not issued.
 */
const numberOf = (receipt: Row | null) => receipt && { number: receipt.encf as string, expiredAt: null };

/** An invoice gets one as soon as its customer has it. */
export function issueForInvoice(call: Call): Row {
  const { records, owner, body, params } = call;
  const invoice = ownRecord(call, 'invoices', params.invoiceId);
  const news = withoutKnown(records, invoice);
  if (!news.items.length)
    throw new Refusal(409, 'tax_receipt/of_orders', 'The orders on this invoice have tax receipts of their own');
  const document = documentOfInvoice(news);
  // Checked before the customer is read and a number is taken, so a refused invoice uses none up.
  if (!document.isIssued) throw new Refusal(409, 'tax_receipt/not_issued', 'Issue the invoice first');
  const customer = ownRecord(call, 'customers', body.customerId);
  const taxReceiptSequence = issueTaxReceipt(records, owner, document, customer);
  return records.update(invoice, { taxReceiptSequence, requestCustomerId: customer.id });
}

/**
 * An order must be both completed and paid.
 */
export function issueForOrder(call: Call): Row {
  const { records, body, params } = call;
  const { order, owner } = openOrder(call, params.orderId);
  if (order.orderStatus !== 'completed' || order.paymentStatus !== 'completed')
    throw new Refusal(409, 'tax_receipt/unpaid', 'Only a paid order gets a tax receipt');
  // The customer is looked up under the owner that `openOrder` returned, not the one in the call.
  const customer = ownRecord({ ...call, owner }, 'customers', body.customerId);
  const transactions = transactionsOf(records, order.id);
  // Read once and used for two documents: the one that gets the number, and the one built from the
  // updated order for registration.
  const parts = { services: servicesOf(records, order.id), transactions, payments: transactions.filter(isPurchase) };
  const taxReceiptSequence = issueTaxReceipt(records, owner, documentOfOrder(order, parts), customer);
  // An unchanged number ends it here: nothing is noted, written or registered again, and
  // `requestCustomerId` stays as it was.
  if (taxReceiptSequence === order.taxReceiptSequence) return order;
  noteOrder(records, order.id);
  const issued = records.update(order, { taxReceiptSequence, requestCustomerId: customer.id });
  assignWithOrder(records, order, issued);
  // Some of it may have gone back before.
  registerDocument(records, owner, documentOfOrder(issued, parts));
  return issued;
}
