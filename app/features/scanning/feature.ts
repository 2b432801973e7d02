import { ScannerManager } from './ScannerManager';

export const scanning = {
  managers: { scanner: () => ScannerManager.getInstance() },
};
