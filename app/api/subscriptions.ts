import { Subscription } from '@/models/subscriptions/Subscription';
import { ApiCore, type Id } from './core/ApiCore';
import { atOwner } from './core/address';
import { list } from './core/answers';
import { url } from './urls/subscriptions';

/** The membership plans that a professional or a business sells. */
export class SubscriptionsApi extends ApiCore {
  retrieveSubscriptions(userId: Id, businessId: Id) {
    return this.get(
      atOwner(url.SUBSCRIPTION_USER_RETRIEVE, { userId, businessId }),
      list(Subscription, 'subscriptions'),
    );
  }
}
