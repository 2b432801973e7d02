import { BusinessCategory } from '@/models/business/BusinessCategory';
import { Screens } from '@/shell/navigation/Screens';
import { keepScreenFile } from '@/shell/navigation/screenFiles';
import { addApp, answer, includedIdsOf, questionIsOn, questionsFor, removeApp } from './launcherQuestions';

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

it.each([
  ['who sells in a café', {}, false, false],
  ['who serves in a café', {}, true, true],
  ['who only sells, in a garage whose mechanics are booked', { vehicleRequired: true }, false, true],
])('asks about appointments: %s', (_, category, isBooked, isAsked) => {
  for (const screen of Object.values(Screens)) keepScreenFile(screen, async () => ({ default: () => null }));
  const asked = questionsFor(new BusinessCategory().deserialize(category), isBooked).flatMap(({ appIds }) => appIds);
  expect([asked.includes('calendar'), asked.includes('cash')]).toEqual([isAsked, true]);
});
