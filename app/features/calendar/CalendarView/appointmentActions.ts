import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderStatesApi } from '@/api/orderStates';
import { takeServiceStep } from '@/features/orders/serviceSteps';
import { EventManager, EventType } from '@/foundation/EventManager';
import type { Service } from '@/models/orders/Service';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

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

export async function moveService(service: Service, professionalUserId: number | null, date: Date) {
  await client().rescheduleOrderService(me(), service.id, professionalUserId, date);
  await announce(service);
}
