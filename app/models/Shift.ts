import { Model, type OneOf, twinOf } from './Model';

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

  getSerialized() {
    return new ShiftSerialized(JSON.stringify(this));
  }
}
export class ShiftSerialized extends twinOf(() => Shift) {}
