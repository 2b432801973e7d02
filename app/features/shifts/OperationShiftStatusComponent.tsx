import { View } from 'react-native';
import { EventType } from '@/foundation/EventManager';
import { textsOf } from '@/foundation/texts/Localization';
import { shift } from '@/foundation/texts/shifts/shift';
import { shiftRecords } from '@/foundation/texts/shifts/shiftRecords';
import type { ShiftEntry } from '@/models/team/Shift';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import Section from '@/ui/parts/Section';
import AttendanceCard from './AttendanceCard';
import { askToClock, type ClockingFrom, handleShiftClock } from './clock';
import { ShiftManager } from './ShiftManager';
import ShiftPrompt from './ShiftPrompt';

const texts = textsOf(shift, shiftRecords);

interface ShiftStatusProps {
  from: ClockingFrom;
  /** Still asks when her hours begin. */
  hidden?: boolean;
}

/** Whether the member has clocked in, and the way to do so. It asks once when her hours have begun without her. */
class OperationShiftStatusComponent extends ManagedComponent<ShiftStatusProps> {
  override componentDidMount() {
    this.listen(EventType.SHIFT_CLOCK_CHANGED, this.showShift);
  }

  private showShift = () => this.forceUpdate();

  /** Whoever ends her shift is asked first: the button stands where people also press by mistake. */
  handleOnPress = (entry?: ShiftEntry) => {
    const { from } = this.props;
    if (ShiftManager.getInstance().getShiftRecord()?.isOpen()) askToClock(from);
    else handleShiftClock(from, entry);
  };

  renderCard() {
    const shifts = ShiftManager.getInstance();
    const record = shifts.getShiftRecord();
    if (this.props.hidden || !record || !shifts.clocks()) return null;
    return (
      <Section title={texts.shift_mine} bare>
        <View style={this.theme.mh16}>
          <AttendanceCard shiftRecord={record} onPress={this.handleOnPress} />
        </View>
      </Section>
    );
  }

  override render() {
    return (
      <>
        {this.renderCard()}
        <ShiftPrompt from={this.props.from} onLoaded={this.showShift} />
      </>
    );
  }
}

export default withAppearance(OperationShiftStatusComponent);
