/*
 * Turns questions about customers, their figures, searches and credit profiles into server calls,
 * and the answers into models. Methods fill a url template through `at` or `atOwner`, then hand
 * the address to the inherited `get`, `post`, `put` or `delete` with a reader that builds the
 * result from the body. Optional limits travel in the query, while dates and owners are part of
 * the address values. The class adds no state of its own, so its methods can be called in any
 * order.
 */
import { buildQueryString } from '@/foundation/requests';
import { SearchRecent } from '@/models/accounts/SearchRecent';
import { User } from '@/models/accounts/User';
import { Business } from '@/models/business/Business';
import { CreditProfile } from '@/models/customers/CreditProfile';
import { Customer, type CustomerOwnerType } from '@/models/customers/Customer';
import { CustomerInsights } from '@/models/insights/CustomerInsights';
import { OperationsInsights } from '@/models/insights/OperationsInsights';
import type { Json } from '@/models/Model';
import { Order } from '@/models/orders/Order';
import { Transaction } from '@/models/payments/Transaction';
import type { ScheduleSegment } from '@/models/schedules/ScheduleSegment';
import { SubscriptionActivityInsights } from '@/models/subscriptions/SubscriptionActivity';
import { ApiCore, type Id } from './core/ApiCore';
import { at, atOwner } from './core/address';
import { list, one, tolerantList } from './core/answers';
import { url } from './urls/customerLists';

/** What a consumer looks for; what is empty limits nothing. */
interface SearchFilters {
  term?: string | null;
  categoryId?: number | null;
  serviceType?: string | null;
  countryId?: number | null;
  latitude?: number | null;
  longitude?: number | null;
}

/** For those who keep a copy of a long list: so many records, those after the last one that they have. */
export interface Part {
  after: number;
  limit: number;
}

/**
 * Readers hold nothing between calls, so one instance serves several methods. `list` maps the
 * named field without a fallback: an answer that lacks `customers` makes the call fail instead of
 * giving an empty list.
 */
const customers = list(Customer, 'customers');
const recents = list(SearchRecent, 'searchRecents');
const operations = one(OperationsInsights);

/**
 * An open end becomes an empty text, so both values are always there for the address.
 * `toISOString` writes UTC: midnight of 1 March 2024 at UTC+1 goes out as
 * 2024-02-29T23:00:00.000Z. An invalid `Date` throws a RangeError before anything is sent.
 */
const period = (from: Date | null, to: Date | null) => ({
  dateFrom: from?.toISOString() ?? '',
  dateTo: to?.toISOString() ?? '',
});
/**
 * Keeps truthy values only: { term: '', categoryId: 7, countryId: null } becomes { categoryId: 7
 * }.
 */
const given = (fields: object) => Object.fromEntries(Object.entries(fields).filter(([, value]) => value));

/** Who buys what, and where else consumers could. */
export class CustomerListsApi extends ApiCore {
  /** All customers of a professional, of one kind. */
  retrieveCustomers(userId: Id, ownerType: CustomerOwnerType, part?: Part) {
    // Without a `part` the spread gives an empty query, so no limit is asked for.
    return this.get(at(url.CUSTOMER_RETRIEVE, { userId, ownerType }), customers, { query: { ...part } });
  }

  retrieveBusinessCustomers(businessId: Id, part?: Part) {
    return this.get(at(url.CUSTOMER_BUSINESS_RETRIEVE, { businessId }), customers, { query: { ...part } });
  }

  // Figures ------------------------------------------------------------------------------------------------------------

  retrieveUserCustomerInsights(userId: Id, ownerBusinessId: Id = null) {
    // A missing user is written as `me`, a missing business as an empty text. `||` also replaces
    // an empty id, whereas `??` replaces null and undefined only.
    const values = { userId: userId || 'me', ownerBusinessId: ownerBusinessId ?? '' };
    return this.get(at(url.USER_STATS_CUSTOMERS, values), one(CustomerInsights));
  }

  retrieveBusinessCustomerInsights(businessId: Id) {
    return this.get(at(url.BUSINESS_STATS_CUSTOMERS, { businessId }), one(CustomerInsights));
  }

  retrieveUserOperationsInsights(
    userId: Id,
    segment: ScheduleSegment,
    currentBusinessId: Id = null,
    from: Date | null = null,
    to: Date | null = null,
  ) {
    // The dates are spread into the address values here, not into the query.
    const values = { userId: userId || 'me', segment, currentBusinessId: currentBusinessId ?? '', ...period(from, to) };
    return this.get(at(url.USER_STATS_OPERATIONS, values), operations);
  }

  retrieveBusinessOperationsInsights(
    businessId: Id,
    segment: ScheduleSegment,
    from: Date | null = null,
    to: Date | null = null,
  ) {
    return this.get(at(url.BUSINESS_STATS_OPERATIONS, { businessId, segment, ...period(from, to) }), operations);
  }

  retrieveBusinessProfessionalOperationsInsights(
    businessId: Id,
    professionalUserId: Id,
    segment: ScheduleSegment,
    from: Date | null = null,
    to: Date | null = null,
    revenueCenterId: Id = null,
  ) {
    // Unlike the calls for a user, this one has no `me` to fall back on: the professional must be
    // named. The revenue center is the one limit that goes into the query.
    const values = { businessId, professionalUserId, segment, ...period(from, to) };
    return this.get(at(url.BUSINESS_PROFESSIONAL_STATS_OPERATIONS, values), operations, {
      query: buildQueryString({ revenueCenterId }),
    });
  }

  retrieveUserSubscriptionInsights(userId: Id, ownerBusinessId: Id = null) {
    const values = { userId: userId || 'me', ownerBusinessId: ownerBusinessId ?? '' };
    return this.get(at(url.USER_STATS_SUBSCRIPTIONS, values), one(SubscriptionActivityInsights));
  }

  retrieveBusinessSubscriptionInsights(businessId: Id) {
    return this.get(at(url.BUSINESS_STATS_SUBSCRIPTIONS, { businessId }), one(SubscriptionActivityInsights));
  }

  // What consumers find ------------------------------------------------------------------------------------------------

  retrieveSearchRecents(userId: Id) {
    return this.get(at(url.SEARCH_RECENT_RETRIEVE, { userId }), recents);
  }

  /** Answers all that were searched for lately. */
  createSearchRecent(userId: Id, { term, visitedUser, visitedBusiness }: SearchRecent) {
    // Of a visited user or business only the id is sent; whichever was not visited stays
    // undefined.
    const body = { term, visitedUserId: visitedUser?.id, visitedBusinessId: visitedBusiness?.id };
    return this.post(at(url.SEARCH_RECENT_CREATE, { userId }), body, recents);
  }

  /** Forgets all of them. */
  deleteSearchRecents(userId: Id) {
    // Shares its address with the reading call; only the HTTP method differs. The answer must
    // still carry `searchRecents`, even if empty, or reading it throws.
    return this.delete(at(url.SEARCH_RECENT_RETRIEVE, { userId }), recents);
  }

  retrieveAdvancedSearch(filters: SearchFilters) {
    // One answer is split into two typed lists. Both fields must be there: a search without hits
    // needs empty arrays.
    const read = (answer: Json) => ({
      users: list(User, 'users')(answer),
      businesses: list(Business, 'businesses')(answer),
    });
    return this.get(at(url.SEARCH_ADVANCED, {}), read, { query: given(filters) });
  }

  retrieveExplore(userId: Id, latitude?: number | null, longitude?: number | null) {
    const read = (answer: Json) => ({
      popularProfessionals: list(User, 'popularProfessionals')(answer),
      highlightedBusinesses: list(Business, 'highlightedBusinesses')(answer),
      recentBusinesses: list(Business, 'recentBusinesses')(answer),
      nearBusinesses: list(Business, 'nearBusinesses')(answer),
    });
    return this.get(at(url.USER_EXPLORE_CUSTOMER, { userId }), read, { query: given({ latitude, longitude }) });
  }

  /** What the consumer has bought herself. */
  retrieveCustomerStats(userId: Id) {
    // The two figures are passed on as they came, without a model. What is left of the body goes
    // into `lists`, from which orders and transactions are read.
    return this.get(at(url.USER_STATS_CUSTOMER, { userId }), ({ rewardBalance, last6Months, ...lists }: Json) => ({
      rewardBalance,
      last6Months,
      orders: list(Order, 'orders')(lists),
      transactions: list(Transaction, 'transactions')(lists),
    }));
  }

  // Buying on account --------------------------------------------------------------------------------------------------

  retrieveCreditProfiles(userId: Id, businessId: Id) {
    const address = atOwner(url.CREDIT_PROFILE_USER_LIST, { userId, businessId });
    // Takes { creditProfiles: [a] } as well as a bare [a], and gives an empty list for {} or null.
    // A caller therefore cannot tell an unexpected answer from a customer without profiles.
    return this.get(address, tolerantList(CreditProfile, 'creditProfiles'));
  }

  retrieveCreditProfile(userId: Id, businessId: Id, creditProfileId: Id) {
    const address = atOwner(url.CREDIT_PROFILE_USER_RETRIEVE, { userId, businessId, creditProfileId });
    return this.get(address, one(CreditProfile));
  }

  createCreditProfile(userId: Id, businessId: Id, profile: CreditProfile) {
    return this.post(atOwner(url.CREDIT_PROFILE_USER_CREATE, { userId, businessId }), profile, one(CreditProfile));
  }

  updateCreditProfile(userId: Id, businessId: Id, creditProfileId: Id, profile: CreditProfile) {
    const address = atOwner(url.CREDIT_PROFILE_USER_UPDATE, { userId, businessId, creditProfileId });
    // The id in the address comes from the argument and is not compared with the profile's own.
    // The result is a new model read from the answer, not the object that was passed in.
    return this.put(address, profile, one(CreditProfile));
  }
}
