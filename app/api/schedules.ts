import { session } from '@/foundation/session';
import { WebPresence, WebPresenceButton } from '@/models/presence/WebPresence';
import { Schedule } from '@/models/schedules/Schedule';
import { ScheduleAdjustment } from '@/models/schedules/ScheduleAdjustment';
import { ApiCore, type Id } from './core/ApiCore';
import { type Address, at, atOwner, type OwnerTemplate, type OwnerValues } from './core/address';
import { list, nothing, one, simple } from './core/answers';
import { pick } from './core/wire';
import { url } from './urls/schedules';

const presenceRecord = (presence: WebPresence) =>
  pick(
    presence,
    'facebook',
    'instagram',
    'twitter',
    'tiktok',
    'whatsapp',
    'youtube',
    'catalogEnabled',
    'catalogTheme',
    'allowPaymentStore',
    'allowProductDelivery',
    'allowServiceDelivery',
    'allowCancellationProtection',
    'protectionFixedFee',
    'protectionPercentageFee',
  );
const buttonRecord = (button: WebPresenceButton) => pick(button, 'label', 'url', 'webPresenceId');

/** A colleague's hours are reached through the business, one's own and those of the business directly. */
function buildScheduleUrl<Template extends OwnerTemplate>(own: Template, values: OwnerValues<Template>): Address {
  const { userId, businessId } = values as { userId: Id; businessId: Id };
  const me = session().getUser()?.id;
  const isColleagues = me && userId && businessId && Number(userId) !== Number(me);
  return isColleagues ? at(own.replace('v1/', 'v1/businesses/:businessId/'), values) : atOwner(own, values);
}

/** When people and businesses work, and what the public sees of them. */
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
    return this.get(address, list(ScheduleAdjustment, 'scheduleAdjustments'));
  }

  createScheduleAdjustment(userId: Id, businessId: Id, scheduleId: Id, adjustment: ScheduleAdjustment) {
    const address = buildScheduleUrl(url.SCHEDULE_USER_ADJUSTMENT_CREATE, { userId, businessId, scheduleId });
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

  // The public page ----------------------------------------------------------------------------------------------------

  retrieveWebPresence(userId: Id, businessId: Id) {
    return this.get(atOwner(url.PRESENCES_USERS_RETRIEVE, { userId, businessId }), one(WebPresence));
  }

  createWebPresenceName(userId: Id, businessId: Id, webName: string) {
    return this.post(atOwner(url.PRESENCES_USERS_CREATE_NAME, { userId, businessId }), { webName }, one(WebPresence));
  }

  updateWebPresenceName(userId: Id, businessId: Id, webName: string) {
    return this.put(atOwner(url.PRESENCES_USERS_UPDATE_NAME, { userId, businessId }), { webName }, one(WebPresence));
  }

  updateWebPresence(userId: Id, businessId: Id, webPresenceId: Id, presence: WebPresence) {
    const address = atOwner(url.PRESENCES_USERS_UPDATE, { userId, businessId, webPresenceId });
    return this.put(address, presenceRecord(presence), one(WebPresence));
  }

  createWebPresenceButton(userId: Id, businessId: Id, webPresenceId: Id, button: WebPresenceButton) {
    const address = atOwner(url.PRESENCES_USERS_BUTTON_CREATE, { userId, businessId, webPresenceId });
    return this.post(address, buttonRecord(button), one(WebPresenceButton));
  }

  updateWebPresenceButton(
    userId: Id,
    businessId: Id,
    webPresenceId: Id,
    webPresenceButtonId: Id,
    button: WebPresenceButton,
  ) {
    const values = { userId, businessId, webPresenceId, webPresenceButtonId };
    return this.put(atOwner(url.PRESENCES_USERS_BUTTON_UPDATE, values), buttonRecord(button), one(WebPresenceButton));
  }

  deleteWebPresenceButton(userId: Id, businessId: Id, webPresenceId: Id, webPresenceButtonId: Id) {
    const values = { userId, businessId, webPresenceId, webPresenceButtonId };
    return this.delete(atOwner(url.PRESENCES_USERS_BUTTON_DELETE, values), simple);
  }
}
