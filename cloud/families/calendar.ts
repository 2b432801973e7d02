import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { Refusal } from '../http';
import { accountsOf, type Call, forbidden, hasRight } from '../rest/call';
import type { Family } from '../rest/family';
import type { OwnerPath, Row } from '../rest/records';
import type { Where } from '../rest/search';
import { type Answer, byStaff } from '../rest/who';
import { hoursOf, todayOf } from './dashboards/openingHours';
import { serviceComposer } from './orders/view';
import { shownAdjustments } from './schedules';

/** A summary names so many appointments, the latest ones; its counts are of all. */
const MOST_NAMED = 300;

/** Whose appointments are asked for; null for those of the whole team. */
function professionalOf(call: Call, wantsTeam = call.query.get('allBusiness') === 'true'): number | null {
  const { records, caller, owner, params } = call;
  const mayLook = hasRight(records, caller, owner, Permission.VIEW_ALL_APPOINTMENTS);
  const asked = params.userId === 'me' || !params.userId ? caller.user.id : Number(params.userId);
  const isTeam = wantsTeam && owner.startsWith('businesses/');
  if ((isTeam || asked !== caller.user.id) && !mayLook) throw forbidden();
  return isTeam ? null : asked;
}

/** Both ends as moments; an end that is left out is open. */
function periodOf({ query }: Call) {
  const [from, to] = ['from', 'to'].map(end => {
    const text = query.get(end);
    const date = text ? new Date(text) : null;
    if (date && Number.isNaN(date.getTime())) throw new Refusal(400, 'request/period', 'This period cannot be read');
    return date?.toISOString();
  });
  return { ...(from && { from }), ...(to && { to }) };
}

/** Those who work alone have appointments of every account that they belong to. */
function searchOf(call: Call, professionalUserId: number | null) {
  const { owner, caller } = call;
  const owners: OwnerPath[] = owner.startsWith('users/') ? accountsOf(caller) : [owner];
  const reservationDate = periodOf(call);
  const where: Where = {
    ...(professionalUserId && { professionalUserId }),
    ...(Object.keys(reservationDate).length && { reservationDate }),
  };
  return { owners, where };
}

/** What a calendar draws: without the catalog's articles and the history, which are most of an appointment. */
function composeServices({ records }: Call, rows: Row[]): Row[] {
  const composers = new Map<OwnerPath, (row: Row) => Row>();
  return rows.map(({ serviceStatusChanges, serviceItems = [], ...row }) => {
    const owner = records.ownerOf(row.id)!;
    const compose = composers.get(owner) ?? serviceComposer(records, owner);
    composers.set(owner, compose);
    const items = serviceItems.map(({ basePrice, ...item }: Row) => item);
    return { ...compose({ ...row, serviceItems: [] } as unknown as Row), serviceItems: items };
  });
}

/** Somebody's hours with the days that differ; without any the record is empty. */
function scheduleWithDays(call: Call, owner: OwnerPath, userId: number | null) {
  const { records } = call;
  const ofBusiness = () => records.list('schedules', owner).find(one => !one.userId);
  const schedule = userId === null ? ofBusiness() : hoursOf(records, owner, userId);
  return schedule ? { ...schedule, scheduleAdjustments: shownAdjustments(call, owner, userId) } : {};
}

/** The hours of each member who keeps her own, else of the business. */
function memberSchedules(call: Call) {
  const { records, owner } = call;
  return records
    .list('business-users', owner, { status: 'active' })
    .filter(({ provider }) => provider)
    .flatMap(({ userId }) =>
      hoursOf(records, owner, userId) ? [{ userId, schedule: scheduleWithDays(call, owner, userId) }] : [],
    );
}

const calendarView =
  (wantsTeam?: true): Answer =>
  call => {
    const { records, owner, caller } = call;
    const professional = professionalOf(call, wantsTeam);
    const { owners, where } = searchOf(call, professional);
    const rows = records.find('services', owners, { where, order: 'reservationDate' });
    return {
      today: todayOf(records, owner, professional ?? caller.user.id),
      services: composeServices(call, rows),
      schedule: scheduleWithDays(call, owner, professional),
      memberSchedules: owner.startsWith('businesses/') ? memberSchedules(call) : [],
    };
  };

const summary: Answer = call => {
  const { records, query } = call;
  const { owners, where } = searchOf(call, professionalOf(call));
  const counted = new Map<string, number>();
  for (const owner of owners)
    for (const [status] of records.fieldsOf('services', owner, ['status'], { where }))
      counted.set(status, (counted.get(status) ?? 0) + 1);
  const types = [...counted].map(([status, quantity]) => ({ status, quantity }));
  const status = query.get('status');
  const rows = records.find('services', owners, {
    where: status ? { ...where, status } : where,
    order: '-reservationDate',
    limit: MOST_NAMED,
  });
  return {
    services: composeServices(call, rows),
    counts: { total: types.reduce((sum, { quantity }) => sum + quantity, 0), types },
  };
};

/** The appointments of a professional or a whole team, with the hours in which they work. */
export const calendar: Family = {
  rules: {
    'GET BUSINESS_USER_CALENDAR_PROFESSIONAL': byStaff(calendarView()),
    'GET USER_CALENDAR_PROFESSIONAL': byStaff(calendarView()),
    'GET BUSINESS_USER_CALENDAR_BUSINESS': byStaff(calendarView(true)),
    'GET USER_BUSINESS_HOME_CALENDAR_SUMMARY': byStaff(summary),
    'GET USER_HOME_CALENDAR_SUMMARY': byStaff(summary),
  },
};
