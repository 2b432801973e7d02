/*
 * Follows one on-site visit through the REST interface and checks what its customer pays for the
 * way. The order is made at one price, then the price is raised, and three saves in turn keep the
 * place, move it and make the visit local. Each step builds on what the one before it stored, so
 * their order matters.
 */
import { setHours, startOfTomorrow } from 'date-fns';
import { WEEK_DAYS } from '@/models/schedules/WeeklyHours';
import type { OwnerPath, Row } from '../../rest/records';
import { openTestRest } from '../../rest/testing';

test('whoever works alone is paid for the way, as it was agreed, until the place changes', async () => {
  const { records, ask } = await openTestRest();
  const [ola, gus] = ['Ola', 'Gus'].map(firstName => records.insert('users', 'system', { firstName, code: firstName }));
  const owner: OwnerPath = `users/${ola.id}`;
  const item = records.insert('items', owner, { type: 'service', name: 'Massage', price: 40, duration: 60 });
  // An end that is not after its start counts as midnight, so 00:00 to 00:00 opens the whole day
  // and eleven o'clock fits on any weekday.
  const always = Object.assign({}, ...WEEK_DAYS.map(day => ({ [`${day}Start`]: '00:00', [`${day}End`]: '00:00' })));
  records.insert('schedules', owner, { userId: ola.id, ...always });
  const charge = (basePrice: number) =>
    ask(ola, 'POST', `v1/users/${ola.id}/onsite-configurations`, {
      ...{ latitude: 43.6, longitude: -70.2 },
      ...{ basePrice, distancePrice: 2 },
    });
  await charge(5);

  const near = { firstLine: '1 Pier Road', latitude: 43.6, longitude: -70.2 };
  // A tenth of a degree further north: 11.12 km at 2 each make 22.24, and with the raised base of
  // 8 and the massage at 40 the total is 70.24.
  const far = { firstLine: '9 Hill Road', latitude: 43.7, longitude: -70.2 };
  const service = {
    ...{ reference: 'visit', type: 'on-site', professionalUserId: ola.id },
    reservationDate: setHours(startOfTomorrow(), 11),
    serviceItems: [{ itemId: item.id }],
  };
  const asked = { userId: ola.id, behavior: 'appointment', type: 'on-site', address: near, services: [service] };
  const saved = await ask(gus, 'POST', 'v1/users/me/orders', asked);
  expect([saved.total, saved.services[0].serviceItems[0].modifiersDetails]).toMatchObject([45, [{ price: 5 }]]);
  expect(records.get('services', saved.services[0].id)?.serviceOnsites).toMatchObject([
    { onsiteBaseAmount: 5, onsiteDistanceAmount: 0 },
  ]);

  await charge(8);
  const save = (change: object): Promise<Row> =>
    ask(gus, 'PUT', `v1/users/me/orders/${saved.id}`, { ...saved, updatedAt: null, ...change });
  // The place is the same, so costsOfWay returns the stored 5 and not the new 8.
  expect((await save({})).total).toBe(45);
  // 11.12 kilometres.
  expect((await save({ address: far })).total).toBe(70.24);
  const atHers = [{ ...saved.services[0], type: 'local', address: null }];
  // A local service gets an empty list of costs before places are compared, which leaves the 40.
  expect((await save({ type: 'local', services: atHers })).total).toBe(40);
});
