/*
 * Looks up the native USB module on Android, null where the build lacks it.
 */
import { requireOptionalNativeModule } from 'expo';
import { Platform } from 'react-native';
import type { UsbHardware, UsbModule } from './contract';

export const usbHardware: UsbHardware = {
  usbModule: () => (Platform.OS === 'android' ? requireOptionalNativeModule<UsbModule>('UsbModule') : null),
};
