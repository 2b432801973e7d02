/*
 * Adds, renames or deletes one category of a menu by filling in the steps of a record form. The
 * category comes serialized with the route, turns into the draft that the name field edits, and is
 * sent to the server from there. The menu it belongs to is not changed here; it travels along
 * because the screens opened afterwards need it.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogMenusApi } from '@/api/catalogMenus';
import { EventAction } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { menu as menuTexts } from '@/foundation/texts/menu';
import type {
  CatalogMenuCategory,
  CatalogMenuCategorySerialized,
  CatalogMenuSerialized,
} from '@/models/catalog/CatalogMenu';
import { leaveFor, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';
import { mayEditCatalog } from '../catalog/catalogAccess';
import { announceMenus } from '../catalog/catalogChanges';

const texts = textsOf(menuTexts);

interface Params {
  catalogMenuSerialized: CatalogMenuSerialized;
  /** A new one brings its place in the menu. */
  catalogMenuCategorySerialized: CatalogMenuCategorySerialized;
}

/** The name of one category of a menu. */
class CatalogMenuCategoryDetailView extends RecordForm<CatalogMenuCategory, ScreenProps<Params>> {
  about() {
    return {
      name: 'CatalogMenuCategoryDetailView',
      title: this.isNew ? texts.menu_category_add : texts.menu_category_edit,
      testID: 'catalog-menu-category-detail',
    };
  }

  begin() {
    // A new category has to come with the route as well, since save takes catalogMenuId and
    // priority from the draft. Without params this throws.
    return this.props.route.params!.catalogMenuCategorySerialized.deserialize();
  }

  protected override canSave() {
    return mayEditCatalog();
  }

  async save({ userId, businessId }: Owner, draft: CatalogMenuCategory) {
    const client = ConnectionManager.getInstance(CatalogMenusApi);
    const { id, catalogMenuId, priority } = draft;
    // " Drinks " is sent as "Drinks", and a missing name as an empty text.
    const name = draft.name?.trim() ?? '';
    // An update sends the priority too, so a renamed category hands back the place it came with. A
    // missing one becomes 0.
    return this.isNew
      ? client.createCatalogMenuCategory(userId, businessId, catalogMenuId, name, priority ?? 0)
      : client.updateCatalogMenuCategory(userId, businessId, catalogMenuId, id, name, priority ?? 0);
  }

  protected override remove({ userId, businessId }: Owner, { catalogMenuId, id }: CatalogMenuCategory) {
    const client = ConnectionManager.getInstance(CatalogMenusApi);
    return client.deleteCatalogMenuCategory(userId, businessId, catalogMenuId, id);
  }

  /**
   * A category has no announcement of its own; it goes out as a change of the menus.
   */
  protected override announce() {
    announceMenus();
  }

  protected override leave(category: CatalogMenuCategory, action: EventAction) {
    const { navigation } = this.props;
    const { catalogMenuSerialized } = this.props.route.params!;
    // A deleted category has no list of items to go to, so the way leads to its menu. Otherwise
    // the category handed in is serialized anew, because the one in the route still has the name
    // with which the form was opened.
    if (action === EventAction.DELETE) navigate(navigation, Screens.CATALOG_MENU_SUMMARY, { catalogMenuSerialized });
    else
      leaveFor(navigation, Screens.CATALOG_MENU_ITEMS, {
        catalogMenuSerialized,
        catalogMenuCategorySerialized: category.getSerialized(),
      });
  }

  /**
   * The limit of 100 applies to what is typed, blanks at the ends included, since they are cut off
   * only in save.
   */
  fields() {
    return (
      <Section fields>
        <TextInputComponent
          {...this.bind('name')}
          placeholder={texts.menu_category_name}
          required
          autoFocus={this.isNew}
          maxLength={100}
        />
      </Section>
    );
  }
}

export default withAppearance(CatalogMenuCategoryDetailView);
