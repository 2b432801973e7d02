import { addHours } from 'date-fns/addHours';
import { startOfHour } from 'date-fns/startOfHour';
import { Model, type OneOf, twinOf } from '../Model';

/** Whether the owner can be booked in the period, whatever the weekly hours say. */
export const ScheduleAdjustmentType = {
  AVAILABLE: 'available',
  UNAVAILABLE: 'unavailable',
} as const;
export type ScheduleAdjustmentType = OneOf<typeof ScheduleAdjustmentType>;

export const ScheduleFrequency = {
  NONE: 'none',
  YEARLY: 'yearly',
  MONTHLY: 'monthly',
  WEEKLY: 'weekly',
  DAILY: 'daily',
} as const;
export type ScheduleFrequency = OneOf<typeof ScheduleFrequency>;

/** An exception to weekly hours: a holiday, a late evening, every first Monday. A new one covers the current hour. */
export class ScheduleAdjustment extends Model {
  static override dates = ['startAt', 'endAt', 'finalizeAt'];

  id: number | null = null;
  scheduleId: number | null = null;
  /** Whose day it is; none for the whole business, which may keep the hours of both. */
  userId: number | null = null; // assumed
  reason: string | null = null;
  createdAt: string | null = null;
  /** Of a repeated one, the first time. */
  startAt: Date | null = startOfHour(new Date());
  endAt: Date | null = addHours(this.startAt as Date, 1);
  /** When a repeated one ends for good; never, when it is null. */
  finalizeAt: Date | null = this.endAt && new Date(this.endAt);
  type: ScheduleAdjustmentType | null = ScheduleAdjustmentType.AVAILABLE;
  frequency: ScheduleFrequency | null = ScheduleFrequency.NONE;

  isRepeated() {
    return !!this.frequency && this.frequency !== ScheduleFrequency.NONE;
  }

  isInactive(moment = new Date()) {
    const end = this.isRepeated() ? this.finalizeAt : this.endAt;
    return end !== null && end < moment;
  }

  getSerialized() {
    return new ScheduleAdjustmentSerialized(JSON.stringify(this));
  }
}
export class ScheduleAdjustmentSerialized extends twinOf(() => ScheduleAdjustment) {}
