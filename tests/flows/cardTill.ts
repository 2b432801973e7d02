import { setTimeout as sleep } from 'node:timers/promises';
import type { BrowserContext } from 'playwright-core';
import type { Device } from './Device';
import type { House } from './House';

const TERMINAL = 'SIM-SUNMI-1';

/** A tablet with a card terminal inside, as the simulator knows it. */
export const TILL = {
  platform: 'android',
  applicationId: 'app.tandrel',
  tablet: true,
  brand: 'SUNMI',
  serialNumber: TERMINAL,
};

/** Reads what the terminal has done, or does something to it. */
export async function askTerminal(house: House, action: string, body?: object, terminal = TERMINAL) {
  const response = await fetch(`${house.origin}/simulator/terminals/${terminal}/${action}`, {
    method: body ? 'POST' : 'GET',
    headers: { 'content-type': 'application/json', 'x-tandrel-simulator': '1' },
    body: body && JSON.stringify(body),
  });
  return response.json();
}

/** What the terminal will do with the next card. */
export const script = (till: Device, next: object) =>
  till.page.evaluate(text => {
    localStorage['tandrel.terminal'] = text;
  }, JSON.stringify(next));

/** Waits until the terminal is at work on a card, or has charged one: before, it takes none. */
export async function untilTerminal(house: House, has: 'begun' | 'charged', times = 1) {
  for (;;) {
    const { running, ledger } = await askTerminal(house, 'state');
    if (has === 'begun' ? running : ledger.length >= times) return;
    await sleep(50);
  }
}

/**
 * Holds the first request there for good, before or after the cloud has dealt with it, and says when. Later ones pass, so
 * nobody need end the watch, which would let the held one go, too.
 */
export const hold = (context: BrowserContext, address: string, isDone = false) =>
  new Promise<void>(resolve => {
    let isHeld = false;
    context.route(address, async route => {
      if (isHeld) return route.continue();
      isHeld = true;
      if (isDone) await route.fetch();
      resolve();
    });
  });
