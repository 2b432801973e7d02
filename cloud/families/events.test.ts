/*
 * Follows tickets from booking to the door through the REST interface of a test service, with one
 * staff member as caller. The service is opened once and shared, so records pile up; each test
 * therefore makes its own event and counts what belongs to that. A reservation is booked, turned
 * into an order, paid, checked in, refunded or called off, and after such steps the tests look at
 * its status and at the seats sold. Where time matters, stored dates are moved, not the clock.
 */
import type { Row } from '../rest/records';
import { openTestRest } from '../rest/testing';

const MINUTE = 60_000;
/**
 * Negative minutes lie in the past, which is how a test makes an event that has begun.
 */
const inMinutes = (minutes: number) => new Date(Date.now() + minutes * MINUTE).toISOString();

let rest: Awaited<ReturnType<typeof openTestRest>>;
let elena: Row;
let guest: Row;
beforeAll(async () => {
  rest = await openTestRest();
  elena = rest.member('Elena');
  [guest] = rest.records.list('customers', rest.owner);
});
afterAll(() => rest.store.close());

/**
 * The parameter has its underscore so that it does not hide the shared rest, whose cafe is needed
 * in the same line.
 */
const path = (rest_: string) => `v1/businesses/${rest.cafe.id}/${rest_}`;
/**
 * Gives the content of the answer. Where a refusal is expected, send is used instead, as its
 * result carries the status and the text.
 */
const ask = (method: string, address: string, body: object = {}) => rest.ask(elena, method, path(address), body);
const send = (method: string, address: string, body: object = {}) => rest.send(elena, method, path(address), body);

/** An event tonight with one kind of ticket. */
async function openEvent({ event = {}, ticket = {} }: { event?: object; ticket?: object } = {}) {
  // It begins in an hour and lasts three, so it is still ahead unless a test passes other dates or
  // moves them later.
  const times = { startDate: inMinutes(60), endDate: inMinutes(240) };
  const { id: eventId } = await ask('POST', 'events', { name: 'Jazz', isPaid: true, ...times, ...event });
  const { id: ticketId } = await ask('POST', `event-tickets?eventId=${eventId}`, {
    name: 'Seat',
    price: 20,
    ...ticket,
  });
  const book = (quantity: number, method: 'ask' | 'send' = 'ask') =>
    rest[method](elena, 'POST', path(`event-reservations?eventId=${eventId}`), {
      customerId: guest.id,
      items: [{ ticketId, quantity }],
    });
  return { eventId, ticketId, book };
}
const read = (id: number) => ask('GET', `event-reservations/${id}`);
/**
 * Looks at the first kind of ticket alone, so it fits events that have just one.
 */
const soldOf = async (eventId: number) => (await ask('GET', `events/${eventId}`)).tickets[0].quantitySold;

async function openOrder(reservation: Row) {
  const { orderId } = await ask('POST', `event-reservations/${reservation.id}/order`);
  return orderId as number;
}
const pay = (orderId: number, amount: number) =>
  rest.ask(elena, 'POST', `v1/users/me/orders/${orderId}/pay-cash`, { tenders: [{ type: 'cash', amount }] });

test('the last seats are sold once, of a kind and of the whole house', async () => {
  // Once 2 of the 3 seats are gone, another 2 are refused with 1 left. When the third is sold, the
  // house of 5 has room for 2, so 3 standing tickets are refused although that kind has no limit
  // of its own.
  const { eventId, book } = await openEvent({ event: { capacity: 5 }, ticket: { quantityAvailable: 3 } });
  await book(2);
  expect(await book(2, 'send')).toMatchObject({ status: 409, text: 'Tickets left: 1' });
  await book(1);
  const other = await ask('POST', `event-tickets?eventId=${eventId}`, { name: 'Standing', price: 5 });
  const items = [{ ticketId: other.id, quantity: 3 }];
  const answer = await send('POST', `event-reservations?eventId=${eventId}`, { customerId: guest.id, items });
  expect(answer).toMatchObject({ status: 409, text: 'Tickets left: 2' });
});

test('tickets are good while their order is paid, and their seats are free once it was given back', async () => {
  const { eventId, book } = await openEvent();
  const reservation = await book(2);
  // Just the first code is taken out here. The second ticket stays unused until the end, where it
  // must be refused after the refund.
  const [{ code }] = reservation.items;
  expect(reservation).toMatchObject({ status: 'pending', total: 40 });
  // Nothing is paid yet, so the door has to turn the code away.
  expect(await send('POST', 'event-tickets/check-in', { code })).toMatchObject({ status: 409 });
  const orderId = await openOrder(reservation);
  // Asking again must lead to the same order; a second one would charge the guest twice.
  expect(await openOrder(reservation)).toBe(orderId);
  expect(await rest.ask(elena, 'GET', `v1/users/me/orders/${orderId}`)).toMatchObject({ total: 40 });
  const feed = `users/${elena.firebaseId}/syncs`;
  // Counts what the member's feed has been told about events, so that the payment can be shown to
  // add exactly one entry.
  const told = () => rest.documents.find({ collection: feed, where: [['entity', '==', 'event']] }).length;
  const before = told();
  await pay(orderId, 40);
  expect(told()).toBe(before + 1);
  expect(await read(reservation.id)).toMatchObject({ status: 'confirmed', orderId });

  // Sent in capitals on purpose: the door has to find a code in either case.
  const first = await ask('POST', 'event-tickets/check-in', { code: code.toUpperCase() });
  // Showing a ticket twice is no error but is reported, so that the door can tell a second guest
  // from the first.
  const second = await ask('POST', 'event-tickets/check-in', { code });
  expect([first.alreadyConfirmed, second.alreadyConfirmed]).toEqual([false, true]);
  // One code lets in one person; the other ticket of the reservation stays open.
  expect(second.reservation.items.map((item: Row) => !!item.checkedInAt)).toEqual([true, false]);

  const [payment] = rest.records.list('transactions', null, { orderId });
  await ask('POST', `transactions/${payment.id}/refund`);
  expect(await read(reservation.id)).toMatchObject({ status: 'cancelled' });
  // The refund frees both seats, also the one whose ticket was already used.
  expect(await soldOf(eventId)).toBe(0);
  expect(await send('POST', 'event-tickets/check-in', { code: reservation.items[1].code })).toMatchObject({
    status: 409,
    text: 'These tickets were canceled',
  });
});

test('an order sells as many tickets as were counted for it, and calling it off frees them', async () => {
  const { eventId, book } = await openEvent();
  const reservation = await book(2);
  const orderId = await openOrder(reservation);
  const order = await rest.ask(elena, 'GET', `v1/users/me/orders/${orderId}`);
  // Cuts the line from 2 tickets to 1, which would leave the order and its reservation at odds,
  // hence the 409.
  const products = order.products.map((line: Row) => ({ ...line, quantity: 1 }));
  const edited = await rest.send(elena, 'PUT', `v1/users/me/orders/${orderId}`, { ...order, products });
  expect(edited.status).toBe(409);
  // Sent with its products unchanged, the order can still be edited: the refusal concerns the
  // count, not the whole order.
  const same = await rest.send(elena, 'PUT', `v1/users/me/orders/${orderId}`, { ...order, notes: 'By the stage' });
  expect(same.status).toBe(200);
  await rest.ask(elena, 'PUT', `v1/users/me/orders/${orderId}/canceled`);
  expect(await read(reservation.id)).toMatchObject({ status: 'cancelled' });
  expect(await soldOf(eventId)).toBe(0);
});

// Each row holds the settings of the event, the status expected and the seats still sold. Without
// payment at the venue, 2 unpaid seats fall back to 0; with it they stay held.
test.each([
  [{ payAtVenue: false }, 'expired', 0],
  [{ payAtVenue: true }, 'pending', 2],
])('once an event with %j has begun, tickets that nobody has paid are %s', async (event, status, sold) => {
  const { eventId, book } = await openEvent({ event });
  const reservation = await book(2);
  const orderId = await openOrder(reservation);
  // Both dates move: the event began an hour ago and the booking was made 90 minutes ago, so it
  // still came before the beginning.
  rest.records.update(rest.records.get('events', eventId)!, { startDate: inMinutes(-60) });
  rest.records.update(rest.records.get('event-reservations', reservation.id)!, { createdAt: inMinutes(-90) });
  expect(await read(reservation.id)).toMatchObject({ status });
  expect(await soldOf(eventId)).toBe(sold);
  // Whoever gets the seat gets it for good.
  await book(1);
  // Read straight from the records after someone else has booked. An expired reservation must have
  // its order canceled by then, so that it cannot be paid for seats that are sold again.
  const { orderStatus } = rest.records.get('orders', orderId)!;
  expect(orderStatus).toBe(sold ? 'in-progress' : 'canceled');
});

test('what people hold tickets for stays, and nobody who pays nothing waits', async () => {
  const { eventId, ticketId, book } = await openEvent({ ticket: { price: 0, quantityAvailable: 4 } });
  expect(await book(3)).toMatchObject({ status: 'confirmed', total: 0 });
  // Three tickets are out. Deleting the event or the kind, or going down to 2 tickets or 2 seats,
  // would each break a promise to someone who holds one.
  const refused = [
    await send('DELETE', `events/${eventId}`),
    await send('DELETE', `event-tickets/${ticketId}?eventId=${eventId}`),
    await send('PUT', `event-tickets/${ticketId}?eventId=${eventId}`, { quantityAvailable: 2 }),
    await send('PUT', `events/${eventId}`, { capacity: 2 }),
  ];
  expect(refused.map(({ status }) => status)).toEqual([409, 409, 409, 409]);
  // A change that leaves the seats alone still goes through.
  expect(await ask('PUT', `events/${eventId}`, { description: 'Two sets' })).toMatchObject({ name: 'Jazz' });
});
