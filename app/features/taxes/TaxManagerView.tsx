/*
 * Lists the taxes and fees of the business under two headings and leads to their summary or to the
 * form for a new one. What fetch retrieves passes through shown, which orders and narrows it, and
 * day names the heading of each entry. Pressing a row and adding both end in open, which gets null
 * for adding. In lite focus fees and taxes on orders stay hidden, and adding skips the question of
 * which kind is meant.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { TaxesApi } from '@/api/taxes';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { tax } from '@/foundation/texts/tax';
import { TaxSetting, TaxSettingCategory, TaxSettingType } from '@/models/prices/TaxSetting';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import { isLiteFocus } from '@/ui/base/LitePalette';
import TaxSettingRowComponent from './TaxSettingRowComponent';

const texts = textsOf(tax);

/** What the business charges on top of its prices: taxes first, then fees. */
class TaxManagerView extends RecordList<TaxSetting> {
  /**
   * Filled once renderBoard has mounted the sheet; open uses optional chaining, so before that
   * nothing is presented.
   */
  private kinds = React.createRef<InstanceType<typeof ActionSheet>>();

  about() {
    return {
      name: 'TaxManagerView',
      title: texts.tax_management_title,
      testID: 'tax-manager',
      empty: texts.tax_empty,
      emptyText: texts.tax_empty_text,
      icon: 'percent-outline',
      // Elsewhere a fee may be meant, too.
      add: isLiteFocus() ? texts.tax_add : texts.word_add,
      event: 'TAX_CHANGED',
      key: 'tax',
    } as const;
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(TaxesApi).anew().retrieveTaxes(userId, businessId);
  }

  row(taxSetting: TaxSetting) {
    return new TaxSettingRowComponent({ taxSetting, onPress: this.press, testID: 'tax-manager-tax' });
  }

  /**
   * Null asks for a new record. Lite focus goes straight to a new tax, since its form makes
   * anything an item tax; elsewhere the sheet asks first and passes the chosen category on.
   */
  open(taxSetting: TaxSetting | null) {
    const { navigation } = this.props;
    if (taxSetting) navigate(navigation, Screens.TAX_SUMMARY, { taxSettingSerialized: taxSetting.getSerialized() });
    else if (isLiteFocus()) this.add(TaxSettingCategory.TAX);
    else
      this.kinds.current?.present({
        actions: [
          { title: texts.tax_add, icon: 'percent-outline', onPress: () => this.add(TaxSettingCategory.TAX) },
          { title: texts.tax_add_fee, icon: 'cash-plus', onPress: () => this.add(TaxSettingCategory.FEE) },
        ],
      });
  }

  private add = (category: TaxSettingCategory) => navigate(this.props.navigation, Screens.TAX_DETAIL, { category });

  protected override canAdd() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  /**
   * The heading depends on the same isFee test by which shown sorts, so each heading covers one
   * unbroken run of rows.
   */
  protected override day(taxSetting: TaxSetting) {
    return TaxSetting.isFee(taxSetting) ? texts.tax_fees : texts.tax_taxes;
  }

  /** The reduced point of sale would turn whatever it edits into a tax on items. */
  protected override shown(taxes: TaxSetting[]) {
    // Filtering keeps the order within each group: fee A, tax B, fee C become B, A, C. In lite
    // focus the fees are dropped, and so are taxes of type ORDER.
    const own = taxes.filter(one => !TaxSetting.isFee(one));
    return isLiteFocus()
      ? own.filter(({ type }) => type !== TaxSettingType.ORDER)
      : [...own, ...taxes.filter(TaxSetting.isFee)];
  }

  /**
   * The sheet has to be rendered next to the list, or the ref stays empty and adding outside lite
   * focus does nothing.
   */
  override renderBoard() {
    return (
      <>
        {super.renderBoard()}
        <ActionSheet ref={this.kinds} testID="tax-manager-kind" />
      </>
    );
  }
}

export default withAppearance(TaxManagerView);
