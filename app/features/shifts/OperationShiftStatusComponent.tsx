import { EventType } from '@/foundation/EventManager';
import { formatDateHour } from '@/foundation/format/dates';
import { error } from '@/foundation/logs/errors';
import { textsOf } from '@/foundation/texts/Localization';
import { shift } from '@/foundation/texts/shift';
import { shiftRecords } from '@/foundation/texts/shiftRecords';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';
import { askToClock, type ClockingFrom } from './clock';
import { ShiftManager } from './ShiftManager';

const texts = textsOf(shift, shiftRecords);

interface ShiftStatusProps {
  from: ClockingFrom;
  /** Still asks when her hours begin. */
  hidden?: boolean;
}

/** Whether the member has clocked in, and the way to do so. It asks once when her hours have begun without her. */
class OperationShiftStatusComponent extends ManagedComponent<ShiftStatusProps> {
  private clockPrompted = false;

  override componentDidMount() {
    this.refreshShift();
    this.listen(EventType.USER_LOAD_SOFT, this.refreshShift);
    this.listen(EventType.SHIFT_CLOCK_CHANGED, () => this.forceUpdate());
  }

  /** Without an answer the launcher stays as it was. */
  refreshShift = async () => {
    const shifts = ShiftManager.getInstance();
    try {
      await shifts.loadData();
    } catch (failure) {
      error('OperationShiftStatusComponent/refreshShift', failure);
      return;
    }
    this.forceUpdate();
    if (this.clockPrompted || !shifts.needToClockIn()) return;
    this.clockPrompted = true;
    askToClock(this.props.from);
  };

  override render() {
    const shifts = ShiftManager.getInstance();
    const record = shifts.getShiftRecord();
    if (this.props.hidden || !record || !shifts.getShift()?.clockInClockOut) return null;
    const isOpen = record.isOpen();
    const since = isOpen && texts.formatString(texts.shift_since, { time: formatDateHour(record.clockInTime) });
    return (
      <Section title={texts.shift_mine}>
        <OptionRowComponent
          icon={isOpen ? 'clock-check-outline' : 'clock-outline'}
          title={isOpen ? texts.shift_close : texts.shift_start}
          subtitle={since || undefined}
          onPress={() => askToClock(this.props.from)}
          testID="operation-launcher-shift"
        />
      </Section>
    );
  }
}

export default withAppearance(OperationShiftStatusComponent);
