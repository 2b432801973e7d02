/*
 * Makes PDFs of single orders and payments and tables of many orders, publishes them and answers
 * with what publish gives back. For a PDF, the order or payment is read into its model first;
 * small functions then turn it into lines, and writePdf lays them out inside onPaperOf. Times are
 * shown on the clock of whoever owns the record. On a receipt, amounts take their sign from
 * directionOf, so a refund of 1 is printed as -$1.00, while payments that were undone or void are
 * left out. The rules at the end tie these answers to their routes.
 */
import { getTransactionTypeAttributes } from '@/foundation/captions/paymentAttributes';
import { formatOrderDateWithHour } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { toAmount } from '@/models/amounts';
import { Order } from '@/models/orders/Order';
import { directionOf } from '@/models/payments/earned';
import { Transaction, TransactionType } from '@/models/payments/Transaction';
import { Address } from '@/models/places/Address';
import { type PdfLine, writePdf } from '../pdf';
import { type Call, missing, recordOf } from '../rest/call';
import { clockOf } from '../rest/clocks';
import type { Family } from '../rest/family';
import { onPaperOf } from '../rest/language';
import { shown } from '../rest/shown';
import { type Answer, byCustomerToo, byStaff } from '../rest/who';
import { addressOfCustomer } from './documents/paper';
import { registeredAs } from './fiscal/document';
import { dominicanLines, spanishLines } from './fiscal/onPdf';
import { openOrder } from './orders/access';
import { orderView } from './orders/view';
import { tableOfOrders } from './reports/orderTable';
import { periodReportRules } from './reports/periodReports';
import { publish, publishTable } from './reports/publish';

const texts = textsOf(orderRecords);

// One order ------------------------------------------------------------------------------------------------------------

function readOrder(call: Call): Order {
  // The order id comes from the query, and openOrder looks it up for this call before anything is
  // read from it.
  const { order, owner } = openOrder(call, call.query.get('orderId'));
  const read = new Order().deserialize(orderView(call.records, owner, order));
  if (!read.id) throw missing();
  return read;
}

/** When it was, on the clocks of the shop. */
const writeMoment = ({ records }: Call, id: number, moment: Date | null) =>
  formatOrderDateWithHour(moment && clockOf(records, records.ownerOf(id)!).shown(moment));

function sellerLines({ records }: Call, { business, user }: Order): PdfLine[] {
  const { address, phoneNumber, taxId } = business?.businessDetail ?? {};
  // Without a business there is nothing to look up, and the lines fall back on the seller's own
  // name.
  const registered = business?.id ? registeredAs(records, `businesses/${business.id}`) : {};
  const name = business?.name ?? user?.getDisplayName() ?? '';
  // A part that is missing is dropped below and leaves no blank line. The legal name appears just
  // when it differs from the name in the heading, and a registered tax number goes before the one
  // in the business details.
  const lines = [
    registered.legalName !== name && registered.legalName,
    address?.getSanitizedText(),
    phoneNumber?.getFullPhoneNumber(),
    registered.taxId ?? taxId,
  ];
  return [{ text: name, bold: true, size: 18 }, ...lines.flatMap(text => (text ? [{ text }] : []))];
}

/** What was paid, and what went back; of a payment that was void in the end, nothing is left to say. */
const describePayments = (call: Call, { currency, transactions }: Order): PdfLine[] =>
  (transactions ?? [])
    .filter(payment => directionOf(payment) && !payment.isUndone() && payment.type !== TransactionType.VOID)
    .flatMap(payment =>
      payment.getTendersAttributes().map(({ text }, at) => ({
        text: [
          payment.isMoneyBack() && getTransactionTypeAttributes(payment.type).text,
          text,
          writeMoment(call, payment.id!, payment.createdAt),
        ]
          .filter(Boolean)
          .join(', '),
        amount: formatAmount(currency, directionOf(payment) * toAmount(payment.tenders[at].amount)),
      })),
    );

/** An invoice with her tax number also needs her address. */
function buyerLines({ records }: Call, { id, requestCustomer: buyer }: Order): PdfLine[] {
  if (!buyer) return [];
  const taxId = buyer.taxId?.trim();
  // The address is fetched for a buyer with a tax number; a number made of spaces counts as none.
  const address = taxId && buyer.id ? addressOfCustomer(records, records.ownerOf(id!)!, buyer.id) : null;
  return [
    { text: [buyer.getFullName(), taxId].filter(Boolean).join(' · ') },
    ...(address ? [{ text: new Address().deserialize(address).getSanitizedText() }] : []),
  ];
}

/** The receipt also says how it was paid. */
function describeOrder(call: Call, order: Order, title: string, withPayments: boolean): PdfLine[] {
  const { currency } = order;
  // These are texts ready for print, while order.discount is the bare amount. That is why the
  // discount line is decided by the amount and shows the text with a minus put before it.
  const totals = order.getTotalsForPrint();
  // The order of these entries is the order on the page. A modifier at 0.50 taken twice shows
  // 1.00, one without a count is taken once, and a free one shows no amount. Lines for discount,
  // tip and surcharge appear when there is something to show; subtotal and total stand in any
  // case.
  return [
    ...sellerLines(call, order),
    {},
    { text: `${title} ${formatOrderDisplayLabel(order)}`, bold: true, size: 14 },
    { text: writeMoment(call, order.id!, order.createdAt) },
    ...buyerLines(call, order),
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
    ...(withPayments ? describePayments(call, order) : []),
  ];
}

/**
 * Builds the answer for an invoice or a receipt. The type becomes both the kind of the published
 * document and the start of its file name, as in order-receipt-12.pdf; withPayments chooses the
 * title and adds the payments.
 */
const orderDocument =
  (type: string, withPayments: boolean): Answer =>
  call => {
    const order = readOrder(call);
    const content = onPaperOf(call, () => {
      // Read before the title is chosen: if these lines exist, a document without payments is
      // headed as an order and not as a second invoice. A receipt keeps its title either way.
      const registered = spanishLines(call, order.id!);
      // It has the number of its invoice already.
      const invoice = registered.length ? texts.word_order : texts.order_invoice;
      return writePdf([
        ...registered,
        ...describeOrder(call, order, withPayments ? texts.order_receipt : invoice, withPayments),
        {},
        ...dominicanLines(call, order.id!, order.sentTaxReceiptNumber()),
      ]);
    });
    return publish(call, type, `${type}-${order.id}.pdf`, 'application/pdf', content);
  };

/** Of one payment, or of what was later done with it. */
const paymentReceipt: Answer = call => {
  const { records } = call;
  const row = recordOf(call, 'transactions', call.query.get('transactionId'));
  // A payment may have no order. An empty Order then stands in, so that sellerLines still works,
  // and the line naming the order is left out.
  const order = row.orderId ? records.get('orders', row.orderId) : null;
  // The owner is found from the payment itself, which also works when there is no order.
  const owner = records.ownerOf(row.id)!;
  const sale = new Order().deserialize(order ? orderView(records, owner, order) : {});
  const payment = new Transaction().deserialize(row);
  const { currency, type, tips, amount, createdAt } = payment;
  // A function and not a list, so that its texts are read inside onPaperOf. Tender captions and
  // amounts are paired by position, so getTendersAttributes has to keep the order and length of
  // payment.tenders. Amounts stand here as stored, without the sign that describePayments puts on
  // them.
  const describe = (): PdfLine[] => [
    ...sellerLines(call, sale),
    {},
    { text: `${getTransactionTypeAttributes(type).text} #${payment.id}`, bold: true, size: 14 },
    { text: writeMoment(call, row.id, createdAt) },
    ...(order ? [{ text: `${texts.word_order} ${formatOrderDisplayLabel(sale)}` }] : []),
    {},
    ...payment
      .getTendersAttributes()
      .map(({ text }, at) => ({ text, amount: formatAmount(currency, payment.tenders[at].amount) })),
    ...(toAmount(tips) ? [{ text: texts.word_tip, amount: formatAmount(currency, tips) }] : []),
    { text: texts.word_total, amount: formatAmount(currency, amount), bold: true, size: 12 },
  ];
  const content = onPaperOf(call, () => writePdf(describe()));
  return publish(call, 'transaction-receipt', `transaction-receipt-${row.id}.pdf`, 'application/pdf', content);
};

// Many orders ----------------------------------------------------------------------------------------------------------

const orderTable: Answer = async call => {
  // These two ends are passed on to publishTable; tableOfOrders takes its own choices from the
  // call. An end that was not given becomes undefined instead of null.
  const [from, to] = ['startCreatedAt', 'endCreatedAt'].map(end => call.query.get(end) ?? undefined);
  return publishTable(call, 'orders', await tableOfOrders(call), { from, to });
};

/**
 * Goes with the two documents of an order, which customers can ask for too; payment receipts and
 * tables are for staff and do without it.
 */
const documentFields = shown('id type resourceUrl createdAt');

/** Documents that are made when somebody asks for them. */
export const reports: Family = {
  rules: {
    ...periodReportRules,
    'POST REPORT_ORDER_BUSINESS_INVOICE_RETRIEVE': byCustomerToo(documentFields, orderDocument('order-invoice', false)),
    'POST REPORT_ORDER_BUSINESS_RECEIPT_RETRIEVE': byCustomerToo(documentFields, orderDocument('order-receipt', true)),
    'POST REPORT_BUSINESS_TRANSACTION_RECEIPT_RETRIEVE': byStaff(paymentReceipt),
    'POST REPORT_ORDER_BUSINESS_LIST_RETRIEVE': byStaff(orderTable),
    'POST REPORT_ORDER_BUSINESS_ADVANCED_RETRIEVE': byStaff(orderTable),
  },
};
