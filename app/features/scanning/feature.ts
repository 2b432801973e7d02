/*
 * Registers the scanning screens by audience; each view's module loads only when its loader runs.
 */
import { Screens } from '@/shell/navigation/Screens';

export const scanning = {
  screens: {
    everybody: {
      [Screens.CODE_VERIFIER]: () => import('./CodeVerifierView/CodeVerifierView'),
    },
    business: {
      [Screens.SCANNER_SETTINGS]: () => import('./ScannerSettingsView'),
    },
  },
};
