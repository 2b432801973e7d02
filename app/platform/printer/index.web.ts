import type { PrinterHardware } from './contract';

/** Browsers have no printer of their own; builds with simulated devices have a simulated one. */
export const printerHardware: PrinterHardware = {
  printerModule: () => {
    // The bundler leaves out what this condition excludes, in this form only.
    if (process.env.EXPO_PUBLIC_SIMULATOR === '1')
      return (require('./simulated/simulatedModules') as typeof import('./simulated/simulatedModules')).printerModule();
    return null;
  },
};
