/*
 * Measures the till in a browser, on a slowed tablet with 20,000 articles and an order of 60
 * lines. It first times how soon the catalog appears when the till is opened again, then shows the
 * prepared order and taps article cells at a steady pace, and finally taps without pauses to count
 * the requests for totals. `watch` collects times inside the page, and `take` carries them out
 * after each round. The watcher has to be in the page before the first counted tap.
 */
import type { Device } from '../../tests/flows/Device';
import { House } from '../../tests/flows/House';

const ARTICLES = 20_000;
const LINES = 60;
const SLOW = 4;
const TAPS = 20;
/** The quietest of several rounds counts: other work on the machine can only add to a figure. */
const ROUNDS = 4;
const QUICK_TAPS = 20;
/** Between two taps of somebody who reads out a list. */
const PAUSE_MS = 250;

const TAP_MS = 100;
const TASK_MS = 50;
const OPENING_MS = 300;
const REQUESTS = 2;

interface Measured {
  taps: number[];
  tasks: number[];
}

/** Runs in the page: notes how long after each touch a new quantity is painted, and what kept the page busy. */
function watch() {
  const measured: Measured = { taps: [], tasks: [] };
  Object.assign(window, { measured });
  const afterPaint = (run: () => void) =>
    requestAnimationFrame(() => {
      // A frame callback runs before the browser paints. The message posted from it is handled in
      // a later task, normally once the frame is painted, so the time includes the painting.
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = run;
      port2.postMessage(null);
    });
  const handle = ({ target, timeStamp }: Event) => {
    // The parent of the item is what gets observed, so changes beside the item count too; a touch
    // outside any item is not timed.
    const cell = (target as Element).closest('[data-testid*="-item-"]')?.parentElement;
    if (!cell) return;
    // Only the first change after a touch is timed: the observer lets go of the cell at once, so
    // it adds one entry at most.
    const observer = new MutationObserver(() => {
      observer.disconnect();
      afterPaint(() => measured.taps.push(performance.now() - timeStamp));
    });
    observer.observe(cell, { subtree: true, childList: true, characterData: true });
  };
  addEventListener('pointerdown', handle, true);
  // Browsers report a task as long from 50 ms on, so a round without entries means that no task
  // reached that length.
  new PerformanceObserver(list => measured.tasks.push(...list.getEntries().map(({ duration }) => duration))).observe({
    type: 'longtask',
  });
}

/** What was noted since the last time. */
const take = (device: Device) =>
  device.page.evaluate(() => {
    // `splice(0)` empties the arrays in place: the listeners keep writing to the same ones, and
    // the next round starts from nothing.
    const { measured } = window as unknown as { measured: Measured };
    return { taps: measured.taps.splice(0), tasks: measured.tasks.splice(0) };
  });

/** Runs in the page: how long until the catalog is painted. */
async function openTill() {
  const start = performance.now();
  document.querySelector<HTMLElement>('[data-testid="home-sale"]')!.click();
  while (!document.querySelector('[data-testid*="-item-"]')) await new Promise(requestAnimationFrame);
  // The first item is in the document by now but may not be painted; one more frame gives the
  // browser time to show it.
  await new Promise(requestAnimationFrame);
  return performance.now() - start;
}

/** Cells that can be tapped without a question about their choices. */
async function findCells(device: Device) {
  await device.type('order-sale-search-completed-search-input', 'Article 10');
  const names = ['Article 102', 'Article 103', 'Article 104', 'Article 106', 'Article 107'];
  const places = names.map(async name => {
    const box = await device.page.getByText(name, { exact: true }).boundingBox();
    if (!box) throw new Error(`${name} is not in sight`);
    return { x: box.x + 5, y: box.y + 5 };
  });
  await device.page.getByText(names[0], { exact: true }).waitFor();
  return Promise.all(places);
}

async function createOrder(house: House) {
  const me = await house.ask('Elena', 'GET', 'USER_SUMMARY', { userId: 'me' });
  const [{ id: businessId }] = me.businesses;
  const { categories } = await house.ask('Elena', 'GET', 'ITEM_BUSINESS_CATEGORIES_RETRIEVE', { businessId });
  const articles = categories.flatMap((category: { items: object[] }) => category.items).slice(-LINES);
  const products = articles.map((item: Record<string, unknown>, at: number) => ({
    itemId: item.id,
    quantity: 1 + (at % 3),
    orderReference: `line ${at}`,
  }));
  const order = { businessId, type: 'local', behavior: 'sale', currency: 'usd', products };
  return house.ask('Elena', 'POST', 'ORDER_CREATE', { userId: me.id }, order);
}

/**
 * For 20 taps and a share of 0.95 the index is 19 - 1 = 18, the second slowest, so one outlier is
 * forgiven. It sorts a copy and needs at least one value.
 */
const percentile = (values: number[], share: number) =>
  [...values].sort((one, other) => one - other)[Math.ceil(values.length * share) - 1];

export async function bench() {
  const house = await House.build({ articles: ARTICLES });
  try {
    const { id: orderId } = await createOrder(house);
    const device = await house.open({ as: 'Elena', on: 'tablet', slow: SLOW });
    let requests = 0;
    device.page.on('request', request => {
      if (request.url().endsWith('/orders/totals')) requests++;
    });

    // The loader of this script gives functions their names, with a helper that the page lacks.
    await device.page.evaluate('globalThis.__name = named => named');
    // The first opening fetches the catalog, later ones have it at hand.
    await device.press('home-sale');
    await device.sees('Espresso');
    await device.press('order-sale-back');
    await device.at('home').waitFor();
    const openings: number[] = [];
    for (let round = 0; round < ROUNDS; round++) {
      openings.push(await device.page.evaluate(openTill));
      await device.press('order-sale-back');
      await device.at('home').waitFor();
    }

    await device.show('order_sale', { orderId });
    await device.at('order-sale-line').first().waitFor();
    const cells = await findCells(device);
    // Starts after the search, so that tasks caused by typing stay out of the figures.
    await device.page.evaluate(watch);
    const tap = async (at: number) => {
      const { x, y } = cells[at % cells.length];
      await device.page.mouse.click(x, y);
    };
    const rounds: Measured[] = [];
    for (let round = 0; round < ROUNDS; round++) {
      for (let at = 0; at < TAPS; at++) {
        await tap(at);
        await device.page.waitForTimeout(PAUSE_MS);
      }
      const measured = await take(device);
      // A tap that changes nothing in its cell leaves no entry; without this check a round with
      // missing answers could pass for a fast one.
      if (measured.taps.length < TAPS) throw new Error(`Only ${measured.taps.length} of ${TAPS} taps were answered`);
      rounds.push(measured);
    }

    // Lets requests of the steady rounds go out before the counter is set back, so that they are
    // not charged to the quick taps.
    await device.page.waitForTimeout(1000);
    requests = 0;
    for (let at = 0; at < QUICK_TAPS; at++) await tap(at);
    // Requests that are sent with a delay after the last tap still have to be counted.
    await device.page.waitForTimeout(2000);

    const slow = `(${ARTICLES} articles, ${LINES} lines, processor ${SLOW} times slower)`;
    return [
      { name: `Till opened again ${slow}`, value: Math.min(...openings), unit: 'ms', limit: OPENING_MS },
      {
        name: 'From tap to painted quantity, 95th percentile',
        value: Math.min(...rounds.map(({ taps }) => percentile(taps, 0.95))),
        unit: 'ms',
        limit: TAP_MS,
      },
      {
        name: 'Longest task while tapping',
        value: Math.min(...rounds.map(({ tasks }) => Math.max(0, ...tasks))),
        unit: 'ms',
        limit: TASK_MS,
      },
      { name: `Requests for totals after ${QUICK_TAPS} quick taps`, value: requests, unit: '', limit: REQUESTS },
    ];
  } finally {
    await house.close();
  }
}
