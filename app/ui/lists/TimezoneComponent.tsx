/*
 * Draws a time zone as one line of text to be picked from a list. Whether it is selected is told
 * from outside, and a press hands back the whole Timezone, not just its code. getSize returns the
 * same height that the container style sets, so the room that a list leaves fits the row unless a
 * passed style changes it.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import type { Timezone } from '@/models/places/Timezone';
import { withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { Touchable } from '../controls/Touchable';
import { FitText } from '../parts/FitText';
import { RowComponent } from './RowComponent';

interface TimezoneProps {
  timezone: Timezone;
  selected?: boolean;
  /**
   * Without it a press calls nothing.
   */
  onPress?: (timezone: Timezone) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

export const getContainerHeight = () => 50;

/**
 * Selection enlarges the text from 16 to 17 inside a fixed height, so the rows below do not move.
 */
const styles = (colors: Palette) => ({
  container: { height: getContainerHeight(), justifyContent: 'center' },
  code_text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryText },
  code_selected_text: { fontSize: 17, color: colors.primaryText },
});

/** A time zone by the name that the whole world uses for it. */
class TimezoneComponent extends RowComponent<TimezoneProps> {
  getSize() {
    return getContainerHeight();
  }

  getTimezone() {
    return this.props.timezone;
  }

  override render() {
    const { timezone, selected, onPress, style, testID } = this.props;
    return (
      <Touchable
        style={[this.styles.container, style]}
        role="option"
        aria-selected={!!selected}
        onPress={() => onPress?.(timezone)}
        testID={testID}
      >
        <FitText style={[this.styles.code_text, selected && this.styles.code_selected_text]}>
          {timezone.code ?? ''}
        </FitText>
      </Touchable>
    );
  }
}

export default withAppearance(TimezoneComponent, styles);
