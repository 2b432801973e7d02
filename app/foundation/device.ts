import { type Calendar, getCalendars } from 'expo-localization';
import { AppState } from 'react-native';
import { device } from '@/platform/device';
import { hardware } from '@/platform/hardware';
import { DeveloperConstants } from './DeveloperConstants';
import { getTimeZone, provideClock } from './format/clock';
import { error } from './logs/errors';
import { session } from './session';

// Rows ask at every hour they show, so the setting is read again only when the person may have changed it.
let calendar: Calendar | null = null;
AppState.addEventListener('change', () => {
  calendar = null;
});
provideClock({ is24Hour: () => (calendar ??= getCalendars()[0]).uses24hourClock });

export const getCountry = () => device.profile().country;
export const getLanguage = () => device.profile().language;

/** A question that the device cannot answer must not stop who asked it, least of all a sign-in. */
const answer = async <Answer>(tag: string, question: Promise<Answer>, otherwise: Answer) => {
  try {
    return await question;
  } catch (failure) {
    error(tag, failure);
    return otherwise;
  }
};

/** What the operations log keeps of the device after each sign-in. */
export const getUserInfo = async () => {
  const own = device.profile();
  return {
    platformOS: own.platform,
    platformVersion: own.platformVersion,
    uniqueId: own.uniqueId,
    manufacturer: own.manufacturer,
    brand: own.brand,
    buildNumber: own.buildNumber,
    model: own.model,
    version: own.version,
    isTablet: own.tablet,
    serial: session().getSerialNumber(),
    ...(await answer('device/getUserInfo', hardware.details(), null)),
    country: own.country,
    timezone: getTimeZone(),
  };
};

/** On other platforms nothing depends on the version. */
export const isAndroidVersionAtLeast = (major: number, minor = 0) => {
  const { platform, platformVersion } = device.profile();
  if (platform !== 'android') return true;
  const [ownMajor, ownMinor = 0] = platformVersion.split('.').map(Number);
  return ownMajor > major || (ownMajor === major && ownMinor >= minor);
};

/** The camera's code scanner needs the newer native modules, which one terminal's build lacks. */
export const supportsNewArch = () => {
  const { platform, applicationId } = device.profile();
  if (platform !== 'android') return true;
  return (
    hardware.newArchitecture() ?? !applicationId.includes(`.zentrova${DeveloperConstants.PEMBERLO_X800_BUNDLE_ID}`)
  );
};

export const hasCamera = async () => supportsNewArch() && answer('device/hasCamera', hardware.hasCamera(), false);
export const checkPlayServices = () => answer('device/checkPlayServices', hardware.hasPlayServices(), false);
