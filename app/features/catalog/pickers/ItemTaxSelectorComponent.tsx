/*
 * Fills a picker sheet with the charges that a single item may carry, several of which can be
 * chosen at once. The charges are read for the owner, those meant for whole orders are dropped,
 * and each one that is left becomes a row with its name and its charge.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TaxesApi } from '@/api/taxes';
import { chargeToo } from '@/features/taxes/chargeToo';
import { describeCharge } from '@/features/taxes/describeTax';
import type { Owner } from '@/foundation/session';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { tax } from '@/foundation/texts/tax';
import { type TaxSetting, TaxSettingType } from '@/models/prices/TaxSetting';
import { PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import ChoiceRowComponent from '@/ui/lists/ChoiceRowComponent';

const texts = textsOf(itemRecords, tax);

/** The taxes and fees that single items can carry. */
class ItemTaxSelectorComponent extends PickerSheet<TaxSetting> {
  about() {
    return {
      name: 'ItemTaxSelectorComponent',
      title: texts.item_taxes_select,
      empty: texts.tax_empty,
      icon: 'percent-outline',
      event: 'TAX_CHANGED',
      testID: 'item-tax-selector',
      several: true,
    } as const;
  }

  async fetch({ userId, businessId }: Owner) {
    const taxes = await ConnectionManager.getInstance(TaxesApi).retrieveTaxes(userId, businessId);
    // Keeps whatever is not ORDER, so a further type would show up here until it is left out too.
    return taxes.filter(({ type }) => type !== TaxSettingType.ORDER);
  }

  protected override choose(chosen: TaxSetting[], taxSetting: TaxSetting) {
    // What a press makes of the choice is decided by `chargeToo`, from the charges chosen so far
    // and the one pressed.
    return chargeToo(chosen, taxSetting);
  }

  words({ name }: TaxSetting) {
    // A charge without a name gives an empty text.
    return name ?? '';
  }

  row(taxSetting: TaxSetting, choice: { selected: boolean; onPress: () => void }) {
    const title = `${taxSetting.name} · ${describeCharge(taxSetting)}`;
    return new ChoiceRowComponent({ title, ...choice, testID: `item-tax-selector-${taxSetting.name}` });
  }
}

export default withAppearance(ItemTaxSelectorComponent);
