/*
 * Times a café's server on its first day, then again after a year of orders, 100,000 added
 * customers and ten weeks of announced changes. The first sales must run before anything is added,
 * because their time sets the limit for the second ones. After that the paths of four groups are
 * asked one by one, and the slowest of each group becomes a figure. All steps work on the same
 * café, so the order of calls in bench decides what each measurement sees.
 */
import { randomUUID } from 'node:crypto';
import { WebSocket } from 'ws';
import { endOfDay, startOfDay } from '@/foundation/format/dates';
import { cloudBackend } from '@/platform/backend/cloud/cloudBackend';
import type { Call } from '../../cloud/rest/call';
import { announce } from '../../cloud/rest/feed';
import { openCafe } from '../openCafe';

type Cafe = Awaited<ReturnType<typeof openCafe>>;
type Ask = Awaited<ReturnType<Cafe['signIn']>>;

const CUSTOMERS = 100_000;
/**
 * The least that must be there before measuring, not the number made: addYear is given
 * TIMES_THE_DEMO for that, and bench throws when the count falls short.
 */
const ORDERS = 100_000;
/** As many times what the demo café sells in its year. */
const TIMES_THE_DEMO = 12.5;
/** Ten weeks, each told in three steps. */
const CHANGES = 3 * 14_500;

const TILLS = 20;
const SALES_EACH = 5;
const SALES_ROUNDS = 3;
/**
 * A first day of 8 ms a sale allows 10 ms after the year.
 */
const SLOWER = 1.25;

const PAGE_MS = 20;
const DAY_MS = 50;
const YEAR_MS = 300;
const WAIT_MS = 50;
/** The quietest of several rounds counts: other work on the machine can only add to a figure. */
const ROUNDS = 7;

// Selling --------------------------------------------------------------------------------------------------------------

/** Phones that show home hear of every order. */
async function followOrders({ origin, signIns, signIn, businessId }: Cafe) {
  // A browser names its origin by itself; here the ws package has to be told. The constructor
  // takes a url alone, so the origin is bound into a class that stands in the global's place.
  globalThis.WebSocket = class extends WebSocket {
    constructor(url: string) {
      super(url, { origin });
    }
  } as unknown as typeof globalThis.WebSocket;
  // The listeners ask for versions above this value, so that the second sell doesn't begin with
  // the 43,500 changes of addTenWeeks.
  const { value } = JSON.parse(await (await signIn(0))('GET', `v1/businesses/${businessId}/counters`));
  const stops = signIns.slice(0, 3).map(async ({ email }) => {
    const kept = { text: null as string | null };
    const backend = cloudBackend(origin, { read: () => kept.text, write: text => void (kept.text = text) });
    await backend.auth.signInWithPassword(email, 'measured in thousands');
    const collection = `users/${backend.auth.currentUser()!.uid}/syncs`;
    const query = { collection, where: [['version', '>', value] as ['version', '>', number]] };
    return new Promise<() => void>((resolve, reject) => {
      // The first result resolves the promise, so sell waits until the three phones really listen.
      // It has to come after listenToQuery has returned, since stop has no value before that.
      const stop = backend.documents.listenToQuery(query, () => resolve(stop), reject);
    });
  });
  return Promise.all(stops);
}

/** What each sale takes while all tills sell at once. */
async function sell(cafe: Cafe): Promise<number> {
  const { records, businessId } = cafe;
  const items = records.list('items', `businesses/${businessId}`, { type: 'product' });
  const stops = await followOrders(cafe);
  const asks = await Promise.all([0, 1, 2].map(cafe.signIn));
  const till = async (_: unknown, at: number) => {
    // Twenty tills share three sign-ins: tills 0, 3, 6 and so on use the first one.
    const ask = asks[at % asks.length];
    for (let sale = 0; sale < SALES_EACH; sale++) {
      const products = [{ itemId: items[(at + sale) % items.length].id, quantity: 1, orderReference: randomUUID() }];
      await ask('POST', 'v1/users/me/orders/totals', { businessId, products });
      const { id, total } = JSON.parse(await ask('POST', 'v1/users/me/orders', { businessId, products }));
      await ask('POST', `v1/users/me/orders/${id}/pay-cash`, { tenders: [{ type: 'cash', amount: total }] });
      await ask('PUT', `v1/users/me/orders/${id}/complete`, {});
    }
  };
  const times: number[] = [];
  for (let round = 0; round < SALES_ROUNDS; round++) {
    const start = performance.now();
    await Promise.all(Array.from({ length: TILLS }, till));
    // A round is 20 × 5 = 100 sales, so a round of 1,500 ms counts as 15 ms a sale. That is
    // elapsed time shared out, not the time one till waits.
    times.push((performance.now() - start) / (TILLS * SALES_EACH));
  }
  for (const stop of stops) stop();
  return Math.min(...times);
}

// Looking back -----------------------------------------------------------------------------------------------------------

function addTenWeeks({ records, businessId }: Cafe) {
  const owner = `businesses/${businessId}` as const;
  const [user] = records.list('users', 'system');
  // Holds just these members, and the cast hides the rest from the compiler: if announce comes to
  // read more of a call, that shows only at run time.
  const call = { records, owner, caller: { user }, exchange: { headers: {} } } as unknown as Call;
  records.atomically(() => {
    for (let id = 1; id <= CHANGES; id++) announce(call, 'order', 'updated', { id, updatedAt: new Date() });
  });
}

/** How long an answer takes, and how long a till that asks at the same time may have to wait. */
async function measure({ records, businessId }: Cafe, ask: Ask, path: string, rounds = ROUNDS) {
  let [time, wait] = [Number.POSITIVE_INFINITY, Number.POSITIVE_INFINITY];
  const [order] = records.find('orders', `businesses/${businessId}`, { order: '-createdAt', limit: 1 });
  for (let round = 0; round < rounds; round++) {
    // Somebody always sells, and nothing that is known of this day may stand.
    records.update(order, {});
    // The clocks start after the update, so its cost is in neither figure.
    let [last, longest] = [performance.now(), 0];
    const note = () => {
      longest = Math.max(longest, performance.now() - last);
      last = performance.now();
    };
    // A tick is due every millisecond. When something blocks the loop for 30 ms, the next tick
    // finds a gap of about 30, which is what a till would have waited.
    const ticks = setInterval(note, 1);
    const start = performance.now();
    await ask('GET', path);
    time = Math.min(time, performance.now() - start);
    // Counts the stretch since the last tick too, which would be missed if the answer came before
    // another tick could run.
    note();
    clearInterval(ticks);
    wait = Math.min(wait, longest);
  }
  return { time, wait };
}

export async function bench() {
  const cafe = await openCafe();
  const firstDay = await sell(cafe);
  cafe.addCustomers(CUSTOMERS);
  cafe.addYear(TIMES_THE_DEMO);
  addTenWeeks(cafe);
  const shop = `v1/businesses/${cafe.businessId}` as const;
  const sold = cafe.records.count('orders', `businesses/${cafe.businessId}`);
  if (sold < ORDERS) throw new Error(`Only ${sold} orders were made`);
  const ask = await cafe.signIn(0);
  await ask('GET', `${shop}/counters`);
  const later = await sell(cafe);
  await cafe.prepared;

  const now = new Date();
  const [today, yearAgo, end] = [startOfDay(now), startOfDay(now, -364), endOfDay(now)].map(day => day.toISOString());
  const year = `dateFrom=${yearAgo}&dateTo=${end}`;
  const day = `startCreatedAt=${today}&endCreatedAt=${end}`;
  const groups: { name: string; limit: number; paths: string[] }[] = [
    {
      name: 'A page of any list',
      limit: PAGE_MS,
      paths: [
        `${shop}/orders?limit=25`,
        `${shop}/orders?limit=25&${day}`,
        `${shop}/orders?limit=25&orderStatus=in-progress`,
        'v1/users/me/orders?limit=25',
        `${shop}/transactions?limit=25&${day}`,
        `${shop}/customers?limit=25`,
        `${shop}/customers?limit=25&from=50000`,
      ],
    },
    {
      name: 'A search',
      limit: PAGE_MS,
      paths: [`${shop}/orders?search=ada`, `${shop}/orders?search=nobody`, `${shop}/customers?limit=25&search=nobody`],
    },
    {
      name: 'Home and the figures of a day',
      limit: DAY_MS,
      paths: [
        `${shop}/users/me/home/dashboard`,
        `${shop}/stats/operations?segment=today`,
        `${shop}/transactions/tender-summary?${day}`,
        `${shop}/orders/cash-reconciliation?${day}`,
      ],
    },
    {
      name: 'The figures of a year',
      limit: YEAR_MS,
      paths: [
        `${shop}/stats/operations?${year}`,
        `${shop}/orders/item-summary?${year}&isWash=false`,
        `${shop}/transactions/tender-summary?startCreatedAt=${yearAgo}&endCreatedAt=${end}`,
        `${shop}/stats/customers`,
      ],
    },
  ];
  const figures = [];
  let [first, wait] = [0, 0];
  for (const { name, limit, paths } of groups) {
    let slowest = { path: '', time: 0 };
    for (const path of paths) {
      // A single round catches the first answer to this path, before the seven rounds below can
      // profit from anything it left prepared.
      const earlier = await measure(cafe, ask, path, 1);
      const { time, wait: held } = await measure(cafe, ask, path);
      first = Math.max(first, earlier.time);
      wait = Math.max(wait, held);
      if (time > slowest.time) slowest = { path, time };
    }
    // Shortens the path for the label and cuts it at the first &:
    // v1/businesses/7/orders?limit=25&startCreatedAt=… becomes orders?limit=25, and
    // v1/users/me/orders?limit=25 becomes me/orders?limit=25.
    const [, what] = slowest.path.match(/(?:businesses\/\d+|users)\/([^&]*)/)!;
    figures.push({ name: `${name} (slowest: ${what})`, value: slowest.time, unit: 'ms', limit });
  }
  await cafe.close();
  return [
    { name: `A sale, with ${TILLS} tills at once, on the first day`, value: firstDay, unit: 'ms' },
    { name: `With ${ORDERS} orders and customers`, value: later, unit: 'ms', limit: firstDay * SLOWER },
    ...figures,
    { name: 'The figures of a year, when first asked for', value: first, unit: 'ms' },
    { name: 'How long any of these holds up a till', value: wait, unit: 'ms', limit: WAIT_MS },
  ];
}
