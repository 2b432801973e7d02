/*
 * Checks which quarter hours count as working time, first for plain weekly hours and then with
 * exceptions laid over them. Both tables of cases go through one helper that joins the quarters
 * into runs, so an expected value reads as a start and an end in universal time. Schedules follow
 * the local clock, and many cases sit where a clock change, a midnight or the end of a month
 * matters.
 */
import { workingQuarters } from './workingQuarters';

/**
 * The Sunday hours surround the change of the clocks: 01:00 to 04:00 lasts two hours on 29 March
 * and four on 25 October.
 */
const madrid = { timezone: 'Europe/Madrid', monStart: '09:00', monEnd: '10:00', sunStart: '01:00', sunEnd: '04:00' };

/** The working time of the days from one moment to another, as times of universal time. */
function worked(schedule: object, exceptions: object[], from: string, to: string) {
  const quarters = workingQuarters(schedule, exceptions, { startAt: new Date(from), endAt: new Date(to) });
  const runs: string[][] = [];
  for (const { startAt, endAt } of quarters) {
    const [start, end] = [startAt, endAt].map(date => date.toISOString().slice(5, 16));
    const last = runs.at(-1);
    // Quarters that touch become one run: 07:00 to 07:15 and 07:15 to 07:30 turn into 07:00 to
    // 07:30. A gap, or the very first quarter, begins a new run.
    if (last?.[1] === start) last[1] = end;
    else runs.push([start, end]);
  }
  return runs.map(run => run.join(' '));
}

test.each([
  ['nine in Madrid is seven in summer', madrid, '2026-07-06T00:00Z', ['07-06T07:00 07-06T08:00']],
  ['and eight in winter', madrid, '2026-01-05T00:00Z', ['01-05T08:00 01-05T09:00']],
  ['the hour that summer time skips is not worked', madrid, '2026-03-29T00:00Z', ['03-29T00:00 03-29T02:00']],
  ['the one that comes twice is', madrid, '2026-10-24T22:30Z', ['10-24T23:00 10-25T03:00']],
  [
    'midnight ends a day that says no more',
    { timezone: 'America/New_York', monStart: '23:00', monEnd: '00:00' },
    '2026-07-06T12:00Z',
    ['07-07T03:00 07-07T04:00'],
  ],
])('%s', (_, schedule, from, expected) => {
  expect(worked(schedule, [], from, new Date(Date.parse(from) + 86_400_000).toISOString())).toEqual(expected);
});

/**
 * For 'none' exceptionOn has no rule of recurrence and returns the span as given, even across
 * midnight.
 */
const exception = (type: string, startAt: string, endAt: string, more: object = {}) => ({
  type,
  startAt,
  endAt,
  finalizeAt: null,
  frequency: 'none',
  ...more,
});

// In the winter case 08:30Z is 09:30 in Madrid, which in July is 07:30Z. On 13 July the final date
// cuts the end to before the start, so the exception closes nothing.
test.each([
  [
    'a holiday closes its days whole',
    [exception('unavailable', '2026-07-05T22:00Z', '2026-07-06T22:00Z')],
    ['07-13T07:00 07-13T08:00'],
  ],
  [
    'a late evening opens, and what is closed stays closed',
    [
      exception('unavailable', '2026-07-06T07:30Z', '2026-07-06T08:00Z'),
      exception('available', '2026-07-06T07:30Z', '2026-07-06T09:00Z'),
    ],
    ['07-06T07:00 07-06T07:30', '07-06T08:00 07-06T09:00', '07-13T07:00 07-13T08:00'],
  ],
  [
    'what began in winter recurs at the same hour of the clock, until it ends for good',
    [
      exception('unavailable', '2026-01-05T08:30Z', '2026-01-05T09:00Z', {
        frequency: 'weekly',
        finalizeAt: '2026-07-07T00:00Z',
      }),
    ],
    ['07-06T07:00 07-06T07:30', '07-13T07:00 07-13T08:00'],
  ],
  [
    'the last of the month stands in for the 31st',
    [exception('available', '2026-05-31T10:00Z', '2026-05-31T11:00Z', { frequency: 'monthly' })],
    ['06-30T10:00 06-30T11:00', '07-06T07:00 07-06T08:00', '07-13T07:00 07-13T08:00'],
  ],
])('%s', (_, exceptions, expected) => {
  // Without a start there are no Sunday hours, which leaves the Mondays 6 and 13 July in the
  // window.
  const mondays = { ...madrid, sunStart: null };
  expect(worked(mondays, exceptions, '2026-06-30T00:00Z', '2026-07-15T00:00Z')).toEqual(expected);
});
