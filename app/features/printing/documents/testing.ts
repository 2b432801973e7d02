/*
 * Gives tests a readable form of printed documents and a fixed café session to print from. One
 * helper turns command bytes into tags; the other sets clock, device, user, business and the
 * centring preference on shared singletons, so it must be awaited before a document is built.
 */
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { ApplicationMode } from '@/models/accounts/ApplicationMode';
import { User } from '@/models/accounts/User';
import { Business } from '@/models/business/Business';
import { device } from '@/platform/device';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { join } from '../escpos/bytes';

/** Every command with a name of its own, so that a document reads like its paper and no byte can hide. */
const COMMANDS: [string, string][] = [
  ['\x1b@', '<init>'],
  ['\x1c.', '<single>'],
  ['\x1ba\0', '<left>'],
  ['\x1ba\x01', '<center>'],
  ['\x1b!\0', '<normal>'],
  ['\x1b!\x10', '<tall>'],
  ['\x1b! ', '<wide>'],
  ['\x1b!0', '<large>'],
  ['\x1bE\x01', '<b>'],
  ['\x1bE\0', '</b>'],
  ['\x1dV\0', '<cut>'],
];

/**
 * Buffers are joined before the search, so a command is found even when split over two of them.
 * Each byte becomes one character, so a letter of two UTF-8 bytes would show as two signs.
 */
export const write = (document: readonly Uint8Array[]) =>
  COMMANDS.reduce(
    (text, [bytes, name]) => text.replaceAll(bytes, name),
    Array.from(join(document), byte => String.fromCharCode(byte)).join(''),
  );

/** Ana's café on a summer morning. */
export async function openCafe({ emulateCenter = false, country = 'us' } = {}) {
  // The timers and queues named here stay real, so that asynchronous work can still finish.
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'setTimeout', 'queueMicrotask', 'nextTick'] });
  // Months count from 0, so 6 is July; the time is local to the machine.
  jest.setSystemTime(new Date(2026, 6, 3, 10, 30));
  jest.restoreAllMocks();
  // The spread calls through the fresh spy to the real profile, so only version and build number
  // are replaced.
  jest.spyOn(device, 'profile').mockReturnValue({ ...device.profile(), version: '2.5.0', buildNumber: '7' });
  const address = {
    firstLine: '5 Pier Road',
    city: 'Portland',
    state: 'ME',
    postalCode: '04101',
    country: { isoCode2: country },
  };
  const currency = country === 'us' ? 'usd' : 'eur';
  const business = new Business().deserialize({ id: 3, name: "Ana's Café", businessDetail: { address, currency } });
  const user = new User().deserialize({
    id: 8,
    firstName: 'Ana',
    lastName: 'Núñez',
    businessUsers: [{ businessId: 3, status: 'active' }],
  });
  const application = ApplicationManager.getInstance();
  await application.setApplicationMode(ApplicationMode.PROFESSIONAL);
  application.setUser(user);
  application.setBusiness(business);
  // The preference is stored as text, "true" or "false".
  await DatabaseManager.getInstance().setPreference(
    ApplicationPreference.PRINTER_EMULATE_CENTER_ALIGNMENT,
    String(emulateCenter),
  );
  return { application, business, user };
}
