/*
 * Names the reasons for denying an Uber Eats order and words the choices for when an order will be
 * ready. Minutes stay plain numbers until they become a label, an option's string value or an ISO
 * time.
 */
import { UberEatsDenyReasonType } from '@/models/orders/Order';
import { textsOf } from '../texts/Localization';
import { uber } from '../texts/uber';
import type { Value } from './displayAttributes';

const texts = textsOf(uber);

/** The key is the member's name: KITCHEN_CLOSED has `uber_eats_deny_reason_kitchen_closed`. */
export const getUberEatsDenyReasonPrettyName = (reason: Value) => {
  // Searches by value to get back the member's name; the empty array lets an unfamiliar reason end
  // as an empty string.
  const [member] = Object.entries(UberEatsDenyReasonType).find(([, value]) => value === reason) ?? [];
  return (member && texts.getString(`uber_eats_deny_reason_${member.toLowerCase()}`)) ?? '';
};

/** The first one is offered by itself. */
export const UBER_EATS_READY_FOR_PICKUP_MINUTES = [15, 20, 25, 30, 40, 50, 60, 75, 90, 120];

export const getUberEatsReadyForPickupLabel = (minutes: number) => {
  if (minutes === 0) return texts.uber_eats_ready_time_now;
  if (minutes < 60) return texts.uber_eats_ready_time_min.replace('%value%', String(minutes));
  // 90 minutes make one whole hour and a rest of 30, so both parts are shown; 120 make two hours
  // and a rest of 0, so the hours stand alone.
  const whole = Math.trunc(minutes / 60);
  const hours =
    whole === 1
      ? texts.uber_eats_ready_time_one_hour
      : texts.uber_eats_ready_time_hours.replace('%value%', String(whole));
  const rest = minutes - 60 * whole;
  return rest === 0
    ? hours
    : texts.uber_eats_ready_time_hr_min.replace('%hours%', hours).replace('%minutes%', String(rest));
};

export const getUberEatsReadyForPickupOptions = () =>
  UBER_EATS_READY_FOR_PICKUP_MINUTES.map(minutes => ({
    title: getUberEatsReadyForPickupLabel(minutes),
    value: String(minutes),
  }));

/** The moment promised, counted from now. */
export const getUberEatsReadyForPickupTime = (minutes: number) => new Date(Date.now() + minutes * 60_000).toISOString();
