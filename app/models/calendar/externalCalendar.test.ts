/*
 * Checks that loose answers about outside calendars become complete records, and which events the
 * month then shows. The parsers are given the same data bare and inside `data`, and both must read
 * alike.
 */
import {
  isExternalMonthEvent,
  parseCalendarEventBlock,
  parseCalendarEventBlocks,
  parseCalendarValidation,
  parseConnectedCalendar,
  parseConnectedCalendars,
} from './externalCalendar';

test('a connected calendar is found where the answer has it, with what it lacks filled in', () => {
  // Each odd value tries one rule: '3' becomes a number, the empty color gets the default, and
  // both the empty businessId and 'me', which is no number, become null.
  const calendar = { id: '3', userId: 1, color: '', businessId: '', professionalUserId: 'me' };
  const read = parseConnectedCalendar({ data: calendar });
  expect(read).toMatchObject({ id: 3, color: '#4285F4', businessId: null, professionalUserId: null, provider: 'ics' });
  expect(parseConnectedCalendar(calendar)).toEqual(read);
  expect([parseConnectedCalendars([calendar]), parseConnectedCalendars({ data: [calendar] })]).toEqual([
    [read],
    [read],
  ]);
  expect([parseConnectedCalendars({}), parseConnectedCalendars(null)]).toEqual([[], []]);
  // A single record has no empty form, so a missing answer still gives an object, with NaN as its
  // id.
  expect(parseConnectedCalendar(null).id).toBeNaN();
});

test('a validation counts what could be matched', () => {
  const batches = [{ matched: '2' }, { matched: 1, reviewed: 3 }];
  const expected = {
    batches: [
      { matched: 2, reviewed: 0 },
      { matched: 1, reviewed: 3 },
    ],
  };
  expect([parseCalendarValidation({ batches }), parseCalendarValidation({ data: { batches } })]).toEqual([
    expected,
    expected,
  ]);
  // A text under `batches` is no list and counts as no batches.
  expect([parseCalendarValidation(null), parseCalendarValidation({ batches: 'none' })]).toEqual([
    { batches: [] },
    { batches: [] },
  ]);
});

/**
 * Relative to the clock, because isExternalMonthEvent compares with Date.now(); fixed dates would
 * one day be past.
 */
const inHours = (hours: number) => new Date(Date.now() + hours * 3_600_000).toISOString();
const event = { startAt: inHours(1), endAt: inHours(2), status: 'appointment' };

test.each([
  ['an appointment to come', event, true],
  ['what may be one', { ...event, status: 'unknown' }, true],
  ['a private event', { ...event, status: 'none' }, false],
  ['what already started', { ...event, startAt: inHours(-1) }, false],
  ['what ends before it starts', { ...event, endAt: inHours(0.5) }, false],
  ['a whole day', { ...event, allDay: true }, false],
  ['what is an appointment here', { ...event, serviceId: 4 }, false],
  ['what has no end', { ...event, endAt: null }, false],
])('%s in the month: %j', (_, block, shown) => {
  // The blocks name no `source`, so the parser fills in 'external', without which even the first
  // row would be false.
  expect(parseCalendarEventBlocks({ data: [block] }).map(isExternalMonthEvent)).toEqual([shown]);
});

test('only texts are attendees', () => {
  const attendees = (given?: unknown) => parseCalendarEventBlock({ attendees: given }).attendees;
  expect([attendees(['ana@example.com', { name: 'Leo' }]), attendees(), attendees('ana')]).toEqual([
    ['ana@example.com'],
    [],
    [],
  ]);
});
