import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import type { User } from '@/models/accounts/User';
import type { Business } from '@/models/business/Business';
import type { Order } from '@/models/orders/Order';
import type { Service } from '@/models/orders/Service';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** Whose team serves: that of whoever works here, and for a customer that of the shop where she has booked. */
export function shopFor(order?: Order | null): Business | null {
  const application = ApplicationManager.getInstance();
  return application.isApplicationModeCustomer() ? (order?.business ?? null) : application.getBusiness();
}

/** Those who can do all that is booked. Whoever works alone does it herself. */
export async function professionalsFor(service: Service | null, shop = shopFor()): Promise<User[]> {
  const application = ApplicationManager.getInstance();
  const isCustomer = application.isApplicationModeCustomer();
  const itemIds = (service?.serviceItems ?? []).flatMap(({ itemId }) => (itemId ? [Number(itemId)] : []));
  const team = ConnectionManager.getInstance(TeamApi);
  if (shop)
    return isCustomer
      ? team.retrieveProfessionalsAvailableUsersItemsPublic(shop.code, itemIds)
      : team.retrieveProfessionalsAvailableUsersItems(shop.id, itemIds);
  const alone = isCustomer ? service?.professionalUser : application.getUser();
  return alone ? [alone] : [];
}
