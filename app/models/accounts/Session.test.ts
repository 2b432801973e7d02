/*
 * Checks expiry, the wait before a new code and device labels at their exact limits. The clock
 * stands still for the whole run, so one millisecond decides a case and the results do not depend
 * on when or how fast the tests run.
 */
import { DeviceProfile } from '../devices/DeviceProfile';
import { Session } from './Session';
import { VerificationCode } from './VerificationCode';

const now = new Date('2024-05-01T10:00:00.000Z');
beforeAll(() => jest.useFakeTimers({ now }));
afterAll(() => jest.useRealTimers());
const after = (milliseconds: number) => new Date(now.getTime() + milliseconds).toISOString();

it.each([
  [null, true],
  [after(0), true],
  [after(1), false],
])('with the expiry %s is expired: %s', (expiresAt, expected) => {
  expect(new Session().deserialize({ expiresAt }).isExpired()).toBe(expected);
});

// After 59.9 s only 59 whole seconds count, which leaves 1. A code stamped 5 s ahead of the clock
// waits the full 60, not 65.
it.each([
  [null, 0],
  [after(-59_900), 1],
  [after(-60_000), 0],
  [after(5_000), 60],
])('a code sent at %s can be sent again in %i s', (sentAt, seconds) => {
  expect(new VerificationCode().deserialize({ sentAt }).secondsToResend()).toBe(seconds);
});

it.each([
  [{ id: 4, brand: 'Sunmi', model: 'V2', os: 'android' }, 'Sunmi V2 (android)', 'Sunmi V2'],
  [{ id: 4, os: 'android' }, 'ANDROID', 'ANDROID'],
  [{ id: 4 }, 'Device 4', 'Device 4'],
  [{}, 'Device', 'Device'],
])('the device %j is listed as %s', (fields, displayName, name) => {
  const device = new DeviceProfile().deserialize(fields);
  expect([device.getDisplayName(), device.getNameLabel()]).toEqual([displayName, name]);
});

// The text "N/A" counts as no serial number, so the identifier is taken, trimmed.
it('looks past the words that devices report for no serial number', () => {
  const label = (serialNumber: string | null, identifier: string | null) =>
    new DeviceProfile().deserialize({ serialNumber, identifier }).getSerialOrIdentifierLabel();
  expect(label(' N/A ', ' a1 ')).toBe('a1');
  expect(label('S1', 'a1')).toBe('S1');
  expect(label(null, '  ')).toBe('');
});
