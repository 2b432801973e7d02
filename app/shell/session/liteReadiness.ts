import { error } from '@/foundation/logs/errors';
import { supportsLiteApp } from './build';
import { getBusiness } from './business';
import { setSwitch } from './preferences';
import { server } from './server';
import { sameSession, state } from './state';

/** Whether the business may invoice from the small till: its sales are registered with the Spanish tax office. */
export const isLiteVerifactuReady = () => state.liteVerifactuReady;
export const setLiteVerifactuReady = (ready: boolean) => {
  state.liteVerifactuReady = ready;
};
export const isLiteVerifactuSetupDeferred = () => state.liteVerifactuSetupDeferred;
export const setLiteVerifactuSetupDeferred = setSwitch('liteVerifactuSetupDeferred');

export async function loadLiteVerifactuReadiness() {
  const isCurrent = sameSession();
  state.liteVerifactuReady = false;
  const userId = state.user?.id;
  const businessId = getBusiness()?.id;
  if (!supportsLiteApp() || !userId || !businessId) return;
  try {
    const { enabled } = await (await server()).retrieveVerifactuStatus(userId, businessId);
    if (!isCurrent()) return;
    state.liteVerifactuReady = enabled === true;
    if (state.liteVerifactuReady && state.liteVerifactuSetupDeferred) await setLiteVerifactuSetupDeferred(false);
  } catch (failure) {
    error('ApplicationManager/loadLiteVerifactuReadiness', failure);
  }
}
