/*
 * Lets a day and an hour be entered as the clocks of the shop show them. `momentOf` turns a real
 * point in time into such a pair, and `readMoment` turns it back. The field holds no value of its
 * own: each change goes out as a whole `Moment` with one half replaced.
 */
import React from 'react';
import { View } from 'react-native';
import { getDateFromDateAndString } from '@/foundation/format/dateFields';
import { formatDate24Hour } from '@/foundation/format/dates';
import { isValidDate } from '@/foundation/format/readDate';
import { momentInShop, shownInShop } from '@/foundation/format/shopDays';
import CalendarComponent from '@/ui/controls/CalendarComponent';
import FilterDateTimeSelectorComponent from '@/ui/controls/FilterDateTimeSelectorComponent';
import LabelComponent from '@/ui/parts/LabelComponent';

/** A day and an hour on it by the clocks of the shop, as far as that has been typed. */
export interface Moment {
  /**
   * Shifted to the shop's clocks, so it is not the real instant; take that from `readMoment`.
   */
  date: Date;
  /** On the 24-hour clock. */
  hour: string;
}

export function momentOf(moment: Date): Moment {
  // The hour is formatted from this shifted date, so that day and hour go by the same clock.
  const date = shownInShop(moment);
  return { date, hour: formatDate24Hour(date) };
}

/** A half-typed hour leaves the day its own. */
export function readMoment({ date, hour }: Moment): Date {
  const read = getDateFromDateAndString(date, hour);
  return momentInShop(isValidDate(read) ? read : date);
}

interface MomentFieldProps {
  label: string;
  value: Moment;
  onChange: (moment: Moment) => void;
  testID: string;
}

/** When something is due, or was done. */
export default class MomentField extends React.Component<MomentFieldProps> {
  private calendar = React.createRef<InstanceType<typeof CalendarComponent>>();

  handleOnPressDate = () => {
    const { label, value, onChange } = this.props;
    // Days run from 1 January 2020 to 31 December five years ahead; months count from 0, so 11 is
    // December.
    this.calendar.current?.present({
      date: value.date,
      minDate: new Date(2020, 0, 1),
      maxDate: new Date(new Date().getFullYear() + 5, 11, 31),
      title: label,
      // Reads the props anew, because an hour changed since the calendar was presented would be
      // lost with the `value` from above.
      onSelectDate: date => onChange({ ...this.props.value, date }),
    });
  };

  override render() {
    const { label, value, onChange, testID } = this.props;
    return (
      <View style={{ gap: 8 }}>
        <LabelComponent label={label} />
        <FilterDateTimeSelectorComponent
          label={label}
          date={value.date}
          hour={value.hour}
          onPressDate={this.handleOnPressDate}
          onChange={hour => onChange({ ...this.props.value, hour })}
          testIDPrefix={testID}
        />
        <CalendarComponent ref={this.calendar} testIDPrefix={`${testID}-calendar`} />
      </View>
    );
  }
}
