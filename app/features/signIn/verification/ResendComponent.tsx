/*
 * Shows how long to wait before another verification code can be asked for, and a button that
 * opens when the wait is over. The remaining seconds are in state, but they are read from the code
 * prop at the start and again at each tick, never counted down by subtraction. Mounting, updating
 * and ticking all go through `count`, which keeps at most one timeout pending.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { time } from '@/foundation/texts/time';
import { verification } from '@/foundation/texts/verification';
import type { VerificationCode } from '@/models/accounts/VerificationCode';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';

const texts = textsOf(time, verification);

interface ResendProps {
  verificationCode: VerificationCode;
  onPressResend: () => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

const TICK_MS = 1000;

const styles = (colors: Palette) => ({
  container: { alignItems: 'center' },
  waiting_text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText, textAlign: 'center' },
  button: { width: 200, height: 40, marginTop: 8, alignItems: 'center', justifyContent: 'center' },
  button_text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryAccent },
  button_disabled_text: { color: colors.secondaryText },
});

/** Asks for a new code, once enough time has passed since the last one. */
class ResendComponent extends BasePureComponent<ResendProps, { seconds: number }> {
  override state = { seconds: this.props.verificationCode.secondsToResend() };
  private timer?: ReturnType<typeof setTimeout>;

  override componentDidMount() {
    this.count();
  }

  override componentDidUpdate({ verificationCode }: ResendProps) {
    // A new code is a new object, so it is told by identity. The state is set at once, or the
    // button would stay open until the next tick; without the condition, setting state here would
    // lead to update after update.
    if (verificationCode !== this.props.verificationCode)
      this.setState({ seconds: this.props.verificationCode.secondsToResend() });
    this.count();
  }

  override componentWillUnmount() {
    clearTimeout(this.timer);
  }

  /** By the clock, not by its own ticks: a device that slept has not stopped the time. */
  private count() {
    // A pending tick is left alone, so a rerender neither delays it nor starts a second countdown.
    if (this.timer !== undefined) return;
    this.timer = setTimeout(() => {
      // Cleared first: `count` would otherwise take the fired timeout for a pending one and the
      // countdown would stop.
      this.timer = undefined;
      const seconds = this.props.verificationCode.secondsToResend();
      // The callback goes on counting even where an unchanged number brings no update.
      this.setState({ seconds }, () => seconds > 0 && this.count());
    }, TICK_MS);
  }

  override render() {
    const { onPressResend, style, testID } = this.props;
    const { seconds } = this.state;
    const waiting = { value: seconds, seconds: seconds === 1 ? texts.second : texts.seconds };
    return (
      <View style={[this.styles.container, style]}>
        <Text style={this.styles.waiting_text}>
          {seconds ? fillText(texts.verification_waiting, waiting) : texts.verification_unreceived}
        </Text>
        <Touchable
          style={this.styles.button}
          activeOpacity={0.8}
          disabled={seconds > 0}
          onPress={onPressResend}
          testID={testID}
        >
          <Text style={[this.styles.button_text, seconds > 0 && this.styles.button_disabled_text]}>
            {texts.verification_resend}
          </Text>
        </Touchable>
      </View>
    );
  }
}

export default withAppearance(ResendComponent, styles);
