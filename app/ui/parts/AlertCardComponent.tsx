/*
 * Draws a card of fixed height with its text at the bottom and an icon in the top right corner, on
 * a ground that the caller chooses. That colour goes through underWhite before it is drawn, since
 * the letters take textOnDark whatever the ground is. One constant gives both the container's
 * height and the size told to a list, so the two cannot drift apart.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { underWhite } from '@/foundation/format/colors';
import type { Palette } from '@/foundation/palette';
import { withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { theme } from '../base/theme';
import { Touchable } from '../controls/Touchable';
import { RowComponent } from '../lists/RowComponent';
import { Icon } from './Icon';

interface AlertCardProps {
  title: string;
  subtitle?: string;
  icon: string;
  /**
   * Falls back to the colour of the letters. Unlike color it is drawn just as it is given.
   */
  iconColor?: string;
  /** Of the card; its letters are white. */
  color: string;
  /**
   * Without it the card is drawn in the same way, but disabled.
   */
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

export const ALERT_CARD_HEIGHT = 150;

/**
 * The padding of 12 above and below leaves 126 of the 150 for the body. The icon is placed
 * absolutely, so it takes no room from the text.
 */
const styles = (colors: Palette) => ({
  container: { height: ALERT_CARD_HEIGHT, paddingVertical: 12 },
  body: { ...theme(colors).elevation2, flex: 1, justifyContent: 'flex-end', padding: 16, borderRadius: 8 },
  icon: { position: 'absolute', top: 12, right: 16 },
  title_text: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.textOnDark },
  subtitle_text: { marginTop: 4, fontFamily: FontFamily.regular, fontSize: 15, color: colors.textOnDark },
});

/** Something that cannot wait: it stands out from everything around it, and leads to where it is settled. */
class AlertCardComponent extends RowComponent<AlertCardProps> {
  getSize() {
    return ALERT_CARD_HEIGHT;
  }

  override render() {
    const { title, subtitle, icon, iconColor, color, onPress, style, testID } = this.props;
    return (
      <Touchable
        style={[this.styles.container, style]}
        activeOpacity={0.8}
        disabled={!onPress}
        onPress={onPress}
        testID={testID}
      >
        <View style={[this.styles.body, { backgroundColor: underWhite(color) }]}>
          <View style={this.styles.icon}>
            <Icon name={icon} size={32} color={iconColor ?? this.colors.textOnDark} />
          </View>
          <Text style={this.styles.title_text} numberOfLines={2}>
            {title}
          </Text>
          {!!subtitle && (
            <Text style={this.styles.subtitle_text} numberOfLines={2}>
              {subtitle}
            </Text>
          )}
        </View>
      </Touchable>
    );
  }
}

export default withAppearance(AlertCardComponent, styles);
