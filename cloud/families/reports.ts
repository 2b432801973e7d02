import { getOrderStatusAttributes, getOrderTypeAttributes } from '@/foundation/captions/orderAttributes';
import { getTransactionTypeAttributes } from '@/foundation/captions/paymentAttributes';
import { formatOrderDateWithHour, formatStandardDate } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orderRecords';
import { toAmount } from '@/models/amounts';
import { Order } from '@/models/orders/Order';
import { Transaction } from '@/models/payments/Transaction';
import { type PdfLine, writePdf } from '../pdf';
import { type Call, missing, recordOf } from '../rest/call';
import type { Family } from '../rest/family';
import type { Row } from '../rest/records';
import { shown } from '../rest/shown';
import { type Answer, byCustomerToo, byStaff } from '../rest/who';
import { findOrders } from './orderLists';
import { openOrder } from './orders/access';
import { links, orderView } from './orders/view';

const texts = textsOf(orderRecords);

/** Keeps a new document at an address that nobody can guess, for as long as it takes to open or send it. */
async function publish(
  { files, owner }: Call,
  type: string,
  name: string,
  mime: string,
  content: Buffer,
): Promise<Row> {
  const file = new File([new Uint8Array(content)], name, { type: mime });
  const { id, url, createdAt } = await files.keep(owner, file, 'brief');
  return { id, type, resourceUrl: url, createdAt };
}

// One order ------------------------------------------------------------------------------------------------------------

function readOrder(call: Call): Order {
  const { order, owner } = openOrder(call, call.query.get('orderId'));
  const read = new Order().deserialize(orderView(call.records, owner, order));
  if (!read.id) throw missing();
  return read;
}

function sellerLines({ business, user }: Order): PdfLine[] {
  const detail = business?.businessDetail ?? null;
  const lines = [detail?.address?.getSanitizedText(), detail?.phoneNumber?.getFullPhoneNumber(), detail?.taxId];
  return [
    { text: business?.name ?? user?.getDisplayName() ?? '', bold: true, size: 18 },
    ...lines.filter(Boolean).map(text => ({ text: text! })),
  ];
}

/** The receipt also says how it was paid. */
function describeOrder(order: Order, title: string, withPayments: boolean): PdfLine[] {
  const { currency, requestCustomer } = order;
  const totals = order.getTotalsForPrint();
  const payments = withPayments ? order.getPurchaseTransactions() : [];
  return [
    ...sellerLines(order),
    {},
    { text: `${title} ${formatOrderDisplayLabel(order)}`, bold: true, size: 14 },
    { text: formatOrderDateWithHour(order.createdAt) },
    ...(requestCustomer
      ? [{ text: [requestCustomer.getFullName(), requestCustomer.taxId].filter(Boolean).join(' · ') }]
      : []),
    {},
    ...order.getDetailsForPrint().flatMap(({ quantity, description, value, modifiers }) => [
      { text: `${quantity} × ${description}`, amount: value },
      ...modifiers.map(({ name, price, quantity: count }) => ({
        text: `      + ${name}`,
        amount: toAmount(price) ? formatAmount(currency, toAmount(price) * Number(count ?? 1)) : '',
      })),
    ]),
    {},
    { text: texts.word_subtotal, amount: totals.subtotal },
    ...(toAmount(order.discount) ? [{ text: texts.word_discount, amount: `-${totals.discount}` }] : []),
    ...order.getTaxDetailsForPrint().map(({ name, amount }) => ({ text: name, amount })),
    ...(totals.tip ? [{ text: texts.word_tip, amount: totals.tip }] : []),
    ...(totals.surcharge ? [{ text: texts.word_surcharge, amount: totals.surcharge }] : []),
    { text: texts.word_total, amount: totals.total, bold: true, size: 12 },
    {},
    ...payments.flatMap(payment =>
      payment.getTendersAttributes().map(({ text }, at) => ({
        text: `${text}, ${formatOrderDateWithHour(payment.createdAt)}`,
        amount: formatAmount(currency, payment.tenders[at].amount),
      })),
    ),
  ];
}

const orderDocument =
  (type: string, withPayments: boolean): Answer =>
  call => {
    const order = readOrder(call);
    const title = withPayments ? texts.order_receipt : texts.order_invoice;
    const content = writePdf(describeOrder(order, title, withPayments));
    return publish(call, type, `${type}-${order.id}.pdf`, 'application/pdf', content);
  };

/** Of one payment, or of what was later done with it. */
const paymentReceipt: Answer = call => {
  const { records } = call;
  const row = recordOf(call, 'transactions', call.query.get('transactionId'));
  const order = row.orderId ? records.get('orders', row.orderId) : null;
  const owner = records.ownerOf(row.id)!;
  const sale = new Order().deserialize(order ? orderView(records, owner, order) : {});
  const payment = new Transaction().deserialize(row);
  const { currency, type, tips, amount, createdAt } = payment;
  const content = writePdf([
    ...sellerLines(sale),
    {},
    { text: `${getTransactionTypeAttributes(type).text} #${payment.id}`, bold: true, size: 14 },
    { text: formatOrderDateWithHour(createdAt) },
    ...(order ? [{ text: `${texts.word_order} ${formatOrderDisplayLabel(sale)}` }] : []),
    {},
    ...payment
      .getTendersAttributes()
      .map(({ text }, at) => ({ text, amount: formatAmount(currency, payment.tenders[at].amount) })),
    ...(toAmount(tips) ? [{ text: texts.word_tip, amount: formatAmount(currency, tips) }] : []),
    { text: texts.word_total, amount: formatAmount(currency, amount), bold: true, size: 12 },
  ]);
  return publish(call, 'transaction-receipt', `transaction-receipt-${row.id}.pdf`, 'application/pdf', content);
};

// Many orders ----------------------------------------------------------------------------------------------------------

const cell = (value: unknown) => {
  const text = String(value ?? '');
  // A spreadsheet would run what begins like a formula.
  const safe = /^[=+\-@\t\r]/.test(text) && Number.isNaN(Number(text)) ? `'${text}` : text;
  return /[",\n]/.test(safe) ? `"${safe.replaceAll('"', '""')}"` : safe;
};

const MOST = 1000;

/** What the table says of an order, and no more: a year of them is read at once. */
const namesOnly = ({ records }: Call) => {
  const link = links(records);
  return ({ products, priced, relatedDiscounts, ...order }: Row): Row => ({
    ...order,
    requestUser: link('users', order.requestUserId),
    requestCustomer: link('customers', order.requestCustomerId, records.ownerOf(order.id)!),
  });
};

/** A table for spreadsheets: an order in each line. */
const orderTable: Answer = call => {
  const found: Row[] = [];
  for (let from = 0; ; from += MOST) {
    call.query.set('from', String(from));
    call.query.set('limit', String(MOST));
    const page = findOrders(call, {}, { compose: namesOnly });
    found.push(...page);
    if (page.length < MOST) break;
  }
  const orders = found.map(row => new Order().deserialize(row));
  const head = [
    texts.word_order,
    texts.word_date,
    texts.word_customer,
    texts.order_type,
    texts.order_search_status,
    texts.word_total,
    texts.order_total_paid,
  ];
  const lines = orders.map(order => [
    formatOrderDisplayLabel(order),
    formatStandardDate(order.createdAt),
    order.getCustomerName(),
    getOrderTypeAttributes(order.type).text,
    getOrderStatusAttributes(order.orderStatus).text,
    toAmount(order.total).toFixed(2),
    toAmount(order.paid).toFixed(2),
  ]);
  const text = [head, ...lines].map(line => line.map(cell).join(',')).join('\r\n');
  return publish(call, 'orders', 'orders.csv', 'text/csv', Buffer.from(`\ufeff${text}\r\n`));
};

const documentFields = shown('id type resourceUrl createdAt');

/** Documents that are made when somebody asks for them. */
export const reports: Family = {
  rules: {
    'POST REPORT_ORDER_BUSINESS_INVOICE_RETRIEVE': byCustomerToo(documentFields, orderDocument('order-invoice', false)),
    'POST REPORT_ORDER_BUSINESS_RECEIPT_RETRIEVE': byCustomerToo(documentFields, orderDocument('order-receipt', true)),
    'POST REPORT_BUSINESS_TRANSACTION_RECEIPT_RETRIEVE': byStaff(paymentReceipt),
    'POST REPORT_ORDER_BUSINESS_LIST_RETRIEVE': byStaff(orderTable),
    'POST REPORT_ORDER_BUSINESS_ADVANCED_RETRIEVE': byStaff(orderTable),
  },
};
