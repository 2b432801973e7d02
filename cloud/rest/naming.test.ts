/*
 * Checks through the REST interface that a write naming another account's record is refused as if
 * that record did not exist. The setup opens a test cloud with an extra collection, `things`, and
 * gives Eve a business of her own beside the café. The test then sends her writes that point into
 * the café, and reads her list again.
 */
import type { Row } from './records';
import { openTestRest } from './testing';
import { byStaff } from './who';

let rest: Awaited<ReturnType<typeof openTestRest>>;
let eve: Row;
let own: string;
beforeAll(async () => {
  const model = {
    tagId: 'number',
    placeId: 'number',
    shopId: 'number',
    assignedToId: 'number',
    parts: 'data',
  } as const;
  const things = byStaff({ model, list: 'things', unnamed: true });
  rest = await openTestRest({ new: { resources: { things } } });
  const { records } = rest;
  eve = records.insert('users', 'system', { firstName: 'Eve', code: 'eve' });
  const { id: businessId } = records.insert('businesses', 'system', { name: 'Other', code: 'other' });
  const member = { userId: eve.id, businessId, role: 'administrator', status: 'active' };
  records.insert('business-users', `businesses/${businessId}`, member);
  own = `v1/businesses/${businessId}`;
});
afterAll(() => rest.store.close());

test('nothing that a shop keeps names a record of another one, whatever the field is called', async () => {
  const { records, owner, cafe, ask, send, member } = rest;
  const tag = await ask(eve, 'POST', `${own}/tags`, { name: 'Hers' });
  // Her own tag may be named, and so may Aisha: users belong to `system`, which every account may
  // name.
  const thing = await ask(eve, 'POST', `${own}/things`, { tagId: tag.id, assignedToId: member('Aisha').id });
  const station = await ask(member('Elena'), 'POST', `v1/businesses/${cafe.id}/workstations`, { name: 'Kitchen' });
  const [item] = records.list('items', owner);
  // Seven calls: one for the tag, then three bodies each for creating and changing a thing. In
  // `keptIds`, one foreign number beside her own tag is enough for refusal.
  const calls: [address: string, sent: object][] = [
    // Her orders would reach the café's kitchen.
    [`tags/${tag.id}`, { workstationId: station.id }],
    ...['things', `things/${thing.id}`].flatMap((address): [string, object][] => [
      [address, { placeId: station.id }],
      [address, { parts: [{ inner: { keptIds: [tag.id, item.id] } }] }],
      [address, { shopId: cafe.id }],
    ]),
  ];
  for (const [address, sent] of calls)
    expect(await send(eve, /\d$/.test(address) ? 'PUT' : 'POST', `${own}/${address}`, sent)).toMatchObject({
      status: 404,
    });
  // No refused POST left a second thing, and no refused PUT changed the first.
  expect((await ask(eve, 'GET', `${own}/things`)).things).toEqual([thing]);
});
