/*
 * Fetches the figures and lists behind homes, calendars and earnings pages, and manages calendars
 * that are connected from elsewhere. A typical method picks an address template, fills it with ids
 * or dates, and passes a reader that turns the JSON answer into models and fills gaps. `readHome`,
 * `readCalendar`, `readTransactions` and `readEarnings` each serve several methods, so a change to
 * one reaches all of its callers. Narrowing options travel as a query, either among the address
 * values or beside the reader.
 */
import { readDate } from '@/foundation/format/readDate';
import { buildQueryString } from '@/foundation/requests';
import { User } from '@/models/accounts/User';
import { toAmount } from '@/models/amounts';
import {
  type ConnectedCalendar,
  parseCalendarEventBlocks,
  parseCalendarValidation,
  parseConnectedCalendar,
  parseConnectedCalendars,
} from '@/models/calendar/externalCalendar';
import type { Json } from '@/models/Model';
import { Order } from '@/models/orders/Order';
import { Service, ServiceStatus } from '@/models/orders/Service';
import { ServiceResource } from '@/models/orders/ServiceResource';
import { BatchTransaction } from '@/models/payments/BatchTransaction';
import { PaymentRequeriment } from '@/models/payments/PaymentRequeriment';
import { Transaction } from '@/models/payments/Transaction';
import type { TransactionTenderType } from '@/models/payments/TransactionTender';
import { TransactionTransfer } from '@/models/payments/TransactionTransfer';
import type { Currency } from '@/models/places/Currency';
import { Schedule } from '@/models/schedules/Schedule';
import type { ScheduleSegment } from '@/models/schedules/ScheduleSegment';
import { ApiCore, type Call, type Code, type Id } from './core/ApiCore';
import { at } from './core/address';
import { list, listOrNone, nothing, one } from './core/answers';
import { url } from './urls/dashboards';

/** The figures of a whole home take the server a while. */
const HOME_MS = { timeout: 60_000 };

/** What the home is to show; each field that is set reaches the server under its name. */
interface HomeOptions {
  /** The colleague whose sales the chart shows. */
  chartFocusUserId?: number | null;
  allBusiness?: boolean;
  appointments?: boolean;
  terminalId?: number | null;
  /**
   * Lets callers pass further options without a change here; they all go through
   * `buildQueryString`.
   */
  [option: string]: unknown;
}

/** The working hours of today; both ends are null on a day off. */
export interface Today {
  status: 'available' | 'unavailable' | 'unknown';
  start: Date | null;
  end: Date | null;
  workingDays?: unknown[] | null;
}

interface CatalogCounts {
  categoriesCount: number;
  /** Performed at the business, and at the customer's address. */
  localItemsCount: number;
  onsiteItemsCount: number;
  productItemsCount: number;
}

/** Cars washed for money, and on a membership. */
interface WashCounts {
  itemWashOrdersCount: number | null;
  subscriptionWashOrdersCount: number | null;
}

/** How many there are in each status. */
export interface StatusCounts {
  total: number;
  types: { status: string; quantity: number }[];
}

/** The sales of one hour. */
export interface HourSales {
  date: string;
  hourFrom: number;
  hourTo: number;
  sales: {
    tenderType: TransactionTenderType;
    customTypeId: number | null;
    customTypeName: string | null;
    /**
     * Left out altogether when it does not apply, so test it for truth rather than compare it with
     * false.
     */
    cardExternalTerminal?: boolean;
    amount: number;
  }[];
  voidAmount: number;
  refundAmount: number;
}

/** What one member of the team has brought in. */
export interface ProfessionalEarnings {
  /**
   * Null when the row in the answer has no user, so check it before showing a name.
   */
  user: User | null;
  amount: number;
  quantity: number;
  currency: Currency | null;
  tipQuantity: number;
  commissionQuantity: number;
}

/** What one member of the team did in a period, and what she got for it. */
export interface ProfessionalWork {
  /**
   * Null can stand in each of these figures, and `readBreakdown` does not replace it with 0.
   */
  totalEarnings: number | null;
  tipsReceived: number | null;
  commission: number | null;
  grossServicesTotal: number | null;
  averageEarningsPerOrder: number | null;
  ordersHandled: number | null;
  totalServicesProvided: number | null;
  commissionedServicesCount: number | null;
  nonCommissionedServicesCount: number | null;
}

interface CalendarPeriod {
  from: Date;
  to: Date;
  businessId?: Id;
  /** Where the events come from: `external` for calendars kept elsewhere. */
  source?: string | null;
  /** Only one's own. */
  owned?: boolean;
}

const services = listOrNone(Service, 'services');
const requeriments = listOrNone(PaymentRequeriment, 'requeriments');
const transfers = list(TransactionTransfer, 'transactionTransfers');
/**
 * One object serves every dashboard without counts, and orders and services may both point to it
 * in the same answer. Treat it as read-only: an entry added to its `types` would show up in later
 * dashboards too.
 */
const none: StatusCounts = { total: 0, types: [] };

/** From when to when the figures of today count. */
const readToday = (today: Json) => ({ ...today, start: readDate(today.start), end: readDate(today.end) }) as Today;

/**
 * Takes four parts out by name and leaves the rest in `lists`, where the list readers find theirs
 * by key. `catalog` and `washes` pass through unread. `today` must be present, because `readToday`
 * reads its ends at once.
 */
const readHome = ({ catalog, counts, washes, today, ...lists }: Json) => ({
  catalog,
  counts: counts as StatusCounts,
  washes,
  today: readToday(today),
  services: services(lists),
  orders: listOrNone(Order, 'orders')(lists),
  requeriments: requeriments(lists),
});

/**
 * Without counts in the answer, each value of `ServiceStatus` gets a quantity of 0, so that a page
 * still has an entry to draw for it. `none` would give an empty list instead. The fallback is
 * built anew for each answer, so it is not shared.
 */
const readCalendarSummary = (answer: Json) => ({
  services: services(answer),
  counts: (answer.counts ?? {
    total: 0,
    types: Object.values(ServiceStatus).map(status => ({ status, quantity: 0 })),
  }) as StatusCounts,
});

/**
 * Null means that the server sent no list, while an empty list stays empty, so the two can be told
 * apart. An hour without `hourTo` ends one after its start: `hourFrom` 9 gives 10, and 23 gives
 * 24, not 0. Missing sales become an empty list. `customTypeId` is tested before it is converted,
 * because `Number(null)` is 0 and would look like an id.
 */
export const parseTransactionsChartData = (hours: unknown): HourSales[] | null =>
  !Array.isArray(hours)
    ? null
    : hours.map(({ date, hourFrom, hourTo, sales, voidAmount, refundAmount }: Json) => ({
        date: String(date ?? ''),
        hourFrom: toAmount(hourFrom),
        hourTo: Number(hourTo ?? toAmount(hourFrom) + 1),
        sales: (Array.isArray(sales) ? sales : []).map(
          ({ tenderType, customTypeId, customTypeName, cardExternalTerminal, amount }: Json) => ({
            tenderType,
            customTypeId: customTypeId == null ? null : Number(customTypeId),
            customTypeName: customTypeName ?? null,
            ...(cardExternalTerminal && { cardExternalTerminal }),
            amount: toAmount(amount),
          }),
        ),
        voidAmount: toAmount(voidAmount),
        refundAmount: toAmount(refundAmount),
      }));

/**
 * Missing parts get a fixed value: null for catalog, day, washes and batch, empty counts for
 * orders and services. `isClockLate` has to be exactly true, so a missing flag or the text "true"
 * reads as false.
 */
const readDashboard = ({ catalog, today, washes, batch, ...answer }: Json) => ({
  catalog: (catalog ?? null) as CatalogCounts | null,
  today: today ? readToday(today) : null,
  orderCounts: (answer.orderCounts ?? none) as StatusCounts,
  serviceCounts: (answer.serviceCounts ?? none) as StatusCounts,
  requeriments: requeriments(answer),
  /** The server books what is sold now as older than it is. */
  isClockLate: answer.isClockLate === true, // assumed
  washes: (washes ?? null) as WashCounts | null,
  todayWallResources: listOrNone(ServiceResource, 'todayWallResources')(answer),
  batch: batch ? one(BatchTransaction)(batch) : null,
  transactionsChartData: parseTransactionsChartData(answer.transactionsChartData),
});

/**
 * Serves the user's own, the public and the business calendar. `memberSchedules` is not read here;
 * the method that needs it adds it. `today` must be present.
 */
const readCalendar = ({ today, schedule, ...answer }: Json) => ({
  today: readToday(today),
  services: list(Service, 'services')(answer),
  schedule: one(Schedule)(schedule),
});

/** The hours of everybody who has any. */
const readMemberSchedules = (members: unknown) =>
  (Array.isArray(members) ? members : [])
    .filter(({ userId, schedule }) => schedule && Number.isFinite(Number(userId)))
    .map(({ userId, schedule }) => ({ userId: Number(userId), schedule: one(Schedule)(schedule) }));

/**
 * A missing `professionalSummary` gives an empty list. The user becomes a model, while amounts and
 * quantities pass as they came, without `toAmount`.
 */
const readEarnings = ({ professionalSummary }: Json): ProfessionalEarnings[] =>
  (professionalSummary ?? []).map(({ user, amount, quantity, currency, tipQuantity, commissionQuantity }: Json) => ({
    user: user ? one(User)(user) : null,
    amount,
    quantity,
    currency,
    tipQuantity,
    commissionQuantity,
  }));

/**
 * The transactions become models and the five summaries are handed over as they came. Whatever
 * else the answer holds is dropped, so a new figure reaches the pages only once it is named here.
 */
const readTransactions = ({ last6Months, balance, summary, breakdown, orderItemSummaries, ...answer }: Json) => ({
  transactions: list(Transaction, 'transactions')(answer),
  last6Months,
  balance,
  summary,
  breakdown,
  orderItemSummaries,
});

/**
 * An answer without a breakdown gives undefined, not an error.
 */
const readBreakdown = ({ breakdown }: Json) => breakdown;

/**
 * `toISOString` writes UTC: midnight of 1 March at five hours behind UTC goes out as 05:00 on 1
 * March. Nothing is rounded to whole days, so pass the exact moments. An invalid date throws a
 * RangeError before a request is made.
 */
const period = (from: Date, to: Date) => ({ dateFrom: from.toISOString(), dateTo: to.toISOString() });

/** Limits figures to one place or one person. */
const limitedTo = (revenueCenterId: Id, professionalUserId?: Id) => ({
  query: buildQueryString({
    revenueCenterId: revenueCenterId || null,
    professionalUserId: professionalUserId || null,
  }),
});

/** What a home, a calendar and the earnings pages show at a glance. */
export class DashboardsApi extends ApiCore {
  // Home ---------------------------------------------------------------------------------------------------------------

  retrieveUserProfessionalHome(userId: Id, businessId: Id, options: HomeOptions = {}) {
    // Without a user id, "me" takes its place in the address; because of `||`, an id of 0 does the
    // same.
    const values = { userId: userId || 'me', businessId, query: buildQueryString(options) };
    // A business id picks the home within that business; null, undefined and 0 pick the user's own
    // home. The methods below that accept a missing business choose in the same way.
    const address = at(businessId ? url.USER_BUSINESS_HOME_PROFESSIONAL : url.USER_HOME_PROFESSIONAL, values);
    return this.get(address, readHome, HOME_MS);
  }

  retrieveUserProfessionalCalendarSummary(userId: Id, businessId: Id, options: HomeOptions = {}) {
    const values = { userId: userId || 'me', businessId, query: buildQueryString(options) };
    const address = at(businessId ? url.USER_BUSINESS_HOME_CALENDAR_SUMMARY : url.USER_HOME_CALENDAR_SUMMARY, values);
    return this.get(address, readCalendarSummary, HOME_MS);
  }

  /** Several parts of the home ask for it at once and share one answer. */
  retrieveUserProfessionalHomeDashboard(userId: Id, businessId: Id, options: HomeOptions = {}) {
    const values = { userId: userId || 'me', businessId, query: buildQueryString(options) };
    const address = at(businessId ? url.USER_BUSINESS_HOME_DASHBOARD : url.USER_HOME_DASHBOARD, values);
    return this.get(address, readDashboard, HOME_MS);
  }

  retrieveUserProfessionalHomeSales(userId: Id, businessId: Id) {
    const values = { userId: userId || 'me', businessId };
    // Read by `readHome`, so this answer must carry `today` as well.
    return this.get(at(businessId ? url.USER_BUSINESS_HOME_SALES : url.USER_HOME_SALES, values), readHome, HOME_MS);
  }

  // Calendars ----------------------------------------------------------------------------------------------------------

  /** One's own appointments, with the hours of the colleagues. */
  retrieveUserProfessionalCalendar(
    userId: Id,
    businessId: Id,
    options: object = {},
    kept: Pick<Call, 'keep' | 'mayRecall'> = {},
  ) {
    const values = { userId: userId || 'me', businessId };
    const address = at(businessId ? url.BUSINESS_USER_CALENDAR_PROFESSIONAL : url.USER_CALENDAR_PROFESSIONAL, values);
    // Adds the colleagues' hours to what the shared reader gives. Members without a schedule, or
    // whose id is no number, are left out: "12" becomes 12, "abc" is dropped.
    const read = (answer: Json) => ({
      ...readCalendar(answer),
      memberSchedules: readMemberSchedules(answer.memberSchedules),
    });
    // `kept` is spread last, but its type admits just `keep` and `mayRecall`, so it is not meant
    // to replace the query.
    return this.get(address, read, { query: buildQueryString(options), ...kept });
  }

  retrieveUserProfessionalCalendarPublic(businessCode: Code, userCode: Code) {
    return this.get(at(url.BUSINESS_USER_CALENDAR_PROFESSIONAL_PUBLIC, { businessCode, userCode }), readCalendar);
  }

  retrieveBusinessCalendar(userId: Id, businessId: Id) {
    return this.get(at(url.BUSINESS_USER_CALENDAR_BUSINESS, { userId, businessId }), readCalendar);
  }

  // Calendars kept elsewhere -------------------------------------------------------------------------------------------

  listConnectedCalendars(userId: Id, businessId?: Id) {
    const query = buildQueryString({ businessId: businessId || null });
    return this.get(at(url.USER_CALENDARS, { userId }), parseConnectedCalendars, { query });
  }

  createConnectedCalendar(userId: Id, calendar: Partial<ConnectedCalendar>) {
    return this.post(at(url.USER_CALENDARS, { userId }), calendar, parseConnectedCalendar);
  }

  updateConnectedCalendar(userId: Id, calendarId: Id, fields: Partial<ConnectedCalendar>) {
    return this.put(at(url.USER_CALENDAR, { userId, calendarId }), fields, parseConnectedCalendar);
  }

  syncConnectedCalendar(userId: Id, calendarId: Id) {
    // The body is empty because the address already names the calendar.
    return this.post(at(url.USER_CALENDAR_SYNC, { userId, calendarId }), {}, parseConnectedCalendar);
  }

  /** Compares the events with the appointments. */
  validateConnectedCalendarEvents(userId: Id, businessId: Id = null) {
    // The default is null rather than undefined, since JSON drops keys that are undefined.
    return this.post(at(url.USER_CALENDARS_VALIDATE, { userId }), { businessId }, parseCalendarValidation);
  }

  deleteConnectedCalendar(userId: Id, calendarId: Id) {
    return this.delete(at(url.USER_CALENDAR, { userId, calendarId }), nothing);
  }

  listCalendarEvents(userId: Id, { from, to, businessId, source, owned }: CalendarPeriod) {
    const dates = { from: from.toISOString(), to: to.toISOString() };
    // False becomes null, just as a missing `owned` does, so both ask for the same events.
    const query = buildQueryString({ ...dates, businessId, source, owned: owned || null });
    return this.get(at(url.USER_CALENDAR_EVENTS, { userId }), parseCalendarEventBlocks, { query });
  }

  // Earnings -----------------------------------------------------------------------------------------------------------

  retrieveUserProfessionalTransactions(userId: Id, segment: ScheduleSegment, currentBusinessId: Id = null) {
    const values = { userId: userId || 'me', segment, currentBusinessId: currentBusinessId ?? '' };
    return this.get(at(url.USER_TRANSACTIONS_PROFESSIONAL, values), readTransactions);
  }

  retrieveBusinessProfessionalTransactions(businessId: Id, segment: ScheduleSegment) {
    // The answer is read twice: `readTransactions` drops `professionalSummary`, so `readEarnings`
    // has to take it from the untouched answer.
    return this.get(at(url.BUSINESS_USER_TRANSACTIONS_PROFESSIONAL, { businessId, segment }), (answer: Json) => ({
      ...readTransactions(answer),
      professionalSummary: readEarnings(answer),
    }));
  }

  retrieveUserTransactionsBreakdown(userId: Id, from: Date, to: Date) {
    const values = { userId: userId || 'me', ...period(from, to) };
    return this.get(at(url.PAYMENT_USER_TRANSACTIONS_BREAKDOWN_RETRIEVE, values), readBreakdown);
  }

  retrieveUserTransactionsBreakdownWithSegment(userId: Id, segment: ScheduleSegment) {
    const values = { userId: userId || 'me', segment };
    return this.get(at(url.PAYMENT_USER_TRANSACTIONS_BREAKDOWN_SEGMENT_RETRIEVE, values), readBreakdown);
  }

  retrieveBusinessTransactionsBreakdown(
    businessId: Id,
    from: Date,
    to: Date,
    revenueCenterId: Id = null,
    professionalUserId: Id = null,
  ) {
    const address = at(url.PAYMENT_BUSINESS_TRANSACTIONS_BREAKDOWN_RETRIEVE, { businessId, ...period(from, to) });
    // Both limits are optional, and 0 counts as no limit. They go into the query, while the dates
    // belong to the address values.
    return this.get(address, readBreakdown, limitedTo(revenueCenterId, professionalUserId));
  }

  retrieveBusinessTransactionsBreakdownWithSegment(businessId: Id, segment: ScheduleSegment) {
    const address = at(url.PAYMENT_BUSINESS_TRANSACTIONS_BREAKDOWN_SEGMENT_RETRIEVE, { businessId, segment });
    return this.get(address, readBreakdown);
  }

  retrieveTransactionsBreakdownExtended(
    businessId: Id,
    professionalUserId: Id,
    from: Date,
    to: Date,
    revenueCenterId: Id = null,
  ): Promise<ProfessionalWork> {
    // The person is part of the address here, so `limitedTo` gets the place alone.
    const values = { businessId, professionalUserId, ...period(from, to) };
    const address = at(url.PAYMENT_BUSINESS_TRANSACTIONS_PROFESSIONAL_EXTENDED, values);
    // The breakdown is handed over unchecked; `ProfessionalWork` describes what the server is
    // expected to send.
    return this.get(address, readBreakdown, limitedTo(revenueCenterId));
  }

  /** The tips and commissions behind a payout; of all members when nobody is named. */
  retrievePaymentPayoutDetailProfessional(
    businessId: Id,
    professionalUserId: Id,
    from: Date,
    to: Date,
    revenueCenterId: Id = null,
  ) {
    // `??` turns undefined into null but keeps an id of 0, unlike the `||` in `limitedTo`.
    const values = { businessId, professionalUserId: professionalUserId ?? null, ...period(from, to) };
    return this.get(
      at(url.PAYMENT_BUSINESS_PAYOUT_PROFESSIONAL_DETAILS, values),
      transfers,
      limitedTo(revenueCenterId),
    );
  }

  retrieveBusinessProfessionalSummary(businessId: Id, from: Date, to: Date, revenueCenterId: Id = null) {
    const address = at(url.BUSINESS_USER_TRANSACTIONS_SUMMARY, { businessId, ...period(from, to) });
    return this.get(address, readEarnings, limitedTo(revenueCenterId));
  }

  retrieveBusinessProfessionalSummaryWithSegment(businessId: Id, segment: ScheduleSegment) {
    // Takes no place to narrow by; `revenueCenterId` needs the variant with dates above.
    return this.get(at(url.BUSINESS_USER_TRANSACTIONS_SUMMARY_SEGMENT, { businessId, segment }), readEarnings);
  }
}
