import { addApp, answer, includedIdsOf, questionIsOn, removeApp } from './launcherQuestions';

const none = { chosenIds: [], extraIds: [], removedIds: [] };
const booked = ['add_service', 'calendar', 'services'];
const switched = (choice: Parameters<typeof includedIdsOf>[0]) =>
  includedIdsOf(choice).filter(id => [...booked, 'tables', 'cash'].includes(id));

it('takes the last answer to a question, and what was added or removed after it', () => {
  const yes = answer(none, booked, true);
  expect(switched(yes)).toEqual(booked);
  expect(switched(answer(yes, booked, false))).toEqual([]);
  expect(switched(answer(answer(yes, booked, false), booked, true))).toEqual(booked);

  const less = removeApp(yes, 'services');
  expect([switched(less), questionIsOn(less, booked)]).toEqual([['add_service', 'calendar'], true]);
  const more = addApp(less, 'cash');
  expect(switched(more)).toContain('cash');
  expect(switched(removeApp(more, 'cash'))).not.toContain('cash');
  expect(includedIdsOf(none)).toContain('place_order');
});
