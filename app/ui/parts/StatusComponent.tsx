import { type StyleProp, Text, type TextStyle, View, type ViewStyle } from 'react-native';
import { underWhite } from '@/foundation/format/colors';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';

interface StatusProps {
  status: string;
  /** Of the ground; the text is light unless told otherwise. */
  color: string;
  textStyle?: StyleProp<TextStyle>;
  style?: StyleProp<ViewStyle>;
}

const styles = (colors: Palette) => ({
  container: { paddingHorizontal: 10, paddingVertical: 4, borderRadius: 12 },
  text: { fontFamily: FontFamily.medium, fontSize: 14, color: colors.textOnDark },
});

/** How something stands, in one word. */
class StatusComponent extends BasePureComponent<StatusProps> {
  override render() {
    const { status, color, textStyle, style } = this.props;
    return (
      <View style={[this.styles.container, { backgroundColor: textStyle ? color : underWhite(color) }, style]}>
        <Text style={[this.styles.text, textStyle]} numberOfLines={1}>
          {status}
        </Text>
      </View>
    );
  }
}

export default withAppearance(StatusComponent, styles);
