/*
 * Maps request keys such as "GET ORDER_RETRIEVE" to answers that show orders and appointments or
 * move them along, and describes the appointment list as a resource for managers. A single order
 * is resolved through readOrder and an appointment through openService; the account that comes
 * back then decides which view composes the row. The lists go through listOf with one shared
 * description and differ in their filter and in the accounts they cover. Apart from the quick
 * look, rules are wrapped for staff alone or for customers too, and the latter are given the
 * fields to show.
 */
import { Service } from '@/models/orders/Service';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { businessFields, personFields } from '../identity/people';
import { accountsOf, type Call, missing } from '../rest/call';
import type { Family, Rules } from '../rest/family';
import type { OwnerPath, Row } from '../rest/records';
import { listOf, type Resource } from '../rest/resources';
import type { Where } from '../rest/search';
import { done, shown } from '../rest/shown';
import { type Answer, byAnybody, byCustomerToo, byManager, byStaff } from '../rest/who';
import { invoiceForCustomer } from './fiscal/onPdf';
import { readOrder } from './orders/access';
import { openService, reschedule, type Step, steps, stepTo } from './orders/appointments';
import { cancel, cancelProtected, decide, promiseReady } from './orders/closing';
import {
  relatedDiscounts as discountsOfOrder,
  orderFields,
  paymentFields,
  quickLookFields,
  serviceFields,
} from './orders/customers';
import { ratingRules } from './orders/ratings';
import { transactionsOf } from './orders/refresh';
import { OVER } from './orders/schedule';
import { serviceResourceRules, serviceResources } from './orders/serviceResources';
import { type Composer, orderView, serviceComposer, transactionView } from './orders/view';

/**
 * Goes through readOrder instead of fetching the id from the path directly, because the view needs
 * the owner that comes with the access. The ownership answer builds on this row, so a field
 * dropped from orderView would be missing there as well.
 */
const order = (call: Call): Row => {
  const access = readOrder(call, call.params.orderId);
  return orderView(call.records, access.owner, access.order);
};

const quickLook: Answer = ({ records, query }) => {
  // There is no account to search in yet, only a code, so null stands where other calls name the
  // owner. The owner is then derived from the order found. An absent parameter becomes the text
  // "null" through String, and of several matches the first one counts.
  const [found] = records.list('orders', null, { reference: String(query.get('orderCode')) });
  if (!found) throw missing();
  const owner = records.ownerOf(found.id)!;
  return { ...orderView(records, owner, found), ownInvoice: invoiceForCustomer(records, owner, found.id) };
};

/**
 * The defaults turn an undefined business or user into null, so both keys are present in the
 * answer whichever kind of account owns the order.
 */
function ownership(call: Call) {
  const { business = null, user = null } = order(call);
  return { business, user };
}

const service = (call: Call): Row => {
  const { service: found, access } = openService(call, call.params.serviceId);
  return serviceComposer(call.records, access.owner)(found);
};

/** The appointments of several accounts may stand in one list. */
function composeServices({ records }: Call) {
  // Lives as long as one list: compose is called with the request and hands back the function for
  // its rows. A hundred rows from two accounts therefore build two composers, not a hundred.
  const composers = new Map<OwnerPath, Composer>();
  return (row: Row) => {
    const owner = records.ownerOf(row.id)!;
    const compose = composers.get(owner) ?? serviceComposer(records, owner);
    composers.set(owner, compose);
    return compose(row);
  };
}

/**
 * Shared by every appointment list here, so a change to its filters, order or page size reaches
 * the personal lists, the team lists and the managers' resource alike.
 */
const services: Resource = {
  model: Service,
  list: 'services',
  readOnly: true,
  secret: true,
  theirs: { by: 'professionalUserId', unless: Permission.VIEW_ALL_APPOINTMENTS },
  search: ['customerId>customers.fullName', 'serviceItems[].name'],
  filters: [
    'reservationDate as reservedAt',
    'status',
    'professionalUserId',
    'customerId',
    'orderId>orders.revenueCenterId as revenueCenterId',
  ],
  order: ['reservationDate'],
  page: 100,
  links: ['professionalUserId', 'requestUserId', 'orderId'],
  compose: composeServices,
};

/** Those of the caller, for whichever account. */
const ownServices = (call: Call, where: Where = {}) =>
  listOf(call, 'services', services, {
    where: { professionalUserId: call.caller.user.id, ...where },
    owners: accountsOf(call.caller),
  });

/** What the caller still has ahead, the soonest first. */
const nextServices: Answer = call =>
  ownServices(call, { status: { not: OVER }, reservationDate: { from: new Date().toISOString() } });

/**
 * "me" stands for the caller, anything else is read as a number. With allBusiness exactly "true"
 * the person in the path is ignored and the filter is empty; any other value, such as "1", keeps
 * it.
 */
const servicesOfTeam: Answer = call => {
  const { params, query, caller } = call;
  const professionalUserId = params.userId === 'me' ? caller.user.id : Number(params.userId);
  const where: Where = query.get('allBusiness') === 'true' ? {} : { professionalUserId };
  return listOf(call, 'services', services, { where });
};

const servicesOfProfessional: Answer = call =>
  listOf(call, 'services', services, {
    where: { professionalUserId: Number(call.query.get('focusProfessionalId')) },
  });

/**
 * A call on a personal account has no single business to search, so it lists the caller's own
 * appointments across her accounts. A call on a business searches that one.
 */
const searchServices: Answer = call =>
  call.owner.startsWith('users/') ? ownServices(call) : listOf(call, 'services', services);

const ruleOfStep = (step: Step) => (step.byCustomer ? byCustomerToo(done, stepTo(step)) : byStaff(stepTo(step)));
/**
 * Each entry of steps becomes a rule under its own key with PUT before it. These are spread first
 * into the rules below, so a rule written out there under the same key would replace the one made
 * here.
 */
const stepRules: Rules = Object.fromEntries(
  Object.entries(steps).map(([key, step]) => [`PUT ${key}`, ruleOfStep(step)]),
);

const payments: Answer = call => {
  const { order } = readOrder(call, call.params.orderId);
  return { transactions: transactionsOf(call.records, order.id).map(transactionView) };
};
/**
 * Hands on the discounts as the order keeps them, without composing the whole view.
 */
const relatedDiscounts: Answer = call => {
  const { relatedDiscounts } = readOrder(call, call.params.orderId).order;
  return { relatedDiscounts };
};

/** Orders and appointments on their way, as staff and customers follow them. */
export const orderStates: Family = {
  rules: {
    ...stepRules,
    ...serviceResourceRules,
    ...ratingRules,
    'PUT ORDER_SERVICE_RESCHEDULE': byCustomerToo(done, reschedule),
    'PUT ORDER_CANCELED': byCustomerToo(done, cancel),
    'PUT ORDER_CANCELED_PROTECTED': byCustomerToo(done, cancelProtected),
    'PUT ORDER_BUSINESS_STATE': byStaff(decide),
    'PUT ORDER_UPDATE_READY_TIME': byStaff(promiseReady),

    'GET ORDER_RETRIEVE': byCustomerToo(orderFields, order),
    'GET ORDER_QUICK_LOOK': byAnybody(quickLookFields, quickLook),
    'GET ORDER_OWNERSHIP': byCustomerToo(shown('', { business: businessFields, user: personFields }), ownership),
    'GET ORDER_TRANSACTIONS': byCustomerToo({ transactions: paymentFields }, payments),
    'GET ORDER_RELATED_DISCOUNTS': byCustomerToo(shown('', { relatedDiscounts: discountsOfOrder }), relatedDiscounts),

    'GET ORDER_SERVICE_RETRIEVE': byCustomerToo(serviceFields, service),
    'GET ORDER_SERVICES_RETRIEVE': byStaff(call => ownServices(call)),
    'GET ORDER_SERVICES_RETRIEVE_NEXT': byStaff(nextServices),
    'GET ORDER_BUSINESS_USER_SERVICES_RETRIEVE': byStaff(servicesOfTeam),
    'GET ORDER_BUSINESS_USER_SERVICES_PROFESSIONAL_RETRIEVE': byStaff(servicesOfProfessional),
    'GET SERVICE_BUSINESS_ADVANCED_SEARCH': byStaff(searchServices),
  },
  resources: {
    services: byManager(Permission.VIEW_ALL_APPOINTMENTS, services),
    ...serviceResources,
  },
};
