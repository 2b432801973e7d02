import { toAmount } from '../amounts';
import { Customer } from '../customers/Customer';
import { Model, type OneOf } from '../Model';
import type { Currency } from '../places/Currency';
import { TandrelEvent, TandrelEventSession, TandrelEventTicket } from './TandrelEvent';

/** The server also writes "canceled". */
export const EventReservationStatus = {
  /** Still to be paid. */
  PENDING: 'pending',
  CONFIRMED: 'confirmed',
  CANCELLED: 'cancelled',
  EXPIRED: 'expired',
} as const;
export type EventReservationStatus = OneOf<typeof EventReservationStatus>;

/** One ticket. Its status is "confirmed" once its holder has come in. */
export class TandrelEventReservationItem extends Model {
  static override nested = { ticket: () => TandrelEventTicket };
  static override dates = ['checkedInAt'];
  id: number | null = null;
  ticketId: number | null = null;
  ticket: TandrelEventTicket | null = null;
  price = 0;
  status: EventReservationStatus | null = null;
  code: string | null = null;
  /** When its holder has come in. */
  checkedInAt: Date | null = null;

  protected override normalize() {
    this.price = toAmount(this.price);
  }
}

/** The tickets that a customer bought together. */
export class TandrelEventReservation extends Model {
  static override nested = {
    customer: () => Customer,
    items: () => TandrelEventReservationItem,
    event: () => TandrelEvent,
    eventSession: () => TandrelEventSession,
  };
  static override dates = ['createdAt'];
  id: number | null = null;
  eventId: number | null = null;
  status: EventReservationStatus | null = null;
  customer: Customer | null = null;
  currency: Currency | null = null;
  subtotal = 0;
  discount = 0;
  tax = 0;
  total = 0;
  items: TandrelEventReservationItem[] | null = null;
  /** The sale through which it is paid, once there is one. */
  orderId: number | null = null;
  event: TandrelEvent | null = null;
  eventSession: TandrelEventSession | null = null;
  createdAt: Date | null = null;

  protected override normalize() {
    for (const amount of ['subtotal', 'discount', 'tax', 'total'] as const) this[amount] = toAmount(this[amount]);
  }

  /** The places it takes of a kind of ticket; none once it is cancelled or has expired. */
  countTickets(ticketId: number | null) {
    const { CANCELLED, EXPIRED } = EventReservationStatus;
    if ([CANCELLED, 'canceled', EXPIRED].includes(this.status ?? '')) return 0;
    return (this.items ?? []).filter(item => item.ticketId === ticketId).length;
  }
}
