/*
 * Checks the native permission service against a mocked library, by pretending to be on one system
 * and version after another. The first test follows the storage permission across the Android
 * version where it falls away. The second follows the two Bluetooth questions and the answer that
 * remains.
 */
import { Platform } from 'react-native';
import { request } from 'react-native-permissions';
import { Permissions } from './contract';
import { permissions } from './index.native';

// Each constant reads as its own name, with "ios " in front for the other system, so expectations
// can spell names out.
jest.mock('react-native-permissions', () => ({
  PERMISSIONS: {
    ANDROID: new Proxy({}, { get: (_, name) => name }),
    IOS: new Proxy({}, { get: (_, name) => `ios ${String(name)}` }),
  },
  check: jest.fn(),
  request: jest.fn(),
}));
const on = (os: string, version: number | string) => {
  jest.replaceProperty(Platform, 'OS', os as never);
  Object.defineProperty(Platform, 'Version', { value: version, configurable: true });
};

it('needs no permission for pictures from Android 13 on', () => {
  on('android', 32);
  expect(permissions.needed(Permissions.STORAGE)).toEqual(['WRITE_EXTERNAL_STORAGE']);
  on('android', 33);
  expect(permissions.needed(Permissions.STORAGE)).toEqual([]);
  on('ios', '18.1');
  expect(permissions.needed(Permissions.STORAGE)).toEqual(['ios PHOTO_LIBRARY']);
});

it.each([
  [['granted', 'granted'], ['BLUETOOTH_CONNECT', 'BLUETOOTH_SCAN'], 'granted'],
  [['granted', 'denied'], ['BLUETOOTH_CONNECT', 'BLUETOOTH_SCAN'], 'denied'],
  [['denied'], ['BLUETOOTH_CONNECT'], 'denied'],
])('with the answers %s asks for %s', async (answers, asked, result) => {
  on('android', 34);
  const ask = jest.mocked(request).mockReset();
  // Answers are handed out in this order: the first to BLUETOOTH_CONNECT, a second to
  // BLUETOOTH_SCAN.
  for (const answer of answers) ask.mockResolvedValueOnce(answer as never);
  expect(await permissions.request(permissions.needed(Permissions.BLUETOOTH)[0])).toBe(result);
  expect(ask.mock.calls.map(([name]) => name)).toEqual(asked);
});
