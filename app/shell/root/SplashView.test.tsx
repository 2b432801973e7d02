/*
 * Checks with fake timers and a mocked startSession that the splash screen repeats a failed start
 * by itself and stops once one succeeds.
 */
import { act, render } from '@testing-library/react';
import { startSession } from '../session/startSession';
import SplashView from './SplashView';

jest.mock('@/foundation/logs/errors', () => ({ error: jest.fn() }));
jest.mock('../session/startSession', () => ({ startSession: jest.fn() }));

afterEach(() => jest.useRealTimers());

test('a device before which nobody stands starts by itself once the cloud answers', async () => {
  jest.useFakeTimers();
  const start = jest.mocked(startSession).mockRejectedValue(new Error('no answer'));
  const { queryByTestId } = render(<SplashView />);
  // Attempts fall at 0, 15 and 30 seconds, so 40 seconds hold three.
  await act(() => jest.advanceTimersByTimeAsync(40_000));
  expect(start).toHaveBeenCalledTimes(3);
  // Whoever does stand there can still press.
  expect(queryByTestId('splash-retry')).not.toBeNull();
  start.mockResolvedValue(undefined);
  // The fourth, at 45 seconds, succeeds and plans no fifth.
  await act(() => jest.advanceTimersByTimeAsync(60_000));
  expect(start).toHaveBeenCalledTimes(4);
});
