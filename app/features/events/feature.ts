/*
 * Ties the names of the business screens for events to functions that import their views. A view's
 * module is asked for when its function is called, not when this map is loaded, and each view must
 * be its module's default export.
 */
import { Screens } from '@/shell/navigation/Screens';

export const events = {
  screens: {
    business: {
      [Screens.EVENT_LIST]: () => import('./EventListView'),
      [Screens.EVENT_DETAIL]: () => import('./EventDetailView'),
      [Screens.EVENT_EDIT]: () => import('./EventEditView'),
      [Screens.EVENT_SESSION_EDIT]: () => import('./EventSessionEditView'),
      [Screens.EVENT_TICKET_EDIT]: () => import('./EventTicketEditView'),
      [Screens.EVENT_RESERVATION_CREATE]: () => import('./EventReservationCreateView'),
      [Screens.EVENT_RESERVATION_DETAIL]: () => import('./EventReservationDetailView'),
      [Screens.EVENT_RESERVATIONS_TRAY]: () => import('./EventReservationsTrayView'),
      [Screens.EVENT_DOOR]: () => import('./EventDoorView'),
    },
  },
};
