/*
 * Offers the settings for serving at tables: a switch for table management and a way to the list
 * of floor plans. Both are plain descriptions returned by sections, which the base class turns
 * into a page.
 */
import { textsOf } from '@/foundation/texts/Localization';
import { table } from '@/foundation/texts/table';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { SettingsPage } from '@/ui/archetypes/SettingsPage';
import { withAppearance } from '@/ui/base/BaseComponent';

const texts = textsOf(table);

/** Whether guests are served at tables, and the rooms where those stand. */
class TableSettingsView extends SettingsPage {
  about() {
    return { name: 'TableSettingsView', title: texts.table_settings, testID: 'table-settings' };
  }

  /**
   * The first row names an option, the second an action. The const assertion keeps the option's
   * literal type, which would otherwise widen to string.
   */
  sections() {
    return [
      {
        rows: [
          {
            option: 'TABLE_MANAGEMENT' as const,
            title: texts.table_settings_on,
            subtitle: texts.table_settings_on_text,
          },
        ],
      },
      {
        rows: [
          {
            icon: 'floor-plan',
            title: texts.table_settings_rooms,
            open: () => navigate(this.props.navigation, Screens.FLOOR_PLAN_MANAGER, {}),
          },
        ],
      },
    ];
  }
}

export default withAppearance(TableSettingsView);
