/*
 * Checks how many tickets are left and how missing amounts of a reservation are read.
 */
import { TandrelEventTicket } from './TandrelEvent';
import { TandrelEventReservation } from './TandrelEventReservation';

/**
 * Each one takes two places of ticket 7, but only the pending and the confirmed one count: 4 sold,
 * so 6 of 10 are left. A quantitySold of 0 is still a count and keeps the reservations out.
 */
const reservations = ['pending', 'confirmed', 'cancelled', 'canceled', 'expired'].map(status =>
  new TandrelEventReservation().deserialize({ status, items: [{ ticketId: 7 }, { ticketId: 7 }, { ticketId: 8 }] }),
);

test.each([
  [{ quantityAvailable: 10, quantitySold: 12 }, 0],
  [{ quantityAvailable: 10, quantitySold: 0 }, 10],
  [{ quantityAvailable: 10 }, 6],
  [{ quantityAvailable: null, quantitySold: 3 }, null],
])('of %j tickets, %s are left', (counts, left) => {
  expect(new TandrelEventTicket().deserialize({ id: 7, ...counts }).getRemaining(reservations)).toBe(left);
});

test('a reservation whose amounts are missing costs nothing', () => {
  const { subtotal, tax, total } = new TandrelEventReservation().deserialize({ subtotal: null, total: '12.50' });
  expect([subtotal, tax, total]).toEqual([0, 0, 12.5]);
});
