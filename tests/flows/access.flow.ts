/*
 * Plays a device of the café that becomes a till or a team launcher, and checks who can get in,
 * who can get out and what survives a restart. Flows for the café start with `openShared`, which
 * signs Elena in, sees to a passcode and changes the role; people then come and go with
 * `enterPin`. The passcode belongs to the café and not to the device, so flows that run in one
 * house have to agree on it. The last flow takes a shop without a passcode, where the way out is
 * to sign in again.
 */
import { askTerminal, hold, TILL } from './cardTill';
import type { Device } from './Device';
import type { House } from './House';
import { flow } from './harness';

/**
 * Set by `openShared` and typed again wherever a flow needs the passcode, so both have to use this
 * one. It is longer than the 6 characters that the application demands.
 */
const PASSCODE = 'by the harbor';

/** On the pad, as fingers do. */
async function enterPin(device: Device, pad: string, pin: string) {
  // Goes past `press`, which would wait 500 ms before the same key again: 3003 needs its second 0
  // right after the first. Each click is awaited, so the digits arrive in order.
  for (const digit of pin) await device.at(`${pad}-value-press-${digit}`).click();
}

async function openDeviceMode(device: Device) {
  await device.press('tab-settings_professional');
  await device.press('settings-section-devices');
  await device.press('settings-device_mode');
  await device.at('device-mode-passcode').waitFor();
}

/** Elena turns a device of hers into one for the team. */
async function openShared(house: House, role: 'Till' | 'Team', on: 'phone' | 'tablet' | 'small', kind?: object) {
  // `kind` is laid into the storage of the device before the application first loads, so it is
  // there from the first start.
  const device = await house.open({ as: 'Elena', on, device: kind });
  await openDeviceMode(device);
  if (role === 'Till') {
    // It can be pressed once the passcode of the café is known, if there is one.
    await device.at('device-mode-passcode').click({ trial: true });
    // `count` looks once and does not wait, so the trial click above has to come first. In a café
    // that has a passcode already, this block is skipped, and the passcode is taken to be the same
    // one.
    if (!(await device.role('button', 'Change the passcode').count())) {
      await device.press('device-mode-passcode');
      // Five characters, one too few. The dialog has to stay open after the refusal, as the next
      // text goes into the same field and replaces this one.
      await device.type('passcode-input', 'short');
      await device.press('passcode-confirm');
      await device.sees('At least 6 characters');
      await device.type('passcode-input', PASSCODE);
      await device.press('passcode-confirm');
    }
    // Holds on both paths: the role is changed only once a passcode is known.
    await device.sees('Change the passcode');
  }
  await device.role('button', new RegExp(`^${role}`)).click();
  await device.press('dialog-positive');
  return device;
}

/** Until the cloud refuses this to the key that lies on the device. A slow one hears late that somebody has left. */
const refusesKeyOf = ({ page }: Device, path: string) =>
  page.waitForFunction(
    async address => {
      // Read anew on each round, every 100 ms, inside the page. An answer other than 403 just
      // leads to another round, until the time limit of the device ends the wait.
      const { token } = JSON.parse(localStorage['tandrel.secure.session']);
      return (await fetch(address, { headers: { authorization: `Bearer ${token}` } })).status === 403;
    },
    `/v1/${path}`,
    { polling: 100 },
  );

flow('A till passes from one to the next by PIN, and becomes a back office again with the passcode', async house => {
  const till = await openShared(house, 'Till', 'small');
  // The list of people shows that the change of role is through, before anything is tried with
  // what Elena left behind.
  await till.role('button', /Aisha Khan/).waitFor();

  // Elena has left: neither her screens nor her key open anything.
  const refused = await till.show('home_professional').then(
    () => false,
    () => true,
  );
  // `show` fails when the application throws on opening the screen, and that failure counts as the
  // refusal. If the screen opens, `refused` is false.
  if (!refused) throw new Error('Somebody got past the door');
  await refusesKeyOf(till, 'users/me/profile/summary');
  // A new page in the same context keeps its storage, so the till has to come back as a till.
  await till.start();

  await till.role('button', /Aisha Khan/).click();
  await enterPin(till, 'pin-access', '9999');
  await till.sees('Wrong PIN');
  await till.role('button', 'OK').click();
  await enterPin(till, 'pin-access', '3003');
  await till.press('order-tray-button-user-press');
  await till.sees('Who is at the till?');
  await till.role('button', /Aisha Khan/).click();
  await enterPin(till, 'pin-access', '3003');
  await till.at('tab-settings_professional').waitFor();
  // No PIN is typed after this restart, so Aisha has to be signed in still.
  await till.start();
  await till.press('tab-settings_professional');
  await till.press('settings-section-account');
  await till.sees('Aisha Khan');

  await till.press('settings-exit_mode');
  await till.type('passcode-input', 'a guess');
  await till.press('passcode-confirm');
  await till.sees('Wrong passcode');
  await till.type('passcode-input', PASSCODE);
  await till.press('passcode-confirm');
  await till.role('button', 'Stop being a till').click();
  await till.at('home').waitFor();
  // Once more from storage: the role must be gone from the device and not just from the screen.
  await till.start();
  await till.at('home').waitFor();
});

flow('A till that dies while a card pays tells of the charge as soon as the same person is back', async house => {
  await askTerminal(house, 'clear', {});
  const till = await openShared(house, 'Till', 'tablet', TILL);
  await till.role('button', /Aisha Khan/).click();
  await enterPin(till, 'pin-access', '3003');
  await till.at('tab-order_tray').waitFor();
  await till.show('order_sale');
  await till.pick('Sourdough Loaf');
  await till.press('order-sale-control-15');
  // Set up before the press, as the request may follow at once, and awaited after it, so that the
  // crash falls into the payment.
  const reported = hold(till.context, '**/pay-card?**');
  await till.press('service-payment-action-card');
  await reported;
  // Starts the application again by itself. No PIN is typed afterwards, so the message has to come
  // without one.
  await till.crash();
  await till.sees('Payment received');
});

flow('Tom has forgotten his PIN, and sets a new one with the passcode', async house => {
  const till = await openShared(house, 'Till', 'phone');
  // With the passcode alone nobody comes in as a manager.
  await till.role('button', /Marcus/).click();
  await till.press('pin-access-forgotten');
  await till.sees('Managers set their own PIN in the settings');
  await till.role('button', 'OK').click();
  await till.press('pin-access-back');
  await till.role('button', /Tom Silva/).click();
  await till.press('pin-access-forgotten');
  // The zeros in front count: as a number this would be 42. The confirmation below has the same
  // digits in another order, which must not pass.
  await till.type('pin-restore-pin', '0042');
  await till.type('pin-restore-confirm', '0024');
  await till.press('pin-restore-continue');
  await till.sees('The two PINs differ');
  await till.role('button', 'OK').click();
  // Only the confirmation is typed again, so the first field must have kept its 0042.
  await till.type('pin-restore-confirm', '0042');
  await till.press('pin-restore-continue');
  await till.type('passcode-input', 'a guess');
  await till.press('passcode-confirm');
  await till.sees('Wrong passcode');
  await till.type('passcode-input', PASSCODE);
  await till.press('passcode-confirm');
  // The passcode only changes the PIN. It lets nobody in, so the pad comes back and wants the new
  // one.
  await till.at('pin-access-input').waitFor();
  await enterPin(till, 'pin-access', '0042');
  await till.at('tab-settings_professional').waitFor();
});

flow('A PIN opens the launcher of the team, and only that of a manager ends it', async house => {
  const tablet = await openShared(house, 'Team', 'tablet');
  await enterPin(tablet, 'operation-access', '300');
  await tablet.press('operation-access-continue');
  await tablet.sees('A PIN has at least 4 digits');
  await tablet.role('button', 'OK').click();
  // The three digits from before are still there, and this one makes them 3003.
  await enterPin(tablet, 'operation-access', '3');
  await tablet.press('operation-access-continue');
  await tablet.at('operation-launcher-place_order').waitFor();
  // Escape must not lead out of the launcher.
  await tablet.page.keyboard.press('Escape');
  await tablet.at('operation-launcher-place_order').waitFor();

  // Without a network nobody can leave the launcher, and the dialog offers to stay. The same
  // button works once the network is back.
  await tablet.network(false);
  await tablet.press('operation-launcher-control-2-2-button-user-press');
  await tablet.role('button', 'Stay').click();
  await tablet.network(true);
  await tablet.press('operation-launcher-control-2-2-button-user-press');
  await tablet.at('operation-access-input').waitFor();
  await tablet.start();
  await tablet.press('operation-access-system-access');
  await tablet.role('button', 'Leave team mode').click();
  // This PIN opened the launcher, but ending team mode takes that of a manager, 2002. After this
  // refusal the pad is empty again, as the next PIN is typed in full.
  await enterPin(tablet, 'operation-exit', '3003');
  await tablet.press('operation-exit-continue');
  await tablet.sees("This PIN is not a manager's");
  await tablet.role('button', 'OK').click();
  await enterPin(tablet, 'operation-exit', '2002');
  await tablet.press('operation-exit-continue');
  await tablet.at('home').waitFor();
});

flow('whoever wants a till for something else signs in to her own account there', async house => {
  // His shop has no passcode that would keep it a till.
  const till = await house.open({ as: 'Iker' });
  await openDeviceMode(till);
  await till.role('button', /^Till/).click();
  await till.press('dialog-positive');
  await till.press('pos-access-close');
  await till.press('dialog-positive');
  // Both dialogs have the same button, so the text tells that the second one is up before it is
  // pressed again.
  await till.sees(/Are you sure/);
  await till.press('dialog-positive');
  // Begins at the welcome screen, so the till must have gone all the way back to it.
  await till.signIn(house.keysOf('Iker'));
  await openDeviceMode(till);
});
