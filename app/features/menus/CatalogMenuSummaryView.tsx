import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogMenusApi } from '@/api/catalogMenus';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { menu as menuTexts } from '@/foundation/texts/menu';
import { CatalogMenuCategory, type CatalogMenuSerialized } from '@/models/catalog/CatalogMenu';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import type { Action } from '@/ui/archetypes/ActionSheet';
import { type Place, RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import { mayEditCatalog } from '../catalog/catalogAccess';
import { forgetSold } from '../catalog/catalogChanges';

const texts = textsOf(menuTexts);

/** One menu, category by category. */
class CatalogMenuSummaryView extends RecordList<
  CatalogMenuCategory,
  ScreenProps<{ catalogMenuSerialized: CatalogMenuSerialized }>
> {
  private sold = this.props.route.params!.catalogMenuSerialized.deserialize();

  about() {
    return {
      name: 'CatalogMenuSummaryView',
      title: this.sold?.name ?? '',
      testID: 'catalog-menu-summary',
      empty: texts.menu_category_empty,
      emptyText: texts.menu_category_empty_text,
      icon: 'shape-outline',
      add: texts.menu_category_add,
      event: 'CATALOG_MENU_CHANGED',
    } as const;
  }

  async fetch({ userId, businessId }: Owner) {
    const client = ConnectionManager.getInstance(CatalogMenusApi);
    this.sold = await client.anew().retrieveCatalogMenu(userId, businessId, this.sold.id);
    return this.sold.categories ?? [];
  }

  protected override canAdd() {
    return mayEditCatalog();
  }

  protected override async order({ userId, businessId }: Owner, places: Place[], categories: CatalogMenuCategory[]) {
    const client = ConnectionManager.getInstance(CatalogMenusApi);
    for (const [at, { id, priority }] of places.entries())
      await client.updateCatalogMenuCategory(userId, businessId, this.sold.id, id, categories[at].name, priority);
    forgetSold();
  }

  private get params() {
    return { catalogMenuSerialized: this.sold.copyWith({ categories: null }).getSerialized() };
  }

  open(category: CatalogMenuCategory | null) {
    const { navigation } = this.props;
    if (category)
      return navigate(navigation, Screens.CATALOG_MENU_ITEMS, {
        ...this.params,
        catalogMenuCategorySerialized: category.copyWith({ items: null }).getSerialized(),
      });
    const added = { catalogMenuId: this.sold.id, priority: this.pages.items?.length ?? 0 };
    navigate(navigation, Screens.CATALOG_MENU_CATEGORY_DETAIL, {
      ...this.params,
      catalogMenuCategorySerialized: new CatalogMenuCategory().copyWith(added).getSerialized(),
    });
  }

  protected override menu(): Action[] {
    if (!mayEditCatalog()) return [];
    const { navigation } = this.props;
    return [
      {
        title: texts.menu_fill,
        icon: 'auto-fix',
        onPress: () => navigate(navigation, Screens.CATALOG_BULK_MANAGER, { ...this.params, mode: 'menu_generate' }),
      },
      {
        title: texts.menu_edit,
        icon: 'pencil-outline',
        onPress: () => navigate(navigation, Screens.CATALOG_MENU_DETAIL, this.params),
      },
      ...super.menu(),
    ];
  }

  row(category: CatalogMenuCategory) {
    return new OptionRowComponent({
      title: category.name ?? '',
      subtitle: texts.formatString(texts.menu_count, category.getItemsCount()),
      fixedHeight: true,
      onPress: () => this.open(category),
      testID: `catalog-menu-summary-${category.name}`,
    });
  }
}

export default withAppearance(CatalogMenuSummaryView);
