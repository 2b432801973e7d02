/*
 * Draws the body of a low sheet that asks for one text: a heading, a field, a line for the problem
 * and a button that confirms. It keeps no state of its own. What the field needs, the busy mark
 * and the problem come in as props, and a press on the button goes out through `onConfirm`.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { theme, warningColor } from '../base/theme';
import ButtonComponent from '../controls/ButtonComponent';
import TextInputComponent, { type TextInputComponentProps } from '../controls/TextInputComponent';

interface TextSheetProps extends TextInputComponentProps {
  title: string;
  /** `word_save` unless given. */
  confirmTitle?: string;
  onConfirm: () => void;
  loading?: boolean;
  /** Why the text was not taken. */
  problem?: string | null;
  testIDPrefix: string;
}

/**
 * The problem's line keeps its height of 30 while it is empty, so the button below does not jump
 * when a problem appears.
 */
const styles = (colors: Palette) => ({
  container: { ...theme(colors).tablet_center, paddingHorizontal: 24 },
  title_text: { marginBottom: 14, fontFamily: FontFamily.special_bold, fontSize: 18, color: colors.primaryText },
  problem_text: {
    height: 30,
    paddingTop: 6,
    fontFamily: FontFamily.regular,
    fontSize: 15,
    color: warningColor(colors),
  },
});

/** What a low sheet holds that asks for one text. */
class TextSheet extends BaseComponent<TextSheetProps> {
  override render() {
    // What remains in `field` goes on to the input, so a new prop of the sheet itself must be
    // named here or it lands there too. `autoFocus` and `testID` follow the spread and win over
    // the caller's.
    const { title, confirmTitle, onConfirm, loading, problem, testIDPrefix, ...field } = this.props;
    return (
      <View style={this.styles.container}>
        <Text style={this.styles.title_text} accessibilityRole="header">
          {title}
        </Text>
        <TextInputComponent {...field} autoFocus testID={`${testIDPrefix}-input`} />
        <Text style={this.styles.problem_text} role="alert" numberOfLines={1}>
          {problem}
        </Text>
        <ButtonComponent
          title={confirmTitle ?? texts.word_save}
          onPress={onConfirm}
          loading={loading}
          testID={`${testIDPrefix}-confirm`}
        />
      </View>
    );
  }
}

export const TextSheetContent = withAppearance(TextSheet, styles);
