import { askTerminal, TILL } from './cardTill';
import type { Device } from './Device';
import type { House } from './House';

type Role = 'Kitchen' | 'Order status' | 'Self-service';

async function giveJob(device: Device, role: Role, fill: () => Promise<unknown>) {
  await device.openSetting('devices', 'device_mode');
  await device.at('device-mode-passcode').waitFor();
  await device.role('button', new RegExp(`^${role}`)).click();
  await device.press('dialog-positive');
  await fill();
  await device.press('workstation-detail-save');
}

/** Elena gives a device of hers one job. */
export async function openStation(house: House, role: 'Kitchen' | 'Order status', tag?: string) {
  const device = await house.open({ as: 'Elena', on: 'tablet' });
  await giveJob(device, role, async () => tag && device.press(`workstation-detail-tag-${tag}`));
  await device.at(role === 'Kitchen' ? 'kitchen-empty' : 'status-board-empty').waitFor();
  return device;
}

/** A kiosk with a card terminal, whose customers pay before they get anything; `more`: what else is switched on. */
export async function openKiosk(house: House, ...more: string[]) {
  await askTerminal(house, 'clear', {});
  const device = await house.open({ as: 'Elena', on: 'tablet', device: TILL });
  await makeKiosk(device, ...more);
  return device;
}

/** Of a device on which Elena is signed in. */
export async function makeKiosk(device: Device, ...more: string[]) {
  await giveJob(device, 'Self-service', async () => {
    await device.press('workstation-detail-customer');
    await device.at('customer-picker-customer').first().click();
    for (const name of ['paymentRequired', ...more]) await device.press(`workstation-detail-${name}`);
  });
  // There is no passcode before its settings.
  await device.press('dialog-positive');
  await device.at('customer-kiosk-main-screen').waitFor();
}

/** Somebody comes to the kiosk, and tells it her name. */
export async function visit(kiosk: Device, name: string) {
  await kiosk.press('customer-kiosk-main-screen');
  await kiosk.press('customer-kiosk-order-type-dine-in');
  // As people tap: the next question lies under the same finger, and is not skipped.
  await kiosk.at('customer-kiosk-phone-skip').dblclick();
  await kiosk.type('customer-kiosk-name-field', name);
  await kiosk.press('customer-kiosk-name-continue');
  await kiosk.press('customer-kiosk-email-skip');
  await kiosk.press('kiosk-welcome-start');
  await kiosk.at('customer-order-sale-leave').waitFor();
}
