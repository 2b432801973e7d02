/*
 * Walks one picture through failure, the single delayed retry and the return of the network, on
 * fake timers.
 */
import { act, renderHook } from '@testing-library/react';
import { useMissing } from './missingPictures';

test('a picture that did not come is asked for once more, and again whenever the network is back', () => {
  jest.useFakeTimers();
  const { result } = renderHook(() => useMissing('latte.jpg'));
  const miss = () => act(() => result.current[1]());
  const isMissingAfter = (ms: number) => {
    act(() => jest.advanceTimersByTime(ms));
    return result.current[0];
  };
  miss();
  // The retry comes after 5 seconds: still missing at 1, asked for again by 11.
  expect([isMissingAfter(1_000), isMissingAfter(10_000)]).toEqual([true, false]);
  miss();
  // The same address failed again, so no second timer starts, however long it waits.
  expect(isMissingAfter(600_000)).toBe(true);

  // The absence has to be reported first, as a return only counts after one.
  const online = jest.spyOn(navigator, 'onLine', 'get');
  for (const isOnline of [false, true]) {
    online.mockReturnValue(isOnline);
    act(() => void window.dispatchEvent(new Event(isOnline ? 'online' : 'offline')));
  }
  expect(isMissingAfter(0)).toBe(false);
  // It was on its way already, and fails after the return.
  miss();
  // The return also allowed one more delayed retry.
  expect(isMissingAfter(10_000)).toBe(false);
});
