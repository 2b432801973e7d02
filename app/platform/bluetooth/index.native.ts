/*
 * Looks up the native Bluetooth modules by name at each call; a build without one gives null
 * instead of throwing.
 */
import { requireOptionalNativeModule } from 'expo';
import type { BleClient, BluetoothHardware, ClassicBluetooth } from './contract';

export const bluetoothHardware: BluetoothHardware = {
  bleClient: () => requireOptionalNativeModule<BleClient>('BleClient'),
  classicBluetooth: () => requireOptionalNativeModule<ClassicBluetooth>('ClassicBluetooth'),
};
