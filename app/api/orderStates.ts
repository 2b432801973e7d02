import { buildQueryString } from '@/foundation/requests';
import { User } from '@/models/accounts/User';
import { Business } from '@/models/business/Business';
import type { Json, Kind, Model } from '@/models/Model';
import { type CancellationReasonType, Order, type UberEatsDenyReasonType } from '@/models/orders/Order';
import { OrderDiscount } from '@/models/orders/OrderDiscount';
import { Service } from '@/models/orders/Service';
import { ServiceResource, type ServiceResourceDraft } from '@/models/orders/ServiceResource';
import { Transaction } from '@/models/payments/Transaction';
import type { Location } from '@/models/places/Location';
import { applicationKey } from './accounts';
import { ApiCore, type Id } from './core/ApiCore';
import { list, listOrNone, nothing, one } from './core/answers';
import type { Upload } from './core/forms';
import { hydrated } from './orderRecord';

export type OrderDecision = 'approved' | 'decline';

export interface WallQuery {
  type?: string | null;
  access?: string | null;
  order: 'asc' | 'desc';
  from: number;
  limit: number;
}

type ServiceCommand =
  | 'ORDER_SERVICE_RESET'
  | 'ORDER_SERVICE_SCHEDULED'
  | 'ORDER_SERVICE_STARTED'
  | 'ORDER_SERVICE_WAITING'
  | 'ORDER_SERVICE_ONTHEWAY'
  | 'ORDER_SERVICE_COMPLETED'
  | 'ORDER_SERVICE_CANCELED';

const given = (fields: Json) => Object.fromEntries(Object.entries(fields).filter(([, value]) => value));

/** A list under its name, or the answer itself; anything else holds none. */
const tolerantList =
  <M extends Model>(kind: Kind<M>, field: string) =>
  (body: any): M[] => {
    const found = body?.[field] ?? body;
    return Array.isArray(found) ? found.map(one(kind)) : [];
  };

const uploadForm = (file: Upload, { type, access, note }: ServiceResourceDraft) => ({ file, type, access, note });

/** Reads orders and appointments, and moves them through their states. */
export class OrderStatesApi extends ApiCore {
  private commandService(key: ServiceCommand, userId: Id, serviceId: Id, location: Location | null) {
    return this.call(key, { userId, serviceId }, { method: 'PUT', body: { ...location } }, nothing);
  }

  resetOrderServiceToScheduled(userId: Id, serviceId: Id, location: Location | null) {
    return this.commandService('ORDER_SERVICE_RESET', userId, serviceId, location);
  }
  updateOrderServiceScheduled(userId: Id, serviceId: Id, location: Location | null) {
    return this.commandService('ORDER_SERVICE_SCHEDULED', userId, serviceId, location);
  }
  updateOrderServiceStarted(userId: Id, serviceId: Id, location: Location | null) {
    return this.commandService('ORDER_SERVICE_STARTED', userId, serviceId, location);
  }
  /** The customer has arrived. */
  updateOrderServiceWaiting(userId: Id, serviceId: Id, location: Location | null) {
    return this.commandService('ORDER_SERVICE_WAITING', userId, serviceId, location);
  }
  updateOrderServiceOnTheWay(userId: Id, serviceId: Id, location: Location | null) {
    return this.commandService('ORDER_SERVICE_ONTHEWAY', userId, serviceId, location);
  }
  updateOrderServiceCompleted(userId: Id, serviceId: Id, location: Location | null) {
    return this.commandService('ORDER_SERVICE_COMPLETED', userId, serviceId, location);
  }
  updateOrderServiceCanceled(userId: Id, serviceId: Id, location: Location | null) {
    return this.commandService('ORDER_SERVICE_CANCELED', userId, serviceId, location);
  }

  rescheduleOrderService(userId: Id, serviceId: Id, professionalUserId: Id, reservationDate: Date) {
    const body = { professionalUserId, reservationDate };
    return this.call('ORDER_SERVICE_RESCHEDULE', { userId, serviceId }, { method: 'PUT', body }, nothing);
  }

  updateOrderCanceled(
    userId: Id,
    orderId: Id,
    cancellationReasonType?: CancellationReasonType | null,
    cancellationReasonComment?: string | null,
    uberEatsDenyReasonType?: UberEatsDenyReasonType | null,
  ) {
    const body = given({ cancellationReasonType, cancellationReasonComment, uberEatsDenyReasonType });
    return this.call('ORDER_CANCELED', { userId, orderId }, { method: 'PUT', body }, nothing);
  }

  /** Closes an order whose payments were made for keeps. */
  updateOrderCanceledProtected(userId: Id, orderId: Id) {
    return this.call('ORDER_CANCELED_PROTECTED', { userId, orderId }, { method: 'PUT', body: {} }, nothing);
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
    return this.call(
      businessId ? 'ORDER_BUSINESS_STATE' : 'ORDER_USER_STATE',
      { userId, businessId, orderId },
      { method: 'PUT', query: `decision=${decision}`, body },
      nothing,
    );
  }

  // Orders -------------------------------------------------------------------------------------------------------------

  retrieveOrder(userId: Id, orderId: Id) {
    return this.call('ORDER_RETRIEVE', { userId: userId || 'me', orderId }, { query: hydrated }, one(Order));
  }

  retrieveOrderTransactions(userId: Id, orderId: Id) {
    const values = { userId: userId || 'me', orderId };
    return this.call('ORDER_TRANSACTIONS', values, {}, tolerantList(Transaction, 'transactions'));
  }

  retrieveOrderRelatedDiscounts(userId: Id, orderId: Id) {
    const values = { userId: userId || 'me', orderId };
    return this.call('ORDER_RELATED_DISCOUNTS', values, {}, tolerantList(OrderDiscount, 'relatedDiscounts'));
  }

  retrieveOrderOwnership(userId: Id, orderId: Id) {
    return this.call('ORDER_OWNERSHIP', { userId: userId || 'me', orderId }, {}, ({ business, user }) => ({
      business: business ? one(Business)(business) : null,
      user: user ? one(User)(user) : null,
    }));
  }

  /** The order behind a shared link; nobody needs to be signed in. */
  retrieveOrderFromQuickLook(orderCode: string) {
    const values = { orderCode, key: applicationKey() };
    return this.call('ORDER_QUICK_LOOK', values, { query: hydrated, anonymous: true }, one(Order));
  }

  // Appointments and their photos --------------------------------------------------------------------------------------

  retrieveService(userId: Id, serviceId: Id) {
    return this.call('ORDER_SERVICE_RETRIEVE', { userId: userId || 'me', serviceId }, {}, one(Service));
  }

  retrieveServiceResources(userId: Id, serviceId: Id) {
    return this.call('ORDER_SERVICE_RESOURCES', { userId, serviceId }, {}, listOrNone(ServiceResource, 'resources'));
  }

  /** Photos of the customer's earlier appointments. */
  retrieveServiceResourceHistory(userId: Id, serviceId: Id, limit = 10) {
    const values = { userId, serviceId };
    const read = listOrNone(ServiceResource, 'resources');
    return this.call('ORDER_SERVICE_RESOURCE_HISTORY', values, { query: { limit } }, read);
  }

  createServiceResource(userId: Id, serviceId: Id, file: Upload, details: ServiceResourceDraft) {
    const call = { method: 'POST', form: uploadForm(file, details) } as const;
    return this.call('ORDER_SERVICE_RESOURCES', { userId, serviceId }, call, one(ServiceResource));
  }

  updateServiceResource(userId: Id, serviceId: Id, serviceResourceId: Id, fields: Partial<ServiceResourceDraft>) {
    const values = { userId, serviceId, serviceResourceId };
    return this.call('ORDER_SERVICE_RESOURCE', values, { method: 'PUT', body: fields }, one(ServiceResource));
  }

  retrieveServiceResourceWall(userId: Id, businessId: Id, { type, access, order, from, limit }: WallQuery) {
    return this.call(
      businessId ? 'SERVICE_RESOURCE_WALL_BUSINESS' : 'SERVICE_RESOURCE_WALL_USER',
      { userId, businessId, type: type ?? '', access: access ?? '', order, from, limit },
      {},
      answer => ({
        resources: listOrNone(ServiceResource, 'resources')(answer),
        nextFrom: answer.nextFrom == null ? null : Number(answer.nextFrom),
      }),
    );
  }

  createServiceResourceWall(userId: Id, businessId: Id, file: Upload, details: ServiceResourceDraft) {
    return this.call(
      businessId ? 'SERVICE_RESOURCE_WALL_BUSINESS_WRITE' : 'SERVICE_RESOURCE_WALL_USER_WRITE',
      { userId, businessId },
      { method: 'POST', form: uploadForm(file, details) },
      one(ServiceResource),
    );
  }

  updateServiceResourceWall(userId: Id, businessId: Id, serviceResourceId: Id, fields: Partial<ServiceResourceDraft>) {
    return this.call(
      businessId ? 'SERVICE_RESOURCE_WALL_BUSINESS_ITEM' : 'SERVICE_RESOURCE_WALL_USER_ITEM',
      { userId, businessId, serviceResourceId },
      { method: 'PUT', body: fields },
      one(ServiceResource),
    );
  }

  deleteServiceResourceWall(userId: Id, businessId: Id, serviceResourceId: Id) {
    return this.call(
      businessId ? 'SERVICE_RESOURCE_WALL_BUSINESS_ITEM' : 'SERVICE_RESOURCE_WALL_USER_ITEM',
      { userId, businessId, serviceResourceId },
      { method: 'DELETE' },
      nothing,
    );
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
      ? 'ORDER_BUSINESS_USER_SERVICES_PROFESSIONAL_RETRIEVE'
      : 'ORDER_BUSINESS_USER_SERVICES_RETRIEVE';
    const values = {
      userId: userId || 'me',
      businessId,
      startReservedAt: startReservedAt.toISOString(),
      endReservedAt: endReservedAt.toISOString(),
      from,
      limit,
      allBusiness,
      focusProfessionalId,
    };
    const query = buildQueryString({
      revenueCenterId: revenueCenterId || null,
      orderDirection: orderDirection === 'asc' || orderDirection === 'desc' ? orderDirection : null,
    });
    return this.call(businessId ? ofBusiness : 'ORDER_SERVICES_RETRIEVE', values, { query }, list(Service, 'services'));
  }

  /** What the professional does next, soonest first. */
  retrieveUserProfessionalNextServices(userId: Id) {
    return this.call('ORDER_SERVICES_RETRIEVE_NEXT', { userId: userId || 'me' }, {}, list(Service, 'services'));
  }

  advancedSearchUserServices(userId: Id, query: object) {
    const values = { userId, query: buildQueryString(query) };
    return this.call('SERVICE_USER_ADVANCED_SEARCH', values, {}, list(Service, 'services'));
  }

  advancedSearchBusinessServices(businessId: Id, query: object) {
    const values = { businessId, query: buildQueryString(query) };
    return this.call('SERVICE_BUSINESS_ADVANCED_SEARCH', values, {}, list(Service, 'services'));
  }
}
