/*
 * Finds out from the server whether the selected business is ready to invoice from the small till,
 * and keeps the answer in `state`. The question can be sent ahead of time; loading then asks under
 * the same key. Builds without the small till do not ask.
 */
import { error } from '@/foundation/logs/errors';
import { answerTo, sendAhead } from './ahead';
import { supportsLiteApp } from './build';
import { getBusiness } from './business';
import { setSwitch } from './preferences';
import { forgetTaxDetails } from './receiptExtras';
import { server } from './server';
import { sameSession, state } from './state';

/** Whether the business may invoice from the small till: its sales are registered with the Spanish tax office. */
export const isLiteVerifactuReady = () => state.liteVerifactuReady;
export const setLiteVerifactuReady = (ready: boolean) => {
  state.liteVerifactuReady = ready;
  forgetTaxDetails();
};
export const isLiteVerifactuSetupDeferred = () => state.liteVerifactuSetupDeferred;
export const setLiteVerifactuSetupDeferred = setSwitch('liteVerifactuSetupDeferred');

const retrieveStatus = async (userId: number | null, businessId: number) => {
  const api = await server();
  // The key must equal the one in `askForReadinessAhead`, or the answer sent for earlier is not
  // found.
  return answerTo(`verifactu/${businessId}`, () => api.retrieveVerifactuStatus(userId, businessId));
};

/** The question about a business does not depend on who asks. */
export async function askForReadinessAhead(businessId: number) {
  const api = await server();
  if (supportsLiteApp()) sendAhead(`verifactu/${businessId}`, () => api.retrieveVerifactuStatus(null, businessId));
}

export async function loadLiteVerifactuReadiness() {
  // Taken before the first wait, so that an answer arriving after the session has changed is
  // dropped.
  const isCurrent = sameSession();
  // Not ready until the server says so, which also holds after an early return or a failure.
  state.liteVerifactuReady = false;
  const userId = state.user?.id;
  const businessId = getBusiness()?.id;
  if (!supportsLiteApp() || !userId || !businessId) return;
  try {
    const { enabled } = await retrieveStatus(userId, businessId);
    if (!isCurrent()) return;
    state.liteVerifactuReady = enabled === true;
    // Once the business is ready there is nothing left to put off, so the deferral ends.
    if (state.liteVerifactuReady && state.liteVerifactuSetupDeferred) await setLiteVerifactuSetupDeferred(false);
  } catch (failure) {
    error('ApplicationManager/loadLiteVerifactuReadiness', failure);
  }
}
