import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { toAmount } from '@/models/amounts';
import { type Call, missing, type Rules, recordOf } from '../rest/call';
import type { OwnerPath, Records, Row } from '../rest/records';
import { openOrderAsStaff } from './orders/access';
import { isPurchase, transactionsOf } from './orders/refresh';
import {
  calculateRefund,
  cancelRefund,
  createRefund,
  createUnreferencedRefund,
  payOut,
  refundForOrderRefund,
  refundView,
} from './orders/refunds';
import { isAsked, page, searchRecords } from './orders/search';
import { adjustTip, refundPayment, voidPayment } from './orders/undo';
import { type Composer, links, transactionView } from './orders/view';

type Fields = Record<string, any>;

/** A payment with its people and the order it belongs to. */
function transactionComposer(records: Records): Composer {
  const link = links(records);
  return row => {
    const transaction = transactionView(row);
    const order = link('orders', row.orderId);
    const { priced, onceKey, products, ...shown } = order ?? { priced: null, onceKey: null, products: null };
    return {
      ...transaction,
      order: order && shown,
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
  const original = found(call);
  const done = transactionsOf(call.records, original.orderId).filter(one => one.originalTransactionId === original.id);
  if (!done.length) throw missing();
  return shown(call, done[done.length - 1]);
}

const changing = (change: (call: Call, transaction: Row) => void) => (call: Call) => change(call, found(call));

const refund = changing((call, transaction) => {
  const { body } = call;
  if (body.orderRefundId) refundForOrderRefund(call, transaction, body);
  else refundPayment(call, transaction, { payload: body.payload, amount: body.amount });
});

// Lists --------------------------------------------------------------------------------------------------------------

const tenderTypes = (row: Row) => row.tenders.map((tender: Fields) => tender.type);
const digits = (row: Row) => row.tenders.map((tender: Fields) => tender.processorTerminalTransaction?.last4);

/** Everything that the lists and the search sheet may ask about a payment. */
function matches(row: Row, query: URLSearchParams): boolean {
  const least = toAmount(query.get('startAmount'));
  const most = query.get('endAmount') ? toAmount(query.get('endAmount')) : Number.POSITIVE_INFINITY;
  return (
    isAsked(query, 'batchId', [row.batchId]) &&
    isAsked(query, 'subscriptionSubscriberId', [row.subscriptionSubscriberId]) &&
    isAsked(query, 'revenueCenterId', [row.revenueCenterId]) &&
    isAsked(query, 'professionalUserId', [row.collectorUserId, ...row.transfers.map((one: Fields) => one.userId)]) &&
    isAsked(query, 'transactionId', [row.id]) &&
    isAsked(query, 'last4', digits(row)) &&
    isAsked(query, 'statuses', [row.status]) &&
    isAsked(query, 'status', [row.status]) &&
    isAsked(query, 'transactionTypes', [row.type]) &&
    isAsked(query, 'tenderTypes', tenderTypes(row)) &&
    isAsked(query, 'tenderType', tenderTypes(row)) &&
    isAsked(query, 'deviceProfileId', [row.deviceProfileId]) &&
    (query.get('purchase') !== 'true' || isPurchase(row)) &&
    row.amount >= least &&
    row.amount <= most
  );
}

function find({ records, query }: Call, owner: OwnerPath | null): Row[] {
  const [start, end] = [query.get('startCreatedAt'), query.get('endCreatedAt')];
  const span = { collection: 'transactions', owner, dateField: 'createdAt', start, end };
  return searchRecords(records, query, span).filter(row => matches(row, query));
}

const answer = (call: Call, rows: Row[]) => ({
  transactions: page(rows, call.query).map(transactionComposer(call.records)),
});

/** What somebody earned or collected, for whichever account. */
const ofProfessional = (call: Call): Row[] => {
  const userId = call.caller.user.id;
  return find(call, null).filter(
    row => row.collectorUserId === userId || row.transfers.some((transfer: Fields) => transfer.userId === userId),
  );
};

const ofOwner = (call: Call) => (call.owner.startsWith('users/') ? ofProfessional(call) : find(call, call.owner));

function summary(call: Call) {
  const rows = ofOwner(call);
  const sum = (list: Row[], field: string) => round(list.reduce((total, row) => total + toAmount(row[field]), 0));
  const voids = rows.filter(({ type }) => type === 'void');
  const refunds = rows.filter(({ type }) => /refund/.test(type));
  const sales = rows.filter(isPurchase);
  return {
    summary: {
      voidCount: voids.length,
      voidTotal: sum(voids, 'amount'),
      refundCount: refunds.length,
      refundTotal: sum(refunds, 'amount'),
      salesCount: sales.length,
      subtotal: sum(sales, 'subtotal'),
      tax: sum(sales, 'tax'),
      tip: sum(sales, 'tips'),
      grandTotal: round(sum(sales, 'amount') - sum(refunds, 'amount')),
    },
  };
}

// Refunds by item ----------------------------------------------------------------------------------------------------

const wanted = ({ body }: Call) => ({ items: body.items ?? [], serviceItems: body.serviceItems ?? [] });
const orderOf = (call: Call) => openOrderAsStaff(call, call.query.get('orderId'));
const refunding = (work: (call: Call) => Row) => (call: Call) => refundView(call, work(call));
const refundOf = (call: Call) => recordOf(call, 'order-refunds', call.params.orderRefundId);

function listRefunds(call: Call) {
  const { records, owner, query } = call;
  const orderId = Number(query.get('orderId'));
  const rows = records.list('order-refunds', owner, orderId ? { orderId } : {}).reverse();
  return { refunds: page(rows, query).map(row => refundView(call, row)) };
}

export const transactionRules: Rules = {
  'GET PAYMENTS_BUSINESS_TRANSACTION': call => shown(call, found(call)),
  'GET PAYMENTS_BUSINESS_TRANSACTION_TRANSFERS': call => ({ transfers: shown(call, found(call)).transfers }),
  'GET PAYMENTS_BUSINESS_TRANSACTION_ORIGINAL_LATEST': latest,
  'POST PAYMENTS_BUSINESS_TRANSACTION_VOID': changing((call, row) => voidPayment(call, row, call.body.payload)),
  'POST PAYMENTS_BUSINESS_TRANSACTION_REFUND': refund,
  'POST PAYMENTS_BUSINESS_TRANSACTION_TIP': changing((call, row) => adjustTip(call, row, call.body)),

  'GET PAYMENT_USER_TRANSACTIONS_CUSTOMER_RETRIEVE': call =>
    answer(
      call,
      find(call, null).filter(row => row.userId === call.caller.user.id),
    ),
  'GET PAYMENT_USER_TRANSACTIONS_PROFESSIONAL_RETRIEVE': call => answer(call, ofProfessional(call)),
  'GET PAYMENT_BUSINESS_TRANSACTIONS_RETRIEVE': call => answer(call, ofOwner(call)),
  'GET PAYMENT_BUSINESS_TRANSACTIONS_ADVANCED_SEARCH': call => answer(call, ofOwner(call)),
  'GET PAYMENT_BUSINESS_TRANSACTIONS_TENDER_SUMMARY': summary,

  'POST ORDER_REFUND_BUSINESS_CALCULATE': call => calculateRefund(call, orderOf(call), wanted(call)),
  'POST ORDER_REFUND_BUSINESS_CREATE': refunding(call => createRefund(call, orderOf(call), wanted(call))),
  'POST UNREFERENCED_REFUND_BUSINESS_CREATE': refunding(createUnreferencedRefund),
  'GET ORDER_REFUND_BUSINESS_LIST': listRefunds,
  'POST ORDER_REFUND_BUSINESS_CASH': refunding(call => payOut(call, refundOf(call), 'cash')),
  'POST ORDER_REFUND_BUSINESS_CARD': refunding(call => payOut(call, refundOf(call), 'present')),
  'DELETE ORDER_REFUND_BUSINESS_CANCEL': call => cancelRefund(call, refundOf(call)),
};
