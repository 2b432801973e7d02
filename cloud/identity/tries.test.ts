import { GrowingWaits } from './tries';

const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;

afterEach(() => jest.useRealTimers());

/** How many of the tries within this time are let through, one each so many minutes; every few hours somebody is right. */
function letThrough(tries: GrowingWaits, days: number, every: number, isRight: (minute: number) => boolean) {
  let passed = 0;
  for (let minute = 0; minute < days * 24 * 60; minute += every) {
    jest.setSystemTime(minute * MINUTE);
    try {
      tries.count('till');
      passed++;
      if (isRight(minute)) tries.forgive('till');
    } catch {} // it has to wait
  }
  return passed;
}

it('shuts no till at which people mistype a few times each day, and lets nobody guess a thousand PINs in a month', () => {
  jest.useFakeTimers({ now: 0 });
  const signIns = (60 * DAY) / (20 * MINUTE);
  expect(letThrough(new GrowingWaits(), 60, 20, minute => minute % 240 !== 0)).toBe(signIns);
  expect(letThrough(new GrowingWaits(), 30, 1, () => false)).toBeLessThan(1000);
});
