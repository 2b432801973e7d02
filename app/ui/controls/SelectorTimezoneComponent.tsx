/*
 * Lets one time zone be chosen from a searchable sheet and shows its code in a field that is
 * pressed, not typed in. A press runs `focus`, which presents the sheet with the present zone
 * marked; the choice goes straight to `onChange`. The owner keeps the value, and the field shows
 * it once it comes back as a prop.
 */
import React from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { textsOf } from '@/foundation/texts/Localization';
import { schedule } from '@/foundation/texts/schedule';
import type { Timezone } from '@/models/places/Timezone';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { type PickerProps, PickerSheet } from '../archetypes/PickerSheet';
import TimezoneComponent from '../lists/TimezoneComponent';
import type { Field } from './Field';
import PressField from './PressField';

const texts = textsOf(schedule);

class TimezoneSheet extends PickerSheet<Timezone, PickerProps & { testID: string }> {
  about() {
    return {
      name: 'SelectorTimezoneComponent',
      title: texts.schedule_timezone,
      empty: texts.schedule_no_timezones,
      icon: 'clock-outline',
      testID: this.props.testID,
    };
  }

  fetch() {
    return ApplicationManager.getInstance().getTimezones();
  }

  /** People type "new york". */
  words({ code }: Timezone) {
    // Gives the code both as it is and with spaces: "America/New_York" becomes "America/New_York
    // America/New York", so either way of writing finds it.
    return `${code} ${code?.replaceAll('_', ' ')}`;
  }

  row(timezone: Timezone, { selected, onPress }: { selected: boolean; onPress: () => void }) {
    const testID = `${this.props.testID}-option`;
    return new TimezoneComponent({ timezone, selected, onPress, style: { paddingHorizontal: 24 }, testID });
  }
}

interface SelectorTimezoneProps {
  timezone?: Timezone | null;
  onChange: (timezone: Timezone) => void;
  required?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** The time zone that hours are meant in. */
export default class SelectorTimezoneComponent extends React.Component<SelectorTimezoneProps> implements Field {
  private field = React.createRef<InstanceType<typeof PressField>>();
  private sheet = React.createRef<TimezoneSheet>();

  readonly opens = true;

  isValid() {
    // Whether a required zone is there is left to the field, which holds the code as its text.
    return this.field.current?.isValid() ?? false;
  }

  /**
   * An arrow function, because it is also handed to the field as `onPress` and must keep its
   * `this`.
   */
  focus = () => {
    const { timezone, onChange } = this.props;
    // The sheet deals in lists, so the one zone is wrapped going in, with an empty list for none,
    // and the first is taken coming out.
    this.sheet.current?.present(timezone ? [timezone] : [], ([chosen]) => onChange(chosen));
  };

  override render() {
    const { timezone, required, style, testID = 'timezone' } = this.props;
    return (
      <>
        <PressField
          ref={this.field}
          text={timezone?.code ?? ''}
          placeholder={texts.schedule_timezone}
          onPress={this.focus}
          required={required}
          style={style}
          testID={testID}
        />
        <TimezoneSheet ref={this.sheet} testID={`${testID}-sheet`} />
      </>
    );
  }
}
