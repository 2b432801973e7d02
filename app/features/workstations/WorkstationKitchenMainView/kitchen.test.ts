/*
 * Pins down how kitchen tasks become cards, how cards settle in columns and how their clocks and
 * colours read. Tasks are built from plain numbers and the time is passed in, so no result depends
 * on the real clock. The expected values sit right on the limits, such as five minutes and one
 * millisecond more, where a changed comparison shows first.
 */
import { lightColors as colors } from '@/foundation/palette';
import { OrderWorkstationTask } from '@/models/workstations/OrderWorkstationTask';
import { getTasksGroupedByOrder, placeBatches } from './batches';
import { getModifierLines } from './TaskItemComponent';
import { findLongestWaiting, formatElapsed, getContentColorByTime } from './taskTimes';

const MINUTE = 60_000;
/**
 * `fields` is spread last, so a test can override the order, the place or the creation time.
 */
const task = (createdAt: number, fields: object = {}) =>
  new OrderWorkstationTask().deserialize({ orderId: 1, tagId: 1, createdAt: new Date(createdAt), ...fields });

// The gap is measured from the previous task, not from the card's first: 0, 4 and 8 minutes form
// one card although its ends lie eight apart.
test.each([
  [[0, 4 * MINUTE, 8 * MINUTE], [[8 * MINUTE, 4 * MINUTE, 0]]],
  [[0, 5 * MINUTE], [[5 * MINUTE, 0]]],
  [
    [0, 5 * MINUTE + 1],
    [[5 * MINUTE + 1], [0]],
  ],
])('what one order adds at %j makes the cards %j', (times, cards) => {
  const batches = getTasksGroupedByOrder(times.map(time => task(time)));
  expect(batches.map(batch => batch.map(({ createdAt }) => createdAt!.getTime()))).toEqual(cards);
});

test('each place has cards of its own', () => {
  expect(getTasksGroupedByOrder([task(0), task(0, { tagId: 2 }), task(0, { orderId: 2 })])).toHaveLength(3);
});

test('cooks read what came at once in the order in which the till took it, below what was added', () => {
  // Equal times fall back to the id: 3 is handled before 2, and each later task goes on top, which
  // gives 4, 2, 3.
  const [card] = getTasksGroupedByOrder([task(0, { id: 2 }), task(MINUTE, { id: 4 }), task(0, { id: 3 })]);
  expect(card.map(({ id }) => id)).toEqual([4, 2, 3]);
});

test('a card keeps its column while others come and go', () => {
  // One map serves all three calls below, so their order matters: each starts from the columns the
  // last one left.
  const known = new Map<string, number>();
  const cards = [5, 4, 3, 2, 1].map(id => [task(id, { id })]);
  const place = (...shown: typeof cards) =>
    placeBatches(shown, known, 2).map(column => column.map(([{ id }]) => Number(id)));
  expect(place(...cards)).toEqual([
    [5, 3, 1],
    [4, 2],
  ]);
  // Without card 1 both columns hold two, and a tie goes to the first, so 6 lands above 5 and 3.
  expect(place([task(6, { id: 6 })], ...cards.slice(0, 4))).toEqual([
    [6, 5, 3],
    [4, 2],
  ]);
  expect(place(cards[0], cards[3])).toEqual([[5], [2]]);
});

test('the clock of a card goes on when the order grows, until the older dishes are made', () => {
  const at = (minute: number, fields: object = {}) =>
    task(minute * MINUTE, { id: minute, status: 'pending', startedAt: new Date(minute * MINUTE), ...fields });
  expect(findLongestWaiting([at(9), at(2), at(4)]).id).toBe(2);
  expect(findLongestWaiting([at(9), at(2, { marked: true }), at(4, { quantity: 0 })]).id).toBe(9);
  // With nothing left to make, the first task of the list is the answer, not the oldest.
  expect(findLongestWaiting([at(9, { marked: true }), at(2, { marked: true })]).id).toBe(9);
});

test.each([
  [3725, 'pending', '01:02:05'],
  [3599, 'preparing', '59:59'],
  [-5, 'pending', '00:00'],
  [60, 'completed', '00:00'],
])('%d seconds of a %s task read %s', (seconds, status, text) => {
  expect(formatElapsed(task(0, { startedAt: new Date(0), status }), seconds * 1000)).toBe(text);
});

// Half of the time is ten minutes, and that exact moment still counts as the first half.
test.each([
  [10 * MINUTE, 'positive'],
  [10 * MINUTE + 1, 'aux03'],
  [20 * MINUTE + 1, 'destructive'],
  [-1, 'primaryContent'],
] as const)('of twenty minutes, %d ms are %s', (now, color) => {
  const times = { startedAt: new Date(0), estimatedCompletionAt: new Date(20 * MINUTE) };
  expect(getContentColorByTime(task(0, times), now, colors)).toBe(colors[color]);
});

test('a card shows which modifiers came, went and changed', () => {
  const change = task(0, {
    modifiersDetails: [{ name: 'Large' }, { name: 'Shot', quantity: 2 }],
    previousData: { modifiersDetails: [{ name: 'Shot', quantity: 1 }, { name: 'Oat Milk' }] },
  });
  expect(getModifierLines(change).map(({ name, quantity, isPast }) => [quantity, name, !!isPast])).toEqual([
    [1, 'Large', false],
    [2, 'Shot', false],
    [1, 'Shot', true],
    [1, 'Oat Milk', true],
  ]);
});
