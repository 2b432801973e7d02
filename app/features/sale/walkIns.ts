/*
 * Finds walk-ins and visits in the current order, lists who may have served them, and books the
 * walk-ins as completed by the chosen professional. The order is the one held by the shared
 * OrderManager.
 */
import { keepBooking } from '@/features/appointments/booking/keepBooking';
import { OrderManager } from '@/features/draft/OrderManager';
import { isVisit, isWalkIn } from '@/features/draft/orderServices';
import type { User } from '@/models/accounts/User';
import { ServiceStatus } from '@/models/orders/Service';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

const MINUTE_MS = 60_000;
/**
 * Rounds down to a quarter of an hour: 10:52 becomes 10:45.
 */
const quarterBefore = (time: number) => time - (time % (15 * MINUTE_MS));

export const hasWalkIns = () => OrderManager.getInstance().getServices().some(isWalkIn);

export const hasVisits = () => OrderManager.getInstance().getServices().some(isVisit);

/** Those who may have served, whoever stands at the till first. */
export async function findTeam(): Promise<User[]> {
  const application = ApplicationManager.getInstance();
  const user = application.getUser();
  const known = application.getProfessionalUsers();
  const team = known.length || !application.getBusiness() ? known : await application.loadProfessionalUsers();
  if (!team.length) return user ? [user] : [];
  // Sorts a copy, so the application's own list keeps its order.
  return [...team].sort((one, other) => Number(other.id === user?.id) - Number(one.id === user?.id));
}

/** Tips and commissions go to whoever has done it. The visit has just ended. */
export function markServed(professional: User) {
  const manager = OrderManager.getInstance();
  for (const service of manager.getServices().filter(isWalkIn)) {
    // keepBooking is not told which service it is for, so the service must be selected first.
    manager.setServiceForEdition(service);
    // After 35 minutes of service that end at 15:10, 14:35 is rounded to 14:30.
    const start = new Date(quarterBefore(Date.now() - service.getServiceItemsDurationMinutes() * MINUTE_MS));
    keepBooking({ professional, start, status: ServiceStatus.COMPLETED, customer: null }, false);
  }
}
