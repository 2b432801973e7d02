/*
 * Maps the reservation screens to functions that import their views, so that a view's module is
 * requested when its function is called, not at startup.
 */
import { Screens } from '@/shell/navigation/Screens';

export const reservations = {
  screens: {
    business: {
      [Screens.RESERVATION_LIST]: () => import('./ReservationListView'),
      [Screens.RESERVATION_DETAIL]: () => import('./ReservationDetailView'),
      [Screens.RESERVATION_EDIT]: () => import('./ReservationEditView'),
      [Screens.RESERVATION_SPACE_LIST]: () => import('./ReservationSpaceListView'),
      [Screens.RESERVATION_SPACE_EDIT]: () => import('./ReservationSpaceEditView'),
    },
  },
};
