/*
 * A picker for the tags that mark where an item is made, several at once. The tags of the owner
 * are fetched and those meant for customers removed. Managers and professionals who work alone can
 * go on to the form for a new tag, provided that navigation was given.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TaxesApi } from '@/api/taxes';
import type { Owner } from '@/foundation/session';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { type Tag, TagType } from '@/models/catalog/Tag';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ChoiceRowComponent from '@/ui/lists/ChoiceRowComponent';
import { managesCatalog } from '../catalogAccess';

const texts = textsOf(itemRecords);

/** The stations that can make an item. */
class ItemTagSelectorComponent extends PickerSheet<Tag, Partial<Pick<ScreenProps, 'navigation'>>> {
  about() {
    return {
      name: 'ItemTagSelectorComponent',
      title: texts.item_tag_select,
      empty: texts.item_tag_empty,
      icon: 'tag-outline',
      event: 'TAG_CHANGED',
      testID: 'item-tag-selector',
      several: true,
    } as const;
  }

  async fetch({ userId, businessId }: Owner) {
    const tags = await ConnectionManager.getInstance(TaxesApi).retrieveTags(userId, businessId);
    // Excludes one type instead of asking for another, so a tag of any other type, or of none,
    // stays in the list.
    return tags.filter(({ type }) => type !== TagType.CUSTOMERS);
  }

  /**
   * The navigation test comes first and also covers the assertion in add.
   */
  protected override canAdd() {
    return !!this.props.navigation && managesCatalog();
  }
  override add() {
    navigate(this.props.navigation!, Screens.TAG_DETAIL, {});
  }

  words({ name }: Tag) {
    return name ?? '';
  }

  row({ name }: Tag, choice: { selected: boolean; onPress: () => void }) {
    return new ChoiceRowComponent({ title: name ?? '', ...choice, testID: `item-tag-selector-${name}` });
  }
}

export default withAppearance(ItemTagSelectorComponent);
