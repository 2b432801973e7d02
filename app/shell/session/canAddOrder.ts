import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';

const { PROFESSIONAL_CAN_ADD_ORDER, PROFESSIONAL_CAN_ADD_SERVICE } = ApplicationPreference;

/**
 * Whether there is anything that this person can sell or book, as the first screen of the back office has found. A device
 * that never showed it lets people try.
 */
export async function readCanAddOrder() {
  const store = DatabaseManager.getInstance();
  const known = await Promise.all(
    [PROFESSIONAL_CAN_ADD_ORDER, PROFESSIONAL_CAN_ADD_SERVICE].map(id => store.getPreference(id)),
  );
  return known.includes(DeveloperConstants.BOOLEAN_TRUE) || known.every(one => !one);
}
