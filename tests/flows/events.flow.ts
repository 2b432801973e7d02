import type { Device } from './Device';
import { flow } from './harness';
import { readCode } from './readCode';

const tomorrow = () => {
  const day = new Date(Date.now() + 24 * 3_600_000);
  const digits = [day.getMonth() + 1, day.getDate()].map(number => String(number).padStart(2, '0'));
  return [...digits, day.getFullYear()].join('/');
};

/** Whoever is first gets it; the other one reads why not. */
async function pressTogether(devices: Device[], button: string, done: string) {
  await Promise.all(devices.map(device => device.press(button)));
  await Promise.all(devices.map(device => device.at(done).or(device.at('dialog-positive')).first().waitFor()));
  const [won, lost] = (await devices[0].at(done).count()) ? devices : [...devices].reverse();
  return { won, lost };
}

/** A code in front of the door, which this device has no camera for. */
async function showAtDoor(device: Device, code: string) {
  await device.type('code-verifier-barcode', code);
  await device.press('code-verifier-continue');
}

flow(
  'An event is published, its last seat sold once to two tills, and its guest let in once at two doors',
  async house => {
    // She plans it on a trip, by the clocks of her shop.
    const vivian = await house.open({ as: 'Vivian', on: 'phone', zone: 'Asia/Tokyo' });
    const omar = await house.open({ as: 'Omar', on: 'tablet' });

    await vivian.show('event_list');
    await vivian.press('event-list-new');
    await vivian.type('event-edit-name', 'Oyster Class');
    await vivian.type('event-edit-startDate', tomorrow());
    await vivian.press('event-edit-save');
    await vivian.press('event-detail-add-ticket');
    await vivian.type('event-ticket-name', 'Stool');
    await vivian.type('event-ticket-price', '30');
    await vivian.type('event-ticket-quantityAvailable', '1');
    await vivian.press('event-ticket-save');
    await vivian.press('event-detail-add-session');
    await vivian.press('event-session-save');
    await vivian.at(/^event-detail-session-/).waitFor();

    const tills = [vivian, omar];
    for (const [at, till] of tills.entries()) {
      await till.show('event_list');
      await till
        .at(/^event-list-item-/)
        .filter({ hasText: /Oyster Class.*12:00 am/ })
        .waitFor();
      await till.press('event-list-add');
      await till
        .at(/^event-reservation-create-event-/)
        .filter({ hasText: 'Oyster Class' })
        .click();
      await till.at(/-more$/).click();
      await till.press('event-reservation-create-customer-choose');
      await till.page.getByText(['Lena Hoffman', 'Raymond Cho'][at]).filter({ visible: true }).first().click();
      await till.at('event-reservation-create-total').filter({ hasText: '$30.00' }).waitFor();
    }
    const { won, lost } = await pressTogether(tills, 'event-reservation-create-save', 'event-reservation-detail-pay');
    await lost.sees('Sold out: Stool');
    await lost.press('dialog-positive');
    await lost
      .at(/-quantity$/)
      .filter({ hasText: '1' })
      .waitFor();

    await won.press('event-reservation-detail-pay');
    await won.press('service-payment-action-cash-exact');
    await won.press('action-result-close');
    await won.at(/^event-reservation-detail-ticket-/).click();
    const code = await readCode(won.at('event-ticket-code'));

    // Whoever organizes the evening sees who has come in.
    await lost.show('event_list');
    await lost.page.getByText('Oyster Class').filter({ visible: true }).click();
    await lost.sees(/0\/1/);
    const doors = [await house.open({ as: 'Priya', on: 'phone' }), await house.open({ as: 'Joel', on: 'small' })];
    for (const door of doors) {
      await door.show('event_list');
      await door.press('event-list-door');
    }
    await Promise.all(doors.map(door => showAtDoor(door, code)));
    await Promise.all(doors.map(door => door.at(/^event-door-(good|bad)$/).waitFor()));
    const answers = await Promise.all(doors.map(door => door.at('event-door-good').count()));
    if (answers[0] + answers[1] !== 1) throw new Error(`${answers[0] + answers[1]} doors have let the guest in.`);
    await lost.sees(/1\/1/);
    const [refusing] = doors.filter((_, at) => !answers[at]);
    await refusing.sees(/^Let in at/);
    await refusing.press('event-door-next');
    await showAtDoor(refusing, 'b3b4c2f0-0000-4000-8000-000000000001');
    await refusing.sees('Not valid');
  },
);

flow('A table is reserved once by two who take it at the same time, moved, and its guests are seated', async house => {
  const vivian = await house.open({ as: 'Vivian', on: 'phone', zone: 'Asia/Tokyo' });
  const tills = [vivian, await house.open({ as: 'Omar', on: 'tablet' })];
  const times = 'reservation-edit-time';
  for (const [at, till] of tills.entries()) {
    await till.show('reservation_list');
    await till.press('reservation-list-empty-add');
    await till.type('reservation-edit-day', tomorrow());
    await till.type('reservation-edit-guestName', ['Ada', 'Ben'][at]);
    await till.at(times).filter({ hasText: '08:00 pm' }).click();
  }
  const { won, lost } = await pressTogether(tills, 'reservation-edit-save', 'reservation-list-add');
  await lost.sees('This is no longer free at that time');
  await lost.press('dialog-positive');
  // Another one that is large enough takes its place.
  await lost.at('reservation-edit-space').filter({ hasText: 'Fireplace Room' }).waitFor({ state: 'detached' });
  await lost
    .role('radio', /^Long Table/)
    .and(lost.page.getByRole('radio', { checked: true }))
    .waitFor();

  await lost.press('reservation-edit-back');
  await won.at(/^reservation-list-item-/).click();
  await won.press('reservation-detail-edit');
  await won.press('reservation-edit-other-time');
  await won.at(times).filter({ hasText: '09:00 pm' }).click();
  await won.press('reservation-edit-save');
  await won.sees(/09:00 pm$/);
  await won.press('reservation-detail-check-in');
  await won.at('reservation-detail-complete').waitFor();
  for (const till of tills) await till.sees('Arrived');
});
