/*
 * Checks how changes that the rules share reach the documents, and how old documents are cleared
 * away. Sharing only notes a change; it is carried in a later turn of the event loop or when
 * somebody reads. So the tests wait with `tick` where they want the background work itself, and
 * move `Date.now` forward to make documents old.
 */
import type { Fields } from '@/platform/backend/contract';
import { Records } from '../rest/records';
import { openStore } from '../store';
import { Documents } from './documents';

const HOUR_MS = 60 * 60 * 1000;
const DAY_MS = 24 * HOUR_MS;
const tick = () => new Promise(setImmediate);

function open() {
  const store = openStore(':memory:');
  const documents = new Documents(store);
  const records = new Records(store, documents);
  const read = (path: string) => documents.get(path).document.data;
  return { store, documents, records, read };
}

test('what a rule shares stands in the documents in its order, if the rule succeeds, and keeps what devices wrote', async () => {
  const { documents, records, read } = open();
  const told: (Fields | null)[] = [];
  documents.watch(news => void told.push(...(news.get('workstations/1') ?? []).map(({ after }) => after)));
  records.atomically(() => {
    records.share('workstations/1', { name: 'Stove', old: true });
    records.share('workstations/1', { name: 'Oven' });
  });
  // Nothing is told within the turn that shared it. Later both changes arrive as one, with the
  // final state only, and `old` is gone.
  expect(told).toEqual([]);
  await tick();
  expect(told).toEqual([{ name: 'Oven' }]);

  const refused = () => {
    records.share('workstations/1', null);
    throw new Error('refused');
  };
  // The note of the change is written in the same transaction, so the error takes it back and the
  // workstation is not deleted.
  expect(() => records.atomically(refused)).toThrow('refused');
  documents.update('workstations/1', { dimensions: 'wide', name: 'Device' });
  records.share('workstations/1', { name: 'Grill' });
  expect(read('workstations/1')).toEqual({ name: 'Grill', dimensions: 'wide' });

  records.share('workstations/1/tasks/5', { status: 'pending' });
  // Its path begins with the same letters as 'workstations/1', yet it must survive the deletion of
  // that one.
  records.share('workstations/10/tasks/6', { status: 'pending' });
  records.share('workstations/1', null);
  expect([read('workstations/1'), read('workstations/1/tasks/5')]).toEqual([null, null]);
  expect(read('workstations/10/tasks/6')).toEqual({ status: 'pending' });
  expect(() => records.share('secrets/1', {})).toThrow('may not');
});

test('what a cloud had no time to carry, the next one does', () => {
  const { store, records } = open();
  records.share('workstations/1', { name: 'Stove' });
  // No tick has passed, so the change still waits in the store; the second cloud carries it before
  // it answers.
  expect(new Documents(store).get('workstations/1').document.data).toEqual({ name: 'Stove' });
});

test('a ticket that no device has taken for an hour is not printed in the evening, and its sender hears so', async () => {
  const { records, read } = open();
  const path = (id: string) => `proxyDevices/7/requests/${id}`;
  for (const [id, status] of [
    ['new', 'none'],
    ['taken', 'pending'],
  ])
    records.share(path(id), { id, status, proxyId: 7 });
  await tick();
  const now = Date.now();
  jest.spyOn(Date, 'now').mockImplementation(() => now + 2 * HOUR_MS);
  // Any change will do to wake the cloud. Clearing starts only in a turn that finds nothing left
  // to carry, hence the several ticks.
  records.share('workstations/1', { name: 'Stove' });
  for (let turn = 0; turn < 3; turn++) await tick();
  jest.restoreAllMocks();
  expect([read(path('new')), read(path('taken'))]).toMatchObject([{ status: 'failed' }, { status: 'pending' }]);
});

test('old changes leave a feed, and whoever has not heard of them finds that she has missed some', async () => {
  const { documents, records } = open();
  const memberIds = ['ana'];
  // The index serves as version: customer 0, order 1, customer 2, order 3.
  for (const [version, entity] of ['customer', 'order', 'customer', 'order'].entries())
    records.share(`users/ana/syncs/${version}`, { version, entity, memberIds });
  await tick();
  const since = (version: number) =>
    documents
      .find({ collection: 'users/ana/syncs', where: [['version', '>', version]], orderBy: ['version', 'asc'] })
      .map(({ data }) => `${data!.entity} ${data!.version} ${data!.action ?? ''}`);
  expect(since(1)).toEqual(['customer 2 ', 'order 3 ']);

  const now = Date.now();
  jest.spyOn(Date, 'now').mockImplementation(() => now + 31 * DAY_MS);
  records.share('users/ana/syncs/9', { version: 9, entity: 'customer', memberIds });
  for (let turn = 0; turn < 3; turn++) await tick();
  jest.restoreAllMocks();
  // Each entity keeps one mark at its newest cleared version. Whoever stopped at version 1 meets
  // both marks; whoever had heard of 3 sees only the new change.
  expect(since(-1)).toEqual(['customer 2 missed', 'order 3 missed', 'customer 9 ']);
  expect(since(3)).toEqual(['customer 9 ']);
});
