import type { ReactNode } from 'react';
import { View } from 'react-native';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { isLiteFocus } from '../base/LitePalette';
import { DateRange, type Range } from '../controls/DateRange';

interface PeriodToolsProps {
  value: Range;
  onChange: (range: Range) => void;
  minDate?: Date;
  maxDate?: Date;
  /** What the list can be narrowed down to besides: below the days, or beside them where there is room. */
  children?: ReactNode;
  testID: string;
}

const styles = () => ({
  wide: { flexDirection: 'row', alignItems: 'center' },
  days: { marginHorizontal: 24 },
  days_wide: { width: 420 },
  /** There the days stand in fields, which need room to the lines above and below. */
  days_lite: { marginVertical: 12 },
});

/** The days that a list is about, with its other filters. */
class PeriodTools extends BaseComponent<PeriodToolsProps> {
  override render() {
    const { children, ...days } = this.props;
    return (
      <View style={this.wide && this.styles.wide}>
        <DateRange
          {...days}
          style={[this.styles.days, this.wide && this.styles.days_wide, isLiteFocus() && this.styles.days_lite]}
        />
        {children}
      </View>
    );
  }
}

export default withAppearance(PeriodTools, styles);
