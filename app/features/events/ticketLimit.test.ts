/*
 * Checks ticketLimit with a different bound deciding in each case.
 */
import { TandrelEvent } from '@/models/events/TandrelEvent';
import { ticketLimit } from './ticketLimit';

const eventOf = (capacity: number | null, ticket: object) =>
  new TandrelEvent().deserialize({
    capacity,
    tickets: [
      { id: 1, quantitySold: 0, ...ticket },
      { id: 2, quantitySold: 4 },
    ],
  });

// In the last case 10 seats less 4 sold leave 6, and one chosen of ticket 2 leaves 5. The two
// already chosen of ticket 1 do not count against itself.
it.each([
  ['no limit', null, {}, {}, Number.POSITIVE_INFINITY],
  ['the most for one reservation', null, { quantityAvailable: 9, maxPerOrder: 4 }, {}, 4],
  ['what is left', null, { quantityAvailable: 9, quantitySold: 7, maxPerOrder: 4 }, {}, 2],
  ['none at all', null, { maxPerOrder: 0 }, {}, 0],
  ['the seats of the house, beside what else was chosen', 10, { quantityAvailable: 9 }, { 1: 2, 2: 1 }, 5],
])('a ticket is limited by %s', (_, capacity, ticket, chosen, most) => {
  expect(ticketLimit(eventOf(capacity, ticket), 1, chosen)).toBe(most);
});
