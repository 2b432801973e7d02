import type { ComponentType } from 'react';
import { Screens } from '@/shell/navigation/Screens';
import { PrinterManager } from './PrinterManager';

export const printing = {
  screens: {
    business: {
      [Screens.PRINT_SETTINGS]: () => import('./PrintSettingsView/PrintSettingsView'),
      [Screens.PRINTER_MANAGE]: () => import('./PrinterManageView/PrinterManageView'),
      [Screens.PRINTER_REMOTE_DETAIL]: () => import('./PrinterRemoteDetailView/PrinterRemoteDetailView'),
    },
  },
  managers: { printer: () => PrinterManager.getInstance() },
  overlays: [(): ComponentType => require('./PrintTroubleComponent').default],
};
