/*
 * Draws the scan button that lies inside the search field, either as a round icon or as a wider
 * pill with the word beside the icon. The field picks the mode by whether it holds a text, and a
 * press goes straight to the given handler. The lite look is laid over the styles made from the
 * palette.
 */
import { Text, type TextStyle, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { LitePalette } from '../base/LitePalette';
import { Touchable } from '../controls/Touchable';
import { Icon } from '../parts/Icon';

/** Small while there is a text beside it: the icon alone. */
export const SearchInlineButtonMode = { SMALL: 'small', LARGE: 'large' } as const;
/**
 * Shares the name of the constant above, so one import gives both the values and their union of
 * 'small' and 'large'.
 */
export type SearchInlineButtonMode = (typeof SearchInlineButtonMode)[keyof typeof SearchInlineButtonMode];

/**
 * The radius is half the height of 32, which makes the small button a circle. The large one is 42
 * wider than its word: 8 of padding, the icon of 18, a margin of 4 and 12 of padding.
 */
const styles = (colors: Palette) => ({
  container: {
    height: 32,
    minWidth: 32,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryAccent,
    borderRadius: 16,
  } as ViewStyle,
  large_container: { paddingLeft: 8, paddingRight: 12 } as ViewStyle,
  title_text: { marginLeft: 4, fontFamily: FontFamily.regular, fontSize: 14, color: colors.textOnDark } as TextStyle,
});
/**
 * These do not depend on the current palette, so they need no factory. They must follow the
 * palette's styles in the arrays to win.
 */
const liteStyles = {
  container: { backgroundColor: LitePalette.blue, boxShadow: 'none' },
  title_text: { fontFamily: LitePalette.fontBold, fontSize: 14, color: LitePalette.background },
};

interface Props {
  mode: SearchInlineButtonMode;
  lite?: boolean;
  onPress?: () => void;
  testID?: string;
}

/** Searches by a scanned code, from inside the search field. */
class SearchInlineScanButton extends BasePureComponent<Props> {
  override render() {
    const { mode, lite, onPress, testID } = this.props;
    // The word is drawn only in the large mode, but the accessibility label names the button in
    // both.
    const large = mode === SearchInlineButtonMode.LARGE;
    return (
      <Touchable
        style={[this.styles.container, large && this.styles.large_container, lite && liteStyles.container]}
        hitSlop={6}
        accessibilityLabel={texts.word_scan}
        onPress={onPress}
        testID={testID}
      >
        <Icon name="barcode-scan" size={18} color={this.colors.textOnDark} />
        {large && <Text style={[this.styles.title_text, lite && liteStyles.title_text]}>{texts.word_scan}</Text>}
      </Touchable>
    );
  }
}

export default withAppearance(SearchInlineScanButton, styles);
