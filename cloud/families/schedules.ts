import { isTimeZone } from '@/foundation/format/clock';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { Schedule } from '@/models/schedules/Schedule';
import { ScheduleAdjustment, ScheduleAdjustmentType, ScheduleFrequency } from '@/models/schedules/ScheduleAdjustment';
import { WEEK_DAYS } from '@/models/schedules/WeeklyHours';
import { Refusal } from '../http';
import { type Call, hasRight, membership, missing, requireManager } from '../rest/call';
import type { Family, Rules } from '../rest/family';
import { announce } from '../rest/feed';
import type { OwnerPath, Row } from '../rest/records';
import { type Answer, byStaff } from '../rest/who';
import { exceptionsOf } from './dashboards/openingHours';

type Fields = Record<string, any>;

/** Whose hours an address is about. Those of a member of a team stand with the business that she works for. */
interface Subject {
  owner: OwnerPath;
  /** None for the opening hours of the business itself. */
  userId: number | null;
}

/** People reach their own hours without naming a business: their device says for which one they work now. */
function subjectOf(call: Call): Subject {
  const { owner, params, caller, records, exchange, access } = call;
  const colleague = Number(params.professionalUserId) || null;
  if (colleague && !records.list('business-users', owner, { userId: colleague }).length) throw missing();
  if (owner.startsWith('businesses/')) return { owner, userId: colleague };
  const businessId = Number(exchange.headers['x-tandrel-business-id']);
  if (!businessId || !membership(caller, businessId)) return { owner, userId: caller.user.id };
  access.enter(`businesses/${businessId}`);
  return { owner: `businesses/${businessId}`, userId: caller.user.id };
}

/** Everybody keeps her own hours; those of colleagues and of the business are kept by its managers. */
function subjectToChange(call: Call): Subject {
  const subject = subjectOf(call);
  if (subject.userId !== call.caller.user.id) requireManager({ ...call, owner: subject.owner });
  return subject;
}

const wrong = (message: string, reason = 'invalid') => new Refusal(400, `schedule/${reason}`, message);

// Weekly hours ---------------------------------------------------------------------------------------------------------

function scheduleOf({ records }: Call, { owner, userId }: Subject): Row | null {
  return records.list('schedules', owner).find(one => (one.userId ?? null) === userId) ?? null;
}

/** The schedule that the address names, or the only one there is. */
function openSchedule(call: Call, subject: Subject, id: unknown = call.params.scheduleId): Row {
  const schedule = scheduleOf(call, subject);
  if (!schedule) throw new Refusal(404, ErrorReferences.SCHEDULE_NOT_FOUND, 'Nobody has set these hours yet');
  if (id !== undefined && Number(id) !== schedule.id) throw missing();
  return schedule;
}

const isTime = (text: unknown) => typeof text === 'string' && /^([01]\d|2[0-3]):[0-5]\d$/.test(text);

/** A day that lacks one of its hours is free. Exceptions have addresses of their own, whatever a schedule brings along. */
export function readHours(body: Fields) {
  const days = WEEK_DAYS.map(day => {
    const hours = [body[`${day}Start`] || null, body[`${day}End`] || null];
    if (!hours.every(hour => hour === null || isTime(hour))) throw wrong('These are no hours of the day');
    const [start, end] = hours.includes(null) ? [null, null] : hours;
    return { [`${day}Start`]: start, [`${day}End`]: end };
  });
  const timezone = body.timezone || null;
  if (timezone && !isTimeZone(timezone)) throw wrong('There is no such time zone');
  return Object.assign({ timezone }, ...days);
}

const createSchedule: Answer = call => {
  const subject = subjectToChange(call);
  // Of two devices that begin the same schedule the second one changes it.
  const known = scheduleOf(call, subject);
  const hours = readHours(call.body);
  if (known) return call.records.update(known, hours);
  const { owner, userId } = subject;
  const [kind, id] = owner.split('/');
  const businessId = kind === 'businesses' ? Number(id) : null;
  const createdAt = new Date().toISOString();
  const exceptions = ownAdjustments(call, subject);
  const schedule = call.records.insert('schedules', owner, { businessId, userId, ...hours, createdAt });
  for (const { id } of exceptions)
    call.records.update(call.records.get('schedule-adjustments', id)!, { scheduleId: schedule.id });
  return schedule;
};

const deleteSchedule: Answer = call => {
  const subject = subjectToChange(call);
  const { id } = openSchedule(call, subject);
  for (const { id: adjustmentId } of call.records.list('schedule-adjustments', subject.owner, { scheduleId: id }))
    call.records.remove(adjustmentId);
  call.records.remove(id);
};

// Days that differ -------------------------------------------------------------------------------------------------------

/** The days that differ for somebody. Why a person is away is between her and the managers. */
export function shownAdjustments(call: Call, owner: OwnerPath, userId: number | null): Row[] {
  const mayKnow = hasRight(call.records, call.caller, owner);
  const isOpen = (one: Row) => mayKnow || one.userId === null || one.userId === call.caller.user.id;
  return exceptionsOf(call.records, owner, userId).map(one => (isOpen(one) ? one : { ...one, reason: null }));
}

const ownAdjustments = (call: Call, { owner, userId }: Subject) =>
  shownAdjustments(call, owner, userId).filter(one => one.userId === userId);

/** The hours from which somebody's days differ: her own, else those of the business. */
function openBase(call: Call, subject: Subject): Row {
  const base = scheduleOf(call, subject) ? subject : { ...subject, userId: null };
  return openSchedule(call, base, call.query.get('scheduleId') ?? undefined);
}

const listAdjustments: Answer = call => {
  const subject = subjectOf(call);
  openBase(call, subject);
  return { scheduleAdjustments: ownAdjustments(call, subject) };
};

const readMoment = (value: unknown) => {
  const moment = new Date(value as string);
  if (!value || Number.isNaN(moment.getTime())) throw wrong('A start and an end are needed', 'time_missing');
  return moment.toISOString();
};
const among = (table: object, value: unknown) => {
  if (!Object.values(table).includes(value)) throw wrong(`${value} is unknown here`);
  return value;
};

function readAdjustment({ reason, type, frequency, ...body }: Fields) {
  const startAt = readMoment(body.startAt);
  const endAt = readMoment(body.endAt);
  if (endAt <= startAt) throw wrong('The end must come after the start', 'order');
  return {
    reason: reason || null,
    startAt,
    endAt,
    finalizeAt: body.finalizeAt ? readMoment(body.finalizeAt) : null,
    type: among(ScheduleAdjustmentType, type),
    frequency: among(ScheduleFrequency, frequency ?? ScheduleFrequency.NONE),
  };
}

const createAdjustment: Answer = call => {
  const subject = subjectToChange(call);
  const { id: scheduleId } = openBase(call, subject);
  const createdAt = new Date().toISOString();
  const adjustment = { scheduleId, userId: subject.userId, ...readAdjustment(call.body), createdAt };
  return call.records.insert('schedule-adjustments', subject.owner, adjustment);
};

function openAdjustment(call: Call): Row {
  const subject = subjectToChange(call);
  openBase(call, subject);
  const id = Number(call.params.scheduleAdjustmentId);
  if (!ownAdjustments(call, subject).some(one => one.id === id)) throw missing();
  return call.records.getOwn(subject.owner, 'schedule-adjustments', id)!;
}

const changeAdjustment: Answer = call => call.records.update(openAdjustment(call), readAdjustment(call.body));
const deleteAdjustment: Answer = call => call.records.remove(openAdjustment(call).id);

/** Whoever has a calendar open hears of new hours at once; of the reasons nothing is told. */
const announced =
  (change: Answer): Answer =>
  call => {
    const subject = subjectToChange(call);
    const find = () => scheduleOf(call, subject) ?? scheduleOf(call, { ...subject, userId: null });
    const before = find();
    const answer = change(call);
    const { id } = (find() ?? before)!;
    announce({ ...call, owner: subject.owner }, 'schedule', 'updated', { id });
    return answer;
  };

// Addresses --------------------------------------------------------------------------------------------------------------

/** The same for a business, for one of its professionals, and for whoever asks about herself. */
const rules: Rules = {
  'GET SCHEDULE_BUSINESS_RETRIEVE': byStaff(call => openSchedule(call, subjectOf(call))),
  'GET SCHEDULE_BUSINESS_PROFESSIONAL_RETRIEVE': byStaff(call => openSchedule(call, subjectOf(call))),
  'DELETE SCHEDULE_BUSINESS_DELETE': byStaff(announced(deleteSchedule)),
};
for (const whose of ['BUSINESS', 'BUSINESS_PROFESSIONAL'] as const) {
  rules[`POST SCHEDULE_${whose}_CREATE`] = byStaff(announced(createSchedule));
  rules[`PUT SCHEDULE_${whose}_UPDATE`] = byStaff(
    announced(call => call.records.update(openSchedule(call, subjectToChange(call)), readHours(call.body))),
  );
  rules[`GET SCHEDULE_${whose}_ADJUSTMENT_RETRIEVE`] = byStaff(listAdjustments);
  rules[`POST SCHEDULE_${whose}_ADJUSTMENT_CREATE`] = byStaff(announced(createAdjustment));
  rules[`PUT SCHEDULE_${whose}_ADJUSTMENT_UPDATE`] = byStaff(announced(changeAdjustment));
  rules[`DELETE SCHEDULE_${whose}_ADJUSTMENT_DELETE`] = byStaff(announced(deleteAdjustment));
}

/** When people work and shops are open, and the days that differ. */
export const schedules: Family = {
  models: { schedules: Schedule, 'schedule-adjustments': ScheduleAdjustment },
  rules,
};
