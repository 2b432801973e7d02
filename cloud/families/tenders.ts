import { randomBytes } from 'node:crypto';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { Refusal } from '../http';
import { type Call, type Rules, recordOf } from '../rest/call';
import type { OwnerPath, Row } from '../rest/records';
import type { Resource } from '../rest/resources';
import { openOrderAsStaff } from './orders/access';
import { page, searchRecords } from './orders/search';

// Counted cash -------------------------------------------------------------------------------------------------------

function countCash(call: Call): Row {
  const { records, owner, body, caller } = call;
  const { orderIds = [], ...count } = body;
  const createdAt = new Date().toISOString();
  const cashReconciliationDetails = orderIds.map((id: unknown) => ({ orderId: openOrderAsStaff(call, id).order.id }));
  const userId = caller.user.id;
  return records.insert('cash-reconciliations', owner, { ...count, userId, cashReconciliationDetails, createdAt });
}

function countedCash(call: Call) {
  const { records, owner, query, caller } = call;
  const isPerson = owner.startsWith('users/');
  const [start, end] = [query.get('startCreatedAt'), query.get('endCreatedAt')];
  const span = {
    collection: 'cash-reconciliations',
    owner: isPerson ? null : owner,
    dateField: 'createdAt',
    start,
    end,
  };
  const rows = searchRecords(records, query, span).filter(one => !isPerson || one.userId === caller.user.id);
  return { cashReconciliations: page(rows, query) };
}

// Payment links ------------------------------------------------------------------------------------------------------

const LINKS = 'payment-links';

/** The page behind a link is the shop's; here it is only known that the customer was sent one. */
function createLink(call: Call, owner: OwnerPath, subject: { orderId: number } | { invoiceId: number }): Row {
  const { records, body } = call;
  const now = new Date().toISOString();
  const isOpen = ({ status, expiredAt }: Row) => !['canceled', 'expired'].includes(status) && expiredAt > now;
  const [name] = Object.keys(subject);
  if (records.list(LINKS, owner, { ...subject }).some(isOpen)) {
    const { ORDER_PAYMENT_LINK_EXISTS, INVOICE_PAYMENT_LINK_EXISTS } = ErrorReferences;
    const reference = name === 'orderId' ? ORDER_PAYMENT_LINK_EXISTS : INVOICE_PAYMENT_LINK_EXISTS;
    throw new Refusal(409, reference, 'There is a link already');
  }
  const { allowAlertOpen = false, allowAlertChange = false, expiredAt, type = 'card' } = body;
  const code = randomBytes(18).toString('base64url');
  const terms = { allowAlertOpen, allowAlertChange, expiredAt, type };
  return records.insert(LINKS, owner, { ...subject, ...terms, code, status: 'requested', createdAt: now });
}

const orderLink = (call: Call): Row => {
  const { order, owner } = openOrderAsStaff(call, call.params.orderId);
  const link = createLink(call, owner, { orderId: order.id });
  call.records.update(order, { paymentLinks: true });
  return link;
};

const orderLinks = (call: Call) => {
  const { order, owner } = openOrderAsStaff(call, call.params.orderId);
  return { links: call.records.list(LINKS, owner, { orderId: order.id }) };
};

const invoiceOf = (call: Call) => {
  const { id } = recordOf(call, 'invoices', call.params.invoiceId);
  return { subject: { invoiceId: id }, owner: call.records.ownerOf(id)! };
};

export const tenderRules: Rules = {
  'POST BUSINESS_USER_CASH_RECONCILIATION_CREATE': countCash,
  'POST USER_CASH_RECONCILIATION_CREATE': countCash,
  'GET BUSINESS_CASH_RECONCILIATION_RETRIEVE': countedCash,
  'POST ORDER_BUSINESS_PAYMENT_LINK': orderLink,
  'GET ORDER_BUSINESS_PAYMENT_LINK': orderLinks,
  'POST INVOICE_BUSINESS_PAYMENT_LINK': call => {
    const { subject, owner } = invoiceOf(call);
    return createLink(call, owner, subject);
  },
  'GET INVOICE_BUSINESS_PAYMENT_LINK': call => {
    const { subject, owner } = invoiceOf(call);
    return { links: call.records.list(LINKS, owner, subject) };
  },
  'GET BUSINESS_SURCHARGE_POLICY': ({ records, owner }) => {
    const { enabled = false, rate = 0, fixed = 0 } = records.list('surcharge-settings', owner)[0] ?? {};
    return { enabled, rate, fixed };
  },
};

export const tenderResources: Record<string, Resource> = {
  'tender-types': { list: 'transactionTenderTypesCustom' },
  'surcharge-settings': { list: 'surchargeSettings', single: { fixed: 0, rate: 0, enabled: false } },
  'bank-transfer-informations': { list: 'banksTransferInformation', unnamed: true },
};
