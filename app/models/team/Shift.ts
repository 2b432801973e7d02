import { Model, type OneOf, twinOf } from '../Model';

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

/** The days, Monday first, as they name the fields of a fixed shift and the entries of a rotating one. */
export const SHIFT_DAYS = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'] as const; // assumed for the entries

/** A work shift to which members are bound. */
export class Shift extends Model {
  id: number | null = null;
  name: string | null = null;
  scheduleType: ShiftScheduleType | null = null;
  monStart: string | null = null;
  monEnd: string | null = null;
  tueStart: string | null = null;
  tueEnd: string | null = null;
  wedStart: string | null = null;
  wedEnd: string | null = null;
  thuStart: string | null = null;
  thuEnd: string | null = null;
  friStart: string | null = null;
  friEnd: string | null = null;
  satStart: string | null = null;
  satEnd: string | null = null;
  sunStart: string | null = null;
  sunEnd: string | null = null;
  /** The entries of a rotating shift by day; only days that have some. */
  scheduleEntries: Record<string, ShiftEntry[]> | null = null;
  timezone: string | null = null;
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
    SHIFT_DAYS.forEach((day, index) => {
      const { startHour, endHour, active } = rows[index];
      this[`${day}Start`] = active ? startHour : null;
      this[`${day}End`] = active ? endHour : null;
    });
  }

  /** The rotating entries that hold the moment; one that ends before it starts runs into the next day. */
  getInRangeEntries(moment: Date): ShiftEntry[] {
    const today = (moment.getDay() + 6) % 7;
    const entriesOf = (day: number) => this.scheduleEntries?.[SHIFT_DAYS[day]] ?? [];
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
