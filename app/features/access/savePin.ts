import { AccountsApi } from '@/api/accounts';
import { ConnectionManager } from '@/api/ConnectionManager';
import type { PasscodeQuestion } from './PasscodeInputSelectorComponent';

/**
 * At a till where nobody is signed in, anybody could choose a PIN for a colleague and come in with it. So the server wants
 * the passcode of the settings with the new PIN, and gives none to a manager.
 */
export const savePinWithPasscode = (
  businessId: number | null,
  userId: number | null,
  pin: string,
): PasscodeQuestion => ({
  mode: 'send',
  send: entered => ConnectionManager.getInstance(AccountsApi).createUserPIN(businessId, userId, pin, entered),
});
