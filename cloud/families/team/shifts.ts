import { dayIn, getTimeZone } from '@/foundation/format/clock';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { Shift, type ShiftEntry } from '@/models/team/Shift';
import { ShiftRecord, ShiftRecordStatus } from '@/models/team/ShiftRecord';
import { type Call, forbidden, manages, missing } from '../../rest/call';
import { clockOf, timeZoneOf } from '../../rest/clocks';
import type { Rules } from '../../rest/family';
import type { Records, Row } from '../../rest/records';
import { listOf, type Resource } from '../../rest/resources';
import { type Answer, byStaff, inLauncher } from '../../rest/who';
import { type Hours, hoursOn, isDuring, weekdayOf } from './hours';

const MINUTE = 60_000;

/** Without a place of its own, its hours are meant on the clocks of the business. */
export const readShift = (records: Records, row: Row): Shift =>
  new Shift().deserialize({ ...row, timezone: row.timezone ?? timeZoneOf(records, records.ownerOf(row.id)!) });

const placeOf = (shift: Shift) => shift.timezone ?? getTimeZone();

/** All hours that begin on that day of the shift's own place; or those that were chosen. */
function hoursOfDay(shift: Shift, day: number, chosen?: ShiftEntry): Hours[] {
  const name = weekdayOf(day);
  const [start, end] = [shift[`${name}Start`], shift[`${name}End`]];
  const fixed = start && end ? [{ start, end }] : [];
  const entries = chosen ? [chosen] : shift.isRotating() ? (shift.scheduleEntries?.[name] ?? []) : fixed;
  return entries.map(entry => hoursOn(placeOf(shift), day, entry));
}

/** Those of today, and those that have begun yesterday and may last into today. */
function hoursAround(shift: Shift, moment: Date, chosen?: ShiftEntry): Hours[] {
  const today = dayIn(placeOf(shift), moment);
  return [today, today - 1].flatMap(day => hoursOfDay(shift, day, chosen));
}

/** The hours that hold the moment; early comers count. */
export function scheduledHours(shift: Shift, moment: Date, chosen?: ShiftEntry): Hours | null {
  const early = (shift.earlyClockInMinutes ?? 0) * MINUTE;
  const around = hoursAround(shift, moment, chosen);
  const running = around.find(({ start, end }) => isDuring({ start: new Date(start.getTime() - early), end }, moment));
  return running ?? (chosen ? around[0] : null);
}

/** Whether it happened within the hours of the shift. */
export const isWithinShift = (shift: Shift, moment: Date) =>
  hoursAround(shift, moment).some(hours => isDuring(hours, moment));

function shiftOf({ records, owner }: Call, userId: number): Shift | null {
  const [member] = records.list('business-users', owner, { userId });
  if (!member) throw missing();
  const row = member.shiftId ? records.get('shifts', member.shiftId) : null;
  return row && readShift(records, row);
}

/** Members clock themselves; managers may do it for them. */
function personOf(call: Call): number {
  const userId = Number(call.params.userId);
  if (userId !== call.caller.user.id && !manages(call.caller, Number(call.params.businessId))) throw forbidden();
  return userId;
}

/** Nobody stays so much longer than planned: she has forgotten to clock out. */
const FORGOTTEN_AFTER = 8 * 60 * MINUTE;

/** When a record that nobody has ended ends by itself: as the shift says, else with its planned hours. */
function endOf(open: Row, shift: Shift | null): Date | null {
  const limit = (shift?.killThresholdMinutes ?? 0) * MINUTE;
  if (limit) return new Date(Date.parse(open.clockInTime) + limit);
  const planned = new Date(open.scheduledEndTime ?? Date.now());
  const hasWorked = planned > new Date(open.clockInTime);
  return hasWorked && Date.now() - planned.getTime() >= FORGOTTEN_AFTER ? planned : null;
}

/** The open record, if any; one that was forgotten has ended by itself. */
function openRecord({ records, owner }: Call, userId: number, shift: Shift | null): Row | null {
  const [open] = records.list('shift-records', owner, { userId, status: ShiftRecordStatus.OPEN });
  const end = open && endOf(open, shift);
  if (!end || Date.now() < end.getTime()) return open ?? null;
  records.update(open, { status: ShiftRecordStatus.CLOSED, clockOutTime: end.toISOString() });
  return null;
}

/** What she has worked of these hours; once they are over, what she last worked today. */
function workedRecord({ records, owner }: Call, userId: number, start?: Date): Row | null {
  const [last] = records.find('shift-records', owner, { where: { userId }, order: '-createdAt', limit: 1 });
  if (last?.status !== ShiftRecordStatus.CLOSED) return null;
  const isCurrent = start
    ? last.scheduledStartTime === start.toISOString()
    : last.clockOutTime >= clockOf(records, owner).days().from;
  return isCurrent ? last : null;
}

const readRecord: Answer = call => {
  const userId = personOf(call);
  const shift = shiftOf(call, userId);
  const hours = shift && scheduledHours(shift, new Date());
  const expected = { userId, status: ShiftRecordStatus.NONE };
  const scheduled = { scheduledStartTime: hours?.start ?? null, scheduledEndTime: hours?.end ?? null };
  const known = openRecord(call, userId, shift) ?? workedRecord(call, userId, hours?.start);
  return known ?? { ...expected, ...scheduled };
};

/** Clocks in or out. */
const clock: Answer = call => {
  const { records, owner, body } = call;
  const userId = personOf(call);
  const shift = shiftOf(call, userId);
  const now = new Date();
  const open = openRecord(call, userId, shift);
  if (open) return records.update(open, { status: ShiftRecordStatus.CLOSED, clockOutTime: now.toISOString() });
  const hours = shift && scheduledHours(shift, now, body.scheduleEntry);
  return records.insert('shift-records', owner, {
    userId,
    businessId: Number(call.params.businessId),
    shiftId: shift?.id ?? null,
    status: ShiftRecordStatus.OPEN,
    clockInTime: now.toISOString(),
    clockOutTime: null,
    scheduledStartTime: hours?.start ?? null,
    scheduledEndTime: hours?.end ?? null,
    freeTimeMinutes: shift?.freeTimeMinutes ?? null,
    lateClockOutGraceMinutes: shift?.lateClockOutGraceMinutes ?? null,
    createdAt: now.toISOString(),
  });
};

/** Nobody looks further back. */
const LOOKS_BACK = 31 * 1440 * MINUTE;

/** Writes down the hours that have gone by without her since anybody last looked. */
function noteAbsences({ records, owner }: Call, member: Row) {
  const row = member.shiftId && member.shiftSince ? records.get('shifts', member.shiftId) : null;
  const shift = row && readShift(records, row);
  if (!shift?.clockInClockOut) return;
  const now = Date.now();
  const seen = Math.max(Date.parse(member.absencesSeen ?? member.shiftSince), now - LOOKS_BACK);
  const isOver = ({ start, end }: Hours) =>
    end.getTime() > seen && end.getTime() <= now && start.getTime() >= Date.parse(member.shiftSince);
  const { userId, shiftId, businessId } = member;
  const [first, last] = [seen, now].map(moment => dayIn(placeOf(shift), new Date(moment)));
  for (let day = first - 1; day <= last; day++)
    for (const { start, end } of hoursOfDay(shift, day).filter(isOver)) {
      const scheduledStartTime = start.toISOString();
      if (records.list('shift-records', owner, { userId, scheduledStartTime }).length) continue;
      const hours = { scheduledStartTime, scheduledEndTime: end.toISOString(), createdAt: scheduledStartTime };
      const status = ShiftRecordStatus.ABSENT;
      const times = { clockInTime: null, clockOutTime: null };
      records.insert('shift-records', owner, { userId, businessId, shiftId, status, ...times, ...hours });
    }
  records.update(member, { absencesSeen: new Date(now).toISOString() });
}

/** Writes down what has gone by since anybody last looked: shifts that nobody has ended, and hours without their people. */
export function bringShiftsUpToDate(call: Call, userId?: number) {
  for (const member of call.records.list('business-users', call.owner, userId ? { userId } : { status: 'active' })) {
    openRecord(call, member.userId, shiftOf(call, member.userId));
    noteAbsences(call, member);
  }
}

/** Managers see everybody's, members their own. */
const listRecords: Answer = call => {
  const { query, caller } = call;
  const isManager = manages(caller, Number(call.params.businessId));
  const userId = isManager ? Number(query.get('focusProfessionalId')) : caller.user.id;
  bringShiftsUpToDate(call, userId);
  return listOf(call, 'shift-records', shiftRecords, { where: userId ? { userId } : {} });
};

export const shiftRecords: Resource = {
  model: ShiftRecord,
  list: 'shiftRecords',
  filters: ['createdAt', 'userId'],
  order: ['-createdAt'],
  page: 25,
  links: ['userId'],
  readOnly: true,
  secret: true,
};

export const shiftRules: Rules = {
  'GET SHIFT_BUSINESS_RECORD': byStaff(readRecord),
  'POST SHIFT_BUSINESS_RECORD': byStaff(clock),
  'GET SHIFT_RECORD_LIST_RETRIEVE': inLauncher([BusinessRolePermissionsEnum.LAUNCHER_TEAM], byStaff(listRecords)),
};
