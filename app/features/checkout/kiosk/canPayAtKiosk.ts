import { offeredWays } from '../charge/offeredWays';

/** Whether a card can be charged here, or at the display beside the kiosk; as it was found out last (`findWays`). */
export const canPayAtKiosk = () => {
  const { hasTerminal, paymentDevices } = offeredWays();
  return hasTerminal || paymentDevices.some(({ isDisplay }) => isDisplay);
};
