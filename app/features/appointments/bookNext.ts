import { OrderManager } from '@/features/draft/OrderManager';
import type { Service } from '@/models/orders/Service';
import { OrderType } from '@/models/orders/values';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** Hair has grown by then. Whoever wants another day chooses it on the page that opens. */
const DAYS = 28;

/** Begins the next appointment of somebody who has just been served: the same again, on the same day of the week. */
export function bookNext(navigation: Navigation, service: Service) {
  const professional = service.professionalUser ?? ApplicationManager.getInstance().getUser();
  if (!professional) return;
  const manager = OrderManager.getInstance();
  const type = service.type ?? OrderType.LOCAL;
  manager.initializeWithSelfProfessional(type, professional, ApplicationManager.getInstance().getBusiness());
  manager.setRequestCustomer(service.getCustomer());
  for (const item of service.serviceItems ?? []) manager.addServiceItem(item.toDisplayItem());
  const date = new Date(service.reservationDate ?? Date.now());
  date.setDate(date.getDate() + DAYS);
  manager.setReservationDate(date);
  navigate(navigation, Screens.SERVICE_WHEN);
}
