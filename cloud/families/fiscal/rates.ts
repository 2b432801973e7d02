import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { addUp, sumOf, toAmount } from '@/models/amounts';
import { shareOut } from '@/models/orders/shareOut';
import type { Records, Row } from '../../rest/records';
import { servicesOf } from '../orders/refresh';
import { documentOfInvoice } from './ofInvoice';
import { documentOfOrder } from './ofOrder';

/** Of an order, those goods that went back; all of it if money alone did. */
function soldOf(records: Records, { orderId, transactionId }: Row): { order: Row; services: Row[] } {
  const order = records.get('orders', orderId)!;
  const services = servicesOf(records, orderId);
  const refundId = transactionId && records.get('transactions', transactionId)?.orderRefundId;
  const refund = refundId ? records.get('order-refunds', refundId) : null;
  if (!refund) return { order, services };
  const products = (refund.products as Row[]).flatMap(({ orderProductId, quantity }) => {
    const line = (order.products as Row[]).find(({ id }) => id === orderProductId);
    const part = line ? toAmount(quantity) / toAmount(line.quantity) : 0;
    return line ? { ...line, total: line.total * part, tax: line.tax * part, tip: toAmount(line.tip) * part } : [];
  });
  const isBack = ({ id }: Row) => refund.serviceItems.some((one: Row) => one.serviceItemId === id);
  return {
    order: { ...order, products },
    services: services.map(service => ({ ...service, serviceItems: service.serviceItems.filter(isBack) })),
  };
}

function linesOf(records: Records, record: Row) {
  if (record.invoiceId) {
    const invoice = records.get('invoices', record.invoiceId)!;
    return { lines: documentOfInvoice(invoice).lines(), taxes: invoice.items.flatMap((item: Row) => item.taxDetails) };
  }
  const { order, services } = soldOf(records, record);
  const lines = documentOfOrder(order, { services, transactions: [], payments: [] }).lines();
  if (sumOf(lines, ({ amount }) => amount)) return { lines, taxes: order.taxDetails };
  // Once a ticket is called off, its goods may go to another one: its number stays in the book.
  const whole = { amount: record.total - record.tax, tax: record.tax };
  return { lines: [whole], taxes: records.list('taxes', records.ownerOf(order.id)) };
}

/** What a link says of its money, by the rates of its goods. */
export function byRate(records: Records, record: Row) {
  const { lines: all, taxes } = linesOf(records, record);
  // What a member had for nothing is no sale at a rate of its own.
  const lines = all.filter(({ amount, tax }) => amount || tax);
  const rates: number[] = (taxes ?? []).map(({ rate }: Row) => toAmount(rate));
  /** Lines are rounded to the cent, so that theirs is only nearly one of the rates. */
  const rateOf = ({ amount, tax }: (typeof lines)[number]) => {
    const near = amount ? tax / amount : 0;
    if (!near || !rates.length) return near;
    return rates.reduce((best, one) => (Math.abs(one - near) < Math.abs(best - near) ? one : best));
  };
  const parts = addUp(
    lines.map(line => ({ rate: rateOf(line), netAmount: line.amount, taxAmount: line.tax })),
    ({ rate }) => rate,
  );
  const nets = parts.map(({ netAmount }) => netAmount);
  const net = shareOut(round(record.total - record.tax), nets);
  const tax = shareOut(
    record.tax,
    parts.map(({ taxAmount }) => taxAmount),
  );
  return parts.map(({ rate }, at) => ({ rate, net: net[at], tax: tax[at] }));
}
