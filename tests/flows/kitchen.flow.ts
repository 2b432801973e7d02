/*
 * Sells at a till and watches the orders arrive on a kitchen screen and a status board, through a
 * network cut and a crash. Both stations are opened before the first sale, and what is still to be
 * cooked is carried from step to step up to the final count.
 */
import assert from 'node:assert/strict';
import type { Device } from './Device';
import { flow } from './harness';
import { openStation } from './openStation';

async function sell(till: Device, ...names: string[]) {
  await till.press('home-sale');
  for (const name of names) await till.pick(name);
  await till.press('order-sale-control-14');
  // Back at home the sale is finished, and `sell` can be called again.
  await till.at('home').waitFor();
}

flow(
  'A kitchen makes what the till sells, customers see it, and no cut of network or power loses anything',
  async house => {
    const kitchen = await openStation(house, 'Kitchen', 'Kitchen');
    const board = await openStation(house, 'Order status');
    const till = await house.open({ as: 'Aisha', on: 'tablet' });
    await sell(till, 'Lemon Tart', 'Butter Croissant');
    await kitchen.sees('1x Lemon Tart');
    await board.sees('Being prepared');
    await kitchen.role('checkbox', /Butter Croissant/).click();
    // The tick must have taken effect before the whole card is finished below.
    await kitchen
      .role('checkbox', /Butter Croissant/)
      .and(kitchen.page.locator('[aria-checked=true]'))
      .waitFor();
    await kitchen.role('button', 'All done').click();
    await kitchen.at('kitchen-empty').waitFor();
    await board.sees('Ready');

    await kitchen.press('kitchen-history');
    await kitchen.role('button', 'Bring back: Lemon Tart').click();
    await kitchen.role('button', 'Bring back: Lemon Tart').waitFor({ state: 'hidden' });
    await kitchen.press('kitchen-history-back');
    await kitchen.sees('1x Lemon Tart');

    await kitchen.network(false);
    await kitchen.at('kitchen-offline').waitFor();
    await sell(till, 'Granola Bowl');
    await kitchen.network(true);
    await kitchen.sees('1x Granola Bowl');
    await kitchen.crash();
    await kitchen.sees('1x Granola Bowl');
    await kitchen.sees('1x Lemon Tart');
    // The tart that was brought back and the bowl sold during the cut: nothing is missing, and
    // nothing came twice through reconnecting or restarting.
    assert.equal(await kitchen.at('kitchen-card').count(), 2);
  },
);
