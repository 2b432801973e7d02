import React from 'react';
import { View } from 'react-native';
import { EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { textsOf } from '@/foundation/texts/Localization';
import { shift } from '@/foundation/texts/shift';
import { shiftRecords } from '@/foundation/texts/shiftRecords';
import type { ShiftEntry } from '@/models/team/Shift';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import Section from '@/ui/parts/Section';
import AttendanceCard from './AttendanceCard';
import { askToClock, type ClockingFrom, handleShiftClock } from './clock';
import { ShiftManager } from './ShiftManager';
import ShiftOptionsSelectorComponent from './ShiftOptionsSelectorComponent';

const texts = textsOf(shift, shiftRecords);

interface ShiftStatusProps {
  from: ClockingFrom;
  /** Still asks when her hours begin. */
  hidden?: boolean;
}

/** Whether the member has clocked in, and the way to do so. It asks once when her hours have begun without her. */
class OperationShiftStatusComponent extends ManagedComponent<ShiftStatusProps> {
  private clockPrompted = false;
  private prompt = React.createRef<InstanceType<typeof ShiftOptionsSelectorComponent>>();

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
    this.prompt.current?.present();
  };

  /** Whoever ends her shift is asked first: the button stands where people also press by mistake. */
  handleOnPress = (entry?: ShiftEntry) => {
    const { from } = this.props;
    if (ShiftManager.getInstance().getShiftRecord()?.isOpen()) askToClock(from);
    else handleShiftClock(from, entry);
  };

  renderCard() {
    const shifts = ShiftManager.getInstance();
    const record = shifts.getShiftRecord();
    if (this.props.hidden || !record || !shifts.getShift()?.clockInClockOut) return null;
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
        <ShiftOptionsSelectorComponent ref={this.prompt} from={this.props.from} />
      </>
    );
  }
}

export default withAppearance(OperationShiftStatusComponent);
