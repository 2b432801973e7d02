/*
 * Makes a report on request, keeps a record of it, and lists for a caller the reports she has
 * made. The type in the query leads either to a Dominican text file or to one of the builders in
 * tables, which return rows of cells with the headings first. Those rows become a published
 * spreadsheet, and only then is the record inserted, pointing to the file by its id. Payments and
 * taxes share the same signing of amounts by direction, so what went back lowers the sums.
 */
import { getExpenseTypeAttributes } from '@/foundation/captions/documentAttributes';
import { getTransactionTypeAttributes } from '@/foundation/captions/paymentAttributes';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import { textsOf } from '@/foundation/texts/Localization';
import { report } from '@/foundation/texts/report';
import { addUp, toAmount } from '@/models/amounts';
import { Report } from '@/models/documents/Report';
import { Order } from '@/models/orders/Order';
import { asEarned, directionOf } from '@/models/payments/earned';
import { Transaction } from '@/models/payments/Transaction';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { ShiftRecord } from '@/models/team/ShiftRecord';
import { Refusal } from '../../http';
import { fullNameOf } from '../../identity/people';
import { type Call, requireManager, withinRights } from '../../rest/call';
import { type Clock, clockOf } from '../../rest/clocks';
import type { Rules } from '../../rest/family';
import type { Period } from '../../rest/KeptDays';
import { inLanguageOf } from '../../rest/language';
import type { Row } from '../../rest/records';
import type { Resource } from '../../rest/resources';
import { listOf } from '../../rest/resources';
import { type Answer, byStaff, inLauncher } from '../../rest/who';
import { type Cell, money } from '../../table';
import { byItem, earnedBy, movedIn } from '../dashboards/earnings';
import { periodOf } from '../dashboards/periods';
import { dayOf, isOfDays, owedOf } from '../expenses/insights';
import { bringShiftsUpToDate } from '../team/shifts';
import { isDominicanFile, writeDominicanFile } from './dominicanFiles';
import { tableOfOrders } from './orderTable';
import { publish, publishTable } from './publish';
import { spanishBook } from './spanishBook';

const texts = textsOf(report);

const nameOf = ({ records }: Call, userId: unknown) => fullNameOf(records.get('users', Number(userId)));

/**
 * A function and not a constant, so that the texts are read while the language of the caller is
 * set. Its columns must keep the sequence of the cells in lineOfPayment.
 */
const headOfPayments = () => [
  texts.word_date,
  texts.report_kind,
  texts.word_order,
  texts.report_way,
  texts.word_total,
  texts.word_tip,
  texts.report_taken_by,
  texts.report_earned,
];

function lineOfPayment(call: Call, row: Row): Cell[] {
  const payment = new Transaction().deserialize(row);
  const order = row.orderId ? call.records.get('orders', row.orderId) : null;
  // The order names the payment where there is one, and the invoice does so only without it. With
  // neither, the cell stays empty.
  const invoice = row.invoiceId ? call.records.get('invoices', row.invoiceId) : null;
  return [
    payment.createdAt,
    getTransactionTypeAttributes(payment.type).text,
    order
      ? formatOrderDisplayLabel(new Order().deserialize(order))
      : invoice && `${texts.report_name_invoice_invoice} ${invoice.sequence}`,
    payment.describeTenders(),
    money(directionOf(row) * row.amount),
    money(directionOf(row) * row.tips),
    nameOf(call, row.collectorUserId),
    // Less than the payment where a gift card or a sale on credit has brought the money before.
    money(directionOf(row) * asEarned(row).amount),
  ];
}

/** What a payment is made of, or what went back, on its day. */
function partsOf(row: Row, clock: Clock) {
  const { createdAt, amount, subtotal, tax, tips, surcharge } = asEarned(row);
  // All parts of a row take the same sign: with a direction of -1, a tax of 21 counts as -21 on
  // the day of the refund, and the day of the sale keeps its sum.
  const counted = (part: unknown) => directionOf(row) * toAmount(part);
  return {
    day: clock.dayOf(createdAt),
    amount: counted(amount),
    netAmount: counted(subtotal),
    taxAmount: counted(tax),
    tipAmount: counted(tips),
    surchargeAmount: counted(surcharge),
  };
}

/** What the tables of a period say. Everybody finds in them what she may see elsewhere, in her language. */
const tables: Record<string, (call: Call, period: Period) => Promise<Cell[][]>> = {
  orders: (call, { from, to }) => {
    // tableOfOrders takes no period of its own, so the days reach its search through the query, in
    // place of any that stood there under these names.
    call.query.set('startCreatedAt', from);
    call.query.set('endCreatedAt', to);
    return tableOfOrders(call);
  },

  // Each line is put into the language by itself, because the lines are made while movedIn is
  // being awaited.
  payments: async (call, period) => [
    inLanguageOf(call, headOfPayments),
    ...(await movedIn(call, period, row => inLanguageOf(call, () => lineOfPayment(call, row)))),
  ],

  items: async (call, period) => [
    inLanguageOf(call, () => [texts.report_item, texts.report_quantity, texts.word_total]),
    ...(await byItem(call, period)).map(({ name, quantity, amount }) => [name, quantity, money(amount)]),
  ],

  // A share that belongs to no user gets a line too, under the text for the house.
  earnings: async (call, period) => [
    inLanguageOf(call, () => [texts.report_person, texts.word_tips, texts.report_commissions, texts.word_total]),
    ...(await earnedBy(call, period)).professionalSummary.map(({ user, tipAmount, commissionAmount, amount }) => [
      user ? nameOf(call, user.id) : inLanguageOf(call, () => texts.report_house),
      money(tipAmount),
      money(commissionAmount),
      money(amount),
    ]),
  ],

  taxes: async (call, period) => {
    // One clock serves all rows, so a day begins and ends as it does in the shop. partsOf gives
    // every movement its day, and addUp joins those of the same day: net amounts of 10 and 15
    // become one line of 25.
    const clock = clockOf(call.records, call.owner);
    return [
      inLanguageOf(call, () => [
        texts.word_date,
        texts.report_net,
        texts.report_tax,
        texts.word_tips,
        texts.report_surcharge,
        texts.word_total,
      ]),
      ...addUp(await movedIn(call, period, row => partsOf(row, clock)), ({ day }) => day).map(({ day, ...parts }) => [
        { day },
        money(parts.netAmount),
        money(parts.taxAmount),
        money(parts.tipAmount),
        money(parts.surchargeAmount),
        money(parts.amount),
      ]),
    ];
  },

  issued: async (call, period) => {
    // It speaks for the whole business.
    requireManager(call);
    // The book is made without waiting. The async function around it turns a Refusal thrown there
    // into a rejected promise, like that of the other builders.
    return spanishBook(call, period);
  },

  expenses: async (call, { from, to }) => {
    requireManager(call, Permission.LAUNCHER_EXPENSES);
    const { records, owner } = call;
    const clock = clockOf(records, owner);
    // The period comes as two moments, but bills are matched by day, so both ends are first turned
    // into days of the shop.
    const [first, last] = [from, to].map(end => clock.dayOf(end));
    const suppliers = new Map(records.list('suppliers', owner).map(supplier => [supplier.id, supplier]));
    // The day is worked out once for each bill that passes the filter, then serves both the
    // sorting and the date column.
    const bills = records
      .list('expenses', owner)
      .filter(row => isOfDays(row, clock, first, last))
      .map(row => ({ ...row, day: dayOf(row, clock) }) as Row)
      .sort((one, other) => one.day.localeCompare(other.day));
    // A bill whose supplier is not in the map keeps its line, with the tax number and the name
    // left empty.
    return inLanguageOf(call, () => [
      [
        texts.word_date,
        texts.report_number,
        texts.report_tax_id,
        texts.report_supplier,
        texts.report_kind,
        texts.report_net,
        texts.report_tax,
        texts.word_total,
        texts.report_paid,
        texts.report_open,
      ],
      ...bills.map(row => [
        { day: row.day },
        // Whoever keeps the books finds the bill by these.
        row.supplierBillNumber,
        suppliers.get(row.supplierId)?.taxId,
        suppliers.get(row.supplierId)?.name,
        getExpenseTypeAttributes(row.type).text,
        money(row.subtotal),
        money(row.tax),
        money(row.total),
        money(row.paid),
        money(owedOf(row)),
      ]),
    ]);
  },

  hours: async (call, createdAt) => {
    // Has to come before the search below, which reads the records that this brings up to date.
    bringShiftsUpToDate(call);
    // The period is named createdAt so that it can stand in the condition as it is. The rights of
    // the caller add their own condition on userId.
    const where = { createdAt, ...withinRights(call, 'userId') };
    const records = call.records
      .find('shift-records', call.owner, { where, order: 'createdAt' })
      .map(row => new ShiftRecord().deserialize(row))
      .filter(record => record.clockInTime);
    // Worked minutes are shown as hours with two decimals: 100 minutes give 1.67.
    return inLanguageOf(call, () => [
      [texts.report_person, texts.report_came, texts.report_went, texts.report_worked],
      ...records.map(record => [
        nameOf(call, record.userId),
        record.clockInTime,
        record.clockOutTime,
        Math.round((record.getWorkedMinutes() / 60) * 100) / 100,
      ]),
    ]);
  },
};

async function write(call: Call, type: string) {
  // These types are not in tables and have to be caught before the lookup there, which would
  // refuse them as unknown.
  if (isDominicanFile(type)) {
    // It speaks for the whole business.
    requireManager(call);
    const { name, content } = await writeDominicanFile(call, type, periodOf(call));
    return publish(call, type, name, 'text/plain', content);
  }
  // Only own keys count. A plain lookup of "toString" would find the inherited function and call
  // it as if it were a builder.
  if (!Object.hasOwn(tables, type)) throw new Refusal(400, 'report/unknown', 'There is no such report');
  const period = periodOf(call);
  return publishTable(call, type, await tables[type](call, period), period);
}

/** Whoever has asked for a report finds it among hers, as long as she may read it. */
const generate: Answer = async call => {
  const { records, caller, owner, query } = call;
  const type = query.get('reportType') ?? '';
  // Writing comes first, so a refused or failed report leaves no record. The id it returns is that
  // of the file and is set apart as resourceId.
  const { id: resourceId, ...made } = await write(call, type);
  // An owner such as "businesses/12" gives 12, and one of another kind gives null.
  const businessId = owner.startsWith('businesses/') ? Number(owner.split('/')[1]) : null;
  const [dateFrom, dateTo] = [query.get('dateFrom'), query.get('dateTo')];
  const kept = records.insert('reports', owner, {
    type,
    userId: caller.user.id,
    businessId,
    resourceId,
    dateFrom,
    dateTo,
    createdAt: made.createdAt,
  });
  // The caller gets the id of the record, not that of the file.
  return { ...made, id: kept.id };
};

const reports: Resource = {
  model: Report,
  list: 'reports',
  readOnly: true,
  filters: ['businessId'],
  order: ['-createdAt'],
  page: 25,
  // The record holds no address, only the id of the file, so one is lent anew each time the list
  // is read.
  compose:
    ({ files }) =>
    report => ({ ...report, resourceUrl: files.lend(report.resourceId) }),
};

/**
 * Looks through all accounts that the caller has access to, not just the one she is in, and keeps
 * to the reports that she asked for herself.
 */
const ofCaller: Answer = call =>
  listOf(call, 'reports', reports, { where: { userId: call.caller.user.id }, owners: call.access.accounts() });

/** Tables of some days for whoever keeps the books, and where they are found again. */
export const periodReportRules: Rules = {
  'GET REPORT_BUSINESS_GENERATE': inLauncher([Permission.LAUNCHER_ANALYTICS], byStaff(generate)),
  'GET REPORT_LIST': inLauncher([Permission.LAUNCHER_ANALYTICS], byStaff(ofCaller)),
};
