import type { TerminalHardware } from './contract';

/** Browsers have no card terminal; builds with simulated devices have a simulated one. */
export const terminalHardware: TerminalHardware = {
  paymentModule: () => {
    // The bundler leaves out what this condition excludes, in this form only.
    if (process.env.EXPO_PUBLIC_SIMULATOR === '1')
      return (require('./simulated/simulatedModule') as typeof import('./simulated/simulatedModule')).simulatedModule();
    return null;
  },
  deviceModule: () => null,
  // A simulated device says its number itself.
  informationModule: () => null,
  isStoppedHere: () => !!terminalHardware.paymentModule()?.cancelTransaction,
};
