import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { hasProfessionalLauncherPermission } from '../launcher/launcherPolicy';

const { PROFESSIONAL_CAN_ADD_ORDER, PROFESSIONAL_CAN_ADD_SERVICE } = ApplicationPreference;

/**
 * Whether this person may sell, and there is anything that she can sell or book, as the first screen of the back office has
 * found. A device that never showed it lets people try.
 */
export async function readCanAddOrder() {
  if (!hasProfessionalLauncherPermission(BusinessRolePermissionsEnum.LAUNCHER_PLACE_ORDER)) return false;
  const store = DatabaseManager.getInstance();
  const known = await Promise.all(
    [PROFESSIONAL_CAN_ADD_ORDER, PROFESSIONAL_CAN_ADD_SERVICE].map(id => store.getPreference(id)),
  );
  return known.includes(DeveloperConstants.BOOLEAN_TRUE) || known.every(one => !one);
}
