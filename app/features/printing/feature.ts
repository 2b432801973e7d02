import type { ComponentType } from 'react';
import { PrinterManager } from './PrinterManager';

export const printing = {
  managers: { printer: () => PrinterManager.getInstance() },
  overlays: [(): ComponentType => require('./PrintTroubleComponent').default],
};
