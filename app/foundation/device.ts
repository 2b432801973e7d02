import { type Calendar, getCalendars } from 'expo-localization';
import { AppState } from 'react-native';
import { device } from '@/platform/device';
import { hardware } from '@/platform/hardware';
import { getTimeZone, provideClock } from './clock';
import { DeveloperConstants } from './DeveloperConstants';
import { error } from './errors';

// Rows ask at every hour they show, so the setting is read again only when the person may have changed it.
let calendar: Calendar | null = null;
AppState.addEventListener('change', () => {
  calendar = null;
});
provideClock({ is24Hour: () => (calendar ??= getCalendars()[0]).uses24hourClock });

export const getCountry = () => device.profile().country;
export const getLanguage = () => device.profile().language;

/** What the operations log keeps of the device after each sign-in. */
export const getUserInfo = async () => {
  const {
    platform,
    platformVersion,
    uniqueId,
    manufacturer,
    brand,
    buildNumber,
    model,
    version,
    tablet,
    serialNumber,
  } = device.profile();
  return {
    platformOS: platform,
    platformVersion,
    uniqueId,
    manufacturer,
    brand,
    buildNumber,
    model,
    version,
    isTablet: tablet,
    serial: serialNumber,
    ...(await hardware.details()),
    country: getCountry(),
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

const answer = async (tag: string, question: Promise<boolean>) => {
  try {
    return await question;
  } catch (failure) {
    error(tag, failure);
    return false;
  }
};
export const hasCamera = async () => supportsNewArch() && answer('Utilities/hasCamera', hardware.hasCamera());
export const checkPlayServices = () => answer('Utilities/checkPlayServices', hardware.hasPlayServices());
