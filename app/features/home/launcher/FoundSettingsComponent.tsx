/*
 * Draws the found settings as a titled panel of option rows and tells the list their height
 * beforehand. A press only hands the screen and params of the setting to onPress, so the owner
 * decides how to go there. When wide is set, the whole block takes the width of one launcher card
 * and starts at its left edge; otherwise only the title is moved in.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { launcher } from '@/foundation/texts/launcher';
import type { Screens } from '@/shell/navigation/Screens';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import { getContainerHeight } from '@/ui/lists/OptionRowComponent.styles';
import { RowComponent } from '@/ui/lists/RowComponent';
import Panel from '@/ui/parts/Panel';
import type { FoundSetting } from './foundSettings';
import { getGridMetrics, TITLE_HEIGHT } from './launcherGrid';

const texts = textsOf(launcher);

interface FoundSettingsProps {
  settings: FoundSetting[];
  onPress: (screen: Screens, params?: object) => void;
}

const styles = (colors: Palette) => ({
  title: { height: TITLE_HEIGHT, justifyContent: 'flex-end', paddingBottom: 10 },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 16, color: colors.secondaryAccent },
});

/** Settings under the words of a search, below the features that are called so. */
class FoundSettingsComponent extends RowComponent<FoundSettingsProps> {
  getSize() {
    // Counts one more for each row and one at the end: three rows of height h make 48 + 3 * (h +
    // 1) + 1. It relies on fixedHeight in render, as rows growing with their text would not fit
    // the sum.
    return TITLE_HEIGHT + this.props.settings.length * (getContainerHeight() + 1) + 1;
  }

  override getKey() {
    return 'settings';
  }

  override render() {
    const { inset, margin, card } = getGridMetrics();
    // Where the cards of the launcher begin: inset is 24 less margin, so this comes to 24 in every
    // layout.
    const edge = inset + margin;
    const { settings, onPress } = this.props;
    return (
      <View style={this.wide && { width: card, marginLeft: edge }}>
        <View style={[this.styles.title, !this.wide && { marginLeft: edge }]}>
          <Text style={this.styles.title_text} accessibilityRole="header">
            {texts.launcher_settings}
          </Text>
        </View>
        <Panel lines>
          {settings.map(({ id, title, subtitle, icon, screen, params }) => (
            <OptionRowComponent
              key={id}
              {...{ title, subtitle, icon }}
              fixedHeight
              style={{ paddingHorizontal: 0 }}
              onPress={() => onPress(screen, params)}
              testID={`home-setting-${id}`}
            />
          ))}
        </Panel>
      </View>
    );
  }
}

export default withAppearance(FoundSettingsComponent, styles);
