import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import type { User } from '@/models/accounts/User';
import type { Service } from '@/models/orders/Service';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** Those who can do all that is booked. */
export async function professionalsFor({ serviceItems }: Service): Promise<User[]> {
  const application = ApplicationManager.getInstance();
  const me = application.getUser();
  const business = application.getBusiness();
  if (!business) return me ? [me] : [];
  const itemIds = (serviceItems ?? []).flatMap(({ itemId }) => (itemId ? [Number(itemId)] : []));
  return ConnectionManager.getInstance(TeamApi).retrieveProfessionalsAvailableUsersItems(business.id, itemIds);
}
