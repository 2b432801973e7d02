/*
 * Gives browsers a simulated USB module, required only when the simulator flag is '1', otherwise
 * null.
 */
import type { UsbHardware } from './contract';

export const usbHardware: UsbHardware = {
  usbModule: () => {
    if (process.env.EXPO_PUBLIC_SIMULATOR === '1')
      return (
        require('../printer/simulated/simulatedModules') as typeof import('../printer/simulated/simulatedModules')
      ).usbModule();
    return null;
  },
};
