/*
 * Wraps a text input that cannot be edited in a touchable, so that a value chosen elsewhere looks
 * like one that was typed. The owner keeps the value and passes it as `text`; a press or a call of
 * `focus` ends in `onPress`, where the owner asks for another.
 */
import React from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { Icon } from '../parts/Icon';
import type { Field } from './Field';
import TextInputComponent from './TextInputComponent';
import { Touchable } from './Touchable';

interface PressFieldProps {
  /** The chosen value in words; empty while there is none. */
  text: string;
  placeholder: string;
  onPress: () => void;
  required?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

const styles = (colors: Palette) => ({
  text: { color: colors.primaryText },
  end: { marginRight: 12 },
});

/** Looks as a text field does, and asks for its value elsewhere when it is pressed. */
class PressField extends BaseComponent<PressFieldProps> implements Field {
  private input = React.createRef<InstanceType<typeof TextInputComponent>>();

  readonly opens = true;

  /**
   * The inner input holds the text and the `required` flag, so it is the one to judge.
   */
  isValid() {
    return this.input.current?.isValid() ?? false;
  }
  /**
   * There is no cursor to place, so moving on to this field opens what a press would open.
   */
  focus() {
    this.props.onPress();
  }

  override render() {
    // The touchable speaks for the whole field, for example "City: Paris", or "City" while empty.
    // The input inside takes no touches, is hidden from screen readers and is left out of the tab
    // order, so that the field is met once.
    const { text, placeholder, onPress, required, style, testID } = this.props;
    return (
      <Touchable
        style={style}
        onPress={onPress}
        role="combobox"
        aria-expanded={false}
        aria-haspopup="dialog"
        accessibilityLabel={text ? `${placeholder}: ${text}` : placeholder}
        testID={testID}
      >
        <View pointerEvents="none" aria-hidden>
          <TextInputComponent
            ref={this.input}
            value={text}
            placeholder={placeholder}
            required={required}
            editable={false}
            tabIndex={-1}
            textStyle={this.styles.text}
            end={<Icon name="chevron-down" color={this.colors.secondaryAccent} style={this.styles.end} />}
          />
        </View>
      </Touchable>
    );
  }
}

export default withAppearance(PressField, styles);
