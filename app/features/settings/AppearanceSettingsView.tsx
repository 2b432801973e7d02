/*
 * Lets the user choose the theme, whether the screen stays on, and how the order page is laid out.
 * The choices live in the appearance and application managers, not in this view: sections reads
 * the current values each time it is built, and a tile writes back through the setter it was given
 * and then has the page redrawn. The layout choices appear under the same condition as the screen
 * switch.
 */
import { appearance } from '@/foundation/texts/appearance';
import { textsOf } from '@/foundation/texts/Localization';
import { settings } from '@/foundation/texts/settings';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { isKeepScreenOnToggleVisible } from '@/shell/session/keepScreenOn';
import { SettingsPage } from '@/ui/archetypes/SettingsPage';
import {
  AppearanceManager,
  ApplicationTheme,
  LayoutCategoryDirection,
  LayoutColumns,
  LayoutItemDirection,
} from '@/ui/base/AppearanceManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import OptionTiles, { type OptionTile } from './OptionTiles';

const texts = textsOf(appearance, settings);
/**
 * Looked up at each call instead of once on import, so loading this module does not yet ask for
 * the manager.
 */
const application = () => ApplicationManager.getInstance();
const look = () => AppearanceManager.getInstance();

/**
 * Shared by the tiles for items and for modifiers.
 */
const columns: OptionTile<LayoutColumns>[] = [
  { value: LayoutColumns.ONE, title: '1', icon: 'view-agenda-outline' },
  { value: LayoutColumns.TWO, title: '2', icon: 'view-grid-outline' },
  { value: LayoutColumns.THREE, title: '3', icon: 'view-module-outline' },
];

/** How this device shows things, whoever uses it. */
class AppearanceSettingsView extends SettingsPage<'KEEP_SCREEN_ON'> {
  about() {
    return { name: 'AppearanceSettingsView', title: texts.settings_appearance, testID: 'appearance' };
  }

  /**
   * There is a single option here, so neither reading nor writing has to look at which one is
   * meant.
   */
  protected override read() {
    return application().isKeepScreenOnEnabled();
  }
  protected override write(_owner: unknown, _option: unknown, active: boolean) {
    return application().setKeepScreenOnEnabled(active);
  }

  /**
   * Builds a whole section around one row of tiles. The name serves as row key, as end of the test
   * id and as label of the action, so it must differ between the sections.
   */
  private tiles<Value>(
    title: string,
    name: string,
    value: Value,
    options: readonly OptionTile<Value>[],
    choose: (value: any) => Promise<unknown>,
  ) {
    const change = (chosen: Value) =>
      this.act(`AppearanceSettingsView/${name}`, async () => {
        // Saving comes first, because the redraw reads the value from the manager again. Without
        // the forced update the old tile would stay marked, as no state of this view changes.
        await choose(chosen);
        this.forceUpdate();
      });
    const row = (
      <OptionTiles
        key={name}
        label={title}
        options={options}
        value={value}
        onChange={change}
        testID={`appearance-${name}`}
      />
    );
    return { title, fields: true, rows: [row] };
  }

  private themes() {
    // Null is a choice of its own here, the one that follows the device, and goes to the setter
    // like the two themes.
    const options = [
      { value: null, title: texts.appearance_device, icon: 'theme-light-dark' },
      { value: ApplicationTheme.LIGHT, title: texts.settings_light, icon: 'white-balance-sunny' },
      { value: ApplicationTheme.DARK, title: texts.settings_dark, icon: 'weather-night' },
    ];
    return this.tiles<ApplicationTheme | null>(
      texts.appearance_theme,
      'theme',
      look().getChosenTheme(),
      options,
      theme => look().setApplicationTheme(theme),
    );
  }

  /** Of the page on which orders are put together. */
  private selling() {
    const items = [
      { value: LayoutItemDirection.HORIZONTAL, title: texts.appearance_items_horizontal, icon: 'view-list-outline' },
      { value: LayoutItemDirection.VERTICAL, title: texts.appearance_items_vertical, icon: 'image-outline' },
    ];
    const categories = [
      {
        value: LayoutCategoryDirection.HORIZONTAL,
        title: texts.appearance_categories_horizontal,
        icon: 'dock-top',
      },
      { value: LayoutCategoryDirection.VERTICAL, title: texts.appearance_categories_vertical, icon: 'dock-left' },
    ];
    // Items and their columns may have no stored choice yet. Items are then shown as horizontal,
    // and columns as two on a wide screen and one otherwise; these defaults only mark a tile and
    // are not saved.
    const app = application();
    return [
      this.tiles(
        texts.appearance_items,
        'items',
        app.getItemLayoutDirection() ?? LayoutItemDirection.HORIZONTAL,
        items,
        app.setItemLayoutDirection,
      ),
      this.tiles(
        texts.appearance_item_columns,
        'item-columns',
        app.getItemColumnLayout() ?? (this.wide ? LayoutColumns.TWO : LayoutColumns.ONE),
        columns,
        app.setItemColumnLayout,
      ),
      this.tiles(
        texts.appearance_modifier_columns,
        'modifier-columns',
        app.getModifierColumnLayout(),
        columns,
        app.setModifierColumnLayout,
      ),
      this.tiles(
        texts.appearance_categories,
        'categories',
        app.getCategoryDirection(),
        categories,
        app.setCategoryDirection,
      ),
    ];
  }

  sections() {
    const professional = application().isApplicationModeProfessional();
    // Decides over two things at once: the row that keeps the screen on and the four layout
    // sections.
    const hasChoice = isKeepScreenOnToggleVisible(professional, application().getApplicationFocus());
    const screen = {
      option: 'KEEP_SCREEN_ON' as const,
      title: texts.appearance_keep_on,
      subtitle: texts.appearance_keep_on_text,
    };
    // With the choice the page has six sections, theme, screen and four for layout; without it
    // two, where the screen section holds false in place of its row.
    return [
      this.themes(),
      { title: texts.appearance_screen, rows: [hasChoice && screen] },
      ...(hasChoice ? this.selling() : []),
    ];
  }
}

export default withAppearance(AppearanceSettingsView);
