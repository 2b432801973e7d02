/*
 * Checks which words people see for a refused booking: a text of the application where the reason
 * is known, otherwise the server's own.
 */
import { eventServerErrorTitle, reservationServerErrorTitle } from './bookingTitles';
import { ServerError } from './ServerError';

const refused = (reference: string, details?: Record<string, unknown>) =>
  new ServerError(reference, reference, 'The words of the server', details);

it.each([
  ['general/record_not_found', {}, 'This event or ticket no longer exists.'],
  ['event/sold_out', { name: 'Balcony', left: 2 }, '2 left: Balcony'],
  ['event/sold_out', { name: 'Balcony', left: 0 }, 'Sold out: Balcony'],
  ['event/unheard', {}, 'The words of the server'],
])('explains %s with %j', (reference, details, title) => {
  expect(eventServerErrorTitle(refused(reference, details))).toBe(title);
});

// The same reference reads differently for events and reservations.
it('tells a space that is gone from an event', () => {
  expect(reservationServerErrorTitle(refused('general/record_not_found'))).toBe(
    'This reservation or space no longer exists.',
  );
});
