/*
 * Lists the switches for how this device reads codes. SettingsPage supplies the page itself; this
 * class gives it the rows and says how an option is read and written, both through
 * ApplicationManager.
 */
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { scanner } from '@/foundation/texts/scanner';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { SettingsPage } from '@/ui/archetypes/SettingsPage';
import { withAppearance } from '@/ui/base/BaseComponent';

const texts = textsOf(scanner);

/**
 * Each name is also the middle of two method names on ApplicationManager, so renaming one here
 * means renaming those methods too.
 */
type Switch = 'ScannerSkuBestMatch' | 'CodeVerifierScanner' | 'ScannerBroadcast';

/** How this device reads codes. */
class ScannerSettingsView extends SettingsPage<Switch> {
  about() {
    return { name: 'ScannerSettingsView', title: texts.scanner_settings, testID: 'scanner-settings' };
  }

  protected override read(option: Switch) {
    // 'CodeVerifierScanner' becomes isCodeVerifierScannerEnabled, the same method that
    // CodeVerifierView asks when it opens.
    return ApplicationManager.getInstance()[`is${option}Enabled`]();
  }
  protected override write(_owner: Owner, option: Switch, active: boolean) {
    // The owner is not needed, as the setter takes just the new value.
    return ApplicationManager.getInstance()[`set${option}Enabled`](active);
  }

  sections() {
    const rows = [
      {
        option: 'ScannerSkuBestMatch' as const,
        title: texts.scanner_settings_best_match,
        subtitle: texts.scanner_settings_best_match_text,
      },
      { option: 'CodeVerifierScanner' as const, title: texts.scanner_settings_no_camera },
      {
        option: 'ScannerBroadcast' as const,
        title: texts.scanner_settings_broadcast,
        subtitle: texts.scanner_settings_broadcast_text,
      },
    ];
    return [{ rows }];
  }
}

export default withAppearance(ScannerSettingsView);
