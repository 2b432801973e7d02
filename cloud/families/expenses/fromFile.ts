import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sanitizeTerm } from '@/foundation/format/names';
import { sumOf } from '@/models/amounts';
import { readSupplierBill, type SupplierBill } from '../../papers/supplierBill';
import type { SupplierLine } from '../../papers/supplierLines';
import type { Call } from '../../rest/call';
import type { Row } from '../../rest/records';
import type { Answer } from '../../rest/who';
import { insertDocument } from '../documents/document';
import { readLines } from '../documents/lines';
import { totalDocument } from '../documents/totals';
import { inStockUnit, isCounted, itemFinder, readCells } from '../inventory/fromFile';
import { toStockUnit, warehouseOf } from '../inventory/needs';
import { currencyOf } from '../orders/save';
import { expense } from './expense';

type Fields = Record<string, any>;

/** What is added up in another order ends a cent away now and then. */
const isSame = (one: number, other: number) => Math.abs(one - other) < 0.015;

/** By its tax number, else by its whole name. Two that fit are none. */
function supplierOf({ records, owner }: Call, { text }: SupplierBill): Row | null {
  const [words, digits] = [sanitizeTerm(text), text.replace(/[^\w\n]/g, '').toLowerCase()];
  const suppliers = records.list('suppliers', owner);
  const cleanId = ({ taxId }: Row) =>
    String(taxId ?? '')
      .replace(/\W/g, '')
      .toLowerCase();
  const byTaxId = suppliers.filter(one => cleanId(one).length > 5 && digits.includes(cleanId(one)));
  const byName = suppliers.filter(({ name }) => sanitizeTerm(name).length > 3 && words.includes(sanitizeTerm(name)));
  const found = byTaxId.length ? byTaxId : byName;
  return found.length === 1 ? found[0] : null;
}

/** The taxes of the whole bill, where its lines and its end agree on them. */
function taxesOf({ records, owner }: Call, { tax, total, lines }: SupplierBill) {
  const sum = sumOf(lines, costOf);
  if (!tax || !total || !(sum > 0)) return {};
  const taxIncluded = isSame(sum, total);
  if (!taxIncluded && !isSame(sum + tax, total)) return {};
  const rate = Number((tax / (total - tax)).toFixed(3));
  const known = records.list('taxes', owner).find(one => one.category !== 'fee' && isSame(one.rate * 100, rate * 100));
  const taxDetails = [{ id: known?.id ?? null, name: known?.name ?? '', rate: known?.rate ?? rate, fixed: 0 }];
  return { taxIncluded, taxDetails, taxRate: taxDetails[0].rate };
}

const costOf = ({ quantity, price, total }: SupplierLine) => total ?? round(quantity * (price ?? 0));

/** A line that costs something else on paper than it comes to keeps both, and screens mark it. */
function lineOf(call: Call, line: SupplierLine, found: readonly Row[], taxes: Fields): Fields {
  const { records, owner } = call;
  const [item] = found.length === 1 ? found : [];
  const { names, price, total } = line;
  const warehouseId = isCounted(item) ? warehouseOf(records, owner) : null;
  // Bills name what is weighed in kilograms; lines count pieces where the item has a size.
  const quantity = item ? round(inStockUnit(line, item) / toStockUnit(item, 1)) || line.quantity : line.quantity;
  const amount = price === null ? costOf(line) / quantity : (price * line.quantity) / quantity;
  return {
    ...{ title: item?.name ?? names[0] ?? line.codes[0] ?? '?', itemId: item?.id ?? null, type: 'product' },
    ...{ quantity, amount: Number(amount.toFixed(4)), writtenTotal: total },
    ...{ warehouseId, trackInventory: !!warehouseId, allowedStock: isCounted(item), addedToCatalog: !!item },
    ...taxes,
  };
}

/** Drafts an expense of what a supplier's bill says. Nothing counts before somebody has looked at it. */
export const draftFromFile: Answer = async call => {
  const { records, owner } = call;
  const business = records.get('businesses', Number(owner.split('/')[1]));
  const country = business?.businessDetail?.address?.country?.isoCode2;
  const bill = readSupplierBill(await readCells(call), country === 'us');
  const find = itemFinder(records, owner);
  return records.atomically(() => {
    const taxes = taxesOf(call, bill);
    const lines = bill.lines.map(line => lineOf(call, line, find(line), taxes));
    const { items, subtotal, tax, total } = totalDocument(records, owner, readLines(lines));
    const fields = {
      supplierId: supplierOf(call, bill)?.id ?? null,
      ...{ supplierBillNumber: bill.number, ncf: country === 'do' ? bill.ncf : null },
      ...{ invoiceDate: bill.date, dueDate: bill.dueDate, writtenTotal: bill.total },
      ...{ currency: currencyOf(records, owner), items, subtotal, tax, total },
    };
    return expense.view(call)(insertDocument(call, expense, fields, false));
  });
};
