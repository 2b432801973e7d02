import { type OneOf, twinOf } from '../Model';
import { WEEK_DAYS, WeeklyHours } from '../schedules/WeeklyHours';

/** One window for each weekday, or free entries on each day. */
export const ShiftScheduleType = {
  FIXED: 'fixed', // assumed
  ROTATING: 'rotating', // assumed
} as const;
export type ShiftScheduleType = OneOf<typeof ShiftScheduleType>;

/** Hours as text, such as "08:00". */
export interface ShiftEntry {
  start: string;
  end: string;
}

/** The row of one weekday in the editor of fixed shifts. */
interface ShiftRow {
  startHour: string | null;
  endHour: string | null;
  active: boolean;
}

/** A work shift to which members are bound. */
export class Shift extends WeeklyHours {
  id: number | null = null;
  name: string | null = null;
  scheduleType: ShiftScheduleType | null = null;
  /** The entries of a rotating shift by day; only days that have some. */
  scheduleEntries: Record<string, ShiftEntry[]> | null = null; // assumed: its keys are those of the days
  clockInClockOut: boolean | null = null;
  earlyClockInMinutes: number | null = null;
  lateClockOutGraceMinutes: number | null = null;
  /** After so many minutes an open shift record is ended. */
  killThresholdMinutes: number | null = null;
  freeTimeMinutes: number | null = null;
  requiresCashReconciliation: boolean | null = null;

  isRotating() {
    return this.scheduleType === ShiftScheduleType.ROTATING;
  }

  /** Seven rows, Monday first. */
  loadFromScheduleTimes(rows: readonly ShiftRow[]) {
    WEEK_DAYS.forEach((day, index) => {
      const { startHour, endHour, active } = rows[index];
      this[`${day}Start`] = active ? startHour : null;
      this[`${day}End`] = active ? endHour : null;
    });
  }

  /** The rotating entries that hold the moment; one that ends before it starts runs into the next day. */
  getInRangeEntries(moment: Date): ShiftEntry[] {
    const today = (moment.getDay() + 6) % 7;
    const entriesOf = (day: number) => this.scheduleEntries?.[WEEK_DAYS[day]] ?? [];
    const time = [moment.getHours(), moment.getMinutes()].map(part => String(part).padStart(2, '0')).join(':');
    const runsOvernight = ({ start, end }: ShiftEntry) => end <= start;
    return [
      ...entriesOf((today + 6) % 7).filter(entry => runsOvernight(entry) && time < entry.end),
      ...entriesOf(today).filter(entry => entry.start <= time && (runsOvernight(entry) || time < entry.end)),
    ];
  }

  getSerialized() {
    return new ShiftSerialized(JSON.stringify(this));
  }
}
export class ShiftSerialized extends twinOf(() => Shift) {}
