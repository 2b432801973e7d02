/** @jest-environment node */
import '@cloud/testPage';

import { openTestCloud } from '@cloud/testing';
import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import { EventManager } from '@/foundation/EventManager';
import { ApplicationMode } from '@/models/accounts/ApplicationMode';
import { Shift } from '@/models/team/Shift';
import { state } from '@/shell/session/state';
import { ShiftManager } from './ShiftManager';

const client = ConnectionManager.getInstance(TeamApi);
/**
 * The one shared instance, so what it loads carries over from each step of the test to the next.
 */
const shifts = ShiftManager.getInstance();

let cloud: Awaited<ReturnType<typeof openTestCloud>>;
beforeAll(async () => {
  cloud = await openTestCloud();
  shifts.initialize();
});
afterAll(() => {
  // Ends the event subscriptions that initialize made and forgets the loaded shift and record.
  shifts.release();
  return cloud.close();
});

it('clocks a member in and out, once for all her devices', async () => {
  const businessId = cloud.user.businesses![0].id!;
  // Midnight to midnight on all seven days, so the result does not depend on when the test runs. A
  // start at 00:00 is never still ahead, so the entry can only count as running, not as early.
  const allDay = Object.fromEntries(
    ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'].map(day => [day, [{ start: '00:00', end: '00:00' }]]),
  );
  const draft = { name: 'All day', scheduleType: 'rotating', scheduleEntries: allDay, clockInClockOut: true };
  const shift = await client.createBusinessShift(businessId, new Shift().deserialize(draft));
  const [row] = cloud.records.list('business-users', null, { userId: cloud.user.id! });
  // Without a shift on the member and with no open record, loadData would forget everything
  // instead of asking the server.
  cloud.records.update(row, { shiftId: shift.id });
  const user = await cloud.signIn('elena@harbor.example');
  Object.assign(state, { user, businessId, mode: ApplicationMode.PROFESSIONAL });

  const heard = jest.fn();
  EventManager.getInstance().subscribeEvent('SHIFT_CLOCK_CHANGED', heard);
  await shifts.loadData();
  expect([shifts.needToClockIn(), shifts.getClockPickEntries()]).toEqual([true, [{ start: '00:00', end: '00:00' }]]);

  // Two presses are one act.
  await Promise.all([shifts.processShiftRecord(), shifts.processShiftRecord()]);
  expect([shifts.getShiftRecord()?.status, shifts.needToClockIn()]).toEqual(['open', false]);
  expect(await shifts.retrieveRequiredStatus()).toBe('closed');

  // She has gone home by another device: this one must not bring her back.
  await client.processShiftRecord(businessId, cloud.user.id);
  // The record here is still open, but loading finds it closed, so no second request is sent.
  await shifts.processShiftRecord();
  expect(shifts.getShiftRecord()?.status).toBe('closed');
  // One event for the joined presses and one for the press that found her gone.
  expect(heard).toHaveBeenCalledTimes(2);

  // Her shift is deleted while she works.
  await shifts.processShiftRecord();
  await client.deleteBusinessShift(businessId, shift.id);
  // Her open record still lets her clock out, although the shift can no longer be found.
  expect(await shifts.retrieveRequiredStatus()).toBe('closed');
  await shifts.processShiftRecord();
  expect([shifts.getShiftRecord()?.status, shifts.needToClockIn()]).toEqual(['closed', false]);
});
