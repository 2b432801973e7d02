/*
 * Collects the digits of a PIN from a number pad and hands them to the owner through `onDone`.
 * Where `min` equals `max`, the last digit hands them over; otherwise the button does, and the
 * Enter key takes the same path as the button. The digits live twice, in a field that the handlers
 * read and in the state that the marks are drawn from, and `set` changes both together. Nothing is
 * emptied after `onDone`: an owner that wants another try calls `clear`.
 */
import type { ReactNode } from 'react';
import { ScrollView, Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { theme } from '../base/theme';
import { holdKeys } from '../sheets/keys';
import ButtonComponent from './ButtonComponent';
import NumberPadComponent from './NumberPadComponent/NumberPadComponent';

interface PinEntryProps {
  min: number;
  /** As many as `min`: the last digit ends the entry. Else there is a button. */
  max: number;
  text: string;
  onDone: (pin: string) => void;
  /** The button was pressed before there were enough digits. */
  onTooShort?: () => void;
  /** What the device's way back does meanwhile. */
  onBack?: () => void;
  /** Above the text: whose PIN it is. */
  head?: ReactNode;
  /** Below the pad: what to do without a PIN. */
  children?: ReactNode;
  testIDPrefix: string;
}

const styles = (colors: Palette) => ({
  content: { flexGrow: 1, justifyContent: 'center', alignItems: 'center', paddingHorizontal: 24, paddingVertical: 12 },
  text: {
    marginBottom: 16,
    fontFamily: FontFamily.regular,
    fontSize: 16,
    color: colors.primaryText,
    textAlign: 'center',
  },
  marks: {
    minHeight: 64,
    width: '100%',
    maxWidth: 320,
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    alignItems: 'center',
    alignContent: 'center',
    gap: 16,
    paddingHorizontal: 16,
    borderRadius: 8,
    backgroundColor: colors.secondaryContent,
  },
  many: { gap: 6 },
  mark: { width: 16, height: 16, borderRadius: 8, borderWidth: 1, borderColor: colors.thirdText },
  mark_typed: { borderColor: colors.primaryText, backgroundColor: colors.primaryText },
  small: { width: 8, height: 8 },
  bottom: { ...theme(colors).tablet_center, maxWidth: 400, paddingHorizontal: 16, paddingBottom: 12 },
});

/** Takes a PIN on a large pad, and shows how many digits there are but never which. */
class PinEntry extends BaseComponent<PinEntryProps, { pin: string }> {
  override state = { pin: '' };
  /**
   * Up to date as soon as a key is pressed, whereas `setState` may take effect later. If the
   * handlers read the state, 3 and 4 pressed quickly after 12 could end as 124.
   */
  private pin = '';
  private release?: () => void;

  override componentDidMount() {
    // Both keys are held while this is mounted. `onBack` is looked up at the time of the press, so
    // a later prop is used, and a missing one does nothing. The returned function must be called
    // on unmount, or the keys would still lead here.
    this.release = holdKeys({ onBack: () => this.props.onBack?.(), onEnter: this.handleOnPressContinue });
  }

  override componentWillUnmount() {
    this.release?.();
  }

  clear() {
    this.set('');
  }

  private set(pin: string) {
    this.pin = pin;
    this.setState({ pin });
  }

  handleOnPressValue = (digit: string) => {
    const { min, max, onDone } = this.props;
    // Digits beyond `max` are dropped without a word.
    if (this.pin.length >= max) return;
    this.set(this.pin + digit);
    // With 4 and 4, the fourth digit calls `onDone` with all four. With 4 and 8, even the eighth
    // digit waits for the button or Enter. The field is read here because `set` has already
    // changed it, while the state may lag behind.
    if (min === max && this.pin.length === max) onDone(this.pin);
  };

  handleOnPressContinue = () => {
    // Comes from the button and from Enter alike, so the length is checked here and not by
    // disabling the button.
    const { min, onDone, onTooShort } = this.props;
    if (this.pin.length < min) onTooShort?.();
    else onDone(this.pin);
  };

  renderMark(isTyped: boolean, place: number) {
    // More than eight marks are drawn smaller. The row narrows its gaps at the same number, so the
    // two limits belong together.
    const many = this.state.pin.length > 8;
    return (
      <View key={place} style={[this.styles.mark, isTyped && this.styles.mark_typed, many && this.styles.small]} />
    );
  }

  override render() {
    const { min, max, text, head, children, testIDPrefix } = this.props;
    // The number of marks is the larger of `min` and what is typed. With a `min` of 4, two digits
    // give two filled marks and two hollow ones, and six digits give six filled. The label reads
    // "2 / 4" for a fixed length and "2 / 4+" for an open one, so it tells the count without the
    // digits.
    const typed = this.state.pin.length;
    return (
      <>
        <ScrollView
          style={this.theme.flex_1}
          contentContainerStyle={this.styles.content}
          keyboardShouldPersistTaps="handled"
        >
          {head}
          <Text style={this.styles.text}>{text}</Text>
          <View
            style={[this.styles.marks, typed > 8 && this.styles.many]}
            accessibilityLabel={`${typed} / ${min === max ? max : `${min}+`}`}
            testID={`${testIDPrefix}-input`}
          >
            {Array.from({ length: Math.max(min, typed) }, (_, place) => this.renderMark(place < typed, place))}
          </View>
        </ScrollView>
        <NumberPadComponent
          type="operation-pin"
          onValuePress={this.handleOnPressValue}
          onBackPress={() => this.set(this.pin.slice(0, -1))}
          testID={`${testIDPrefix}-value-press`}
        />
        <View style={this.styles.bottom}>
          {min !== max && (
            <ButtonComponent
              title={texts.word_continue}
              onPress={this.handleOnPressContinue}
              testID={`${testIDPrefix}-continue`}
            />
          )}
          {children}
        </View>
      </>
    );
  }
}

export default withAppearance(PinEntry, styles);
