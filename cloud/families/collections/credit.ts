import { addDays } from 'date-fns/addDays';
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { writeDay } from '@/foundation/format/readDate';
import { sumOf, toAmount } from '@/models/amounts';
import { InvoiceStatus } from '@/models/documents/values';
import { Refusal } from '../../http';
import { clockOf } from '../../rest/clocks';
import type { OwnerPath, Records, Row } from '../../rest/records';
import type { Resource } from '../../rest/resources';
import { refundableOf } from '../orders/owedRefunds';

type Fields = Record<string, any>;

const SALES = 'credit-sales';

/**
 * What customers have bought on credit, a record for each payment that was made so. It follows from the payment, and says
 * on which invoice it stands.
 */
export const creditSales: Resource = {
  model: {
    transactionId: 'number',
    orderId: 'number',
    customerId: 'number',
    invoiceId: 'number',
    currency: 'text',
    // Less what was given back.
    amount: 'number',
    // What its invoice asks for it.
    billed: 'number',
    // It stands on no invoice.
    isOpen: 'switch',
    createdAt: 'date',
  },
  list: 'creditSales',
  unnamed: true,
  readOnly: true,
  secret: true,
  links: ['transactionId', 'orderId', 'invoiceId', 'customerId', 'isOpen'],
};

/** What was paid on credit, and under which terms. */
export const creditIn = ({ tenders }: Row): Fields | undefined =>
  (tenders as Fields[]).find(({ type }) => type === 'client-credit');
export const isCreditSale = ({ type, orderId, ...payment }: Row) =>
  !!orderId && ['sale', 'authorization'].includes(type) && !!creditIn(payment as Row);

/** Where no terms say more. */
const DUE_DAYS = 30;

/** Until when somebody with these terms pays for what she is billed today, or was on another day. */
export function dueDay(
  { records, owner }: { records: Records; owner: OwnerPath },
  creditProfileId: unknown,
  billedAt?: string,
) {
  const terms = records.getOwn(owner, 'credit-profiles', creditProfileId);
  return writeDay(addDays(clockOf(records, owner).shown(billedAt), terms?.invoiceDueDays ?? DUE_DAYS));
}

/** Brings what is owed for an order in line with its payments; `counting` are those that still pay for something. */
export function syncCreditSales(records: Records, owner: OwnerPath, payments: Row[], counting: Row[]) {
  for (const payment of payments.filter(isCreditSale)) {
    const { id: transactionId, orderId, customerId, currency, createdAt } = payment;
    const isCounted = counting.some(({ id }) => id === transactionId);
    const amount = isCounted ? refundableOf(payment) : 0;
    const [known] = records.list(SALES, owner, { transactionId });
    const isOpen = amount > 0 && !known?.invoiceId;
    // Guests who ask for one bill bring along what they have paid.
    if (known) records.update(known, { orderId, amount, isOpen });
    else
      records.insert(SALES, owner, {
        ...{ transactionId, orderId, customerId, currency, createdAt, amount, isOpen },
        ...{ invoiceId: null, billed: 0 },
      });
  }
}

// On invoices ----------------------------------------------------------------------------------------------------------

const salesOn = (records: Records, invoiceId: number) => records.list(SALES, null, { invoiceId });

/** The invoices on which something stands that was bought with this order. */
export const invoicesOfOrder = (records: Records, orderId: number): number[] => [
  ...new Set(records.list(SALES, null, { orderId }).flatMap(({ invoiceId }) => (invoiceId ? [invoiceId] : []))),
];

/**
 * Puts the orders of an invoice on it, and sets those free that stand there no longer: all of them, once it is called off.
 * Nothing is billed twice.
 */
export function billSales(records: Records, invoice: Row): Row {
  const { id: invoiceId, invoiceStatus, items, requestCustomerId } = invoice;
  const isLive = [InvoiceStatus.OPEN, InvoiceStatus.PAID].includes(invoiceStatus);
  const wanted = new Set<number>(isLive ? (items as Fields[]).flatMap(({ orderId }) => orderId ?? []) : []);
  const before = salesOn(records, invoiceId);
  for (const sale of before)
    if (!wanted.has(sale.orderId)) records.update(sale, { invoiceId: null, billed: 0, isOpen: sale.amount > 0 });
  for (const orderId of wanted) {
    // What was bought with it since then comes on the next one.
    if (before.some(sale => sale.orderId === orderId)) continue;
    const sales = records.list(SALES, null, { orderId });
    const open = sales.filter(({ isOpen }) => isOpen);
    if (sales.length && !open.length) throw new Refusal(409, 'invoice/order_billed', 'This order was invoiced already');
    // Two who share an order each owe their own part of it.
    const hers = open.filter(({ customerId }) => customerId === requestCustomerId);
    for (const sale of hers.length ? hers : open)
      records.update(sale, { invoiceId, billed: sale.amount, isOpen: false });
  }
  return invoice;
}

/** The invoice that takes over the lines of another one takes its orders over, too. */
export function moveSales(records: Records, from: Row, to: Row) {
  for (const sale of salesOn(records, from.id)) records.update(sale, { invoiceId: to.id });
}

/** How much of an invoice was a sale long before: on the day on which it was bought on credit. */
export const soldBefore = (records: Records, invoiceId: number) =>
  sumOf(salesOn(records, invoiceId), ({ billed }) => billed);

/** What was given back of that since it stands on the invoice; nobody has to pay it any more. */
export const returnedSince = (records: Records, invoiceId: number) =>
  sumOf(salesOn(records, invoiceId), ({ billed, amount }) => billed - amount);

/** The orders on an invoice that tax offices know as sales of their own. */
export const ordersOn = (records: Records, invoiceId: number) =>
  new Set(salesOn(records, invoiceId).map(({ orderId }) => orderId as number));

/** What an invoice asks for an order that was paid with nothing else. */
export function billedWhole(records: Records, invoiceId: number, orderId: number, payments: readonly Row[]) {
  const sales = records.list(SALES, null, { orderId, invoiceId });
  const isWhole = payments.every(({ id }) => sales.some(({ transactionId }) => transactionId === id));
  return isWhole ? sumOf(sales, ({ billed }) => billed) : 0;
}

// Of customers ---------------------------------------------------------------------------------------------------------

/** What stands on no invoice yet, the first first: of one customer, or of all. */
export const openSales = (records: Records, owner: OwnerPath, customerId?: number) =>
  records.list(SALES, owner, customerId ? { customerId, isOpen: 1 } : { isOpen: 1 });

/** What a customer owes on invoices, and besides. */
export function debtsOf(records: Records, owner: OwnerPath, customerId: number) {
  const invoices = records.find('invoices', owner, {
    where: { requestCustomerId: customerId, invoiceStatus: InvoiceStatus.OPEN },
  });
  return {
    uninvoiced: sumOf(openSales(records, owner, customerId), ({ amount }) => amount),
    unpaid: sumOf(invoices, ({ total, paid }) => total - toAmount(paid)),
  };
}

/** All that a customer owes: whatever she pays of it, she can buy for again. */
export function owedBy(records: Records, owner: OwnerPath, customerId: number): number {
  const { uninvoiced, unpaid } = debtsOf(records, owner, customerId);
  return round(uninvoiced + unpaid);
}
