import { addDays } from 'date-fns/addDays';
import { writeDay } from '@/foundation/format/readDate';
import { InvoiceStatus } from '@/models/documents/values';
import { type DocumentKind, insertDocument } from '../../families/documents/document';
import { readLines } from '../../families/documents/lines';
import { totalDocument } from '../../families/documents/totals';
import { invoice } from '../../families/invoices/invoice';
import { payByHand } from '../../families/invoices/pay';
import { paymentsOfInvoice } from '../../families/invoices/settle';
import { quotation } from '../../families/quotations/quotation';
import type { Tools } from '../../rest/call';
import { inNameOf } from '../../rest/inNameOf';
import type { OwnerPath } from '../../rest/records';
import type { Lines, Shop } from '../Shop';

const DAYS = 360;

/** What was billed in a year, in the order of its numbers. Customers pay when they usually do: some are late. */
export function createBilling(tools: Tools, owner: OwnerPath, shop: Shop) {
  if (!shop.billing) return;
  const call = inNameOf(tools, owner);
  const { records } = tools;
  const [tax] = records.list('taxes', owner).filter(one => one.default);
  const taxDetails = tax ? [{ id: tax.id, name: tax.name, rate: tax.rate, fixed: 0 }] : [];

  const write = (kind: DocumentKind, to: string, lines: Lines, ago: number, more: object) => {
    const [customer] = records.list('customers', owner, { fullName: to });
    const items = Object.entries(lines).map(([title, [quantity, amount]]) => ({ title, quantity, amount, taxDetails }));
    const totals = totalDocument(records, owner, readLines(items));
    const amounts = kind.amounts?.(totals) ?? {
      discount: 0,
      subtotal: totals.subtotal,
      tax: totals.tax,
      total: totals.total,
    };
    const fields = {
      requestCustomerId: customer.id,
      currency: shop.currency,
      items: totals.items,
      ...amounts,
      ...more,
    };
    const since = addDays(new Date(), -ago).toISOString();
    // Those of today are still being written.
    const row = insertDocument(call, kind, fields, ago > 0);
    return records.update(row, { createdAt: since, updatedAt: since, ...(ago > 0 && { issuedAt: since }) });
  };
  const dayAfter = (ago: number, days: number) => writeDay(addDays(new Date(), days - ago));

  const bills = shop.billing.invoices.flatMap((one, place) =>
    Array.from({ length: Math.floor(DAYS / one.every) }, (_, at) => ({ ...one, ago: place + at * one.every })),
  );
  for (const { to, lines, terms, pays, ago } of bills.sort((one, other) => other.ago - one.ago)) {
    const { id, total, invoiceStatus } = write(invoice, to, lines, ago, { dueDate: dayAfter(ago, terms) });
    if (invoiceStatus !== InvoiceStatus.OPEN || ago < pays) continue;
    const tenders = [{ type: 'bank-transfer', amount: total }];
    payByHand({ ...call, params: { invoiceId: String(id) }, body: { tenders } });
    const createdAt = addDays(new Date(), pays - ago).toISOString();
    for (const payment of paymentsOfInvoice(records, id))
      records.update(payment, {
        createdAt,
        tenders: tenders.map(one => ({ ...payment.tenders[0], ...one, createdAt })),
      });
  }
  for (const { to, lines, ago, valid } of shop.billing.quotations)
    write(quotation, to, lines, ago, { validUntil: dayAfter(ago, valid) });
}
