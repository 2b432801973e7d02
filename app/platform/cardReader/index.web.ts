import type { CardReaderHardware } from './contract';

export const cardReaderHardware: CardReaderHardware = {
  magtekModule: () => {
    // The bundler leaves out what this condition excludes, in this form only.
    if (process.env.EXPO_PUBLIC_SIMULATOR === '1')
      return (require('../simulator/readers/magtek') as typeof import('../simulator/readers/magtek')).magtekModule();
    return null;
  },
  tapToPayModule: () => {
    if (process.env.EXPO_PUBLIC_SIMULATOR === '1')
      return (
        require('../simulator/readers/tapToPay') as typeof import('../simulator/readers/tapToPay')
      ).tapToPayModule();
    return null;
  },
};
