import { randomBytes } from 'node:crypto';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { sumOf } from '@/models/amounts';
import { InvoiceStatus } from '@/models/documents/values';
import { OrderPaymentLink } from '@/models/orders/OrderPaymentLink';
import { BankTransferInformation } from '@/models/payments/BankTransferInformation';
import { CashReconciliation } from '@/models/payments/CashReconciliation';
import { TransactionTenderTypeCustom } from '@/models/payments/TransactionTenderTypeCustom';
import { SurchargeSettings } from '@/models/prices/SurchargeSettings';
import { Refusal } from '../http';
import { fullNameOf, publicPerson } from '../identity/people';
import { type Call, hasRight, ownRecord, recordOf, requireManager } from '../rest/call';
import type { Family } from '../rest/family';
import { readAs } from '../rest/fields';
import { groupBy } from '../rest/groupBy';
import type { OwnerPath, Row } from '../rest/records';
import { listOf, type Resource } from '../rest/resources';
import { searchOf } from '../rest/search';
import { type Answer, byManager, byStaff } from '../rest/who';
import { countCashPaid, findCashPaid } from './expenses/cashPaid';
import { openOrder } from './orders/access';
import { findMoved } from './orders/earned';
import { isOpenLink, LINKS } from './orders/paymentLinks';
import { transactionView } from './orders/view';

// Counted cash -------------------------------------------------------------------------------------------------------

/** At her own address a person asks about herself, in all the places where she works. */
const isAboutHerself = ({ owner }: Call) => owner.startsWith('users/');
const placesOf = (call: Call) => (isAboutHerself(call) ? call.access.accounts() : call.owner);

/** A count keeps the payments that it covers from being counted again, whoever counts next. */
function countCash(call: Call): Row {
  const { records, owner, body, caller } = call;
  const { orderIds = [], transactionIds = [] } = body;
  const count = { ...readAs(CashReconciliation, body), ...readAs({ shiftId: 'number' }, body) };
  const moved: Row[] = transactionIds.map((id: unknown) => recordOf(call, 'transactions', id));
  if (moved.some(({ collectorUserId }) => collectorUserId !== caller.user.id)) requireManager(call);
  if (moved.some(({ cashReconciliationId }) => cashReconciliationId))
    throw new Refusal(409, ErrorReferences.CASH_COUNTED, 'Somebody has counted some of this already');
  const now = new Date().toISOString();
  const row = records.insert('cash-reconciliations', owner, {
    ...count,
    // The clock of a tablet may be ahead, and what is paid until then belongs to the next count.
    reconciliationEndDate: [count.reconciliationEndDate ?? now, now].sort()[0],
    userId: caller.user.id,
    cashReconciliationDetails: orderIds.map((id: unknown) => ({ orderId: openOrder(call, id).order.id })),
    createdAt: now,
  });
  for (const payment of moved) records.update(payment, { cashReconciliationId: row.id });
  const { reconciliationStartDate: from, reconciliationEndDate: to, allBusiness, focusProfessionalId } = row;
  const chosen = allBusiness ? null : (focusProfessionalId ?? caller.user.id);
  const whose = isAboutHerself(call) ? caller.user.id : chosen;
  if (from && (whose === caller.user.id || hasRight(records, caller, owner)))
    countCashPaid(records, findCashPaid(records, placesOf(call), { from, to }, whose), row.id);
  return row;
}

/**
 * What was taken and given back in the period and is in no count yet, by its order; refunds without a sale have none.
 * What a till could only tell later counts when it was heard of: its own hours may be counted already.
 */
const ordersOfPeriod: Answer = call => {
  const { records, query, caller } = call;
  const isOwn = isAboutHerself(call);
  const userId = (!isOwn && Number(query.get('focusProfessionalId'))) || caller.user.id;
  const isWhole = !isOwn && query.get('allBusiness') === 'true';
  if (isWhole || userId !== caller.user.id) requireManager(call);
  const owners = placesOf(call);
  // Each has an index of its own: whoever asks for both at once reads all payments ever made.
  const found = ['createdAt', 'heardAt as createdAt'].flatMap(filter => {
    const { where } = searchOf(query, { filters: [filter] });
    return findMoved(records, owners, { ...where, ...(isWhole ? {} : { collectorUserId: userId }) }, null);
  });
  const moved = [...new Map(found.map(payment => [payment.id, payment])).values()]
    .filter(({ cashReconciliationId }) => !cashReconciliationId)
    .sort((one, other) => one.createdAt.localeCompare(other.createdAt));
  const hours = { from: query.get('startCreatedAt') ?? '', to: query.get('endCreatedAt') || new Date().toISOString() };
  const collectors = [...new Set(moved.map(({ collectorUserId }) => collectorUserId))];
  return {
    // Whoever works there no more stands in no list of the team, but her drawer is still to be counted.
    collectors: collectors.flatMap(id => publicPerson(records.get('users', id)) ?? []),
    cashExpenses: sumOf(findCashPaid(records, owners, hours, isWhole ? null : userId), ({ payment }) => payment.amount),
    orders: [...groupBy(moved, ({ orderId }) => orderId)].map(([id, payments]) => ({
      id: id ?? null,
      currency: payments[0].currency,
      transactions: payments.map(transactionView),
    })),
  };
};

/** An owner asks her about what is missing, also when she works elsewhere by then. */
function withCounter({ records }: Call) {
  return (count: Row): Row => ({ ...count, userName: fullNameOf(records.get('users', count.userId)) || null });
}

const counts: Resource = {
  model: CashReconciliation,
  list: 'cashReconciliations',
  readOnly: true,
  secret: true,
  theirs: { by: 'userId' },
  filters: ['createdAt', 'userId'],
  order: ['createdAt'],
  page: 100,
  compose: withCounter,
};

/** A person reads what she has counted, wherever she works; managers read what everybody has. */
const countedCash: Answer = call => {
  const { owner, caller } = call;
  if (!owner.startsWith('users/')) return listOf(call, 'cash-reconciliations', counts);
  const where = { userId: caller.user.id };
  return listOf(call, 'cash-reconciliations', counts, { where, owners: call.access.accounts() });
};

// Payment links ------------------------------------------------------------------------------------------------------

/** Whoever has sent the link is who takes the money that comes by it. */
function createLink(call: Call, owner: OwnerPath, subject: { orderId: number } | { invoiceId: number }): Row {
  const { records, body, caller } = call;
  const [name] = Object.keys(subject);
  if (records.list(LINKS, owner, { ...subject }).some(isOpenLink)) {
    const { ORDER_PAYMENT_LINK_EXISTS, INVOICE_PAYMENT_LINK_EXISTS } = ErrorReferences;
    const reference = name === 'orderId' ? ORDER_PAYMENT_LINK_EXISTS : INVOICE_PAYMENT_LINK_EXISTS;
    throw new Refusal(409, reference, 'There is a link already');
  }
  const { allowAlertOpen = false, allowAlertChange = false, expiredAt, type = 'card' } = body;
  const code = randomBytes(18).toString('base64url');
  const terms = { allowAlertOpen, allowAlertChange, expiredAt, type };
  const createdAt = new Date().toISOString();
  return records.insert(LINKS, owner, {
    ...{ ...subject, ...terms, code, status: 'requested' },
    ...{ userId: caller.user.id, createdAt },
  });
}

const orderLink = (call: Call): Row => {
  const { order, owner } = openOrder(call, call.params.orderId);
  if (order.orderStatus === 'canceled' || order.paymentStatus === 'completed')
    throw new Refusal(409, ErrorReferences.ORDER_NOT_EDITABLE, 'Nobody owes anything for this order');
  const link = createLink(call, owner, { orderId: order.id });
  call.records.update(order, { paymentLinks: true });
  return link;
};

const orderLinks = (call: Call) => {
  const { order, owner } = openOrder(call, call.params.orderId);
  return { links: call.records.list(LINKS, owner, { orderId: order.id }) };
};

const invoiceLink: Answer = call => {
  const invoice = ownRecord(call, 'invoices', call.params.invoiceId);
  if (invoice.invoiceStatus !== InvoiceStatus.OPEN)
    throw new Refusal(409, 'invoice/not_payable', 'Nothing is owed on this invoice');
  const link = createLink(call, call.owner, { invoiceId: invoice.id });
  call.records.update(invoice, { paymentLinks: true });
  return link;
};
const invoiceLinks: Answer = call => {
  const { id } = ownRecord(call, 'invoices', call.params.invoiceId);
  return { links: call.records.list(LINKS, call.owner, { invoiceId: id }) };
};

const surchargePolicy: Answer = ({ records, owner }) => {
  const { enabled = false, rate = 0, fixed = 0 } = records.list('surcharge-settings', owner)[0] ?? {};
  return { enabled, rate, fixed };
};

/** Ways to pay besides cards, and the cash in the drawer. */
export const tenders: Family = {
  models: { 'payment-links': OrderPaymentLink },
  rules: {
    'POST BUSINESS_USER_CASH_RECONCILIATION_CREATE': byStaff(call => withCounter(call)(countCash(call))),
    'POST USER_CASH_RECONCILIATION_CREATE': byStaff(call => withCounter(call)(countCash(call))),
    'GET BUSINESS_CASH_RECONCILIATION_RETRIEVE': byStaff(countedCash),
    'GET ORDER_BUSINESS_LIST_CASH_RECONCILIATION_RETRIEVE': byStaff(ordersOfPeriod),
    'POST ORDER_BUSINESS_PAYMENT_LINK': byStaff(orderLink),
    'GET ORDER_BUSINESS_PAYMENT_LINK': byStaff(orderLinks),
    'POST INVOICE_BUSINESS_PAYMENT_LINK': byStaff(invoiceLink),
    'GET INVOICE_BUSINESS_PAYMENT_LINK': byStaff(invoiceLinks),
    'GET BUSINESS_SURCHARGE_POLICY': byStaff(surchargePolicy),
  },
  resources: {
    'cash-reconciliations': byManager(counts),
    'tender-types': byManager({ model: TransactionTenderTypeCustom, list: 'transactionTenderTypesCustom' }),
    'surcharge-settings': byManager({
      model: SurchargeSettings,
      list: 'surchargeSettings',
      single: { fixed: 0, rate: 0, enabled: false },
    }),
    'bank-transfer-informations': byManager({
      model: BankTransferInformation,
      list: 'banksTransferInformation',
      unnamed: true,
    }),
  },
};
