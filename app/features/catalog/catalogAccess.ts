import { hasManagerRights } from '@/foundation/permissions';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { EntityType } from '@/shell/session/entity';

/** Owners, managers, and members whose role allows it. */
export const mayEditCatalog = () =>
  ApplicationManager.getInstance().hasProfessionalPermission(BusinessRolePermissionsEnum.ALLOW_CATALOG_MANAGEMENT);

/** What concerns the whole catalog is for managers; professionals who work alone own theirs. */
export const managesCatalog = () => {
  const acting = ApplicationManager.getInstance().resolveEntity();
  return acting?.entity === EntityType.USER || hasManagerRights(acting?.role);
};
