/*
 * Shows a section title with an optional subtitle under it, both pressed to the bottom of a row of
 * fixed height. The text styles are put together in layers, first those of the palette, then the
 * lite ones, then the alignment, and a later layer wins. Drawing and getSize share one constant
 * for the height.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { LitePalette, liteCaption } from '../base/LitePalette';
import { RowComponent } from '../lists/RowComponent';
import { FitText } from '../parts/FitText';

interface SectionHeaderProps {
  title: string;
  subtitle?: string;
  /** The subtitle wraps instead of shrinking. */
  allowMultiline?: boolean;
  centered?: boolean;
  lite?: boolean;
  style?: StyleProp<ViewStyle>;
}

/**
 * The same with one line, two or a wrapped subtitle. The bottom padding of 12 leaves 74 for the
 * texts.
 */
const HEIGHT = 86;

const styles = (colors: Palette) => ({
  container: { height: HEIGHT, justifyContent: 'flex-end', paddingBottom: 12 },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  subtitle_text: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  centered_text: { textAlign: 'center' },
});

/**
 * The lite look changes only the texts and not the container, so getSize needs no case for it.
 */
const liteStyles = {
  title_text: liteCaption,
  subtitle_text: { fontFamily: LitePalette.fontRegular, fontSize: 13, color: LitePalette.muted },
} as const;

/** The title of a part of a screen, with a word about it. */
class SectionHeaderComponent extends RowComponent<SectionHeaderProps> {
  getSize() {
    return HEIGHT;
  }

  override render() {
    const { title, subtitle, allowMultiline, centered, lite, style } = this.props;
    // False or undefined when the texts are not centred, which a style array skips.
    const align = centered && this.styles.centered_text;
    // Used by both branches below, so a subtitle looks the same whether it wraps or shrinks.
    const subtitleStyle = [this.styles.subtitle_text, lite && liteStyles.subtitle_text, align];
    return (
      <View style={[this.styles.container, style]}>
        <FitText style={[this.styles.title_text, lite && liteStyles.title_text, align]} role="heading" aria-level={2}>
          {title}
        </FitText>
        {!!subtitle &&
          (allowMultiline ? (
            <Text style={subtitleStyle}>{subtitle}</Text>
          ) : (
            <FitText style={subtitleStyle}>{subtitle}</FitText>
          ))}
      </View>
    );
  }
}

export default withAppearance(SectionHeaderComponent, styles);
