import { getPrettyDuration } from '@/foundation/format/dates';
import { Model, type OneOf, twinOf } from '../Model';

export const ShiftRecordStatus = {
  NONE: 'none', // assumed
  OPEN: 'open', // assumed
  CLOSED: 'closed', // assumed
  ABSENT: 'absent', // assumed
} as const;
export type ShiftRecordStatus = OneOf<typeof ShiftRecordStatus>;

const minuteOf = (date: Date) => Math.floor(date.getTime() / 60_000);
/** As people count who see both times without their seconds. */
const minutesBetween = (start: Date | null, end: Date | null) =>
  start && end ? Math.max(0, minuteOf(end) - minuteOf(start)) : 0;

/** When a member came and went, beside the hours of the shift. */
export class ShiftRecord extends Model {
  static override dates = ['createdAt', 'clockInTime', 'clockOutTime', 'scheduledStartTime', 'scheduledEndTime'];
  id: number | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  shiftId: number | null = null;
  status: ShiftRecordStatus | null = null;
  clockInTime: Date | null = null;
  clockOutTime: Date | null = null;
  /** Both null when the member came outside the schedule. */
  scheduledStartTime: Date | null = null;
  scheduledEndTime: Date | null = null;
  /** As the shift had them when she came: her break, and how much later she may go without having worked longer. */
  freeTimeMinutes: number | null = null;
  lateClockOutGraceMinutes: number | null = null;
  createdAt: Date | null = null;

  isOpen() {
    return this.status === ShiftRecordStatus.OPEN;
  }

  isAbsent() {
    return this.status === ShiftRecordStatus.ABSENT;
  }

  isExtraordinary() {
    return this.clockInTime !== null && this.scheduledStartTime === null;
  }

  getWorkedMinutes() {
    const { clockInTime, clockOutTime, scheduledEndTime } = this;
    const late = minutesBetween(scheduledEndTime, clockOutTime);
    const isInTime = late > 0 && late <= (this.lateClockOutGraceMinutes ?? 0);
    return minutesBetween(clockInTime, isInTime ? scheduledEndTime : (clockOutTime ?? new Date()));
  }

  /** Went home before the hours of the shift were worked. */
  bellowExpectedDuration() {
    const expected = minutesBetween(this.scheduledStartTime, this.scheduledEndTime) - (this.freeTimeMinutes ?? 0);
    return this.clockOutTime !== null && this.getWorkedMinutes() < expected;
  }

  getPrettyWorkedTime() {
    return getPrettyDuration(this.getWorkedMinutes());
  }

  getSerialized() {
    return new ShiftRecordSerialized(JSON.stringify(this));
  }
}
export class ShiftRecordSerialized extends twinOf(() => ShiftRecord) {}
