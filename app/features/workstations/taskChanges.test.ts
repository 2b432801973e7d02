/*
 * Checks how told tasks are merged into held ones: which sounds they call for, what stays in the
 * list, which version of a task wins, and when modifiers count as changed. The two builders make
 * the ids double as times, which settles both the order of the list and which version is newer.
 */
import { OrderWorkstationTask, type TaskModifier } from '@/models/workstations/OrderWorkstationTask';
import { applyAnswer, applyNews, hasModifiersDetailsChanged } from './taskChanges';

/**
 * Created and updated as many milliseconds after the epoch as its id says, so task(1) is older
 * than task(2) and sorts before it.
 */
const task = (id: number, fields: object = {}) =>
  new OrderWorkstationTask().deserialize({
    ...{ id: String(id), name: 'Tart', quantity: 1, status: 'pending', marked: false },
    ...{ createdAt: new Date(id), updatedAt: new Date(id) },
    ...fields,
  });
/**
 * A second newer than task() with the same id. With equal times the held version would win and the
 * change would go unheard.
 */
const later = (id: number, fields: object) => task(id, { updatedAt: new Date(id + 1000), ...fields });

test.each([
  ['a new task', [task(1), task(2)], { hasMore: true, hasCanceled: false }],
  ['a silent one', [task(1), task(2, { silent: true })], { hasMore: false, hasCanceled: false }],
  ['another quantity', [later(1, { quantity: 2 })], { hasMore: true, hasCanceled: false }],
  ['a note for the whole order', [later(1, { notes: 'Nut allergy' })], { hasMore: true, hasCanceled: false }],
  ['a tick', [later(1, { marked: true })], { hasMore: false, hasCanceled: false }],
  ['a dish that is off', [later(1, { quantity: 0 })], { hasMore: false, hasCanceled: true }],
  ['a cancel', [later(1, { status: 'canceled' })], { hasMore: false, hasCanceled: true }],
  [
    'the cancel of what was never here',
    [task(1), task(2, { status: 'canceled' })],
    { hasMore: false, hasCanceled: false },
  ],
  ['what somebody has finished', [], { hasMore: false, hasCanceled: false }],
])('%s sounds as it should', (_, told, sounds) => {
  const { tasks, ...heard } = applyNews([task(1)], told);
  expect(heard).toEqual(sounds);
  // Only canceled tasks leave the list: a dish with quantity 0 sounds like a cancel but stays in
  // it.
  expect(tasks).toEqual(told.filter(({ status }) => status !== 'canceled'));
});

test('what has not changed stays the same object, and old news change nothing', () => {
  const [known, ticked] = [task(1), later(2, { marked: true })];
  // The told task(1) is exactly as old as the held one, and a tie keeps the held object. The told
  // task(2) is from 2 ms, the ticked one from 1002 ms, so the tick survives.
  const { tasks } = applyNews([known, ticked], [task(1), task(2)]);
  expect(tasks[0]).toBe(known);
  expect(tasks[1]).toBe(ticked);
  expect(applyAnswer([ticked], [task(2)])).toEqual([ticked]);
});

const [oat, large]: TaskModifier[] = [
  { name: 'Oat Milk', quantity: 1 },
  { name: 'Large', quantity: 1 },
];
test.each([
  [[oat, large], [large, oat], false],
  [[oat], [{ ...oat, quantity: 2 }], true],
  [[oat], [large], true],
  [null, [], false],
])('modifiers %j and %j', (before, after, isChange) => {
  expect(hasModifiersDetailsChanged(before, after)).toBe(isChange);
});
