/*
 * Builds the settings page for taxes from plain data: sections returns the rows, and the page it
 * extends takes them from there. One row opens the list of taxes and fees, the other names the
 * option for prices that include tax.
 */
import { textsOf } from '@/foundation/texts/Localization';
import { tax } from '@/foundation/texts/tax';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { SettingsPage } from '@/ui/archetypes/SettingsPage';
import { withAppearance } from '@/ui/base/BaseComponent';

const texts = textsOf(tax);

/** How the business charges taxes. */
class TaxesSettingsView extends SettingsPage {
  about() {
    return { name: 'TaxesSettingsView', title: texts.tax_taxes, testID: 'tax-settings' };
  }

  /**
   * A row carries either open, for going elsewhere, or option, the key of a setting. The const
   * assertion keeps that key a literal type instead of a plain string.
   */
  sections() {
    return [
      {
        rows: [
          {
            icon: 'percent-outline',
            title: texts.tax_management_title,
            open: () => navigate(this.props.navigation, Screens.TAX_MANAGEMENT, {}),
          },
        ],
      },
      {
        title: texts.tax_prices,
        rows: [
          {
            option: 'TAX_SALE_INCLUDED' as const,
            title: texts.tax_sale_included,
            subtitle: texts.tax_sale_included_text,
          },
        ],
      },
    ];
  }
}

export default withAppearance(TaxesSettingsView);
