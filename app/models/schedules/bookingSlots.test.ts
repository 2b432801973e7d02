/*
 * Checks which quarter hours of a day are offered, and which of them an appointment takes once a
 * start is chosen. Most cases build a day from a few free quarters and draw it as a line of text,
 * so that a row shows gaps, taken times and impossible starts at once. Choices are then made on
 * such a day by place or by exact minute.
 */
import { Service } from '@/models/orders/Service';
import { buildDay, type DayQuestion, selectFrom, selectSlots, withExtra } from './bookingSlots';

const at = (time: string) => new Date(`2026-07-06T${time}:00`);
const now = at('08:00');
const quarter = (time: string) => ({ startAt: at(time), endAt: new Date(at(time).getTime() + 900_000) });
const visit = (time: string, minutes: number, status = 'scheduled') =>
  new Service().deserialize({ status, reservationDate: at(time).toISOString(), serviceItems: [{ duration: minutes }] });

/**
 * `more` is spread last, so a case can replace any default, even the availabilities. Now is 08:00,
 * which makes a buffer of 135 minutes admit 10:15 as the first start.
 */
const build = (times: string[], more: Partial<DayQuestion> = {}) =>
  buildDay(
    { day: now, availabilities: times.map(quarter), reservations: [], needed: 1, buffer: 0, siblings: [], ...more },
    now,
  );
/** "10:00" can be chosen, "(10:00)" cannot begin there, "-10:00-" is taken, "|" is a gap, and "*" tells of siblings. */
const drawn = (slots: ReturnType<typeof build>) =>
  slots
    .map(({ date, disabled, unavailable, cannotStart, selectedCount }) => {
      const time = `${date.toTimeString().slice(0, 5)}${'*'.repeat(selectedCount)}`;
      // The order matters: a gap is also disabled, and both gaps and taken slots cannot start a
      // run, so the more particular state is asked first.
      return unavailable ? '|' : disabled ? `-${time}-` : cannotStart ? `(${time})` : time;
    })
    .join(' ');

const morning = ['10:00', '10:15', '10:30', '11:00', '11:15'];
test.each<[string, Partial<DayQuestion>, string]>([
  ['a gap parts what does not follow', {}, '10:00 10:15 10:30 | 11:00 11:15'],
  ['an appointment needs a free run', { needed: 2 }, '10:00 10:15 (10:30) | 11:00 (11:15)'],
  [
    'what is taken ends the run before it',
    { needed: 2, reservations: [{ startAt: at('10:20'), endAt: at('10:45') }] },
    '(10:00) -10:15- -10:30- | 11:00 (11:15)',
  ],
  ['nobody can come sooner than the shop wants', { buffer: 135 }, '10:15 10:30 | 11:00 11:15'],
  [
    'others of the order are counted, unless they are over',
    { siblings: [visit('10:00', 30), visit('10:15', 15), visit('11:00', 15, 'canceled')] },
    '10:00* 10:15** 10:30 | 11:00 11:15',
  ],
  ['other days have their own', { day: new Date('2026-07-07T10:00:00') }, ''],
])('%s', (_, more, expected) => {
  // A reservation from 10:20 to 10:45 takes the quarters 10:15 and 10:30, which leaves 10:00 a
  // single free slot where two are needed.
  expect(drawn(build(morning, more))).toBe(expected);
});

test('a choice marks its whole run, or nothing', () => {
  const slots = build(morning, { needed: 2 });
  const chosen = selectSlots(slots, 1, 2)!;
  expect(chosen.flatMap((slot, place) => (slot.selected ? [place] : []))).toEqual([1, 2]);
  // The gap has a place of its own, number 3. From place 2 the run meets it, from 5 the day ends
  // too soon, and -1 is what a search without a match hands over.
  expect([selectSlots(chosen, 2, 2), selectSlots(chosen, 5, 2), selectSlots(chosen, -1, 2)]).toEqual([
    null,
    null,
    null,
  ]);
});

test.each<[string, number, Partial<DayQuestion>, string]>([
  ['10:00', 30, {}, '10:00 10:15'],
  ['10:07', 30, {}, '10:07 10:15 10:30'],
  ['10:07', 5, {}, '10:07'],
  ['10:07', 30, { reservations: [{ startAt: at('10:30'), endAt: at('10:45') }] }, 'no room'],
  // Before the doors open, where the time of an event is offered all the same.
  ['08:52', 30, {}, '08:52 09:00 09:15'],
])('a visit that begins at %s and takes %d minutes has its quarters', (start, minutes, more, expected) => {
  // The four extra quarters begin at 08:45, the one that holds 08:52.
  const availabilities = withExtra(morning.map(quarter), at('08:52'), 4, now);
  // From 10:07, 30 minutes last until 10:37 and touch three quarters, while 5 minutes stay within
  // one.
  const chosen = selectFrom(build([], { availabilities, ...more }), at(start), minutes);
  const taken = chosen?.filter(({ selected }) => selected).map(({ date }) => date.toTimeString().slice(0, 5));
  expect(taken?.join(' ') ?? 'no room').toBe(expected);
});
