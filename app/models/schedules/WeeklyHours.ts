import { Model } from '../Model';

/** The days, Monday first, as they name the fields of weekly hours. */
export const WEEK_DAYS = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'] as const;

/** When somebody works or something is open, as texts like "08:00". A day that lacks one of its two is a day off. */
export abstract class WeeklyHours extends Model {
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
  /** Where the hours are meant. */
  timezone: string | null = null; // assumed for schedules
}
