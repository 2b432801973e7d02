import { ConnectionManager } from '@/api/ConnectionManager';
import { SchedulesApi } from '@/api/schedules';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { startOfDay } from '@/foundation/format/dates';
import { momentInShop, nowInShop } from '@/foundation/format/shopDays';
import type { User } from '@/models/accounts/User';
import type { Business } from '@/models/business/Business';
import { Schedule } from '@/models/schedules/Schedule';
import { ScheduleAdjustment, ScheduleAdjustmentType } from '@/models/schedules/ScheduleAdjustment';
import { WEEK_DAYS } from '@/models/schedules/WeeklyHours';
import { findHours, ownerIds } from './scheduleOwner';

const allDay = () =>
  new Schedule().copyWith(
    Object.fromEntries(WEEK_DAYS.flatMap(day => [`${day}Start`, `${day}End`]).map(hour => [hour, '00:00'])),
  );

/** Somebody goes home ill, or does not come at all: what is left of the day takes no more appointments. */
export async function closeDay(account: User | Business, day: Date) {
  const api = ConnectionManager.getInstance(SchedulesApi);
  const { userId, businessId } = ownerIds(account);
  // Where nobody keeps hours people work all the time, and go on to do so on all other days.
  const schedule = (await findHours(account)) ?? (await api.createSchedule(userId, businessId, allDay()));
  const now = nowInShop();
  const closed = new ScheduleAdjustment().copyWith({
    type: ScheduleAdjustmentType.UNAVAILABLE,
    startAt: momentInShop(now > day ? now : startOfDay(day)),
    endAt: momentInShop(startOfDay(day, 1)),
    finalizeAt: null,
  });
  const scheduleAdjustment = await api.createScheduleAdjustment(userId, businessId, schedule.id, closed);
  const change = { action: EventAction.CREATE, scheduleAdjustment };
  EventManager.getInstance().dispatchEvent(EventType.SCHEDULE_ADJUSTMENT_CHANGED, change);
}
