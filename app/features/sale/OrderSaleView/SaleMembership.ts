import { ConnectionManager } from '@/api/ConnectionManager';
import { SubscriptionsApi } from '@/api/subscriptions';
import { OrderManager } from '@/features/draft/OrderManager';
import { searchMembers } from '@/features/subscriptions/findMemberships';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import type { Customer } from '@/models/customers/Customer';
import {
  SubscriptionSubscriberStatus as Status,
  type SubscriptionSubscriber,
} from '@/models/subscriptions/SubscriptionSubscriber';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { SaleScreen } from './SaleScreen';

/** The membership that a sale is priced by. The till goes on meanwhile: without an answer everybody pays what others do. */
export class SaleMembership {
  constructor(private readonly screen: SaleScreen) {}

  /** Whoever was chosen by her name, phone or car need not show a code. Nobody is charged for a period unasked. */
  async find({ id }: Customer) {
    const owner = session().getOwner();
    if (!owner || !ApplicationManager.getInstance().hasManagementMemberships()) return;
    const order = OrderManager.getInstance();
    const generation = order.getOrderGeneration();
    try {
      const statuses = [Status.ACTIVE, Status.MARKED_CANCELLATION].join();
      const found = await searchMembers(owner, { requestCustomerId: id, statuses });
      const membership = found.find(one => !one.isPaused());
      const isStillHers = order.getOrderGeneration() === generation && order.requestCustomerId === id;
      if (membership && isStillHers && !order.requestSubscriptionSubscriberId) this.attach(membership);
    } catch (failure) {
      error('OrderSaleView/findMembership', failure);
    }
  }

  /** Who drives the car with this plate, and the memberships that were sold for it. */
  async findByCar(licensePlate: string) {
    const { userId, businessId } = session().getOwner() ?? { userId: null, businessId: null };
    try {
      return await ConnectionManager.getInstance(SubscriptionsApi).verifyMembership(
        userId,
        businessId,
        null,
        licensePlate,
      );
    } catch (failure) {
      // Most cars are nobody's that the business knows.
      if ((failure as { status?: number }).status !== 404) error('OrderSaleView/findByCar', failure);
      return { memberships: [], customers: [] };
    }
  }

  /** What it still allows may have changed since. */
  async refresh() {
    const owner = session().getOwner();
    const { requestSubscriptionSubscriberId: id, requestSubscriptionSubscriber: known } = OrderManager.getInstance();
    if (!owner || !id) return;
    const api = ConnectionManager.getInstance(SubscriptionsApi);
    try {
      const fresh = await api.retrieveSubscriptionSubscriber(owner.userId, owner.businessId, id);
      // She has come with one of her cars.
      const details = (fresh.details ?? []).filter(one => known?.details?.some(({ id }) => id === one.id));
      const isStillHers = OrderManager.getInstance().requestSubscriptionSubscriberId === id;
      if (isStillHers) this.attach(details.length ? fresh.copyWith({ details }) : fresh);
    } catch (failure) {
      error('OrderSaleView/loadMembershipAllowances', failure);
    }
  }

  private attach(membership: SubscriptionSubscriber) {
    this.screen.change(order => order.setRequestSubscriptionSubscriber(membership));
  }
}
