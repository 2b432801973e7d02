import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { markOn } from '@/foundation/format/colors';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';

const styles = (colors: Palette) => ({
  container: { flexDirection: 'row', alignItems: 'center' },
  mark: { width: 10, height: 10, marginRight: 6, borderRadius: 5 },
  text: { flexShrink: 1, fontFamily: FontFamily.medium, fontSize: 14, color: colors.primaryText },
});

/** A state as a coloured mark with its word. The word is in ink: few state colours can be read as letters. */
class StatusBadge extends BasePureComponent<{ text: string; color: string; style?: StyleProp<ViewStyle> }> {
  override render() {
    const { text, color, style } = this.props;
    return (
      <View style={[this.styles.container, style]}>
        <View style={[this.styles.mark, { backgroundColor: markOn(this.colors.secondaryContent, color) }]} />
        <Text style={this.styles.text} numberOfLines={1}>
          {text}
        </Text>
      </View>
    );
  }
}

export default withAppearance(StatusBadge, styles);
