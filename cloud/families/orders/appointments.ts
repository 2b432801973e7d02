import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { Refusal } from '../../http';
import { type Call, missing } from '../../rest/call';
import { noteOrder } from '../../rest/feed';
import type { Row } from '../../rest/records';
import { type OrderAccess, openOrder } from './access';
import { billsOf, change, refreshOrder, servicesOf, transactionsOf } from './refresh';
import { setOrderStatus, writeOrder } from './save';
import { isPending, refuseOverlap } from './schedule';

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
  ORDER_SERVICE_COMPLETED: { from: ['in-progress'], to: 'completed' },
  ORDER_SERVICE_CANCELED: { from: ['requested', ...waiting], to: 'canceled', byCustomer: true },
  ORDER_SERVICE_RESET: { from: ['waiting', 'on-the-way', 'in-progress'], to: 'scheduled' },
} satisfies Record<string, Step>;

export function openService(call: Call, id: unknown): { service: Row; access: OrderAccess } {
  const service = call.records.get('services', Number(id));
  if (!service) throw missing();
  return { service, access: openOrder(call, service.orderId) };
}

const refuse = (reference: string, message: string) => new Refusal(409, reference, message);

/** A professional serves one customer at a time. */
function requireIdle({ records }: Call, { id, professionalUserId }: Row) {
  const running = professionalUserId
    ? records.list('services', null, { professionalUserId, status: 'in-progress' }).filter(one => one.id !== id)
    : [];
  if (running.length) throw refuse(ErrorReferences.ORDER_SERVICE_RUNNING, 'Another appointment is still running');
}

/** The order follows its appointments: accepted with the first, done with the last where the account wants that. */
function followServices(call: Call, access: OrderAccess, to: string) {
  const { records, caller } = call;
  const { order, owner } = access;
  const userId = caller.user.id;
  const services = servicesOf(records, order.id);
  const isUnpaid = !transactionsOf(records, order.id).length && !billsOf(records, order.id).length;
  if (to === 'scheduled' && order.orderStatus === 'requested')
    setOrderStatus(records, order, 'in-progress', userId, { orderState: null });
  if (to === 'canceled' && isUnpaid) {
    const left = writeOrder(call, access, { ...order, services });
    if (!left.products.length && services.every(({ status }) => status === 'canceled'))
      setOrderStatus(records, left, 'canceled', userId);
  }
  const closes = records.list('entity-options', owner)[0]?.appointmentCloseOrder === true;
  if (to === 'completed' && closes && !services.some(isPending) && order.orderStatus === 'in-progress') {
    setOrderStatus(records, order, 'completed', userId);
    refreshOrder(records, order.id, userId);
  }
}

export const stepTo = (step: Step) => (call: Call) => {
  const { records, params, body, caller } = call;
  const { service, access } = openService(call, params.serviceId);
  const { latitude = null, longitude = null, accuracy = null } = body;
  if (!step.from.includes(service.status))
    throw refuse('order/service_status', `An appointment that is ${service.status} cannot become ${step.to}`);
  if (step.to === 'in-progress') requireIdle(call, service);
  if (step.to === 'on-the-way' && latitude === null)
    throw refuse(ErrorReferences.USER_MISSING_LOCATION, 'The position of the device is needed');
  const now = new Date().toISOString();
  const reason = access.byStaff ? 'professional-action' : 'customer-action';
  const entry = change(caller.user.id, { status: step.to, reason, latitude, longitude, accuracy });
  records.update(service, {
    status: step.to,
    startAt: step.to === 'in-progress' ? now : step.to === 'scheduled' ? null : (service.startAt ?? null),
    endAt: step.to === 'completed' ? now : null,
    serviceStatusChanges: [...(service.serviceStatusChanges ?? []), entry],
  });
  followServices(call, access, step.to);
  noteOrder(records, service.orderId);
};

export function reschedule(call: Call) {
  const { records, params, body } = call;
  const { service, access } = openService(call, params.serviceId);
  if (!isPending(service) || service.status === 'in-progress')
    throw refuse('order/service_status', 'The appointment can no longer be moved');
  const moved = {
    ...service,
    professionalUserId: Number(body.professionalUserId) || service.professionalUserId,
    reservationDate: new Date(body.reservationDate).toISOString(),
  };
  refuseOverlap(records, access.owner, moved, service.id);
  records.update(moved);
}
