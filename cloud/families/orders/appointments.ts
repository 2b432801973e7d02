import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { toAmount } from '@/models/amounts';
import { Refusal } from '../../http';
import { type Call, missing } from '../../rest/call';
import { noteOrder } from '../../rest/feed';
import type { OwnerPath, Row } from '../../rest/records';
import { isCreditSale } from '../collections/credit';
import { syncStock } from '../inventory/sold';
import { type OrderAccess, openOrder } from './access';
import { fitBills } from './bills';
import { changeStatus, mayHandle, requireBookable, requireHandling, requireWorking } from './booking';
import { tellCustomer, tellProfessional } from './notices';
import { payVisitAsChosen } from './payAsChosen';
import { countReturned, refreshKitchen, refreshOrder, servicesOf } from './refresh';
import { acceptOrder, OPEN, setOrderStatus, writeOrder } from './save';
import { bookingsOf, isPending, requireNoneRunning } from './schedule';
import { isKeptWhenCanceled } from './storeRules';
import { refundPayment } from './undo';

type Fields = Record<string, any>;

export interface Step {
  from: string[];
  to: string;
  /** Customers may do it with their own appointments. */
  byCustomer?: true;
}

const waiting = ['scheduled', 'delayed', 'waiting', 'on-the-way'];
export const steps = {
  ORDER_SERVICE_SCHEDULED: { from: ['requested'], to: 'scheduled' },
  ORDER_SERVICE_ONTHEWAY: { from: ['scheduled', 'delayed'], to: 'on-the-way' },
  ORDER_SERVICE_WAITING: { from: ['scheduled', 'delayed', 'on-the-way'], to: 'waiting', byCustomer: true },
  ORDER_SERVICE_STARTED: { from: waiting, to: 'in-progress' },
  // In a rush nobody says when a visit begins.
  ORDER_SERVICE_COMPLETED: { from: ['in-progress', ...waiting], to: 'completed' },
  ORDER_SERVICE_CANCELED: { from: ['requested', ...waiting], to: 'canceled', byCustomer: true },
  ORDER_SERVICE_RESET: { from: ['waiting', 'on-the-way', 'in-progress'], to: 'scheduled' },
} satisfies Record<string, Step>;

export function openService(call: Call, id: unknown): { service: Row; access: OrderAccess } {
  const service = call.records.get('services', Number(id));
  if (!service) throw missing();
  return { service, access: openOrder(call, service.orderId) };
}

const refuse = (reference: string, message: string) => new Refusal(409, reference, message);

/** A professional serves one customer at a time, and of those who have arrived the one who was booked first. */
function requireTurn({ records }: Call, owner: OwnerPath, { id, professionalUserId, reservationDate }: Row) {
  if (!professionalUserId) return;
  const open = bookingsOf(records, professionalUserId).filter(one => one.id !== id);
  requireNoneRunning(records, owner, open);
  const booked = reservationDate ?? new Date().toISOString();
  if (open.some(one => one.status === 'waiting' && one.reservationDate && one.reservationDate < booked))
    throw refuse(ErrorReferences.ORDER_SERVICE_PRIORITY, 'Somebody who was booked earlier is waiting');
}

/** Nobody owes anything for what was called off, and what was paid for it is to go back. */
function takeOff(call: Call, access: OrderAccess, services: Row[]): Row | null {
  try {
    return call.records.atomically(() =>
      fitBills(call, access, () => writeOrder(call, access, { ...access.order, services })),
    );
  } catch (failure) {
    if ((failure as Refusal).reference !== ErrorReferences.ORDER_LINES_PAID) throw failure;
    return null;
  }
}

/** Money went back: what was called off while it was there is settled, and that money pays for nobody else. */
export function followReturned(call: Call, orderId: number) {
  const { records, caller } = call;
  const order = records.get('orders', orderId)!;
  const services = servicesOf(records, orderId);
  const calledOff = services.filter(({ status }) => status === 'canceled');
  if (!calledOff.length || order.orderStatus === 'canceled') return;
  const access = { order, owner: records.ownerOf(orderId)!, byStaff: true };
  let left: Row | null = null;
  try {
    left = calledOff.some(({ total }) => total > 0) ? takeOff(call, access, services) : null;
  } catch (failure) {
    // The money is gone, whatever else keeps the order as it is.
    if (!(failure instanceof Refusal)) throw failure;
  }
  if (!left) records.update(order, { calledOff: countReturned(records, order) });
  endWhenEmpty(call, left ?? refreshOrder(records, orderId, caller.user.id));
}

const isAllOff = (services: Row[]) => services.every(({ status }) => status === 'canceled');

/** An order goes with the last of its appointments, where nothing else is on it and no money has to go back. */
function endWhenEmpty({ records, caller }: Call, order: Row) {
  const isOpen = OPEN.includes(order.orderStatus);
  const isEmpty = !order.products.length && isAllOff(servicesOf(records, order.id));
  if (!isOpen || !isEmpty || toAmount(order.overpaid)) return;
  setOrderStatus(records, order, 'canceled', caller.user.id);
}

/** Nobody owes what was bought on credit for a visit that is called off: there is no money that somebody had to hand out. */
function takeOffCredit(call: Call, order: Row): Row {
  const { records } = call;
  const payment = order.moneyBack && records.get('transactions', order.moneyBack.transactionId);
  if (!payment || !isCreditSale(payment)) return order;
  refundPayment(call, payment, { payload: null, amount: order.moneyBack.amount });
  return takeOffCredit(call, records.get('orders', order.id)!);
}

function followCanceled(call: Call, access: OrderAccess, services: Row[]) {
  const { records, caller } = call;
  const { order } = access;
  const isMissed = access.byStaff && call.body.reason === 'customer-absent';
  tellCustomer(call, order, isMissed ? 'missed' : 'canceled');
  // Where the shop itself calls it off, the money goes back, whatever was agreed.
  const isHers = !access.byStaff || isMissed;
  if (isHers && isAllOff(services) && !order.products.length && isKeptWhenCanceled(records, order.id))
    return setOrderStatus(records, order, 'canceled', caller.user.id);
  const left = takeOff(call, access, services);
  if (left) endWhenEmpty(call, takeOffCredit(call, left));
}

/** The order follows its appointments: accepted with the first, done with the last where the account wants that. */
function followServices(call: Call, access: OrderAccess, to: string) {
  const { records, caller } = call;
  const { order, owner } = access;
  const services = servicesOf(records, order.id);
  if (to === 'scheduled' && order.orderStatus === 'requested') {
    acceptOrder(call, order);
    tellCustomer(call, order, 'accepted');
  }
  if (to === 'canceled') followCanceled(call, access, services);
  if (to !== 'completed' || services.some(isPending)) return;
  const closes = records.list('entity-options', owner)[0]?.appointmentCloseOrder === true;
  if (closes && order.orderStatus === 'in-progress') {
    setOrderStatus(records, order, 'completed', caller.user.id);
    refreshOrder(records, order.id, caller.user.id);
  }
  payVisitAsChosen(call, owner, order.id);
}

/** An appointment has come to this step at a moment, and whatever hangs on it follows. */
function advance(call: Call, access: OrderAccess, service: Row, to: string, since: string, about: object = {}) {
  const { records } = call;
  const changed = records.update(service, {
    ...changeStatus(call, access, service, to, about),
    startAt: to === 'in-progress' ? since : to === 'scheduled' ? null : (service.startAt ?? null),
    // Of one that nobody has started only its booked time is known.
    endAt: to === 'completed' && service.startAt ? since : null,
  });
  tellProfessional(call, access.owner, service, changed);
  followServices(call, access, to);
  syncStock(records, access.owner, records.get('orders', service.orderId)!);
  noteOrder(records, service.orderId);
}

/** A till without a network has ended these visits before it took the money for them. */
export function endVisits(call: Call, access: OrderAccess, told: Fields[], since: string) {
  const { from, to } = steps.ORDER_SERVICE_COMPLETED;
  const hasEnded = ({ id }: Row) => told.some(one => one.id === id && one.status === to);
  for (const service of servicesOf(call.records, access.order.id))
    if (hasEnded(service) && from.includes(service.status) && mayHandle(call, access.owner, service))
      advance(call, { ...access, order: call.records.get('orders', access.order.id)! }, service, to, since);
}

export const stepTo = (step: Step) => (call: Call) => {
  const { records, params, body } = call;
  const { service, access } = openService(call, params.serviceId);
  requireHandling(call, access, service);
  const { latitude = null, longitude = null, accuracy = null } = body;
  const isAbsent = access.byStaff && step.to === 'canceled' && body.reason === 'customer-absent';
  const about = { latitude, longitude, accuracy, ...(isAbsent && { reason: body.reason }) };
  if (!step.from.includes(service.status))
    throw refuse(
      ErrorReferences.ORDER_SERVICE_STATUS,
      `An appointment that is ${service.status} cannot become ${step.to}`,
    );
  if (service.status === 'requested' && step.to === 'scheduled') requireWorking(records, access.owner, service);
  if (step.to === 'in-progress') requireTurn(call, access.owner, service);
  if (step.to === 'on-the-way' && latitude === null)
    throw refuse(ErrorReferences.USER_MISSING_LOCATION, 'The position of the device is needed');
  advance(call, access, service, step.to, new Date().toISOString(), about);
};

const MOVABLE = ['requested', 'scheduled', 'delayed', 'waiting'];

/** Another time or professional for an appointment, and for `others` that make room for it: all of them, or none. */
export function reschedule(call: Call) {
  const { records, params, body } = call;
  const others: Fields[] = body.others ?? [];
  const moves = [{ ...body, id: params.serviceId }, ...others].map(wish => moveOf(call, wish));
  // One may take the time that another leaves, so all move before anybody looks who is in whose way.
  for (const { moved } of moves) records.update(moved);
  for (const { moved, service, access } of moves) requireBookable(call, access, moved, service);
  for (const { moved, service, access } of moves) {
    tellProfessional(call, access.owner, service, moved);
    tellCustomer(call, access.order, 'moved');
    refreshKitchen(records, service.orderId);
    noteOrder(records, service.orderId);
  }
}

function moveOf(call: Call, { id, ...wish }: Fields) {
  const { service, access } = openService(call, id);
  requireHandling(call, access, service);
  if (!MOVABLE.includes(service.status))
    throw refuse(ErrorReferences.ORDER_SERVICE_STATUS, 'The appointment can no longer be moved');
  const reservationDate = new Date(wish.reservationDate);
  if (!wish.reservationDate || Number.isNaN(reservationDate.getTime()))
    throw new Refusal(400, 'request/date_missing', 'A new time is needed');
  const status = service.status === 'requested' ? 'requested' : 'scheduled';
  const moved: Row = {
    ...service,
    ...(status !== service.status && changeStatus(call, access, service, status)),
    professionalUserId: Number(wish.professionalUserId) || service.professionalUserId,
    reservationDate: reservationDate.toISOString(),
  };
  return { service, access, moved };
}
