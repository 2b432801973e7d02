/*
 * Lets somebody switch the taxes of one order on and off, and answers with the chosen ids or with
 * null. Each opening reads the settings anew, then puts the list and the choice that applies to
 * this order into state together. Switches change only that local choice; it leaves the sheet when
 * it is confirmed, after a comparison with what the order type would be charged anyway.
 */
import { ScrollView, Text } from 'react-native';
import { TaxSettingManager } from '@/features/draft/caches/TaxSettingManager';
import { formatAmount, formatPercent } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { sale } from '@/foundation/texts/sales/sale';
import { toAmount } from '@/models/amounts';
import type { OrderType } from '@/models/orders/values';
import type { Currency } from '@/models/places/Currency';
import type { TaxConfigurationOverride, TaxSetting } from '@/models/prices/TaxSetting';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ActionBar from '@/ui/controls/ActionBar';
import { MissingList } from '@/ui/lists/MissingList';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Panel from '@/ui/parts/Panel';
import { chosenTaxIds, isSameChoice, usualTaxIds } from './taxOverride';

const texts = textsOf(sale);

/** What of an order decides about its taxes. */
interface TaxedOrder {
  /**
   * Decides which taxes of orders are on by themselves. With null, none of those are, and only the
   * other enabled taxes count as usual.
   */
  type: OrderType | null;
  currency: Currency | null;
  /**
   * Without `taxIds` the usual taxes count as chosen. An empty list is a choice of its own: no
   * taxes at all.
   */
  taxConfigurationOverride: Partial<TaxConfigurationOverride> | null;
}

interface State {
  /** None while they are read. */
  taxes: TaxSetting[] | null;
  /**
   * Tells the two cases of missing taxes apart: still being read, or failed and open to a retry.
   */
  failed: boolean;
  chosen: readonly number[];
}

const styles = (colors: Palette) => ({
  title: {
    fontFamily: FontFamily.special_bold,
    fontSize: 18,
    color: colors.primaryText,
    paddingHorizontal: 24,
    paddingBottom: 4,
  },
  text: {
    fontFamily: FontFamily.regular,
    fontSize: 15,
    color: colors.secondaryText,
    paddingHorizontal: 24,
    paddingBottom: 16,
  },
});

/** Chooses the taxes and fees of one order. Null answers that it is charged as usual. */
class OrderTaxOverrideSelectorComponent extends AnswerSheet<
  object,
  TaxedOrder,
  TaxConfigurationOverride | null,
  State
> {
  override state: State = { taxes: null, failed: false, chosen: [] };

  protected override opened(order: TaxedOrder) {
    this.loadData(order);
  }

  private loadData = async ({ type, taxConfigurationOverride }: TaxedOrder) => {
    // Taken before anything is awaited. Success and failure both ask it before they touch the
    // state, so a reading that is no longer current cannot overwrite a newer one.
    const isCurrent = this.turn('taxes');
    // `chosen` may keep its old value here, because without taxes no switch is shown and the
    // button is disabled.
    this.setState({ taxes: null, failed: false });
    try {
      const manager = TaxSettingManager.getInstance();
      await manager.ensureTaxSettingsLoaded();
      // Settings whose `enabled` is missing stay in, by the same test that `usualTaxIds` makes.
      const taxes = manager.getTaxSettings().filter(({ enabled }) => enabled !== false);
      // Set in one step, so that no row appears with the choice of an earlier order.
      if (isCurrent()) this.setState({ taxes, chosen: chosenTaxIds(taxes, type, taxConfigurationOverride) });
    } catch (failure) {
      error('OrderTaxOverrideSelectorComponent/loadData', failure);
      if (isCurrent()) this.setState({ failed: true });
    }
  };

  /**
   * Works from the previous state, so quick presses build on each other: from [1, 2], switching 2
   * off gives [1], and on again [1, 2]. An id may be in the list only once, since `isSameChoice`
   * compares lengths.
   */
  private toggle = (id: number, active: boolean) =>
    this.setState(({ chosen }) => ({ chosen: active ? [...chosen, id] : chosen.filter(one => one !== id) }));

  protected override look() {
    return { snapPoints: ['80%' as const], label: texts.sale_taxes, testID: 'order-taxes' };
  }

  private renderTax = ({ id, name, rate, fixed }: TaxSetting, currency: Currency | null) => {
    // The rate is a fraction: 0.07 is formatted as 7 percent. A part that is zero is falsy and
    // left out, so a tax with a rate alone shows no plus sign.
    const parts = [
      toAmount(rate) && formatPercent(toAmount(rate) * 100),
      toAmount(fixed) && formatAmount(currency, fixed),
    ];
    return (
      <SwitchRowComponent
        key={id}
        title={name ?? texts.word_tax}
        subtitle={parts.filter(Boolean).join(' + ')}
        active={this.state.chosen.includes(id!)}
        onChange={active => this.toggle(id!, active)}
        testID={`order-taxes-${id}`}
      />
    );
  };

  protected override content(order: TaxedOrder) {
    const { taxes, failed, chosen } = this.state;
    const confirm = () => {
      // The order of ids does not matter: with [1, 2] as usual, a choice of [2, 1] answers null.
      // Switching back to the usual taxes by hand therefore removes the override instead of
      // storing an equal one.
      const isUsual = isSameChoice(chosen, usualTaxIds(taxes ?? [], order.type));
      // Copied, so that the receiver does not share the array in the state.
      this.answer(isUsual ? null : { taxIds: [...chosen] });
    };
    return (
      <>
        <Text style={this.styles.title} accessibilityRole="header">
          {texts.sale_taxes}
        </Text>
        <Text style={this.styles.text}>{texts.sale_taxes_text}</Text>
        {taxes ? (
          <ScrollView style={this.theme.flex_1} contentContainerStyle={this.theme.tablet_center}>
            <Panel lines>{taxes.map(tax => this.renderTax(tax, order.currency))}</Panel>
          </ScrollView>
        ) : (
          <MissingList failed={failed} onRetry={() => this.loadData(order)} />
        )}
        <ActionBar
          main={{ title: texts.word_apply, disabled: !taxes, onPress: confirm, testID: 'order-taxes-confirm' }}
        />
      </>
    );
  }
}

export default withAppearance(OrderTaxOverrideSelectorComponent, styles);
