import { Text, View } from 'react-native';
import { hourText } from '@/foundation/format/clock';
import { dayDifference } from '@/foundation/format/dates';
import { shownInShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { DAY_END_MINUTE } from '@/models/schedules/minuteRanges';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { GridColumn } from '../overlaps';
import { GUTTER } from './HourGrid.styles';

interface Block {
  key: string;
  x: number;
  y: number;
  height: number;
}

type BackgroundProps = { factor: number } & (
  | { kind: 'hours' }
  | {
      kind: 'columns';
      columns: readonly GridColumn[];
      columnWidth: number;
      /** What is closed. */
      blocks: readonly Block[];
      now: Date;
    }
);

const styles = (colors: Palette) => ({
  gutter: { width: GUTTER },
  hour: {
    position: 'absolute',
    right: 8,
    fontFamily: FontFamily.regular,
    fontSize: 12,
    lineHeight: 16,
    color: colors.secondaryText,
  },
  closed: { position: 'absolute', backgroundColor: colors.primaryContent },
  line: { position: 'absolute', left: 0, right: 0, height: 1, backgroundColor: colors.borderContent },
  divider: { position: 'absolute', top: 0, bottom: 0, width: 1, backgroundColor: colors.borderContent },
  now: { position: 'absolute', height: 2, backgroundColor: colors.destructive },
});

const HOURS = Array.from({ length: 24 }, (_, hour) => hour);

/** The same for every day, so drawn once. */
const HourLines = withAppearance(
  class extends BasePureComponent<{ factor: number }> {
    override render() {
      return HOURS.map(hour => <View key={hour} style={[this.styles.line, { top: hour * 60 * this.props.factor }]} />);
    }
  },
  styles,
);

/** What lies under the appointments: the hours, their lines, what is closed, and the present moment. */
class GridBackground extends BasePureComponent<BackgroundProps> {
  renderHours() {
    const { factor } = this.props;
    return (
      <View style={[this.styles.gutter, { height: DAY_END_MINUTE * factor }]} aria-hidden>
        {HOURS.map(hour => (
          <Text key={hour} style={[this.styles.hour, { top: hour * 60 * factor - 8 }]}>
            {hourText(hour, 0)}
          </Text>
        ))}
      </View>
    );
  }

  override render() {
    const { props } = this;
    if (props.kind === 'hours') return this.renderHours();
    const { factor, columns, columnWidth, blocks } = props;
    const now = shownInShop(props.now);
    const minute = now.getHours() * 60 + now.getMinutes();
    return (
      <>
        {blocks
          .filter(({ height }) => height >= 1)
          .map(({ key, x, y, height }) => (
            <View key={key} style={[this.styles.closed, { left: x, top: y, width: columnWidth, height }]} />
          ))}
        <HourLines factor={factor} />
        {columns.map(({ key, date }, place) => (
          <View key={key} style={[this.styles.divider, { left: place * columnWidth }]}>
            {dayDifference(date, now) === 0 && (
              <View style={[this.styles.now, { top: minute * factor, width: columnWidth }]} />
            )}
          </View>
        ))}
      </>
    );
  }
}

export default withAppearance(GridBackground, styles);
