import { randomBytes } from 'node:crypto';
import { error } from '@/foundation/logs/errors';
import { CalendarDirection } from '@/models/calendar/externalCalendar';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { aside } from '../aside/aside';
import { Refusal } from '../http';
import { fetchPublicText } from '../publicFetch';
import { actsFor, type Call, type Caller, forbidden, hasRight, missing } from '../rest/call';
import { timeZoneOf } from '../rest/clocks';
import type { Family } from '../rest/family';
import type { OwnerPath, Records, Row } from '../rest/records';
import { type Answer, byStaff } from '../rest/who';
import type { CloudPart } from '../server';
import { PRACTICE_CALENDAR, writePracticeCalendar } from '../simulator/practiceCalendar';
import { type FeedEvent, type FeedPlace, writeFeed } from './connectedCalendars/feed';
import { worksFor } from './orders/booking';
import { slotOf } from './orders/schedule';

const DAY = 86_400_000;
const PUBLISHED = '/v1/public/calendars/';
const CALENDARS = 'connected-calendars';
const EVENTS = 'calendar-events';

/** What is kept of a calendar: enough to look back a month and to plan a year. */
const horizon = (now = Date.now()) => ({ startAt: new Date(now - 30 * DAY), endAt: new Date(now + 365 * DAY) });

const ownCalendar = ({ records, owner, params }: Call): Row => {
  const calendar = records.getOwn(owner, CALENDARS, params.calendarId);
  if (!calendar) throw missing();
  return calendar;
};

/** The published address is as secret as a password, so only the person who has it reads it. */
const view =
  ({ exchange }: Call) =>
  ({ code, readAt, ...calendar }: Row) => ({
    ...calendar,
    publishUrl: code ? `http://${exchange.headers.host}${PUBLISHED}${code}.ics` : null,
  });

// Events of calendars kept elsewhere -----------------------------------------------------------------------------------

const plain = (text: string | null) => (text ?? '').toLowerCase();

/** What the title says: which of the services somebody has booked, and who. */
function recognise({ title, attendees }: FeedEvent, services: readonly Row[]) {
  const item = services.find(({ name }) => plain(title).includes(plain(name)));
  const guest = attendees[0]?.replace(/ <.*>$/, '') ?? null;
  if (!item) return { status: 'unknown', matchItemId: null, clientName: guest };
  const place = plain(title).indexOf(plain(item.name));
  const rest = `${title!.slice(0, place)} ${title!.slice(place + item.name.length)}`;
  const clientName = guest ?? rest.replace(/^[\s\p{P}]+|[\s\p{P}]+$/gu, '');
  return { status: 'appointment', matchItemId: item.id, clientName: clientName || null };
}

/** The appointment that stands at the same time in the book; of several nobody knows which is meant. */
function appointmentAt(records: Records, { professionalUserId, businessId }: Row, startAt: string): number | null {
  const owner: OwnerPath = businessId ? `businesses/${businessId}` : `users/${professionalUserId}`;
  const where = { reservationDate: startAt, ...(professionalUserId && { professionalUserId }) };
  const found = records.find('services', owner, { where: { ...where, status: { not: ['canceled'] } }, limit: 2 });
  return found.length === 1 ? found[0].id : null;
}

type Account = Pick<Call, 'records' | 'owner'>;

/** Where the schedule is that the events are for, and who keeps the calendar. */
function placeOf({ records }: Account, { businessId, userId, professionalUserId }: Row): FeedPlace {
  const account: OwnerPath = businessId ? `businesses/${businessId}` : `users/${userId}`;
  const keepers = [userId, professionalUserId].map(id => (id ? records.get('users', id)?.email : null));
  return { timeZone: timeZoneOf(records, account), owners: keepers.filter(Boolean) };
}

/** Takes over what the feed says now. Known events keep their ids, and the appointments that were made of them. */
function storeEvents({ records, owner }: Account, calendar: Row, events: readonly FeedEvent[]) {
  const known = new Map(records.list(EVENTS, owner, { calendarId: calendar.id }).map(row => [row.key, row]));
  const account: OwnerPath = calendar.businessId ? `businesses/${calendar.businessId}` : owner;
  const services = records.list('items', account, { type: 'service' });
  const { id: calendarId, businessId, professionalUserId } = calendar;
  for (const event of events) {
    const old = known.get(event.key);
    known.delete(event.key);
    const startAt = event.startAt.toISOString();
    const fields = {
      ...event,
      ...recognise(event, services),
      ...{ calendarId, businessId, professionalUserId, source: 'external' },
      startAt,
      endAt: event.endAt.toISOString(),
      serviceId: old?.serviceId ?? appointmentAt(records, calendar, startAt),
    };
    if (old) records.update(old, fields);
    else records.insert(EVENTS, owner, fields);
  }
  for (const { id } of known.values()) records.remove(id);
}

const fetchFeed = async (address: string) =>
  address === PRACTICE_CALENDAR ? writePracticeCalendar() : fetchPublicText(address);

/** Reads the feed anew. What went wrong stands in the calendar, whose events then stay as they were. */
async function synchronise(call: Account, calendar: Row): Promise<Row> {
  const { records } = call;
  if (calendar.direction !== CalendarDirection.INBOUND) return calendar;
  let change: object;
  try {
    const events = await aside('readFeed', await fetchFeed(calendar.feedUrl), horizon(), placeOf(call, calendar));
    // It may have been removed meanwhile.
    if (!records.get(CALENDARS, calendar.id)) throw missing();
    records.atomically(() => storeEvents(call, calendar, events));
    change = { status: 'active', lastError: null, lastSyncedAt: new Date().toISOString() };
  } catch (failure) {
    if (failure instanceof Refusal && failure.status === 404) throw failure;
    change = { status: 'error', lastError: (failure as Error).message };
  }
  return records.update(records.get(CALENDARS, calendar.id)!, change);
}

/** Somebody looks every five minutes, so that it is done each quarter of an hour. */
const DUE_MS = 14 * 60 * 1000;

/** Customers must not book over a dentist: each calendar is read again after a quarter of an hour, one after the other. */
export async function readDueCalendars({ records }: Pick<Call, 'records'>, now = Date.now()) {
  const isDue = ({ direction, readAt }: Row) =>
    direction === CalendarDirection.INBOUND && now - Date.parse(readAt ?? 0) >= DUE_MS;
  for (const { id } of records.list(CALENDARS).filter(isDue)) {
    const calendar = records.isOpen() && records.get(CALENDARS, id);
    if (!calendar) continue;
    const readAt = new Date(now).toISOString();
    await synchronise({ records, owner: records.ownerOf(id)! }, records.update(calendar, { readAt })).catch(failure =>
      error('readDueCalendars', failure),
    );
  }
}

// Calendars ------------------------------------------------------------------------------------------------------------

const list: Answer = call => {
  const { records, owner, query } = call;
  const businessId = Number(query.get('businessId'));
  const calendars = records.list(CALENDARS, owner, businessId ? { businessId } : {});
  return { data: calendars.map(view(call)) };
};

const looks = ({ name, color }: Record<string, any>) => ({
  ...(typeof name === 'string' && { name: name.trim().slice(0, 100) }),
  ...(/^#[0-9a-f]{6}$/i.test(color) && { color }),
});

/** Whose appointments a calendar is about: of one professional, or of the whole business. */
interface Scope {
  businessId: number | null;
  professionalUserId: number | null;
}

/** Whoever connects a colleague's calendar, or one of the whole business, must be allowed to see all appointments. */
function mayRead(records: Records, caller: Caller, { businessId, professionalUserId }: Scope) {
  if (!businessId) return professionalUserId === caller.user.id;
  const account: OwnerPath = `businesses/${businessId}`;
  if (professionalUserId && !worksFor(records, account, professionalUserId)) return false;
  const isOwn = professionalUserId === caller.user.id && actsFor(caller, account);
  return isOwn || hasRight(records, caller, account, Permission.VIEW_ALL_APPOINTMENTS);
}

function readScope({ records, caller, body }: Call): Scope {
  const [businessId, professionalUserId] = [body.businessId, body.professionalUserId].map(id => Number(id) || null);
  const scope = { businessId, professionalUserId: businessId ? professionalUserId : caller.user.id };
  if (!mayRead(records, caller, scope)) throw forbidden();
  return scope;
}

const connect: Answer = async call => {
  const { records, owner, caller, body } = call;
  const isInbound = body.direction !== CalendarDirection.OUTBOUND;
  const feedUrl = isInbound ? String(body.feedUrl ?? '') : null;
  if (isInbound && !/^https?:\/\/[^/]/.test(feedUrl!))
    throw new Refusal(400, 'calendar/address', 'The calendar needs an address');
  if (isInbound && records.list(CALENDARS, owner, { feedUrl: feedUrl! }).length)
    throw new Refusal(409, 'calendar/exists', 'This calendar is connected already');
  const calendar = records.insert(CALENDARS, owner, {
    color: '#4285F4',
    ...looks(body),
    ...readScope(call),
    userId: caller.user.id,
    provider: 'ics',
    direction: isInbound ? CalendarDirection.INBOUND : CalendarDirection.OUTBOUND,
    feedUrl,
    code: isInbound ? null : randomBytes(24).toString('base64url'),
    status: 'active',
    lastSyncedAt: null,
    lastError: null,
    createdAt: new Date().toISOString(),
  });
  return view(call)(await synchronise(call, calendar));
};

const disconnect: Answer = call => {
  const { records, owner } = call;
  const { id } = ownCalendar(call);
  for (const event of records.list(EVENTS, owner, { calendarId: id })) records.remove(event.id);
  records.remove(id);
};

/** Looks for the appointments of events that have none yet, a batch for each calendar. */
const validate: Answer = ({ records, owner, body }) => {
  const businessId = Number(body.businessId);
  const batches = records.list(CALENDARS, owner, businessId ? { businessId } : {}).map(calendar => {
    const open = records.list(EVENTS, owner, { calendarId: calendar.id }).filter(({ serviceId }) => !serviceId);
    const matched = open.filter(event => {
      const serviceId = appointmentAt(records, calendar, event.startAt);
      return serviceId && records.update(event, { serviceId });
    });
    return { matched: matched.length, reviewed: open.length };
  });
  return { batches };
};

const listEvents: Answer = ({ records, owner, query }) => {
  const [from, to] = ['from', 'to'].map(end => query.get(end) || undefined);
  const [businessId, source] = [Number(query.get('businessId')), query.get('source')];
  const where = {
    ...(from && { endAt: { from } }),
    ...(to && { startAt: { to } }),
    ...(businessId > 0 && { businessId }),
    ...(source && { source }),
  };
  return { data: records.find(EVENTS, owner, { where, order: 'startAt' }).map(({ key, ...event }) => event) };
};

/** Calendars that a person keeps elsewhere, and her appointments for those. */
export const connectedCalendars: Family = {
  rules: {
    'GET USER_CALENDARS': byStaff(list),
    'POST USER_CALENDARS': byStaff(connect),
    'PUT USER_CALENDAR': byStaff(call => view(call)(call.records.update(ownCalendar(call), looks(call.body)))),
    'DELETE USER_CALENDAR': byStaff(disconnect),
    'POST USER_CALENDAR_SYNC': byStaff(async call => view(call)(await synchronise(call, ownCalendar(call)))),
    'POST USER_CALENDARS_VALIDATE': byStaff(validate),
    'GET USER_CALENDAR_EVENTS': byStaff(listEvents),
  },
};

// The appointments, for other calendars --------------------------------------------------------------------------------

function publish(records: Records, { name, userId, businessId, professionalUserId }: Row): string {
  const owner: OwnerPath = businessId ? `businesses/${businessId}` : `users/${userId}`;
  const { startAt, endAt } = horizon();
  const where = {
    reservationDate: { from: startAt.toISOString(), to: endAt.toISOString() },
    status: { not: ['canceled'] },
    ...(professionalUserId && { professionalUserId }),
  };
  const appointments = records.find('services', owner, { where, order: 'reservationDate' }).flatMap(service => {
    const slot = slotOf(service);
    const customer = service.customerId ? records.getOwn(owner, 'customers', service.customerId) : null;
    const names = (service.serviceItems as Row[]).map(one => records.get('items', one.itemId)?.name ?? one.name);
    return slot ? [{ id: service.id, ...slot, title: [...names, customer?.fullName].filter(Boolean).join(' · ') }] : [];
  });
  return writeFeed(name ?? 'Tandrel', appointments);
}

/** Serves the published calendars to whoever knows the address of one. */
export const publishedCalendarsPart = (records: Records): CloudPart => ({
  prefix: PUBLISHED,
  answer({ method, path }) {
    const [, code] = /^([\w-]{20,})\.ics$/.exec(path.slice(PUBLISHED.length)) ?? [];
    const [calendar] = code ? records.list(CALENDARS, null, { code }) : [];
    const { businessId, professionalUserId } = calendar ?? {};
    const user = calendar && records.get('users', calendar.userId);
    const memberships = user ? records.list('business-users', null, { userId: user.id }) : [];
    // Whoever has left the business reads its appointments no more.
    if (method !== 'GET' || !user || !mayRead(records, { user, memberships }, { businessId, professionalUserId }))
      throw missing();
    const headers = { 'content-type': 'text/calendar; charset=utf-8', 'cache-control': 'no-store' };
    return { headers, body: Buffer.from(publish(records, calendar)) };
  },
});
