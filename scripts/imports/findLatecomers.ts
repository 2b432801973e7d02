import { type Modules, resolve } from './findFaults';

/** What the first picture and the sign-in need: folders and files. */
const START = [
  'app/index.ts',
  'app/features.ts',
  'app/features/orders/presentationRoot.', // a root of its own, which fetches the rest
  'app/platform/',
  'app/foundation/',
  'app/shell/',
  ...['base', 'controls', 'dialogs', 'headers', 'parts', 'sheets'].map(shelf => `app/ui/${shelf}/`),
  'app/api/core/',
  ...['ConnectionManager', 'accounts', 'assistance', 'deviceProfile', 'session'].flatMap(family => [
    `app/api/${family}.`,
    `app/api/urls/${family}.`,
  ]),
  // Who signs in, for which business, on which device, and what the records of these three hold.
  ...['accounts', 'business', 'devices', 'places'].map(family => `app/models/${family}/`),
  ...['Denomination', 'PaymentCollector', 'PaymentMethod', 'ProcessorMerchant', 'ProcessorTerminal'].map(
    record => `app/models/payments/${record}.`,
  ),
  'app/models/notifications/Message.',
  'app/models/prices/CountryTax.',
  'app/models/team/BusinessRole.',
  'app/models/team/BusinessUser.',
  'app/models/workstations/Camera.',
];
const PACKAGES = new Set([
  '@expo-google-fonts',
  '@expo',
  '@react-navigation',
  'axios',
  'date-fns',
  'expo',
  'expo-asset',
  'expo-keep-awake',
  'expo-localization',
  'expo-screen-orientation',
  'expo-sqlite',
  'react',
  'react-native',
  'react-native-safe-area-context',
  'react-native-svg',
]);
const PLAIN_DATA = /^app\/(features\/\w+\/feature|models\/(\w+\/values|\w+))\.ts$/;
/** Of the texts and captions only those that the start speaks. */
const WORDS =
  /^app\/foundation\/(texts|captions)\/(?!(Localization|connection|currency|logout|screen|session|splash|store|tab|tandrel|time|user|word)\.)/;

const isPartOfStart = (file: string) =>
  PACKAGES.has(file.split('/')[0]) ||
  ((START.some(place => file.startsWith(place)) || PLAIN_DATA.test(file)) && !WORDS.test(file));

/** What a line of a new feature adds to every start, with the way on which it gets there. */
export function findLatecomers(modules: Modules): string[] {
  const from = new Map<string, string | null>([['app/index.ts', null]]);
  const faults: string[] = [];
  for (const file of from.keys()) {
    if (!isPartOfStart(file)) {
      const path = [file];
      while (from.get(path[0])) path.unshift(from.get(path[0])!);
      faults.push(`${path.join(' → ')}: no start needs it; import() it, or let business.ts bring it`);
      continue;
    }
    for (const one of modules.get(file) ?? []) {
      if (one.type || one.lazy) continue;
      const isOwn = /^(\.|@\/)/.test(one.from);
      const targets = resolve(modules, file, one.from).filter(target => !/\.native\./.test(target));
      for (const target of isOwn ? targets : [one.from]) if (!from.has(target)) from.set(target, file);
    }
  }
  return faults;
}
