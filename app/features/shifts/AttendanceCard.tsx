/*
 * Draws one attendance record as a card in one of three shapes, chosen by its status: at work,
 * gone home, or anything else, such as still to come or absent. While the record is open, a timer
 * redraws the card once a second, and elapsed time and progress are worked out anew from the
 * current time at each drawing. Mounting and updating both pass through watch, which brings the
 * timer in line with the record in the props. A press is only reported through onPress; clocking
 * itself is left to the owner of the card.
 */
import { Text, View } from 'react-native';
import { underWhite } from '@/foundation/format/colors';
import {
  formatDateDayHour,
  formatDateHour,
  getCountTimeDifference,
  timeDifferenceMinutes,
} from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import type { ColorKey, Palette } from '@/foundation/palette';
import { Timer } from '@/foundation/Timer';
import { textsOf } from '@/foundation/texts/Localization';
import { shift } from '@/foundation/texts/shifts/shift';
import { shiftCard } from '@/foundation/texts/shifts/shiftCard';
import { shiftRecords } from '@/foundation/texts/shifts/shiftRecords';
import type { ShiftEntry } from '@/models/team/Shift';
import { type ShiftRecord, ShiftRecordStatus } from '@/models/team/ShiftRecord';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';
import { ShiftManager } from './ShiftManager';
import { spellHours } from './weekHours';

const texts = textsOf(shift, shiftCard, shiftRecords);

interface AttendanceProps {
  shiftRecord: ShiftRecord;
  /** Clocks in or out; with hours that she has picked, where there are several. */
  onPress: (entry?: ShiftEntry) => void;
}

const styles = (colors: Palette) => ({
  card: {
    ...theme(colors).elevation2,
    gap: 16,
    padding: 16,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
  header: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  badge: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center', borderRadius: 12 },
  texts: { flex: 1 },
  title_text: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  quiet_text: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  elapsed_text: { fontFamily: FontFamily.bold, fontSize: 24, color: colors.primaryText },
  track: { height: 8, backgroundColor: colors.thirdContent, borderRadius: 4, overflow: 'hidden' },
  bar: { height: 8, backgroundColor: colors.positive, borderRadius: 4 },
  span: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  span_text: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
});

/** Hours, minutes and seconds since she came; whoever forgot to leave sees more than a day. */
export function elapsedSince(clockIn: Date | null, now = new Date()): string {
  // Days are folded into the hours, so one day and two hours read 24 * 1 + 2 = 26. The sum is
  // padded to two digits here, whereas minutes and seconds are joined just as they come.
  const { days, hours, minutes, seconds } = getCountTimeDifference(clockIn, now, true);
  return [String(24 * Number(days) + Number(hours)).padStart(2, '0'), minutes, seconds].join(':');
}

/** How much of her hours is worked, from 0 to 1. */
export function progressOf(record: ShiftRecord, now = new Date()): number {
  // Planned time runs from when she came, not from when she should have. Coming at 10:00 to hours
  // that end at 17:00 leaves 420 minutes, so the bar starts empty even for latecomers.
  // Extraordinary work has no planned end to measure against and counts as 0.
  const planned = record.isExtraordinary() ? 0 : timeDifferenceMinutes(record.clockInTime, record.scheduledEndTime);
  // Also keeps the division below from a zero or negative divisor, as when she comes after her
  // hours have ended; such a record counts as complete.
  if (planned <= 0) return 1;
  // With 420 minutes planned, 210 worked give 0.5, and 525 give 1.25, which is cut to 1 so that
  // the bar does not outgrow its track.
  return Math.min(1, Math.max(0, timeDifferenceMinutes(record.clockInTime, now) / planned));
}

/** Whether a member is at work, for how long, and the way to come or to go. */
class AttendanceCard extends BaseComponent<AttendanceProps> {
  /**
   * Set exactly while the card is ticking: watch takes its presence as the sign that a timer
   * already runs.
   */
  private timer: Timer | null = null;

  override componentDidMount() {
    this.watch();
  }

  /**
   * Runs after each tick too, since forceUpdate is an update like any other.
   */
  override componentDidUpdate() {
    this.watch();
  }

  /**
   * Without this the timer would outlive the card and go on asking it to redraw.
   */
  override componentWillUnmount() {
    this.timer?.release();
  }

  private watch() {
    // Nothing to do when an open record has its timer or any other has none. This also ends the
    // round of tick, update and watch; otherwise each tick would replace the timer that caused it.
    if (this.props.shiftRecord.isOpen() === !!this.timer) return;
    this.timer?.release();
    // Past the check above, the record has either just opened, which needs a new timer, or is no
    // longer open, and then the field goes back to null.
    this.timer = this.props.shiftRecord.isOpen() ? new Timer(1000, () => this.forceUpdate()) : null;
    this.timer?.start();
  }

  /**
   * Elapsed time is passed for open records alone; without it the right side of the header stays
   * empty.
   */
  renderHeader(icon: string, color: ColorKey, title: string, subtitle: string, elapsed?: string) {
    return (
      <View style={this.styles.header}>
        <View style={[this.styles.badge, { backgroundColor: underWhite(this.colors[color], 'marks') }]}>
          <Icon name={icon} color={this.colors.textOnDark} />
        </View>
        <View style={this.styles.texts}>
          <FitText style={this.styles.title_text}>{title}</FitText>
          <FitText style={this.styles.quiet_text}>{subtitle}</FitText>
        </View>
        {elapsed && <Text style={this.styles.elapsed_text}>{elapsed}</Text>}
      </View>
    );
  }

  renderSpan({ scheduledStartTime, scheduledEndTime }: ShiftRecord) {
    // Extraordinary work and rotating hours not yet picked may have no planned start; the row is
    // then left out.
    if (!scheduledStartTime) return null;
    return (
      <View style={this.styles.span}>
        <Text style={this.styles.span_text}>{formatDateHour(inShop(scheduledStartTime))}</Text>
        <Icon name="arrow-right" color={this.colors.iconSecondary} />
        <Text style={this.styles.span_text}>{formatDateHour(inShop(scheduledEndTime))}</Text>
      </View>
    );
  }

  /**
   * The title doubles as the key because renderWaiting may put several of these buttons in one
   * array. The start of the entry tells them apart in tests: 08:00 gives shift-clock-08:00, no
   * entry gives shift-clock.
   */
  renderAction(title: string, entry?: ShiftEntry) {
    const { shiftRecord, onPress } = this.props;
    const { background_destructive, background_positive } = this.theme;
    return (
      <ButtonComponent
        key={title}
        title={title}
        buttonStyle={shiftRecord.isOpen() ? background_destructive : background_positive}
        onPress={() => onPress(entry)}
        testID={`shift-clock${entry ? `-${entry.start}` : ''}`}
      />
    );
  }

  renderOpen(record: ShiftRecord) {
    const isExtra = record.isExtraordinary();
    // Extraordinary work shows the day beside the hour, as there are no planned hours from which
    // to tell it.
    const time = isExtra ? formatDateDayHour(inShop(record.clockInTime)) : formatDateHour(inShop(record.clockInTime));
    return (
      <>
        {this.renderHeader(
          'progress-clock',
          'positive',
          isExtra ? texts.shift_result_extraordinary : texts.shift_status_open,
          texts.formatString(texts.shift_since, { time }),
          elapsedSince(record.clockInTime),
        )}
        {!isExtra && (
          <View style={this.styles.track}>
            <View style={[this.styles.bar, { width: `${100 * progressOf(record)}%` }]} />
          </View>
        )}
        {this.renderSpan(record)}
        {this.renderAction(texts.shift_close)}
      </>
    );
  }

  /**
   * Once she has gone home, the button offers extraordinary work and passes no entry.
   */
  renderClosed(record: ShiftRecord) {
    const hours = `${formatDateHour(inShop(record.clockInTime))} – ${formatDateHour(inShop(record.clockOutTime))}`;
    const worked = `${hours} · ${record.getPrettyWorkedTime()}`;
    return (
      <>
        {this.renderHeader('check', 'positiveDark', texts.shift_status_closed, worked)}
        {this.renderAction(texts.shift_open_extraordinary)}
      </>
    );
  }

  renderWaiting(record: ShiftRecord) {
    const isAbsent = record.isAbsent();
    // Empty for shifts that do not rotate; for those, a planned start in the record is what makes
    // her expected.
    const entries = ShiftManager.getInstance().getClockPickEntries();
    // Decides both the subtitle and the title of a single button. Two or more entries get a button
    // each, so she picks; a lone entry is passed on without asking, and with none onPress receives
    // undefined.
    const isExpected = record.scheduledStartTime !== null || entries.length > 0;
    return (
      <>
        {this.renderHeader(
          isAbsent ? 'close' : 'timer-sand',
          isAbsent ? 'aux07' : 'aux04',
          isAbsent ? texts.shift_status_absent : texts.shift_status_none,
          isExpected ? texts.shift_current : texts.shift_unavailable,
        )}
        {this.renderSpan(record)}
        {entries.length > 1
          ? entries.map(entry => this.renderAction(spellHours(entry), entry))
          : this.renderAction(isExpected ? texts.shift_start : texts.shift_open_extraordinary, entries[0])}
      </>
    );
  }

  override render() {
    const { shiftRecord } = this.props;
    // Only OPEN and CLOSED are named below, so any other status falls through to the waiting card.
    const { status } = shiftRecord;
    return (
      <View style={this.styles.card} testID="shift-card">
        {status === ShiftRecordStatus.OPEN
          ? this.renderOpen(shiftRecord)
          : status === ShiftRecordStatus.CLOSED
            ? this.renderClosed(shiftRecord)
            : this.renderWaiting(shiftRecord)}
      </View>
    );
  }
}

export default withAppearance(AttendanceCard, styles);
