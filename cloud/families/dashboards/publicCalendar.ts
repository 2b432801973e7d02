/*
 * Answers with the working hours of one member of a business and the services ahead of her. The
 * code in the path leads to the user, and the user to an active membership, which must be that of
 * a provider before any hours or services are read.
 */
import { WEEK_DAYS } from '@/models/schedules/WeeklyHours';
import { missing } from '../../rest/call';
import type { Rules } from '../../rest/family';
import { shown } from '../../rest/shown';
import { type Answer, byAnybody } from '../../rest/who';
import { OVER } from '../orders/schedule';
import { hoursOf, todayOf } from './openingHours';

/** When somebody works and when she is taken; never by whom. */
const fields = {
  today: shown('status start end workingDays'),
  services: shown('id status reservationDate', { serviceItems: shown('duration') }),
  schedule: shown(`timezone ${WEEK_DAYS.flatMap(day => [`${day}Start`, `${day}End`]).join(' ')}`),
};

const readCalendar: Answer = ({ records, owner, params }) => {
  const [user] = records.list('users', 'system', { code: params.userCode });
  const [member] = user ? records.list('business-users', owner, { userId: user.id, status: 'active' }) : [];
  // An unknown code, no active membership and a member who is no provider all end in the same
  // refusal.
  if (!member?.provider) throw missing();
  // The period has no end, and a service that began before this moment is left out.
  const ahead = {
    professionalUserId: user.id,
    status: { not: OVER },
    reservationDate: { from: new Date().toISOString() },
  };
  return {
    today: todayOf(records, owner, user.id),
    services: records.find('services', owner, { where: ahead, order: 'reservationDate' }),
    schedule: hoursOf(records, owner, user.id) ?? {},
  };
};

export const publicCalendarRules: Rules = {
  'GET BUSINESS_USER_CALENDAR_PROFESSIONAL_PUBLIC': byAnybody(fields, readCalendar),
};
