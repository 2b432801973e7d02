import { error } from '@/foundation/logs/errors';
import { terminalHardware } from '@/platform/terminal';
import type { PaymentModule, TerminalHistoryAnswer } from '@/platform/terminal/contract';
import { log } from '../log';
import { getHistoryEnd, HISTORY_START, type HistoryQuery, isFault } from '../pending/historyRecords';
import { createTerminalSaleWatchdog } from './saleGate';
import { TerminalFailure } from './TerminalFailure';

/** How long a terminal that was told to stop still has to say how the operation ended. */
const CANCEL_GRACE_MS = 10_000;
const HISTORY_LIMIT_MS = 30_000;

interface Patience<Answer> {
  limit?: number;
  /** Whether the terminal is told to stop when its time is over: an operation on a card is. */
  cancels?: boolean;
  /** The terminal was asked and may be at work without a word. */
  onSilence?: () => void;
  /** Hears an answer that comes after the caller has been told that there is none. */
  onLate?: (answer: Answer) => void;
}

/** The calls to the terminal, none of which lasts for ever. */
export class TerminalLine {
  /** The call that the terminal never answered. It may still be at work on it. */
  private unanswered: object | null = null;

  /** A failure here tells that the terminal was not asked. */
  module(): PaymentModule {
    const module = terminalHardware.paymentModule();
    if (!module) throw new TerminalFailure('this device has no card terminal');
    return module;
  }

  /** After a silence the terminal is asked for its history and nothing else, until it speaks again. */
  async moneyModule(): Promise<PaymentModule> {
    if (this.unanswered) {
      const query = { fromDate: HISTORY_START, endDate: getHistoryEnd(), page: 1, pageSize: 1 };
      await this.history(query).catch(() => {});
    }
    if (this.unanswered) throw new TerminalFailure('the terminal has not answered the operation before this one');
    return this.module();
  }

  history(query: HistoryQuery) {
    const module = this.module();
    return this.ask<TerminalHistoryAnswer | null>(done => module.transactions(JSON.stringify(query), done), {
      limit: HISTORY_LIMIT_MS,
    });
  }

  ask<Answer extends { resultCode?: string } | null>(
    call: (done: (answer: Answer) => void) => void,
    { limit, cancels, onSilence, onLate }: Patience<Answer> = {},
  ) {
    return new Promise<Answer>((resolve, reject) => {
      let grace: ReturnType<typeof setTimeout> | undefined;
      let isGivenUp = false;
      const giveUp = (reason: string) => {
        isGivenUp = true;
        this.unanswered ??= call;
        reject(new TerminalFailure(reason, { mayHaveCharged: true }));
      };
      const watchdog = createTerminalSaleWatchdog(() => {
        onSilence?.();
        const endWait = () => giveUp('the terminal does not answer');
        if (!cancels) return endWait();
        grace = setTimeout(endWait, CANCEL_GRACE_MS);
        this.cancel();
      }, limit);

      try {
        call(answer => {
          if (this.unanswered === call || (answer && !isFault(answer))) this.unanswered = null;
          watchdog.trySettle();
          clearTimeout(grace);
          if (isGivenUp) onLate?.(answer);
          else resolve(answer);
        });
      } catch (failure) {
        watchdog.trySettle();
        onSilence?.();
        giveUp(failure instanceof Error ? failure.message : String(failure));
      }
    });
  }

  /** Tells the terminal to stop what it does. Whether it could is known by the answer of the operation itself. */
  async cancel() {
    try {
      if (!terminalHardware.isStoppedHere()) return;
      const module = terminalHardware.paymentModule();
      if (!module?.cancelTransaction) return;
      log('cancelTerminalTransaction');
      await new Promise<void>(resolve => {
        const patience = setTimeout(resolve, CANCEL_GRACE_MS);
        module.cancelTransaction?.(() => {
          clearTimeout(patience);
          resolve();
        });
      });
    } catch (failure) {
      error('PaymentManager/cancelTerminalTransaction', failure);
    }
  }
}
