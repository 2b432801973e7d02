import { AccountsApi } from '@/api/accounts';
import { ConnectionManager } from '@/api/ConnectionManager';
import { ServerError } from '@/foundation/logs/ServerError';
import { textsOf } from '@/foundation/texts/Localization';
import { passcode } from '@/foundation/texts/passcode';
import { pin as pinTexts } from '@/foundation/texts/pin';
import { pinProblem } from './AccessScreen';
import type { PasscodeQuestion } from './PasscodeInputSelectorComponent';

const texts = textsOf(passcode, pinTexts);

const refusals: Record<string, () => string> = {
  'passcode/wrong': () => texts.passcode_wrong,
  'passcode/missing': () => texts.pin_ask_manager,
};

/**
 * At a till where nobody is signed in, anybody could choose a PIN for a manager and come in with it. So the server wants
 * the passcode of the settings with the new PIN.
 */
export const savePinWithPasscode = (
  businessId: number | null,
  userId: number | null,
  pin: string,
): PasscodeQuestion => ({
  mode: 'send',
  async send(entered) {
    try {
      await ConnectionManager.getInstance(AccountsApi).createUserPIN(businessId, userId, pin, entered);
      return null;
    } catch (failure) {
      const refusal = failure instanceof ServerError && refusals[failure.reference];
      return refusal ? refusal() : pinProblem(failure);
    }
  },
});
