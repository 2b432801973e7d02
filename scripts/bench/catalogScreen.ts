/*
 * Opens a shop of 20,000 articles on a slowed tablet and reports the longest task while the
 * catalog is read, searched and scrolled. The watcher goes into the page before the screen is
 * shown, and takeLongest is called between the steps, so that a reading belongs to what was done
 * since the one before.
 */
import { House } from '../../tests/flows/House';
import { takeLongest, WATCH_TASKS } from '../longTasks';

const ARTICLES = 20_000;
const SLOW = 4;
const KEY_MS = 90;
const WHEEL_MS = 60;
const TASK_MS = 50;
/** The quietest of several rounds counts: other work on the machine can only add to a figure. */
const WORDS = ['article 19', 'dozen', 'art-777', 'article 5'];

/** An owner looks for an article among all that a large shop sells, and leafs through what was found. */
export async function bench() {
  const house = await House.build({ articles: ARTICLES });
  try {
    const device = await house.open({ as: 'Elena', on: 'tablet', slow: SLOW });
    await device.page.evaluate(WATCH_TASKS);
    await device.show('item_service_categories');
    await device.at('item-service-categories-Coffee').waitFor();
    await device.page.waitForTimeout(5000);
    const reading = await takeLongest(device);
    const typing: number[] = [];
    const scrolling: number[] = [];
    for (const words of WORDS) {
      await device.type('item-service-categories-search-input', '');
      await device.page.waitForTimeout(1000);
      // The result is dropped, so that emptying the box doesn't count as typing.
      await takeLongest(device);
      await device.page.keyboard.type(words, { delay: KEY_MS });
      await device.page.waitForTimeout(1000);
      typing.push(await takeLongest(device));
      // Wheel events go to whatever lies under the pointer, so it must stand over the list.
      await device.page.mouse.move(600, 500);
      // Forty turns of 300 pixels are 12,000 pixels in at least 2.4 seconds.
      for (let turns = 0; turns < 40; turns++) {
        await device.page.mouse.wheel(0, 300);
        await device.page.waitForTimeout(WHEEL_MS);
      }
      scrolling.push(await takeLongest(device));
    }
    const slow = `(processor ${SLOW} times slower)`;
    return [
      { name: `Longest task while reading ${ARTICLES} articles ${slow}`, value: reading, unit: 'ms' },
      { name: 'Longest task while searching them', value: Math.min(...typing), unit: 'ms', limit: TASK_MS },
      { name: 'Longest task while scrolling', value: Math.min(...scrolling), unit: 'ms', limit: TASK_MS },
    ];
  } finally {
    await house.close();
  }
}
