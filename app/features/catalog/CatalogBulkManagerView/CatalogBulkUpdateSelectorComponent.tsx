/*
 * A full-height sheet that collects settings to apply to many items and answers with only those
 * that were decided. Each setting has three positions: leave, on and off, with leave held as
 * undefined. Presses and fields merge their change into one flags object, taxes arrive through a
 * second picker on top, and the apply button hands over the flags after the undefined ones are
 * dropped. Opening the sheet clears everything, so each answer starts from nothing chosen.
 */
import React from 'react';
import { ScrollView, Text, View } from 'react-native';
import type { ItemFlagsEdit } from '@/api/catalog';
import type { Palette } from '@/foundation/palette';
import { catalog } from '@/foundation/texts/catalog';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import type { TaxSetting } from '@/models/prices/TaxSetting';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ActionBar from '@/ui/controls/ActionBar';
import AmountField from '@/ui/controls/AmountField';
import InventoryMovementChipSelector from '@/ui/controls/InventoryMovementChipSelector';
import HeaderComponent from '@/ui/headers/HeaderComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';
import ItemTaxSelectorComponent from '../pickers/ItemTaxSelectorComponent';

const texts = textsOf(catalog, itemRecords);

/**
 * The item ids are left out because the sheet does not know them; whoever opened it adds them to
 * the answer.
 */
export type BulkFlags = Omit<ItemFlagsEdit, 'itemIds'>;
/**
 * The settings that are simply on or off. The two excluded ones hold a list of ids and a number,
 * and have controls of their own.
 */
type Switch = Exclude<keyof BulkFlags, 'taxIds' | 'lastMinuteBuffer'>;

interface BulkChoice {
  /** Services have terms of their own. */
  hasServices: boolean;
}

interface State {
  /**
   * A key that is missing and a key set to undefined both mean that the items keep what they have.
   */
  flags: BulkFlags;
  /**
   * Kept beside the ids in flags because the row shows the names and the picker is opened with the
   * whole objects.
   */
  taxes: TaxSetting[];
}

const styles = (colors: Palette) => ({
  choice: { gap: 8, paddingHorizontal: 24, paddingVertical: 12 },
  choice_text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
});

/** A service takes place somewhere: who closes one place for many opens the other. */
const OTHER_PLACE: Partial<Record<Switch, Switch>> = {
  allowedServiceTypeLocal: 'allowedServiceTypeOnSite',
  allowedServiceTypeOnSite: 'allowedServiceTypeLocal',
};

/** What shall become of many items at once. Whatever is left as it is keeps its value on each. */
class CatalogBulkUpdateSelectorComponent extends AnswerSheet<object, BulkChoice, BulkFlags, State> {
  override state: State = { flags: {}, taxes: [] };
  private taxPicker = React.createRef<InstanceType<typeof ItemTaxSelectorComponent>>();

  protected override opened() {
    // The sheet can be opened again for another selection; without this reset the former choices
    // would be applied to the new items.
    this.setState({ flags: {}, taxes: [] });
  }

  private set(change: BulkFlags) {
    // Merges into the latest flags, so two changes made before a render do not overwrite each
    // other.
    this.setState(({ flags }) => ({ flags: { ...flags, ...change } }));
  }

  private setSwitch(name: Switch, value: boolean | undefined) {
    const other = OTHER_PLACE[name];
    // Turning local off gives { allowedServiceTypeLocal: false, allowedServiceTypeOnSite: true },
    // and the reverse for the other, so the two switches are never both off. Turning one on, or
    // back to leave, does not touch its partner.
    this.set({ [name]: value, ...(other && value === false && { [other]: true }) });
  }

  private handleOnPressTaxes = () =>
    this.taxPicker.current?.present(this.state.taxes, taxes => {
      this.setState({ taxes });
      // Taxes without an id are dropped, as flatMap flattens the empty array away: ids 4, null and
      // 6 give [4, 6].
      const taxIds = taxes.flatMap(({ id }) => id ?? []);
      // None chosen leaves each item its own.
      this.set(taxIds.length ? { taxIds, allowedTaxes: true } : { taxIds: undefined, allowedTaxes: undefined });
    });

  protected override look() {
    return { snapPoints: ['100%' as const], label: texts.catalog_bulk_update_title, testID: 'catalog-bulk' };
  }

  /**
   * The selector uses null for leave while the flags use undefined, so the value is converted both
   * ways. The ?? operator replaces only null and undefined, which lets an explicit false through.
   */
  private renderSwitch(name: Switch, title: string) {
    return (
      <View key={name} style={this.styles.choice}>
        <Text style={this.styles.choice_text}>{title}</Text>
        <InventoryMovementChipSelector
          options={[
            { value: null, title: texts.catalog_bulk_leave },
            { value: true, title: texts.catalog_bulk_on },
            { value: false, title: texts.catalog_bulk_off },
          ]}
          selectedValue={this.state.flags[name] ?? null}
          onSelect={value => this.setSwitch(name, value ?? undefined)}
          testID={`catalog-bulk-${name}`}
        />
      </View>
    );
  }

  protected override content({ hasServices }: BulkChoice) {
    const { flags, taxes } = this.state;
    // Setting a switch and then returning it to leave keeps its key with the value undefined. Such
    // keys are removed here, while false stays because it is a decision: { allowedPos: undefined,
    // allowedOnline: false } becomes { allowedOnline: false }. An empty result disables the apply
    // button.
    const chosen = Object.fromEntries(Object.entries(flags).filter(([, value]) => value !== undefined));
    return (
      <View style={this.theme.flex_1}>
        <HeaderComponent
          title={texts.catalog_bulk_update_title}
          close
          onPressClose={this.dismiss}
          backTestID="catalog-bulk-close"
        />
        <ScrollView
          style={this.theme.flex_1}
          contentContainerStyle={[this.theme.tablet_center, this.theme.pb24]}
          keyboardShouldPersistTaps="handled"
        >
          <Section title={texts.item_visibility_options}>
            {this.renderSwitch('allowedPos', texts.item_allowed_pos)}
            {this.renderSwitch('allowedOnline', texts.item_allowed_online)}
            {this.renderSwitch('allowedKiosk', texts.item_allowed_kiosk)}
          </Section>
          <Section title={texts.item_editor_section_taxes}>
            {this.renderSwitch('allowedTaxes', texts.item_service_allowed_tax)}
            <OptionRowComponent
              title={texts.catalog_bulk_taxes}
              subtitle={taxes.map(({ name }) => name).join(', ') || texts.catalog_bulk_leave}
              onPress={this.handleOnPressTaxes}
              testID="catalog-bulk-taxes"
            />
          </Section>
          {hasServices && (
            <Section title={texts.item_service_places}>
              {this.renderSwitch('allowedServiceTypeLocal', texts.item_service_allowed_local)}
              {this.renderSwitch('allowedServiceTypeOnSite', texts.item_service_allowed_onsite)}
              {this.renderSwitch('allowedCustomization', texts.item_service_allowed_update)}
            </Section>
          )}
          {hasServices && (
            <Section fields>
              <AmountField
                kind="count"
                value={flags.lastMinuteBuffer ?? null}
                onChange={minutes => this.set({ lastMinuteBuffer: minutes ?? undefined })}
                placeholder={texts.item_service_last_minute_buffer}
                testID="catalog-bulk-lastMinuteBuffer"
              />
            </Section>
          )}
          <Section title={texts.item_editor_section_inventory}>
            {this.renderSwitch('allowedStock', texts.item_product_allowed_stock)}
            {this.renderSwitch('stockRecipe', texts.item_product_stock_recipe)}
          </Section>
          <Section title={texts.item_editor_section_payments}>
            {this.renderSwitch('customPricing', texts.item_custom_pricing)}
            {this.renderSwitch('supportUnreferencedRefund', texts.item_support_unreferenced_refund)}
            {this.renderSwitch('snapEligible', texts.item_snap_eligible)}
          </Section>
        </ScrollView>
        <ActionBar
          main={{
            title: texts.catalog_bulk_apply,
            disabled: !Object.keys(chosen).length,
            // Answers with the filtered flags rather than the state, so the edit carries no
            // undefined settings.
            onPress: () => this.answer(chosen),
            testID: 'catalog-bulk-apply',
          }}
        />
        <ItemTaxSelectorComponent ref={this.taxPicker} />
      </View>
    );
  }
}

export default withAppearance(CatalogBulkUpdateSelectorComponent, styles);
