import * as known from '@/foundation/session';
import { Service } from '@/models/orders/Service';
import { Schedule } from '@/models/schedules/Schedule';
import { buildTimeline, type DayRow } from './dayRows';
import { calculateDelays } from './delays';
import { getMonthDayEventLayout, getMonthGridWeeks } from './monthWeeks';
import { movesFor } from './movesFor';
import { getOverlapListLayout, placeServices } from './overlaps';

let lastId = 0;
const day = new Date(2026, 4, 12);
const at = (time: string, date = day) => {
  const [hours, minutes] = time.split(':').map(Number);
  return new Date(date.getFullYear(), date.getMonth(), date.getDate(), hours, minutes);
};
const visit = (time: string, minutes: number, fields: object = {}) =>
  new Service().deserialize({
    id: ++lastId,
    status: 'scheduled',
    professionalUserId: 1,
    reservationDate: at(time),
    serviceItems: [{ duration: minutes }],
    ...fields,
  });
const hour = (date: Date | null) => date?.toTimeString().slice(0, 5);

afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

test('who is late makes the next customer of the same professional wait, and nobody else', () => {
  const now = at('10:20');
  jest.useFakeTimers({ now });
  const [late, next, other, free] = [
    visit('10:00', 30),
    visit('10:30', 30),
    visit('10:30', 30, { professionalUserId: 2 }),
    visit('15:00', 30),
  ];
  const forgotten = visit('10:00', 60, { reservationDate: at('10:00', new Date(2026, 4, 11)) });
  calculateDelays([free, other, next, late, forgotten]);
  expect([late, next, other, free, forgotten].map(one => one.delayedMinutes)).toEqual([19, 19, 0, 0, 0]);
});

test('an appointment that comes late pushes the next ones until a gap takes it up', () => {
  const [late, next, afterNext, free] = [
    visit('10:00', 30),
    visit('10:30', 60),
    visit('11:30', 30),
    visit('12:30', 30),
  ];
  const others = [free, visit('10:30', 30, { professionalUserId: 2 }), afterNext, next, late];
  const move = { service: late, date: at('10:20'), professionalUserId: 1 };
  expect(movesFor(move, others).map(({ service, date }) => [service.id, hour(date)])).toEqual([
    [late.id, '10:20'],
    [next.id, '10:50'],
    [afterNext.id, '11:50'],
  ]);
});

test('an appointment that is put onto a visit begins when that one is done, and the next ones make room for both', () => {
  jest.useFakeTimers({ now: at('10:10') });
  const running = visit('10:00', 40, { status: 'in-progress', startAt: at('10:05') });
  const [next, moved] = [visit('11:00', 30), visit('15:00', 30)];
  const to = (time: string) =>
    movesFor({ service: moved, date: at(time), professionalUserId: 1 }, [running, next, moved]).map(({ date }) =>
      hour(date),
    );
  expect(to('10:15')).toEqual(['10:45', '11:15']);
  expect(to('11:15')).toEqual(['11:30']);
});

const schedule = (fields: object = {}) =>
  new Schedule().deserialize({ id: 1, tueStart: '09:00', tueEnd: '18:00', ...fields });
const written = (row: DayRow) => {
  if (row.kind === 'service') return `service ${hour(row.service.reservationDate)}${row.isClosed ? ' closed' : ''}`;
  if (row.kind === 'gap') return `gap ${hour(row.from)} ${hour(row.to)}`;
  return row.kind === 'title' ? `title ${hour(row.from)} ${hour(row.to)} ${row.count}` : row.kind;
};
const closed = (start: string, end: string) => ({
  scheduleAdjustments: [{ type: 'unavailable', frequency: 'none', startAt: at(start), endAt: at(end) }],
});

test.each([
  [
    'names the free time before each appointment and after the last',
    [visit('10:00', 60), visit('13:00', 60)],
    schedule(),
    ['title 09:00 18:00 2', 'gap 09:00 10:00', 'service 10:00', 'gap 11:00 13:00', 'service 13:00', 'gap 14:00 18:00'],
  ],
  [
    'counts nobody as free who still works on a longer one',
    [visit('09:00', 180), visit('10:00', 30), visit('12:30', 30)],
    schedule(),
    ['title 09:00 18:00 3', 'service 09:00', 'service 10:00', 'gap 12:00 12:30', 'service 12:30', 'gap 13:00 18:00'],
  ],
  [
    'offers no time that is closed',
    [visit('15:00', 60)],
    schedule(closed('11:00', '14:00')),
    ['title 09:00 18:00 1', 'gap 09:00 11:00', 'gap 14:00 15:00', 'service 15:00', 'gap 16:00 18:00'],
  ],
  [
    'marks who was booked before the day was closed',
    [visit('10:00', 60)],
    schedule(closed('00:00', '23:59')),
    ['title 10:00 11:00 1', 'service 10:00 closed'],
  ],
  ['says that an open day is free', [], schedule(), ['title 09:00 18:00 0', 'gap 09:00 18:00']],
  ['says nothing of the hours of a holiday', [], schedule(closed('00:00', '23:59')), ['closed']],
  [
    'goes on with who came the evening before',
    [visit('23:30', 60, { reservationDate: at('23:30', new Date(2026, 4, 11)) }), visit('10:00', 60)],
    null,
    ['title 00:00 11:00 2', 'service 23:30', 'gap 00:30 10:00', 'service 10:00'],
  ],
  ['needs no hours', [visit('10:00', 60)], null, ['title 10:00 11:00 1', 'service 10:00']],
])('a list of the day %s', (_, services, hours, expected) => {
  expect(buildTimeline(services, day, hours, at('08:00', new Date(2026, 4, 1))).map(written)).toEqual(expected);
});

test('what has passed is free no more', () => {
  const rows = buildTimeline([visit('13:00', 60)], day, schedule(), at('11:30'));
  expect(rows.map(written)).toEqual(['title 09:00 18:00 1', 'gap 11:30 13:00', 'service 13:00', 'gap 14:00 18:00']);
});

const columns = [1, 2].map(userId => ({ key: `${userId}`, date: day, userId }));
const scale = { columnWidth: 100, hourFactor: 1 };

test('appointments that overlap share a card from the first to the last, each professional apart', () => {
  const services = [
    visit('10:30', 50),
    visit('09:00', 60),
    visit('09:50', 50),
    visit('11:20', 30),
    visit('09:30', 30, { professionalUserId: 2 }),
    visit('09:00', 60, { professionalUserId: 3 }),
  ];
  const placed = placeServices(services, columns, scale);
  expect(placed.map(one => [one.column, one.y, one.height, one.overlapStackIndex, one.overlapCount])).toEqual([
    [0, 540, 140, 2, 3],
    [0, 540, 140, 0, 3],
    [0, 540, 140, 1, 3],
    [0, 680, 30, 0, 1],
    [1, 570, 30, 0, 1],
  ]);
  expect(placed.map(one => one.overlapGroupId)).toEqual([1, 1, 1, null, null]);
});

test('a short visit has a card of its own up to the next one, also where it ends a little late', () => {
  const placed = placeServices([visit('13:15', 10), visit('13:25', 19), visit('13:40', 15)], columns, scale);
  expect(placed.map(one => [one.y, one.height, one.overlapCount])).toEqual([
    [795, 10, 1],
    [805, 15, 1],
    [820, 15, 1],
  ]);
});

test('a visit that takes longer hides nobody who comes next, and two that were booked at once share a card', () => {
  const running = { status: 'completed', startAt: at('11:07'), endAt: at('11:41') };
  const placed = placeServices([visit('11:00', 30, running), visit('11:30', 25), visit('11:45', 30)], columns, scale);
  expect(placed.map(one => [one.y, one.height, one.overlapCount])).toEqual([
    [667, 23, 1],
    [690, 45, 2],
    [690, 45, 2],
  ]);
});

test('a large team that is booked all day has a card for each hour, from one to the next', () => {
  const team = [1, 2, 3, 4].flatMap(professionalUserId =>
    ['09:00', '09:45', '10:30'].map(time => visit(time, 45, { professionalUserId })),
  );
  const late = visit('10:45', 120, { professionalUserId: 5 });
  const placed = placeServices([...team, late], [{ key: 'day', date: day, userId: null }], scale);
  const cards = placed.filter(one => one.overlapStackIndex === 0).map(one => [one.y, one.height, one.overlapCount]);
  expect(cards).toEqual([
    [540, 45, 4],
    [585, 45, 4],
    [630, 135, 5],
  ]);
  const [first, ...others] = placeServices(
    [visit('09:00', 90), ...[2, 3, 4].map(id => visit('09:15', 60, { professionalUserId: id })), visit('10:15', 60)],
    [{ key: 'day', date: day, userId: null }],
    scale,
  );
  expect([first.y, first.height, first.overlapCount]).toEqual([540, 75, 4]);
  expect([others.at(-1)?.y, others.at(-1)?.height, others.at(-1)?.overlapCount]).toEqual([615, 60, 1]);
});

test('in the week of a small team nobody hides a colleague', () => {
  const week = [{ key: 'day', date: day, userId: null, lanes: [1, 2] }];
  const placed = placeServices([visit('09:00', 60), visit('09:00', 60, { professionalUserId: 2 })], week, scale);
  expect(placed.map(({ x, width, overlapCount }) => [x, width, overlapCount])).toEqual([
    [1, 48, 1],
    [51, 48, 1],
  ]);
});

test('a visit that runs past midnight stands on both days', () => {
  const next = new Date(2026, 4, 13);
  const days = [day, next].map(date => ({ key: `${+date}`, date, userId: null }));
  const placed = (...services: Service[]) =>
    placeServices(services, days, scale).map(({ column, y, height, isRest }) => [column, y, height, isRest]);
  expect(placed(visit('23:30', 60))).toEqual([
    [0, 1410, 30, false],
    [1, 0, 30, true],
  ]);
  expect(placed(visit('22:00', 120))).toEqual([[0, 1320, 120, false]]);
});

/** Summer time begins and ends there on these days, which have 23 and 25 hours. */
test.each([
  ['2026-03-29', '07:00', '22:00'],
  ['2026-10-25', '08:00', '23:00'],
])('on %s the calendar of a shop in Madrid is the same wherever people look at it', (date, opens, closes) => {
  jest.spyOn(known, 'session').mockReturnValue({ getBusiness: () => ({ timezone: 'Europe/Madrid' }) } as never);
  const [there, moment] = [at('00:00', new Date(`${date}T12:00`)), (time: string) => new Date(`${date}T${time}Z`)];
  const late = new Date(+moment(closes) - 30 * 60_000);
  const visits = [visit('', 60, { reservationDate: moment(opens) }), visit('', 60, { reservationDate: late })];
  const hours = schedule({ timezone: 'Europe/Madrid', sunStart: '09:00', sunEnd: '00:00' });
  const rows = buildTimeline(visits, there, hours, new Date(2026, 0, 1));
  expect(rows.map(row => row.kind)).toEqual(['title', 'service', 'gap', 'service']);
  expect(rows[0]).toMatchObject({ from: moment(opens), count: 2 });
  expect(rows[2]).toMatchObject({ from: new Date(+moment(opens) + 60 * 60_000), to: late });
  const days = [there, at('00:00', new Date(+there + 36 * 60 * 60_000))];
  const placed = placeServices(
    visits,
    days.map(day => ({ key: `${+day}`, date: day, userId: null })),
    scale,
  );
  expect(placed.map(({ column, y, height }) => [column, y, height])).toEqual([
    [0, 540, 60],
    [0, 1410, 30],
    [1, 0, 30],
  ]);
});

test.each([
  [new Date(2026, 1, 1), false, 4, 1],
  [new Date(2026, 1, 1), true, 5, 26],
  [new Date(2026, 7, 15), false, 6, 26],
])('the month of %s has whole weeks', (date, mondayFirst, weeks, first) => {
  const grid = getMonthGridWeeks(date, mondayFirst);
  expect([grid.length, grid[0][0].getDate()]).toEqual([weeks, first]);
  expect(grid.every(week => week.length === 7)).toBe(true);
});

test.each([
  [3, 150, { visible: 3, more: 0 }],
  [4, 150, { visible: 2, more: 2 }],
  [2, 100, { visible: 1, more: 1 }],
  [9, 54, { visible: 9, more: 0 }],
])('of %i appointments a day cell of %i shows some', (count, height, expected) => {
  expect(getMonthDayEventLayout(count, height)).toEqual(expected);
});

test.each([
  [2, 100, { visible: 2, more: 0 }],
  [3, 100, { visible: 1, more: 2 }],
  [3, 24, { visible: 1, more: 2 }],
])('of %i appointments a shared card of %i names some', (count, height, expected) => {
  expect(getOverlapListLayout(count, height)).toEqual(expected);
});
