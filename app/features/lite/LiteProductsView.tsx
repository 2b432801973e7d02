import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import CatalogItemRow from '@/features/catalog/CatalogItemRow';
import { mayEditCatalog } from '@/features/catalog/catalogAccess';
import { newItemAmong, placeBelow } from '@/features/catalog/itemTypes';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { liteShop } from '@/foundation/texts/lites/liteShop';
import { type Item, ItemType } from '@/models/catalog/Item';
import { ItemCategory, type ItemCategorySerialized } from '@/models/catalog/ItemCategory';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';

const texts = textsOf(liteShop);

/** What one category of the simple till holds. */
class LiteProductsView extends RecordList<Item, ScreenProps<{ itemCategorySerialized: ItemCategorySerialized }>> {
  private category = this.props.route.params?.itemCategorySerialized.deserialize() ?? new ItemCategory();

  about() {
    return {
      name: 'LiteProductsView',
      title: this.category.name ?? '',
      testID: 'lite-products',
      empty: texts.lite_products_empty,
      emptyText: texts.lite_products_empty_text,
      icon: 'tag-outline',
      add: texts.lite_product_new,
      event: 'ITEM_CHANGED',
      key: 'item',
      lineFrom: 88,
    } as const;
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(CatalogApi).retrieveCategoryItems(userId, businessId, this.category.id);
  }

  row(item: Item) {
    return new CatalogItemRow({ item, onPress: this.press, testID: 'lite-products-item' });
  }

  protected override canAdd() {
    return mayEditCatalog();
  }

  open(item: Item | null) {
    if (item) return this.edit(item);
    const items = this.pages.items ?? [];
    const priority = placeBelow(items);
    return this.act(
      'LiteProductsView/open',
      () => newItemAmong(items, { type: ItemType.PRODUCT, itemCategoryId: this.category.id, priority }),
      this.edit,
    );
  }

  private edit = (item: Item) =>
    navigate(this.props.navigation, Screens.LITE_PRODUCT_DETAIL, { itemSerialized: item.getSerialized() });
}

export default withAppearance(LiteProductsView);
