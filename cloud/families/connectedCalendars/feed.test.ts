/*
 * Feeds small handwritten iCalendar texts to `readFeed` and compares the starts it finds, in UTC,
 * with those expected. The helpers wrap lines into events and events into a calendar, so a case
 * shows just the lines that matter. Everything is read for the year 2027 and a schedule in Madrid,
 * which decides the result wherever a feed gives no usable zone.
 */
import { readFeed } from './feed';

const year = { startAt: new Date('2027-01-01'), endAt: new Date('2028-01-01') };
const place = { timeZone: 'Europe/Madrid', owners: ['aisha@harbor.example'] };
const event = (...lines: string[]) => ['BEGIN:VEVENT', ...lines, 'END:VEVENT'].join('\r\n');
/**
 * The empty last part ends the text with a line break. Without it two calendars put together would
 * run `END:VCALENDAR` and `BEGIN:VCALENDAR` into one line.
 */
const calendar = (...parts: string[]) => ['BEGIN:VCALENDAR', ...parts, 'END:VCALENDAR', ''].join('\r\n');
const startsOf = (feed: string) => readFeed(feed, year, place).map(({ startAt }) => startAt.toISOString().slice(0, 16));

const visit = event('UID:a', 'DTSTART:20270110T100000Z');
/**
 * Five hours behind UTC in summer too, unlike the real New York. So 09:00 in July is 14:00 UTC by
 * this description, and 13:00 where a feed merely names `America/New_York`.
 */
const NEW_YORK = `BEGIN:VTIMEZONE\r\nTZID:Ours\r\nBEGIN:STANDARD\r\nDTSTART:19700101T000000\r\nTZOFFSETFROM:-0500\r\nTZOFFSETTO:-0500\r\nEND:STANDARD\r\nEND:VTIMEZONE`;

test.each([
  ['a damaged event beside it', calendar(event('UID:b', 'DTSTART:soon'), visit), ['2027-01-10T10:00']],
  ['a byte order mark', `\uFEFF${calendar(visit)}`, ['2027-01-10T10:00']],
  [
    'two calendars',
    calendar(visit) + calendar(event('UID:b', 'DTSTART:20270111T100000Z')),
    ['2027-01-10T10:00', '2027-01-11T10:00'],
  ],
  [
    'one date of a series',
    calendar(event('UID:s', 'RECURRENCE-ID:20270105T090000Z', 'DTSTART:20270105T110000Z')),
    ['2027-01-05T11:00'],
  ],
  [
    'a date that was moved beyond the year',
    calendar(
      event('UID:s', 'DTSTART:20270105T090000Z', 'RRULE:FREQ=DAILY;COUNT=3'),
      event('UID:s', 'RECURRENCE-ID:20270106T090000Z', 'DTSTART:20290106T090000Z'),
    ),
    ['2027-01-05T09:00', '2027-01-07T09:00'],
  ],
  [
    'a list of dates',
    calendar(event('UID:s', 'DTSTART:20270105T090000Z', 'RDATE:20270107T090000Z,20270109T090000Z')),
    ['2027-01-05T09:00', '2027-01-07T09:00', '2027-01-09T09:00'],
  ],
  [
    'events without a name',
    calendar(event('DTSTART:20270105T090000Z'), event('DTSTART:20270106T090000Z')),
    ['2027-01-05T09:00', '2027-01-06T09:00'],
  ],
  [
    'a zone that it does not describe',
    calendar(event('UID:a', 'DTSTART;TZID=America/New_York:20270705T090000')),
    ['2027-07-05T13:00'],
  ],
  ['a zone of its own', calendar(NEW_YORK, event('UID:a', 'DTSTART;TZID=Ours:20270705T090000')), ['2027-07-05T14:00']],
  ['a time without a zone', calendar(event('UID:a', 'DTSTART:20270705T090000')), ['2027-07-05T07:00']],
  [
    'a zone for all of it',
    calendar('X-WR-TIMEZONE:Asia/Tokyo', event('UID:a', 'DTSTART:20270705T090000')),
    ['2027-07-05T00:00'],
  ],
  ['a whole day', calendar(event('UID:a', 'DTSTART;VALUE=DATE:20270705')), ['2027-07-04T22:00']],
])('reads a calendar with %s', (_, feed, starts) => {
  expect(startsOf(feed)).toEqual(starts);
});

// Two rules leave somebody out: Host is the organizer, and Aisha is among the owners of `place`.
// Her address also differs in capitals, as does its `MAILTO:`, so neither may count in the
// comparison.
it('names the guests with their addresses, and not whoever keeps the calendar', () => {
  const guests = [
    'ORGANIZER:mailto:host@example.com',
    'ATTENDEE;CN=Host:mailto:host@example.com',
    'ATTENDEE;CN=Aisha:MAILTO:Aisha@harbor.example',
    'ATTENDEE;CN=Ana Soto:mailto:ana@example.com',
    'ATTENDEE:mailto:bo@example.com',
  ];
  const [{ attendees }] = readFeed(calendar(event('UID:a', 'DTSTART:20270105T090000Z', ...guests)), year, place);
  expect(attendees).toEqual(['Ana Soto <ana@example.com>', 'bo@example.com']);
});
