import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderStatesApi } from '@/api/orderStates';
import { textsOf } from '@/foundation/texts/Localization';
import { serviceSteps } from '@/foundation/texts/services/serviceSteps';
import type { Order } from '@/models/orders/Order';
import { type Service, ServiceStatus, ServiceType } from '@/models/orders/Service';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { DeviceMonitorManager } from './DeviceMonitorManager';

const texts = textsOf(serviceSteps);

export type ServiceCommand =
  | 'updateOrderServiceScheduled'
  | 'updateOrderServiceWaiting'
  | 'updateOrderServiceOnTheWay'
  | 'updateOrderServiceStarted'
  | 'updateOrderServiceCompleted'
  | 'updateOrderServiceCanceled'
  | 'updateOrderServiceAbsent'
  | 'resetOrderServiceToScheduled';

/** Its professional, the managers, and whoever looks after everybody's appointments; without a professional anybody helps. */
export function mayHandleService(service: Service): boolean {
  const application = ApplicationManager.getInstance();
  const isMine = !service.professionalUserId || service.isCurrentProfessional(application.getUser());
  return isMine || application.hasProfessionalPermission(BusinessRolePermissionsEnum.VIEW_ALL_APPOINTMENTS);
}

/** Its customer may stand at the counter, served already, though nobody has said so. */
export const mayHaveEnded = (service: Service) =>
  service.canStart() && service.type !== ServiceType.ON_SITE && !!service.reservationDate && !service.isForLaterDay();

/** What the professional does next with an appointment; null when there is nothing left to do. */
export function nextServiceStep(service: Service): { title: string; command: ServiceCommand } | null {
  if (!service.canStart()) return null;
  if (service.needTravel()) return { title: texts.service_action_start_travel, command: 'updateOrderServiceOnTheWay' };
  if (service.status === ServiceStatus.IN_PROGRESS)
    return { title: texts.service_action_complete_service, command: 'updateOrderServiceCompleted' };
  return { title: texts.service_action_start_service, command: 'updateOrderServiceStarted' };
}

const begun: ServiceStatus[] = [ServiceStatus.WAITING, ServiceStatus.ON_THE_WAY, ServiceStatus.IN_PROGRESS];
/** It was begun too early, or by mistake. */
export const canRestoreService = ({ status }: Service) => status !== null && begun.includes(status);

/** The order with visits that were ended while the network was gone: the cloud hears of it with the cash for them. */
export function withEnded(order: Order, ended: readonly Service[]): Order {
  const isOver = ({ id }: Service) => ended.some(one => one.id === id);
  const services = order.services?.map(one => (isOver(one) ? one.copyWith({ status: ServiceStatus.COMPLETED }) : one));
  return order.copyWith({ services: services ?? null });
}

/** Each step says where it was taken, if the device knows. Only whoever sets out, and is followed from there, waits for it. */
export async function takeServiceStep(service: Service, command: ServiceCommand) {
  const user = ApplicationManager.getInstance().getUser();
  const monitor = DeviceMonitorManager.getInstance();
  const setsOut = command === 'updateOrderServiceOnTheWay';
  const where = setsOut ? await monitor.getCurrentLocation() : monitor.getLastLocation();
  await ConnectionManager.getInstance(OrderStatesApi)[command](user?.id ?? null, service.id, where);
  if (!setsOut) monitor.stop(service.id);
  else if (service.isCurrentProfessional(user)) monitor.start(service);
}
