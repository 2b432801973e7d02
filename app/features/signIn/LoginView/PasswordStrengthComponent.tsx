/*
 * Draws a row of five thin bars as a meter, filling as many from the left as the value says. The
 * value alone decides both the number of filled bars and their shared colour, so nothing is kept
 * in state. Colours come from the current palette on each render.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';

/**
 * Indexed by the value itself, so it needs one entry for each value from 0 to 5. A value of 3
 * gives gold; a value past 5 or a fraction would find no colour.
 */
const levels = (colors: Palette) => [
  colors.primaryBackground,
  colors.red,
  colors.bronze,
  colors.gold,
  colors.primaryAccent,
  colors.positive,
];

interface StrengthProps {
  /** From 0, where the bar disappears, to 5. */
  value: number;
  style?: StyleProp<ViewStyle>;
}

/** How hard a new password is to guess. */
class PasswordStrengthComponent extends BasePureComponent<StrengthProps> {
  override render() {
    const { value, style } = this.props;
    const { primaryBackground, primaryContent } = this.colors;
    // At 0 the outlines take the background colour instead of being left out, so the row keeps its
    // height and the form below does not jump once typing starts.
    const segment: ViewStyle = {
      flex: 1,
      height: 3,
      marginHorizontal: 4,
      borderWidth: 1,
      borderRadius: 3,
      borderColor: value ? primaryContent : primaryBackground,
    };
    // With a value of 2 this is bronze, and places 0 and 1 pass the test place < value; places 2
    // to 4 keep only their outline.
    const backgroundColor = levels(this.colors)[value];
    return (
      <View
        style={[this.theme.row, style]}
        role="meter"
        aria-valuemin={0}
        aria-valuemax={5}
        aria-valuenow={value}
        testID="password-strength"
      >
        {[0, 1, 2, 3, 4].map(place => (
          <View key={place} style={[segment, place < value && { backgroundColor, borderColor: backgroundColor }]} />
        ))}
      </View>
    );
  }
}

export default withAppearance(PasswordStrengthComponent);
