import { hasPermission } from '@/foundation/permissions';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** Some members choose customers for what they sell, and are kept from what those tell of themselves. */
export const isCustomerInformationLimited = () =>
  hasPermission(
    ApplicationManager.getInstance().resolveEntity()?.businessUser,
    BusinessRolePermissionsEnum.LIMIT_CUSTOMER_INFORMATION,
  );
