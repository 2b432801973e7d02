/*
 * Offers the whole catalog of an owner in a picker sheet and draws its items as catalog rows. The
 * settings from about, the loaded items, their words and their rows are handed to the sheet it
 * extends, which holds the rest of the behaviour.
 */
import CatalogItemRow from '@/features/catalog/CatalogItemRow';
import { codesAndName } from '@/features/catalog/codesAndName';
import { readWholeCatalog } from '@/features/catalog/readWholeCatalog';
import type { Owner } from '@/foundation/session';
import { item as itemTexts } from '@/foundation/texts/items/item';
import { textsOf } from '@/foundation/texts/Localization';
import { plan } from '@/foundation/texts/plan';
import type { Item } from '@/models/catalog/Item';
import { PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';

const texts = textsOf(itemTexts, plan);

/** Everything that can be free or cheaper for members. */
class BenefitPicker extends PickerSheet<Item> {
  about() {
    return {
      name: 'BenefitPicker',
      title: texts.plan_benefit_add,
      empty: texts.item_catalog_empty,
      icon: 'gift-outline',
      event: 'ITEM_CHANGED',
      testID: 'benefit-picker',
    } as const;
  }

  async fetch(owner: Owner) {
    return (await readWholeCatalog(owner)).items;
  }

  words(item: Item) {
    return codesAndName(item);
  }

  /**
   * The testID carries the name of the item, not its id, so two items of the same name share one.
   */
  row(item: Item, { onPress }: { onPress: () => void }) {
    return new CatalogItemRow({ item, onPress, testID: `benefit-picker-${item.name}` });
  }
}

export default withAppearance(BenefitPicker);
