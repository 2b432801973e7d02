/*
 * Turns the query of a request into a period of two ISO moments, either from two given dates or
 * from a named segment. A segment is worked out in days on the owner's clock and only then turned
 * into moments.
 */
import { endOfDay, startOfDay } from '@/foundation/format/dates';
import { daysOfSegment } from '@/foundation/format/periods';
import { beginsWeekOnMonday } from '@/models/places/Country';
import { Refusal } from '../../http';
import type { Call } from '../../rest/call';
import { clockOf } from '../../rest/clocks';
import type { Period } from '../../rest/KeptDays';
import { currencyOf } from '../orders/save';

export function periodOf({ query }: Call): Period {
  const [from, to] = ['dateFrom', 'dateTo'].map(end => new Date(query.get(end) ?? ''));
  // A missing end is read as an empty string, which gives an invalid date whose time is NaN, so
  // both ends are required.
  if (![from, to].every(date => date.getTime())) throw new Refusal(400, 'request/period', 'This period cannot be read');
  return { from: from.toISOString(), to: to.toISOString() };
}

/**
 * A stored false counts as a choice; only null or undefined falls back to the currency.
 */
export const startsOnMonday = ({ records, owner }: Call) =>
  records.list('entity-options', owner)[0]?.initialMonday ?? beginsWeekOnMonday(currencyOf(records, owner));

export function segmentOf(call: Call): Period {
  const clock = clockOf(call.records, call.owner);
  const [first, last] = daysOfSegment(call.query.get('segment'), startsOnMonday(call), startOfDay(clock.shown()));
  return { from: clock.momentOf(first), to: clock.momentOf(endOfDay(last)) };
}
