/*
 * Checks that RequestedPrints brings a request to paper once through repeated delivery, lost
 * answers and restarts. A new instance plays the restart: it knows only what the one before it has
 * stored. `printed` counts the prints that were allowed to begin and `told` collects the outcomes
 * reported; both start anew for each test, while the stored notes are not reset here, so the tests
 * use different ids.
 */
import { PrintFailure } from '../queue/PrintFailure';
import { type Outcome, RequestedPrints } from './RequestedPrints';

jest.mock('@/foundation/logs/errors', () => ({ error: jest.fn() }));

const completed = { status: 'completed', paper: null };
let printed: number;
let told: Outcome[];
beforeEach(() => {
  printed = 0;
  told = [];
});

const print = async (begin: () => Promise<void>) => {
  await begin();
  printed++;
};
const report = async (outcome: Outcome) => void told.push(outcome);

it('prints once what is delivered again while it prints', async () => {
  const prints = new RequestedPrints();
  await Promise.all([prints.handle('a', { print, report }), prints.handle('a', { print, report })]);
  expect([printed, told]).toEqual([1, [completed]]);
});

it('repeats only the answer after a restart, or when it was not heard', async () => {
  const prints = new RequestedPrints();
  const lost = () => Promise.reject(new Error('no network'));
  await prints.handle('b', { print, report: lost });
  // The lost report has set a timer for another try; without this the old instance could answer as
  // well.
  prints.rest();
  await new RequestedPrints().handle('b', { print, report });
  expect([printed, told]).toEqual([1, [completed]]);
});

it('leaves it to whoever looks at the paper when the device has stopped in the middle, and prints what had not begun', async () => {
  const stopped = new RequestedPrints();
  const never = new Promise(() => {});
  // 'd' never calls `begin`, so nothing is noted and it may still be printed. 'c' is noted as
  // 'printing' before it hangs, so it is only reported as unsure.
  void stopped.handle('d', { print: () => never, report });
  await new Promise<void>(begun => {
    void stopped.handle('c', {
      print: begin =>
        begin()
          .then(begun)
          .then(() => never),
      report,
    });
  });
  const restarted = new RequestedPrints();
  await restarted.handle('c', { print, report });
  await restarted.handle('d', { print, report });
  expect([printed, told]).toEqual([1, [{ status: 'failed', paper: 'unsure' }, completed]]);
});

it('says what is known of the paper after a failure', async () => {
  const fail = (failure: Error) => ({ print: () => Promise.reject(failure), report });
  const prints = new RequestedPrints();
  await prints.handle('e', fail(new PrintFailure('out of paper', 'held')));
  await prints.handle('f', fail(new Error('No local printer is configured')));
  expect(told.map(({ paper }) => paper)).toEqual(['held', 'none']);
});
