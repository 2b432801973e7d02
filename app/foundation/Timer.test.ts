/*
 * Runs the timer on a fake clock that starts at 0, so each recorded tick is the milliseconds since
 * the test began. Pausing and waking go through the shared event bus or direct calls. A timer
 * subscribes there when it is constructed, hence the release after each test.
 */
import { EventManager, EventType } from './EventManager';
import { Timer } from './Timer';

const bus = EventManager.getInstance();
let ticks: number[];
let timer: Timer;

beforeEach(() => {
  jest.useFakeTimers({ now: 0 });
  ticks = [];
  timer = new Timer(1000, () => ticks.push(Date.now()));
});
afterEach(() => timer.release());

it('ticks once a period, however often it is started', () => {
  jest.advanceTimersByTime(1500);
  expect(ticks).toEqual([]);
  timer.start();
  // A tick is already waiting, so this start adds no second one. The first comes at 1500 + 1000 =
  // 2500.
  timer.start();
  jest.advanceTimersByTime(3000);
  expect(ticks).toEqual([2500, 3500, 4500]);
});

it('rests in the background after the tick that already waits', () => {
  timer.start();
  jest.advanceTimersByTime(1500);
  bus.dispatchEvent(EventType.APPLICATION_CLOSED);
  expect(timer.isInterrupted()).toBe(true);
  jest.advanceTimersByTime(3000);
  expect(ticks).toEqual([1000, 2000]);
  // Sent at 4500, with nothing waiting any more, so a full period runs until 5500.
  bus.dispatchEvent(EventType.APPLICATION_OPENNED);
  jest.advanceTimersByTime(1000);
  expect(ticks).toEqual([1000, 2000, 5500]);
});

it('keeps one schedule when it is woken before that tick', () => {
  timer.start();
  jest.advanceTimersByTime(1500);
  timer.pause();
  jest.advanceTimersByTime(300);
  // The tick due at 2000 is still waiting and is kept; a second schedule would have ticked at
  // 2800.
  timer.resume();
  jest.advanceTimersByTime(1300);
  expect(ticks).toEqual([1000, 2000, 3000]);
});

it('takes a new period from the next tick on', () => {
  timer.start();
  // The first tick was set with the old period; the new one counts from there, 1000 + 5000 = 6000.
  timer.setInterval(5000);
  jest.advanceTimersByTime(11_000);
  expect(ticks).toEqual([1000, 6000, 11_000]);
});

it('survives a tick that fails, and nothing revives it after its release', () => {
  const callback = jest.fn(() => {
    throw new Error('no connection');
  });
  const failing = new Timer(1000, callback);
  failing.start();
  // The second round proves that a failed tick still schedules the next.
  for (const _ of [1, 2]) expect(() => jest.advanceTimersByTime(1000)).not.toThrow();
  expect(callback).toHaveBeenCalledTimes(2);
  failing.release();
  // Release set the interval to 0, which makes resume return at once.
  failing.resume();
  bus.dispatchEvent(EventType.APPLICATION_OPENNED);
  jest.advanceTimersByTime(5000);
  expect(callback).toHaveBeenCalledTimes(2);
});
