/*
 * Shows the categories of one menu and leads from there to their items, to the forms for the menu
 * and its categories, and to filling the menu in bulk. `fetch` loads the menu and, for those who
 * may edit, the connected delivery store side by side, and keeps them in `sold` and `store`.
 * `menu` offers the push to the platform only when a store and at least one category are there.
 * The other screens get the menu without its categories, through `params`.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogMenusApi } from '@/api/catalogMenus';
import { DeliveryProvidersApi, type ExternalProvider, UBER_EATS } from '@/api/deliveryProviders';
import { error } from '@/foundation/logs/errors';
import { type Owner, session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { menu as menuTexts } from '@/foundation/texts/menu';
import { uber } from '@/foundation/texts/uber';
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

const texts = textsOf(menuTexts, uber);

/** The shop on the delivery platform, once it is connected. The menu is there without it. */
const findStore = ({ userId, businessId }: Owner): Promise<ExternalProvider | null> =>
  ConnectionManager.getInstance(DeliveryProvidersApi)
    .getExternalProviders(userId, businessId)
    .then(
      providers => providers.find(({ type }) => type === UBER_EATS) ?? null,
      failure => {
        // A failed lookup is logged and becomes null, the same as no connected store. `fetch`
        // waits for this together with the menu, so a rejection here would otherwise keep the
        // categories from showing.
        error('CatalogMenuSummaryView/findStore', failure);
        return null;
      },
    );

/** One menu, category by category. */
class CatalogMenuSummaryView extends RecordList<
  CatalogMenuCategory,
  ScreenProps<{ catalogMenuSerialized: CatalogMenuSerialized }>
> {
  /**
   * Begins as the menu from the route and is replaced by the full one on each `fetch`; writes and
   * navigation take the menu's id from here.
   */
  private sold = this.props.route.params!.catalogMenuSerialized.deserialize();
  /**
   * Null until a `fetch` finds a store, and for those who may not edit; the push action is hidden
   * as long as it is null.
   */
  private store: ExternalProvider | null = null;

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

  async fetch(owner: Owner) {
    const { userId, businessId } = owner;
    const client = ConnectionManager.getInstance(CatalogMenusApi);
    // Both fields are set together once both answers are in. If the menu request fails,
    // `Promise.all` rejects and both keep their former values. The store is used only by an action
    // for editors, so others are spared the request and get null.
    [this.sold, this.store] = await Promise.all([
      client.anew().retrieveCatalogMenu(userId, businessId, this.sold.id),
      mayEditCatalog() ? findStore(owner) : null,
    ]);
    return this.sold.categories ?? [];
  }

  /**
   * Written as an arrow property because it is passed on as a bare `onPress`; a plain method would
   * lose `this` there. The success toast is shown from the last callback given to `act`.
   */
  handleOnPressPushUberEatsMenu = () => {
    const owner = session().getOwner();
    if (!owner) return;
    const { userId, businessId } = owner;
    const storeId = this.store?.storeId ?? null;
    this.act(
      'CatalogMenuSummaryView/handleOnPressPushUberEatsMenu',
      () =>
        ConnectionManager.getInstance(DeliveryProvidersApi).pushUberEatsSync(userId, businessId, storeId, this.sold.id),
      () => this.toastComponent.current?.present(texts.uber_eats_push_menu_success, 'positive'),
    );
  };

  protected override canAdd() {
    return mayEditCatalog();
  }

  protected override async order({ userId, businessId }: Owner, places: Place[], categories: CatalogMenuCategory[]) {
    const client = ConnectionManager.getInstance(CatalogMenusApi);
    // `places` and `categories` are matched by index. The update takes a name as well as a
    // priority, so the present name is sent along with the new place. The calls run one after
    // another.
    for (const [at, { id, priority }] of places.entries())
      await client.updateCatalogMenuCategory(userId, businessId, this.sold.id, id, categories[at].name, priority);
    forgetSold();
  }

  private get params() {
    // Only the menu itself travels in the route; its categories are dropped, and this screen reads
    // them again by the menu's id.
    return { catalogMenuSerialized: this.sold.copyWith({ categories: null }).getSerialized() };
  }

  open(category: CatalogMenuCategory | null) {
    const { navigation } = this.props;
    if (category)
      return navigate(navigation, Screens.CATALOG_MENU_ITEMS, {
        ...this.params,
        catalogMenuCategorySerialized: category.copyWith({ items: null }).getSerialized(),
      });
    // A new category goes to the end: with three loaded, whose places count from 0, it gets
    // priority 3. While nothing is loaded it gets 0. The form needs the menu id to know where the
    // category belongs.
    const added = { catalogMenuId: this.sold.id, priority: this.pages.items?.length ?? 0 };
    navigate(navigation, Screens.CATALOG_MENU_CATEGORY_DETAIL, {
      ...this.params,
      catalogMenuCategorySerialized: new CatalogMenuCategory().copyWith(added).getSerialized(),
    });
  }

  protected override menu(): Action[] {
    // Those who may only look get an empty menu, without the base class's actions.
    if (!mayEditCatalog()) return [];
    const { navigation } = this.props;
    return [
      {
        title: texts.menu_fill,
        icon: 'auto-fix',
        // Bulk filling uses a general catalog screen, so `mode` is added to the menu params to
        // tell it which task to do.
        onPress: () => navigate(navigation, Screens.CATALOG_BULK_MANAGER, { ...this.params, mode: 'menu_generate' }),
      },
      {
        title: texts.menu_edit,
        icon: 'pencil-outline',
        onPress: () => navigate(navigation, Screens.CATALOG_MENU_DETAIL, this.params),
      },
      ...(this.store && this.pages.items?.length
        ? [
            {
              title: texts.uber_eats_push_menu_button,
              icon: 'moped-outline',
              onPress: this.handleOnPressPushUberEatsMenu,
            },
          ]
        : []),
      ...super.menu(),
    ];
  }

  /**
   * The subtitle puts the category's item count into the localized text. Pressing goes through
   * `open`, so rows and adding share one way into navigation.
   */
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
