import { hasManagerRights } from '@/foundation/permissions';
import { BusinessType } from '@/models/business/Business';
import { BusinessUserRole } from '@/models/team/BusinessUser';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** Whether this person decides through whom cards are taken. In a team, only whoever is paid for it. */
export function canConfigureCardMerchant() {
  const application = ApplicationManager.getInstance();
  const business = application.getBusiness();
  const role = application.resolveEntity()?.role;
  if (!business) return true;
  if (business.type === BusinessType.REGISTERED) return hasManagerRights(role);
  return business.type === BusinessType.TEAM && role === BusinessUserRole.ADMINISTRATOR;
}
