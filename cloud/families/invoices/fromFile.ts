import { isSameAmount } from '@/models/amounts';
import type { SupplierBill } from '../../papers/supplierBill';
import type { SupplierLine } from '../../papers/supplierLines';
import type { Call } from '../../rest/call';
import type { Row } from '../../rest/records';
import type { Answer } from '../../rest/who';
import { insertDocument } from '../documents/document';
import { costOf, readPaper, taxesOf } from '../documents/fromPaper';
import { readLines } from '../documents/lines';
import { totalDocument } from '../documents/totals';
import { currencyOf } from '../orders/save';
import { invoice } from './invoice';

/** Whoever is named on it, by tax number or by her whole name on a line of its own. Two that fit are none. */
function customerOf({ records, owner }: Call, { text }: SupplierBill): Row | null {
  const lines = text.split('\n').map(line => line.trim());
  const words = [...new Set(text.split(/[\s:]+/))];
  const named = (field: string, values: string[]) => {
    const found = records.find('customers', owner, { where: { [field]: values }, limit: 2 });
    return found.length === 1 ? found[0] : null;
  };
  return named('taxId', words) ?? named('fullName', lines);
}

/** Where price and quantity come to something else than the paper says, its sum holds. */
function lineOf(line: SupplierLine) {
  const { names, codes, quantity, price } = line;
  const cost = costOf(line);
  const amount = price !== null && isSameAmount(price * quantity, cost) ? price : Number((cost / quantity).toFixed(4));
  return { title: names[0] ?? codes[0] ?? '?', quantity, amount };
}

/** Drafts an invoice of what was written on paper, as at a customer's. Somebody looks at it before it is issued. */
export const draftFromFile: Answer = async call => {
  const { records, owner } = call;
  const { bill } = await readPaper(call);
  return records.atomically(() => {
    const taxes = taxesOf(call, bill);
    const lines = readLines(bill.lines.map(line => ({ ...lineOf(line), ...taxes(line) })));
    const fields = {
      requestCustomerId: customerOf(call, bill)?.id ?? null,
      ...{ currency: currencyOf(records, owner), dueDate: bill.dueDate, discounts: [] },
      ...totalDocument(records, owner, lines),
    };
    return invoice.view(call)(insertDocument(call, invoice, fields, false));
  });
};
