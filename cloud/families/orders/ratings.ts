/*
 * Stores what staff and customers say of each other after a completed appointment, and lists what
 * the caller may still rate. Both POST rules end in rate, which checks the appointment before it
 * inserts a row. The list asks isRated just as rate does, so an appointment leaves it once that
 * side has spoken.
 */
import { Refusal } from '../../http';
import { type Call, forbidden } from '../../rest/call';
import type { Rules } from '../../rest/family';
import type { Row } from '../../rest/records';
import { done } from '../../rest/shown';
import { type Answer, byCustomerToo, byStaff } from '../../rest/who';
import { openService } from './appointments';
import { requireHandling } from './booking';
import { serviceFields } from './customers';
import { serviceComposer } from './view';

/** What people thought of each other after an appointment. Each side says it once. */
const COLLECTION = 'ratings';
/**
 * Names who is rated, not who rates: staff give the customer_rating.
 */
type Side = 'customer_rating' | 'professional_rating';

/** Nobody is asked about what was longer ago. */
const ASKED_MS = 30 * 24 * 60 * 60 * 1000;
const STARS = [1, 2, 3, 4, 5];

/**
 * Looks at one side alone, so a rating from staff does not use up the customer's.
 */
const isRated = ({ records }: Call, { id }: Row, type: Side) =>
  records.list(COLLECTION, null, { serviceId: id, type }).length > 0;

function rate(call: Call, type: Side) {
  const { records, caller, params, body } = call;
  const { service, access } = openService(call, body.serviceId);
  // The appointment comes from the body and the order from the path, as text, hence Number; the
  // two must belong together.
  if (service.orderId !== Number(params.orderId)) throw forbidden();
  if (type === 'customer_rating') requireHandling(call, access, service);
  const { value, businessValue = null, comment = null, badges = [] } = body;
  // The comparison is strict, so 4.5, "5" or a missing value is refused; businessValue alone may
  // be null.
  if (!STARS.includes(value) || (businessValue !== null && !STARS.includes(businessValue)))
    throw new Refusal(400, 'rating/value', 'A rating has one to five stars');
  if (service.status !== 'completed')
    throw new Refusal(409, 'rating/service_status', 'Only what is finished can be rated');
  if (isRated(call, service, type)) throw new Refusal(409, 'rating/exists', 'This appointment has been rated');
  const { id: serviceId, orderId, professionalUserId, requestUserId, customerId, businessId } = service;
  const about = { serviceId, orderId, professionalUserId, requestUserId, customerId, businessId };
  const createdAt = new Date().toISOString();
  // String comes before slice because the body may hold something other than text; an empty or
  // null comment stays as it is.
  const said = { type, value, businessValue, comment: comment && String(comment).slice(0, 2000), badges };
  records.insert(COLLECTION, access.owner, { ...about, ...said, userId: caller.user.id, createdAt });
}

/** What the caller has not rated yet, the latest first. */
const pending: Answer = call => {
  const { records, caller, query, access } = call;
  const isCustomer = query.get('mode') === 'customer';
  // The sides cross: a customer is matched by requestUserId and owes the professional_rating.
  const [field, type] = isCustomer
    ? (['requestUserId', 'professional_rating'] as const)
    : (['professionalUserId', 'customer_rating'] as const);
  // Compared as text below, which follows time for ISO dates of one format.
  const since = new Date(Date.now() - ASKED_MS).toISOString();
  // Appointments without a requestUserId are left out for both sides. isRated comes last because
  // it searches once for each row that gets that far.
  const services = records
    .list('services', null, { [field]: caller.user.id, status: 'completed' })
    .filter(one => one.requestUserId && (one.endAt ?? one.reservationDate) > since && !isRated(call, one, type))
    .reverse();
  access.enter(`users/${caller.user.id}`);
  return {
    services: services.map(one => {
      // One caller's appointments may have different owners, so each is composed with its own.
      const owner = records.ownerOf(one.id)!;
      access.enter(owner);
      return serviceComposer(records, owner)(one);
    }),
  };
};

/**
 * The route fixes the side; it is not read from the body.
 */
export const ratingRules: Rules = {
  'POST ORDER_RATE_CUSTOMER': byStaff(call => rate(call, 'customer_rating')),
  // Also on the display at the counter, which the team has signed in.
  'POST ORDER_RATE_PROFESSIONAL': byCustomerToo(done, call => rate(call, 'professional_rating')),
  'GET ORDER_SERVICES_PENDING_RATINGS_RETRIEVE': byCustomerToo({ services: serviceFields }, pending),
};
