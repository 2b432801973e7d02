/*
 * Settings for counting cash: a switch for the feature, a link to the saved counts, the amount the
 * drawer begins with and a switch that fixes that amount. The two switches are plain option rows
 * left to the settings page, whereas the amount has a field of its own that edits local state and
 * is saved on blur. Everything but the first switch shows only while counting is on.
 */
import { cashCounts } from '@/foundation/texts/cash/cashCounts';
import { textsOf } from '@/foundation/texts/Localization';
import { printer } from '@/foundation/texts/printers/printer';
import { EntityOptionReference } from '@/models/accounts/EntityOption';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { type SettingSection, SettingsPage } from '@/ui/archetypes/SettingsPage';
import { withAppearance } from '@/ui/base/BaseComponent';
import AmountField from '@/ui/controls/AmountField';

const texts = textsOf(cashCounts, printer);

/**
 * The first two are rows in sections; the third has no such row and is named only when saveInitial
 * saves the amount.
 */
type Option = 'CASH_RECONCILIATION' | 'CASH_RECONCILIATION_RESTRICTED' | 'CASH_RECONCILIATION_INITIAL';

const app = () => ApplicationManager.getInstance();

/** Whether the team counts the cash, and what the drawer begins with. */
class CashReconciliationSettingsView extends SettingsPage<Option, SettingsPage['props'], { initial: number | null }> {
  about() {
    return {
      name: 'CashReconciliationSettingsView',
      title: texts.cash_options,
      testID: 'cash-reconciliation-settings',
    };
  }

  protected override extra() {
    // Null when there are no options yet or no amount in them. The field then edits this copy, and
    // the stored option stays as it was until the save.
    return { initial: app().getEntityOption()?.getCashReconciliationInitialValue() ?? null };
  }

  /** When she has typed it, not with every digit. */
  private saveInitial = () => {
    const { initial } = this.state;
    // Leaving the field unchanged sends nothing. Both sides use null for a missing amount, so an
    // untouched empty field counts as equal too.
    if (initial === (app().getEntityOption()?.getCashReconciliationInitialValue() ?? null)) return;
    const { CASH_RECONCILIATION_INITIAL } = EntityOptionReference;
    // The amount goes out as a flag and a text: 50 becomes true with '50', 0 becomes false with
    // '0', and a cleared field becomes false with an empty text.
    this.save('CASH_RECONCILIATION_INITIAL', ({ userId, businessId }) =>
      app().updateEntityOption(userId, businessId, CASH_RECONCILIATION_INITIAL, !!initial, String(initial ?? '')),
    );
  };

  renderInitial() {
    return (
      <AmountField
        key="initial"
        value={this.state.initial}
        onChange={initial => this.setState({ initial })}
        onBlur={this.saveInitial}
        placeholder={texts.printer_cash_initial}
        style={this.styles.field}
        testID="cash-reconciliation-settings-initial"
      />
    );
  }

  sections(): SettingSection<Option>[] {
    // While this is off, the link to the counts is false in place of a row, and the second section
    // has an empty list of rows.
    const isOn = app().isCashReconciliationEnabled();
    return [
      {
        rows: [
          { option: 'CASH_RECONCILIATION', title: texts.cash_options_on, subtitle: texts.cash_options_on_text },
          isOn && {
            icon: 'cash-register',
            title: texts.cash_counts,
            open: () => navigate(this.props.navigation, Screens.CASH_RECONCILIATION_MANAGER, {}),
          },
        ],
      },
      {
        title: texts.printer_cash_initial,
        rows: isOn
          ? [
              this.renderInitial(),
              {
                option: 'CASH_RECONCILIATION_RESTRICTED',
                title: texts.cash_options_fixed,
                subtitle: texts.cash_options_fixed_text,
              },
            ]
          : [],
      },
    ];
  }
}

const styles = () => ({ field: { marginHorizontal: 24, marginVertical: 16 } });

export default withAppearance(CashReconciliationSettingsView, styles);
