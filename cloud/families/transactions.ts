/*
 * Serves the payments of a business or a person: single payments, lists, a summary of takings, and
 * the voids, refunds and tip changes that follow. Rows come from the records, pass through one
 * composer that links people, order and business to them, and leave as answers. The family at the
 * end ties each rule to a small answer function wrapped in the check of who may call it. Voids and
 * tip changes load their payment first and hand it to the order functions. Lists and summary parse
 * their queries against the same resource.
 */
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf } from '@/models/amounts';
import { OrderRefund } from '@/models/orders/OrderRefund';
import { asEarned, earnedBefore, earnedIn } from '@/models/payments/earned';
import { Transaction } from '@/models/payments/Transaction';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { type Call, hasRight, missing, recordOf, requireManager, visible } from '../rest/call';
import type { Family } from '../rest/family';
import { EVER, type Period } from '../rest/KeptDays';
import type { OwnerPath, Records, Row } from '../rest/records';
import { listOf, type Resource } from '../rest/resources';
import { searchOf, type Where } from '../rest/search';
import { type Answer, byCustomerToo, byManager, byStaff, inLauncher } from '../rest/who';
import { openOrder } from './orders/access';
import { paymentFields } from './orders/customers';
import { CONCERNS, findMoved } from './orders/earned';
import { releaseHold } from './orders/holds';
import { PURCHASES, undoingsOf } from './orders/refresh';
import {
  calculateRefund,
  cancelRefund,
  createRefund,
  createUnreferencedRefund,
  holdMoney,
  payOut,
  refundForOrderRefund,
  refundView,
} from './orders/refunds';
import { adjustTip, refundPayment, voidPayment } from './orders/undo';
import { type Composer, links, transactionView } from './orders/view';

type Fields = Record<string, any>;

/** A payment with its people and the order it belongs to. */
function transactionComposer(records: Records): Composer {
  const link = links(records);
  return row => {
    const transaction = transactionView(row);
    const order = link('orders', row.orderId);
    // The order is shown without its priced and products parts. When no order is linked, the
    // fallback object keeps the destructuring from throwing, and order && shown below passes on
    // the absent order instead of an empty object.
    const { priced, products, ...shown } = order ?? { priced: null, products: null };
    return {
      ...transaction,
      order: order && shown,
      invoiceNumber: (row.invoiceId && records.get('invoices', row.invoiceId)?.sequence) || null,
      customer: link('customers', row.customerId, records.ownerOf(row.id)!),
      user: link('users', row.userId),
      principalUser: link('users', row.principalUserId),
      business: link('businesses', row.businessId),
      transfers: row.transfers.map((transfer: Fields) => ({ ...transfer, user: link('users', transfer.userId) })),
    };
  };
}

const found = (call: Call) => recordOf(call, 'transactions', call.params.transactionId);
const shown = (call: Call, row: Row) => transactionComposer(call.records)(row);

/** What was done last to a payment. */
function latest(call: Call): Row {
  // The last entry wins; a payment with no undoings gives undefined here, which is answered as
  // missing rather than with an empty body.
  const last = undoingsOf(call.records, found(call)).at(-1);
  if (!last) throw missing();
  return shown(call, last);
}

/**
 * Looks the payment up before the change begins, so the change does not run if recordOf throws.
 * Whatever the change returns becomes the answer, although its type says void.
 */
const changing = (change: (call: Call, transaction: Row) => void) => (call: Call) => change(call, found(call));

const refund = changing((call, transaction) => {
  const { body } = call;
  // With an orderRefundId the payment is handled as part of a refund by item and the whole body
  // goes along; without one only the payload and the amount are passed on.
  if (body.orderRefundId) refundForOrderRefund(call, transaction, body);
  else refundPayment(call, transaction, { payload: body.payload, amount: body.amount });
});

// Lists --------------------------------------------------------------------------------------------------------------

/** Everything that the lists and the search sheet may ask about payments. */
const transactionLists: Resource = {
  model: Transaction,
  list: 'transactions',
  readOnly: true,
  secret: true,
  theirs: { by: CONCERNS, unless: Permission.VIEW_ALL_ORDERS },
  filters: [
    'id as transactionId',
    'createdAt',
    'amount',
    'status',
    'type as transactionType',
    'batchId',
    'deviceProfileId',
    'revenueCenterId',
    'subscriptionSubscriberId',
    `${CONCERNS} as professionalUserId`,
    'tenders[].type as tenderType',
    'tenders[].processorTerminalTransaction.last4 as last4',
  ],
  switches: { purchase: PURCHASES },
  asked: Object.keys(PURCHASES),
  order: ['createdAt', 'amount'],
  page: 100,
  links: ['userId', 'customerId', 'invoiceId', 'heardAt'],
  compose: ({ records }) => transactionComposer(records),
};

/** A business reads its payments as far as the caller may see them, a person her own from whichever account. */
const limitsOf = (call: Call): { where: Where; owners?: OwnerPath[] } =>
  call.owner.startsWith('users/')
    ? { where: { [CONCERNS]: call.caller.user.id }, owners: call.access.accounts() }
    : { where: visible(call, 'transactions') };

const list: Answer = call => listOf(call, 'transactions', transactionLists, limitsOf(call));

/** What the caller has paid, anywhere. */
const ownPayments: Answer = call => {
  const { records, query, caller } = call;
  // Only the window of the query is used, so other filters have no effect here. Should searchOf
  // give no limit, the 0 makes the answer an empty list and not an unbounded one.
  const { from = 0, limit = 0 } = searchOf(query, transactionLists);
  // No owner is given, so payments match by userId alone. The list is turned round before it is
  // cut: from 20 with limit 10 shows entries 20 to 29 of the reversed list, counted from zero.
  const rows = records.list('transactions', null, { userId: caller.user.id }).reverse();
  return { transactions: rows.slice(from, from + limit).map(transactionComposer(records)) };
};

/** Who paid in two ways counts under each with what went that way, so that the parts of a report add up to the whole. */
const partOf = ({ tenders, amount }: Row, types: readonly string[]) => {
  // For a payment of 100 with 30 in cash and 70 by card, asking for cash gives 30 / 100 = 0.3, so
  // a tax of 8 counts as 2.4. Without types the row counts whole, as does one whose amount is zero
  // or negative. The cap of 1 holds when the wanted tenders exceed the amount.
  const wanted = (tenders as Fields[]).filter(({ type }) => types.includes(type));
  return types.length && amount > 0 ? Math.min(1, sumOf(wanted, tender => tender.amount) / amount) : 1;
};

/** Everything that came in, what went back, and what was earned in the end. */
const summary: Answer = async call => {
  const { records, owner, caller, query } = call;
  // A caller without the right to all orders still gets a summary of the business, narrowed to her
  // own payments. The userId stays null when everything may be counted.
  const isOwn = owner.startsWith('users/') || !hasRight(records, caller, owner, Permission.VIEW_ALL_ORDERS);
  const userId = isOwn ? caller.user.id : null;
  // The time span is taken out of the filters because it is walked day by day; the span of the day
  // at hand is put back when the rows are read.
  const { createdAt, ...where } = searchOf(query, transactionLists).where ?? {};
  const types = query.get('tenderType')?.split(',') ?? [];
  const earned = (list: Row[], field: string) => earnedIn(list, row => round(row[field] * partOf(row, types)));
  // Whoever asks for something special may never ask again.
  const name = Object.keys(where).length ? null : JSON.stringify(['payments', userId]);
  // EVER gives the defaults and createdAt overrides the parts it names, so a query without times
  // covers the whole of EVER.
  const period = { ...EVER, ...(createdAt as Partial<Period>) };
  // The name holds the userId, so one person's figures are not taken for those of the whole
  // business, and it is null as soon as another filter is set. For a person the owners are her
  // accounts, otherwise just the owner in the path.
  const days = await records.eachDay('transactions', limitsOf(call).owners ?? [owner], name, period, (one, day) => {
    const rows = findMoved(records, one, { ...where, createdAt: day }, userId);
    // Whoever asks for one way of paying wants to know what came that way.
    const counted = types.length ? rows : rows.map(asEarned);
    const voids = rows.filter(({ type }) => type === 'void');
    const refunds = rows.filter(({ type }) => /refund/.test(type));
    // A sum of -25 for voids is told as 25, hence the minus signs. Sales are what remains: 12 rows
    // with 1 void and 2 refunds make 9. When a way of paying is asked for, earnedBefore is 0 and
    // the rows are not passed through asEarned.
    return {
      voidCount: voids.length,
      voidTotal: -earned(voids, 'amount'),
      refundCount: refunds.length,
      refundTotal: -earned(refunds, 'amount'),
      salesCount: rows.length - voids.length - refunds.length,
      earnedBefore: types.length ? 0 : earnedIn(rows, earnedBefore),
      tax: earned(counted, 'tax'),
      tip: earned(counted, 'tips'),
      grandTotal: earned(counted, 'amount'),
    };
  });
  // Sums of decimals drift, as 0.1 + 0.2 does, so each total is rounded again after the days are
  // added.
  const total = (field: keyof (typeof days)[number]) => round(sumOf(days, day => day[field]));
  // These three come first because the subtotal is derived from them: 110 in all, with 8 tax and 2
  // tip, leaves 100.
  const [tax, tip, grandTotal] = [total('tax'), total('tip'), total('grandTotal')];
  return {
    summary: {
      voidCount: total('voidCount'),
      voidTotal: total('voidTotal'),
      refundCount: total('refundCount'),
      refundTotal: total('refundTotal'),
      salesCount: total('salesCount'),
      // With what a card cost more, which has no line of its own.
      subtotal: round(grandTotal - tax - tip),
      tax,
      tip,
      grandTotal,
      earnedBefore: total('earnedBefore'),
    },
  };
};

// Refunds by item ----------------------------------------------------------------------------------------------------

const wanted = ({ body }: Call) => ({ items: body.items ?? [], serviceItems: body.serviceItems ?? [] });
/**
 * The order is named in the query string, for calculating and creating a refund alike.
 */
const orderOf = (call: Call) => openOrder(call, call.query.get('orderId'));
const refunding = (work: (call: Call) => Row) => (call: Call) => refundView(call, work(call));
const refundOf = (call: Call) => recordOf(call, 'order-refunds', call.params.orderRefundId);

const refunds: Resource = {
  model: OrderRefund,
  list: 'refunds',
  readOnly: true,
  secret: true,
  filters: ['orderId', 'createdAt', 'status'],
  order: ['-createdAt'],
  page: 100,
  compose: call => row => refundView(call, row),
};

/** What went back of one order stands with it; all that went back is for those who may give money back. */
const listRefunds: Answer = call => {
  // The rule lets in staff, so the stricter right is asked for here, and only when no order is
  // named. An empty orderId counts as none.
  if (!call.query.get('orderId')) requireManager(call, Permission.ORDER_CANCEL);
  return listOf(call, 'order-refunds', refunds);
};

/**
 * The payment is composed in full and then cut down to its transfers, so they come with their
 * users linked.
 */
const readTransfers: Answer = call => ({ transfers: shown(call, found(call)).transfers });

/** Who may take back a sale may give its money back, by whichever way. */
const byWhoCancels = (answer: Answer) => byManager(Permission.ORDER_CANCEL, answer);

/** What was paid, taken back and given back. */
export const transactions: Family = {
  rules: {
    'GET PAYMENTS_BUSINESS_TRANSACTION': byStaff(call => shown(call, found(call))),
    'GET PAYMENTS_BUSINESS_TRANSACTION_TRANSFERS': byStaff(readTransfers),
    'GET PAYMENTS_BUSINESS_TRANSACTION_ORIGINAL_LATEST': byStaff(latest),
    'POST PAYMENTS_BUSINESS_TRANSACTION_VOID': byWhoCancels(
      changing((call, row) => voidPayment(call, row, call.body.payload)),
    ),
    'POST PAYMENTS_BUSINESS_TRANSACTION_REFUND': byWhoCancels(refund),
    'POST PAYMENTS_BUSINESS_TRANSACTION_TIP': byWhoCancels(changing((call, row) => adjustTip(call, row, call.body))),

    'PUT REFUND_HOLD_BUSINESS': byWhoCancels(holdMoney),
    'DELETE REFUND_HOLD_BUSINESS': byWhoCancels(releaseHold),

    'GET PAYMENT_USER_TRANSACTIONS_CUSTOMER_RETRIEVE': byCustomerToo({ transactions: paymentFields }, ownPayments),
    'GET PAYMENT_USER_TRANSACTIONS_PROFESSIONAL_RETRIEVE': byStaff(list),
    'GET PAYMENT_BUSINESS_TRANSACTIONS_RETRIEVE': inLauncher(
      [Permission.LAUNCHER_TRANSACTIONS_TENDER, Permission.LAUNCHER_BATCHES],
      byStaff(list),
    ),
    'GET PAYMENT_BUSINESS_TRANSACTIONS_ADVANCED_SEARCH': inLauncher(
      [Permission.LAUNCHER_TRANSACTIONS_TENDER],
      byStaff(list),
    ),
    'GET PAYMENT_BUSINESS_TRANSACTIONS_TENDER_SUMMARY': inLauncher(
      [Permission.LAUNCHER_TRANSACTIONS_TENDER],
      byStaff(summary),
    ),

    'GET ORDER_REFUND_BUSINESS_LIST': byStaff(listRefunds),
    'POST ORDER_REFUND_BUSINESS_CALCULATE': byWhoCancels(call => calculateRefund(call, orderOf(call), wanted(call))),
    'POST ORDER_REFUND_BUSINESS_CREATE': byWhoCancels(
      refunding(call => createRefund(call, orderOf(call), wanted(call))),
    ),
    'POST UNREFERENCED_REFUND_BUSINESS_CREATE': byWhoCancels(refunding(createUnreferencedRefund)),
    'POST ORDER_REFUND_BUSINESS_CASH': byWhoCancels(refunding(call => payOut(call, refundOf(call), 'cash'))),
    'POST ORDER_REFUND_BUSINESS_CARD': byWhoCancels(refunding(call => payOut(call, refundOf(call), 'present'))),
    'DELETE ORDER_REFUND_BUSINESS_CANCEL': byWhoCancels(call => cancelRefund(call, refundOf(call))),
  },
  resources: {
    transactions: byManager(Permission.VIEW_ALL_ORDERS, transactionLists),
    'order-refunds': byManager(Permission.ORDER_CANCEL, refunds),
  },
};
