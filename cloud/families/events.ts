import { TandrelEvent, TandrelEventSession, TandrelEventTicket } from '@/models/events/TandrelEvent';
import { Reservation } from '@/models/reservations/Reservation';
import { ReservationSpace } from '@/models/reservations/ReservationSpace';
import type { Family } from '../rest/family';
import { byManager, byStaff } from '../rest/who';

/** Occasions with tickets, and tables and rooms that guests reserve. */
export const events: Family = {
  resources: {
    events: byManager({ model: TandrelEvent, list: 'events' }),
    'event-tickets': byManager({
      model: TandrelEventTicket,
      list: 'tickets',
      parent: 'eventId',
      refs: { eventId: 'events' },
    }),
    'event-sessions': byManager({
      model: TandrelEventSession,
      list: 'sessions',
      unnamed: true,
      parent: 'eventId',
      refs: { eventId: 'events' },
    }),
    'reservation-spaces': byManager({
      model: ReservationSpace,
      list: 'spaces',
      neededBy: { reservations: 'reservationsSpaceId' },
    }),
    reservations: byStaff({
      model: Reservation,
      list: 'reservations',
      unnamed: true,
      filters: ['date', 'status', 'reservationsSpaceId'],
      order: ['date'],
      refs: { reservationsSpaceId: 'reservation-spaces' },
    }),
  },
};
