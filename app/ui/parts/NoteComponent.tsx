import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { isLiteFocus, LitePalette } from '../base/LitePalette';
import IconButton from '../controls/IconButton';
import LabelComponent from './LabelComponent';

interface NoteProps {
  note: string | null | undefined;
  onPressEdit?: () => void;
  style?: StyleProp<ViewStyle>;
  /** Of the button. */
  testID?: string;
}

const styles = (colors: Palette) => ({
  container: { paddingHorizontal: 24, paddingVertical: 12 },
  head: { flexDirection: 'row', alignItems: 'center' },
  label: { flex: 1 },
  text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  text_lite: { fontFamily: LitePalette.fontRegular, color: LitePalette.ink },
});

/** What somebody has written about a record, as it was written. Without a word it takes no room. */
class NoteComponent extends BasePureComponent<NoteProps> {
  override render() {
    const { note, onPressEdit, style, testID } = this.props;
    if (!note?.trim()) return null;
    const lite = isLiteFocus();
    return (
      <View style={[this.styles.container, style]}>
        <View style={this.styles.head}>
          <LabelComponent label={texts.word_notes} lite={lite} style={this.styles.label} />
          {onPressEdit && (
            <IconButton icon="pencil" size={20} label={texts.word_edit} onPress={onPressEdit} testID={testID} />
          )}
        </View>
        <Text style={[this.styles.text, lite && this.styles.text_lite]} selectable>
          {note}
        </Text>
      </View>
    );
  }
}

export default withAppearance(NoteComponent, styles);
