/*
 * Gives the title that the detail screen and the list's groups share. Whatever is neither outbound
 * nor both gets the inbound title, so a further direction would too.
 */
import { calendar } from '@/foundation/texts/calendar';
import { textsOf } from '@/foundation/texts/Localization';
import { CalendarDirection } from '@/models/calendar/externalCalendar';

const texts = textsOf(calendar);

/** Whether a calendar is read, published or both. */
export function titleOfDirection(direction: CalendarDirection) {
  if (direction === CalendarDirection.OUTBOUND) return texts.calendar_sync_outbound_title;
  return direction === CalendarDirection.BOTH ? texts.calendar_sync_direction_both : texts.calendar_sync_inbound_title;
}
