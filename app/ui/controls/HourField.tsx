import React from 'react';
import { type StyleProp, Text, type TextStyle, type ViewStyle } from 'react-native';
import {
  convertTo24Hour,
  desfragmentTime,
  formatTime,
  is24HourClock,
  validateHourInput,
} from '@/foundation/format/clock';
import type { Palette } from '@/foundation/palette';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import type { Field } from './Field';
import TextInputComponent from './TextInputComponent';
import { Touchable } from './Touchable';

type Marker = 'am' | 'pm';

interface HourFieldProps {
  /** On the 24-hour clock, as "17:30", or as much of it as has been typed. */
  hour?: string | null;
  onChange?: (hour: string) => void;
  /** Of an hour that is still empty. */
  marker?: Marker;
  label: string;
  required?: boolean;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  testID?: string;
}

interface State {
  time: string;
  marker: Marker;
}

const styles = (colors: Palette) => ({
  marker: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
  marker_text: { fontFamily: FontFamily.medium, fontSize: 15, color: colors.secondaryAccent },
});

const split = (hour: string | null | undefined, before: Marker): State => {
  const { time, aa } = desfragmentTime(hour, before);
  return { time, marker: aa as Marker };
};
const join = ({ time, marker }: State) => (is24HourClock() ? time : convertTo24Hour(`${time} ${marker}`));

/** "9" and "1:" can only mean nine and one o'clock. */
const format = (typed: string) => formatTime(typed.replace(/^([3-9])$/, '0$1').replace(/^(\d):/, '0$1:')).slice(0, 5);

/** "16:00" can mean one thing only, whichever clock the device shows. */
const read = (time: string, marker: Marker): State =>
  !is24HourClock() && /^(00|1[3-9]|2[0-3]):\d\d$/.test(time) ? split(time, marker) : { time, marker };

/** A time of the day as the device's clock shows it; its owner holds it on the 24-hour clock. */
class HourField extends BaseComponent<HourFieldProps, State> implements Field {
  override state = split(this.props.hour, this.props.marker ?? 'am');
  private input = React.createRef<InstanceType<typeof TextInputComponent>>();

  override componentDidUpdate({ hour: before }: HourFieldProps) {
    const { hour } = this.props;
    if (hour !== before && hour !== join(this.state)) this.setState(({ marker }) => split(hour, marker));
  }

  isValid() {
    return this.input.current?.isValid() ?? true;
  }
  focus() {
    this.input.current?.focus();
  }

  private keep(change: Partial<State>) {
    const state = { ...this.state, ...change };
    this.setState(state);
    this.props.onChange?.(join(state));
  }

  /** Whoever leaves it after "10" has said ten o'clock. */
  private handleOnBlur = () => {
    const { time, marker } = this.state;
    if (/^\d{1,2}:?$/.test(time)) this.keep(read(`${time.replace(':', '').padStart(2, '0')}:00`, marker));
  };

  renderMarker() {
    const { label, testID } = this.props;
    const { marker } = this.state;
    return (
      <Touchable
        style={this.styles.marker}
        accessibilityLabel={`${label}: ${marker}`}
        onPress={() => this.keep({ marker: marker === 'am' ? 'pm' : 'am' })}
        testID={testID && `${testID}-marker`}
      >
        <Text style={this.styles.marker_text}>{marker}</Text>
      </Touchable>
    );
  }

  override render() {
    const { label, required, style, textStyle, testID } = this.props;
    return (
      <TextInputComponent
        ref={this.input}
        value={this.state.time}
        placeholder={label}
        required={required}
        formatter={format}
        onValidate={validateHourInput}
        onChangeText={time => this.keep(read(time, this.state.marker))}
        onBlur={this.handleOnBlur}
        keyboardType="number-pad"
        selectTextOnFocus
        end={is24HourClock() ? undefined : this.renderMarker()}
        style={style}
        textStyle={textStyle}
        testID={testID}
      />
    );
  }
}

export default withAppearance(HourField, styles);
