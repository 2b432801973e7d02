import type { Workstation } from '@/models/workstations/Workstation';
import { offeredWays } from '../charge/offeredWays';
import { workstationMatchesKioskBindedDisplayCheckout } from './kioskSettings';

/** Whether a card can be charged here, or at the display beside the kiosk; as it was found out last (`findWays`). */
export const canPayAtKiosk = (workstation?: Workstation | null) => {
  const { hasTerminal, paymentDevices } = offeredWays();
  if (!workstationMatchesKioskBindedDisplayCheckout(workstation)) return hasTerminal;
  return hasTerminal || paymentDevices.some(({ isDisplay }) => isDisplay);
};
