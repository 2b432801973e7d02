/*
 * Draws a row with a title, a text and a mark, and reports a press on any part of it. Whether it
 * is ticked is decided by the parent, which changes the prop in answer to onPress.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import ChoiceMark from '@/ui/parts/ChoiceMark';

interface TickRowProps {
  title: string;
  text: string;
  ticked: boolean;
  /**
   * Carries no new value: the parent knows from its own state whether the press ticks or clears.
   */
  onPress: () => void;
  testID: string;
}

const styles = (colors: Palette) => ({
  container: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 24,
    paddingVertical: 8,
  },
  texts: { flex: 1 },
  title: { fontFamily: FontFamily.medium, fontSize: 17, color: colors.primaryText },
  text: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
});

/** One of several lines of an order, any number of which can be chosen. */
class TickRow extends BasePureComponent<TickRowProps> {
  override render() {
    const { title, text, ticked, onPress, testID } = this.props;
    // The role and aria-checked tell a screen reader what the mark shows to the eye. The spoken
    // label is the title alone, without the smaller text.
    return (
      <Touchable
        style={this.styles.container}
        role="checkbox"
        aria-checked={ticked}
        accessibilityLabel={title}
        onPress={onPress}
        testID={testID}
      >
        <View style={this.styles.texts}>
          <Text style={this.styles.title} numberOfLines={2}>
            {title}
          </Text>
          <Text style={this.styles.text}>{text}</Text>
        </View>
        <ChoiceMark chosen={ticked} several size={26} />
      </Touchable>
    );
  }
}

export default withAppearance(TickRow, styles);
