/*
 * Gathers four calendar rows under `professional_mode`. Two of them open the same
 * `Screens.SCHEDULE` and differ by `entityType`, 'business' for opening hours and 'user' for
 * working hours, so the parameter must stay with its row.
 */
import { appointment } from '@/foundation/texts/appointment';
import { calendar } from '@/foundation/texts/calendar';
import { schedule } from '@/foundation/texts/schedule';
import { Screens } from '@/shell/navigation/Screens';
import { optionsWith, screen, section } from '../setting';

const option = optionsWith(appointment, calendar, schedule);

export const calendarSection = section(
  'calendar',
  'settings_calendar',
  'calendar-outline',
  ['professional_mode'],
  option('appointments', 'appointment_settings', 'calendar-check-outline', screen(Screens.APPOINTMENT_SETTINGS), {
    subtitleKey: 'appointment_settings_text',
    conditions: ['administrator'],
    // Keys are checked against `settings` and the three families bound above, so a title from
    // another family does not compile here.
    inside: () => [
      'appointment_initial_monday',
      'appointment_delay',
      'appointment_hide',
      'appointment_close_order',
      'appointment_survey',
      'appointment_phone',
      'appointment_phone_check',
      'appointment_auto_approve',
      'appointment_blocks',
    ],
  }),
  option(
    'opening_hours',
    'schedule_title_business',
    'store-clock-outline',
    screen(Screens.SCHEDULE, { entityType: 'business' }),
    {
      wordsKey: 'schedule_hours_blocked',
      // Set on the business row alone: both schedule rows share `wordsKey`, but this title leads
      // to opening hours and not to working hours.
      inside: () => ['schedule_events'],
      conditions: ['administrator', 'business_entity'],
    },
  ),
  option('calendar_sync', 'calendar_sync_title', 'calendar-sync-outline', screen(Screens.CALENDAR_SYNC_SETTINGS), {
    subtitleKey: 'calendar_sync_subtitle',
  }),
  option('working_hours', 'schedule_title', 'account-clock-outline', screen(Screens.SCHEDULE, { entityType: 'user' }), {
    wordsKey: 'schedule_hours_blocked',
  }),
);
