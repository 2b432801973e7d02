import { once } from 'node:events';
import { type AddressInfo, createServer } from 'node:net';
import type { Locator } from 'playwright-core';
import { askTerminal, TILL } from './cardTill';
import { type Device, SIZES } from './Device';
import type { House } from './House';

/** A long list also draws what lies outside of the window, and may take that away again. */
async function isSeen(row: Locator) {
  const place = (await row.isVisible()) && (await row.boundingBox({ timeout: 1_000 }).catch(() => null));
  return !!place && place.y > 0 && place.y + place.height < SIZES.tablet.height;
}

const findPort = async () => {
  const server = createServer().listen(0, '127.0.0.1');
  await once(server, 'listening');
  const { port } = server.address() as AddressInfo;
  server.close();
  return port;
};
const port = findPort();

/** Each shop has a network of its own, but all flows have one machine, where a port belongs to one display. */
const keepApart = ({ context }: Device) =>
  context.route(/\/customer-displays(\/\d+)?(\?|$)/, async route => {
    const sent = route.request().postDataJSON();
    if (!sent?.localPort) return route.continue();
    return route.continue({ postData: { ...sent, localPort: await port } });
  });

/** Elena puts a display with a terminal before the customers of her till. */
export async function openDisplay(
  house: House,
  name: string,
  connection: 'local-wifi' | 'internet',
  {
    mirrors = true,
    mode = 'normal',
    device = TILL,
  }: { mirrors?: boolean; mode?: 'normal' | 'instant-card'; device?: object } = {},
) {
  await askTerminal(house, 'clear', {});
  const display = await house.open({ as: 'Elena', on: 'tablet', device });
  await keepApart(display);
  await display.openSetting('devices', 'device_mode');
  await display.role('button', /^Customer display/).click();
  await display.press('dialog-positive');
  await display.type('customer-display-detail-name', name);
  await display.press(`customer-display-detail-${connection}`);
  await display.press('customer-display-detail-save');
  // There is no passcode before its settings.
  await display.press('dialog-positive');
  await display.at('customer-display-main-device').waitFor();

  return { display, till: await openTillAt(house, name, { mirrors, mode }) };
}

/** Elena opens a till whose customers stand before that display. */
export async function openTillAt(house: House, name: string, { mirrors = true, mode = 'normal' } = {}) {
  const till = await house.open({ as: 'Elena', on: 'tablet' });
  await keepApart(till);
  await till.openSetting('devices', 'devices');
  // Below the tills, of which there may be many.
  const row = till.at(/^device-manager-customerDisplay-/).filter({ hasText: name });
  await till.sees('This device');
  await till.page.mouse.move(640, 400);
  while (!(await isSeen(row))) await till.page.mouse.wheel(0, 300);
  await row.click();
  await till.press('customer-display-detail-isBound');
  if (mode !== 'normal') await till.press(`customer-display-detail-${mode}`);
  if (!mirrors) await till.press('customer-display-detail-mirrorOrderInfo');
  await till.press('customer-display-detail-save');
  // The till stands at the top again.
  await till.at('customer-display-detail-save').waitFor({ state: 'hidden' });
  const here = till.at('device-manager-here').getByText(name);
  while (!(await isSeen(here))) await till.page.mouse.wheel(0, -300);
  return till;
}
