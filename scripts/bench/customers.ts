import Engine from 'better-sqlite3';
import { queryCustomers, type Searchable } from '@/features/customers/customerQuery';
import { COLUMNS, CREATE, INDEXES, quoted, readRow, select, valuesOf } from '@/features/customers/customerRecords';
import { Customer } from '@/models/customers/Customer';
import { House } from '../../tests/flows/House';

const CUSTOMERS = 100_000;
const HITS = 50;
const ROUNDS = 15;
const SLOW = 4;
const OWN_MS = 10;
const TASK_MS = 50;
/** Between two letters of somebody who writes down what she hears. */
const KEY_MS = 120;

const median = (values: number[]) => [...values].sort((one, other) => one - other)[Math.floor(values.length / 2)];

/** The device's table, filled as a full load fills it. */
function fill() {
  const engine = new Engine(':memory:');
  engine.exec([CREATE, ...INDEXES].join('\n'));
  const add = (customer: Customer, at: number) => {
    const row = { localId: String(at), sync: 1, createdAt: '2026-01-01', ...valuesOf(customer) };
    const columns = Object.keys(row).filter(column => column in COLUMNS);
    const places = columns.map(() => '?').join(', ');
    const statement = `INSERT INTO customers (${columns.map(quoted).join(', ')}) VALUES (${places})`;
    engine.prepare(statement).run(...columns.map(column => row[column as keyof typeof row]));
  };
  engine.transaction(() => {
    for (let at = 0; at < CUSTOMERS; at++) {
      const phoneNumber = { digits: String(2_080_000_000 + at), country: { phoneCode: '1' } };
      const record = { id: at + 1, ownerBusinessId: 1, fullName: `Núñez ${(at * 7919) % CUSTOMERS}`, phoneNumber };
      add(new Customer().deserialize(record), at);
    }
  })();
  return engine;
}

/** What a search takes, and how much of that is SQLite's own time. */
async function search() {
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

/** Runs in the page: notes what keeps it busy. */
function watch() {
  const tasks: number[] = [];
  Object.assign(window, { tasks });
  new PerformanceObserver(list => tasks.push(...list.getEntries().map(({ duration }) => duration))).observe({
    type: 'longtask',
  });
}

async function type() {
  const house = await House.build({ customers: CUSTOMERS });
  try {
    const device = await house.open({ as: 'Elena' });
    await device.show('order_customer');
    const input = device.at('order-customer-search-input');
    // The last one by name is here once all have been read.
    await device.page.waitForTimeout(5_000);
    await device.page.evaluate('globalThis.__name = named => named');
    const session = await device.context.newCDPSession(device.page);
    await session.send('Emulation.setCPUThrottlingRate', { rate: SLOW });
    const longest: number[] = [];
    for (const text of ['Núñez 99', 'Rosa Kim', '208 009']) {
      await input.fill('');
      await device.page.waitForTimeout(1_000);
      await device.page.evaluate(watch);
      await input.pressSequentially(text, { delay: KEY_MS });
      await device.page.waitForTimeout(1_500);
      longest.push(await device.page.evaluate(() => Math.max(0, ...(window as unknown as { tasks: number[] }).tasks)));
    }
    const name = `Longest task while typing in the search (processor ${SLOW} times slower)`;
    return [{ name, value: median(longest), unit: 'ms', limit: TASK_MS }];
  } finally {
    await house.close();
  }
}

export const bench = async () => [...(await search()), ...(await type())];
