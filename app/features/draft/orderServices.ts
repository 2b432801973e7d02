import { newUuid } from '@/foundation/uuid';
import { toAmount } from '@/models/amounts';
import { type Item, ItemType } from '@/models/catalog/Item';
import type { Customer } from '@/models/customers/Customer';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import { Service, ServiceStatus, ServiceType } from '@/models/orders/Service';
import { ServiceItem } from '@/models/orders/ServiceItem';
import { OrderType } from '@/models/orders/values';
import { keepUnchanged } from './keepUnchanged';
import { rememberLastLine, rememberLine } from './lastAddedItem';
import type { OrderInProgress } from './OrderInProgress';
import { dropDiscountsOfLostLines } from './orderDiscounts';

export const getServiceType = ({ orderType }: OrderInProgress): ServiceType =>
  orderType === OrderType.ON_SITE ? ServiceType.ON_SITE : ServiceType.LOCAL;

/** Whoever pays for a service that nobody has booked has just had it. */
export const isWalkIn = (service: Service) =>
  service.isPending() && !service.professionalUserId && !service.reservationDate;

/** Somebody is still to come, or is being served. */
export const isVisit = (service: Service) => service.isPending() && !isWalkIn(service);

// From the cart to appointments ------------------------------------------------------------------------------------------

const buildServiceItem = (line: OrderProduct): ServiceItem => {
  if (line.item) return new ServiceItem().loadFromItem(line.item);
  const { itemId, name, reference, description, resourceId, resourceUrl, duration, currency, requiresPreparation } =
    line;
  const remembered = { itemId, name, reference, description, resourceId, resourceUrl, duration, currency };
  return new ServiceItem().deserialize({ ...remembered, requiresPreparation, personalDuration: duration });
};

/** What the cart decides about a service; all else stays as it was booked. */
function fillServiceItem(held: ServiceItem | undefined, line: OrderProduct): ServiceItem {
  const filled = (held ?? buildServiceItem(line)).copyWith({ item: line.item });
  if (line.modifiersDetails?.length) filled.modifiersDetails = line.modifiersDetails;
  if (line.customPricing !== null) {
    filled.customPricing = line.customPricing;
    filled.customPrice = line.customPrice;
  }
  if (line.price !== null) filled.price = line.price;
  return keepUnchanged(held, filled);
}

const newService = () => new Service().deserialize({ status: ServiceStatus.SCHEDULED, tip: 0 });

/** The order's appointments become one for each of these lines; those that stay keep their professional and time. */
export function setServicesUnassigned(
  draft: OrderInProgress,
  customer: Customer | null,
  lines: readonly OrderProduct[],
) {
  const byName = new Map<string, Service>();
  for (const service of draft.services) if (service.reference) byName.set(service.reference, service);
  const filled = new Map<string, Service>();
  for (const line of lines) {
    draft.currency = line.currency ?? draft.currency;
    const reference = (line.orderReference ??= newUuid());
    const held = byName.get(reference);
    const [first, ...others] = held?.serviceItems ?? [];
    // One that is there may have been booked for somebody else.
    const service = (held ?? newService().copyWith({ customer, customerId: customer?.id ?? null })).copyWith({
      orderId: draft.id,
      reference,
      type: getServiceType(draft),
      requestUser: draft.requestUser,
      requestUserId: draft.requestUserId,
      currency: line.currency ?? draft.currency,
      serviceItems: [fillServiceItem(first, line), ...others],
    });
    filled.set(reference, keepUnchanged(held, service));
  }
  // The ones that were there keep their places.
  const kept = draft.services.filter(({ reference }) => reference && filled.has(reference));
  const names = new Set([...kept.map(({ reference }) => reference!), ...filled.keys()]);
  draft.services = [...names].map(name => filled.get(name)!);
}

/** Appointments go on to the customer whose order it is now, except those that were booked for somebody else. */
export function passAppointmentsOn(draft: OrderInProgress, customer: Customer | null) {
  const customerId = customer?.id ?? null;
  const own = draft.editionSnapshot ?? draft;
  const pass = (service: Service) =>
    service.customerId === draft.requestCustomerId ? service.copyWith({ customer, customerId }) : service;
  own.services = own.services.map(pass);
  own.currentService = own.currentService && pass(own.currentService);
}

const isWhole = (line: OrderProduct) => line.type !== ItemType.SERVICE || line.needsIndividualAssignment();
const unitsOf = ({ quantity }: OrderProduct) => Math.max(1, Math.ceil(Number(quantity ?? 1)));

/**
 * The cart shows the units of a service in one line, the order holds an appointment for each. By their names, those that
 * the units of each line keep: its own, and others of the same item that no line names.
 */
function appointmentsOf(draft: OrderInProgress, lines: readonly OrderProduct[]) {
  const names = new Set(lines.map(({ orderReference }) => orderReference));
  const free = new Set(draft.services.filter(({ reference }) => !names.has(reference)));
  return new Map(
    lines.map(line => {
      const kept = getServiceByReference(draft, line.orderReference) ? [line.orderReference] : [];
      if (isWhole(line)) return [line, kept];
      for (const service of free) {
        const [first] = service.serviceItems ?? [];
        const isMeant = first?.itemId === line.itemId && !first.needsIndividualAssignment();
        if (!isMeant || kept.length >= unitsOf(line)) continue;
        // Lines of one item at different prices may not take each other's appointments.
        free.delete(service);
        kept.push(service.reference);
      }
      return [line, kept];
    }),
  );
}

/** Takes the lines of services apart: each unit is one, by the name of its appointment where there is one. */
export function defragmentServiceProducts(draft: OrderInProgress, lines: readonly OrderProduct[]): OrderProduct[] {
  for (const line of lines) line.orderReference ??= newUuid();
  const appointments = appointmentsOf(draft, lines);
  return lines.flatMap(line => {
    if (isWhole(line)) return [line];
    const names = new Set([...appointments.get(line)!, line.orderReference]);
    const references = [...names];
    return Array.from({ length: unitsOf(line) }, (_, unit) =>
      line.copyWith({ quantity: 1, id: null, orderReference: references[unit] ?? newUuid() }),
    );
  });
}

/** Where services are sold like goods, those that were booked stay appointments, and only further units are goods. */
export function partBooked(draft: OrderInProgress, lines: readonly OrderProduct[]) {
  const appointments = appointmentsOf(
    draft,
    lines.filter(({ orderReference }) => getServiceByReference(draft, orderReference)),
  );
  const booked = [...appointments].flatMap(([line, names]) =>
    names.map(orderReference => line.copyWith({ quantity: 1, id: null, orderReference })),
  );
  const goods = lines.flatMap(line => {
    const names = appointments.get(line);
    if (!names) return [line];
    const quantity = toAmount(line.quantity ?? 1) - names.length;
    return quantity > 0 ? [line.copyWith({ quantity, id: null, orderReference: newUuid() })] : [];
  });
  return { booked, goods };
}

// One appointment --------------------------------------------------------------------------------------------------------

export const getServiceByReference = ({ services }: OrderInProgress, reference: string | null) =>
  services.find(service => service.reference === reference) ?? null;

const replaceService = (draft: OrderInProgress, held: Service, service: Service) => {
  draft.services = draft.services.map(other => (other === held ? service : other));
};

/** Each is one of its kind, and the one that was edited stays. */
export const countAppointments = (quantity: number) => Math.max(1, Math.ceil(quantity || 0));

/** Takes over a service from its editor, with as many copies as were asked for. */
export function updateService(draft: OrderInProgress, edited: Service, quantity = 1) {
  const held = getServiceByReference(draft, edited.reference);
  if (!held) return;
  const service = edited.copyWith();
  replaceService(draft, held, service);
  const copies = Array.from({ length: countAppointments(quantity) - 1 }, () =>
    service.copyWith({ id: null, reference: newUuid() }),
  );
  draft.services = [...draft.services, ...copies];
  rememberLine(draft, service);
}

export function deleteService(draft: OrderInProgress, reference: string | null) {
  const service = getServiceByReference(draft, reference);
  if (!service) return;
  draft.services = draft.services.filter(other => other !== service);
  dropDiscountsOfLostLines(draft);
  rememberLastLine(draft);
}

export function setServiceRelatedPersonCustomer(
  draft: OrderInProgress,
  reference: string | null,
  customer: Customer | null,
) {
  const service = getServiceByReference(draft, reference);
  if (!service) return;
  const person = { relatedPersonCustomer: customer, relatedPersonCustomerId: customer?.id ?? null };
  replaceService(draft, service, service.copyWith(person));
}

/** What the customer chose to have done in the appointment that is being booked. */
export function setItems(draft: OrderInProgress, items: readonly Item[]) {
  const { currentService } = draft;
  if (!currentService) return;
  const createdAt = new Date();
  const serviceItems = items.map(item => Object.assign(new ServiceItem().loadFromItem(item), { createdAt }));
  const currency = items[0].currency;
  draft.currentService = currentService.copyWith({ serviceItems, currency });
  draft.currency = currency;
}

/** One thing more in the appointment that is being booked. */
export function addServiceItem(draft: OrderInProgress, item: Item) {
  const { currentService } = draft;
  if (!currentService) return;
  const added = Object.assign(new ServiceItem().loadFromItem(item), { createdAt: new Date() });
  const serviceItems = [...(currentService.serviceItems ?? []), added];
  draft.currentService = currentService.copyWith({ serviceItems, currency: item.currency });
  draft.currency = item.currency;
}

export function removeServiceItem(draft: OrderInProgress, item: ServiceItem) {
  const serviceItems = draft.currentService?.serviceItems?.filter(other => other !== item) ?? [];
  draft.currentService = draft.currentService?.copyWith({ serviceItems }) ?? null;
}

/** A professional may take her own price and time for an item; prices typed at the sale stay. */
export function applyProfessionalCustomization(service: Service, professionalUserId: number | null) {
  service.serviceItems = (service.serviceItems ?? []).map(line => {
    const { item } = line;
    if (line.customPricing === true || item?.allowedCustomization !== true) return line;
    const own = item.getItemAssignation(professionalUserId);
    const { price, duration } = own && own.price !== null ? own : item;
    if (price === null) return line;
    const time = duration === null ? {} : { duration: Number(duration), personalDuration: Number(duration) };
    return line.copyWith({ price: Number(price), ...time });
  });
}
