/*
 * Lists ready-made profiles for the device section. Apart from the empty one of the browser, each
 * is spread from `android` and `made`, and later keys win: the iPhone starts from the Android
 * values and then sets its own platform and version. The section recognises the chosen kind by
 * `model` and `applicationId` together, so that pair must be unique: two kinds are a "Pixel 8" and
 * differ only in the identifier.
 */
import type { SimulatedProfile } from './profile';

const android = { platform: 'android', platformVersion: '33', applicationId: 'app.tandrel', tablet: false } as const;
/**
 * One name fills both `manufacturer` and `brand`. Without a serial number the field is null, not
 * absent, so it also covers a number that the present device reports.
 */
const made = (maker: string, model: string, serialNumber: string | null = null) => ({
  manufacturer: maker,
  brand: maker,
  model,
  serialNumber,
});

/** The devices that the application tells apart: by the edition installed, the maker, or the size. */
export const kinds: { title: string; profile: SimulatedProfile }[] = [
  { title: 'This browser', profile: {} },
  { title: 'Phone', profile: { ...android, ...made('Google', 'Pixel 8') } },
  { title: 'Tablet', profile: { ...android, ...made('Samsung', 'Galaxy Tab S9'), tablet: true } },
  {
    title: 'iPhone',
    profile: { ...android, ...made('Apple', 'iPhone 15'), platform: 'ios', platformVersion: '17.5' },
  },
  { title: 'SUNMI terminal', profile: { ...android, ...made('SUNMI', 'P2', 'SIM-SUNMI-1') } },
  {
    title: 'Zentrova terminal',
    profile: { ...android, ...made('Zentrova', 'Z1', 'SIM-ZENTROVA-1'), applicationId: 'app.tandrel.zentrova' },
  },
  {
    title: 'Pemberlo X800',
    profile: {
      ...android,
      ...made('Pemberlo', 'X800', 'SIM-X800-1'),
      applicationId: 'app.tandrel.zentrovapemberlox800',
    },
  },
  {
    title: 'Pemberlo S1F2',
    profile: { ...android, ...made('Pemberlo', 'S1F2', 'SIM-S1F2-1'), applicationId: 'app.tandrel.pemberlos1f2' },
  },
  {
    title: 'Brisolt S1F2',
    profile: { ...android, ...made('Brisolt', 'S1F2', 'SIM-S1F2-2'), applicationId: 'app.tandrel.zentrovabrisolts1f2' },
  },
  {
    title: 'Companion edition',
    profile: { ...android, ...made('Google', 'Pixel 8'), applicationId: 'app.tandrel.orvane' },
  },
  { title: 'GoDaddy terminal', profile: { ...android, ...made('Poynt', 'P61', 'SIM-POYNT-1') } },
];
