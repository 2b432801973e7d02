/*
 * Ends a working day on a device and checks in the cloud that batch, cash count and shift were
 * each closed once. `giveShift` comes first, because the shift it creates demands clocking in and
 * a cash count. The first flow sells once in cash and once by card, then interrupts both the
 * settling and the end of the shift halfway to see that each can be completed. The second ends a
 * shift from its record.
 */
import assert from 'node:assert/strict';
import { askTerminal, hold, TILL } from './cardTill';
import type { Device } from './Device';
import type { House } from './House';
import { flow } from './harness';

/** A shift for every hour of the week, at whose end the cash is counted. */
async function giveShift(house: House, name: string) {
  const days = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'];
  // Equal start and end times stand for the whole day, so the flow does not depend on the hour at
  // which it runs.
  const hours = days.map(day => [day, [{ start: '00:00', end: '00:00' }]]);
  const { businessId, userId } = await house.membershipOf(name);
  const shift = await house.ask(
    name,
    'POST',
    'SHIFT_BUSINESS_CREATE',
    { businessId },
    {
      name: 'All day',
      scheduleType: 'rotating',
      scheduleEntries: Object.fromEntries(hours),
      clockInClockOut: true,
      requiresCashReconciliation: true,
    },
  );
  // The shift is created first, since its id is what ties the person to it.
  await house.ask(name, 'PUT', 'BUSINESS_USERS_UPDATE', { businessId }, { userId, shiftId: shift.id });
  return { businessId, userId };
}

/** Sells bread for $9.18. */
async function sell(till: Device, way: string) {
  // Begins at the home screen and stops at the result, so callers run `till.start()` before going
  // on.
  await till.press('home-sale');
  await till.pick('Sourdough Loaf');
  await till.press('order-sale-control-15');
  await till.press(`service-payment-action-${way}`);
  await till.sees('Payment received');
}

flow('At the end of the day the cards are settled, the cash is counted and the shift ends', async house => {
  house.choose({ cashReconciliation: true });
  const { businessId, userId } = await giveShift(house, 'Elena');
  await askTerminal(house, 'clear', {});
  const till = await house.open({ as: 'Elena', on: 'tablet', device: TILL });
  await till.press('tab-settings_professional');
  await till.press('settings-section-account');
  await till.press('shift-clock-00:00');
  await till.sees('End shift');
  await till.start();

  await sell(till, 'cash-exact');
  await till.start();
  await sell(till, 'card');
  await till.start();

  // The device stops when the terminal has settled and the cloud does not know it yet.
  await till.press('home-launcher-batches');
  await till.press('batch-tray-list-history-close-batch');
  // The hold is in place before the press, and the crash waits until the request has been made.
  const told = hold(till.context, '**/batches/*/close?**');
  await till.press('dialog-positive');
  await told;
  await till.crash();
  await till.press('home-launcher-batches');
  await till.sees('Nothing to settle');
  // The batch must be closed all the same. Its 9.18 is the card sale alone; the cash sale belongs
  // to the drawer.
  const { batches } = await house.ask('Elena', 'GET', 'TERMINALS_BUSINESS_BATCHES_ALL', { businessId, userId });
  assert.deepEqual(
    batches.map(({ status, netAmount }: { status: string; netAmount: number }) => [status, netAmount]),
    [['closed', 9.18]],
  );

  await till.start();
  await till.press('tab-settings_professional');
  await till.press('settings-section-account');
  await till.press('shift-clock');
  await till.press('dialog-positive');
  await till.at('cash-expected').filter({ hasText: '$9.18' }).waitFor();
  // One ten against the expected 9.18 makes 10 - 9.18 = 0.82 too much.
  await till.press('cash-reconciliation-detail-10-more');
  // The count is saved, but not the end of the shift: the next press does that alone.
  await till.context.route('**/shift-record', route =>
    route.request().method() === 'POST' ? route.abort() : route.continue(),
  );
  await till.press('cash-reconciliation-detail-save');
  await till.press('dialog-positive');
  await till.context.unrouteAll();
  await till.press('cash-reconciliation-detail-save');
  await till.at('cash-reconciliation-summary-difference').filter({ hasText: '$0.82 over' }).waitFor();
  const record = await house.ask('Elena', 'GET', 'SHIFT_BUSINESS_RECORD', { businessId, userId });
  assert.equal(record.status, 'closed');
  const counts = await house.ask('Elena', 'GET', 'BUSINESS_CASH_RECONCILIATION_RETRIEVE', { businessId });
  // Save was pressed twice, but the second press must not add another count.
  assert.equal(counts.cashReconciliations.length, 1);
});

flow('Whoever looks up when she came can also go from there, once the cash is counted', async house => {
  house.choose({ cashReconciliation: true });
  await giveShift(house, 'Marcus');
  const phone = await house.open({ as: 'Marcus' });
  await phone.press('home-task-shift');
  await phone.sees('You are clocked in');
  await phone.show('shift_record_list');
  // The `s` flag lets the dot cross line breaks between the name and the state.
  await phone.role('button', /Marcus Reed.*In progress/s).click();
  await phone.press('shift-record-summary-end');
  await phone.press('dialog-positive');
  // Saves without entering any notes, as nothing was sold in this flow.
  await phone.press('cash-reconciliation-detail-save');
  await phone.press('cash-reconciliation-summary-back');
  await phone.sees('Left');
  await phone.at('shift-record-summary-end').waitFor({ state: 'hidden' });
});
