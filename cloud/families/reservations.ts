/*
 * Ties the requests about reservations and the spaces guests reserve to their handlers, and says
 * who may call each one. Booking, moving and stepping through a reservation are handed to the
 * booking functions, while the spaces carry their own hooks here: one checks and reshapes the
 * settings, one leaves a single default, one refuses removal while guests are expected. The hooks
 * share nothing but the stored records of the owner.
 */
import { Reservation, ReservationStatus as Status } from '@/models/reservations/Reservation';
import { ReservationSpace } from '@/models/reservations/ReservationSpace';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { Refusal } from '../http';
import type { Call } from '../rest/call';
import type { Family } from '../rest/family';
import { announce } from '../rest/feed';
import type { Row } from '../rest/records';
import { byManager, byStaff, inLauncher } from '../rest/who';
import { availability, changeReservation, createReservation, reservationView, takeStep } from './reservations/booking';
import { SHORTEST_INTERVAL } from './reservations/freeTimes';
import { readHours } from './schedules';

type Fields = Record<string, any>;

const COUNTS = [
  ...['capacity', 'defaultDurationMinutes', 'minPartySize', 'maxPartySize'],
  ...['minAdvanceMinutes', 'maxAdvanceDays', 'cancelCutoffMinutes', 'slotIntervalMinutes'],
];

const wrong = (reason: string, message: string, details?: object) =>
  new Refusal(400, `reservation_space/${reason}`, message, details);

function prepareSpace(_: Call, row: Fields) {
  // Absent and null settings pass, and so does 0. A value like 2.5, -1 or the text "4" is refused,
  // so the comparisons below deal with whole numbers only.
  for (const name of COUNTS)
    if (row[name] != null && (!Number.isInteger(row[name]) || row[name] < 0))
      throw wrong('whole', 'Guests, minutes and days are counted whole');
  const { minPartySize, maxPartySize, slotIntervalMinutes, schedule } = row;
  // Equal bounds are allowed, so 4 and 4 makes a space for parties of exactly four. With one bound
  // missing there is nothing to compare.
  if (minPartySize != null && maxPartySize != null && minPartySize > maxPartySize)
    throw wrong('party', 'The smallest party cannot be larger than the largest');
  // A 0 gets past the check for whole numbers but stops here, as does 4, while 5 is accepted. The
  // limit goes along in the details, so the caller can name it.
  if (slotIntervalMinutes != null && slotIntervalMinutes < SHORTEST_INTERVAL)
    throw wrong('interval', 'These times are too close', { minutes: SHORTEST_INTERVAL });
  // Null matters to the free times: a space without a schedule falls back to the hours of its
  // owner.
  return { ...row, schedule: schedule ? readHours(schedule) : null };
}

/** A new reservation proposes one space first. */
function keepOneDefault({ records, owner }: Call, space: Row) {
  // Saving a space that is not the default touches no other, so an owner may also end up with no
  // default at all.
  if (space.isDefault !== true) return;
  for (const other of records.list('reservation-spaces', owner))
    if (other.id !== space.id && other.isDefault === true) records.update(other, { isDefault: false });
}

/** Whoever is still expected keeps her table. */
function requireFree({ records, owner }: Call, { id }: Row) {
  // Only the status counts, not the date. Cancelled, completed and no-show reservations do not
  // hold a space back.
  const waiting = records
    .list('reservations', owner, { reservationsSpaceId: id })
    .some(({ status }) => [Status.PENDING, Status.CONFIRMED, Status.CHECKED_IN].includes(status));
  if (waiting) throw new Refusal(409, 'reservation_space/reserved', 'Guests are still expected here');
}

/** Whoever works with one of these finds the reservations among her applications. */
const entries = [Permission.LAUNCHER_APPOINTMENTS, Permission.LAUNCHER_ORDERS, Permission.LAUNCHER_FINE_DINING];

/** Tables, rooms and other spaces that guests reserve. */
export const reservations: Family = {
  rules: {
    'GET BUSINESS_RESERVATION_AVAILABILITY': inLauncher(entries, byStaff(availability)),
    'POST BUSINESS_RESERVATIONS': byStaff(createReservation),
    'PATCH BUSINESS_RESERVATION': byStaff(changeReservation),
    'PUT BUSINESS_RESERVATION': byStaff(changeReservation),
    'POST BUSINESS_RESERVATION_ACTION': byStaff(takeStep),
  },
  resources: {
    'reservation-spaces': inLauncher(
      entries,
      byManager({
        model: ReservationSpace,
        list: 'spaces',
        fields:
          'name description capacity sortOrder enabled isDefault schedule defaultDurationMinutes slotIntervalMinutes minPartySize maxPartySize minAdvanceMinutes maxAdvanceDays depositRequired depositAmount depositPercent holdMinutes noShowGraceMinutes cancelCutoffMinutes requireStaffConfirm',
        prepare: prepareSpace,
        changed: keepOneDefault,
        // Hours of its own have no number but that of the space.
        compose: () => row => ({ ...row, scheduleId: row.schedule ? row.id : null }),
        requireRemovable: requireFree,
      }),
    ),
    reservations: inLauncher(
      entries,
      byStaff({
        model: Reservation,
        list: 'reservations',
        unnamed: true,
        filters: ['reservedAt as date', 'status', 'reservationsSpaceId'],
        order: ['reservedAt'],
        links: ['reservedAt', 'reservationsSpaceId'],
        compose: reservationView,
        // All other changes have rules of their own.
        changed: (call, { id }) => announce(call, 'reservation', 'deleted', { id }),
      }),
    ),
  },
};
