import { hasManagerRights } from '@/foundation/permissions';
import { BusinessType } from '@/models/business/Business';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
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

/** Whether this person may change readers and take them away. */
export const canManageTerminals = () =>
  ApplicationManager.getInstance().hasProfessionalPermission(BusinessRolePermissionsEnum.ALLOW_DEVICE_MANAGEMENT);

/** Whose cards would a reader charge without an account at a processor? */
export const canAddTerminals = () => canManageTerminals() && ApplicationManager.getInstance().getMerchants().length > 0;
