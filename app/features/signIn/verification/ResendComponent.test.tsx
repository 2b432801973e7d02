/*
 * Renders the resend control on a fake clock that starts at 0, with codes sent at chosen seconds.
 * The steps build on each other: the wait runs out at 60 seconds, ten more pass, and a code sent
 * at 70 closes the button again.
 */
import { act, render } from '@testing-library/react';
import { VerificationCode } from '@/models/accounts/VerificationCode';
import ResendComponent from './ResendComponent';

beforeEach(() => jest.useFakeTimers({ now: 0 }));
afterEach(() => jest.useRealTimers());

const sentAt = (seconds: number) => new VerificationCode().deserialize({ sentAt: new Date(seconds * 1000) });
/**
 * One `act` per second, since the next timeout is armed only after React has applied the state of
 * the last one.
 */
const pass = (seconds: number) => {
  for (let second = 0; second < seconds; second++) act(() => void jest.advanceTimersByTime(1000));
};

it('counts down to the next code by the clock, and anew for each one', () => {
  const resend = (code: VerificationCode) => (
    <ResendComponent verificationCode={code} onPressResend={() => {}} testID="resend" />
  );
  const { container, getByTestId, rerender } = render(resend(sentAt(0)));
  const isOpen = () => getByTestId('resend').getAttribute('aria-disabled') !== 'true';
  pass(59);
  expect(container.textContent).toContain('in 1 second');
  expect(isOpen()).toBe(false);
  pass(1);
  expect(isOpen()).toBe(true);
  pass(10);
  rerender(resend(sentAt(70)));
  expect(isOpen()).toBe(false);
  pass(1);
  expect(container.textContent).toContain('in 59 seconds');
});
