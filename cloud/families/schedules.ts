import type { Family } from '../rest/family';
import { byManager } from '../rest/who';

/** Days that differ from the weekly hours, and what stands on an account's public page. */
export const schedules: Family = {
  resources: {
    'schedule-adjustments': byManager({
      list: 'scheduleAdjustments',
      unnamed: true,
      parent: 'scheduleId',
      refs: { scheduleId: 'schedules' },
    }),
    'web-presence-buttons': byManager({
      list: 'webPresenceButtons',
      unnamed: true,
      ordered: true,
      parent: 'webPresenceId',
      refs: { webPresenceId: 'web-presences' },
    }),
  },
};
