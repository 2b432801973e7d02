/*
 * Draws a pressable card with a round picture, a title, a subtitle and a chevron. The props carry
 * everything it shows, and it keeps no state; a press goes straight to the given callback. The
 * styles are built from the palette and reach the class through withAppearance, so the class reads
 * them, and the colours of its icons, from its own instance. The same height feeds the style sheet
 * and the size that the row reports.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';

interface StartCardProps {
  icon: string;
  title: string;
  subtitle: string;
  selected: boolean;
  onPress: () => void;
  testID: string;
}

/**
 * The styles take this as a minimum: a subtitle of many lines can make the card taller, while
 * getSize goes on reporting 260.
 */
export const getContainerHeight = () => 260;

const styles = (colors: Palette) => ({
  container: {
    minHeight: getContainerHeight(),
    flexDirection: 'row',
    alignItems: 'center',
    padding: 16,
    borderWidth: 1,
    borderColor: colors.borderPrimary,
    borderRadius: 16,
    backgroundColor: colors.secondaryContent,
  },
  selected: { backgroundColor: colors.primaryContent },
  content: { flex: 1, alignItems: 'center', paddingLeft: 28 },
  picture: {
    width: 88,
    height: 88,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: 16,
    backgroundColor: colors.primaryContent,
    borderRadius: 44,
  },
  title_text: { fontFamily: FontFamily.bold, fontSize: 19, textAlign: 'center', color: colors.primaryText },
  subtitle_text: {
    marginTop: 4,
    fontFamily: FontFamily.regular,
    fontSize: 15,
    lineHeight: 21,
    textAlign: 'center',
    color: colors.secondaryText,
  },
  icon: { width: 28, height: 28, alignItems: 'center', justifyContent: 'center' },
});

/** One of the ways into an organization. */
class StartCard extends RowComponent<StartCardProps> {
  /**
   * Reads the same function as the style, so a new height has to be set in one place only.
   */
  getSize() {
    return getContainerHeight();
  }

  override render() {
    const { icon, title, subtitle, selected, onPress, testID } = this.props;
    // The style of a selected card comes second in the list, so its background replaces that of
    // the container. A screen reader hears title and subtitle as one label.
    return (
      <Touchable
        style={[this.styles.container, selected && this.styles.selected]}
        onPress={onPress}
        accessibilityLabel={`${title}. ${subtitle}`}
        testID={testID}
      >
        <View style={this.styles.content}>
          <View style={this.styles.picture}>
            <Icon name={icon} size={40} color={this.colors.secondaryAccent} />
          </View>
          <Text style={this.styles.title_text}>{title}</Text>
          <Text style={this.styles.subtitle_text}>{subtitle}</Text>
        </View>
        <View style={this.styles.icon}>
          <Icon name="chevron-right" size={28} color={this.colors.iconMuted} />
        </View>
      </Touchable>
    );
  }
}

export default withAppearance(StartCard, styles);
