/*
 * Lays out the settings sections as a list, with a search over them and pull to refresh. Typed
 * text replaces the sections with matching settings; otherwise a narrow screen navigates to the
 * pressed section, while a wide one keeps its id in state and draws the section beside the menu.
 * Presses on found settings and on sections in narrow layout go through press in SettingsScreen.
 * Subclasses can narrow the list by overriding sections, or draw another frame around
 * renderSections.
 */
import { RefreshControl, ScrollView, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { page } from '@/foundation/texts/page';
import { search } from '@/foundation/texts/search';
import { settings } from '@/foundation/texts/settings';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { registerStylesFactory } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import IconButton from '@/ui/controls/IconButton';
import ListTools from '@/ui/lists/ListTools';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import Section from '@/ui/parts/Section';
import { SettingsScreen } from './SettingsScreen';
import SettingsSectionView from './SettingsSectionView';
import { searchSettings } from './search';
import type { SettingsSection } from './setting';
import { visibleSections } from './visible';

const texts = textsOf(page, search, settings);

const styles = (colors: Palette) => ({
  panes: { flex: 1, flexDirection: 'row' },
  menu: {
    width: 320,
    flexGrow: 0,
    backgroundColor: colors.secondaryContent,
    borderRightWidth: 1,
    borderRightColor: colors.borderContent,
  },
  menu_content: { padding: 12 },
});

/**
 * The sections, with a search above them. A tablet held sideways shows the chosen one beside them, a phone opens it.
 * A screen only chooses which sections it shows.
 */
export abstract class SettingsPanes<P extends ScreenProps = ScreenProps> extends SettingsScreen<
  P,
  { selected: string | null; search: string; refreshing: boolean }
> {
  /**
   * The selection is kept as an id, not as a section object, because the list is worked out again
   * on each render and the chosen section may be gone from it.
   */
  override state = { selected: null as string | null, search: '', refreshing: false };

  /**
   * Asked anew on each render, so the forceUpdate after a change of user or business is enough to
   * show or hide sections.
   */
  protected sections(): readonly SettingsSection[] {
    return visibleSections();
  }

  /** Rights and businesses may have changed elsewhere. */
  handleOnRefresh = async () => {
    this.setState({ refreshing: true });
    // Nothing is done with the result here, since the sections read the user and business afresh
    // when the view renders again.
    await this.load(
      'SettingsPanes/handleOnRefresh',
      () => ApplicationManager.getInstance().loadUser(),
      () => {},
      { quiet: true },
    );
    this.setState({ refreshing: false });
  };

  private get refresh() {
    return <RefreshControl refreshing={this.state.refreshing} onRefresh={this.handleOnRefresh} />;
  }

  /**
   * On a wide screen a press only changes the state. On a narrow one it opens the section's own
   * screen, where SettingsSectionView reads sectionId from the route params.
   */
  private renderSection({ id, titleKey, subtitleKey, icon }: SettingsSection, selected?: boolean) {
    const open = { type: 'screen', screen: Screens.SETTINGS_SECTION, params: { sectionId: id } } as const;
    return (
      <OptionRowComponent
        key={id}
        icon={icon}
        title={texts[titleKey]}
        subtitle={texts[subtitleKey]}
        selectable={this.wide}
        selected={selected}
        onPress={() => (this.wide ? this.setState({ selected: id }) : this.press(open))}
        testID={`settings-section-${id}`}
      />
    );
  }

  renderFound(text: string) {
    // Each entry carries its own id, title, subtitle and navigation, which take the place of the
    // option's in renderSetting. Several entries can come from one option, so the entry's id has
    // to be the row's key.
    const found = searchSettings(text);
    if (!found.length)
      return (
        <InfoCardComponent
          icon="magnify"
          title={fillText(texts.page_nothing_found, { text })}
          buttonTitle={texts.page_clear_search}
          onPress={() => this.setState({ search: '' })}
          testID="settings-nothing"
        />
      );
    return (
      <ScrollView keyboardShouldPersistTaps="handled">
        <View style={[this.theme.tablet_center, this.theme.pb24]}>
          <Section>{found.map(entry => this.renderSetting(entry.option, entry))}</Section>
        </View>
      </ScrollView>
    );
  }

  renderSections() {
    const sections = this.sections();
    if (!this.wide)
      return (
        <ScrollView refreshControl={this.refresh}>
          <View style={[this.theme.tablet_center, this.theme.pb24]}>
            <Section>{sections.map(section => this.renderSection(section))}</Section>
          </View>
        </ScrollView>
      );
    // The first section stands in while nothing is selected, and also when the selected one is no
    // longer visible: with "payments" selected and then filtered out, sections[0] is shown. With
    // no sections at all this is undefined and the right side stays empty.
    const chosen = sections.find(({ id }) => id === this.state.selected) ?? sections[0];
    // The key on SettingsSectionView makes React mount a fresh one for another section. That
    // matters because it decides on mounting whether to load the shift. Passing sectionId also
    // tells it to leave out its header.
    return (
      <View style={this.styles.panes}>
        <ScrollView
          style={this.styles.menu}
          contentContainerStyle={this.styles.menu_content}
          refreshControl={this.refresh}
        >
          {sections.map(section => this.renderSection(section, section === chosen))}
        </ScrollView>
        <View style={this.theme.flex_1}>
          {chosen && (
            <SettingsSectionView key={chosen.id} navigation={this.props.navigation} route={{}} sectionId={chosen.id} />
          )}
        </View>
      </View>
    );
  }

  renderMessages = () => (
    <IconButton
      icon="message-text-outline"
      label={texts.settings_messages}
      onPress={() => this.press({ type: 'screen', screen: Screens.MESSAGES_MANAGER })}
      testID="settings-messages"
    />
  );

  override render() {
    // Text of spaces alone counts as no search, so the sections stay; otherwise the text is passed
    // on as typed and sanitized in searchSettings.
    const { search: text } = this.state;
    return this.frameSettings(
      {
        title: texts.settings_title,
        rightButton: canOpen(Screens.MESSAGES_MANAGER) ? this.renderMessages : undefined,
        testIDPrefix: 'settings',
      },
      <>
        <ListTools
          search={{
            searchText: text,
            onChangeText: found => this.setState({ search: found }),
            placeholder: texts.search_settings_title,
            testIDPrefix: 'settings-search',
          }}
        />
        {text.trim() ? this.renderFound(text) : this.renderSections()}
      </>,
    );
  }
}

// The subclasses give withAppearance no styles of their own, yet renderSections reads panes and
// menu from this.styles, so the factory is registered for this base class.
registerStylesFactory(SettingsPanes, styles);
