import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { underWhite } from '@/foundation/format/colors';
import type { Palette } from '@/foundation/palette';
import { device } from '@/platform/device';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { theme } from '../base/theme';
import { Touchable } from '../controls/Touchable';
import { Icon } from './Icon';

export interface Shortcut {
  title: string;
  subtitle: string;
  icon: string;
  color: string;
  onPress: () => void;
  testID?: string;
}

const isTablet = () => device.profile().tablet;
export const getContainerHeight = () => (isTablet() ? 240 : 200);
export const getCompactContainerHeight = () => 128;
/** Of titles and of what stands below them. */
const MOST_LINES = 3;

const styles = (colors: Palette) => ({
  container: {
    ...theme(colors).elevation2,
    height: getContainerHeight(),
    justifyContent: 'flex-end',
    padding: 16,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
  icon: {
    position: 'absolute',
    top: 16,
    right: 16,
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 24,
  },
  title_text: { fontFamily: FontFamily.bold, fontSize: 17, lineHeight: 24, color: colors.primaryText },
  subtitle_text: {
    marginTop: 4,
    fontFamily: FontFamily.regular,
    fontSize: 15,
    lineHeight: 20,
    color: colors.secondaryText,
  },
  compact: { height: getCompactContainerHeight(), padding: 12 },
  compact_icon: { top: 8, right: 8, width: 32, height: 32 },
  compact_title_text: { fontSize: 16, lineHeight: 20 },
  compact_subtitle_text: { marginTop: 2, fontSize: 14, lineHeight: 18 },
});

interface ShortcutProps extends Shortcut {
  /** Lower, where a screen has little height. */
  compact?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** One step that somebody has still to take, and the way to it. */
class ShortcutCardComponent extends BasePureComponent<ShortcutProps> {
  override render() {
    const { title, subtitle, icon, color, compact, onPress, style, testID } = this.props;
    const lines = compact ? 2 : MOST_LINES;
    return (
      <Touchable
        style={[this.styles.container, compact && this.styles.compact, style]}
        activeOpacity={0.8}
        onPress={onPress}
        testID={testID}
      >
        <View
          style={[
            this.styles.icon,
            compact && this.styles.compact_icon,
            { backgroundColor: underWhite(color, 'marks') },
          ]}
        >
          <Icon name={icon} size={compact ? 20 : 24} color={this.colors.textOnDark} />
        </View>
        <Text style={[this.styles.title_text, compact && this.styles.compact_title_text]} numberOfLines={lines}>
          {title}
        </Text>
        <Text style={[this.styles.subtitle_text, compact && this.styles.compact_subtitle_text]} numberOfLines={lines}>
          {subtitle}
        </Text>
      </Touchable>
    );
  }
}

export default withAppearance(ShortcutCardComponent, styles);
