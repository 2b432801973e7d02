import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';

/** What was never switched on is off. */
const isOn = async (id: ApplicationPreference) =>
  (await DatabaseManager.getInstance().getPreference(id)) === DeveloperConstants.BOOLEAN_TRUE;

export const printPreferences = {
  /** This device prints at all. */
  capabilities: () => isOn(ApplicationPreference.PRINTER_CAPABILITIES),
  /** Without asking first. */
  automatic: () => isOn(ApplicationPreference.PRINTER_AUTOMATIC),
  drawer: () => isOn(ApplicationPreference.PRINTER_DRAWER),
  drawerLocal: () => isOn(ApplicationPreference.PRINTER_DRAWER_LOCAL),
  drawerAfter: () => isOn(ApplicationPreference.PRINTER_DRAWER_AFTER),
  transactionReceipt: () => isOn(ApplicationPreference.PRINTER_TRANSACTION_RECEIPT),
  /** QR codes go as pictures, for printers that draw none themselves. */
  qrAsImage: () => isOn(ApplicationPreference.PRINTER_ORDER_QR_COMPATIBILITY),
  /** Centred lines are made of spaces, for printers that cannot centre. */
  emulateCenter: () => isOn(ApplicationPreference.PRINTER_EMULATE_CENTER_ALIGNMENT),
};
