/*
 * Reads and changes the settings of a user or business: switched options, meta fields, the
 * settings passcode check, order numbering and revenue centres. The calls for settings and
 * numbering go to an owner address made of a user and a business id, while revenue centres belong
 * to a business alone and use plain `at`. Nothing is kept between calls; bodies are mostly sent
 * just as the caller gives them, and answers become models unless there is nothing to read.
 */
import { EntityMeta } from '@/models/accounts/EntityMeta';
import { EntityOption, type EntityOptionReference } from '@/models/accounts/EntityOption';
import { RevenueCenter } from '@/models/business/RevenueCenter';
import { OperationsInsights } from '@/models/insights/OperationsInsights';
import { OrderSequence } from '@/models/orders/OrderSequence';
import type { ScheduleSegment } from '@/models/schedules/ScheduleSegment';
import { ApiCore, type Id } from './core/ApiCore';
import { at, atOwner } from './core/address';
import { listOrNone, nothing, one } from './core/answers';
import { url } from './urls/entityOptions';

/** What a user or business has switched on, how its orders are numbered, and its revenue centres. */
export class EntityOptionsApi extends ApiCore {
  updateEntityOption(
    userId: Id,
    businessId: Id,
    reference: EntityOptionReference,
    value: boolean,
    stringValue?: string | null,
  ) {
    // A null text becomes undefined, which JSON leaves out, so the body then has no such field. An
    // empty text is kept, because `??` replaces just null and undefined.
    const body = { reference, value, stringValue: stringValue ?? undefined };
    return this.put(atOwner(url.ENTITY_OPTION_USER_UPDATE, { userId, businessId }), body, nothing);
  }

  retrieveEntityOptions(userId: Id, businessId: Id) {
    return this.get(atOwner(url.ENTITY_OPTION_USER_RETRIEVE, { userId, businessId }), one(EntityOption));
  }

  /** Refused unless it is the right one. Whoever guesses has to wait. */
  checkSettingsPasscode(userId: Id, businessId: Id, passcode: string) {
    // The answer holds nothing to read, so the caller learns the outcome from whether the call
    // succeeds or fails.
    return this.post(atOwner(url.SETTINGS_PASSCODE_USER_CHECK, { userId, businessId }), { passcode }, nothing);
  }

  retrieveEntityMeta(userId: Id, businessId: Id) {
    return this.get(atOwner(url.ENTITY_META_USER_RETRIEVE, { userId, businessId }), one(EntityMeta));
  }

  updateEntityMeta(userId: Id, businessId: Id, fields: Partial<EntityMeta>) {
    return this.put(atOwner(url.ENTITY_META_USER_UPDATE, { userId, businessId }), fields, one(EntityMeta));
  }

  // Order numbers ------------------------------------------------------------------------------------------------------

  retrieveOrderSequenceConfig(userId: Id, businessId: Id) {
    return this.get(atOwner(url.ORDER_SEQUENCE_USER_RETRIEVE, { userId, businessId }), one(OrderSequence));
  }

  /**
   * The type limits the fields to these four while compiling; nothing filters them at run time.
   */
  updateOrderSequenceConfig(
    userId: Id,
    businessId: Id,
    fields: Partial<Pick<OrderSequence, 'prefix' | 'suffix' | 'separator' | 'padLength'>>,
  ) {
    return this.put(atOwner(url.ORDER_SEQUENCE_USER_UPDATE, { userId, businessId }), fields, one(OrderSequence));
  }

  resetOrderSequenceConfig(userId: Id, businessId: Id) {
    return this.post(atOwner(url.ORDER_SEQUENCE_USER_RESET, { userId, businessId }), {}, one(OrderSequence));
  }

  // Revenue centres ----------------------------------------------------------------------------------------------------

  retrieveRevenueCenters(businessId: Id) {
    // Listing and creating share one address and differ by GET and POST.
    return this.get(at(url.BUSINESS_REVENUE_CENTERS, { businessId }), listOrNone(RevenueCenter, 'revenueCenters'));
  }

  createRevenueCenter(businessId: Id, fields: Partial<RevenueCenter>) {
    return this.post(at(url.BUSINESS_REVENUE_CENTERS, { businessId }), fields, one(RevenueCenter));
  }

  updateRevenueCenter(businessId: Id, revenueCenterId: Id, fields: Partial<RevenueCenter>) {
    return this.put(at(url.BUSINESS_REVENUE_CENTER, { businessId, revenueCenterId }), fields, one(RevenueCenter));
  }

  archiveRevenueCenter(businessId: Id, revenueCenterId: Id) {
    // Archiving is a POST to its own address with an empty body, and it answers the revenue
    // centre.
    return this.post(at(url.BUSINESS_REVENUE_CENTER_ARCHIVE, { businessId, revenueCenterId }), {}, one(RevenueCenter));
  }

  retrieveRevenueCenterInsights(
    businessId: Id,
    revenueCenterId: Id,
    segment: ScheduleSegment,
    from: Date | null = null,
    to: Date | null = null,
  ) {
    // An absent bound becomes an empty text. toISOString writes UTC, so a local midnight four
    // hours behind UTC goes out as 04:00 of the same day; an invalid Date throws a RangeError
    // here, before anything is sent.
    const dates = { dateFrom: from?.toISOString() ?? '', dateTo: to?.toISOString() ?? '' };
    const address = at(url.BUSINESS_REVENUE_CENTER_STATS, { businessId, revenueCenterId, segment, ...dates });
    return this.get(address, one(OperationsInsights));
  }
}
