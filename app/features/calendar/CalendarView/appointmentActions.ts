import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderStatesApi } from '@/api/orderStates';
import { takeServiceStep } from '@/features/orders/serviceSteps';
import { EventManager, EventType } from '@/foundation/EventManager';
import type { Service } from '@/models/orders/Service';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { Move } from '../movesFor';

const client = () => ConnectionManager.getInstance(OrderStatesApi);
const me = () => ApplicationManager.getInstance().getUser()?.id ?? null;

/** Every screen that shows the appointment follows. */
async function announce({ id }: Service) {
  const service = await client().retrieveService(me(), id);
  EventManager.getInstance().dispatchEvent(EventType.SERVICE_CHANGED, service);
}

export async function decideService(service: Service, accepted: boolean) {
  await takeServiceStep(service, accepted ? 'updateOrderServiceScheduled' : 'updateOrderServiceCanceled');
  await announce(service);
}

/** The first one goes where somebody wants it, and the others make room: all of them, or none. */
export async function moveServices([first, ...others]: readonly Move[]) {
  await client().rescheduleOrderService(
    me(),
    first.service.id,
    first.professionalUserId,
    first.date,
    others.map(({ service: { id }, professionalUserId, date }) => ({ id, professionalUserId, reservationDate: date })),
  );
  await Promise.all([first, ...others].map(({ service }) => announce(service)));
}
