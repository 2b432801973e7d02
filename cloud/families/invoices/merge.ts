/*
 * Joins open, unpaid invoices of one customer and currency into the one named in the request.
 * `candidatesFor` decides which may take part, both for the list that is offered and for the merge
 * itself, so an id is checked anew when it comes back. Lines and discounts are gathered and
 * totaled first; then the others are voided, and the one that stays is updated and settled.
 */
import { toAmount } from '@/models/amounts';
import { InvoiceStatus } from '@/models/documents/values';
import { shareOut } from '@/models/orders/shareOut';
import { Refusal } from '../../http';
import { type Call, ownRecord } from '../../rest/call';
import { noteInvoice } from '../../rest/feed';
import type { Row } from '../../rest/records';
import type { Answer } from '../../rest/who';
import { moveSales } from '../collections/credit';
import { totalDocument } from '../documents/totals';
import { endLinks } from '../orders/paymentLinks';
import { syncGoods } from './goods';
import { invoice, invoiceRow, isRegistered, isUnpaid, notEditable } from './invoice';
import { settleInvoice } from './settle';

/** Invoices that one customer has received and not yet begun to pay can become one. */
const candidatesFor = ({ records, owner }: Call, row: Row): Row[] =>
  isUnpaid(row)
    ? records
        .find('invoices', owner, {
          where: { requestCustomerId: row.requestCustomerId, invoiceStatus: InvoiceStatus.OPEN },
        })
        .filter(one => one.id !== row.id && one.currency === row.currency && isUnpaid(one) && !isRegistered(one))
    : [];

/** What was taken off the whole of one invoice must not come off the others. */
function discountsOnLines({ items, discounts }: Row): Row[] {
  return ((discounts ?? []) as Row[]).flatMap(discount => {
    if (discount.lineKey) return [discount];
    if (discount.details?.length)
      throw new Refusal(409, 'invoice/item_discount', 'An invoice with a discount on some items stays by itself');
    const values = shareOut(
      toAmount(discount.value),
      items.map(({ subtotal }: Row) => subtotal),
    );
    // Each share goes to the line at the same place in `items`, and the discount is tied to it by
    // `lineKey`, so it stays there among foreign lines.
    return items.map(({ lineKey }: Row, at: number) => ({ ...discount, general: false, lineKey, value: values[at] }));
  });
}

const found = (call: Call) => ownRecord(call, 'invoices', call.params.invoiceId);

export const mergeCandidates: Answer = call => ({
  invoices: candidatesFor(call, found(call)).map(invoiceRow(call)),
});

/** Takes the lines of the others over, with their discounts. Those are void from then on, and keep their numbers. */
export const mergeInvoices: Answer = call => {
  const { records, owner, body } = call;
  const row = found(call);
  // A draft gets past this, but has no candidates and is refused below.
  invoice.requireEditable(call, row);
  const candidates = candidatesFor(call, row);
  const others = ((body.invoiceIds ?? []) as number[]).map(id => candidates.find(one => one.id === id));
  // One id that is no candidate refuses the whole merge, as does an empty list or the invoice's
  // own id.
  if (!others.length || others.includes(undefined)) throw notEditable();
  const all = [row, ...(others as Row[])];
  // Ids restart across all lines: invoices with two and three lines give 1 to 5, the kept
  // invoice's first.
  const lines = all.flatMap(({ items }) => items).map((line, at) => ({ ...line, id: at + 1 }));
  // This may still refuse, so it runs before anything is written.
  const discounts = all.flatMap(discountsOnLines);
  const totals = totalDocument(records, owner, lines, discounts);
  for (const other of others as Row[]) {
    endLinks(records, other, 'canceled', 'invoiceId');
    syncGoods(records, records.update(other, { invoiceStatus: InvoiceStatus.VOID, mergedIntoId: row.id }));
    moveSales(records, other, row);
    noteInvoice(records, other.id);
  }
  // Booked after the others were voided and their goods put back, so that the same goods are not
  // off the stock twice.
  syncGoods(records, records.update(row, { ...totals, discounts }));
  return invoice.view(call)(settleInvoice(records, row.id));
};
