/*
 * Checks the questions asked about the device by replacing its profile and the hardware's answers
 * with made-up ones.
 */
import { device } from '@/platform/device';
import { hardware } from '@/platform/hardware';
import { getUserInfo, hasCamera, isAndroidVersionAtLeast } from './device';
import { getTimeZone } from './format/clock';

/**
 * The current profile is read before it is mocked, so fields that a test does not name keep their
 * values.
 */
const pretend = (own: Partial<ReturnType<typeof device.profile>>) => {
  const profile = device.profile();
  jest.spyOn(device, 'profile').mockReturnValue({ ...profile, ...own });
};
// Without this, a pretended platform would leak into the next test.
afterEach(() => jest.restoreAllMocks());

test('only Android has versions to ask for', () => {
  expect(isAndroidVersionAtLeast(33)).toBe(true);
  pretend({ platform: 'android', platformVersion: '33' });
  expect([33, 32, 34].map(major => isAndroidVersionAtLeast(major))).toEqual([true, true, false]);
  // A version "33" counts as 33.0, which is below 33.1.
  expect(isAndroidVersionAtLeast(33, 1)).toBe(false);
});

test("one terminal's build cannot use its camera, unless the build itself says so", async () => {
  jest.spyOn(hardware, 'hasCamera').mockResolvedValue(true);
  pretend({ platform: 'android', applicationId: 'app.tandrel.zentrovapemberlox800' });
  expect(await hasCamera()).toBe(false);
  // The build's own answer takes precedence over the application id, which is still the same here.
  jest.spyOn(hardware, 'newArchitecture').mockReturnValue(true);
  expect(await hasCamera()).toBe(true);
});

test('tells the log about the device, even when it keeps its battery and address to itself', async () => {
  pretend({ country: 'DO', tablet: true });
  jest.spyOn(hardware, 'details').mockRejectedValue(new Error('not allowed'));
  expect(await getUserInfo()).toMatchObject({
    uniqueId: device.profile().uniqueId,
    country: 'DO',
    isTablet: true,
    timezone: getTimeZone(),
  });
});
