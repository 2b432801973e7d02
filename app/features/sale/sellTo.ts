import { SyncManager } from '@/features/customers/SyncManager';
import { CustomerManager, type CustomerQuery } from '@/features/draft/caches/CustomerManager/CustomerManager';
import { OrderManager } from '@/features/draft/OrderManager';
import { searchMembers } from '@/features/subscriptions/findMemberships';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import type { Customer } from '@/models/customers/Customer';
import { HELD_STATUSES, pickMembership } from '@/models/subscriptions/SubscriptionSubscriber';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { SaleScreen } from './SaleScreen';

type Till = Pick<SaleScreen, 'change'>;

/**
 * A new sale belongs to the general customer until somebody says who she is. False: there are customers, and none of them
 * stands for all others.
 */
export async function sellToAnybody(till: Till): Promise<boolean> {
  const order = OrderManager.getInstance();
  const generation = order.getOrderGeneration();
  if (!order.isOpen || order.id || order.requestCustomer || order.requestSubscriptionSubscriber) return true;
  const find = (query: CustomerQuery) => CustomerManager.getInstance().retrieveCustomers({ ...query, limit: 1 });
  try {
    const [general] = await find({ default: true });
    // Those of a new device are still on their way.
    if (!general) return SyncManager.getInstance().isReading() || !(await find({})).length;
    if (!order.requestCustomer && order.getOrderGeneration() === generation) till.change(sale => sale.sellTo(general));
  } catch (failure) {
    error('OrderSaleView/retrieveDefaultCustomer', failure);
  }
  return true;
}

/**
 * Whoever was chosen by her name need not show a code. The till goes on meanwhile: without an answer everybody pays what
 * others do.
 */
export async function findMembership(till: Till, { id }: Customer) {
  const owner = session().getOwner();
  const order = OrderManager.getInstance();
  order.isMembershipOpen = false;
  if (!owner || !ApplicationManager.getInstance().hasManagementMemberships()) return;
  const generation = order.getOrderGeneration();
  try {
    const statuses = HELD_STATUSES.join();
    const held = await searchMembers(owner, { requestCustomerId: id, statuses });
    const fitting = held.filter(one => !one.isForOtherCar(order.metadata));
    // One for another car says why this one pays the usual price, and charges nothing.
    const membership = pickMembership(fitting.length ? fitting : held.filter(one => !one.isOwed()));
    const isStillHers = order.getOrderGeneration() === generation && order.requestCustomerId === id;
    const known = order.requestSubscriptionSubscriber;
    const isOpen = !known || (known.isForOtherCar(order.metadata) && !membership?.isForOtherCar(order.metadata));
    if (membership && isStillHers && isOpen) till.change(sale => sale.setRequestSubscriptionSubscriber(membership));
  } catch (failure) {
    error('OrderSaleView/findMembership', failure);
  }
}
