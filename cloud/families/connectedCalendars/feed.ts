import ICAL from 'ical.js';
import { isTimeZone, momentIn } from '@/foundation/format/clock';
import type { Slot } from '../orders/schedule';

/** One time in a calendar that is kept elsewhere. */
export interface FeedEvent extends Slot {
  /** Stays the same when the feed is read again. */
  key: string;
  title: string | null;
  allDay: boolean;
  attendees: string[];
}

const MOST = 2000;
/** Something may repeat every second since many years: each time costs, also before it counts. */
const MOST_STEPS = 100_000;

/** Whether the time is taken: nobody needs to keep free what was called off, or what is only a note. */
const isTaken = (component: ICAL.Component) =>
  String(component.getFirstPropertyValue('status') ?? '').toUpperCase() !== 'CANCELLED' &&
  String(component.getFirstPropertyValue('transp') ?? '').toUpperCase() !== 'TRANSPARENT';

const addressOf = (property: ICAL.Property) =>
  String(property.getFirstValue() ?? '')
    .replace(/^mailto:/i, '')
    .trim();

/** The guests, each as `Name <address>`. Whoever keeps the calendar invites, and is none. */
function attendeesOf({ attendees, component }: ICAL.Event, owners: ReadonlySet<string>): string[] {
  const organizer = component.getFirstProperty('organizer');
  const hosts = new Set([...owners, organizer ? addressOf(organizer).toLowerCase() : '']);
  return attendees.flatMap(one => {
    const [name, address] = [one.getParameter('cn'), addressOf(one)];
    if (hosts.has(address.toLowerCase())) return [];
    return name && name !== address ? [address ? `${name} <${address}>` : String(name)] : address || [];
  });
}

// Reading --------------------------------------------------------------------------------------------------------------

/** The parts of a feed of one kind, as they stand there: a damaged one costs only itself. */
const partsOf = (text: string, kind: string) =>
  text.match(new RegExp(`^BEGIN:${kind}\\r?$.*?^END:${kind}\\r?$`, 'gims')) ?? [];

function parse(part: string, kind: string): ICAL.Component | null {
  try {
    const calendar = new ICAL.Component(ICAL.parse(`BEGIN:VCALENDAR\r\n${part}\r\nEND:VCALENDAR`));
    return calendar.getFirstSubcomponent(kind);
  } catch {
    return null;
  }
}

/** By when the clocks of its zone show a time. A feed may describe the zone, name it, or say nothing. */
function readClock(text: string, here: string) {
  const described = new Set<string>();
  for (const part of partsOf(text, 'VTIMEZONE')) {
    const component = parse(part, 'vtimezone');
    if (!component) continue;
    const zone = new ICAL.Timezone(component);
    // What another feed has said of a zone of that name is nothing to this one.
    ICAL.TimezoneService.remove(zone.tzid);
    ICAL.TimezoneService.register(zone);
    described.add(zone.tzid);
  }
  const named = /^X-WR-TIMEZONE:(.+?)\r?$/im.exec(text)?.[1].trim();
  const usual = isTimeZone(named) ? named : here;
  return (time: ICAL.Time, component: ICAL.Component): Date => {
    const zone = component.getFirstProperty('dtstart')?.getParameter('tzid');
    if (time.zone === ICAL.Timezone.utcTimezone || (!time.isDate && described.has(String(zone))))
      return time.toJSDate();
    const { year, month, day, hour, minute, second } = time;
    const shown = Date.UTC(year, month - 1, day, ...(time.isDate ? [] : [hour, minute, second]));
    return momentIn(!time.isDate && isTimeZone(zone) ? zone : usual, shown);
  };
}

/** Dates beside a rule count together with the first one. */
function withFirstDate(event: ICAL.Event): ICAL.Event {
  const { component } = event;
  if (component.hasProperty('rdate') && !component.hasProperty('rrule')) {
    const first = component.getFirstProperty('dtstart')!.toJSON();
    component.addProperty(new ICAL.Property(['rdate', ...first.slice(1)] as never));
  }
  return event;
}

export interface FeedPlace {
  /** The time zone of the schedule that the events are for. */
  timeZone: string;
  /** The addresses of whoever keeps the calendar. */
  owners: string[];
}

/** The events of a feed between two moments, each repetition by itself. */
export function readFeed(feed: string, { startAt: from, endAt: to }: Slot, place: FeedPlace): FeedEvent[] {
  const text = feed.replace(/^\uFEFF/, '');
  if (!/^BEGIN:VCALENDAR\r?$/im.test(text)) throw new Error('This is no calendar');
  const toDate = readClock(text, place.timeZone);
  const owners = new Set(place.owners.map(address => address.toLowerCase()));
  const events = partsOf(text, 'VEVENT').flatMap(part => {
    const component = parse(part, 'vevent');
    return component?.getFirstProperty('dtstart') ? new ICAL.Event(component) : [];
  });
  const series = events.filter(event => !event.isRecurrenceException());
  const masters = new Map(series.filter(({ uid }) => uid).map(event => [event.uid, event]));
  // Whoever is invited to one date alone gets no series with it.
  const alone = events.filter(event => event.isRecurrenceException() && !masters.has(event.uid));
  for (const event of events) if (event.isRecurrenceException()) masters.get(event.uid)?.relateException(event);

  const found: FeedEvent[] = [];
  let steps = 0;
  const add = (event: ICAL.Event, key: string, start: ICAL.Time, end: ICAL.Time) => {
    const slot = { startAt: toDate(start, event.component), endAt: toDate(end, event.component) };
    if (slot.endAt > from && slot.startAt < to && isTaken(event.component)) {
      const attendees = attendeesOf(event, owners);
      found.push({ ...slot, key, title: event.summary || null, allDay: start.isDate, attendees });
    }
  };
  const keyOf = (event: ICAL.Event) => event.uid ?? `${event.startDate} ${event.summary}`;
  const read = (event: ICAL.Event) => {
    if (!event.isRecurring()) return add(event, keyOf(event), event.startDate, event.endDate);
    const times = withFirstDate(event).iterator();
    for (let time = times.next(); time && found.length < MOST && ++steps < MOST_STEPS; time = times.next()) {
      // One date may have been moved far away, and those after it not.
      if (toDate(time, event.component) >= to) break;
      const { item, startDate, endDate } = event.getOccurrenceDetails(time);
      add(item, `${keyOf(event)} ${time}`, startDate, endDate);
    }
  };
  for (const event of alone) add(event, `${event.uid} ${event.recurrenceId}`, event.startDate, event.endDate);
  for (const event of series)
    try {
      read(event);
    } catch {} // one that cannot be is left out
  return found.slice(0, MOST);
}

export interface Appointment extends Slot {
  id: number;
  title: string;
  place?: string | null;
}

/** The appointments as other calendars read them. */
export function writeFeed(name: string, appointments: readonly Appointment[]): string {
  const calendar = new ICAL.Component('vcalendar');
  calendar.addPropertyWithValue('version', '2.0');
  calendar.addPropertyWithValue('prodid', '-//Tandrel//Appointments//EN');
  calendar.addPropertyWithValue('x-wr-calname', name);
  const at = (date: Date) => ICAL.Time.fromJSDate(date, true);
  for (const { id, title, place, startAt, endAt } of appointments) {
    const event = new ICAL.Component('vevent');
    event.addPropertyWithValue('uid', `appointment-${id}@tandrel`);
    event.addPropertyWithValue('dtstamp', at(new Date()));
    event.addPropertyWithValue('dtstart', at(startAt));
    event.addPropertyWithValue('dtend', at(endAt));
    event.addPropertyWithValue('summary', title);
    if (place) event.addPropertyWithValue('location', place);
    calendar.addSubcomponent(event);
  }
  return `${calendar.toString()}\r\n`;
}
