/*
 * Translates the kinds of permission that screens know into the names of the running system, and
 * passes checks and requests on to react-native-permissions.
 */
import { Platform } from 'react-native';
import { check, PERMISSIONS, type Permission, request } from 'react-native-permissions';
import { type PermissionService, Permissions } from './contract';

const { ANDROID, IOS } = PERMISSIONS;
/** From Android 13 on pictures are chosen without a permission. */
const SYSTEM_PICKER_SINCE = 33;

/**
 * Built anew at each call, so the version is compared then: 32 yields WRITE_EXTERNAL_STORAGE, 33
 * an empty list.
 */
const onAndroid = (): Partial<Record<Permissions, Permission[]>> => ({
  [Permissions.CAMERA]: [ANDROID.CAMERA],
  [Permissions.LOCATION]: [ANDROID.ACCESS_FINE_LOCATION],
  [Permissions.STORAGE]: Number(Platform.Version) < SYSTEM_PICKER_SINCE ? [ANDROID.WRITE_EXTERNAL_STORAGE] : [],
  [Permissions.CALENDAR]: [ANDROID.WRITE_CALENDAR],
  [Permissions.BLUETOOTH]: [ANDROID.BLUETOOTH_CONNECT],
});

const onIos = (): Partial<Record<Permissions, Permission[]>> => ({
  [Permissions.CAMERA]: [IOS.CAMERA],
  [Permissions.LOCATION]: [IOS.LOCATION_WHEN_IN_USE],
  [Permissions.STORAGE]: [IOS.PHOTO_LIBRARY],
  [Permissions.CALENDAR]: [IOS.CALENDARS],
  [Permissions.BLUETOOTH]: [IOS.BLUETOOTH],
});

export const permissions: PermissionService = {
  // A kind without a row, such as NOTIFICATIONS, yields an empty list instead of undefined.
  needed: kind => (Platform.OS === 'ios' ? onIos() : onAndroid())[kind] ?? [],
  check: name => check(name as Permission),
  async request(name) {
    // This calls the library's function, not the method around it. A refusal here is returned at
    // once, without a second question.
    const answer = await request(name as Permission);
    // Devices are found by a scan, which Android asks for apart; connecting alone is of no use.
    return name === ANDROID.BLUETOOTH_CONNECT && answer === 'granted' ? request(ANDROID.BLUETOOTH_SCAN) : answer;
  },
};
