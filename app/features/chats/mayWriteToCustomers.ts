import { hasPermission } from '@/foundation/permissions';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** A role that the business has made says so; without one everybody does. The cloud holds her to it. */
export function mayWriteToCustomers() {
  const member = ApplicationManager.getInstance().resolveEntity()?.businessUser;
  return !member?.customRole || hasPermission(member, BusinessRolePermissionsEnum.CUSTOMER_CHATS);
}
