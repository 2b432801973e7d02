/*
 * A picker for modifier groups, of which several can be chosen at once. The groups of the owner
 * come straight from the modifiers API, without a filter. Where navigation is given, the sheet can
 * also open the form for a new group.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { ModifiersApi } from '@/api/modifiers';
import type { Owner } from '@/foundation/session';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import type { ItemModifierGroup } from '@/models/catalog/ItemModifierGroup';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ChoiceRowComponent from '@/ui/lists/ChoiceRowComponent';

const texts = textsOf(itemRecords);

/** The groups of choices that can be offered with an item. */
class ItemModifierGroupSelectorComponent extends PickerSheet<
  ItemModifierGroup,
  Partial<Pick<ScreenProps, 'navigation'>>
> {
  about() {
    return {
      name: 'ItemModifierGroupSelectorComponent',
      title: texts.item_modifiers_select,
      empty: texts.item_modifiers_empty,
      icon: 'playlist-plus',
      event: 'ITEM_MODIFIER_GROUP_CHANGED',
      testID: 'item-modifier-group-selector',
      several: true,
    } as const;
  }

  /**
   * The promise is handed on as it is, so a failed request is left to whoever called fetch.
   */
  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(ModifiersApi).retrieveModifiersGroups(userId, businessId);
  }

  /**
   * Navigation is optional among the props; without it the picker is for choosing only. This has
   * to hold before add runs, which asserts that navigation is present.
   */
  protected override canAdd() {
    return !!this.props.navigation;
  }
  override add() {
    navigate(this.props.navigation!, Screens.ITEM_MODIFIER_GROUP_DETAIL, {});
  }

  /**
   * A group without a name gives an empty text instead of null.
   */
  words({ name }: ItemModifierGroup) {
    return name ?? '';
  }

  row({ name }: ItemModifierGroup, choice: { selected: boolean; onPress: () => void }) {
    return new ChoiceRowComponent({ title: name ?? '', ...choice, testID: `item-modifier-group-selector-${name}` });
  }
}

export default withAppearance(ItemModifierGroupSelectorComponent);
