/*
 * Answers requests that look at orders and appointments, and ties those that move them through
 * their states to the functions doing that. Single orders and appointments are opened through
 * openOrder or openService before they are shown, except in quickLook, which finds an order by its
 * reference. Lists of appointments share one path: findServices searches, filters and composes the
 * rows, a caller may filter further, and listed cuts out the page at the end, so that pages are
 * counted over matching rows.
 */
import { type Call, missing, type Rules } from '../../rest/call';
import type { OwnerPath, Row } from '../../rest/records';
import { openOrder } from './access';
import { openService, reschedule, steps, stepTo } from './appointments';
import { cancel, cancelProtected, decide } from './closing';
import { transactionsOf } from './refresh';
import { isPending } from './schedule';
import { isAsked, page, searchRecords } from './search';
import { type Composer, orderView, serviceComposer, transactionView } from './view';

const order = (call: Call): Row => {
  const access = openOrder(call, call.params.orderId);
  return orderView(call.records, access.owner, access.order);
};

/** Whoever has the link sees the order, but neither the customer's details nor the payments. */
function quickLook({ records, query }: Call): Row {
  const [found] = records.list('orders', null, { reference: String(query.get('orderCode')) });
  if (!found) throw missing();
  // The customer and the appointments are taken out of the view and put back reduced. Other fields
  // pass through in shown, so a new private field in orderView has to be taken out here too. The
  // empty transactions must follow the spread to replace the real ones.
  const { requestCustomer, services, ...shown } = orderView(records, records.ownerOf(found.id)!, found);
  return {
    ...shown,
    requestCustomer: requestCustomer && { id: requestCustomer.id, fullName: requestCustomer.fullName },
    services: services.map(({ customer, relatedPersonCustomer, ...service }: Row) => service),
    transactions: [],
  } as Row;
}

function ownership(call: Call) {
  // Reading through order keeps the check that openOrder makes, and an undefined business or user
  // becomes null.
  const { business = null, user = null } = order(call);
  return { business, user };
}

const service = (call: Call): Row => {
  const { service: found, access } = openService(call, call.params.serviceId);
  return serviceComposer(call.records, access.owner)(found);
};

/** The appointments of a span of time, with the people and items that belong to them. */
function findServices({ records, query }: Call, owner: OwnerPath | null, professionalUserId: number | null): Row[] {
  // A null professionalUserId means no filter by professional, and a null owner leaves the search
  // without one.
  const [start, end] = [query.get('startReservedAt'), query.get('endReservedAt')];
  // An absent parameter becomes 0, which switches the filter below off. The revenue center is that
  // of the appointment's order, not of the appointment.
  const revenueCenterId = Number(query.get('revenueCenterId'));
  // Without a fixed owner the rows can belong to several, so each owner gets one composer, reused
  // for its further rows.
  const composers = new Map<OwnerPath, Composer>();
  const compose = (row: Row) => {
    const of = records.ownerOf(row.id)!;
    const composer = composers.get(of) ?? serviceComposer(records, of);
    composers.set(of, composer);
    return composer(row);
  };
  // Composing comes last, so rows that the filters drop cost no lookups of people and items.
  return searchRecords(records, query, { collection: 'services', owner, dateField: 'reservationDate', start, end })
    .filter(one => !professionalUserId || one.professionalUserId === professionalUserId)
    .filter(one => !revenueCenterId || records.get('orders', one.orderId)?.revenueCenterId === revenueCenterId)
    .map(compose);
}

/** What the caller still has ahead, the soonest first. */
const nextServices = (call: Call): Row[] => {
  // The dates are compared as text, which follows time only as long as reservationDate is a UTC
  // string in the same ISO format as now.
  const now = new Date().toISOString();
  return findServices(call, null, call.caller.user.id).filter(one => isPending(one) && one.reservationDate >= now);
};

const named = ({ params, caller }: Call) => (params.userId === 'me' ? caller.user.id : Number(params.userId));
const listed = (call: Call, rows: Row[]) => ({ services: page(rows, call.query, 100) });

/** By status, professional, and words in what is done or for whom. */
function searchServices(call: Call) {
  const { query, owner, caller } = call;
  // A person searches their own appointments across owners; any other account searches its own,
  // whoever serves.
  const isPerson = owner.startsWith('users/');
  const words = (query.get('search') ?? '').trim().toLowerCase();
  // Name and items form one text, so words may run across them: "Ana Roy" with the item "Cut"
  // gives "ana roy cut", which " Roy Cut " finds once trimmed and lowercased. An absent customer
  // adds an empty piece.
  const tells = ({ customer, serviceItems }: Row) =>
    [customer?.fullName, ...serviceItems.map((item: Row) => item.name)].join(' ').toLowerCase();
  const rows = findServices(call, isPerson ? null : owner, isPerson ? caller.user.id : null).filter(
    one =>
      isAsked(query, 'statuses', [one.status]) &&
      isAsked(query, 'professionalUserId', [one.professionalUserId]) &&
      (!words || tells(one).includes(words)),
  );
  return listed(call, rows);
}

/**
 * Each entry of steps becomes a route, 'PUT ' and its key, so a new step needs no line here. As
 * these are spread first below, a route written out there wins over a step of the same key.
 */
const stepRules = Object.fromEntries(Object.entries(steps).map(([key, step]) => [`PUT ${key}`, stepTo(step)])) as Rules;

export const orderStateRules: Rules = {
  ...stepRules,
  'PUT ORDER_SERVICE_RESCHEDULE': reschedule,
  'PUT ORDER_CANCELED': cancel,
  'PUT ORDER_CANCELED_PROTECTED': cancelProtected,
  'PUT ORDER_BUSINESS_STATE': decide,

  'GET ORDER_RETRIEVE': order,
  'GET ORDER_QUICK_LOOK': quickLook,
  'GET ORDER_OWNERSHIP': ownership,
  'GET ORDER_TRANSACTIONS': call => {
    const access = openOrder(call, call.params.orderId);
    return { transactions: transactionsOf(call.records, access.order.id).map(transactionView) };
  },
  'GET ORDER_RELATED_DISCOUNTS': call => {
    const { relatedDiscounts } = openOrder(call, call.params.orderId).order;
    return { relatedDiscounts };
  },

  'GET ORDER_SERVICE_RETRIEVE': service,
  'GET ORDER_SERVICES_RETRIEVE': call => listed(call, findServices(call, null, call.caller.user.id)),
  'GET ORDER_SERVICES_RETRIEVE_NEXT': call => listed(call, nextServices(call)),
  'GET ORDER_BUSINESS_USER_SERVICES_RETRIEVE': call => {
    // Only the exact text 'true' asks for the whole team; otherwise the user in the path counts,
    // where 'me' stands for the caller.
    const isWholeTeam = call.query.get('allBusiness') === 'true';
    return listed(call, findServices(call, call.owner, isWholeTeam ? null : named(call)));
  },
  'GET ORDER_BUSINESS_USER_SERVICES_PROFESSIONAL_RETRIEVE': call =>
    listed(call, findServices(call, call.owner, Number(call.query.get('focusProfessionalId')))),
  'GET SERVICE_BUSINESS_ADVANCED_SEARCH': searchServices,
};
