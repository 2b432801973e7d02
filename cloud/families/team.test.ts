/*
 * Plays the life of a team through the client's own API classes, against one cloud that is opened
 * before the first test and closed after the last. What one test writes and who is signed in carry
 * over: the first test ends with the administrator signed in and four members left, and the tests
 * on roles and shifts go on from there. Where no client call could bring a state about, such as a
 * clock-in of yesterday, the test writes to `cloud.records` itself. The last two tests need no
 * cloud: they give `scheduledHours` fixed moments and compare the hours that it finds.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import { EntityOptionsApi } from '@/api/entityOptions';
import { TeamApi } from '@/api/team';
import { PhoneNumber } from '@/models/places/PhoneNumber';
import { BusinessRole } from '@/models/team/BusinessRole';
import { Commission } from '@/models/team/Commission';
import { Shift } from '@/models/team/Shift';
import { DEMO_PASSWORD, openTestCloud } from '../testing';
import { scheduledHours } from './team/shifts';

const client = ConnectionManager.getInstance(CatalogApi, EntityOptionsApi, TeamApi);

/**
 * Shared by the tests that talk to the cloud. `signIn` changes for whom `client` speaks from then
 * on, so the order of sign-ins within a test matters as much as that of the calls.
 */
let cloud: Awaited<ReturnType<typeof openTestCloud>>;
let businessId: number;
beforeAll(async () => {
  cloud = await openTestCloud();
  businessId = cloud.user.businesses![0].id!;
});
afterAll(() => cloud.close());

test('people join, work and leave', async () => {
  const { backend, user: elena } = cloud;
  const phone = new PhoneNumber().deserialize({ digits: '2075550177' });
  // This address belongs to no account yet, so `createMember` makes one and the membership is
  // active at once. For somebody with a proven account it would be `invited`.
  await client.createUserInBusiness(businessId, 'Ida', 'Lund', 'ida@harbor.example', phone, 'professional', true);
  const members = await client.retrieveBusinessUsersExtended(businessId);
  const ida = members.find(member => member.user?.firstName === 'Ida')!;
  expect(ida).toMatchObject({ status: 'active', user: { userDetail: { phoneNumber: { digits: '2075550177' } } } });
  expect((await client.retrieveProfessionalsAvailableUsers(businessId)).map(one => one.firstName)).toContain('Ida');
  const offered = await client.retrieveProfessionalsAvailableUsersPublic('harbor-cafe');
  // Four members who were there before and the new one, who was created as a provider.
  expect(offered).toHaveLength(5);
  expect(offered.find(one => one.firstName === 'Tom')).toMatchObject({
    entityMeta: { allowedServiceTypeLocal: true, allowedServiceTypeOnsite: true },
    businessUsers: [{ businessId, status: 'active' }],
  });
  // Nobody has to say first what she can do.
  expect(offered.find(one => one.firstName === 'Ida')?.entityMeta?.allowedServiceTypeLocal).toBe(true);
  // The share is set by the id of the user and read back twice: by the id of the membership, then
  // by user and business.
  expect((await client.businessUserUpdatePercentage(ida.userId, businessId, 40)).businessPercent).toBe(40);
  expect((await client.businessUserDetails(ida.id)).businessPercent).toBe(40);
  expect((await client.retrieveCurrentBusinessUser(ida.userId, businessId)).id).toBe(ida.id);
  expect((await client.businessUserAdmin(businessId)).userId).toBe(elena.id);
  // This list takes only active members whose `tip` is true. Five means that the new colleague is
  // among them, though her creation said nothing about tips.
  expect(await client.retrieveBusinessUsersTips(businessId)).toHaveLength(5);
  expect(await client.retrieveBusinessUsersCommissions(businessId)).toHaveLength(5);

  await backend.auth.createUser('jon@mail.example', DEMO_PASSWORD);
  const jon = await cloud.signIn('jon@mail.example');
  expect((await client.businessUserRequest(businessId)).status).toBe('requested');
  // He has asked to join but was not invited. `answerInvitation` accepts only from `invited`, so
  // his own yes finds no membership to answer.
  await expect(client.businessUserInviteDecision(businessId, 'active')).rejects.toMatchObject({ status: 404 });
  await cloud.signIn('marcus@harbor.example');
  // Sends a role as well, which the answer behind it drops: a decision is about the status, and
  // here the share.
  const decide = (status: string) =>
    client.businessUserDecision(businessId, jon.id, 'professional', true, null, 80, status);
  // His request counts as his agreement, so a manager may make him active without asking again.
  expect((await decide('active')).businessPercent).toBe(80);
  await client.businessUserDelete(businessId, jon.id);
  // Removal has deleted the row, so the invitation starts a new membership. Now the agreement is
  // missing, and the same decision that passed above is forbidden.
  expect((await client.businessUserInvitationRequest(businessId, jon.id)).status).toBe('invited');
  await expect(decide('active')).rejects.toMatchObject({ status: 403 });
  // Anybody can give his address until he has proven it.
  const search = () => client.retrieveUsers('me', { search: 'jon@mail.example' });
  expect(await search()).toEqual([]);
  // Proving an address is not part of what is tested here, so the flag is set in the records. The
  // same search, empty a moment ago, then finds him.
  cloud.records.update(cloud.records.get('users', jon.id!)!, { emailVerified: true });
  expect((await search())[0].id).toBe(jon.id);
  // Managers keep the team, but not its administrator.
  await expect(client.businessUserDelete(businessId, elena.id)).rejects.toMatchObject({ status: 403 });
  // The invited person accepts for himself, which the manager could not do for him, and then
  // leaves without needing any right over the team.
  await cloud.signIn('jon@mail.example');
  expect((await client.businessUserInviteDecision(businessId, 'active')).status).toBe('active');
  await client.businessUserDeleteMembership(businessId, jon.id);

  await cloud.signIn('elena@harbor.example');
  // She may act on her own membership, but she is the only active administrator, so the refusal
  // comes from `requireOtherAdministrator`.
  await expect(client.businessUserDeleteMembership(businessId, elena.id)).rejects.toMatchObject({
    reference: 'business_user/administrator',
  });
  await expect(client.retrieveServiceUserChat(elena.id, ida.id)).rejects.toMatchObject({ status: 404 });
  await client.businessUserDelete(businessId, ida.userId);
  expect(await client.retrieveBusinessUsers(businessId)).toHaveLength(4);
});

test('roles, commissions, options and revenue centres are kept', async () => {
  const role = await client.createBusinessRole(
    businessId,
    new BusinessRole().deserialize({
      name: 'Shift Lead',
      roleType: 'manager',
      rolePermissions: [{ id: 4 }, { id: 5 }],
    }),
  );
  expect(role.getPermissionIds()).toEqual([4, 5]);
  // An update sends the whole list of permissions and replaces the old one: without 5 only 4 comes
  // back.
  role.rolePermissions!.pop();
  expect((await client.updateBusinessRole(businessId, role.id, role)).getPermissionIds()).toEqual([4]);
  expect(await client.retrieveBusinessRoles(businessId)).toHaveLength(1);
  await client.deleteBusinessRole(businessId, role.id);

  const [member] = await client.retrieveBusinessUsers(businessId);
  const [category] = await client.retrieveItemsCategories(null, businessId);
  const draft = new Commission().deserialize({ itemCategoryId: category.id, rate: 0.05 });
  const commission = await client.createBusinessCommission(businessId, member.id, draft);
  // The category stays the same while the rate goes from 5% to 10%. The check for duplicates
  // passes over the rule's own id, or this update would collide with itself.
  commission.rate = 0.1;
  await client.updateBusinessCommission(businessId, member.id, commission);
  expect(await client.retrieveBusinessCommissions(businessId, member.id)).toMatchObject([
    { rate: 0.1, itemCategory: { name: 'Coffee' } },
  ]);
  await client.deleteBusinessCommission(businessId, member.id, commission.id);

  await client.updateEntityOption(null, businessId, 'default-order-type', true, 'dine-in');
  expect((await client.retrieveEntityOptions(null, businessId)).getDefaultOrderType()).toBe('dine-in');
  // Only `highlighted` is sent, and `onboarded` is still true in the answer: what is not named
  // keeps its value.
  expect((await client.updateEntityMeta(null, businessId, { highlighted: true })).onboarded).toBe(true);
  expect((await client.retrieveEntityMeta(null, businessId)).highlighted).toBe(true);
  const numbers = await client.updateOrderSequenceConfig(null, businessId, {
    prefix: 'HC',
    separator: '-',
    padLength: 4,
  });
  // Prefix, separator and the next number filled up to four digits: `HC`, `-` and `0001`.
  expect(numbers.preview).toBe('HC-0001');
  // A reset concerns the counter alone. The prefix that was set before is still there afterwards.
  expect((await client.resetOrderSequenceConfig(null, businessId)).sequence).toBe(1);
  expect((await client.retrieveOrderSequenceConfig(null, businessId)).prefix).toBe('HC');

  const center = await client.createRevenueCenter(businessId, { name: 'Garden' });
  expect((await client.updateRevenueCenter(businessId, center.id, { name: 'Patio' })).archived).not.toBe(true);
  // Archiving is no removal: the centre stays in the list below, under its new name.
  expect((await client.archiveRevenueCenter(businessId, center.id)).archived).toBe(true);
  expect((await client.retrieveRevenueCenterInsights(businessId, center.id, 'week')).kpi.revenue).toBe(0);
  expect((await client.retrieveRevenueCenters(businessId)).map(one => one.name)).toEqual([
    'Counter',
    'Terrace',
    'Events',
    'Patio',
  ]);
});

test('members clock in and out by their shift', async () => {
  const { user } = cloud;
  // A rotating shift has no hours of its own for a weekday, so the calls below say which hours are
  // meant when she clocks in.
  const draft = new Shift().deserialize({ name: 'All Day', scheduleType: 'rotating', timezone: 'America/New_York' });
  const shift = await client.createBusinessShift(businessId, draft);
  shift.name = 'Day';
  expect((await client.updateBusinessShift(businessId, shift.id, shift)).name).toBe('Day');
  expect((await client.retrieveBusinessShift(businessId, shift.id)).isRotating()).toBe(true);
  expect(await client.retrieveBusinessShifts(businessId)).toHaveLength(1);
  // Sends a whole membership in which only the shift differs from call to call. Role and status
  // must stay as they are, since the business has no other active administrator.
  const assign = (shiftId: number | null) =>
    client.businessUserUpdate(
      businessId,
      user.id,
      'administrator',
      true,
      null,
      100,
      'active',
      null,
      true,
      true,
      false,
      shiftId,
    );
  await assign(shift.id);

  expect((await client.retrieveBusinessShiftRecord(businessId, user.id)).status).toBe('none');
  // The same call opens a record when none is open and closes the open one the next time. Hours
  // are needed only for coming, not for going.
  await client.processShiftRecord(businessId, user.id, { start: '08:00', end: '16:00' });
  const open = await client.retrieveBusinessShiftRecord(businessId, user.id);
  expect([open.isOpen(), open.isExtraordinary()]).toEqual([true, false]);
  await client.processShiftRecord(businessId, user.id);
  const records = await client.retrieveShiftRecords(businessId, user.id, { from: 0, limit: 25 });
  expect(records).toMatchObject([{ status: 'closed', clockOutTime: expect.any(Date) }]);

  // She has gone home without a word: what she has worked ends when it was planned to.
  await client.processShiftRecord(businessId, user.id, { start: '08:00', end: '16:00' });
  const [forgotten] = cloud.records.list('shift-records', null, { status: 'open' });
  // Planned from 23 to 15 hours ago, which makes eight hours. The clock-in is moved to the planned
  // start, so the record looks like one that was left open since yesterday.
  const hoursAgo = (hours: number) => new Date(Date.now() - hours * 3_600_000).toISOString();
  const planned = { scheduledStartTime: hoursAgo(23), scheduledEndTime: hoursAgo(15) };
  cloud.records.update(forgotten, { ...planned, clockInTime: planned.scheduledStartTime });
  // The record was still open when last written; after this reading it is closed, with 480 minutes
  // instead of the 1380 that have passed since she came.
  const list = await client.retrieveShiftRecords(businessId, user.id, { from: 0, limit: 25 });
  const ended = list.find(({ id }) => id === forgotten.id)!;
  expect([ended.status, ended.getWorkedMinutes()]).toEqual(['closed', 8 * 60]);
  // The membership goes on naming the deleted shift. Saving it with that id must still work,
  // because it changes nothing, and null then takes the shift away.
  await client.deleteBusinessShift(businessId, shift.id);
  // Devices send the whole membership, with what they knew of it.
  await assign(shift.id);
  await assign(null);
});

test('hours that have gone by without her are on record, once', async () => {
  const { records, user } = cloud;
  const clocked = { clockInClockOut: true, timezone: 'UTC', scheduleType: 'rotating' };
  // One minute after midnight on each weekday, in UTC, so that yesterday's hours are over at
  // whatever time the test runs.
  const week = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'].map(day => [day, [{ start: '00:00', end: '00:01' }]]);
  const draft = new Shift().deserialize({ name: 'Nights', ...clocked, scheduleEntries: Object.fromEntries(week) });
  const { id: shiftId } = await client.createBusinessShift(businessId, draft);
  const shiftSince = new Date(Date.now() - 3 * 86_400_000).toISOString();
  // Through the client `shiftSince` would be now, and no hours could have been missed. Three days
  // back gives the shift a past.
  records.update(records.list('business-users', null, { userId: user.id! })[0], { shiftId, shiftSince });
  const read = () => client.retrieveShiftRecords(businessId, user.id, { focusProfessionalId: user.id });
  // Read twice on purpose: the second reading must find the absences that are on record and add
  // none of them again.
  await read();
  const absences = (await read()).filter(record => record.isAbsent());
  const starts = absences.map(({ scheduledStartTime }) => scheduledStartTime!.toISOString());
  const yesterday = new Date(Date.now() - 86_400_000).toISOString().slice(0, 10);
  expect(starts.filter(start => start.startsWith(yesterday))).toEqual([`${yesterday}T00:00:00.000Z`]);
  expect(starts).toHaveLength(new Set(starts).size);
});

test('the hours of a shift are those of its own place', () => {
  // Monday from nine to five, open a quarter of an hour early. In July nine in New York is 13:00
  // UTC, so the door opens at 12:45: 12:44 finds nothing and 12:46 finds the shift.
  const fixed = { scheduleType: 'fixed', monStart: '09:00', monEnd: '17:00', earlyClockInMinutes: 15 };
  const shift = new Shift().deserialize({ ...fixed, tueStart: '22:00', tueEnd: '06:00', timezone: 'America/New_York' });
  const at = (moment: string) => scheduledHours(shift, new Date(moment))?.start.toISOString() ?? null;
  expect(at('2026-07-06T12:44:00Z')).toBe(null);
  expect(at('2026-07-06T12:46:00Z')).toBe('2026-07-06T13:00:00.000Z');
  // 21:00 UTC is five in the afternoon there: the end itself no longer belongs to the shift.
  expect(at('2026-07-06T21:00:00Z')).toBe(null);
  // In January the same nine o'clock is 14:00 UTC, an hour later than in July.
  expect(at('2026-01-05T14:00:00Z')).toBe('2026-01-05T14:00:00.000Z');
  // Wednesday 03:00 UTC is still Tuesday, eleven at night, in New York. The hours found are
  // Tuesday's, which end on Wednesday at six, 10:00 UTC.
  expect(scheduledHours(shift, new Date('2026-07-08T03:00:00Z'))?.end.toISOString()).toBe('2026-07-08T10:00:00.000Z');
});

test('whoever comes after midnight is late for the night that has begun, and not for the next one', () => {
  const shift = new Shift().deserialize({ scheduleType: 'fixed', satStart: '22:00', satEnd: '06:00' });
  shift.timezone = 'Europe/Madrid';
  // In this night the clocks go from two to three.
  const night = { start: new Date('2026-03-28T21:00Z'), end: new Date('2026-03-29T04:00Z') };
  // The very start, half past midnight by the local clock, and the last minute all belong to the
  // night that began on Saturday.
  for (const moment of [night.start, '2026-03-28T23:30Z', '2026-03-29T03:59Z'])
    expect(scheduledHours(shift, new Date(moment))).toEqual(night);
  expect(scheduledHours(shift, night.end)).toBeNull();
  // Hours given by the caller follow the same rule: at half past one they mean the night under
  // way, not the coming evening.
  const chosen = { start: '22:00', end: '06:00' };
  expect(scheduledHours(shift, new Date('2026-03-29T00:30Z'), chosen)).toEqual(night);
});
