import type { User } from '@/models/accounts/User';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** Who can prepare and bring orders. The team of a business is fetched when nobody has needed it yet. */
export async function loadFulfillmentUsers(): Promise<User[]> {
  const application = ApplicationManager.getInstance();
  if (application.getBusiness() && !application.getBusinessUsers().length) await application.loadBusinessUsers();
  return application.getFulfillmentUsers();
}
