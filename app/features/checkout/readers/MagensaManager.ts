import { ConnectionManager } from '@/api/ConnectionManager';
import { TerminalsApi } from '@/api/terminals';
import { isRefused } from '@/foundation/attempts';
import { error } from '@/foundation/logs/errors';
import { isNotConnected } from '@/foundation/logs/ServerError';
import { sleep } from '@/foundation/requests';
import { session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { magtek } from '@/foundation/texts/payments/magtek';
import { toAmount } from '@/models/amounts';
import type { TerminalAnswer } from '@/platform/terminal/contract';
import { ReaderProblem } from '../charge/cardCharger';

const texts = textsOf(magtek);

const TRIES = 3;
const PAUSE_MS = 1_000;

/** The service that charges what a reader has read from a card. */
export class MagensaManager {
  private static instance: MagensaManager | null = null;
  static getInstance() {
    return (MagensaManager.instance ??= new MagensaManager());
  }

  /**
   * One cryptogram is charged once, so that it can be sent again after a lost answer. Null: nobody knows what became of it.
   * It fails where the service refuses to charge at all.
   */
  async sale(arqc: string, amount: number, terminalId: number | null): Promise<TerminalAnswer | null> {
    const client = ConnectionManager.getInstance(TerminalsApi);
    const { userId = null, businessId = null } = session().getOwner() ?? {};
    const token = await client.getSessionToken();
    for (let attempt = 1; attempt <= TRIES; attempt++) {
      try {
        const answer = await client.magensaDirectSale(token, arqc, amount, userId, businessId, terminalId);
        const { authorizedAmount, ...output } = answer.transactionOutput ?? {};
        return { resultCode: '', ...output, approvedAmount: toAmount(authorizedAmount ?? amount) };
      } catch (failure) {
        error('MagensaManager/sale', failure);
        // What is refused now may have been charged by the try whose answer was lost.
        const isFirst = attempt === 1;
        if (isFirst && isNotConnected(failure)) throw new ReaderProblem(texts.magtek_not_connected);
        if (isFirst && isRefused(failure)) throw failure;
        if (attempt < TRIES) await sleep(PAUSE_MS);
      }
    }
    return null;
  }
}
