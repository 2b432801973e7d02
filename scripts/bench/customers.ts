/*
 * Measures how long a customer search takes over 100,000 rows in an in-memory SQLite table, and
 * how much of that is spent outside the database. queryCustomers gets a find that runs the real
 * statement and clocks it, so that this time can be taken off the whole. Four texts run fifteen
 * times each, and the medians are taken over the 60 results together.
 */
import Engine from 'better-sqlite3';
import { queryCustomers, type Searchable } from '@/features/draft/caches/customerQuery';
import { COLUMNS, CREATE, INDEXES, quoted, readRow, select, valuesOf } from '@/features/draft/caches/customerRecords';
import { Customer } from '@/models/customers/Customer';

const CUSTOMERS = 100_000;
const HITS = 50;
const ROUNDS = 15;
const OWN_MS = 10;

const median = (values: number[]) => [...values].sort((one, other) => one - other)[Math.floor(values.length / 2)];

/** The device's table, filled as a full load fills it. */
function fill() {
  const engine = new Engine(':memory:');
  engine.exec([CREATE, ...INDEXES].join('\n'));
  const add = (customer: Customer, at: number) => {
    const row = { localId: String(at), sync: 1, createdAt: '2026-01-01', ...valuesOf(customer) };
    // Keys that are no columns of the table are dropped, or the INSERT would name unknown ones.
    const columns = Object.keys(row).filter(column => column in COLUMNS);
    const places = columns.map(() => '?').join(', ');
    const statement = `INSERT INTO customers (${columns.map(quoted).join(', ')}) VALUES (${places})`;
    engine.prepare(statement).run(...columns.map(column => row[column as keyof typeof row]));
  };
  // One transaction for the whole load: otherwise SQLite would commit 100,000 times.
  engine.transaction(() => {
    for (let at = 0; at < CUSTOMERS; at++) {
      const phoneNumber = { digits: String(2_080_000_000 + at), country: { phoneCode: '1' } };
      // 7919 shares no factor with 100,000, so every number from 0 to 99,999 occurs once, out of
      // order: row 13 gets 102,947 % 100,000 = 2,947.
      const record = { id: at + 1, ownerBusinessId: 1, fullName: `Núñez ${(at * 7919) % CUSTOMERS}`, phoneNumber };
      add(new Customer().deserialize(record), at);
    }
  })();
  return engine;
}

/** What a search takes, and how much of that is SQLite's own time. */
export async function bench() {
  const engine = fill();
  const owner = { businessId: 1, userId: null };
  const whole: number[] = [];
  const own: number[] = [];
  for (const text of ['nunez', 'nunez 99', '208009', 'nobody'])
    for (let round = 0; round < ROUNDS; round++) {
      let bare = 0;
      const find: Searchable['find'] = async (condition, values, rest) => {
        const begun = performance.now();
        const rows = engine.prepare<unknown[], any>(select(condition, rest)).all(...values);
        // Stops before readRow, so turning rows into records counts as time beside SQLite.
        bare = performance.now() - begun;
        return rows.map(readRow);
      };
      const start = performance.now();
      await queryCustomers({ find, count: async () => CUSTOMERS }, owner, { search: text, limit: HITS });
      const taken = performance.now() - start;
      whole.push(taken);
      own.push(taken - bare);
    }
  engine.close();
  return [
    { name: `First ${HITS} of ${CUSTOMERS} customers, found by a few letters`, value: median(whole), unit: 'ms' },
    { name: 'Of that beside the time of SQLite itself', value: median(own), unit: 'ms', limit: OWN_MS },
  ];
}
