/*
 * Turns a supplier's bill into a draft expense. The paper is read first; then, in one atomic step,
 * its lines are matched to items and priced, compared with goods that arrivedAhead finds in the
 * stock already, totalled and inserted with the supplier, if one is recognised. The order matters:
 * arrivedAhead needs the matched item ids, and its answer decides which lines still track
 * inventory before the totals are made.
 */
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sanitizeTerm } from '@/foundation/format/names';
import { expense as expenseTexts } from '@/foundation/texts/expense';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { isCounted } from '@/models/catalog/Item';
import { ExpenseType } from '@/models/documents/values';
import type { SupplierBill } from '../../papers/supplierBill';
import type { SupplierLine } from '../../papers/supplierLines';
import type { Call } from '../../rest/call';
import { inLanguageOf } from '../../rest/language';
import type { Row } from '../../rest/records';
import type { Answer } from '../../rest/who';
import { insertDocument } from '../documents/document';
import { costOf, readPaper, taxesOf } from '../documents/fromPaper';
import { readLines } from '../documents/lines';
import { totalDocument } from '../documents/totals';
import { cleanTaxId, sellerOf } from '../fiscal/document';
import { inStockUnit, itemFinder } from '../inventory/fromFile';
import { toStockUnit, warehouseOf } from '../inventory/needs';
import { currencyOf } from '../orders/save';
import { arrivedAhead } from './arrived';
import { expense } from './expense';

const texts = textsOf(expenseTexts);

type Fields = Record<string, any>;

/** By its tax number, else by its whole name. Two that fit are none. */
function supplierOf({ records, owner }: Call, { text }: SupplierBill): Row | null {
  // Tax numbers are printed with dots, dashes or spaces, so "1-01-23456" becomes "10123456" before
  // comparing. Line breaks stay, so that the end of one line and the start of the next do not form
  // a number together.
  const [words, digits] = [sanitizeTerm(text), text.replace(/[^\w\n]/g, '').toLowerCase()];
  const suppliers = records.list('suppliers', owner);
  const cleanId = ({ taxId }: Row) =>
    String(taxId ?? '')
      .replace(/\W/g, '')
      .toLowerCase();
  // The minimum length also keeps out suppliers without a tax number: an empty string is included
  // in every text.
  const byTaxId = suppliers.filter(one => cleanId(one).length > 5 && digits.includes(cleanId(one)));
  const byName = suppliers.filter(({ name }) => sanitizeTerm(name).length > 3 && words.includes(sanitizeTerm(name)));
  // Names decide only when no tax number fits. Two suppliers with a fitting number give null, even
  // if just one name fits.
  const found = byTaxId.length ? byTaxId : byName;
  return found.length === 1 ? found[0] : null;
}

/** A new supplier, as the paper names her. The shop's own number stands there, too. */
function newSupplierOf({ records, owner }: Call, { supplier: name, taxIds }: SupplierBill) {
  const own = sellerOf(records, owner);
  return {
    name: sanitizeTerm(name ?? '') === sanitizeTerm(own.name ?? '') ? null : name,
    taxId: taxIds.find(taxId => cleanTaxId(taxId) !== own.taxId) ?? null,
  };
}

/** A line that costs something else on paper than it comes to keeps both, and screens mark it. */
function lineOf(call: Call, line: SupplierLine, found: readonly Row[], more: Fields): Fields {
  const { records, owner } = call;
  const [item] = found.length === 1 ? found : [];
  const { names, price, total } = line;
  const warehouseId = isCounted(item) ? warehouseOf(records, owner) : null;
  // Bills name what is weighed in kilograms; lines count pieces where the item has a size.
  const quantity = item ? round(inStockUnit(line, item) / toStockUnit(item, 1)) || line.quantity : line.quantity;
  // The price is spread over the converted quantity so that the line's cost stays the same: 10 at
  // 3 each, kept as 20 pieces, gives 30 / 20 = 1.5 per piece.
  const amount = price === null ? costOf(line) / quantity : (price * line.quantity) / quantity;
  return {
    ...{ title: item?.name ?? names[0] ?? line.codes[0] ?? '?', itemId: item?.id ?? null, type: 'product' },
    ...{ quantity, amount: Number(amount.toFixed(4)), writtenTotal: total === null ? null : costOf(line) },
    ...{ warehouseId, trackInventory: !!warehouseId, allowedStock: isCounted(item), addedToCatalog: !!item },
    ...more,
  };
}

/** Drafts an expense of what a supplier's bill says. Nothing counts before somebody has looked at it. */
export const draftFromFile: Answer = async call => {
  const { records, owner } = call;
  const { country, bill } = await readPaper(call);
  const find = itemFinder(records, owner);
  // Nothing is awaited in here, so no other request in this process can change the stock between
  // the comparison and the insert.
  return records.atomically(() => {
    const taxes = taxesOf(call, bill);
    const read = bill.lines.map(line => lineOf(call, line, find(line), taxes(line)));
    const arrived = arrivedAhead(
      call,
      read.map(({ itemId }) => itemId),
    );
    const hasCome = ({ itemId }: Fields) => arrived.some(one => one.itemId === itemId);
    // The flag matters later as well: arrivedAhead subtracts untracked lines of expenses that are
    // not canceled, so the next bill does not claim the same delivery.
    const lines = read.map(line => (hasCome(line) ? { ...line, trackInventory: false } : line));
    const reference = [...new Set(arrived.flatMap(({ references }) => references))].join(', ');
    const { items, subtotal, tax, total } = totalDocument(records, owner, readLines(lines));
    const isForSale = items.some(({ itemId }: Fields) => itemId);
    const supplierId = supplierOf(call, bill)?.id ?? null;
    // Without a known supplier the draft keeps what the paper says of her, but follow in
    // expense.ts refuses to issue it until supplierId is set.
    const fields = {
      ...(isForSale && { type: ExpenseType.COST_OF_SALES }),
      ...(reference && { notes: inLanguageOf(call, () => fillText(texts.expense_noted, { reference })) }),
      ...{ supplierId, writtenSupplier: supplierId ? null : newSupplierOf(call, bill) },
      ...{ supplierBillNumber: bill.number, ncf: country === 'do' ? bill.ncf : null },
      ...{ invoiceDate: bill.date, dueDate: bill.dueDate, writtenTotal: bill.total },
      ...{ currency: currencyOf(records, owner), items, subtotal, tax, total },
    };
    return expense.view(call)(insertDocument(call, expense, fields, false));
  });
};
