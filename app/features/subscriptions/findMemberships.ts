import { ConnectionManager } from '@/api/ConnectionManager';
import { SubscriptionsApi } from '@/api/subscriptions';
import type { Owner } from '@/foundation/session';

/** The members that a query finds, whoever sells to them. */
export function searchMembers({ userId, businessId }: Owner, query: object) {
  const api = ConnectionManager.getInstance(SubscriptionsApi);
  return businessId
    ? api.advancedSearchBusinessSubscriptionSubscribers(businessId, query)
    : api.advancedSearchUserSubscriptionSubscribers(userId, query);
}
