import { textsOf } from '@/foundation/texts/Localization';
import { reservations } from '@/foundation/texts/reservations';
import { toFiniteNumber } from '../amounts';
import { Customer } from '../customers/Customer';
import { Model, type OneOf } from '../Model';
import type { Currency } from '../places/Currency';
import { ReservationSpace } from './ReservationSpace';

const texts = textsOf(reservations);

/** The last four are final. */
export const ReservationStatus = {
  PENDING: 'pending',
  CONFIRMED: 'confirmed',
  CHECKED_IN: 'checked_in',
  COMPLETED: 'completed',
  CANCELLED: 'cancelled',
  NO_SHOW: 'no_show',
  EXPIRED: 'expired',
} as const;
export type ReservationStatus = OneOf<typeof ReservationStatus>;

/** How a reservation was taken. */
export const ReservationSource = {
  ONLINE: 'online',
  PHONE: 'phone',
  WALK_IN: 'walk-in',
  STAFF: 'staff',
} as const;
export type ReservationSource = OneOf<typeof ReservationSource>;

const MINUTE_MS = 60_000;
/** Whoever sits down later than so long before them would still be eating. */
const AHEAD_MS = 60 * MINUTE_MS;
/** For guests who are late, and then for those who have come and are not seated yet. */
const HELD_MS = 30 * MINUTE_MS;

/** A party that is expected at a table or in another space. */
export class Reservation extends Model {
  static override nested = { reservationsSpace: () => ReservationSpace, customer: () => Customer };
  static override dates = ['reservedAt', 'cancelledAt', 'checkedInAt', 'completedAt', 'createdAt', 'updatedAt'];
  id: number | null = null;
  businessId: number | null = null;
  customerId: number | null = null;
  reservationsSpaceId: number | null = null;
  reservedAt: Date | null = null;
  durationMinutes: number | null = null;
  partySize: number | null = null;
  guestName: string | null = null;
  guestPhone: string | null = null;
  guestEmail: string | null = null;
  notes: string | null = null;
  specialRequests: string | null = null;
  status: ReservationStatus | null = null;
  confirmationCode: string | null = null;
  /** The sale through which the deposit is paid. */
  depositOrderId: number | null = null;
  depositAmount: number | null = null;
  currency: Currency | null = null;
  source: ReservationSource | null = null;
  createdByUserId: number | null = null;
  cancelledAt: Date | null = null;
  cancellationReason: string | null = null;
  checkedInAt: Date | null = null;
  completedAt: Date | null = null;
  createdAt: Date | null = null;
  updatedAt: Date | null = null;
  reservationsSpace: ReservationSpace | null = null;
  customer: Customer | null = null;

  protected override normalize() {
    for (const number of ['partySize', 'durationMinutes', 'depositAmount'] as const)
      this[number] = toFiniteNumber(this[number]);
  }

  endAt() {
    const { reservedAt, durationMinutes } = this;
    return reservedAt && durationMinutes !== null ? new Date(reservedAt.getTime() + durationMinutes * MINUTE_MS) : null;
  }

  /** Its table waits for it. Whoever has arrived is on her way there, however late she came. */
  isAwaited(now: number) {
    const { status, reservedAt, checkedInAt } = this;
    const late = now - Number(status === ReservationStatus.CHECKED_IN ? (checkedInAt ?? reservedAt) : reservedAt);
    const isExpected = status === ReservationStatus.CONFIRMED || status === ReservationStatus.CHECKED_IN;
    return isExpected && late <= HELD_MS && late >= -AHEAD_MS;
  }

  guestLabel() {
    return this.guestName?.trim() || this.customer?.getFullName() || texts.reservations_untitled;
  }

  spaceLabel() {
    return this.reservationsSpace?.name?.trim() || texts.reservations_space;
  }
}
