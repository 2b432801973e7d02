/*
 * Lists the numbering pages for invoices and quotations as rows of one settings section. Each row
 * is built by `page`, which ties a title and an icon to a screen and navigates there when opened.
 */
import { textsOf } from '@/foundation/texts/Localization';
import { sequence } from '@/foundation/texts/sequence';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { type SettingSection, SettingsPage } from '@/ui/archetypes/SettingsPage';
import { withAppearance } from '@/ui/base/BaseComponent';

const texts = textsOf(sequence);

/** How the business invoices. */
class InvoiceSettingsView extends SettingsPage<never> {
  about() {
    return { name: 'InvoiceSettingsView', title: texts.sequence_invoicing, testID: 'invoice-settings' };
  }

  private page(title: string, icon: string, screen: Screens) {
    // When `canOpen` says no, its falsy result stands in the row's place, so `rows` can hold
    // entries that are not rows. The navigation prop is read when the row is opened, not when it
    // is built.
    return canOpen(screen) && { title, icon, open: () => navigate(this.props.navigation, screen) };
  }

  sections(): SettingSection<never>[] {
    return [
      {
        title: texts.sequence_numbers,
        rows: [
          this.page(texts.sequence_invoices, 'file-document-outline', Screens.INVOICE_SEQUENCE_SETTINGS),
          this.page(texts.sequence_quotations, 'file-sign', Screens.QUOTATION_SEQUENCE_SETTINGS),
        ],
      },
    ];
  }
}

export default withAppearance(InvoiceSettingsView);
