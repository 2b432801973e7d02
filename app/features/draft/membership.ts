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
  draft.products = isDue ? [...others, charged ?? buildRenewal(membership)] : others;
}

/** Attaches a membership to the sale that is being built, and says who buys where the sale does not. */
export function attachMembership(draft: OrderInProgress, membership: SubscriptionSubscriber) {
  draft.ignoreRenewalPayment = false;
  setMembership(draft, membership);
  const isNamed = !!draft.requestCustomer && !draft.requestCustomer.default;
  if (!isNamed && membership.requestCustomer) {
    draft.requestCustomer = membership.requestCustomer;
    draft.requestCustomerId = membership.requestCustomer.id;
  }
  if (draft.requestUserId || !membership.userId) return;
  draft.requestUserId = membership.userId;
  draft.requestUser = membership.user;
}
