import { ConnectionManager } from '@/api/ConnectionManager';
import { LoyaltyApi } from '@/api/loyalty';
import { calculateLoyaltyEarned, loyaltyEarnableTotal } from '@/features/loyalty/loyaltyPoints';
import { error } from '@/foundation/logs/errors';
import type { Order } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** What a paid order has brought its customer, or would bring whoever is found for it. */
export interface Earned {
  order: Order;
  points: number;
}

/** Whether the house tells its customers. */
export const tellsEarned = () => ApplicationManager.getInstance().getEntityOption()?.loyaltyPopup === true;

/** The points to tell the customer about; null where there are none. */
export async function findEarned(order: Order): Promise<Earned | null> {
  const owner = ApplicationManager.getInstance().getOwner();
  if (!owner || order.loyaltyPromptHandled) return null;
  if (order.loyaltyReceiptPointsEarned) return { order, points: order.loyaltyReceiptPointsEarned };
  if (order.hasKnownCustomer()) return null;
  try {
    const client = ConnectionManager.getInstance(LoyaltyApi);
    const [programme] = await client.retrieveLoyalties(owner.userId, owner.businessId);
    const points = programme ? calculateLoyaltyEarned(loyaltyEarnableTotal(order), programme, true) : 0;
    return points > 0 ? { order, points } : null;
  } catch (failure) {
    // Nobody waits for points who has paid.
    error('findEarned', failure);
    return null;
  }
}
