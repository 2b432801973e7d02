import { toAmount } from '@/models/amounts';
import { InvoiceStatus } from '@/models/documents/values';
import { InventoryType } from '@/models/inventory/Inventory';
import type { Records, Row } from '../../rest/records';
import { book, rebook, unbook } from '../inventory/book';
import { needsOfLine, takeFrom, warehouseOf } from '../inventory/needs';

const { OPEN, PAID } = InvoiceStatus;

/**
 * Brings the stock in line with an invoice: its goods are gone once it is issued, and back when it is called off. What stands
 * on it of an order has left with that.
 */
export function syncGoods(records: Records, invoice: Row): Row {
  const owner = records.ownerOf(invoice.id)!;
  const warehouseId = warehouseOf(records, owner);
  if (warehouseId === null) return invoice;
  const [known] = records.list('inventories', owner, { invoiceId: invoice.id });
  const sold = [OPEN, PAID].includes(invoice.invoiceStatus) ? (invoice.items as Row[]) : [];
  const lines = sold
    .filter(({ itemId, orderId }) => itemId && !orderId)
    .flatMap(line => needsOfLine(records, owner, line, toAmount(line.quantity ?? 1)))
    .flatMap(need => takeFrom(records, owner, warehouseId, need, { sourceItemId: need.itemId }));
  const about = { type: InventoryType.SALE, invoiceId: invoice.id, reference: invoice.sequence };
  if (known && lines.length) rebook(records, owner, known, about, lines);
  else if (known) unbook(records, owner, known);
  else if (lines.length) book(records, owner, about, lines);
  return invoice;
}
