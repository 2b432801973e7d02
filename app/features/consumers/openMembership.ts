import type { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';

/** Shows its code. While a payment is due, or it pauses, there is none, and its page says why. */
export function openMembership(
  navigation: Navigation,
  membership: SubscriptionSubscriber,
  showCode: (membership: SubscriptionSubscriber) => void,
) {
  if (!membership.isOwed() && !membership.isPaused()) return showCode(membership);
  void navigate(navigation, Screens.CUSTOMER_MEMBERSHIP, {
    subscriptionSubscriberSerialized: membership.getSerialized(),
  });
}
