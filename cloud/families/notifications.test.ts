/*
 * Checks who is told what when appointments, orders, memberships and card payments change. The
 * tests share one test café and four people: Elena, Aisha and Tom of the team, and Gus, who starts
 * outside it. People act through the API, and the tests then read the titles behind somebody's
 * bell or the documents meant for devices. Messages are archived after each test, but orders,
 * settings and changed records stay for the tests that follow.
 */
import { addDays, isMonday, setHours, startOfDay } from 'date-fns';
import type { Condition } from '@/platform/backend/contract';
import type { Row } from '../rest/records';
import { openTestRest } from '../rest/testing';
import { countryOf } from './accounts/references';

let rest: Awaited<ReturnType<typeof openTestRest>>;
let elena: Row;
let aisha: Row;
let tom: Row;
let gus: Row;

beforeAll(async () => {
  rest = await openTestRest();
  [elena, aisha, tom] = ['Elena', 'Aisha', 'Tom'].map(rest.member);
  // The language decides the words of what Gus is told: the titles expected for him further down
  // are Spanish.
  const userDetail = { language: 'es' };
  gus = rest.records.insert('users', 'system', { firstName: 'Gus', code: 'gus', firebaseId: 'gus', userDetail });
});
/** Each test reads what is new. */
afterEach(() =>
  Promise.all([elena, aisha, tom, gus].map(person => rest.ask(person, 'PUT', 'v1/users/me/messages/archive'))),
);

/**
 * Newest first, because the list is ordered by falling id. The expected titles below therefore run
 * backwards in time.
 */
const read = async (person: Row): Promise<Row[]> =>
  (await rest.ask(person, 'GET', 'v1/users/me/messages?from=0&limit=25')).messages;
const titles = async (person: Row) => (await read(person)).map(({ title }) => title);
const unread = async (person: Row) => (await rest.ask(person, 'GET', 'v1/users/me/messages/counts')).counts;

const tomorrow = addDays(new Date(), 1);
/**
 * Bookings lie in the future and on no Monday: on a Sunday, tomorrow is a Monday, so the day
 * becomes Tuesday. The time is 11:00 by the machine's clock, and at(2) is two hours later, 13:00.
 */
const day = setHours(startOfDay(isMonday(tomorrow) ? addDays(tomorrow, 1) : tomorrow), 11);
const at = (hours: number) => new Date(day.getTime() + hours * 60 * 60_000).toISOString();
/**
 * The hours also go into the reference, so visits at different hours differ in it. Headers are
 * open for a test that sends the same booking twice.
 */
const book = (by: Row, professional: Row, hours: number, headers = {}) =>
  rest.ask(
    by,
    'POST',
    'v1/users/me/orders',
    {
      businessId: rest.cafe.id,
      behavior: 'appointment',
      services: [
        {
          reference: `visit ${hours}`,
          status: 'scheduled',
          professionalUserId: professional.id,
          reservationDate: at(hours),
          serviceItems: [rest.itemOf('Coffee Tasting')],
        },
      ],
    },
    headers,
  );

test('a professional hears what others do with her appointments, once, and not what she does herself', async () => {
  const headers = { 'x-tandrel-idempotency-key': 'one booking' };
  const order = await book(elena, aisha, 0, headers);
  // The same key and the same booking again, as after a lost answer: one title must remain.
  await book(elena, aisha, 0, headers);
  expect(await titles(aisha)).toEqual(['New appointment']);
  const [{ id }] = order.services;
  // The shop's clocks count, not those of the cloud's machine.
  const [schedule] = rest.records.list('schedules', `businesses/${rest.cafe.id}`);
  rest.records.update(schedule, { timezone: 'Asia/Tokyo' });
  const service = `v1/users/me/services/${id}`;
  await rest.ask(elena, 'PUT', `${service}/reschedule`, { reservationDate: at(2) });
  const shown = { timeZone: 'Asia/Tokyo', hour: '2-digit', minute: '2-digit' } as const;
  // Formatted in the shop's zone, not the machine's. On a machine that runs on UTC, at(2) is 13:00
  // and Tokyo shows 10:00 pm. It is in small letters because the message is expected to write it
  // so.
  const hour = new Date(at(2)).toLocaleTimeString('en-US', shown).toLowerCase();
  expect((await read(aisha))[0].content).toContain(hour);
  rest.records.update(schedule, { timezone: schedule.timezone });
  await rest.ask(aisha, 'PUT', `${service}/reschedule`, { reservationDate: at(3) });
  // The time is already at(3), so only the professional changes: Aisha loses the visit and Tom
  // gets it.
  await rest.ask(elena, 'PUT', `${service}/reschedule`, { reservationDate: at(3), professionalUserId: tom.id });
  await rest.ask(elena, 'PUT', `${service}/canceled`);
  // Her own move to at(3) is missing here, and so is the cancellation, which came when the visit
  // was already Tom's.
  expect(await titles(aisha)).toEqual(['A colleague takes your appointment', 'Appointment moved', 'New appointment']);
  expect(await read(tom)).toMatchObject([
    { title: 'Appointment canceled', type: 'appointment', entityId: id },
    { title: 'New appointment', type: 'appointment', entityId: id },
  ]);
  expect(await titles(elena)).toEqual([]);
});

test('what a customer orders is for whoever sees orders', async () => {
  const { records, owner, cafe, itemOf } = rest;
  // A role without any permission takes the sight of orders from Tom while Gus orders.
  const { id: customRoleId } = records.insert('roles', owner, { name: 'Kitchen', rolePermissions: [] });
  const [member] = records.list('business-users', owner, { userId: tom.id });
  records.update(member, { customRoleId });
  const order = await rest.ask(gus, 'POST', 'v1/users/me/orders', { businessId: cafe.id, products: [itemOf('Latte')] });
  // Taken back before anything is read, so Tom's empty list shows that the role counted at the
  // moment of the order.
  records.update(member, { customRoleId: null });
  expect(await read(elena)).toMatchObject([{ type: 'order', entityId: order.id, content: 'Gus · Latte' }]);
  expect([await titles(tom), await titles(gus)]).toEqual([[], []]);

  // An appointment is no matter of colleagues who see only their own.
  await book(gus, aisha, 4);
  // The latte and the appointment: Elena hears of both.
  expect(await titles(elena)).toHaveLength(2);
  // Only Aisha's newest title is compared, as older ones may lie below it. Tom has his usual role
  // again and still hears nothing of her visit.
  expect([(await titles(aisha))[0], await titles(tom)]).toEqual(['New appointment', []]);
});

test('whoever asks to join hears the answer, and later of her role and her leave, but nothing more of the café', async () => {
  const { cafe, ask } = rest;
  const team = `v1/businesses/${cafe.id}/members`;
  await ask(gus, 'POST', 'v1/memberships/request', { businessId: cafe.id });
  // The notice leads to the list of the team, which may be open already.
  const { id } = rest.records.list('business-users', rest.owner, { userId: gus.id })[0];
  // The sync document carries the id of the membership, while the message below carries that of
  // the person.
  const where: Condition[] = [['entityId', '==', id]];
  expect(rest.documents.find({ collection: `users/${elena.firebaseId}/syncs`, where })).toHaveLength(1);
  expect(await read(elena)).toMatchObject([{ type: 'business-join-request', entityId: gus.id }]);
  expect(await titles(aisha)).toEqual([]);
  // The member is read anew for each decision because the whole row is sent back. A row from
  // before the first decision would return the old status together with the new role.
  const decide = async (body: object) => {
    const [member] = rest.records.list('business-users', rest.owner, { userId: gus.id });
    return ask(elena, 'PUT', team, { ...member, ...body });
  };
  await decide({ status: 'active' });
  await decide({ role: 'manager' });
  expect(await titles(gus)).toEqual(['Tu rol ha cambiado', 'Ya formas parte del equipo']);
  await ask(elena, 'DELETE', `v1/businesses/${cafe.id}/users/${gus.id}/membership`);
  // The two earlier messages are gone from his list, though he has not archived them: leaving
  // takes them along.
  expect(await titles(gus)).toEqual(['Ya no estás en el equipo']);
});

test('the bell counts what is unread, on all devices, and the device alerts nobody who does not want that', async () => {
  // What the devices receive, as opposed to what the bell lists. An internal document is not shown
  // as an alert.
  const told = () => rest.documents.find({ collection: `users/${aisha.firebaseId}/notifications` });
  await book(elena, aisha, 5);
  expect(await unread(aisha)).toEqual({ appointment: 1 });
  expect(told().at(-1)!.data).toMatchObject({ title: 'New appointment', internal: false });
  // Reading sends one more document, an internal one, so that her other devices learn of the new
  // count.
  await rest.ask(aisha, 'PUT', 'v1/users/me/messages/read');
  expect(await unread(aisha)).toEqual({});
  expect(told().at(-1)!.data).toMatchObject({ internal: true });

  const setting = { type: 'appointment', channel: 'push', status: 'inactive' };
  await rest.ask(aisha, 'PUT', 'v1/users/me/message-settings', setting);
  await book(elena, aisha, 7);
  expect(await unread(aisha)).toEqual({ appointment: 1 });
  // With push switched off the message still counts as unread and still reaches the device, but as
  // internal.
  expect(told().at(-1)!.data).toMatchObject({ title: 'New appointment', internal: true });
  const ids = told().map(({ data }) => Number(data!.id));
  // The ids rise in the order of the documents, which is what lets at(-1) stand for the latest.
  expect(ids).toEqual([...ids].sort((one, other) => one - other));
});

test('cashiers hear once that only they can say whether a card was charged, and of each such card', async () => {
  const { ask, cafe, documents } = rest;
  const shop = `v1/businesses/${cafe.id}`;
  const kiosk = await ask(elena, 'POST', `${shop}/workstations`, { name: 'By the Door', type: 'kiosk-display' });
  const sale = { businessId: cafe.id, products: [rest.itemOf('Latte')] };
  const order = await ask(elena, 'POST', 'v1/users/me/orders', sale);
  const request = await ask(elena, 'POST', `${shop}/workstations/${kiosk.id}/process?orderId=${order.id}`);
  const path = `workstations/${kiosk.id}/requests/${request.id}`;
  const title = `Order ${order.sequence}: was the card charged?`;
  // Plays the part of the kiosk, which writes its progress straight into the document of the
  // request.
  const tell = (change: Record<string, unknown>) => documents.update(path, change);
  // Passing through "unclear" gives one message; the step after it adds none.
  for (const step of ['card', 'unclear', 'reader']) tell({ step });
  expect(await titles(aisha)).toEqual([title]);
  // Somebody has answered. The next unclear card is a new question and gives a second message.
  tell({ isCharged: false });
  // Nobody has asked for this, so it is in the language of the shop.
  const { businessDetail } = cafe;
  const address = { ...businessDetail.address, country: countryOf('es') };
  rest.records.update(cafe, { businessDetail: { ...businessDetail, address } });
  for (const step of ['card', 'unclear']) tell({ step });
  expect(await titles(aisha)).toEqual([`Pedido ${order.sequence}: ¿se cobró la tarjeta?`, title]);
});
