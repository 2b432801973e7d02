/*
 * Checks the merged Utilities object, so a function that drops out of the merge or changes its
 * answer shows here. Device, hardware and Linking are replaced by spies where a test needs them,
 * and the functions read those shared objects when called. That is why a test sets up its spies
 * first and why they are restored after it.
 */
import { Linking } from 'react-native';
import { CardBrand } from '@/models/payments/PaymentMethod';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { BusinessUserRole } from '@/models/team/BusinessUser';
import { device } from '@/platform/device';
import { hardware } from '@/platform/hardware';
import { Utilities } from './Utilities';

/**
 * Takes the whole profile before putting the altered copy in its place, so fields that a test does
 * not name keep their values. A second call within one test would build on the first.
 */
const pretend = (own: Partial<ReturnType<typeof device.profile>>) => {
  const profile = device.profile();
  jest.spyOn(device, 'profile').mockReturnValue({ ...profile, ...own });
};
// The spies sit on objects that all tests here share; left in place, a pretended Android would
// reach the tests that follow.
afterEach(() => jest.restoreAllMocks());

test('only Android has versions to ask for', () => {
  // Nothing is pretended yet: off Android the answer is true, so a version check does not hold
  // back other platforms.
  expect(Utilities.isAndroidVersionAtLeast(33)).toBe(true);
  pretend({ platform: 'android', platformVersion: '33' });
  expect([33, 32, 34].map(major => Utilities.isAndroidVersionAtLeast(major))).toEqual([true, true, false]);
  // A bare '33' does not satisfy 33 with a second part of 1.
  expect(Utilities.isAndroidVersionAtLeast(33, 1)).toBe(false);
});

test("one terminal's build cannot use its camera, unless the build itself says so", async () => {
  // The hardware reports a camera, so the first false can come only from the application id.
  jest.spyOn(hardware, 'hasCamera').mockResolvedValue(true);
  pretend({ platform: 'android', applicationId: 'app.tandrel.zentrovapemberlox800' });
  expect(await Utilities.hasCamera()).toBe(false);
  jest.spyOn(hardware, 'newArchitecture').mockReturnValue(true);
  expect(await Utilities.hasCamera()).toBe(true);
});

test('tells the log about the device, even when it keeps its battery and address to itself', async () => {
  pretend({ country: 'DO', tablet: true });
  // A refusal from the hardware must not fail the whole call: the fields of the profile are still
  // expected.
  jest.spyOn(hardware, 'details').mockRejectedValue(new Error('not allowed'));
  expect(await Utilities.getUserInfo()).toMatchObject({
    uniqueId: device.profile().uniqueId,
    country: 'DO',
    isTablet: true,
    timezone: Utilities.getTimeZone(),
  });
});

test('managers are never limited, professionals may what their role lists', () => {
  // A role may give a permission by permissionId or by a nested record with an id; the
  // ORDER_REOPEN expectation below rests on the second form.
  const customRole = { rolePermissions: [{ permissionId: Permission.ORDER_CANCEL }, { permission: { id: 5 } }] };
  const manager = { role: BusinessUserRole.MANAGER, customRole };
  const professional = { role: BusinessUserRole.PROFESSIONAL, customRole };
  const may = Utilities.hasPermission;
  // Without options a manager holds VIEW_ALL_APPOINTMENTS although the role does not list it, but
  // not LIMIT_STATS_VIEW, which would take something away.
  expect([may(manager, Permission.LIMIT_STATS_VIEW), may(manager, Permission.VIEW_ALL_APPOINTMENTS)]).toEqual([
    false,
    true,
  ]);
  // With applyToManagers the list decides for managers as well, so both members get the same
  // answers.
  for (const member of [manager, professional]) {
    const options = { applyToManagers: true };
    expect(may(member, Permission.VIEW_ALL_APPOINTMENTS, options)).toBe(false);
    expect(may(member, Permission.ORDER_CANCEL, options)).toBe(true);
    expect(may(member, Permission.ORDER_REOPEN, options)).toBe(true);
  }
  expect([
    may({ role: BusinessUserRole.PROFESSIONAL }, Permission.ORDER_CANCEL),
    may(null, Permission.ORDER_CANCEL),
  ]).toEqual([false, false]);
});

test('opens the map of a place that somebody located', async () => {
  jest.spyOn(Linking, 'canOpenURL').mockResolvedValue(true);
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  // A latitude of 0 counts as not located, so nothing may open. This is checked before the second
  // call, because the spy keeps count.
  await Utilities.openMap({ latitude: 0, longitude: -69.9 });
  expect(open).not.toHaveBeenCalled();
  await Utilities.openMap({ latitude: 18.4, longitude: -69.9 });
  expect(open).toHaveBeenCalledWith('https://www.google.com/maps/search/?api=1&query=18.4,-69.9');
  const picture = new URL(Utilities.getGoogleMapStaticUrl(18.4, -69.9));
  expect([...picture.searchParams].slice(0, 5)).toEqual([
    ['center', '18.4,-69.9'],
    ['zoom', '14'],
    ['size', '600x300'],
    ['maptype', 'roadmap'],
    ['markers', 'color:0x0078d4|18.4,-69.9'],
  ]);
});

test('measures distances along the earth', () => {
  const { radialDistanceFromLocations: distance, formatDistance } = Utilities;
  // One degree of latitude is about 6371 km × π / 180 = 111.19 km.
  expect(distance(18, -69, 19, -69)).toBeCloseTo(111.2, 1);
  expect([distance(18, -69, 18, -69), distance(18, -69, null, -69)]).toEqual([0, 0]);
  expect([0.254, 1, 4.26, 12.7, null].map(formatDistance)).toEqual(['250 m', '1 km', '4.3 km', '13 km', '']);
});

test('places rows by the heights of those before them', () => {
  const rows = [40, 60, 40].map(height => ({ getSize: () => height }));
  expect(Utilities.getItemLayout(rows, 2)).toEqual({ length: 40, offset: 100, index: 2 });
  // Past the last row the length is 0 and the offset is the sum of all heights, 40 + 60 + 40 =
  // 140.
  expect(Utilities.getItemLayout(rows, 5)).toEqual({ length: 0, offset: 140, index: 5 });
  expect(Utilities.getItemLayout(null, 3)).toEqual({ length: 0, offset: 0, index: 3 });
});

test('a query reaches the server as it was, without the fields that have no value', () => {
  const at = new Date();
  const query = Utilities.buildQueryString({
    search: 'tea & café',
    warehouseId: undefined,
    open: false,
    ids: [1, 2],
    at,
  });
  expect(Object.fromEntries(new URLSearchParams(query))).toEqual({
    search: 'tea & café',
    open: 'false',
    ids: '1,2',
    at: at.toISOString(),
  });
  expect(Utilities.buildQueryString({ warehouseId: undefined })).toBe('');
});

test('cleanses a record of what has no value, and leaves dates and lists alone', () => {
  const at = new Date();
  const record = {
    at,
    ids: [],
    name: '',
    note: null,
    detail: { address: { city: null } },
    owner: { id: 0, name: undefined },
  };
  // Works on the record itself. Without its null city the address is empty and goes, and then
  // detail goes too; 0, '' and the empty list are values and stay.
  Utilities.cleanse(record);
  expect(record).toEqual({ at, ids: [], name: '', owner: { id: 0 } });
  expect(record.at).toBe(at);
});

test('reads whose a session token is', () => {
  // The claims are the middle part. Base64url leaves out the padding, and the name adds letters
  // beyond ASCII, so the reader must cope with both.
  const token = (claims: object) => `x.${Buffer.from(JSON.stringify(claims)).toString('base64url')}.y`;
  expect(Utilities.getUserIdFromToken(token({ sub: '57', name: 'Ñandú?>' }))).toBe(57);
  for (const wrong of [token({}), 'nonsense', null]) expect(Utilities.getUserIdFromToken(wrong)).toBeNull();
});

test('has a picture of every card brand but the unknown one', () => {
  const { UNKNOWN, ...brands } = CardBrand;
  expect(Object.values(brands).filter(brand => !Utilities.getBrandIcon(brand))).toEqual([]);
  expect(Utilities.getBrandIcon(UNKNOWN)).toBeNull();
});
