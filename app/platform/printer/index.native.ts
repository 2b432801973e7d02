import { NativeModules, Platform } from 'react-native';
import type { PrinterHardware } from './contract';

/** Only the application's Android builds for terminals contain it. */
export const printerHardware: PrinterHardware = {
  printerModule: () => (Platform.OS === 'android' && NativeModules.PrinterModule) || null,
};
