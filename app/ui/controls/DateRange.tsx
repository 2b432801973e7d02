import React from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { endOfDay, startOfDay } from '@/foundation/format/dates';
import { daysFromShop, daysInShop, todayInShop } from '@/foundation/format/shopDays';
import { texts } from '@/foundation/texts/Localization';
import { isLiteFocus } from '../base/LitePalette';
import FilterDateSelectorComponent from '../lists/FilterDateSelectorComponent';
import CalendarComponent from './CalendarComponent';

/** The first and the last moment of some days of the shop. */
export interface Range {
  from: Date;
  to: Date;
}

interface DateRangeProps {
  value: Range;
  /** Receives whole days of the shop: the first from its midnight on, the last to its end. */
  onChange: (range: Range) => void;
  /** The first day that can be chosen. */
  minDate?: Date;
  /** Today unless given. */
  maxDate?: Date;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

const FIRST = new Date(2020, 0, 1);
const row: ViewStyle = { flexDirection: 'row' };
const half: ViewStyle = { flex: 1 };

/** From one day to another. A start after the end takes the end along, and the reverse. */
export class DateRange extends React.PureComponent<DateRangeProps> {
  private calendar = React.createRef<InstanceType<typeof CalendarComponent>>();

  private pick(end: keyof Range) {
    const { onChange, minDate = FIRST, maxDate = todayInShop() } = this.props;
    const shown = daysFromShop(this.props.value);
    this.calendar.current?.present({
      title: end === 'from' ? texts.word_from : texts.word_to,
      date: shown[end],
      minDate,
      maxDate,
      onSelectDate: date => {
        const changed = { ...shown, [end]: date };
        if (changed.from > changed.to) changed.from = changed.to = date;
        onChange(daysInShop({ from: startOfDay(changed.from), to: endOfDay(changed.to) }));
      },
    });
  }

  renderEnd(end: keyof Range) {
    const { value, testID } = this.props;
    return (
      <FilterDateSelectorComponent
        title={end === 'from' ? texts.word_from : texts.word_to}
        date={daysFromShop(value)[end]}
        onPress={() => this.pick(end)}
        lite={isLiteFocus()}
        style={half}
        testID={testID && `${testID}-${end}`}
      />
    );
  }

  override render() {
    const { style, testID } = this.props;
    return (
      <View style={[row, style]}>
        {this.renderEnd('from')}
        {this.renderEnd('to')}
        <CalendarComponent ref={this.calendar} testIDPrefix={testID && `${testID}-calendar`} />
      </View>
    );
  }
}
