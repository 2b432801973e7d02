/*
 * Prints an issued invoice as a PDF, either as the invoice or as a receipt. Both go through
 * `write`, which turns the stored row into the model for its amounts and passes them on to
 * `writePaper`; the type decides whether the paper asks for money or states what was paid. The
 * result is published under the invoice's number.
 */
import { invoice as invoiceTexts } from '@/foundation/texts/invoice';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { paper } from '@/foundation/texts/paper';
import { toAmount } from '@/models/amounts';
import { Invoice } from '@/models/documents/Invoice';
import { InvoiceStatus } from '@/models/documents/values';
import { Refusal } from '../../http';
import { type Call, ownRecord } from '../../rest/call';
import { inLanguageOf } from '../../rest/language';
import type { Row } from '../../rest/records';
import type { Answer } from '../../rest/who';
import { writePaper } from '../documents/paper';
import { markOfInvoice } from '../fiscal/onPdf';
import { publish } from '../reports/publish';

const texts = textsOf(invoiceTexts, orderRecords, paper);

/** A draft is nobody's invoice yet. */
function requireIssued({ invoiceStatus }: Row) {
  if (invoiceStatus === InvoiceStatus.DRAFT) throw new Refusal(409, 'invoice/draft', 'Issue the invoice first');
}

const write = (call: Call, row: Row, isReceipt: boolean) =>
  inLanguageOf(call, () => {
    const invoice = new Invoice().deserialize(row);
    const { dueDate, discount, requestCustomerId, returned } = invoice;
    const received = invoice.getReceivedAmount();
    const customer = call.records.getOwn(call.owner, 'customers', requestCustomerId);
    // With 40 received and 60 remaining, the invoice asks for 60, is payable and lists the 40 as
    // paid; the receipt shows just the 40. An invoice with nothing remaining reads like the
    // receipt, and amounts of zero are left out of the list.
    const isDue = !isReceipt && invoice.getRemainingAmount() > 0;
    return writePaper(call, invoice, customer, {
      title: texts.invoice_detail_title,
      until: [texts.invoice_due_date, dueDate],
      due: isDue ? [texts.paper_due, invoice.getRemainingAmount()] : [texts.paper_paid, received],
      discount,
      isPayable: isDue,
      issuedAt: invoice.issuedAt,
      settled: isDue
        ? ([
            [texts.paper_paid, received],
            [texts.order_total_returned, toAmount(returned)],
          ].filter(([, amount]) => Number(amount) > 0) as [string, number][])
        : [],
      fiscal: markOfInvoice(call, row),
    });
  });

/** What its customer gets; as a receipt it says what she has paid. */
export const invoicePaper =
  (type: 'invoice-invoice' | 'invoice-receipt'): Answer =>
  call => {
    const row = ownRecord(call, 'invoices', call.query.get('invoiceId'));
    // Refuses a draft before any paper is written or published.
    requireIssued(row);
    const content = write(call, row, type === 'invoice-receipt');
    // Without a sequence the id names the file.
    return publish(call, type, `${row.sequence ?? row.id}.pdf`, 'application/pdf', content);
  };
