import { ConnectionManager } from '@/api/ConnectionManager';
import { list } from '@/api/core/answers';
import { DashboardsApi, type StatusCounts } from '@/api/dashboards';
import { askedFor } from '@/features/schedules/bookedWithin';
import { endOfDay, startOfDay } from '@/foundation/format/dates';
import { daysInShop, shownInShop } from '@/foundation/format/shopDays';
import { User } from '@/models/accounts/User';
import type { Business } from '@/models/business/Business';
import { isExternalMonthEvent } from '@/models/calendar/externalCalendar';
import { Service, ServiceStatus } from '@/models/orders/Service';
import type { Schedule } from '@/models/schedules/Schedule';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { datesOfPeriod, type PeriodSelection } from '@/ui/controls/OperationsPeriodSelectorComponent';
import { getMonthGridWeeks } from '../monthWeeks';

/** Whose calendar it is: a professional's own, or that of the whole business. */
export type Account = User | Business;

export interface Summary {
  services: Service[];
  counts: StatusCounts;
}

const client = () => ConnectionManager.getInstance(DashboardsApi);

/** Appointments by their day in the shop. */
export type Days = Map<number, Service[]>;

const byTime = (one: Service, other: Service) =>
  Number(one.getProjectedStartDate()) - Number(other.getProjectedStartDate()) || Number(one.id) - Number(other.id);

/** Whoever has canceled leaves her time to others. */
function sortByDay(services: readonly Service[]): Days {
  const byDay: Days = new Map();
  for (const service of services) {
    const start = service.startAt ?? service.reservationDate;
    if (!start || service.status === ServiceStatus.CANCELED) continue;
    const day = startOfDay(shownInShop(start)).getTime();
    const others = byDay.get(day);
    if (others) others.push(service);
    else byDay.set(day, [service]);
  }
  for (const day of byDay.values()) day.sort(byTime);
  return byDay;
}

/** The appointments of the months that somebody has looked at, and the hours of those who serve them. */
export class CalendarData {
  /** Replaced, never changed, so that drawings know when it is another one. */
  services: readonly Service[] = [];
  schedule: Schedule | null = null;
  memberSchedulesByUser = new Map<number, Schedule>();
  private days?: { services: readonly Service[]; byDay: Days };
  private months = new Set<string>();
  /** Of these months something has changed since they were read. */
  private stale = new Set<string>();
  /** The network is gone, and the device shows what it was told before its last start. */
  isRecalled = false;
  /** What has changed since the last question: its answer may be older. */
  private since = new Map<Service['id'], Service>();

  constructor(readonly account: Account) {}

  /** The same one for as long as the appointments are. */
  get byDay() {
    if (this.days?.services !== this.services) this.days = { services: this.services, byDay: sortByDay(this.services) };
    return this.days.byDay;
  }

  private static keyOf = (date: Date) => `${date.getFullYear()}-${date.getMonth()}`;
  hasMonth(date: Date) {
    return this.months.has(CalendarData.keyOf(date));
  }
  isFresh(date: Date) {
    return this.hasMonth(date) && !this.stale.has(CalendarData.keyOf(date));
  }

  /** Asks for the whole weeks of a month, and gives how to keep the answer. */
  async retrieveMonth(date: Date) {
    const since = new Map<Service['id'], Service>();
    this.since = since;
    const weeks = getMonthGridWeeks(date, ApplicationManager.getInstance().isInitialMonday());
    // With the evening before, whose last visit may end on the first day.
    const { from, to } = daysInShop({ from: startOfDay(weeks[0][0], -1), to: endOfDay(weeks.at(-1)![6]) });
    const isWithin = ({ reservationDate }: Service) =>
      reservationDate !== null && reservationDate >= from && reservationDate <= to;
    const { userId, businessId, options } = askedFor(this.account);
    const period = { from: from.toISOString(), to: to.toISOString(), ...options };
    let isRecalled = false;
    const answer = await client()
      .anew()
      .retrieveUserProfessionalCalendar(userId, businessId, period, {
        // One for each month of the year, so that they do not pile up.
        keep: `calendar ${businessId ?? 'own'} ${userId ?? 'all'} ${date.getMonth()}`,
        // What has been on show knows of more, and last year's month says nothing of this one.
        mayRecall: answer => {
          isRecalled = !this.hasMonth(date) && list(Service, 'services')(answer).some(isWithin);
          return isRecalled;
        },
      });
    return () => {
      this.isRecalled = isRecalled;
      this.services = [...this.services.filter(service => !isWithin(service)), ...answer.services];
      this.merge([...since.values()]);
      this.schedule = answer.schedule;
      this.memberSchedulesByUser = new Map(answer.memberSchedules.map(({ userId, schedule }) => [userId, schedule]));
      this.months.add(CalendarData.keyOf(date));
      this.stale.delete(CalendarData.keyOf(date));
    };
  }

  /** All other months are asked for again when somebody enters them, and shown as they were until then. */
  forget() {
    this.stale = new Set(this.months);
  }

  concerns({ professionalUserId }: Service) {
    return !(this.account instanceof User) || professionalUserId === this.account.id;
  }

  /** Takes a changed appointment in, or lets one go that a colleague has now. */
  merge(changed: readonly Service[]) {
    for (const service of changed) this.since.set(service.id, service);
    const ids = new Set(changed.map(({ id }) => id));
    const others = this.services.filter(({ id }) => !ids.has(id));
    const own = changed.filter(service => this.concerns(service));
    if (!own.length && others.length === this.services.length) return false;
    this.services = [...others, ...own];
    return true;
  }
}

export async function retrieveSummary(account: Account, period: PeriodSelection, status: string | null) {
  const { userId, businessId, options } = askedFor(account);
  const { dateFrom, dateTo } = datesOfPeriod(period);
  return client().retrieveUserProfessionalCalendarSummary(userId, businessId, {
    from: dateFrom.toISOString(),
    to: dateTo.toISOString(),
    status: status ?? undefined,
    ...options,
  });
}

/** What stands in the calendars that people keep elsewhere, and could be appointments. */
export async function retrieveExternalEvents(weeks: Date[][]) {
  const userId = ApplicationManager.getInstance().getUser()?.id;
  if (!userId) return [];
  const days = daysInShop({ from: weeks[0][0], to: endOfDay(weeks.at(-1)![6]) });
  const period = { ...days, source: 'external', owned: true };
  return (await client().listCalendarEvents(userId, period)).filter(isExternalMonthEvent);
}
