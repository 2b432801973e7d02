/*
 * Shows what a customer has bought on credit without an invoice, and turns it into one. Both paths
 * start from openSales and group its rows by order, so the list and the invoice show the same
 * amount for each order as long as nothing is sold or invoiced in between. invoiceCustomer does
 * the issuing for the end of a billing period as well as for a request; the two differ in the
 * invoice type they pass.
 */
import { formatDateYear } from '@/foundation/format/dates';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import { textsOf } from '@/foundation/texts/Localization';
import { sumOf } from '@/models/amounts';
import { InvoiceType } from '@/models/documents/values';
import { Refusal } from '../../http';
import { type Call, ownRecord } from '../../rest/call';
import { type Clock, clockOf } from '../../rest/clocks';
import { groupBy } from '../../rest/groupBy';
import { inLanguageOf } from '../../rest/language';
import type { Records, Row } from '../../rest/records';
import type { Answer } from '../../rest/who';
import { insertDocument } from '../documents/document';
import { totalDocument } from '../documents/totals';
import { invoice } from '../invoices/invoice';
import { seenPlates, wantedLines } from '../orders/lines';
import { orderComposer } from '../orders/view';
import { dueDay, openSales } from './credit';

const texts = textsOf();

const amountOf = (sales: readonly Row[]) => sumOf(sales, ({ amount }) => amount);

/** What a customer has bought on credit and finds on no invoice yet, with what each order leaves to pay. */
export const uninvoicedOrders: Answer = call => {
  // The customer is looked up before any sale is read, and the sales are then asked for by the id
  // of the record found, not by the raw query value.
  const { records, owner, query } = call;
  const customer = ownRecord(call, 'customers', query.get('customerId'));
  const sales = openSales(records, owner, customer.id);
  const view = orderComposer(records, owner);
  return {
    customer,
    orders: [...groupBy(sales, ({ orderId }) => orderId)].map(([id, ofOrder]) => ({
      ...view(records.get('orders', id)!),
      onCredit: amountOf(ofOrder),
    })),
    amount: amountOf(sales),
  };
};

/** When it was, for which car, and what: whoever pays for ten cars checks each wash. */
function describeOrder(records: Records, clock: Clock, order: Row) {
  const services = records.list('services', null, { orderId: order.id });
  // A line with nothing left yields 0, which filter(Boolean) drops below together with empty
  // texts. Two left of Wash read "2 × Wash".
  const bought = wantedLines(records, order, services).map(({ line, left }) => left && `${left} × ${line.name}`);
  return [formatDateYear(clock.shown(order.createdAt)), ...seenPlates(order), ...bought].filter(Boolean).join(' · ');
}

/** One line for each order, as the customer knows it. */
function linesOf({ records, owner }: Call, sales: Row[]) {
  const clock = clockOf(records, owner);
  // An order may have several sales: 20 and 15 of the same order become one line with quantity 1
  // and amount 35. Line ids count from 1 within the invoice.
  return [...groupBy(sales, ({ orderId }) => orderId)].map(([orderId, ofOrder], at) => {
    const order = records.get('orders', orderId)!;
    return {
      id: at + 1,
      lineKey: `order ${orderId}`,
      orderId,
      orderSequence: order.sequence ?? null,
      title: `${texts.word_order} ${formatOrderDisplayLabel(order)}`,
      description: describeOrder(records, clock, order),
      quantity: 1,
      amount: amountOf(ofOrder),
    };
  });
}

/** Issues one invoice for all that a customer has open. Whoever comes second finds nothing left. */
export function invoiceCustomer(call: Call, customer: Row, type: InvoiceType): Row {
  const { records, owner } = call;
  // The sales are read afresh here instead of being handed in, so the invoice covers what is open
  // at this moment. Without any, the refusal comes before anything is written.
  const sales = openSales(records, owner, customer.id);
  if (!sales.length) throw new Refusal(409, 'invoice/nothing_open', 'All orders of this customer are invoiced');
  const lines = inLanguageOf(call, () => linesOf(call, sales));
  // The totals are spread last, so whatever totalDocument returns wins over a field of the same
  // name above.
  const fields = {
    type,
    requestCustomerId: customer.id,
    currency: sales[0].currency,
    dueDate: dueDay(call, customer.creditProfileId),
    discounts: [],
    updatedAt: new Date().toISOString(),
    ...totalDocument(records, owner, lines),
  };
  return insertDocument(call, invoice, fields, true);
}

export const invoiceNow: Answer = call =>
  invoice.view(call)(invoiceCustomer(call, ownRecord(call, 'customers', call.body.customerId), InvoiceType.ON_DEMAND));
