/*
 * Runs query texts through searchOf and what it returns through Records.find on a store in memory,
 * so that reading a query, its SQL and the order of the answer are checked together. The same
 * listing describes the collection and reads the queries. All tests share the records inserted
 * once at the top and only read them.
 */
import { Documents } from '../backend/documents';
import { openStore } from '../store';
import { Records } from './records';
import { type Listing, searchOf } from './search';

/**
 * The page of 3 is one less than the four people of users/1, so a case without a limit also shows
 * the cut: zoë Åberg, last by name, is missing.
 */
const listing: Listing = {
  search: ['fullName', 'phone.digits', 'tags[].name', 'menuId>menus.name'],
  filters: ['type', 'createdAt', 'tags[].name as tag', 'sellerId|ownerId as colleagueId', 'menuId>menus.name as menu'],
  switches: { named: { fullName: { not: ['Guest'] } } },
  order: ['fullName', '-createdAt', 'priority'],
  page: 3,
};

const store = openStore(':memory:');
const records = new Records(store, new Documents(store));
records.describe('people', listing);
records.describe('menus', { order: ['name'], page: 9 });
/**
 * Comes before the people because Bay Club holds its id, and belongs to the same account, as sqlOf
 * demands of a linked record.
 */
const menu = records.insert('menus', 'users/1', { name: 'Office' });
const people = [
  { fullName: 'zoë Åberg', type: 'person', phone: { digits: '5550101' }, createdAt: '2026-01-03', sellerId: 7 },
  { fullName: 'Émile Roy', type: 'person', phone: { digits: '5550102' }, createdAt: '2026-01-01', priority: 2 },
  { fullName: 'Bay Club', type: 'business', tags: [{ name: 'Regular' }], createdAt: '2026-01-04', menuId: menu.id },
  { fullName: 'Guest', createdAt: '2026-01-02', ownerId: 7, priority: 1 },
];
for (const person of people) records.insert('people', 'users/1', person);
records.insert('people', 'users/2', { fullName: 'Somebody else’s' });

// With orderField=created_at alone the listed -createdAt holds: newest first, and the page of 3
// drops Émile Roy of 1 January.
test.each([
  ['', 'Bay Club, Émile Roy, Guest'],
  ['from=3', 'zoë Åberg'],
  ['limit=1&from=1', 'Émile Roy'],
  ['search=ROY emile', 'Émile Roy'],
  ['search=0101', 'zoë Åberg'],
  ["search=%' OR 1=1 --", ''],
  ['search=regular OFFICE', 'Bay Club'],
  ['type=person', 'Émile Roy, zoë Åberg'],
  ['types=business,person&limit=9', 'Bay Club, Émile Roy, zoë Åberg'],
  ['tag=Regular', 'Bay Club'],
  ['colleagueId=7', 'Guest, zoë Åberg'],
  ['menu=Office', 'Bay Club'],
  ['startCreatedAt=2026-01-02&endCreatedAt=2026-01-03', 'Guest, zoë Åberg'],
  ['named=true&limit=9', 'Bay Club, Émile Roy, zoë Åberg'],
  ['orderField=created_at&orderDirection=asc', 'Émile Roy, Guest, zoë Åberg'],
  ['orderField=created_at', 'Bay Club, zoë Åberg, Guest'],
  ['orderField=priority&limit=2', 'Guest, Émile Roy'],
  // A page is a page, whatever is asked for.
  ['limit=-1&from=-5', 'Bay Club, Émile Roy, Guest'],
  [`search=roy${' emile'.repeat(3000)}`, 'Émile Roy'],
  // Nobody may ask about what is not listed.
  ['orderField=sellerId&sellerId=7', 'Bay Club, Émile Roy, Guest'],
])('%s finds %s', (query, names) => {
  const found = records.find('people', 'users/1', searchOf(new URLSearchParams(query), listing));
  expect(found.map(person => person.fullName).join(', ')).toBe(names);
});

test('several accounts are one list', () => {
  const found = records.find('people', ['users/1', 'users/2'], { order: 'fullName', from: 2, limit: 2 });
  expect(found.map(person => person.fullName)).toEqual(['Guest', 'Somebody else’s']);
  // Bay Club, zoë Åberg and Guest are from 2 January or later; the record of users/2 has no
  // createdAt, and NULL passes no comparison.
  expect(records.count('people', ['users/1', 'users/2'], { where: { createdAt: { from: '2026-01-02' } } })).toBe(3);
});
