import React from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { formatDateYear } from '@/foundation/format/dates';
import type { DateInput } from '@/foundation/format/readDate';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { schedule } from '@/foundation/texts/schedule';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { isLiteFocus, LitePalette } from '../base/LitePalette';
import { FitText } from '../parts/FitText';
import { Icon } from '../parts/Icon';
import type { Field } from './Field';
import HourField from './HourField';
import { Touchable } from './Touchable';

const texts = textsOf(schedule);

interface FilterDateTimeSelectorProps {
  /** Which end it is: stands above it, and belongs to its name. */
  label: string;
  date: DateInput;
  /** On the 24-hour clock. */
  hour?: string | null;
  /** The owner opens its calendar. */
  onPressDate?: () => void;
  onChange?: (hour: string) => void;
  style?: StyleProp<ViewStyle>;
  testIDPrefix?: string;
}

export const getContainerHeight = () => 50;

const styles = (colors: Palette) => ({
  container: { minHeight: getContainerHeight(), flexDirection: 'row', gap: 8 },
  day: {
    flex: 1,
    height: getContainerHeight(),
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 12,
    backgroundColor: colors.primaryContent,
    borderWidth: 1,
    borderColor: colors.primaryContent,
    borderRadius: 8,
  },
  day_text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  hour: { width: 130 },
  hour_text: { minHeight: getContainerHeight() - 2 },
});

const liteDay = {
  backgroundColor: LitePalette.field,
  borderColor: LitePalette.fieldBorder,
  borderRadius: LitePalette.radiusField,
};

/** A day and the hour on it, as an end of a span of time. */
class FilterDateTimeSelectorComponent extends BaseComponent<FilterDateTimeSelectorProps> implements Field {
  private hour = React.createRef<InstanceType<typeof HourField>>();

  isValid() {
    return this.hour.current?.isValid() ?? false;
  }
  focus() {
    this.hour.current?.focus();
  }

  override render() {
    const { label, date, hour, onPressDate, onChange, style, testIDPrefix } = this.props;
    return (
      <View style={[this.styles.container, style]}>
        <Touchable
          style={[this.styles.day, isLiteFocus() && liteDay]}
          onPress={onPressDate}
          accessibilityLabel={`${label}: ${formatDateYear(date)}`}
          testID={testIDPrefix && `${testIDPrefix}-date`}
        >
          <Icon name="calendar" color={this.colors.secondaryAccent} />
          <FitText style={this.styles.day_text}>{formatDateYear(date)}</FitText>
        </Touchable>
        <HourField
          ref={this.hour}
          hour={hour}
          onChange={onChange}
          label={texts.schedule_hour}
          required
          style={this.styles.hour}
          textStyle={this.styles.hour_text}
          testID={testIDPrefix && `${testIDPrefix}-hour`}
        />
      </View>
    );
  }
}

export default withAppearance(FilterDateTimeSelectorComponent, styles);
