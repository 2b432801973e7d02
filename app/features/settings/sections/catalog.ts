/*
 * Lists the catalogue rows under `professional_mode` and narrows them in two ways: the catalogue
 * itself by a role permission, its options and the warehouses by `administrator`.
 */
import { catalog } from '@/foundation/texts/catalog';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { launcher } from '@/foundation/texts/launcher';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { Screens } from '@/shell/navigation/Screens';
import { action, optionsWith, SettingsActionType, screen, section } from '../setting';

const option = optionsWith(catalog, inventoryRecords, launcher);

/**
 * The `catalog` row runs an action, and an action record holds no screen. `needs` therefore names
 * `ITEM_SERVICE_CATEGORIES`; without it, nothing in the row would say which screen the build must
 * have.
 */
export const catalogSection = section(
  'catalog',
  'settings_products_services',
  'sitemap-outline',
  ['professional_mode'],
  option('catalog', 'launcher_catalog', 'tag-outline', action(SettingsActionType.CATALOG), {
    needs: Screens.ITEM_SERVICE_CATEGORIES,
    permissions: [Permission.LAUNCHER_CATALOG],
    wordsKey: 'settings_catalog_words',
  }),
  option('catalog_options', 'catalog_options_title', 'tune', screen(Screens.CATALOG_OPTIONS_SETTINGS), {
    conditions: ['administrator'],
    wordsKey: 'catalog_options_words',
  }),
  option('warehouses', 'inventory_warehouses', 'warehouse', screen(Screens.WAREHOUSE_MANAGER), {
    subtitleKey: 'inventory_warehouses_text',
    conditions: ['administrator'],
    wordsKey: 'inventory_warehouses_words',
  }),
);
