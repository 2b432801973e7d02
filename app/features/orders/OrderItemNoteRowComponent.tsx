/*
 * Draws the note of an order line as an information icon beside up to four lines of text; a longer
 * note is cut off.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Icon } from '@/ui/parts/Icon';

/**
 * The row aligns to its top, so the icon stays beside the first line when the note wraps; the
 * small top margin moves it down to that text.
 */
const styles = (colors: Palette) => ({
  container: { flexDirection: 'row', alignItems: 'flex-start', gap: 4 },
  icon: { marginTop: 3 },
  text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
});

/** A wish that goes with one line. */
class OrderItemNoteRowComponent extends BasePureComponent<{ note: string; style?: StyleProp<ViewStyle> }> {
  /**
   * An empty note would still draw the icon, so the parent decides whether there is a row.
   */
  override render() {
    const { note, style } = this.props;
    return (
      <View style={[this.styles.container, style]}>
        <Icon name="information" size={16} color={this.colors.iconSecondary} style={this.styles.icon} />
        <Text style={this.styles.text} numberOfLines={4}>
          {note}
        </Text>
      </View>
    );
  }
}

export default withAppearance(OrderItemNoteRowComponent, styles);
