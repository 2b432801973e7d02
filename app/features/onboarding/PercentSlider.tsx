/*
 * Turns touches, key presses and screen reader actions into a whole percentage. All three end in
 * set, which limits and rounds the number and reports it through onChange. The value itself
 * belongs to the parent; the component keeps only the measured width and the point where a drag
 * began.
 */
import { PanResponder, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';

interface PercentSliderProps {
  /** Of 100. */
  value: number;
  onChange: (value: number) => void;
  label: string;
  testID: string;
}

/**
 * Also taken off the width when touches are converted, since the knob's centre can travel only
 * that far.
 */
const KNOB = 28;
/**
 * Home and End are steps as large as the whole range and rely on the limits in set: End at 40 asks
 * for 140 and gets 100.
 */
const steps: Record<string, number> = {
  ArrowRight: 1,
  ArrowUp: 1,
  ArrowLeft: -1,
  ArrowDown: -1,
  PageUp: 10,
  PageDown: -10,
  Home: -100,
  End: 100,
};

/**
 * Track and knob ignore touches, so locationX is measured from the container and not from
 * whichever part lies under the finger.
 */
const styles = (colors: Palette) => ({
  // A browser that would scroll takes the finger away.
  container: { height: 40, justifyContent: 'center', touchAction: 'none', cursor: 'pointer' },
  track: { height: 8, borderRadius: 4, backgroundColor: colors.primaryContent, pointerEvents: 'none' },
  filled: { height: 8, borderRadius: 4, backgroundColor: colors.secondaryAccent },
  knob: {
    position: 'absolute',
    width: KNOB,
    height: KNOB,
    borderRadius: KNOB / 2,
    backgroundColor: colors.secondaryAccent,
    pointerEvents: 'none',
  },
});

/** A whole number from 0 to 100, by finger, keys or reader. */
class PercentSlider extends BaseComponent<PercentSliderProps> {
  /**
   * Stays 0 until onLayout, and touches before that change nothing.
   */
  private width = 0;
  /**
   * The unrounded percentage where the drag began.
   */
  private from = 0;

  private set(value: number) {
    const next = Math.round(Math.max(0, Math.min(100, value)));
    // Moves too small to change the whole number are not reported.
    if (next !== this.props.value) this.props.onChange(next);
  }
  private step = (by: number) => this.set(this.props.value + by);

  private drag = PanResponder.create({
    onStartShouldSetPanResponder: () => true,
    // Keeps a surrounding scroll view from taking over a drag in progress.
    onPanResponderTerminationRequest: () => false,
    onPanResponderGrant: ({ nativeEvent }) => {
      const way = this.width - KNOB;
      if (way <= 0) return;
      // Half a knob is taken off so that its centre lands under the finger: at width 228 the way
      // is 200, and a touch at 114 gives 50.
      this.from = ((nativeEvent.locationX - KNOB / 2) / way) * 100;
      this.set(this.from);
    },
    // dx counts from the start of the gesture, so it is added to from, not to the current value.
    // With a way of 200, 20 to the right adds 10.
    onPanResponderMove: (_, { dx }) => this.width > KNOB && this.set(this.from + (dx / (this.width - KNOB)) * 100),
  });

  private handleOnKey = (event: { key: string; preventDefault(): void }) => {
    const by = steps[event.key];
    // Other keys keep their usual effect, so Tab still moves the focus.
    if (!by) return;
    event.preventDefault();
    this.step(by);
  };

  /**
   * The knob's negative margin grows with the value, 14 at 50 and 28 at 100, which keeps it inside
   * the track at both ends.
   */
  override render() {
    const { value, label, testID } = this.props;
    return (
      <View
        {...this.drag.panHandlers}
        style={this.styles.container}
        onLayout={({ nativeEvent }) => {
          this.width = nativeEvent.layout.width;
        }}
        accessible
        focusable
        role="slider"
        aria-label={label}
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={value}
        accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
        onAccessibilityAction={({ nativeEvent }) => this.step(nativeEvent.actionName === 'increment' ? 5 : -5)}
        testID={testID}
        {...({ tabIndex: 0, onKeyDown: this.handleOnKey } as object)}
      >
        <View style={this.styles.track}>
          <View style={[this.styles.filled, { width: `${value}%` }]} />
        </View>
        <View style={[this.styles.knob, { left: `${value}%`, marginLeft: (-value / 100) * KNOB }]} />
      </View>
    );
  }
}

export default withAppearance(PercentSlider, styles);
