import { Animated, type LayoutChangeEvent, PanResponder, type StyleProp, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { ManagedComponent } from '../base/ManagedComponent';
import { FitText } from '../parts/FitText';
import { Icon } from '../parts/Icon';

interface ButtonSwipeProps {
  title: string;
  /** Said for a moment to whoever only touches it. */
  hint: string;
  /** Said until `reset`. */
  submittedTitle: string;
  onSubmit: () => void;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

const KNOB = 60;
/** The part of the way after which it counts. */
const ENOUGH = 0.7;
const SLIDE_MS = 120;
/** A finger that moves less has only touched it. */
const TOUCH = 6;
const JUMP = 28;
const HINT_MS = 1600;

const styles = (colors: Palette) => ({
  container: {
    height: 50,
    justifyContent: 'center',
    overflow: 'hidden',
    backgroundColor: colors.primaryAccent,
    borderRadius: 8,
    userSelect: 'none',
  },
  disabled: { opacity: 0.5 },
  title: {
    marginHorizontal: KNOB + 8,
    fontFamily: FontFamily.bold,
    fontSize: 17,
    color: colors.textOnDark,
    textAlign: 'center',
  },
  knob: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: 0,
    width: KNOB,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.thirdAccent,
    borderTopRightRadius: 25,
    borderBottomRightRadius: 25,
    // A browser that would scroll tells the last part of the way too late.
    touchAction: 'none',
    cursor: 'grab',
  },
});

/** A step that nobody takes by touching it: the knob has to be drawn to the other end. Keys and readers press it. */
class ButtonSwipeComponent extends ManagedComponent<ButtonSwipeProps, { submitted: boolean; hinted: boolean }> {
  override state = { submitted: false, hinted: false };
  private place = new Animated.Value(0);
  private way = 0;

  private canMove = () => !this.state.submitted && !this.props.disabled;
  private slide = (toValue: number) =>
    Animated.timing(this.place, { toValue, duration: SLIDE_MS, useNativeDriver: false });
  private slideTo = (toValue: number) => this.slide(toValue).start();

  /** Shows whoever touches it what is to be done. */
  private explain = () => {
    if (!this.canMove()) return;
    Animated.sequence([this.slide(JUMP), this.slide(0)]).start();
    const isNewest = this.turn('hint');
    this.setState({ hinted: true });
    this.later(HINT_MS, () => isNewest() && this.setState({ hinted: false }));
  };

  private release(dx: number) {
    if (Math.abs(dx) < TOUCH) this.explain();
    else if (this.way && dx >= this.way * ENOUGH) this.submit();
    else this.slideTo(0);
  }

  private drag = PanResponder.create({
    onStartShouldSetPanResponder: this.canMove,
    onMoveShouldSetPanResponder: this.canMove,
    // The list around it does not take the finger away.
    onPanResponderTerminationRequest: () => false,
    onPanResponderMove: (_, { dx }) => this.place.setValue(Math.max(0, Math.min(this.way, dx))),
    onPanResponderRelease: (_, { dx }) => this.release(dx),
    onPanResponderTerminate: () => this.slideTo(0),
  });

  private submit = () => {
    if (!this.canMove()) return;
    this.slideTo(this.way);
    this.setState({ submitted: true }, this.props.onSubmit);
  };

  reset() {
    this.slideTo(0);
    this.setState({ submitted: false });
  }

  private measure = ({ nativeEvent }: LayoutChangeEvent) => {
    this.way = Math.max(0, nativeEvent.layout.width - KNOB);
  };

  private handleOnKey = (event: { key: string; preventDefault?: () => void }) => {
    if (event.key !== 'Enter' && event.key !== ' ') return;
    event.preventDefault?.();
    this.submit();
  };

  override render() {
    const { title, hint, submittedTitle, disabled, style, testID } = this.props;
    const { submitted, hinted } = this.state;
    const text = submitted ? submittedTitle : hinted ? hint : title;
    const keys = { onKeyDown: (event: { key: string; preventDefault(): void }) => this.handleOnKey(event) };
    return (
      <View
        style={[this.styles.container, disabled && this.styles.disabled, style]}
        onLayout={this.measure}
        accessible
        focusable
        role="button"
        aria-label={text}
        aria-disabled={disabled || submitted}
        onAccessibilityTap={this.submit}
        onStartShouldSetResponder={this.canMove}
        onResponderRelease={this.explain}
        testID={testID}
        {...({ tabIndex: 0, ...keys } as object)}
      >
        <FitText style={this.styles.title}>{text}</FitText>
        <Animated.View
          style={[this.styles.knob, { transform: [{ translateX: this.place }] }]}
          testID={testID && `${testID}-knob`}
          {...this.drag.panHandlers}
        >
          <Icon name={submitted ? 'check' : 'chevron-double-right'} size={28} color={this.colors.textOnDark} />
        </Animated.View>
      </View>
    );
  }
}

export default withAppearance(ButtonSwipeComponent, styles);
