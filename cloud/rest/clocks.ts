import { getTimeZone, sameTimeIn, shownIn, wholeDaysIn } from '@/foundation/format/clock';
import { writeDay } from '@/foundation/format/readDate';
import { countryAt } from './country';
import type { Period } from './KeptDays';
import type { OwnerPath, Records } from './records';

/** Where most people live in countries with several. */
const MOST: Record<string, string> = {
  au: 'Australia/Sydney',
  br: 'America/Sao_Paulo',
  ca: 'America/Toronto',
  cl: 'America/Santiago',
  es: 'Europe/Madrid',
  mx: 'America/Mexico_City',
  pt: 'Europe/Lisbon',
  us: 'America/New_York',
};

/** Engines take their time to list them, and each sale asks for the clocks of its shop. */
const zones = new Map<string, readonly string[]>();
function zonesOf(country: string) {
  let known = zones.get(country);
  if (!known) {
    // Newer engines have made a function of it.
    const region = new Intl.Locale(`und-${country}`) as Intl.Locale & {
      timeZones?: string[];
      getTimeZones?(): string[];
    };
    zones.set(country, (known = region.getTimeZones?.() ?? region.timeZones ?? []));
  }
  return known;
}

function zoneIn(country: string | undefined) {
  const here = getTimeZone();
  if (!country) return here;
  const there = zonesOf(country);
  return there.includes(here) ? here : (MOST[country] ?? there[0] ?? here);
}

/**
 * By which clocks an account lives: those of its own hours, never of a colleague's. Until it has any, a person lives by those
 * of the business where she works, and all others by those of their country, which the cloud knows best while it stands there.
 */
export function timeZoneOf(records: Records, owner: OwnerPath): string {
  const [kind, id] = owner.split('/');
  const isPerson = kind === 'users';
  const hours = records.fieldsOf('schedules', owner, ['userId', 'timezone']).find(([userId]) => isPerson || !userId);
  if (hours?.[1]) return hours[1];
  const [job] = isPerson ? records.list('business-users', null, { userId: Number(id), status: 'active' }) : [];
  if (job) return timeZoneOf(records, `businesses/${job.businessId}`);
  return zoneIn(countryAt(records, owner)?.isoCode2);
}

/**
 * The clocks of an account. What they show is a date whose day, month and hour are read here as if this machine stood there;
 * records hold moments.
 */
export class Clock {
  constructor(readonly timeZone: string) {}

  private readonly isHere = () => this.timeZone === getTimeZone();

  /** What they show now, or have shown at that moment. */
  shown(moment: Date | string | number = new Date()): Date {
    const date = new Date(moment);
    return this.isHere() ? date : shownIn(this.timeZone, date);
  }

  /** When they show this. */
  momentOf(shown: Date): string {
    return (this.isHere() ? shown : sameTimeIn(this.timeZone, shown)).toISOString();
  }

  /** The day that it is there, as days without a time are written. */
  dayOf(moment?: Date | string | number): string {
    return writeDay(this.shown(moment))!;
  }

  /** Some whole days, counted from the one that it is there: -1 is yesterday. */
  days(first = 0, last = 0, moment: Date | string | number = new Date()): Period {
    const { from, to } = wholeDaysIn(this.timeZone, new Date(moment), first, last);
    return { from: from.toISOString(), to: to.toISOString() };
  }

  /** So many months up to that of a moment, oldest first, each with its first moment and that of the next one. */
  months(count: number, moment?: Date | string | number) {
    const until = this.shown(moment);
    const start = (ago: number) => new Date(until.getFullYear(), until.getMonth() - ago, 1);
    return Array.from({ length: count }, (_, at) => {
      const [first, next] = [start(count - 1 - at), start(count - 2 - at)];
      return { month: writeDay(first)!.slice(0, 7), from: this.momentOf(first), next: this.momentOf(next) };
    });
  }
}

export const clockOf = (records: Records, owner: OwnerPath) => new Clock(timeZoneOf(records, owner));
