import ICAL from 'ical.js';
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

const attendeesOf = ({ attendees }: ICAL.Event) =>
  attendees.flatMap(one => {
    const name = one.getParameter('cn') ?? String(one.getFirstValue() ?? '').replace(/^mailto:/i, '');
    return name ? [String(name)] : [];
  });

/** The events of a feed between two moments, each repetition by itself. */
export function readFeed(text: string, { startAt: from, endAt: to }: Slot): FeedEvent[] {
  const calendar = new ICAL.Component(ICAL.parse(text));
  for (const zone of calendar.getAllSubcomponents('vtimezone')) {
    const read = new ICAL.Timezone(zone);
    if (!ICAL.TimezoneService.has(read.tzid)) ICAL.TimezoneService.register(read);
  }
  const events = calendar.getAllSubcomponents('vevent').map(component => new ICAL.Event(component));
  const masters = new Map(events.filter(event => !event.isRecurrenceException()).map(event => [event.uid, event]));
  for (const event of events) if (event.isRecurrenceException()) masters.get(event.uid)?.relateException(event);

  const found: FeedEvent[] = [];
  let steps = 0;
  const add = (event: ICAL.Event, key: string, start: ICAL.Time, end: ICAL.Time) => {
    const slot = { startAt: start.toJSDate(), endAt: end.toJSDate() };
    if (slot.endAt > from && slot.startAt < to && isTaken(event.component))
      found.push({ ...slot, key, title: event.summary || null, allDay: start.isDate, attendees: attendeesOf(event) });
    return slot.startAt < to;
  };
  for (const event of masters.values()) {
    if (!event.isRecurring()) add(event, event.uid, event.startDate, event.endDate);
    else {
      const times = event.iterator();
      for (let time = times.next(); time && found.length < MOST && ++steps < MOST_STEPS; time = times.next()) {
        const { item, startDate, endDate } = event.getOccurrenceDetails(time);
        if (!add(item, `${event.uid} ${time}`, startDate, endDate)) break;
      }
    }
  }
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
  return calendar.toString();
}
