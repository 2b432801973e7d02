/*
 * Draws one schedule adjustment as a pressable list row, with an icon and title chosen by its type
 * and grey lines below them. The getter that builds those lines serves both the drawing and the
 * measuring, so the height the row reports follows the text it shows. Dates and the repetition
 * wording come from the helpers in adjustmentDates. Pressing the row hands the adjustment back to
 * whoever built it.
 */
import { Text, View } from 'react-native';
import { formatDateYear, getPrettyTimeSpan } from '@/foundation/format/dates';
import { shownInShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { schedule } from '@/foundation/texts/schedule';
import { type ScheduleAdjustment, ScheduleAdjustmentType } from '@/models/schedules/ScheduleAdjustment';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { heightOfRow, RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';
import { datesOf, frequencyText, wholeDaysOf } from './adjustmentDates';

const texts = textsOf(schedule);

interface AdjustmentRowProps {
  scheduleAdjustment: ScheduleAdjustment;
  /** It is over. */
  inactive: boolean;
  onPress: (adjustment: ScheduleAdjustment) => void;
  testID?: string;
}

/**
 * Used by the container's style and by getSize alike; a padding changed in only one of them would
 * cut off or stretch the row.
 */
const PADDING = 16;
/**
 * Line height of the title and of each line below it, which lets getSize count lines instead of
 * measuring text.
 */
const LINE = 24;

const styles = (colors: Palette) => ({
  container: { flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24, paddingVertical: PADDING },
  texts: { flex: 1 },
  title: { fontFamily: FontFamily.bold, fontSize: 17, lineHeight: LINE, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, lineHeight: LINE, color: colors.secondaryText },
});

/** When, how often and why hours differ from the usual ones. */
class ScheduleAdjustmentComponent extends RowComponent<AdjustmentRowProps> {
  /**
   * Holds one to three lines: when, then repetition and reason where there are any.
   */
  private get lines(): string[] {
    const { scheduleAdjustment } = this.props;
    const { finalizeAt, reason } = scheduleAdjustment;
    const { startAt, endAt } = datesOf(scheduleAdjustment);
    const days = wholeDaysOf(scheduleAdjustment);
    // Whole days show dates without hours. The Set drops a repeated date, so an adjustment for a
    // single day reads as one date, not as the same date twice with a dash.
    const when = days
      ? [...new Set([days.first, days.last].map(formatDateYear))].join(' - ')
      : `${formatDateYear(startAt)}, ${getPrettyTimeSpan(startAt, endAt)}`;
    // Without finalizeAt the second entry is falsy and is filtered out below, which leaves the
    // frequency alone.
    const again = scheduleAdjustment.isRepeated()
      ? [
          frequencyText(scheduleAdjustment.frequency),
          finalizeAt && `${texts.schedule_finalize} ${formatDateYear(shownInShop(finalizeAt))}`,
        ]
      : [];
    // An adjustment that does not repeat joins to an empty string, which goes the same way as a
    // missing reason, so no blank line is counted or drawn.
    return [when, again.filter(Boolean).join(', '), reason].filter((line): line is string => !!line);
  }

  /**
   * The 1 stands for the title. With a date and a reason there are two lines: 2 * 16 + 24 * (1 +
   * 2) = 104.
   */
  getSize() {
    return 2 * PADDING + LINE * (1 + this.lines.length);
  }

  override render() {
    const { scheduleAdjustment, inactive, onPress, testID } = this.props;
    const isOpen = scheduleAdjustment.type === ScheduleAdjustmentType.AVAILABLE;
    return (
      <Touchable
        style={[this.styles.container, { height: heightOfRow(this) }, inactive && { opacity: 0.55 }]}
        onPress={() => onPress(scheduleAdjustment)}
        testID={testID}
      >
        <Icon
          name={isOpen ? 'calendar-plus' : 'calendar-remove'}
          color={isOpen ? this.colors.positive : this.colors.destructive}
        />
        <View style={this.styles.texts}>
          <Text style={this.styles.title} numberOfLines={1}>
            {isOpen ? texts.schedule_open_hours : texts.schedule_closed_hours}
          </Text>
          {this.lines.map(line => (
            <Text key={line} style={this.styles.text} numberOfLines={1}>
              {line}
            </Text>
          ))}
        </View>
        <Icon name="chevron-right" color={this.colors.iconMuted} />
      </Touchable>
    );
  }
}

export default withAppearance(ScheduleAdjustmentComponent, styles);
