/** Calendars of the internet cannot stand on this machine, so one to try with is known by an address that nobody has. */
export const PRACTICE_CALENDAR = 'https://practice-calendar.invalid/week.ics';

const HOUR_MS = 60 * 60 * 1000;
const stamp = (date: Date) => `${date.toISOString().slice(0, 19).replace(/[-:]/g, '')}Z`;

function event(id: string, title: string, days: number, hour: number, ...more: string[]) {
  const start = new Date();
  start.setDate(start.getDate() + days);
  start.setHours(hour, 0, 0, 0);
  const times = [`DTSTART:${stamp(start)}`, `DTEND:${stamp(new Date(+start + HOUR_MS))}`];
  return ['BEGIN:VEVENT', `UID:${id}@practice`, ...times, `SUMMARY:${title}`, ...more, 'END:VEVENT'];
}

/** The week of somebody who has a life beside her work, and one guest who has asked her elsewhere. */
export const writePracticeCalendar = () =>
  [
    'BEGIN:VCALENDAR',
    'VERSION:2.0',
    ...event('dentist', 'Dentist', 1, 12),
    ...event('choir', 'Choir', 2, 17, 'RRULE:FREQ=WEEKLY;COUNT=10'),
    ...event('guest', 'Coffee Tasting', 3, 10, 'ATTENDEE;CN=Nora Flaherty:mailto:nora.flaherty@mail.example'),
    'END:VCALENDAR',
    '',
  ].join('\r\n');
