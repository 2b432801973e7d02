/*
 * Makes up to 360 days of supplier bills at each supplier's own interval. All bills are first
 * gathered over all suppliers and sorted by age, then totalled, inserted, paid unless open, and
 * dated back. The payments stored here are what createFinances later books on its accounts, so
 * this has to run before it.
 */
import { addDays } from 'date-fns/addDays';
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { writeDay } from '@/foundation/format/readDate';
import { insertDocument } from '../../families/documents/document';
import { readLines } from '../../families/documents/lines';
import { totalDocument } from '../../families/documents/totals';
import { addPayment, expense } from '../../families/expenses/expense';
import type { Tools } from '../../rest/call';
import { inNameOf } from '../../rest/inNameOf';
import type { OwnerPath } from '../../rest/records';
import type { Purchases, Shop } from '../Shop';
import { adder } from './adder';

const DAYS = 360;

interface Bill {
  from: Purchases;
  supplierId: number;
  /** Days ago. */
  ago: number;
  /**
   * Set for the newest bills of a supplier, as they are counted backwards from today.
   */
  isOpen: boolean;
}

/** A year of bills, in the order in which they came, and all but the last ones paid. */
export function createExpenses(tools: Tools, owner: OwnerPath, shop: Shop) {
  const call = inNameOf(tools, owner);
  const { records } = tools;
  const { add } = adder(records, owner);
  const bills = (shop.suppliers ?? []).flatMap((from, place): Bill[] => {
    const { name, type = 'business', taxId = null, phone = null, email = null, every, open = 0 } = from;
    const supplierId = add('suppliers', { name, type, taxId, phone, email });
    // An interval of 30 gives 12 bills; one above 360 gives none. For the second supplier they are
    // 3, 33, 63 and so on days old, up to 333.
    const count = Math.floor(DAYS / every);
    // They come on different days, and the last ones not today.
    return Array.from({ length: count }, (_, at) => ({
      from,
      supplierId,
      ago: 2 + place + at * every,
      isOpen: at < open,
    }));
  });
  const isDominican = shop.country === 'do';
  // Elsewhere tax stays undefined and the lines carry no tax details.
  const [tax] = isDominican ? records.list('taxes', owner) : [];
  // Oldest first, so that at, and with it the bill numbers below, rises with the date.
  bills.sort((one, other) => other.ago - one.ago);
  for (const [at, { from, supplierId, ago, isOpen }] of bills.entries()) {
    // The sine keeps an amount within 20 percent of the usual one and gives the same result on
    // each run: 100 stays 100 at position 0 and becomes 113.14 at position 1.
    const day = addDays(new Date(), -ago);
    // Nobody buys the same twice, but for the rent.
    const amount = from.kind === 'rent' ? from.amount : round(from.amount * (1 + 0.2 * Math.sin(at * 7)));
    const taxDetails = tax ? [{ id: tax.id, name: tax.name, rate: tax.rate, fixed: 0 }] : [];
    const lines = readLines([{ title: from.what, quantity: 1, amount, type: 'product', taxDetails }]);
    const { items, subtotal, tax: taxes, total } = totalDocument(records, owner, lines);
    // At position 5 the supplier's bill number ends in 2015, and the ncf, where there is one, is
    // B0100004105.
    const fields = {
      ...{ supplierId, type: from.kind, currency: shop.currency, items, subtotal, tax: taxes, total },
      ...{ invoiceDate: writeDay(day), dueDate: writeDay(addDays(day, from.terms ?? 0)) },
      supplierBillNumber: `${from.name[0]}-${2000 + at * 3}`,
      ncf: isDominican && from.type !== 'person' ? `B01${String(4100 + at).padStart(8, '0')}` : null,
    };
    let row = insertDocument(call, expense, fields, true);
    // The whole total is paid on the day of the bill, whatever its terms.
    const payment = { amount: total, paymentType: from.paidBy ?? 'bank-transfer', paymentDate: writeDay(day) };
    if (!isOpen) row = addPayment(call, row, payment);
    const since = day.toISOString();
    // Dated last, so that what the insertion and the payment wrote as of now does not remain.
    records.update(row, { createdAt: since, issuedAt: since, updatedAt: since });
  }
}
