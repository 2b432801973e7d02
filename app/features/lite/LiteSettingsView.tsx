/*
 * Lists the settings of the simple till in two sections, one for the shop and one for the device.
 * Its rows are either links, which open a screen, or actions, which go to the press method
 * inherited from SettingsScreen. Which links are shown is decided anew at each render, from
 * permissions, from the rules of the launcher and, for two of them, from the country and role of
 * the user. The rows of the device section are shown without a condition.
 */
import { ScrollView, View } from 'react-native';
import { SettingsScreen } from '@/features/settings/SettingsScreen';
import { SettingsActionType } from '@/features/settings/setting';
import { evaluateSettingsCondition } from '@/features/settings/visible';
import { cashCounts } from '@/foundation/texts/cash/cashCounts';
import { textsOf } from '@/foundation/texts/Localization';
import { launcher } from '@/foundation/texts/launcher';
import { lite } from '@/foundation/texts/lites/lite';
import { liteShop } from '@/foundation/texts/lites/liteShop';
import { refused } from '@/foundation/texts/refused';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { hasProfessionalLauncherPermission, isLauncherFeatureVisible } from '@/shell/launcher/launcherPolicy';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(lite, liteShop, cashCounts, launcher, refused);
const app = () => ApplicationManager.getInstance();
/**
 * LAUNCHER_ANALYTICS guards two rows, the statistics and the reports; the other three guard one
 * row each.
 */
const { LAUNCHER_TRANSACTIONS_TENDER, LAUNCHER_INVOICES, LAUNCHER_EXPENSES, LAUNCHER_ANALYTICS } =
  BusinessRolePermissionsEnum;

/**
 * The screens that a row may open. renderLink passes them an empty set of parameters, so only
 * screens that can do without any belong here, and a new link needs its screen added first.
 */
type Opened =
  | typeof Screens.ORDER_LIST
  | typeof Screens.ITEM_SERVICE_CATEGORIES
  | typeof Screens.TAX_MANAGEMENT
  | typeof Screens.TAX_REGISTRATION
  | typeof Screens.TAX_RECORDS_REFUSED
  | typeof Screens.REPORT_HISTORY
  | typeof Screens.STATS_PROFESSIONAL
  | typeof Screens.INVOICE_TRAY
  | typeof Screens.EXPENSE_LIST
  | typeof Screens.CASH_RECONCILIATION_MANAGER
  | typeof Screens.PRINT_SETTINGS
  | typeof Screens.TERMINAL_MANAGER;

/** All that the simple till needs, and the ways out of it. */
class LiteSettingsView extends SettingsScreen<ScreenProps> {
  /**
   * The test id comes from the value of the screen, in lower case and with dashes: a value of
   * "ORDER_LIST" would give "lite-settings-order-list". Changing such a value therefore changes
   * the id that tests look for.
   */
  private renderLink(icon: string, title: string, screen: Opened, subtitle?: string) {
    return (
      <OptionRowComponent
        icon={icon}
        title={title}
        subtitle={subtitle}
        onPress={() => navigate(this.props.navigation, screen, {})}
        testID={`lite-settings-${screen.toLowerCase().replaceAll('_', '-')}`}
      />
    );
  }

  /**
   * Opens no screen itself, but wraps the action in the form that the inherited press takes, so
   * leaving the mode and logging out are handled there. The test id is made as in renderLink and
   * with the same prefix, so an action and a screen of equal value would share one id.
   */
  private renderAction(icon: string, title: string, action: SettingsActionType, subtitle?: string) {
    return (
      <OptionRowComponent
        icon={icon}
        title={title}
        subtitle={subtitle}
        onPress={() => this.press({ type: 'action', action })}
        testID={`lite-settings-${action.toLowerCase().replaceAll('_', '-')}`}
      />
    );
  }

  /**
   * A condition that fails leaves false in place of its row, and React draws nothing for it.
   * Sales, products and taxes are shown to everybody who gets here. The cash counts need two
   * things, the launcher feature being visible and the permission, while invoices and expenses
   * need only their permission. Statistics and reports ask ApplicationManager and not the launcher
   * policy, so a change to the launcher's check alone does not reach those two rows.
   */
  override render() {
    // Both conditions have to hold, so an administrator elsewhere and an employee in Spain see
    // neither the tax registration nor the refused records. Worked out once, because two separate
    // rows depend on it.
    const isSpanishOwner = evaluateSettingsCondition('spain') && evaluateSettingsCondition('administrator');
    return this.frameSettings(
      { title: texts.lite_settings_title, back: true, testIDPrefix: 'lite-settings', backTestID: 'lite-settings-back' },
      <ScrollView style={this.theme.flex_1}>
        <View style={[this.theme.tablet_center, this.theme.pb24]}>
          <Section title={texts.lite_settings_shop}>
            {this.renderLink(
              'receipt-text-outline',
              texts.lite_settings_sales,
              Screens.ORDER_LIST,
              texts.lite_settings_sales_text,
            )}
            {app().hasProfessionalPermission(LAUNCHER_ANALYTICS) &&
              this.renderLink(
                'chart-line',
                texts.launcher_stats,
                Screens.STATS_PROFESSIONAL,
                texts.lite_settings_stats_text,
              )}
            {isLauncherFeatureVisible('cash') &&
              hasProfessionalLauncherPermission(LAUNCHER_TRANSACTIONS_TENDER) &&
              this.renderLink(
                'cash-register',
                texts.cash_counts,
                Screens.CASH_RECONCILIATION_MANAGER,
                texts.cash_counts_subtitle,
              )}
            {hasProfessionalLauncherPermission(LAUNCHER_INVOICES) &&
              this.renderLink(
                'file-document-outline',
                texts.launcher_invoices,
                Screens.INVOICE_TRAY,
                texts.lite_settings_invoices_text,
              )}
            {hasProfessionalLauncherPermission(LAUNCHER_EXPENSES) &&
              this.renderLink(
                'cart-arrow-down',
                texts.launcher_expenses,
                Screens.EXPENSE_LIST,
                texts.lite_settings_expenses_text,
              )}
            {app().hasProfessionalPermission(LAUNCHER_ANALYTICS) &&
              this.renderLink(
                'file-chart-outline',
                texts.lite_settings_reports,
                Screens.REPORT_HISTORY,
                texts.lite_settings_reports_text,
              )}
            {this.renderLink(
              'tag-multiple-outline',
              texts.lite_products_title,
              Screens.ITEM_SERVICE_CATEGORIES,
              texts.lite_settings_products_text,
            )}
            {this.renderLink('percent-outline', texts.lite_settings_taxes, Screens.TAX_MANAGEMENT)}
            {isSpanishOwner &&
              this.renderLink(
                'shield-check-outline',
                texts.refused_registration,
                Screens.TAX_REGISTRATION,
                texts.refused_registration_subtitle,
              )}
            {isSpanishOwner &&
              this.renderLink(
                'file-alert-outline',
                texts.refused_title,
                Screens.TAX_RECORDS_REFUSED,
                texts.refused_subtitle,
              )}
          </Section>
          <Section title={texts.lite_settings_device}>
            {this.renderLink('printer-outline', texts.lite_settings_printer, Screens.PRINT_SETTINGS)}
            {this.renderLink('credit-card-wireless-outline', texts.lite_settings_terminal, Screens.TERMINAL_MANAGER)}
            {this.renderAction(
              'storefront-outline',
              texts.lite_settings_leave,
              SettingsActionType.EXIT_MODE,
              texts.lite_settings_leave_text,
            )}
            {this.renderAction('logout', texts.lite_settings_logout, SettingsActionType.LOGOUT)}
          </Section>
        </View>
      </ScrollView>,
    );
  }
}

/**
 * No styles are passed along, since the class draws with this.theme only.
 */
export default withAppearance(LiteSettingsView);
