import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { pickMembership, SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import type { Call } from '../../rest/call';
import type { OwnerPath, Row } from '../../rest/records';
import { newReference } from '../orders/save';
import { asOfNow, isHeld, isOwed, memberComposer } from './members';
import { isForOtherCar } from './uses';

type Fields = Record<string, any>;

const isRenewal = ({ type }: Fields) => type === 'renewal';
/** A fee that came only with the customer goes with her. */
const isHers = ({ cameWithCustomer }: Fields) => cameWithCustomer === true;

/**
 * Whoever is chosen while an order waits for its payment comes with the membership that a till would find, and owes its fee
 * if that is due. At a kiosk nobody could take the fee out again, so a membership that is due stays away. Answers what
 * changes of the order; null where it costs the same as before.
 */
export function membershipAtPayment(
  { records, exchange }: Call,
  owner: OwnerPath,
  order: Row,
  requestCustomerId: number | null,
  mayOwe = exchange.headers['x-tandrel-focus'] !== ApplicationFocus.CUSTOMER_KIOSK,
): Fields | null {
  const { requestSubscriptionSubscriberId: knownId = null } = order;
  const products: Fields[] = (order.products ?? []).filter((line: Fields) => !isHers(line));
  const isOver = order.paymentStatus === 'completed' || order.orderStatus === 'canceled' || order.orderRefunds;
  // Whoever pays for somebody's membership need not have it.
  if (isOver || products.some(isRenewal)) return null;
  const known = records.getOwn(owner, 'subscribers', knownId);
  if (known && [known.requestCustomerId, order.requestCustomerId ?? null].includes(requestCustomerId)) return null;
  const held = requestCustomerId ? records.list('subscribers', owner, { requestCustomerId }) : [];
  const fitting = held
    .map(member => asOfNow(records, member))
    .filter(member => isHeld(member) && (mayOwe || !isOwed(member)) && !isForOtherCar(records, owner, member, order))
    .map(memberComposer(records, owner));
  const found = pickMembership(fitting.map(member => new SubscriptionSubscriber().deserialize(member)));
  if (!found) return known && { requestSubscriptionSubscriberId: null, products };
  const fee = {
    type: 'renewal',
    name: found.subscription?.name,
    quantity: 1,
    orderReference: newReference(),
    cameWithCustomer: true,
  };
  return { requestSubscriptionSubscriberId: found.id, products: found.isOwed() ? [...products, fee] : products };
}
