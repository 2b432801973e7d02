import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf, toAmount } from '@/models/amounts';
import { ExpensePaymentStatus, ExpensePaymentType, ExpenseType } from '@/models/documents/values';
import { shareOut } from '@/models/orders/shareOut';
import { TransactionTenderType } from '@/models/payments/TransactionTender';
import { Refusal } from '../../http';
import type { Call } from '../../rest/call';
import type { Period } from '../../rest/KeptDays';
import type { Row } from '../../rest/records';
import { buyerOf, cleanTaxId, type FiscalDocument, sellerOf } from '../fiscal/document';
import { ECF } from '../fiscal/dominican';
import { documentOfInvoice, withoutKnown } from '../fiscal/ofInvoice';
import { documentOfOrder } from '../fiscal/ofOrder';
import { inSantoDomingo, isOnPaper } from '../fiscal/ranges';
import { paymentsOfInvoice } from '../invoices/settle';
import { isPurchase, transactionsOf } from '../orders/refresh';

// What the Dominican tax office wants to read of a month: texts with a bill, a sale or a lost number in each line.

type Field = string | number | null | undefined;

/** `YYYYMMDD`, as it was in Santo Domingo. A day without a time is that day. */
const dayOf = (moment: unknown) => {
  const text = String(moment ?? '');
  return (text.length > 10 ? inSantoDomingo(new Date(text)) : text).slice(0, 10).replaceAll('-', '');
};
const money = (amount: unknown) => (toAmount(amount) ? toAmount(amount).toFixed(2) : '');
const due = (amount: unknown) => toAmount(amount).toFixed(2);

/** A company has an RNC of nine digits, a person a cédula of eleven; foreigners come with another paper. */
const kindOfId = (taxId: string | null) => taxId && (taxId.length === 9 ? 1 : taxId.length === 11 ? 2 : 3);

const NOON_MS = 12 * 60 * 60 * 1000;

/** The month in which the chosen days begin: the office takes no other. */
function monthOf({ from }: Period): Period & { month: string } {
  // Days begin at midnight where they were chosen, perhaps on a journey: by noon it is the same day in Santo Domingo.
  const [year, month] = inSantoDomingo(new Date(Date.parse(from) + NOON_MS))
    .split('-')
    .map(Number);
  const start = (at: number) => new Date(Date.UTC(year, at, 1, 4));
  return {
    from: start(month - 1).toISOString(),
    to: new Date(+start(month) - 1).toISOString(),
    month: `${year}${String(month).padStart(2, '0')}`,
  };
}

// 606: what was bought ------------------------------------------------------------------------------------------------

const { RENT, UTILITIES, PAYROLL, SUPPLIES, REPAIRS, MARKETING, FEES, FIXED_ASSETS, FINANCIAL } = ExpenseType;
const { EXTRAORDINARY, COST_OF_SALES, ASSET_ACQUISITIONS, INSURANCE } = ExpenseType;

/** Where the office puts each kind; what it has no name for are other deductions. */
const EXPENSES: Record<string, string> = {
  [PAYROLL]: '01',
  [UTILITIES]: '02',
  [SUPPLIES]: '02',
  [REPAIRS]: '02',
  [FEES]: '02',
  [RENT]: '03',
  [FIXED_ASSETS]: '04',
  [MARKETING]: '05',
  [FINANCIAL]: '07',
  [EXTRAORDINARY]: '08',
  [COST_OF_SALES]: '09',
  [ASSET_ACQUISITIONS]: '10',
  [INSURANCE]: '11',
};
const OTHER_EXPENSES = '06';
const GOODS = [SUPPLIES, COST_OF_SALES, FIXED_ASSETS, ASSET_ACQUISITIONS] as string[];

const PAID_BY: Record<string, string> = {
  [ExpensePaymentType.CASH]: '01',
  [ExpensePaymentType.BANK_TRANSFER]: '02',
  [ExpensePaymentType.CARD]: '03',
};
const ON_CREDIT = '04';
const MIXED = '07';

function purchaseLine({ records }: Call, expense: Row): Field[] {
  const { type, ncf, invoiceDate, createdAt, transactions, supplierId } = expense;
  const { subtotal, discount, tax, legalTipAmount, paymentStatus } = expense;
  const supplier = supplierId ? records.get('suppliers', supplierId) : null;
  const taxId = cleanTaxId(supplier?.taxId);
  const amount = round(toAmount(subtotal) - toAmount(discount));
  const isGoods = GOODS.includes(type);
  const payments: Row[] = transactions ?? [];
  const ways = new Set(payments.map(({ paymentType }) => PAID_BY[paymentType] ?? PAID_BY[ExpensePaymentType.CASH]));
  if (paymentStatus !== ExpensePaymentStatus.COMPLETED || !ways.size) ways.add(ON_CREDIT);
  const paidAt = payments.at(-1)?.paymentDate ?? payments.at(-1)?.createdAt;
  return [
    ...[taxId, kindOfId(taxId), EXPENSES[type] ?? OTHER_EXPENSES, ncf, ''],
    ...[dayOf(invoiceDate ?? createdAt), paidAt ? dayOf(paidAt) : ''],
    ...[isGoods ? '' : due(amount), isGoods ? due(amount) : '', due(amount), due(tax)],
    // Withheld, proportional and carried to the cost: nothing here knows of them, so all of the tax is deducted.
    ...['', '', '', money(tax), '', '', '', '', '', '', money(legalTipAmount)],
    ways.size > 1 ? MIXED : [...ways][0],
  ];
}

function purchases(call: Call, { from, to }: Period): Field[][] {
  const [first, last] = [from, to].map(dayOf);
  return call.records
    .list('expenses', call.owner)
    .filter(({ ncf, expenseStatus }) => ncf && !['draft', 'canceled'].includes(expenseStatus))
    .filter(({ invoiceDate, createdAt }) => {
      const day = dayOf(invoiceDate ?? createdAt);
      return day >= first && day <= last;
    })
    .map(expense => purchaseLine(call, expense));
}

// 607: what was sold --------------------------------------------------------------------------------------------------

const { CASH, BANK_TRANSFER, PRESENT, ONLINE, GIFT_CARD, LOYALTY, CLIENT_CREDIT } = TransactionTenderType;

/** In the order of the columns: cash, transfer, card, credit, vouchers, barter, other. */
const COLUMNS: string[][] = [[CASH], [BANK_TRANSFER], [PRESENT, ONLINE], [CLIENT_CREDIT], [GIFT_CARD, LOYALTY], []];

/** The total of a receipt in the ways in which it was paid; what nobody has paid yet was given on credit. */
function splitByTender(total: number, payments: readonly Row[]): string[] {
  const tenders: { type: string; amount: number }[] = payments.flatMap(payment => payment.tenders);
  const owed = Math.max(0, round(total - sumOf(tenders, one => one.amount)));
  const given = [...tenders, { type: CLIENT_CREDIT, amount: owed }];
  const place = (type: string) => (COLUMNS.findIndex(types => types.includes(type)) + 7) % 7;
  const sums = Array.from({ length: 7 }, (_, at) =>
    sumOf(
      given.filter(({ type }) => place(type) === at),
      one => one.amount,
    ),
  );
  return shareOut(total, sums).map(money);
}

interface Sale {
  taxId: string | null;
  ncf: string;
  changed?: string | null;
  day: string;
  total: number;
  tax: number;
  payments: readonly Row[];
}

const saleLine = ({ taxId, ncf, changed, day, total, tax, payments }: Sale): Field[] => [
  ...[taxId, kindOfId(taxId), ncf, changed, '01', day, ''],
  ...[due(total - tax), due(tax), '', '', '', '', '', '', ''],
  ...splitByTender(total, payments),
];

interface OrderOnPaper {
  order: Row;
  paidAt: string;
  /** With what was given back later: that stays sold, with a credit note. None once the whole sale came to nothing. */
  payments: Row[];
}

/**
 * Orders get their number on paper once all is paid, and count on that day: some were booked long before. A busy month is
 * read day by day, so that no till waits.
 */
async function ordersOnPaper({ records, owner }: Call, period: Period): Promise<OrderOnPaper[]> {
  const days = await records.eachDay('transactions', [owner], null, period, (_, createdAt) => {
    const moved = records.fieldsOf('transactions', owner, ['orderId'], { where: { createdAt } }).flat();
    return [...new Set(moved)].flatMap(id => {
      const order = id ? records.get('orders', id) : null;
      if (!order || !isOnPaper(order.taxReceiptSequence)) return [];
      const transactions = transactionsOf(records, id);
      const paidAt = transactions
        .filter(({ originalTransactionId }) => !originalTransactionId)
        .map(one => one.createdAt as string)
        .sort()
        .at(-1);
      if (!paidAt || paidAt < createdAt.from || paidAt > createdAt.to) return [];
      return { order, paidAt, payments: transactions.filter(isPurchase) };
    });
  });
  return days.flat();
}

const YEAR_MS = 366 * 24 * 60 * 60 * 1000;

/** Invoices with a number on paper count on the day on which they were issued; some lay about as a draft before. */
async function invoicesOnPaper({ records, owner }: Call, { from, to }: Period): Promise<FiscalDocument[]> {
  const written = { from: new Date(Date.parse(from) - YEAR_MS).toISOString(), to };
  const days = await records.eachDay('invoices', [owner], null, written, (_, createdAt) =>
    records.find('invoices', owner, { where: { createdAt } }).filter(one => isOnPaper(one.taxReceiptSequence)),
  );
  return days
    .flat()
    .map(invoice => documentOfInvoice(withoutKnown(records, invoice)))
    .filter(({ issuedAt }) => issuedAt >= from && issuedAt <= to);
}

/** Whoever pays an invoice later than on its day has bought on credit. */
const paidAtOnce = ({ records }: Call, invoiceId: number, day: string) =>
  paymentsOfInvoice(records, invoiceId).filter(one => isPurchase(one) && dayOf(one.createdAt) === day);

async function sales(call: Call, period: Period): Promise<Field[][]> {
  const { records, owner } = call;
  const plain = (day: string) => day.split('-').reverse().join('');
  const paymentsOf = ({ orderId, transactionId, invoiceId, day }: Row) => {
    if (invoiceId) return paidAtOnce(call, invoiceId, plain(day));
    return transactionsOf(records, orderId).filter(one => (transactionId ? one.id === transactionId : isPurchase(one)));
  };
  // What a till sold without a network on the last evening got its number in the next month.
  const [, year, month] = /^(\d{4})(\d\d)/.exec(dayOf(period.from))!;
  const days = Array.from({ length: 31 }, (_, at) => `${String(at + 1).padStart(2, '0')}-${month}-${year}`);
  const registered = records
    .find(ECF, owner, { where: { createdAt: { from: period.from }, day: days }, order: 'createdAt' })
    .map(row =>
      saleLine({
        ...{ taxId: row.buyer?.taxId ?? null, ncf: row.encf, changed: row.ncfModificado },
        ...{ day: plain(row.day), total: row.total, tax: row.tax, payments: paymentsOf(row) },
      }),
    );
  const onPaper = (await ordersOnPaper(call, period))
    .filter(({ payments }) => payments.length)
    .map(({ order, paidAt, payments }) => {
      // What went back since has credit notes.
      const { total, tax } = documentOfOrder(order, { services: [], transactions: [], payments });
      return saleLine({
        taxId: (order.receiptFor ?? buyerOf(records, order.requestCustomerId))?.taxId ?? null,
        ...{ ncf: order.taxReceiptSequence, day: dayOf(paidAt), total, tax, payments },
      });
    });
  const invoiced = (await invoicesOnPaper(call, period))
    .filter(({ isCalledOff }) => !isCalledOff)
    .map(({ id, customerId, taxReceipt, issuedAt, total, tax }) => {
      const day = dayOf(issuedAt);
      return saleLine({
        taxId: buyerOf(records, customerId)?.taxId ?? null,
        ...{ ncf: taxReceipt!, day, total, tax, payments: paidAtOnce(call, id, day) },
      });
    });
  return [...registered, ...onPaper, ...invoiced];
}

// 608: numbers that came to nothing -----------------------------------------------------------------------------------

/** What was sold on it was called off. */
const CORRECTED = '04';

async function lostNumbers(call: Call, period: Period): Promise<Field[][]> {
  const orders = (await ordersOnPaper(call, period)).filter(({ payments }) => !payments.length);
  const invoices = (await invoicesOnPaper(call, period)).filter(({ isCalledOff }) => isCalledOff);
  return [
    ...orders.map(({ order, paidAt }) => [order.taxReceiptSequence, dayOf(paidAt), CORRECTED]),
    ...invoices.map(({ taxReceipt, issuedAt }) => [taxReceipt, dayOf(issuedAt), CORRECTED]),
  ];
}

// The files -----------------------------------------------------------------------------------------------------------

const CONTENTS: Record<string, (call: Call, period: Period) => Field[][] | Promise<Field[][]>> = {
  'dgii-606': purchases,
  'dgii-607': sales,
  'dgii-608': lostNumbers,
};

export const isDominicanFile = (type: string) => Object.hasOwn(CONTENTS, type);

/** A bar or a line break in what somebody has typed would begin another field. */
const write = (field: Field) => String(field ?? '').replace(/[|\r\n]/g, ' ');

export async function writeDominicanFile(call: Call, type: string, chosen: Period) {
  const { taxId } = sellerOf(call.records, call.owner);
  if (!taxId) throw new Refusal(409, 'report/no_tax_id', 'The business needs its tax number first');
  const { month, ...period } = monthOf(chosen);
  const form = type.slice(5);
  const lines = await CONTENTS[type](call, period);
  const text = [[form, taxId, month, lines.length], ...lines].map(line => `${line.map(write).join('|')}\r\n`).join('');
  return { name: `DGII_F_${form}_${taxId}_${month}.TXT`, content: Buffer.from(text) };
}
