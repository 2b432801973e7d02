import { device } from '@/platform/device';
import { terminalHardware } from '@/platform/terminal';
import type { DeviceInformationModule } from '@/platform/terminal/contract';

type Read = DeviceInformationModule['getSerialNumber'];

const own = { ...device.profile(), serialNumber: 'OWN' };

async function open(platform: 'android' | 'ios', read: Read) {
  // Drops the cached DeviceManager and its instance; otherwise a start in one row would leave
  // initialized set, and the next row would record none.
  jest.resetModules();
  const initializeService = jest.fn();
  jest.doMock('@/platform/device', () => ({ device: { ...device, profile: () => ({ ...own, platform }) } }));
  const informationModule = () => ({ initializeService, getSerialNumber: read });
  jest.doMock('@/platform/terminal', () => ({ terminalHardware: { ...terminalHardware, informationModule } }));
  // Imported only here because doMock, unlike jest.mock, is not hoisted and acts only on later
  // imports.
  const { DeviceManager } = await import('./DeviceManager');
  return { manager: DeviceManager.getInstance(), initializeService };
}

const tells =
  (serialNumber: string): Read =>
  done =>
    done({ serialNumber });

test.each<[string, 'android' | 'ios', [boolean, boolean, boolean?], Read, string | null, unknown[][]]>([
  ['is that of its maker', 'android', [true, true], tells('S1'), 'S1', [['sunmi', null]]],
  ['is that of a terminal of a partner', 'android', [false, true], tells('B1'), 'B1', [['brisolt', null]]],
  ['is that of a Poynt', 'android', [false, false, true], tells('P1'), 'P1', [['poynt', null]]],
  ['is the usual one elsewhere', 'android', [false, false], tells('S1'), 'OWN', []],
  ['is the usual one on an iPhone, whatever it is taken for', 'ios', [true, true], tells('S1'), 'OWN', []],
  ['is none when the maker has none', 'android', [true, false], tells(''), null, [['sunmi', null]]],
  [
    'is none when its service fails',
    'android',
    [true, false],
    () => {
      // Thrown inside a promise executor, this becomes a rejection, which the manager awaits
      // within its try and turns into null. The service has been started by then, so one start is
      // still expected.
      throw new Error('not bound');
    },
    null,
    [['sunmi', null]],
  ],
])('the number of a device %s', async (_, platform, kind, read, expected, started) => {
  const { manager, initializeService } = await open(platform, read);
  // The service starts once, however often it is asked.
  const numbers = [await manager.getSerialNumber(...kind), await manager.getSerialNumber(...kind)];
  expect(numbers).toEqual([expected, expected]);
  expect(initializeService.mock.calls).toEqual(started);
});
