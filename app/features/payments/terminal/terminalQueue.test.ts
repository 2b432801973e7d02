/*
 * Checks that queued operations keep their order even past a failure, and that guarded ones in
 * quick succession share one unbroken guard, with fake timers moving the hold by hand.
 */
import { PAYMENT_GUARD_HOLD_MS, TerminalQueue } from './terminalQueue';

beforeEach(() => jest.useFakeTimers());

test('operations run one after another, whatever becomes of them', async () => {
  const queue = new TerminalQueue();
  const steps: string[] = [];
  const run = (name: string, fails = false) =>
    queue.enqueueTerminalOperation(async () => {
      steps.push(`${name} begins`);
      // Gives way once, so that a second operation which did not wait its turn would begin before
      // the first ends.
      await Promise.resolve();
      steps.push(`${name} ends`);
      if (fails) throw new Error(name);
      return name;
    });
  const [first, second] = [run('first', true), run('second')];
  await expect(first).rejects.toThrow('first');
  expect(await second).toBe('second');
  expect(steps).toEqual(['first begins', 'first ends', 'second begins', 'second ends']);
});

test('the guard stays up between operations that follow each other', async () => {
  const queue = new TerminalQueue();
  const operation = () => Promise.resolve();
  await queue.enqueueTerminalOperation(operation);
  expect(queue.isPaymentGuardActive()).toBe(false);
  await queue.enqueueTerminalOperation(operation, true);
  jest.advanceTimersByTime(PAYMENT_GUARD_HOLD_MS - 1);
  await queue.enqueueTerminalOperation(operation, true);
  // The first hold had 1 ms left when the second operation cancelled it; its own 3,000 ms hold has
  // now run for 2,999.
  jest.advanceTimersByTime(PAYMENT_GUARD_HOLD_MS - 1);
  expect(queue.isPaymentGuardActive()).toBe(true);
  jest.advanceTimersByTime(1);
  expect(queue.isPaymentGuardActive()).toBe(false);
});
