/*
 * Tests how answers, additions and removals settle which apps are included, and which questions
 * are asked of a given trade. The first test carries one choice through several changes, each call
 * returning the next choice. The second runs over a table of trades.
 */
import { BusinessCategory } from '@/models/business/BusinessCategory';
import { Screens } from '@/shell/navigation/Screens';
import { keepScreenFile } from '@/shell/navigation/screenFiles';
import {
  addApp,
  answer,
  includedIdsOf,
  questionIsOn,
  questionsFor,
  removeApp,
  suggestedApps,
} from './launcherQuestions';

const none = { chosenIds: [], extraIds: [], removedIds: [] };
const booked = ['add_service', 'calendar', 'services'];
/**
 * Narrows the result to five ids, because others such as place_order are included even with no
 * answer and would spoil the exact comparisons.
 */
const switched = (choice: Parameters<typeof includedIdsOf>[0]) =>
  includedIdsOf(choice).filter(id => [...booked, 'tables', 'cash'].includes(id));

it('takes the last answer to a question, and what was added or removed after it', () => {
  const yes = answer(none, booked, true);
  expect(switched(yes)).toEqual(booked);
  expect(switched(answer(yes, booked, false))).toEqual([]);
  expect(switched(answer(answer(yes, booked, false), booked, true))).toEqual(booked);

  // Taking away one of three booked apps leaves two, and the question still counts as on.
  const less = removeApp(yes, 'services');
  expect([switched(less), questionIsOn(less, booked)]).toEqual([['add_service', 'calendar'], true]);
  const more = addApp(less, 'cash');
  expect(switched(more)).toContain('cash');
  expect(switched(removeApp(more, 'cash'))).not.toContain('cash');
  expect(includedIdsOf(none)).toContain('place_order');
});

// Each row holds a description, the category, whether the person is booked herself, and the ids
// still to be asked about.
it.each([
  ['who sells in a bakery', { mcc: '5462' }, false, ['tables', 'cash']],
  ['who sells flowers', { mcc: '5992' }, false, ['cash']],
  ['who is booked herself', { mcc: '7297', professionalRequired: true }, true, ['cash']],
  [
    'who only sells, in a garage whose mechanics are booked',
    { mcc: '7538', vehicleRequired: true },
    false,
    ['calendar', 'cash'],
  ],
])('asks what is not decided yet: %s', (_, category, isBooked, expected) => {
  // Gives every screen a view that draws nothing, before any questions are worked out.
  for (const screen of Object.values(Screens)) keepScreenFile(screen, async () => ({ default: () => null }));
  const trade = new BusinessCategory().deserialize(category);
  const asked = questionsFor(trade, isBooked).flatMap(({ appIds }) => appIds);
  // The result follows the order of this array, so the expected ids must too. In the garage the
  // calendar is asked about and not suggested; for her who is booked herself it is the other way
  // round.
  expect(['calendar', 'tables', 'cash'].filter(id => asked.includes(id))).toEqual(expected);
  expect(suggestedApps(trade, isBooked).includes('calendar')).toBe(isBooked);
});
