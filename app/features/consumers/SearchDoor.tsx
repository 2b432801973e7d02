/*
 * Draws a band with something shaped like a search field that is in truth a button. Nothing can be
 * typed into it: the text inside is a fixed hint, and a press calls onPress, which leaves it to
 * the owner what opens. It keeps no state of its own.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { finding } from '@/foundation/texts/consumers/finding';
import { textsOf } from '@/foundation/texts/Localization';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';

const texts = textsOf(finding);

/**
 * The styles are made from the palette alone, so the shared tablet_center is fetched by calling
 * theme with the same colors. The padding follows the spread and therefore wins over one that
 * might come with it.
 */
const styles = (colors: Palette) => ({
  container: {
    paddingVertical: 12,
    backgroundColor: colors.secondaryContent,
    borderBottomWidth: 1,
    borderBottomColor: colors.borderContent,
  },
  column: { ...theme(colors).tablet_center, paddingHorizontal: 24 },
  field: {
    height: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 10,
    backgroundColor: colors.primaryContent,
    borderRadius: 8,
  },
  text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryAccent },
});

/** Looks as a search field, and opens the page on which one searches. */
class SearchDoor extends BasePureComponent<{ onPress: () => void; testID?: string }> {
  /**
   * The spoken label puts the word for searching before the hint, because the magnifier that says
   * so to the eye is not text.
   */
  override render() {
    const { onPress, testID } = this.props;
    return (
      <View style={this.styles.container}>
        <View style={this.styles.column}>
          <Touchable
            style={this.styles.field}
            onPress={onPress}
            accessibilityLabel={`${texts.word_search}: ${texts.home_search}`}
            testID={testID}
          >
            <Icon name="magnify" size={22} color={this.colors.iconSecondary} />
            <Text style={this.styles.text}>{texts.home_search}</Text>
          </Touchable>
        </View>
      </View>
    );
  }
}

export default withAppearance(SearchDoor, styles);
