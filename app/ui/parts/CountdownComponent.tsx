/*
 * Shows the time left until a date in a row of boxes, renewed about every second. Each tick puts
 * the current time into the state, which brings the next render, and then either books another
 * tick or, once the date is reached, calls onEnd and stops. The time is read from the clock and
 * not counted down, so a late tick adds no lasting error.
 */
import { Text, View } from 'react-native';
import { getCountTimeDifference } from '@/foundation/format/dates';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { time } from '@/foundation/texts/time';
import { withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { ManagedComponent } from '../base/ManagedComponent';

const texts = textsOf(time);

interface CountdownProps {
  /** What the time is left until. */
  title: string;
  toDate: Date;
  /**
   * Called on mounting too, when the date has already passed.
   */
  onEnd?: () => void;
}

const DAY = 24 * 60 * 60 * 1000;

const styles = (colors: Palette) => ({
  container: { marginTop: 8, gap: 8 },
  title: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryText },
  boxes: { flexDirection: 'row', gap: 8 },
  box: {
    width: 60,
    height: 60,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryContent,
    borderRadius: 8,
  },
  value: { fontFamily: FontFamily.bold, fontSize: 20, color: colors.primaryText, fontVariant: ['tabular-nums'] },
  label: { fontFamily: FontFamily.regular, fontSize: 12, color: colors.secondaryText },
});

/** What is left until something begins. Far away it counts days, close to it seconds; afterwards it is gone. */
class CountdownComponent extends ManagedComponent<CountdownProps, { now: number }> {
  override state = { now: Date.now() };

  override componentDidMount() {
    this.tick();
  }

  private tick = () => {
    this.setState({ now: Date.now() });
    // The date is read from the props at each tick, so one that changes while ticks still run
    // moves the end.
    if (Date.now() < this.props.toDate.getTime()) this.later(1000, this.tick);
    else this.props.onEnd?.();
  };

  override render() {
    const { title, toDate } = this.props;
    const now = new Date(this.state.now);
    // Compared by their time values. The very moment counts as over, just as it does in tick.
    if (toDate <= now) return null;
    const { days, hours, minutes, seconds } = getCountTimeDifference(now, toDate);
    // With exactly 24 hours left the boxes are days, hours and minutes; a millisecond less makes
    // them hours, minutes and seconds. Either way there are three, so the row keeps its width.
    const isFar = toDate.getTime() - now.getTime() >= DAY;
    const boxes = [
      ...(isFar ? [[days, texts.days]] : []),
      [hours, texts.hours],
      [minutes, texts.minutes],
      ...(isFar ? [] : [[seconds, texts.seconds]]),
    ];
    return (
      <View style={this.styles.container}>
        <Text style={this.styles.title}>{title}</Text>
        <View style={this.styles.boxes} role="timer">
          {boxes.map(([value, label]) => (
            <View key={label} style={this.styles.box}>
              <Text style={this.styles.value}>{value}</Text>
              <Text style={this.styles.label} numberOfLines={1}>
                {label}
              </Text>
            </View>
          ))}
        </View>
      </View>
    );
  }
}

export default withAppearance(CountdownComponent, styles);
