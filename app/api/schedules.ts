/*
 * Reads and changes the weekly hours and the adjustments to them, for a person or for a business.
 * What varies is the address: buildScheduleUrl compares the given user with the one in the session
 * and picks the route for a colleague or the direct one. Schedules and adjustments then go through
 * the inherited request methods, and answers are read into models. A user has to be in the session
 * for a colleague to be recognised.
 */
import { session } from '@/foundation/session';
import { Schedule } from '@/models/schedules/Schedule';
import { ScheduleAdjustment } from '@/models/schedules/ScheduleAdjustment';
import { ApiCore, type Id } from './core/ApiCore';
import { type Address, at, atOwner, type OwnerTemplate, type OwnerValues } from './core/address';
import { list, nothing, one } from './core/answers';
import { url } from './urls/schedules';

/** A colleague's hours are reached through the business, one's own and those of the business directly. */
function buildScheduleUrl<Template extends OwnerTemplate>(own: Template, values: OwnerValues<Template>): Address {
  // The cast only tells the compiler that both ids may be looked up; either can be empty at run
  // time.
  const { userId, businessId } = values as { userId: Id; businessId: Id };
  const me = session().getUser()?.id;
  // All three ids must be set. Number makes '7' and 7 the same person: signed in as 7, user 9 in
  // business 3 is a colleague, while user '7' is not, nor is user 9 without a business.
  const isColleagues = me && userId && businessId && Number(userId) !== Number(me);
  // Only the first 'v1/' is replaced, so 'v1/users/:userId' would become
  // 'v1/businesses/:businessId/users/:userId', and the same values fill the added place.
  return isColleagues ? at(own.replace('v1/', 'v1/businesses/:businessId/'), values) : atOwner(own, values);
}

/** When people and businesses work. */
export class SchedulesApi extends ApiCore {
  retrieveSchedule(userId: Id, businessId: Id) {
    return this.get(buildScheduleUrl(url.SCHEDULE_USER_RETRIEVE, { userId, businessId }), one(Schedule));
  }

  createSchedule(userId: Id, businessId: Id, schedule: Schedule) {
    return this.post(buildScheduleUrl(url.SCHEDULE_USER_CREATE, { userId, businessId }), schedule, one(Schedule));
  }

  updateSchedule(userId: Id, businessId: Id, scheduleId: Id, schedule: Schedule) {
    const address = buildScheduleUrl(url.SCHEDULE_USER_UPDATE, { userId, businessId, scheduleId });
    return this.put(address, schedule, one(Schedule));
  }

  deleteSchedule(userId: Id, businessId: Id, scheduleId: Id) {
    return this.delete(atOwner(url.SCHEDULE_USER_DELETE, { userId, businessId, scheduleId }), nothing);
  }

  // Holidays, and hours beside the usual ones --------------------------------------------------------------------------

  retrieveScheduleAdjustments(userId: Id, businessId: Id, scheduleId: Id) {
    const address = buildScheduleUrl(url.SCHEDULE_USER_ADJUSTMENT_RETRIEVE, { userId, businessId, scheduleId });
    // The answer holds the adjustments as a list under `scheduleAdjustments`.
    return this.get(address, list(ScheduleAdjustment, 'scheduleAdjustments'));
  }

  createScheduleAdjustment(userId: Id, businessId: Id, scheduleId: Id, adjustment: ScheduleAdjustment) {
    const address = buildScheduleUrl(url.SCHEDULE_USER_ADJUSTMENT_CREATE, { userId, businessId, scheduleId });
    // The address names the schedule it belongs to, so the adjustment goes out as it is.
    return this.post(address, adjustment, one(ScheduleAdjustment));
  }

  updateScheduleAdjustment(
    userId: Id,
    businessId: Id,
    scheduleId: Id,
    scheduleAdjustmentId: Id,
    adjustment: ScheduleAdjustment,
  ) {
    const values = { userId, businessId, scheduleId, scheduleAdjustmentId };
    return this.put(buildScheduleUrl(url.SCHEDULE_USER_ADJUSTMENT_UPDATE, values), adjustment, one(ScheduleAdjustment));
  }

  deleteScheduleAdjustment(userId: Id, businessId: Id, scheduleId: Id, scheduleAdjustmentId: Id) {
    const values = { userId, businessId, scheduleId, scheduleAdjustmentId };
    return this.delete(buildScheduleUrl(url.SCHEDULE_USER_ADJUSTMENT_DELETE, values), nothing);
  }
}
