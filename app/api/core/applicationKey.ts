import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { device } from '@/platform/device';

/** The key that stands for this application where nobody is signed in. */
export const applicationKey = () =>
  device.profile().platform === 'android' ? DeveloperConstants.TANDREL_ANDROID_KEY : DeveloperConstants.TANDREL_IOS_KEY;
