import { EventManager, EventType } from '@/foundation/EventManager';
import type { User } from '@/models/accounts/User';
import type { Customer } from '@/models/customers/Customer';
import type { Service, ServiceStatus } from '@/models/orders/Service';
import { buildDay, type Interval } from '@/models/schedules/bookingSlots';
import type { OrderInProgress } from './OrderInProgress';
import { log } from './orderLog';

/** Books the current service of the order, or one of another order while the order in progress waits. */

/** By their ids where both have one, else by the names that devices give them. */
export const isSameService = (one: Service, other: Service) =>
  (one.id !== null && other.id !== null && Number(one.id) === Number(other.id)) ||
  (!!one.reference && one.reference === other.reference);

// What can be booked -----------------------------------------------------------------------------------------------------

/** Those around the current service, unless others are given. */
export function buildHours(
  draft: OrderInProgress,
  day: Date,
  availabilities: readonly Interval[],
  reservations: readonly Interval[],
  needed?: number | null,
  buffer?: number | null,
  siblings?: readonly Service[] | null,
) {
  const { currentService, services } = draft;
  const others = siblings ?? services.filter(({ reference }) => reference !== currentService?.reference);
  return buildDay({
    day,
    availabilities,
    reservations,
    needed: needed ?? currentService?.getQuantityOf15Minutes() ?? 1,
    buffer: buffer ?? 0,
    siblings: others,
  });
}

// Services of another order ----------------------------------------------------------------------------------------------

/** Until they are restored, the services of another order stand here. */
export function pinServicesForEdition(draft: OrderInProgress, services: readonly Service[], service: Service) {
  const { services: own, currentService } = draft;
  draft.editionSnapshot ??= { services: own, currentService, isChanged: false };
  const known = services.find(other => isSameService(other, service));
  draft.services = known ? [...services] : [...services, service];
  draft.currentService = known ?? service;
}

export function restorePinnedServices(draft: OrderInProgress) {
  const { editionSnapshot } = draft;
  if (!editionSnapshot) return;
  const { services, currentService, isChanged } = editionSnapshot;
  Object.assign(draft, { services, currentService, editionSnapshot: null });
  // Totals that were asked for meanwhile would have been those of the other order.
  if (isChanged) EventManager.getInstance().dispatchEvent(EventType.ORDER_TOTAL);
}

// The choice -------------------------------------------------------------------------------------------------------------

function changeCurrent(draft: OrderInProgress, change: Partial<Service>) {
  draft.currentService = draft.currentService?.copyWith(change) ?? null;
}

export const setReservationDate = (draft: OrderInProgress, reservationDate: Date, timezone: string | null) =>
  changeCurrent(draft, { reservationDate, timezone });
export const setProfessionalUser = (draft: OrderInProgress, professionalUser: User) =>
  changeCurrent(draft, { professionalUser, professionalUserId: professionalUser.id });
export const setStatus = (draft: OrderInProgress, status: ServiceStatus) => changeCurrent(draft, { status });
export const setCustomer = (draft: OrderInProgress, customer: Customer | null) =>
  changeCurrent(draft, { customer, customerId: customer?.id ?? null });

/** The current service takes its place in the order, or the place after the others. */
export function addToOrder(draft: OrderInProgress) {
  const { currentService, services, editionSnapshot } = draft;
  if (!currentService) return;
  log('add_to_order', { reference: currentService.reference });
  const added = currentService.copyWith();
  const place = services.findIndex(({ reference }) => !!reference && reference === added.reference);
  draft.services = place < 0 ? [...services, added] : services.with(place, added);
  if (editionSnapshot) editionSnapshot.isChanged = true;
  else EventManager.getInstance().dispatchEvent(EventType.ORDER_TOTAL);
}
