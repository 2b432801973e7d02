/*
 * Plays purchases on account through the order, invoicing and payment helpers, then moves the
 * resulting rows back in time. A profile is added for each entry of credit and linked to its
 * customers, who must already exist, as must the items they buy. The purchases of a customer run
 * in list order: one is sold and, where it has an invoiced value, invoiced before the next is
 * sold. The helpers run as of now, so the dates are put right only after them.
 */
import { addDays } from 'date-fns/addDays';
import { writeDay } from '@/foundation/format/readDate';
import { InvoiceType } from '@/models/documents/values';
import { invoiceCustomer } from '../../families/collections/uninvoiced';
import { payByHand } from '../../families/invoices/pay';
import { paymentsOfInvoice } from '../../families/invoices/settle';
import { recordPayment } from '../../families/orders/pay';
import { createOrder } from '../../families/orders/save';
import type { Tools } from '../../rest/call';
import { inNameOf } from '../../rest/inNameOf';
import { type OwnerPath, ownerFields, type Row } from '../../rest/records';
import type { Purchase, Shop } from '../Shop';
import { adder } from './adder';

/** So long after the invoice people transfer the money. */
const TRANSFER_DAYS = 10;

/** Who buys now and pays by invoice: what was invoiced and partly paid, what is late, and what is still open. */
export function createCredit(tools: Tools, owner: OwnerPath, { credit = [], currency }: Shop) {
  const { records } = tools;
  const { add, find } = adder(records, owner);
  const call = inNameOf(tools, owner);
  const daysAgo = (days: number) => addDays(new Date(), -days).toISOString();

  function sell({ id: requestCustomerId }: Row, creditProfileId: number, { ago, items }: Purchase) {
    const order = createOrder(call, {
      ...ownerFields(owner),
      ...{ behavior: 'sale', sourceEntity: 'cashier', orderStatus: 'completed', requestCustomerId },
      products: Object.entries(items).map(([name, quantity]) => ({ itemId: find('items', name).id, quantity })),
    });
    // One client-credit tender carries the whole total, so tender and reported amount agree.
    const { total: amount } = order;
    const tenders = [{ type: 'client-credit', amount, creditProfileId }];
    const report = { tenders, amount, tips: [], cashDiscount: false, billId: null };
    recordPayment(call, { order, owner, byStaff: true }, report);
    // The transactions and credit-sales rows are looked up by order id, so this has to come after
    // recordPayment; they then get the same moment as the order.
    const createdAt = daysAgo(ago);
    records.update(records.get('orders', order.id)!, { createdAt });
    for (const collection of ['transactions', 'credit-sales'])
      for (const row of records.list(collection, owner, { orderId: order.id })) records.update(row, { createdAt });
  }

  function invoice(customer: Row, days: number, { invoiced, paid }: Purchase) {
    // Only the customer is named here, not an order, so the timing matters: the next purchase must
    // not have been sold yet.
    const { id: invoiceId } = invoiceCustomer(call, customer, InvoiceType.BALANCE_RENEWAL);
    if (paid) {
      const tenders = [{ type: 'bank-transfer', amount: paid }];
      payByHand({ ...call, params: { invoiceId: String(invoiceId) }, body: { tenders } });
      // Invoiced 40 days ago means paid 30 days ago. With less than 10 the subtraction turns
      // negative and the payment would lie in the future. The date stands both on the payment row
      // and in its tenders, so both are rewritten.
      const createdAt = daysAgo(invoiced! - TRANSFER_DAYS);
      for (const row of paymentsOfInvoice(records, invoiceId))
        records.update(row, { createdAt, tenders: row.tenders.map((one: Row) => ({ ...one, createdAt })) });
    }
    // Comes after the payment, so that updatedAt ends at the issue date. Invoiced 40 days ago on
    // 30 days' terms is due 10 days ago; invoiced 10 days ago, it is due in 20.
    const issuedAt = daysAgo(invoiced!);
    const dueDate = writeDay(addDays(new Date(issuedAt), days));
    records.update(records.get('invoices', invoiceId)!, {
      createdAt: issuedAt,
      issuedAt,
      updatedAt: issuedAt,
      dueDate,
    });
  }

  for (const { name, limit, days, customers } of credit) {
    // Negating days makes daysAgo look ahead: terms of 30 days end 30 days from now.
    const periodEnd = daysAgo(-days);
    const terms = { name, currency, limitAmount: limit, invoiceDueDays: days, active: true, billingPeriod: 'monthly' };
    const profileId = add('credit-profiles', { ...terms, periodEnd, generateInvoicesOnDemand: true });
    for (const [fullName, purchases] of Object.entries(customers)) {
      const customer = records.update(find('customers', fullName, 'fullName'), { creditProfileId: profileId });
      for (const purchase of purchases) {
        sell(customer, profileId, purchase);
        // Compared with undefined because 0 is a valid value: invoiced today.
        if (purchase.invoiced !== undefined) invoice(customer, days, purchase);
      }
    }
  }
}
