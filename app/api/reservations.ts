/*
 * Sends the requests for a business's reservation spaces, its reservations and its free times. A
 * method fills a URL template with the ids through `at`, then gives the address to a request
 * method inherited from ApiCore, together with a reader that shapes the answer. The steps in a
 * reservation's life share one route: postReservationAction puts the name of the step into the
 * address values and reads the answer as a Reservation. The class holds no state of its own.
 */
import { Reservation } from '@/models/reservations/Reservation';
import { ReservationSpace } from '@/models/reservations/ReservationSpace';
import { ApiCore, type Id } from './core/ApiCore';
import { at } from './core/address';
import { nothing, one, tolerantList } from './core/answers';
import { url } from './urls/reservations';

/** Null for an open end, and for all. */
interface ReservationFilter {
  startDate?: string | null;
  endDate?: string | null;
  status?: string | null;
  reservationsSpaceId?: Id;
  /** The newest come first where there may be many. */
  orderDirection?: 'asc' | 'desc';
  limit?: number;
}

interface AvailabilityQuery {
  /** A day, as 2027-03-27. */
  date: string;
  partySize: number;
  /** One of them, else all. */
  reservationsSpaceId?: Id;
  /** As long as is usual for each space, unless given. */
  durationMinutes?: number;
  /** The reservation that is about to move. */
  reservationId?: Id;
}

export interface FreeTime {
  start: string;
  end: string;
  /** Where the party finds room then. */
  reservationsSpaceIds: number[];
}

const readTimes = (body: any): FreeTime[] => {
  // The times may come as a bare array or under `slots`. A null body passes here too, thanks to
  // the optional chaining.
  const found = Array.isArray(body) ? body : body?.slots;
  // Whatever is not an array becomes an empty list, so { slots: null } gives [] and callers can
  // loop without a check. The entries themselves are handed on as they came.
  return Array.isArray(found) ? found : [];
};

/** Tables, rooms and other spaces, and the guests who have reserved them. */
export class ReservationsApi extends ApiCore {
  retrieveReservationSpaces(businessId: Id) {
    return this.get(at(url.BUSINESS_RESERVATION_SPACES, { businessId }), tolerantList(ReservationSpace, 'spaces'));
  }

  retrieveReservationSpace(businessId: Id, spaceId: Id) {
    return this.get(at(url.BUSINESS_RESERVATION_SPACE, { businessId, spaceId }), one(ReservationSpace));
  }

  saveReservationSpace(businessId: Id, spaceId: Id, space: object) {
    // A falsy id (null, undefined, '' or 0) means a new space and posts to the collection; an id
    // such as 12 puts to that one space.
    if (!spaceId) return this.post(at(url.BUSINESS_RESERVATION_SPACES, { businessId }), space, one(ReservationSpace));
    return this.put(at(url.BUSINESS_RESERVATION_SPACE, { businessId, spaceId }), space, one(ReservationSpace));
  }

  deleteReservationSpace(businessId: Id, spaceId: Id) {
    return this.delete(at(url.BUSINESS_RESERVATION_SPACE, { businessId, spaceId }), nothing);
  }

  retrieveReservations(businessId: Id, filter: ReservationFilter = {}) {
    const address = at(url.BUSINESS_RESERVATIONS, { businessId });
    // The filter is spread into a fresh object. Null entries stay in it; none are taken out here.
    return this.get(address, tolerantList(Reservation, 'reservations'), { query: { ...filter } });
  }

  retrieveReservation(businessId: Id, reservationId: Id) {
    return this.get(at(url.BUSINESS_RESERVATION, { businessId, reservationId }), one(Reservation));
  }

  saveReservation(businessId: Id, reservationId: Id, body: object) {
    // The same rule as for spaces: without an id the reservation is created.
    if (!reservationId) return this.post(at(url.BUSINESS_RESERVATIONS, { businessId }), body, one(Reservation));
    const address = at(url.BUSINESS_RESERVATION, { businessId, reservationId });
    // Changes go out as PATCH, where a space uses PUT, so the general `call` is used with the
    // method spelt out.
    return this.call(address, { method: 'PATCH', body }, one(Reservation));
  }

  deleteReservation(businessId: Id, reservationId: Id) {
    return this.delete(at(url.BUSINESS_RESERVATION, { businessId, reservationId }), nothing);
  }

  retrieveReservationAvailability(businessId: Id, query: AvailabilityQuery) {
    return this.get(at(url.BUSINESS_RESERVATION_AVAILABILITY, { businessId }), readTimes, { query: { ...query } });
  }

  // Its life -------------------------------------------------------------------------------------------------------------

  postReservationAction(businessId: Id, reservationId: Id, action: string, body: object = {}) {
    // The body defaults to {}, so a step that has nothing to tell still posts an object.
    return this.post(
      at(url.BUSINESS_RESERVATION_ACTION, { businessId, reservationId, action }),
      body,
      one(Reservation),
    );
  }

  confirmReservation(businessId: Id, reservationId: Id) {
    return this.postReservationAction(businessId, reservationId, 'confirm');
  }
  checkInReservation(businessId: Id, reservationId: Id) {
    return this.postReservationAction(businessId, reservationId, 'check-in');
  }
  completeReservation(businessId: Id, reservationId: Id) {
    return this.postReservationAction(businessId, reservationId, 'complete');
  }
  markReservationNoShow(businessId: Id, reservationId: Id) {
    return this.postReservationAction(businessId, reservationId, 'no-show');
  }
  cancelReservation(businessId: Id, reservationId: Id, cancellationReason: string) {
    // The one step here that sends something in its body; the other four post {}.
    return this.postReservationAction(businessId, reservationId, 'cancel', { cancellationReason });
  }
}
