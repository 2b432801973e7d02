/*
 * Looks up the terminal's native modules by name at each call and gives null outside Android or
 * where a module is absent, so callers must check before use.
 */
import { NativeModules, Platform } from 'react-native';
import { device } from '../device';
import type { TerminalHardware } from './contract';

/** Only the application's Android builds for terminals contain these modules. */
const nativeModule = (name: string) => (Platform.OS === 'android' && NativeModules[name]) || null;

export const terminalHardware: TerminalHardware = {
  paymentModule: () => nativeModule('PaymentModule'),
  deviceModule: () => nativeModule('DeviceModule'),
  informationModule: () => nativeModule('DeviceInformationModule'),
  isStoppedHere: () => Platform.OS === 'android' && device.profile().brand === 'SUNMI',
};
