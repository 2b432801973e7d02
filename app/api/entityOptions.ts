import { EntityMeta } from '@/models/accounts/EntityMeta';
import { EntityOption, type EntityOptionReference } from '@/models/accounts/EntityOption';
import { RevenueCenter } from '@/models/business/RevenueCenter';
import { OperationsInsights } from '@/models/insights/OperationsInsights';
import { OrderSequence } from '@/models/orders/OrderSequence';
import type { ScheduleSegment } from '@/models/schedules/ScheduleSegment';
import { ApiCore, type Id } from './core/ApiCore';
import { listOrNone, nothing, one } from './core/answers';

/** What a user or business has switched on, how its orders are numbered, and its revenue centres. */
export class EntityOptionsApi extends ApiCore {
  updateEntityOption(
    userId: Id,
    businessId: Id,
    reference: EntityOptionReference,
    value: boolean,
    stringValue?: string | null,
  ) {
    const key = userId ? 'ENTITY_OPTION_USER_UPDATE' : 'ENTITY_OPTION_BUSINESS_UPDATE';
    const body = { reference, value, stringValue: stringValue ?? undefined };
    return this.call(key, { userId, businessId }, { method: 'PUT', body }, nothing);
  }

  retrieveEntityOptions(userId: Id, businessId: Id) {
    const key = userId ? 'ENTITY_OPTION_USER_RETRIEVE' : 'ENTITY_OPTION_BUSINESS_RETRIEVE';
    return this.call(key, { userId, businessId }, {}, one(EntityOption));
  }

  retrieveEntityMeta(userId: Id, businessId: Id) {
    const key = userId ? 'ENTITY_META_USER_RETRIEVE' : 'ENTITY_META_BUSINESS_RETRIEVE';
    return this.call(key, { userId, businessId }, {}, one(EntityMeta));
  }

  updateEntityMeta(userId: Id, businessId: Id, fields: Partial<EntityMeta>) {
    const key = userId ? 'ENTITY_META_USER_UPDATE' : 'ENTITY_META_BUSINESS_UPDATE';
    return this.call(key, { userId, businessId }, { method: 'PUT', body: fields }, one(EntityMeta));
  }

  // Order numbers ------------------------------------------------------------------------------------------------------

  retrieveOrderSequenceConfig(userId: Id, businessId: Id) {
    const key = userId ? 'ORDER_SEQUENCE_USER_RETRIEVE' : 'ORDER_SEQUENCE_BUSINESS_RETRIEVE';
    return this.call(key, { userId, businessId }, {}, one(OrderSequence));
  }

  updateOrderSequenceConfig(
    userId: Id,
    businessId: Id,
    fields: Partial<Pick<OrderSequence, 'prefix' | 'suffix' | 'separator' | 'padLength'>>,
  ) {
    const key = userId ? 'ORDER_SEQUENCE_USER_UPDATE' : 'ORDER_SEQUENCE_BUSINESS_UPDATE';
    return this.call(key, { userId, businessId }, { method: 'PUT', body: fields }, one(OrderSequence));
  }

  resetOrderSequenceConfig(userId: Id, businessId: Id) {
    const key = userId ? 'ORDER_SEQUENCE_USER_RESET' : 'ORDER_SEQUENCE_BUSINESS_RESET';
    return this.call(key, { userId, businessId }, { method: 'POST', body: {} }, one(OrderSequence));
  }

  // Revenue centres ----------------------------------------------------------------------------------------------------

  retrieveRevenueCenters(businessId: Id) {
    return this.call('BUSINESS_REVENUE_CENTERS', { businessId }, {}, listOrNone(RevenueCenter, 'revenueCenters'));
  }

  createRevenueCenter(businessId: Id, fields: Partial<RevenueCenter>) {
    const call = { method: 'POST', body: fields } as const;
    return this.call('BUSINESS_REVENUE_CENTERS', { businessId }, call, one(RevenueCenter));
  }

  updateRevenueCenter(businessId: Id, revenueCenterId: Id, fields: Partial<RevenueCenter>) {
    const call = { method: 'PUT', body: fields } as const;
    return this.call('BUSINESS_REVENUE_CENTER', { businessId, revenueCenterId }, call, one(RevenueCenter));
  }

  archiveRevenueCenter(businessId: Id, revenueCenterId: Id) {
    const call = { method: 'POST', body: {} } as const;
    return this.call('BUSINESS_REVENUE_CENTER_ARCHIVE', { businessId, revenueCenterId }, call, one(RevenueCenter));
  }

  retrieveRevenueCenterInsights(
    businessId: Id,
    revenueCenterId: Id,
    segment: ScheduleSegment,
    from: Date | null = null,
    to: Date | null = null,
  ) {
    const dates = { dateFrom: from?.toISOString() ?? '', dateTo: to?.toISOString() ?? '' };
    const values = { businessId, revenueCenterId, segment, ...dates };
    return this.call('BUSINESS_REVENUE_CENTER_STATS', values, {}, one(OperationsInsights));
  }
}
