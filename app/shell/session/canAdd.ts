import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { hasProfessionalLauncherPermission } from '../launcher/launcherPolicy';
import { state } from './state';
import { writeFlag } from './stored';

const { PROFESSIONAL_CAN_ADD_ORDER, PROFESSIONAL_CAN_ADD_SERVICE } = ApplicationPreference;

export interface CanAdd {
  canAddService: boolean;
  canAddOrder: boolean;
}

/** What the person can sell and book, as the first screen of the back office has found last; null on a device that never showed it. */
export const getCanAdd = () => state.canAdd;

export async function setCanAdd(canAdd: CanAdd) {
  state.canAdd = canAdd;
  await writeFlag(PROFESSIONAL_CAN_ADD_SERVICE, canAdd.canAddService);
  await writeFlag(PROFESSIONAL_CAN_ADD_ORDER, canAdd.canAddOrder);
}

/** Whether this person may sell, and there is anything that she can sell or book. As long as nobody knows, people may try. */
export const canSell = () =>
  hasProfessionalLauncherPermission(BusinessRolePermissionsEnum.LAUNCHER_PLACE_ORDER) &&
  (!state.canAdd || state.canAdd.canAddOrder || state.canAdd.canAddService);
