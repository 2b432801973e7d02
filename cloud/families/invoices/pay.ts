import { randomUUID } from 'node:crypto';
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { isDue, sumOf, toAmount } from '@/models/amounts';
import { InvoiceStatus } from '@/models/documents/values';
import { earnedIn } from '@/models/payments/earned';
import { Refusal } from '../../http';
import { type Call, ownRecord } from '../../rest/call';
import type { Row } from '../../rest/records';
import type { Answer } from '../../rest/who';
import { soldBefore } from '../collections/credit';
import { readCharge } from '../orders/charge';
import { countPayment, findReported, insertPayment, type PaymentReport, receiverOf } from '../orders/pay';
import { isPurchase } from '../orders/refresh';
import { readTender } from '../payments';
import { cardOf } from '../savedCards/cards';
import { chargeCard } from '../savedCards/charge';
import { invoice } from './invoice';
import { tellOfOverpaid } from './notices';
import { paymentsOfInvoice, paysOf, settleInvoice } from './settle';

type Report = Omit<PaymentReport, 'billId' | 'cashDiscount'>;

const refuse = (reason: string, message: string) => new Refusal(409, `invoice/${reason}`, message);

/**
 * What a payment brings of a part of its invoice, such as the tax. Each takes what is left of it up to there, so that
 * together they have all of it. What went back comes again with a later one.
 */
function shareIn(payment: Row, earlier: Row[], row: Row, field: 'tax' | 'repaidCredit', whole: number): number {
  const paid = sumOf([...earlier, payment].filter(isPurchase), paysOf);
  const part = row.total > 0 ? Math.min(1, paid / row.total) : 0;
  return Math.max(0, round(round(whole * part) - earnedIn(earlier, one => one[field])));
}

function requirePayable(row: Row, amount: number) {
  if (row.invoiceStatus !== InvoiceStatus.OPEN) throw refuse('not_payable', 'Nothing is owed on this invoice');
  if (!(amount > 0) || isDue(amount - (row.total - row.paid)))
    throw new Refusal(409, 'payment/amount_exceeds_due', 'That is not what is due');
}

/** Writes down money that was received for an invoice. A card that was charged is on record whatever is due. */
function receive(call: Call, row: Row, report: Report): Row {
  const { records, owner } = call;
  const tips = report.tips.map(({ userId, amount }) => ({
    userId: receiverOf(records, owner, userId, row.createdAt),
    amount,
  }));
  const goods = report.amount - (report.surcharge ?? 0) - sumOf(tips, tip => tip.amount);
  if (!report.isTaken) requirePayable(row, goods);
  const earlier = paymentsOfInvoice(records, row.id);
  const payment = insertPayment(call, owner, { ...report, cashDiscount: false }, tips, {
    orderId: null,
    invoiceId: row.id,
    customerId: row.requestCustomerId,
    revenueCenterId: row.revenueCenterId ?? null,
    currency: row.currency,
  });
  const repaidCredit = shareIn(payment, earlier, row, 'repaidCredit', soldBefore(records, row.id));
  const tax = shareIn(payment, earlier, row, 'tax', row.tax);
  countPayment(records, repaidCredit ? records.update(payment, { repaidCredit }) : payment, tax);
  const settled = settleInvoice(records, row.id);
  if (toAmount(settled.overpaid) > toAmount(row.overpaid)) tellOfOverpaid(records, settled, 'notice_invoice_late_text');
  return settled;
}

/** Pays all that is left, by a card that is charged only now. */
export function payRestOfInvoice(call: Call, row: Row, take: (amount: number) => Omit<Report, 'tips'>) {
  const due = round(row.total - row.paid);
  requirePayable(row, due);
  receive(call, row, { ...take(due), tips: [] });
}

const receiving =
  (read: (call: Call) => Omit<Report, 'tips'>): Answer =>
  call => {
    const row = ownRecord(call, 'invoices', call.params.invoiceId);
    const report = read(call);
    const known = findReported(call, report.onceKey);
    if (known && known.invoiceId !== row.id) throw refuse('charge_of_other', 'This charge has paid something else');
    const tips = ((call.body.tips ?? []) as Report['tips']).filter(({ amount }) => toAmount(amount) > 0);
    return invoice.view(call)(known ? row : receive(call, row, { ...report, tips }));
  };

/** What people hand over or transfer. The change has been taken off already. */
export const payByHand = receiving(({ records, owner, body }) => {
  const tenders = ((body.tenders ?? []) as Row[]).map(tender => readTender(records, owner, tender));
  return { tenders, amount: sumOf(tenders, tender => tender.amount) };
});

export const payByCard = receiving(call => readCharge(call, call.owner, call.query.get('terminalId'), call.body));

/** Charges a card that the shop keeps for the customer: what is left of the invoice, unless less is asked for. */
export const payOnline = receiving(call => {
  const { records, owner, body, exchange, params } = call;
  const row = ownRecord(call, 'invoices', params.invoiceId);
  const card = cardOf(records, owner, row.requestCustomerId, body.paymentMethodId);
  const key = `invoice ${row.id} ${exchange.headers['x-tandrel-idempotency-key'] ?? randomUUID()}`;
  const amount = toAmount(body.amount);
  requirePayable(row, amount);
  return chargeCard(call, owner, card, { key, amount, currency: row.currency });
});
