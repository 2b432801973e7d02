import { catalog } from '@/foundation/texts/catalog';
import { launcher } from '@/foundation/texts/launcher';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { Screens } from '@/shell/navigation/Screens';
import { action, optionsWith, SettingsActionType, screen, section } from '../setting';

const option = optionsWith(catalog, launcher);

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
);
