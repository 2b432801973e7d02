import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { isLiteFocus, LitePalette } from '../base/LitePalette';
import { Icon } from '../parts/Icon';
import { Touchable } from './Touchable';

interface IconButtonProps {
  icon: string;
  /** What it does, for those who cannot see the icon. */
  label: string;
  onPress?: () => void;
  /** Accented where it leads somewhere or adds something. */
  accent?: boolean;
  size?: number;
  /** How many filters are on, or messages unread; none shows nothing. */
  count?: number;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

const styles = (colors: Palette) => ({
  count: {
    position: 'absolute',
    top: 4,
    right: 2,
    minWidth: 18,
    height: 18,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 4,
    backgroundColor: colors.primaryAccent,
    borderRadius: 9,
  },
  count_text: { fontFamily: FontFamily.bold, fontSize: 12, color: colors.textOnDark },
});

/** A glyph that can be pressed, as they stand in headers and at the end of rows. */
class IconButton extends BasePureComponent<IconButtonProps> {
  private get color() {
    const { accent, disabled } = this.props;
    if (disabled) return this.colors.disabled;
    if (isLiteFocus()) return accent ? LitePalette.blue : LitePalette.title;
    return accent ? this.colors.secondaryAccent : this.colors.primaryText;
  }

  override render() {
    const { icon, label, onPress, size, count, disabled, style, testID } = this.props;
    return (
      <Touchable
        style={[this.theme.icon_button, style]}
        accessibilityLabel={count ? `${label} (${count})` : label}
        disabled={disabled}
        onPress={onPress}
        testID={testID}
      >
        <Icon name={icon} size={size} color={this.color} />
        {!!count && (
          <View style={this.styles.count}>
            <Text style={this.styles.count_text}>{count}</Text>
          </View>
        )}
      </Touchable>
    );
  }
}

export default withAppearance(IconButton, styles);
