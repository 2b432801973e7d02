import { getTimeZone } from '@/foundation/format/clock';
import type { OwnerPath, Records } from '../../rest/records';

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

function zoneIn(country: string | undefined) {
  const here = getTimeZone();
  if (!country) return here;
  // Newer engines have made a function of it.
  const region = new Intl.Locale(`und-${country}`) as Intl.Locale & { timeZones?: string[]; getTimeZones?(): string[] };
  const zones = region.getTimeZones?.() ?? region.timeZones ?? [];
  return zones.includes(here) ? here : (MOST[country] ?? zones[0] ?? here);
}

/**
 * By which clocks an account lives: those of its own hours, never of a colleague's. Until it has any, those of its country,
 * which the cloud knows best while it stands there.
 */
export function timeZoneOf(records: Records, owner: OwnerPath): string {
  const [kind, id] = owner.split('/');
  const hours = records.list('schedules', owner).find(({ userId }) => kind === 'users' || !userId);
  if (hours?.timezone) return hours.timezone;
  const business = kind === 'businesses' ? records.get('businesses', Number(id)) : null;
  return zoneIn(business?.businessDetail?.address?.country?.isoCode2);
}
