/*
 * Lets people choose a span of time by a day and an hour at either end. The parent owns the draft:
 * each change goes up through onChange and comes back as a prop. Both ends share one calendar,
 * which pick opens with the title, day and lower limit of the end that was pressed. The parent
 * calls read to get the finished range.
 */
import React from 'react';
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { paymentLists } from '@/foundation/texts/payments/paymentLists';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import CalendarComponent from '@/ui/controls/CalendarComponent';
import type { Range } from '@/ui/controls/DateRange';
import type { Field } from '@/ui/controls/Field';
import FilterDateTimeSelectorComponent from '@/ui/controls/FilterDateTimeSelectorComponent';
import { momentsOf, type RangeDraft } from './moments';

const texts = textsOf(paymentLists);

interface MomentRangeProps {
  draft: RangeDraft;
  onChange: (draft: RangeDraft) => void;
  testID: string;
}

/**
 * The earliest day offered for the start; months count from 0, so this is the first of January.
 */
const FIRST = new Date(2020, 0, 1);

const styles = (colors: Palette) => ({
  container: { gap: 16 },
  container_wide: { flexDirection: 'row' },
  end: { flex: 1, gap: 6 },
  label: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
});

/** From one minute to another. */
class MomentRange extends BaseComponent<MomentRangeProps> {
  private calendar = React.createRef<InstanceType<typeof CalendarComponent>>();
  private ends = { from: React.createRef<Field>(), to: React.createRef<Field>() };

  /** None while an hour cannot be read; its field says so. */
  read(): Range | null {
    // A field that is not mounted counts as invalid, so read gives null before the first render.
    const areValid = [this.ends.from, this.ends.to].map(end => end.current?.isValid() ?? false);
    return areValid.every(Boolean) ? momentsOf(this.props.draft) : null;
  }

  private pick(end: keyof Range) {
    const { draft, onChange } = this.props;
    this.calendar.current?.present({
      title: end === 'from' ? texts.payments_from : texts.payments_to,
      date: draft[end].day,
      minDate: end === 'from' ? FIRST : draft.from.day,
      onSelectDate: day => {
        const changed = { ...draft, [end]: { ...draft[end], day } };
        // A start moved past the end takes the day of the end along and keeps its hour: with the
        // 10th to the 12th, choosing the 15th as start gives the 15th to the 15th. The end is
        // replaced and not altered, since the draft of the parent still refers to it.
        if (changed.to.day < changed.from.day) changed.to = { ...changed.to, day };
        onChange(changed);
      },
    });
  }

  /**
   * The name of the end is also the key into the draft and the refs, and the suffix of the test
   * id.
   */
  renderEnd(end: keyof Range) {
    const { draft, onChange, testID } = this.props;
    const { day, hour } = draft[end];
    const label = end === 'from' ? texts.payments_from : texts.payments_to;
    return (
      <View style={this.wide && this.styles.end}>
        <Text style={this.styles.label}>{label}</Text>
        <FilterDateTimeSelectorComponent
          ref={this.ends[end] as never}
          label={label}
          date={day}
          hour={hour}
          onPressDate={() => this.pick(end)}
          onChange={changed => onChange({ ...draft, [end]: { day, hour: changed } })}
          testIDPrefix={`${testID}-${end}`}
        />
      </View>
    );
  }

  override render() {
    return (
      <View style={[this.styles.container, this.wide && this.styles.container_wide]}>
        {this.renderEnd('from')}
        {this.renderEnd('to')}
        <CalendarComponent ref={this.calendar} testIDPrefix={`${this.props.testID}-calendar`} />
      </View>
    );
  }
}

export default withAppearance(MomentRange, styles);
