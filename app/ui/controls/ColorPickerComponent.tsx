/*
 * Lets a colour be chosen from a row of swatches or typed as a code, with a preview beside the
 * text. The parent holds the colour, while the text is kept here because a half-typed code is no
 * colour yet. Typing sets the text and reports a colour or null; a swatch reports its colour,
 * which returns as a prop and is then written into the text.
 */
import React from 'react';
import { View } from 'react-native';
import { isHexColor } from '@/foundation/format/colors';
import type { Palette } from '@/foundation/palette';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import type { Field } from './Field';
import TextInputComponent from './TextInputComponent';
import { Touchable } from './Touchable';

interface ColorPickerProps {
  /** "#" and six hexadecimal digits; null while none is chosen. */
  value: string | null;
  /**
   * Receives null as long as the typed text is not a complete colour.
   */
  onChange: (color: string | null) => void;
  placeholder: string;
  /** Said of a text that is no colour. */
  problem: string;
  testID?: string;
}

/** Far enough apart to be told from each other at a glance, with white letters on each. */
const COLORS = [
  '#B3261E',
  '#C2571A',
  '#9A6A00',
  '#4E7A27',
  '#0B7A5E',
  '#1F7A99',
  '#2B5FC1',
  '#6B4BC3',
  '#A83A8C',
  '#5F6B7A',
];

const styles = (colors: Palette) => ({
  container: { gap: 16 },
  line: { flexDirection: 'row', gap: 12 },
  preview: { width: 44, height: 44, borderRadius: 8, borderWidth: 1, borderColor: colors.borderContent },
  field: { flex: 1 },
  swatches: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  ring: { width: 44, height: 44, borderRadius: 22, borderWidth: 3, borderColor: colors.transparent, padding: 3 },
  ring_selected: { borderColor: colors.secondaryAccent },
  swatch: { flex: 1, borderRadius: 16 },
});

/**
 * Brings typed or pasted text into the form of a code: "b3-26 1eff" keeps b3261eff, is cut to six
 * digits and becomes "#B3261E".
 */
const format = (text: string) => {
  const digits = text.replace(/[^0-9a-f]/gi, '').slice(0, 6);
  // Without digits the text stays empty, so the field can be cleared instead of holding on to a
  // lone "#".
  return digits && `#${digits.toUpperCase()}`;
};

/** A colour from a few that go well together, or any other by its code. */
class ColorPickerComponent extends BaseComponent<ColorPickerProps, { text: string }> implements Field {
  override state = { text: this.props.value ?? '' };
  private input = React.createRef<InstanceType<typeof TextInputComponent>>();

  /** A colour that was not typed here. */
  override componentDidUpdate({ value: before }: ColorPickerProps) {
    const { value } = this.props;
    // Takes over a value from outside without disturbing the typing. Shortening "#B3261E" to
    // "#B326" makes the value null, but the text is no colour then and stays. If the value turns
    // null while the text is a full colour, the parent has reset it and the text is cleared.
    if (value !== before && (value ?? '') !== this.state.text && (value || isHexColor(this.state.text)))
      this.setState({ text: value ?? '' });
  }

  isValid() {
    // Counts as valid while the input is not mounted.
    return this.input.current?.isValid() ?? true;
  }
  focus() {
    this.input.current?.focus();
  }

  private handleOnChangeText = (text: string) => {
    this.setState({ text });
    // The parent never gets a partial code, which it might otherwise store or draw with.
    this.props.onChange(isHexColor(text) ? text : null);
  };
  /**
   * Here value is true when there is something wrong, not when the text is good.
   */
  private validate = (text: string) => ({ value: !isHexColor(text), text: this.props.problem });

  override render() {
    // A swatch is marked if the value equals its code letter for letter, so a code in small
    // letters marks none.
    const { value, onChange, placeholder, testID } = this.props;
    return (
      <View style={this.styles.container}>
        <View style={this.styles.swatches} role="radiogroup" aria-label={placeholder}>
          {COLORS.map((color, place) => (
            <Touchable
              key={color}
              style={[this.styles.ring, color === value && this.styles.ring_selected]}
              role="radio"
              aria-checked={color === value}
              accessibilityLabel={color}
              onPress={() => onChange(color)}
              testID={testID && `${testID}-${place + 1}`}
            >
              <View style={[this.styles.swatch, { backgroundColor: color }]} />
            </Touchable>
          ))}
        </View>
        <View style={this.styles.line}>
          <View style={[this.styles.preview, value !== null && { backgroundColor: value }]} />
          <TextInputComponent
            ref={this.input}
            value={this.state.text}
            placeholder={placeholder}
            formatter={format}
            onValidate={this.validate}
            onChangeText={this.handleOnChangeText}
            autoCapitalize="characters"
            autoCorrect={false}
            style={this.styles.field}
            testID={testID}
          />
        </View>
      </View>
    );
  }
}

export default withAppearance(ColorPickerComponent, styles);
