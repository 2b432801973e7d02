import { newUuid } from '@/foundation/uuid';
import { ItemType } from '@/models/catalog/Item';
import { OrderProduct } from '@/models/orders/OrderProduct';
import type { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import type { OrderInProgress } from './OrderInProgress';

/** The line that charges a membership's next period. It comes and goes with the membership, whatever the cart holds. */
export const isRenewal = ({ type }: OrderProduct) => type === ItemType.RENEWAL;

const buildRenewal = (membership: SubscriptionSubscriber) => {
  const plan = membership.subscription;
  return new OrderProduct().deserialize({
    type: ItemType.RENEWAL,
    orderReference: newUuid(),
    name: plan?.name,
    quantity: 1,
    price: membership.getPrice(),
    currency: membership.currency ?? plan?.currency,
  });
};

/** Attaches a membership, with its charge when it waits for one; null takes both out of the order. */
export function setMembership(draft: OrderInProgress, membership: SubscriptionSubscriber | null) {
  const others = draft.products.filter(line => !isRenewal(line));
  const isDue = membership?.isOwed() === true;
  const isSame = membership !== null && membership.id === draft.requestSubscriptionSubscriberId;
  // A fresh copy of the same membership is charged by the line that is there.
  const charged = isSame ? draft.products.find(isRenewal) : null;
  draft.requestSubscriptionSubscriber = membership;
  draft.requestSubscriptionSubscriberId = membership?.id ?? null;
  draft.isMembershipOpen = false;
  draft.products = isDue ? [...others, charged ?? buildRenewal(membership)] : others;
}
