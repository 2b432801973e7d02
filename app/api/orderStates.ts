import { buildQueryString } from '@/foundation/requests';
import { User } from '@/models/accounts/User';
import { Business } from '@/models/business/Business';
import type { Json } from '@/models/Model';
import { type CancellationReasonType, Order, type UberEatsDenyReasonType } from '@/models/orders/Order';
import { OrderDiscount } from '@/models/orders/OrderDiscount';
import { Service } from '@/models/orders/Service';
import { ServiceResource, type ServiceResourceDraft } from '@/models/orders/ServiceResource';
import { ServiceStatusChangeReason } from '@/models/orders/ServiceStatusChange';
import { Transaction } from '@/models/payments/Transaction';
import type { Location } from '@/models/places/Location';
import { ApiCore, type Id } from './core/ApiCore';
import { type Address, at, atOwner } from './core/address';
import { list, listOrNone, nothing, one, tolerantList } from './core/answers';
import { applicationKey } from './core/applicationKey';
import type { Upload } from './core/forms';
import { form } from './core/forms';
import { atCounter } from './core/once';
import { hydrated } from './orderRecord';
import { url as orderListsUrl } from './urls/orderLists';
import { url } from './urls/orderStates';

export type OrderDecision = 'approved' | 'decline';

interface WallQuery {
  type?: string | null;
  access?: string | null;
  order: 'newest' | 'oldest';
  from: number;
  limit: number;
}

const given = (fields: Json) => Object.fromEntries(Object.entries(fields).filter(([, value]) => value));

const uploadForm = (file: Upload, { type, access, note }: ServiceResourceDraft) => ({ file, type, access, note });

/** Reads orders and appointments, and moves them through their states. */
export class OrderStatesApi extends ApiCore {
  private commandService(command: Address, location: Location | null, more?: object) {
    return this.put(command, { ...location, ...more }, nothing);
  }

  resetOrderServiceToScheduled(userId: Id, serviceId: Id, location: Location | null) {
    return this.commandService(at(url.ORDER_SERVICE_RESET, { userId, serviceId }), location);
  }
  updateOrderServiceScheduled(userId: Id, serviceId: Id, location: Location | null) {
    return this.commandService(at(url.ORDER_SERVICE_SCHEDULED, { userId, serviceId }), location);
  }
  updateOrderServiceStarted(userId: Id, serviceId: Id, location: Location | null) {
    return this.commandService(at(url.ORDER_SERVICE_STARTED, { userId, serviceId }), location);
  }
  /** The customer has arrived. */
  updateOrderServiceWaiting(userId: Id, serviceId: Id, location: Location | null) {
    return this.commandService(at(url.ORDER_SERVICE_WAITING, { userId, serviceId }), location);
  }
  updateOrderServiceOnTheWay(userId: Id, serviceId: Id, location: Location | null) {
    return this.commandService(at(url.ORDER_SERVICE_ONTHEWAY, { userId, serviceId }), location);
  }
  updateOrderServiceCompleted(userId: Id, serviceId: Id, location: Location | null) {
    return this.commandService(at(url.ORDER_SERVICE_COMPLETED, { userId, serviceId }), location);
  }
  updateOrderServiceCanceled(userId: Id, serviceId: Id, location: Location | null) {
    return this.commandService(at(url.ORDER_SERVICE_CANCELED, { userId, serviceId }), location);
  }

  /** The customer was expected and did not come. */
  updateOrderServiceAbsent(userId: Id, serviceId: Id, location: Location | null) {
    const reason = ServiceStatusChangeReason.CUSTOMER_ABSENT; // assumed
    return this.commandService(at(url.ORDER_SERVICE_CANCELED, { userId, serviceId }), location, { reason });
  }

  /** The others make room for it: they all move, or none does. */
  rescheduleOrderService(
    userId: Id,
    serviceId: Id,
    professionalUserId: Id,
    reservationDate: Date,
    others?: { id: Id; professionalUserId: Id; reservationDate: Date }[],
  ) {
    const body = { professionalUserId, reservationDate, ...(others?.length && { others }) };
    return this.put(at(url.ORDER_SERVICE_RESCHEDULE, { userId, serviceId }), body, nothing);
  }

  updateOrderCanceled(
    userId: Id,
    orderId: Id,
    cancellationReasonType?: CancellationReasonType | null,
    cancellationReasonComment?: string | null,
    uberEatsDenyReasonType?: UberEatsDenyReasonType | null,
  ) {
    const body = given({ cancellationReasonType, cancellationReasonComment, uberEatsDenyReasonType });
    return this.put(at(url.ORDER_CANCELED, { userId, orderId }), body, nothing);
  }

  /** Closes an order whose payments were made for keeps. */
  updateOrderCanceledProtected(userId: Id, orderId: Id) {
    return this.put(at(url.ORDER_CANCELED_PROTECTED, { userId, orderId }), {}, nothing);
  }

  updateOrderStateWithDecision(
    userId: Id,
    businessId: Id,
    orderId: Id,
    decision: OrderDecision,
    cancellationReasonType?: CancellationReasonType | null,
    cancellationReasonComment?: string | null,
    uberEatsDenyReasonType?: UberEatsDenyReasonType | null,
    readyForPickupTime?: Date | string | null,
    pickupInstructions?: string | null,
  ) {
    const body = given({
      cancellationReasonType,
      cancellationReasonComment,
      uberEatsDenyReasonType,
      readyForPickupTime,
      pickupInstructions,
    });
    const address = atOwner(url.ORDER_BUSINESS_STATE, { userId, businessId, orderId });
    return this.put(address, body, nothing, { query: `decision=${decision}` });
  }

  /** When the rider of a delivery provider can come. */
  updateOrderReadyTime(userId: Id, orderId: Id, readyForPickupTime: Date | string) {
    return this.put(at(url.ORDER_UPDATE_READY_TIME, { userId, orderId }), { readyForPickupTime }, nothing);
  }

  // Orders -------------------------------------------------------------------------------------------------------------

  retrieveOrder(userId: Id, orderId: Id) {
    return this.get(at(url.ORDER_RETRIEVE, { userId: userId || 'me', orderId }), one(Order), {
      query: hydrated,
      ...atCounter,
    });
  }

  retrieveOrderTransactions(userId: Id, orderId: Id) {
    const address = at(url.ORDER_TRANSACTIONS, { userId: userId || 'me', orderId });
    return this.get(address, tolerantList(Transaction, 'transactions'), atCounter);
  }

  retrieveOrderRelatedDiscounts(userId: Id, orderId: Id) {
    const address = at(url.ORDER_RELATED_DISCOUNTS, { userId: userId || 'me', orderId });
    return this.get(address, tolerantList(OrderDiscount, 'relatedDiscounts'), atCounter);
  }

  retrieveOrderOwnership(userId: Id, orderId: Id) {
    const address = at(url.ORDER_OWNERSHIP, { userId: userId || 'me', orderId });
    return this.get(address, ({ business, user }) => ({
      business: business ? one(Business)(business) : null,
      user: user ? one(User)(user) : null,
    }));
  }

  /** The order behind a shared link; nobody needs to be signed in. */
  retrieveOrderFromQuickLook(orderCode: string) {
    const address = at(url.ORDER_QUICK_LOOK, { orderCode, key: applicationKey() });
    return this.get(address, one(Order), { query: hydrated, anonymous: true });
  }

  // Appointments and their photos --------------------------------------------------------------------------------------

  retrieveService(userId: Id, serviceId: Id) {
    return this.get(at(url.ORDER_SERVICE_RETRIEVE, { userId: userId || 'me', serviceId }), one(Service));
  }

  retrieveServiceResources(userId: Id, serviceId: Id) {
    return this.get(at(url.ORDER_SERVICE_RESOURCES, { userId, serviceId }), listOrNone(ServiceResource, 'resources'));
  }

  /** Photos of the customer's earlier appointments. */
  retrieveServiceResourceHistory(userId: Id, serviceId: Id, limit = 10) {
    const read = listOrNone(ServiceResource, 'resources');
    return this.get(at(url.ORDER_SERVICE_RESOURCE_HISTORY, { userId, serviceId }), read, { query: { limit } });
  }

  createServiceResource(userId: Id, serviceId: Id, file: Upload, details: ServiceResourceDraft) {
    const address = at(url.ORDER_SERVICE_RESOURCES, { userId, serviceId });
    return this.post(address, form(uploadForm(file, details)), one(ServiceResource));
  }

  updateServiceResource(userId: Id, serviceId: Id, serviceResourceId: Id, fields: Partial<ServiceResourceDraft>) {
    const address = at(url.ORDER_SERVICE_RESOURCE, { userId, serviceId, serviceResourceId });
    return this.put(address, fields, one(ServiceResource));
  }

  retrieveServiceResourceWall(userId: Id, businessId: Id, { type, access, order, from, limit }: WallQuery) {
    const address = atOwner(url.SERVICE_RESOURCE_WALL_BUSINESS, {
      userId,
      businessId,
      type: type ?? '',
      access: access ?? '',
      order,
      from,
      limit,
    });
    return this.get(address, answer => ({
      resources: listOrNone(ServiceResource, 'resources')(answer),
      nextFrom: answer.nextFrom == null ? null : Number(answer.nextFrom),
    }));
  }

  createServiceResourceWall(userId: Id, businessId: Id, file: Upload, details: ServiceResourceDraft) {
    const address = atOwner(url.SERVICE_RESOURCE_WALL_BUSINESS_WRITE, { userId, businessId });
    return this.post(address, form(uploadForm(file, details)), one(ServiceResource));
  }

  updateServiceResourceWall(userId: Id, businessId: Id, serviceResourceId: Id, fields: Partial<ServiceResourceDraft>) {
    const address = atOwner(url.SERVICE_RESOURCE_WALL_BUSINESS_ITEM, { userId, businessId, serviceResourceId });
    return this.put(address, fields, one(ServiceResource));
  }

  deleteServiceResourceWall(userId: Id, businessId: Id, serviceResourceId: Id) {
    const address = atOwner(url.SERVICE_RESOURCE_WALL_BUSINESS_ITEM, { userId, businessId, serviceResourceId });
    return this.delete(address, nothing);
  }

  // Lists --------------------------------------------------------------------------------------------------------------

  retrieveUserProfessionalServices(
    userId: Id,
    businessId: Id,
    startReservedAt: Date,
    endReservedAt: Date,
    from: number,
    limit: number,
    allBusiness: boolean,
    focusProfessionalId?: Id,
    revenueCenterId?: Id,
    orderDirection?: string | null,
  ) {
    const ofBusiness = focusProfessionalId
      ? url.ORDER_BUSINESS_USER_SERVICES_PROFESSIONAL_RETRIEVE
      : url.ORDER_BUSINESS_USER_SERVICES_RETRIEVE;
    const address = at(businessId ? ofBusiness : url.ORDER_SERVICES_RETRIEVE, {
      userId: userId || 'me',
      businessId,
      startReservedAt: startReservedAt.toISOString(),
      endReservedAt: endReservedAt.toISOString(),
      from,
      limit,
      allBusiness,
      focusProfessionalId,
    });
    const query = buildQueryString({
      revenueCenterId: revenueCenterId || null,
      orderDirection: orderDirection === 'asc' || orderDirection === 'desc' ? orderDirection : null,
    });
    return this.get(address, list(Service, 'services'), { query });
  }

  /** What the professional does next, soonest first. */
  retrieveUserProfessionalNextServices(userId: Id) {
    const address = at(orderListsUrl.ORDER_SERVICES_RETRIEVE_NEXT, { userId: userId || 'me' });
    return this.get(address, list(Service, 'services'));
  }

  advancedSearchUserServices(userId: Id, query: object) {
    const address = at(url.SERVICE_USER_ADVANCED_SEARCH, { userId, query: buildQueryString(query) });
    return this.get(address, list(Service, 'services'));
  }

  advancedSearchBusinessServices(businessId: Id, query: object) {
    const address = at(url.SERVICE_BUSINESS_ADVANCED_SEARCH, { businessId, query: buildQueryString(query) });
    return this.get(address, list(Service, 'services'));
  }
}
