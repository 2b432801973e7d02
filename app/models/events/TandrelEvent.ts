import { toAmount } from '../amounts';
import { Model } from '../Model';
import { Address } from '../places/Address';
import type { TandrelEventReservation } from './TandrelEventReservation';

/** One of the times at which an event takes place. */
export class TandrelEventSession extends Model {
  static override dates = ['startDatetime', 'endDatetime'];
  id: number | null = null;
  startDatetime: Date | null = null;
  endDatetime: Date | null = null;
}

/** A kind of ticket that an event sells. */
export class TandrelEventTicket extends Model {
  id: number | null = null;
  name: string | null = null;
  description: string | null = null;
  price = 0;
  /** Null for no limit. */
  quantityAvailable: number | null = null;
  /** Null when the server does not count them. */
  quantitySold: number | null = null;
  maxPerOrder: number | null = null;
  /** "available" in every ticket that is saved here. */
  status: string | null = null;
  ticketTaxIds: number[] | null = null;

  protected override normalize() {
    this.price = toAmount(this.price);
  }

  /** How many are left, null for no limit. The reservations count where the server does not: all of them are needed. */
  getRemaining(reservations: readonly TandrelEventReservation[] = []) {
    if (this.quantityAvailable === null) return null;
    const sold =
      this.quantitySold ?? reservations.reduce((sum, reservation) => sum + reservation.countTickets(this.id), 0);
    return Math.max(this.quantityAvailable - sold, 0);
  }
}

/** A concert, a class, a fair: something with a date for which a business sells tickets. */
export class TandrelEvent extends Model {
  static override nested = {
    address: () => Address,
    sessions: () => TandrelEventSession,
    tickets: () => TandrelEventTicket,
  };
  static override dates = ['startDate', 'endDate'];
  id: number | null = null;
  name: string | null = null;
  description: string | null = null;
  address: Address | null = null;
  startDate: Date | null = null;
  endDate: Date | null = null;
  /** The most tickets of all kinds together; null for no limit. */
  capacity: number | null = null;
  /** "pending", "in-progress", "completed" or "canceled", which is also written "cancelled". */
  status: string | null = null;
  isPaid: boolean | null = null;
  payAtVenue: boolean | null = null;
  resourceId: number | null = null;
  resourceUrl: string | null = null; // assumed
  sessions: TandrelEventSession[] | null = null;
  tickets: TandrelEventTicket[] | null = null;

  /** The cover, as picture views take it. */
  imageSource() {
    return this.resourceUrl ? { uri: this.resourceUrl } : null;
  }
}
