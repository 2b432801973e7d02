import { aheadOfUtc } from '@/foundation/format/clock';
import { startOfDay } from '@/foundation/format/dates';
import { WEEK_DAYS } from '@/models/schedules/WeeklyHours';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { Shift, type ShiftEntry } from '@/models/team/Shift';
import { ShiftRecordStatus } from '@/models/team/ShiftRecord';
import { type Call, forbidden, manages, missing } from '../../rest/call';
import type { Rules } from '../../rest/family';
import type { Row } from '../../rest/records';
import { listOf, type Resource } from '../../rest/resources';
import { type Answer, byStaff, inLauncher } from '../../rest/who';

const MINUTE = 60_000;
const DAY = 1440 * MINUTE;

interface Hours {
  start: Date;
  end: Date;
}

/** All hours of the day on which the moment falls where the shift is worked; or those that were chosen, on that day. */
function hoursOfDay(shift: Shift, moment: Date, chosen?: ShiftEntry): Hours[] {
  const ahead = aheadOfUtc(moment, shift.timezone ?? undefined);
  const today = new Date(moment.getTime() + ahead);
  const day = WEEK_DAYS[(today.getUTCDay() + 6) % 7];
  const [start, end] = [shift[`${day}Start`], shift[`${day}End`]];
  const fixed = start && end ? [{ start, end }] : [];
  const entries = chosen ? [chosen] : shift.isRotating() ? (shift.scheduleEntries?.[day] ?? []) : fixed;
  const at = (time: string) => new Date(Date.parse(`${today.toISOString().slice(0, 10)}T${time}:00Z`) - ahead);
  return entries
    .map(entry => ({ start: at(entry.start), end: at(entry.end) }))
    .map(hours => (hours.end > hours.start ? hours : { ...hours, end: new Date(hours.end.getTime() + DAY) }));
}

/** The hours that hold the moment; early comers count. */
export function scheduledHours(shift: Shift, moment: Date, chosen?: ShiftEntry): Hours | null {
  const early = (shift.earlyClockInMinutes ?? 0) * MINUTE;
  const isIn = ({ start, end }: Hours) => moment.getTime() >= start.getTime() - early && moment < end;
  return hoursOfDay(shift, moment, chosen).find(hours => chosen || isIn(hours)) ?? null;
}

/** Whether it happened within the hours of the shift, of which some begin the day before. */
export const isWithinShift = (shift: Shift, moment: Date) =>
  [moment, new Date(moment.getTime() - DAY)]
    .flatMap(day => hoursOfDay(shift, day))
    .some(({ start, end }) => start <= moment && moment < end);

function shiftOf({ records, owner }: Call, userId: number): Shift | null {
  const [member] = records.list('business-users', owner, { userId });
  if (!member) throw missing();
  const row = member.shiftId ? records.get('shifts', member.shiftId) : null;
  return row && new Shift().deserialize(row);
}

/** Members clock themselves; managers may do it for them. */
function personOf(call: Call): number {
  const userId = Number(call.params.userId);
  if (userId !== call.caller.user.id && !manages(call.caller, Number(call.params.businessId))) throw forbidden();
  return userId;
}

/** The open record, if any; one that was forgotten has ended by itself. */
function openRecord({ records, owner }: Call, userId: number, shift: Shift | null): Row | null {
  const [open] = records.list('shift-records', owner, { userId, status: ShiftRecordStatus.OPEN });
  const limit = (shift?.killThresholdMinutes ?? 0) * MINUTE;
  const endsAt = open && limit ? Date.parse(open.clockInTime) + limit : Number.POSITIVE_INFINITY;
  if (!open || Date.now() < endsAt) return open ?? null;
  records.update(open, { status: ShiftRecordStatus.CLOSED, clockOutTime: new Date(endsAt).toISOString() });
  return null;
}

/** What she has worked of these hours; once they are over, what she last worked today. */
function workedRecord({ records, owner }: Call, userId: number, start?: Date): Row | null {
  const [last] = records.find('shift-records', owner, { where: { userId }, order: '-createdAt', limit: 1 });
  if (last?.status !== ShiftRecordStatus.CLOSED) return null;
  const isCurrent = start
    ? last.scheduledStartTime === start.toISOString()
    : startOfDay(new Date(last.clockOutTime)) >= startOfDay(new Date());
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
    createdAt: now.toISOString(),
  });
};

/** Nobody looks further back. */
const LOOKS_BACK = 31 * DAY;

/** Writes down the hours that have gone by without her since anybody last looked. */
function noteAbsences({ records, owner }: Call, member: Row) {
  const row = member.shiftId && member.shiftSince ? records.get('shifts', member.shiftId) : null;
  const shift = row && new Shift().deserialize(row);
  if (!shift?.clockInClockOut) return;
  const now = Date.now();
  const seen = Math.max(Date.parse(member.absencesSeen ?? member.shiftSince), now - LOOKS_BACK);
  const isOver = ({ start, end }: Hours) =>
    end.getTime() > seen && end.getTime() <= now && start.getTime() >= Date.parse(member.shiftSince);
  const { userId, shiftId, businessId } = member;
  for (let day = seen - DAY; day < now + DAY; day += DAY)
    for (const { start, end } of hoursOfDay(shift, new Date(day)).filter(isOver)) {
      const scheduledStartTime = start.toISOString();
      if (records.list('shift-records', owner, { userId, scheduledStartTime }).length) continue;
      const hours = { scheduledStartTime, scheduledEndTime: end.toISOString(), createdAt: scheduledStartTime };
      const status = ShiftRecordStatus.ABSENT;
      const times = { clockInTime: null, clockOutTime: null };
      records.insert('shift-records', owner, { userId, businessId, shiftId, status, ...times, ...hours });
    }
  records.update(member, { absencesSeen: new Date(now).toISOString() });
}

/** Managers see everybody's, members their own. */
const listRecords: Answer = call => {
  const { query, caller, records, owner } = call;
  const isManager = manages(caller, Number(call.params.businessId));
  const userId = isManager ? Number(query.get('focusProfessionalId')) : caller.user.id;
  for (const member of records.list('business-users', owner, userId ? { userId } : { status: 'active' }))
    noteAbsences(call, member);
  return listOf(call, 'shift-records', shiftRecords, { where: userId ? { userId } : {} });
};

export const shiftRecords: Resource = {
  list: 'shiftRecords',
  filters: ['createdAt', 'userId'],
  order: ['-createdAt'],
  page: 25,
  readOnly: true,
  secret: true,
};

export const shiftRules: Rules = {
  'GET SHIFT_BUSINESS_RECORD': byStaff(readRecord),
  'POST SHIFT_BUSINESS_RECORD': byStaff(clock),
  'GET SHIFT_RECORD_LIST_RETRIEVE': inLauncher([BusinessRolePermissionsEnum.LAUNCHER_TEAM], byStaff(listRecords)),
};
