/**
 * Reservation and reservation space paths for one business. An action on a reservation is chosen
 * by the action query parameter, so one template serves different actions.
 */
export const url = {
  BUSINESS_RESERVATIONS: 'v1/businesses/:businessId/reservations',
  BUSINESS_RESERVATION: 'v1/businesses/:businessId/reservations/:reservationId',
  BUSINESS_RESERVATION_ACTION: 'v1/businesses/:businessId/reservations/:reservationId/action?action=:action',
  BUSINESS_RESERVATION_AVAILABILITY: 'v1/businesses/:businessId/reservations/availability',
  BUSINESS_RESERVATION_SPACES: 'v1/businesses/:businessId/reservation-spaces',
  BUSINESS_RESERVATION_SPACE: 'v1/businesses/:businessId/reservation-spaces/:spaceId',
} as const;
