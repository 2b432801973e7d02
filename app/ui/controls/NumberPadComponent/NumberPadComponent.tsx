import React from 'react';
import { type StyleProp, Text, type TextInputProps, View, type ViewStyle } from 'react-native';
import { texts } from '@/foundation/texts/Localization';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { Icon } from '@/ui/parts/Icon';
import { Touchable } from '../Touchable';
import { listenToTypedKeys } from '../typedKeys';
import { KeyInput } from './KeyInput';
import styles from './NumberPadComponent.styles';
import { watchForHardwareKeypad } from './softKeyboard';

export interface NumberPadProps extends Pick<TextInputProps, 'textContentType' | 'autoComplete'> {
  /** Two keypads on the screen, or the device's soft keyboard for digits, or for letters too. */
  type: 'operation-pin' | 'propietary-numeric' | 'soft-numeric' | 'soft-alpha-numeric';
  /** A digit, or a letter in upper case. */
  onValuePress?: (value: string) => void;
  onBackPress?: () => void;
  onDotPress?: () => void;
  /** Whether the dot of the numeric keypad can be pressed. */
  decimal?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

const BACK = '<';
const DOT = '.';
const KEYS = ['1', '2', '3', '4', '5', '6', '7', '8', '9', DOT, '0', BACK];
const labels = (): Record<string, string> => ({ [BACK]: texts.word_delete, [DOT]: DOT });

/** Takes a PIN or a code one character at a time and tells each to its screen, which builds the value. */
class NumberPadComponent extends BaseComponent<NumberPadProps> {
  private input = React.createRef<{ focus(): void }>();
  private keypad = React.createRef<View>();
  private releases: (() => void)[] = [];
  /** The device has keys of its own, so that no soft keyboard comes up. */
  private forcePropietaryNumeric = false;

  override componentDidMount() {
    this.requestFocus();
    this.releases.push(
      watchForHardwareKeypad(this.handleOnHardwareKeypad),
      listenToTypedKeys(() => this.keypad.current, this.handleOnKey),
    );
  }

  /** It shows no value, so nothing that its screen draws again concerns it. */
  override shouldComponentUpdate() {
    return false;
  }

  override componentWillUnmount() {
    for (const release of this.releases) release();
  }

  requestFocus() {
    this.input.current?.focus();
  }

  private get look(): 'pin' | 'numeric' | 'hidden' {
    const { type } = this.props;
    if (type === 'operation-pin') return 'pin';
    const forced = this.forcePropietaryNumeric && type !== 'soft-alpha-numeric';
    return type === 'propietary-numeric' || forced ? 'numeric' : 'hidden';
  }

  private handleOnHardwareKeypad = () => {
    if (this.forcePropietaryNumeric) return;
    this.forcePropietaryNumeric = true;
    this.forceUpdate();
  };

  private press(key: string) {
    const { onValuePress, onBackPress, onDotPress } = this.props;
    if (key === BACK) onBackPress?.();
    else if (key === DOT) onDotPress?.();
    else onValuePress?.(key);
  }

  private isDotEnabled() {
    return this.look === 'hidden' || (this.look === 'numeric' && !!this.props.decimal);
  }

  handleOnKey = (key: string) => {
    const letters = this.look === 'hidden' && this.props.type !== 'soft-numeric';
    if (key === 'Backspace') this.press(BACK);
    // A keyboard's number block has the sign of its country.
    else if (key === DOT || key === ',') this.isDotEnabled() && this.press(DOT);
    else if (/^\d$/.test(key) || (letters && /^[a-z]$/i.test(key))) this.press(key.toUpperCase());
  };

  renderKey(key: string, look: 'pin' | 'numeric') {
    const { testID } = this.props;
    const looks = this.styles[look];
    const iconSize = look === 'pin' ? 32 : 28;
    const isMissing = key === DOT && !this.isDotEnabled();
    return (
      <Touchable
        key={key}
        style={[looks.key, isMissing && { opacity: 0 }]}
        disabled={isMissing}
        onPress={() => this.press(key)}
        accessibilityLabel={labels()[key] ?? key}
        testID={testID && `${testID}-${key === BACK ? 'back' : key}`}
      >
        {key === BACK && <Icon name="backspace-outline" size={iconSize} color={this.colors.primaryText} />}
        {key === DOT && <View style={this.styles.dot} />}
        {key !== BACK && key !== DOT && (
          <View style={looks.digit}>
            <Text style={looks.digit_text}>{key}</Text>
          </View>
        )}
      </Touchable>
    );
  }

  override render() {
    const { type, style, testID, textContentType = 'none', autoComplete = 'off' } = this.props;
    const { look } = this;
    if (look !== 'hidden') {
      return (
        <View ref={this.keypad} style={[this.styles[look].container, style]}>
          {KEYS.map(key => this.renderKey(key, look))}
        </View>
      );
    }
    return (
      <View style={this.styles.hidden}>
        <KeyInput
          ref={this.input}
          numeric={type === 'soft-numeric'}
          onKey={this.handleOnKey}
          textContentType={textContentType}
          autoComplete={autoComplete}
          testID={testID}
        />
      </View>
    );
  }
}

export default withAppearance(NumberPadComponent, styles);
