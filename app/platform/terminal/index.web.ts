import type { TerminalHardware } from './contract';

/** Browsers have no card terminal; builds with simulated devices have a simulated one. */
export const terminalHardware: TerminalHardware = {
  paymentModule: () => {
    if (process.env.EXPO_PUBLIC_SIMULATOR !== '1') return null;
    return (require('./simulated/simulatedModule') as typeof import('./simulated/simulatedModule')).simulatedModule();
  },
  deviceModule: () => null,
};
