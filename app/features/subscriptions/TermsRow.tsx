/*
 * Draws one row with a title, an optional second line and the terms at its end. The palette passes
 * through the styles function, whose result render reads as this.styles.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';

interface TermsRowProps {
  title: string;
  /** How often, or when. */
  text: string;
  /** What is taken off. */
  terms: string;
  /**
   * Without it the row is disabled and merely informs.
   */
  onPress?: () => void;
  testID?: string;
}

/**
 * The texts take all the width that is left, which pushes the terms to the far edge.
 */
const styles = (colors: Palette) => ({
  container: {
    minHeight: 65,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    paddingHorizontal: 24,
    paddingVertical: 10,
  },
  texts: { flex: 1, gap: 2 },
  title_text: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  terms_text: { fontFamily: FontFamily.bold, fontSize: 16, color: colors.primaryText },
});

/** Something that is free or cheaper, and on what terms. */
class TermsRow extends BasePureComponent<TermsRowProps> {
  override render() {
    const { title, text, terms, onPress, testID } = this.props;
    // An empty text must become false, because React Native does not accept a bare string inside a
    // View. describeSpecial can well return one.
    return (
      <Touchable style={this.styles.container} disabled={!onPress} onPress={onPress} testID={testID}>
        <View style={this.styles.texts}>
          <Text style={this.styles.title_text} numberOfLines={2}>
            {title}
          </Text>
          {!!text && <Text style={this.styles.text}>{text}</Text>}
        </View>
        <Text style={this.styles.terms_text}>{terms}</Text>
      </Touchable>
    );
  }
}

export default withAppearance(TermsRow, styles);
