import { CalendarDirection } from '@/models/calendar/externalCalendar';
import type { OwnerPath, Records } from '../../rest/records';
import { PRACTICE_CALENDAR } from '../../simulator/practiceCalendar';

/** Whoever holds appointments keeps another calendar, too, which is read as soon as the cloud runs. */
export function createCalendars(records: Records, owner: OwnerPath) {
  const [assignation] = records.list('item-assignations', owner);
  if (!assignation) return;
  const { userId } = assignation;
  records.insert('connected-calendars', `users/${userId}`, {
    ...{ userId, professionalUserId: userId, businessId: Number(owner.split('/')[1]), provider: 'ics' },
    ...{ name: 'Practice', color: '#2B5FC1', direction: CalendarDirection.INBOUND, feedUrl: PRACTICE_CALENDAR },
    ...{ code: null, status: 'active', lastSyncedAt: null, lastError: null, createdAt: new Date().toISOString() },
  });
}
