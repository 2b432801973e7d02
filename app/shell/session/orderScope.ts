import type { Owner } from '@/foundation/session';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { ApplicationManager } from './ApplicationManager';

/** Whose orders may be listed: all of the business, or else the person's own. */
export function orderScope(): Owner {
  const application = ApplicationManager.getInstance();
  const businessId = application.getOwner()?.businessId ?? null;
  const seesAll = application.hasProfessionalPermission(BusinessRolePermissionsEnum.VIEW_ALL_ORDERS);
  return { userId: application.getUser()?.id ?? null, businessId: seesAll ? businessId : null };
}
