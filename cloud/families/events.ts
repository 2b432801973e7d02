import type { Family } from '../rest/family';
import { byManager, byStaff } from '../rest/who';

/** Occasions with tickets, and tables and rooms that guests reserve. */
export const events: Family = {
  resources: {
    events: byManager({ list: 'events' }),
    'event-tickets': byManager({ list: 'tickets', parent: 'eventId', refs: { eventId: 'events' } }),
    'event-sessions': byManager({ list: 'sessions', unnamed: true, parent: 'eventId', refs: { eventId: 'events' } }),
    'reservation-spaces': byManager({ list: 'spaces', neededBy: { reservations: 'reservationsSpaceId' } }),
    reservations: byStaff({
      list: 'reservations',
      unnamed: true,
      filters: ['date', 'status', 'reservationsSpaceId'],
      order: ['date'],
      refs: { reservationsSpaceId: 'reservation-spaces' },
    }),
  },
};
