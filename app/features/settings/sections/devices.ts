/*
 * Collects the rows for equipment and for the device itself under `professional_mode`. Three rules
 * narrow them further: the `LAUNCHER_SETTINGS` permission for terminals, printers, printing and
 * the scanner, `allow_device_management` for devices, tunnels and cameras, and `administrator` for
 * the last two rows. `deviceLocal` marks what is kept on this device; the `devices` and `tunnels`
 * rows leave it out.
 */
import { device } from '@/foundation/texts/device';
import { printerSettings } from '@/foundation/texts/printers/printerSettings';
import { scanner } from '@/foundation/texts/scanner';
import { sync } from '@/foundation/texts/sync';
import { terminalSettings } from '@/foundation/texts/terminals/terminalSettings';
import { equipment } from '@/foundation/texts/vehicles/equipment';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { Screens } from '@/shell/navigation/Screens';
import { optionsWith, screen, section } from '../setting';

const option = optionsWith(device, equipment, printerSettings, scanner, sync, terminalSettings);

/**
 * Conditions add up and do not replace each other. The `cameras` row, for example, needs three to
 * hold: `professional_mode` from the section, then `vehicle_required` and
 * `allow_device_management` of its own.
 */
export const devicesSection = section(
  'devices',
  'settings_devices',
  'developer-board',
  ['professional_mode'],
  option('terminals', 'terminals_title', 'credit-card-wireless-outline', screen(Screens.TERMINAL_MANAGER), {
    subtitleKey: 'terminals_subtitle',
    wordsKey: 'terminals_words',
    permissions: [Permission.LAUNCHER_SETTINGS],
    deviceLocal: true,
  }),
  option('printers', 'printer_management', 'printer-outline', screen(Screens.PRINTER_MANAGE), {
    subtitleKey: 'settings_printers_subtitle',
    wordsKey: 'settings_printers_words',
    permissions: [Permission.LAUNCHER_SETTINGS],
    deviceLocal: true,
  }),
  option('print', 'printer_settings', 'receipt-text-outline', screen(Screens.PRINT_SETTINGS), {
    subtitleKey: 'settings_print_subtitle',
    permissions: [Permission.LAUNCHER_SETTINGS],
    // These belong to the `print` row and not to `printers`, so a search for the cash drawer leads
    // to the print settings and not to the list of printers.
    inside: () => [
      'printer_settings_automatic',
      'printer_settings_transaction',
      'printer_settings_drawer',
      'printer_settings_drawer_after',
    ],
    deviceLocal: true,
  }),
  option('scanner', 'scanner_settings', 'barcode-scan', screen(Screens.SCANNER_SETTINGS), {
    subtitleKey: 'scanner_settings_subtitle',
    permissions: [Permission.LAUNCHER_SETTINGS],
    // Titles of single switches on the scanner page, which `subtitleKey` does not list; a switch
    // added there is found by its title once its key stands here.
    inside: () => ['scanner_settings_best_match', 'scanner_settings_no_camera', 'scanner_settings_broadcast'],
    deviceLocal: true,
  }),
  option('devices', 'device_manager_title', 'devices', screen(Screens.DEVICE_MANAGER), {
    subtitleKey: 'device_manager_subtitle',
    conditions: ['allow_device_management'],
    wordsKey: 'device_manager_words',
  }),
  option('tunnels', 'tunnels_title', 'car-wash', screen(Screens.TUNNEL_MANAGER), {
    subtitleKey: 'tunnels_subtitle',
    conditions: ['vehicle_required', 'allow_device_management'],
  }),
  option('cameras', 'vehicle_recognizer_title', 'cctv', screen(Screens.CAMERA_MANAGER), {
    subtitleKey: 'vehicle_recognizer_subtitle',
    conditions: ['vehicle_required', 'allow_device_management'],
    wordsKey: 'vehicle_recognizer_words',
    deviceLocal: true,
  }),
  option('customers_kept', 'sync_title', 'account-sync-outline', screen(Screens.SYNC_MANAGER), {
    subtitleKey: 'sync_subtitle',
    conditions: ['administrator'],
    deviceLocal: true,
  }),
  option('device_mode', 'device_mode', 'tablet-cellphone', screen(Screens.DEVICE_MODE_SETTINGS), {
    subtitleKey: 'device_mode_subtitle',
    wordsKey: 'device_mode_words',
    conditions: ['administrator'],
    notShared: true,
    // The passcode and both kinds of pins have no rows of their own, so these titles lead to this
    // one. The row is `notShared` as well as `deviceLocal`: it is kept on the device, yet a shared
    // device does not show it.
    inside: () => ['device_mode_passcode', 'device_mode_till_pins', 'device_mode_operation_pins'],
    deviceLocal: true,
  }),
);
