import type { Owner } from '@/foundation/session';
import { catalog } from '@/foundation/texts/catalog';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { SettingsPage } from '@/ui/archetypes/SettingsPage';
import { withAppearance } from '@/ui/base/BaseComponent';

const texts = textsOf(catalog, itemRecords);
const application = () => ApplicationManager.getInstance();

/** What concerns the catalog as a whole. How it is sold stands with the settings of the till. */
class CatalogOptionsSettingsView extends SettingsPage<'PREFER_DEFAULT_CATALOG_MENU'> {
  about() {
    return { name: 'CatalogOptionsSettingsView', title: texts.catalog_options_title, testID: 'catalog-options' };
  }

  protected override read() {
    return application().isPreferDefaultCatalogMenu();
  }
  protected override async write(_owner: Owner, _option: string, active: boolean) {
    await application().setPreferDefaultCatalogMenu(active);
    this.forceUpdate();
  }

  sections() {
    // Only where the business has a main menu is there anything to prefer.
    const hasMenu = application().getDefaultCatalogMenuId() !== null;
    return [
      {
        rows: [
          {
            icon: 'cash-plus',
            title: texts.item_cost_elements,
            subtitle: texts.item_cost_elements_text,
            open: () => navigate(this.props.navigation, Screens.COST_ELEMENT_MANAGER, {}),
          },
        ],
      },
      {
        title: texts.catalog_options_device,
        rows: [
          hasMenu && {
            option: 'PREFER_DEFAULT_CATALOG_MENU' as const,
            title: texts.catalog_options_menu,
            subtitle: texts.catalog_options_menu_text,
          },
        ],
      },
    ];
  }
}

export default withAppearance(CatalogOptionsSettingsView);
