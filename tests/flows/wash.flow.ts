/*
 * Drives whole screens against simulated wash equipment: a till sells washes to the car at the
 * camera, and a tunnel screen starts them. Each flow sets the car and the equipment's mood through
 * house.washEquipment, sells at the till, starts the wash at the tunnel, and then compares what
 * the equipment says it has run. That list has the newest wash first. The screens share nothing
 * here but the house, so the waits between steps keep a till and a tunnel from overtaking each
 * other.
 */
import assert from 'node:assert/strict';
import { cars } from '@/platform/simulator/wash/equipment';
import type { Device } from './Device';
import type { House } from './House';
import { flow } from './harness';

const [civic, truck] = cars;

/** Denise lets a till look at the cars that drive up. */
async function openTill(house: House) {
  const till = await house.open({ as: 'Denise', on: 'tablet' });
  await till.openSetting('devices', 'cameras');
  await till.role('button', /^Entrance/).click();
  await till.press('camera-detail-binded');
  await till.press('camera-detail-save');
  // The detail has to close before the till moves on to selling, or the change of screen could
  // overtake the save.
  await till.at('camera-detail-save').waitFor({ state: 'hidden' });
  await till.show('order_sale');
  return till;
}

const useTags = async (device: Device) => {
  for (const programme of ['Quick Wash', 'The Works']) await device.press(`workstation-detail-tag-${programme}`);
};

/**
 * The callback fills in what the tunnel knows about programmes, after the connection is typed and
 * before the form is saved. It may save and confirm dialogs itself, as long as the form is still
 * open when it returns.
 */
async function openTunnel(house: House, tell = useTags) {
  const device = await house.open({ as: 'Denise', on: 'tablet' });
  await device.openSetting('devices', 'device_mode');
  // The lookahead passes over a button whose name goes on as "Wash tunnels".
  await device.role('button', /^Wash tunnel(?!s)/).click();
  await device.press('dialog-positive');
  // The reference has the form host:port, and both parts are typed into fields of their own.
  const [host, port] = (await house.washEquipment()).tunnel.reference.split(':');
  for (const [field, text] of Object.entries({ host, port, address: '0', channels: '8' }))
    await device.type(`workstation-detail-${field}`, text);
  await tell(device);
  await device.press('workstation-detail-save');
  await device.at('tunnel-empty').waitFor();
  return device;
}

/**
 * Needs a car set through washEquipment beforehand, since the plate is read from it, and a till
 * that shows the sale. It leaves by closing the payment's result, so another sale can follow.
 */
async function sell(till: Device, programme: string) {
  await till.pick(programme);
  await till.press('order-sale-read-plate');
  await till.at('order-sale-vehicle').waitFor();
  await till.press('order-sale-control-15');
  await till.press('service-payment-action-cash-1'); // the result stays until the change has been read
  await till.press('action-result-button');
}

flow('Each paid car is washed once, whatever fails at the tunnel', async house => {
  const [till, tunnel] = await Promise.all([openTill(house), openTunnel(house)]);
  // Joins the outputs of each wash, so [1, 2, 6] reads as '126'.
  const washes = async () => (await house.washEquipment()).tunnel.washes.map(({ outputs }) => outputs.join(''));

  // The power fails while the tunnel is being told, and it has begun.
  await house.washEquipment({ car: civic, mood: 'mute' });
  await sell(till, 'The Works');
  await tunnel.role('button', 'Wash').click();
  await tunnel.press('tunnel-execute');
  // The crash must come after the equipment has begun; earlier, there would be no running wash to
  // ask about.
  while (!(await washes()).length) await tunnel.page.waitForTimeout(50);
  await tunnel.crash();
  await tunnel.sees(/look whether it is washing/);
  await tunnel.press('tunnel-runs');
  await tunnel.at('tunnel-empty').waitFor();
  // Still one entry: answering that the tunnel runs has closed the wash without starting it again.
  assert.deepEqual(await washes(), ['123456']);

  // The tunnel is off, and the car drives up again later.
  await house.washEquipment({ car: truck, mood: 'off' });
  await sell(till, 'Quick Wash');
  await tunnel.sees(truck.licensePlate);
  await tunnel.role('button', 'Wash').click();
  await tunnel.press('tunnel-execute');
  await tunnel.sees('The tunnel has not started');
  await tunnel.press('tunnel-put-back');
  await tunnel.at('tunnel-wash').waitFor();
  await house.washEquipment({ mood: 'ready' });
  // Nobody presses Wash this time, so the typed keys alone have to bring up the button that starts
  // it.
  await tunnel.page.keyboard.type('vax 7390', { delay: 60 }); // no field has been touched
  await tunnel.press('tunnel-execute');
  await tunnel.sees(`${truck.licensePlate}: It is washing`);
  await tunnel.at('tunnel-empty').waitFor();
  assert.deepEqual(await washes(), ['126', '123456']);

  // Another car had driven in: the paid wash waits again.
  await tunnel.at('tunnel-washed').filter({ hasText: truck.licensePlate }).getByRole('button').click();
  await tunnel.at('tunnel-wash').filter({ hasText: truck.licensePlate }).waitFor();

  // While it is about to drive in, its driver pays the difference to a better wash.
  await tunnel.role('button', 'Wash').click();
  // The start button must be on the screen before the order changes, as the flow is about a choice
  // that has become outdated.
  await tunnel.at('tunnel-execute').waitFor();
  await till.show('order_list');
  await till.at('order-list-control-2').first().click();
  await till.press('order-detail-menu');
  await till.role('button', 'Open again').click();
  await till.press('order-detail-edit');
  await till.press('order-sale-line-remove');
  await till.pick('The Works');
  await till.press('order-sale-control-15');
  // $14.84 is left to pay, and the exact amount settles it.
  await till.sees('$12.72 of $27.56 received');
  await till.press('service-payment-action-cash-exact');
  await tunnel.sees('The Works');
  await tunnel.press('tunnel-execute');
  // The open choice belongs to the wash that was taken off the order, so this press must start
  // nothing.
  await tunnel.sees(`No wash is waiting for ${truck.licensePlate}`);
  await tunnel.at('tunnel-execute').waitFor({ state: 'hidden' });
  await tunnel.role('button', 'Wash').click();
  await tunnel.press('tunnel-execute');
  await tunnel.sees(`${truck.licensePlate}: It is washing`);
  // The truck has two entries, 126 from before and now 123456; the refused press added none.
  assert.deepEqual(await washes(), ['123456', '126', '123456']);
});

flow('A tunnel does for a new wash what its owner has typed', async house => {
  // Without tags on the item, the outputs can only come from what is typed below.
  house.editItem('Quick Wash', { itemTagIds: [] });
  const outputs = 'workstation-detail-outputs-Quick Wash';
  const tunnel = await openTunnel(house, async device => {
    // This text is no list of numbers. The save brings up a dialog, and the form stays open for
    // the correction.
    await device.type(outputs, 'one; five');
    await device.press('workstation-detail-save');
    await device.press('dialog-positive');
    await device.type(outputs, '1, 5');
  });
  const till = await openTill(house);
  await house.washEquipment({ car: civic, mood: 'ready' });
  await sell(till, 'Quick Wash');
  await tunnel.role('button', 'Wash').click();
  await tunnel.press('tunnel-execute');
  await tunnel.sees(`${civic.licensePlate}: It is washing`);
  assert.deepEqual((await house.washEquipment()).tunnel.washes[0].outputs, [1, 5]);
});

flow('A second screen before the tunnel shows the same cars, and none is washed twice', async house => {
  const first = await openTunnel(house, async () => {});
  const till = await openTill(house);
  await house.washEquipment({ car: civic, mood: 'ready' });
  await sell(till, 'Quick Wash');
  await first.sees(civic.licensePlate);

  const second = await house.open({ as: 'Andre', on: 'tablet' });
  await second.openSetting('devices', 'device_mode');
  await second.role('button', /^Wash tunnel(?!s)/).click();
  await second.press('dialog-positive');
  // Nobody types a host on this tablet. Saving before it has arrived would send an empty field.
  await second.page.waitForFunction(
    () => document.querySelector<HTMLInputElement>('[data-testid=workstation-detail-host]')?.value,
  );
  await second.press('workstation-detail-save');
  const countWashes = async () => (await house.washEquipment()).tunnel.washes.length;
  const before = await countWashes();
  // Both screens choose the car before either starts it, so the first one holds a choice that the
  // second uses up.
  for (const screen of [first, second]) await screen.role('button', 'Wash').click();
  await second.press('tunnel-execute');
  await second.sees(`${civic.licensePlate}: It is washing`);
  await first.press('tunnel-execute');
  await first.sees(`No wash is waiting for ${civic.licensePlate}`);
  assert.equal(await countWashes(), before + 1);
});
