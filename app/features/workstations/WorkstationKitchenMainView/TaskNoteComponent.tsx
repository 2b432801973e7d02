/*
 * Shows a note beside an icon, cut off after four lines. Callers can pass the text as it comes,
 * because the trimming and the check for emptiness happen here.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Icon } from '@/ui/parts/Icon';

const styles = (colors: Palette) => ({
  container: { flexDirection: 'row', gap: 8, paddingVertical: 4 },
  text: { flex: 1, fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
});

/** What somebody has written for the kitchen; nothing where nobody has. */
class TaskNoteComponent extends BasePureComponent<{ text: string | null; style?: object }> {
  override render() {
    // Trimmed before the check, so a note of nothing but spaces counts as none and leaves no empty
    // row with an icon.
    const text = this.props.text?.trim();
    if (!text) return null;
    return (
      <View style={[this.styles.container, this.props.style]}>
        <Icon name="information" color={this.colors.aux03} />
        <Text style={this.styles.text} numberOfLines={4}>
          {text}
        </Text>
      </View>
    );
  }
}

export default withAppearance(TaskNoteComponent, styles);
