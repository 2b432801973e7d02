import type { TapToPayModule } from '@/platform/cardReader/contract';
import { device } from '@/platform/device';
import { performAt } from '@/platform/terminal/simulated/cloudTerminal';
import { takeScript } from '@/platform/terminal/simulated/keptScript';

/** Under which the simulator's ledger keeps what phones have charged. */
const SERIAL = 'SIM-PHONE-1';

const module: TapToPayModule = {
  async sale(text) {
    const { token, ...request } = JSON.parse(text);
    if (!token) throw new Error('The processor does not know this phone');
    const reply = await performAt(SERIAL, 'sale', request, takeScript()).catch(() => null);
    return reply?.answer ? JSON.stringify(reply.answer) : null;
  },
};

/** Tablets have nothing to hold a card to. */
export const tapToPayModule = () => {
  const { platform, tablet } = device.profile();
  return platform === 'web' || tablet ? null : module;
};
