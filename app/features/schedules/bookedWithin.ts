/*
 * Finds the appointments that a planned closing would collide with. It asks the server for a
 * period wide enough to cover the closing and its repetitions, then keeps the editable
 * appointments whose hours overlap it. Days and hours are reckoned by the clocks of the shop and
 * turned back into moments for the request.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { DashboardsApi } from '@/api/dashboards';
import { startOfDay } from '@/foundation/format/dates';
import { inShop, momentInShop, shownInShop } from '@/foundation/format/shopDays';
import { User } from '@/models/accounts/User';
import type { Business } from '@/models/business/Business';
import type { Service } from '@/models/orders/Service';
import { adjustmentRangeOnDay, clipRangeToDay } from '@/models/schedules/minuteRanges';
import type { ScheduleAdjustment } from '@/models/schedules/ScheduleAdjustment';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** How the server is asked for an account's appointments: those of a business are of everybody in it. */
export const askedFor = (account: User | Business) => {
  const { userId = null, businessId = null } = ApplicationManager.getInstance().getOwner() ?? {};
  // A professional without an id falls back to the user id of the session's owner.
  return account instanceof User
    ? { userId: account.id ?? userId, businessId, options: {} }
    : { userId: null, businessId: account.id, options: { allBusiness: true } };
};

/** Of what repeats without an end so many days are looked at. */
const AHEAD = 366;

const isHit = (adjustment: ScheduleAdjustment, service: Service) => {
  const [start, end] = [service.reservationDate, service.getOriginalEndDate()].map(inShop);
  if (!service.isEditable() || !start || !end) return false;
  const day = startOfDay(start);
  const [closed, busy] = [adjustmentRangeOnDay(adjustment, day), clipRangeToDay(start, end, day)];
  // Touching ends do not collide: with 12:00 - 13:00 closed, an appointment at 13:00 stays out,
  // while one from 12:30 to 13:30 is a hit.
  return closed !== null && busy !== null && closed.start < busy.end && busy.start < closed.end;
};

/** The appointments that are booked in hours which somebody is about to close. */
export async function bookedWithin(account: User | Business, adjustment: ScheduleAdjustment): Promise<Service[]> {
  const { startAt, endAt, finalizeAt } = adjustment;
  if (!startAt || !endAt) return [];
  const dayOn = (days: number) => momentInShop(startOfDay(shownInShop(startAt), days));
  // A request needs an end: a single closing has its own, a repeated one runs to its last day or,
  // lacking that, 366 days on.
  const to = adjustment.isRepeated() ? (finalizeAt ?? dayOn(AHEAD)) : endAt;
  const { userId, businessId, options } = askedFor(account);
  // Starts at the beginning of the day, since an appointment may begin before the closing and run
  // into it.
  const period = { from: dayOn(0).toISOString(), to: to.toISOString(), ...options };
  const api = ConnectionManager.getInstance(DashboardsApi);
  const { services } = await api.retrieveUserProfessionalCalendar(userId, businessId, period);
  return services.filter(service => isHit(adjustment, service));
}
