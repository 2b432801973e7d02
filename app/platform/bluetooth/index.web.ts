import type { BluetoothHardware } from './contract';

const simulated = () => {
  // The bundler leaves out what this condition excludes, in this form only.
  if (process.env.EXPO_PUBLIC_SIMULATOR === '1')
    return require('../printer/simulated/bluetooth') as typeof import('../printer/simulated/bluetooth');
  return null;
};

export const bluetoothHardware: BluetoothHardware = {
  bleClient: () => simulated()?.bleClient() ?? null,
  classicBluetooth: () => simulated()?.classicBluetooth() ?? null,
};
