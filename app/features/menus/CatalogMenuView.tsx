/*
 * Lists the menus of the business, each with its name and the times it holds. `fetch` gets them
 * for the signed-in owner, and `row` turns each into an option row whose press goes to `open`.
 * From there an existing menu leads to its summary, while adding leads to the empty detail form.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogMenusApi } from '@/api/catalogMenus';
import { describeValidity } from '@/foundation/captions/describeValidity';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { menu as menuTexts } from '@/foundation/texts/menu';
import type { CatalogMenu } from '@/models/catalog/CatalogMenu';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import { mayEditCatalog } from '../catalog/catalogAccess';

const texts = textsOf(menuTexts);

/**
 * Validity is described only for a scheduled menu; one without a schedule gets the fixed text for
 * always.
 */
const describe = (menu: CatalogMenu) => (menu.scheduled ? describeValidity(menu) : texts.menu_always);

/** What the business sells at other prices than the catalog's. */
class CatalogMenuView extends RecordList<CatalogMenu> {
  about() {
    return {
      name: 'CatalogMenuView',
      title: texts.menu_title,
      testID: 'catalog-menu',
      empty: texts.menu_empty,
      emptyText: texts.menu_empty_text,
      icon: 'silverware-fork-knife',
      add: texts.menu_add,
      event: 'CATALOG_MENU_CHANGED',
    } as const;
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(CatalogMenusApi).anew().retrieveCatalogMenus(userId, businessId);
  }

  /**
   * Gives an empty string for a menu without a name, so that the result is a string in either
   * case.
   */
  protected override words({ name }: CatalogMenu) {
    return name ?? '';
  }
  protected override canAdd() {
    return mayEditCatalog();
  }

  row(menu: CatalogMenu) {
    return new OptionRowComponent({
      title: menu.name ?? '',
      subtitle: describe(menu),
      fixedHeight: true,
      onPress: () => this.open(menu),
      testID: `catalog-menu-${menu.name}`,
    });
  }

  /**
   * A held menu is passed on serialized, since route params carry plain data and not model
   * objects. For null the detail form gets empty params, which is how it is opened without a menu
   * to edit.
   */
  open(menu: CatalogMenu | null) {
    const { navigation } = this.props;
    if (menu) navigate(navigation, Screens.CATALOG_MENU_SUMMARY, { catalogMenuSerialized: menu.getSerialized() });
    else navigate(navigation, Screens.CATALOG_MENU_DETAIL, {});
  }
}

export default withAppearance(CatalogMenuView);
