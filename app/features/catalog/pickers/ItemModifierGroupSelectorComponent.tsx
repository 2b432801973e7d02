import { ConnectionManager } from '@/api/ConnectionManager';
import { ModifiersApi } from '@/api/modifiers';
import type { Owner } from '@/foundation/session';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import type { ItemModifierGroup } from '@/models/catalog/ItemModifierGroup';
import { PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import ChoiceRowComponent from '@/ui/lists/ChoiceRowComponent';

const texts = textsOf(itemRecords);

/** The groups of choices that can be offered with an item. */
class ItemModifierGroupSelectorComponent extends PickerSheet<ItemModifierGroup> {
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

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(ModifiersApi).retrieveModifiersGroups(userId, businessId);
  }

  words({ name }: ItemModifierGroup) {
    return name ?? '';
  }

  row({ name }: ItemModifierGroup, choice: { selected: boolean; onPress: () => void }) {
    return new ChoiceRowComponent({ title: name ?? '', ...choice, testID: `item-modifier-group-selector-${name}` });
  }
}

export default withAppearance(ItemModifierGroupSelectorComponent);
