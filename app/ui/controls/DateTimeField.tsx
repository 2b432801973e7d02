import React from 'react';
import { getDateFromDateAndString } from '@/foundation/format/dateFields';
import { formatDate24Hour } from '@/foundation/format/dates';
import { isValidDate } from '@/foundation/format/readDate';
import { inShop, momentInShop } from '@/foundation/format/shopDays';
import Pair from '../parts/Pair';
import DateField from './DateField';
import type { Field } from './Field';
import HourField from './HourField';

interface DateTimeFieldProps {
  /** A moment, which people read and write by the clocks of the shop, as they do those between which it must lie. */
  value: Date | null;
  /** Receives null while there is no day, or no such hour. */
  onChange: (value: Date | null) => void;
  /** The hour of a day that was just chosen, as "23:59". */
  hour: string;
  placeholder: string;
  hourPlaceholder: string;
  required?: boolean;
  minDate?: Date;
  maxDate?: Date;
  testID?: string;
}

/** A day with its hour. Without a day the hour means nothing. */
export default class DateTimeField
  extends React.PureComponent<DateTimeFieldProps, { day: Date | null; hour: string }>
  implements Field
{
  private dayField = React.createRef<DateField>();
  private hourField = React.createRef<InstanceType<typeof HourField>>();
  override state = {
    day: inShop(this.props.value),
    hour: formatDate24Hour(inShop(this.props.value)) || this.props.hour,
  };

  /** Both are asked, so that each marks itself. */
  isValid() {
    const fields = [this.dayField, ...(this.state.day ? [this.hourField] : [])];
    return fields.map(({ current }) => current?.isValid() ?? true).every(Boolean);
  }
  isMistyped() {
    return this.dayField.current?.isMistyped() ?? false;
  }
  focus() {
    this.dayField.current?.focus();
  }

  private keep(change: Partial<{ day: Date | null; hour: string }>) {
    const state = { ...this.state, ...change };
    this.setState(state);
    const moment = momentInShop(getDateFromDateAndString(state.day, state.hour));
    this.props.onChange(isValidDate(moment) ? moment : null);
  }

  override render() {
    const { placeholder, hourPlaceholder, required, minDate, maxDate, testID } = this.props;
    const { day, hour } = this.state;
    return (
      <Pair>
        <DateField
          ref={this.dayField}
          value={day}
          onChange={value => this.keep({ day: value })}
          placeholder={placeholder}
          required={required}
          minDate={inShop(minDate) ?? undefined}
          maxDate={inShop(maxDate) ?? undefined}
          testID={testID}
        />
        <HourField
          ref={this.hourField}
          hour={hour}
          onChange={value => this.keep({ hour: value })}
          label={hourPlaceholder}
          required={!!day}
          testID={testID && `${testID}-hour`}
        />
      </Pair>
    );
  }
}
