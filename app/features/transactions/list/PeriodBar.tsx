/*
 * Hands its props unchanged to the date range control, adding a side margin and, when the
 * appearance is wide, a limit of 480 on its width.
 */
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { DateRange, type Range } from '@/ui/controls/DateRange';

interface PeriodBarProps {
  value: Range;
  onChange: (range: Range) => void;
  testID: string;
}

const styles = () => ({ bar: { marginHorizontal: 24 }, bar_wide: { maxWidth: 480 } });

/** The days that a list is about, below its header. */
class PeriodBar extends BaseComponent<PeriodBarProps> {
  override render() {
    return <DateRange {...this.props} style={[this.styles.bar, this.wide && this.styles.bar_wide]} />;
  }
}

export default withAppearance(PeriodBar, styles);
