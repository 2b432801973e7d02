import type { BluetoothHardware } from './contract';

const simulated = () => {
  if (process.env.EXPO_PUBLIC_SIMULATOR === '1')
    return (
      require('../printer/simulated/simulatedModules') as typeof import('../printer/simulated/simulatedModules')
    ).bluetooth();
  return null;
};

export const bluetoothHardware: BluetoothHardware = { bleClient: simulated, classicBluetooth: simulated };
