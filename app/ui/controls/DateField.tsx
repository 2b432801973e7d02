/*
 * A date field that can be typed in or filled from a calendar. The parent holds the date, while
 * the text is kept here so that an unfinished date survives. Typed text and a picked day go
 * through the same handler, which stores the text and reports the date it reads, or null. A date
 * that comes from outside is written into the text after the update.
 */
import React from 'react';
import {
  formatDate,
  getDateFromFormat,
  getDateHint,
  getFormattedDate,
  getUnmutableDate,
  validateDate,
  validateDateInput,
} from '@/foundation/format/dateFields';
import { textsOf } from '@/foundation/texts/Localization';
import { page } from '@/foundation/texts/page';
import CalendarComponent from './CalendarComponent';
import type { Field } from './Field';
import IconButton from './IconButton';
import TextInputComponent, { type TextInputComponentProps } from './TextInputComponent';

const texts = textsOf(page);

interface DateFieldProps extends Omit<TextInputComponentProps, 'value' | 'onChange' | 'onChangeText' | 'formatter'> {
  /**
   * Pass a new object for a new day; one changed in place looks the same to a pure component.
   */
  value: Date | null;
  /** Receives null while the text is no date. */
  onChange: (value: Date | null) => void;
  /** What the calendar offers; a hundred years either way unless given. */
  minDate?: Date;
  maxDate?: Date;
}

const yearsFromNow = (years: number) => {
  const date = new Date();
  // On 29 February, a target year without that day gives 1 March.
  date.setFullYear(date.getFullYear() + years);
  return date;
};
const write = (date: Date | null) => (date ? formatDate(getFormattedDate(date)) : '');
/**
 * Validates first, so that text which is no date gives null rather than being parsed.
 */
const read = (text: string) => (validateDate(text) ? getDateFromFormat(text) : null);

/** A day, typed or picked from a calendar. */
export default class DateField extends React.PureComponent<DateFieldProps, { text: string }> implements Field {
  private input = React.createRef<InstanceType<typeof TextInputComponent>>();
  private calendar = React.createRef<InstanceType<typeof CalendarComponent>>();
  override state = { text: write(this.props.value) };

  /** A day that was not typed here, as after a reset. */
  override componentDidUpdate({ value: before }: DateFieldProps) {
    const { value } = this.props;
    // Compares times, since equal dates may be different objects, with null counting as 0. While
    // someone types, an unfinished text reads as null and so does the value, so the text stays.
    // After a reset the text still reads as a date but the value is null, so it is cleared.
    if (+(value ?? 0) !== +(before ?? 0) && +(value ?? 0) !== +(read(this.state.text) ?? 0))
      this.setState({ text: write(value) });
  }

  /**
   * Not valid until the input is mounted.
   */
  isValid() {
    return this.input.current?.isValid() ?? false;
  }
  /**
   * Tells an unreadable text from an empty one, as the value is null for both.
   */
  isMistyped() {
    return !!this.state.text.trim() && read(this.state.text) === null;
  }
  focus() {
    this.input.current?.focus();
  }

  private handleOnChangeText = (text: string) => {
    this.setState({ text });
    this.props.onChange(read(text));
  };

  private handleOnPressCalendar = () => {
    // Worked out at each press, so the default range moves along with today.
    const { value, placeholder, minDate = yearsFromNow(-100), maxDate = yearsFromNow(100) } = this.props;
    // The calendar's default of today applies to undefined but not to null, so an empty value has
    // to be turned into undefined.
    this.calendar.current?.present({
      date: getUnmutableDate(value) ?? undefined,
      minDate,
      maxDate,
      title: placeholder,
      // The picked day is written out as text first, so the parent gets the date as read from that
      // text, just as if it had been typed.
      onSelectDate: date => this.handleOnChangeText(write(date)),
    });
  };

  override render() {
    // Takes the date props out of what is spread on the input, which works with text. Callers can
    // override the validation and keyboard set before the spread, but not the value, formatter or
    // handler set after it.
    const { value, onChange, minDate, maxDate, ...field } = this.props;
    return (
      <>
        <TextInputComponent
          onValidate={validateDateInput}
          keyboardType="number-pad"
          selectTextOnFocus
          {...field}
          placeholder={`${field.placeholder ?? texts.word_date} (${getDateHint()})`}
          ref={this.input}
          value={this.state.text}
          formatter={formatDate}
          onChangeText={this.handleOnChangeText}
          end={
            <IconButton
              icon="calendar"
              label={`${texts.page_calendar}: ${field.placeholder}`}
              accent
              onPress={this.handleOnPressCalendar}
              testID={field.testID && `${field.testID}-calendar`}
            />
          }
        />
        <CalendarComponent ref={this.calendar} testIDPrefix={field.testID && `${field.testID}-calendar`} />
      </>
    );
  }
}
