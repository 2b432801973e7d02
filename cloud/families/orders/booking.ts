import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { toAmount } from '@/models/amounts';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { Refusal } from '../../http';
import { type Call, forbidden, hasRight } from '../../rest/call';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { exceptionsOf, hoursOf } from '../dashboards/openingHours';
import type { OrderAccess } from './access';
import { change } from './refresh';
import { bookingsOf, isPending, overlaps, type Slot, slotOf } from './schedule';
import { shareWay } from './travels';
import { workingQuarters } from './workingQuarters';

type Fields = Record<string, any>;
type Who = Pick<OrderAccess, 'owner' | 'byStaff'>;

const QUARTER = 15 * 60_000;

/** Appointments are in the hands of their professional and of whoever looks after those of all. Without one, anybody helps. */
export const mayHandle = ({ records, caller }: Call, owner: OwnerPath, { professionalUserId }: Fields) =>
  !professionalUserId ||
  professionalUserId === caller.user.id ||
  hasRight(records, caller, owner, BusinessRolePermissionsEnum.VIEW_ALL_APPOINTMENTS);

/** Customers may do what their own address lets them. */
export function requireHandling(call: Call, { owner, byStaff }: Who, service: Fields) {
  if (byStaff && !mayHandle(call, owner, service)) throw forbidden();
}

/** The new status of an appointment, with who changed it and from where. */
export function changeStatus(call: Call, { byStaff }: Who, service: Row, status: string, where: object = {}) {
  const reason = byStaff ? 'professional-action' : 'customer-action';
  const entry = change(call.caller.user.id, { status, reason, ...where });
  shareWay(call, service, status, where);
  return { status, serviceStatusChanges: [...(service.serviceStatusChanges ?? []), entry] };
}

/** Whoever works without appointments is booked by no customer, whatever her team does for those who walk in. */
export const takesAppointments = (records: Records, owner: OwnerPath) =>
  records.list('entity-options', owner)[0]?.appointmentHide !== true;

/** The quarter hours in which a professional works. Until there are any hours, the team alone books, whenever it likes. */
export function quartersOf(records: Records, { owner, byStaff }: Who, userId: number, asked: Slot): Slot[] {
  if (!byStaff && !takesAppointments(records, owner)) return [];
  const schedule = hoursOf(records, owner, userId);
  if (schedule) return workingQuarters(schedule, exceptionsOf(records, owner, userId), asked);
  return byStaff ? workingQuarters({ timezone: 'UTC' }, [{ ...asked, type: 'available' }], asked) : [];
}

/**
 * What stands in a calendar of her own, or in one that this account keeps of her, unless the account does not care. What
 * others say of her is no reason to send customers away.
 */
export function eventsOf(records: Records, owner: OwnerPath, professionalUserId: number, skippedId?: number): Slot[] {
  if (records.list('entity-options', owner)[0]?.externalCalendarBlocksSchedule === false) return [];
  const counts = ({ id, businessId }: Row) =>
    owner === `businesses/${businessId}` || records.ownerOf(id) === `users/${professionalUserId}`;
  return records
    .list('calendar-events', null, { professionalUserId })
    .filter(event => !event.serviceId && event.id !== skippedId && counts(event))
    .map(({ startAt, endAt }) => ({ startAt: new Date(startAt), endAt: new Date(endAt) }));
}

const moment = (date: unknown) => (date ? new Date(date as string).getTime() : null);

/** What is added to a visit may run into the next one; only another time or professional is a booking. */
const isMoved = (service: Fields, known: Fields) =>
  (service.professionalUserId ?? null) !== (known.professionalUserId ?? null) ||
  moment(service.reservationDate) !== moment(known.reservationDate);

export const worksFor = (records: Records, owner: OwnerPath, userId: number) =>
  owner === `users/${userId}` ||
  records.list('business-users', owner, { userId }).some(({ status }) => status === 'active');

/** Nobody is promised a visit with somebody who has left the team: a colleague takes it over first. */
export function requireWorking(records: Records, owner: OwnerPath, { professionalUserId }: Fields) {
  if (professionalUserId && !worksFor(records, owner, professionalUserId))
    throw new Refusal(409, 'order/service_professional', 'This professional does not work here');
}

/** Whoever has booked several things at once hears which of them has to move. */
const taken = (message: string, { reference = null }: Fields) =>
  new Refusal(409, ErrorReferences.ORDER_SERVICE_OVERLAP_ERROR, message, { service: reference });

/**
 * Lets an appointment have its professional and time, or refuses them. It belongs into the transaction that writes the
 * appointment: of two tills that book the same quarter of an hour only one gets it.
 */
export function requireBookable(call: Call, who: Who, service: Fields, known: Row | null) {
  const { records } = call;
  if (known && !isMoved(service, known)) return;
  if (known) requireHandling(call, who, known);
  const { professionalUserId, reservationDate } = service;
  if (!professionalUserId) return;
  requireWorking(records, who.owner, service);
  const slot = reservationDate && isPending(service) ? slotOf(service) : null;
  if (!slot) return;
  const isTaken = bookingsOf(records, professionalUserId).some(other => {
    const busy = other.id === known?.id ? null : slotOf(other);
    return busy && overlaps(slot, busy);
  });
  if (isTaken) throw taken('The professional is booked at that time', service);
  if (who.byStaff) return;
  // The team may stay longer for somebody, or begin at once; customers cannot ask for that.
  const notice = bufferOf(records, who.owner, service) * 60_000;
  if (slot.startAt.getTime() < Date.now() + notice) throw taken('This is too soon to prepare for it', service);
  if (!isOffered(records, who, professionalUserId, slot))
    throw taken('The professional does not work at that time', service);
}

/** How many minutes before it starts a visit has to be booked: as long as the slowest of what is done then. */
function bufferOf(records: Records, owner: OwnerPath, { professionalUserId, serviceItems }: Fields): number {
  const buffers = (serviceItems ?? []).map(({ itemId }: Fields) => {
    const item = records.getOwn(owner, 'items', itemId);
    const [own] = records.list('item-assignations', owner, { itemId: Number(itemId), userId: professionalUserId });
    return toAmount((item?.allowedCustomization === true && own?.lastMinuteBuffer) || item?.lastMinuteBuffer);
  });
  return Math.max(0, ...buffers);
}

function isOffered(records: Records, who: Who, userId: number, { startAt, endAt }: Slot): boolean {
  const needed = Math.max(1, Math.ceil((endAt.getTime() - startAt.getTime()) / QUARTER));
  const whole = { startAt, endAt: new Date(startAt.getTime() + needed * QUARTER) };
  return (
    startAt.getTime() > Date.now() &&
    quartersOf(records, who, userId, whole).length === needed &&
    !eventsOf(records, who.owner, userId).some(event => overlaps(event, whole))
  );
}

/** Before somebody from outside books, the account may want to know how to reach her, and that it is really her number. */
export function requireReachable({ records, caller }: Call, owner: OwnerPath, { services }: Fields) {
  const [asked] = records.list('entity-meta', owner);
  if (!services?.length || !(asked?.requirePhoneNumber || asked?.requirePhoneValidation)) return;
  const { userDetail, phoneVerified } = caller.user;
  if (!userDetail?.phoneNumber?.digits) throw new Refusal(409, 'user/missing_phone', 'A phone number is needed');
  if (asked.requirePhoneValidation && phoneVerified !== true)
    throw new Refusal(409, 'user/phone_not_verified', 'The phone number has to be confirmed with a code');
}

/** Lets what a customer has booked hold at once, where the account wants that and each visit has its hour. */
export function acceptAppointments(call: Call, access: OrderAccess, services: readonly Row[]): boolean {
  const { records } = call;
  const accepts = records.list('entity-options', access.owner)[0]?.appointmentExternalAutoApprove === true;
  const isBooked = ({ professionalUserId, reservationDate }: Row) => professionalUserId && reservationDate;
  if (!accepts || !services.every(isBooked)) return false;
  for (const service of services) records.update(service, changeStatus(call, access, service, 'scheduled'));
  return true;
}
