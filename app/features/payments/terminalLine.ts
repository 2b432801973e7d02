import { error } from '@/foundation/errors';
import { terminalHardware } from '@/platform/terminal';
import type { PaymentModule } from '@/platform/terminal/contract';
import { ApplicationManager } from '@/shell/ApplicationManager';
import { log } from './log';
import { createTerminalSaleWatchdog } from './saleGate';
import { TerminalFailure } from './TerminalFailure';

/** How long a terminal that was told to stop still has to say how the operation ended. */
export const CANCEL_GRACE_MS = 10_000;
/** Settling hundreds of payments takes minutes. */
export const BATCH_LIMIT_MS = 300_000;
export const HISTORY_LIMIT_MS = 30_000;

interface Patience<Answer> {
  limit?: number;
  /** Whether the terminal is told to stop when its time is over: an operation on a card is. */
  cancels?: boolean;
  onTimeout?: () => void;
  /** Hears an answer that comes after the caller has been told that there is none. */
  onLate?: (answer: Answer) => void;
}

/** The calls to the terminal, none of which lasts for ever. */
export class TerminalLine {
  /** It was asked and never answered. Until it speaks again, it is asked for its history and nothing else. */
  private isSilent = false;

  /** A failure here tells that the terminal was not asked, so no money has moved. */
  module({ movesMoney = true } = {}): PaymentModule {
    const module = terminalHardware.paymentModule();
    if (!module) throw new TerminalFailure('this device has no card terminal');
    if (movesMoney && this.isSilent)
      throw new TerminalFailure('the terminal has not answered the operation before this one');
    return module;
  }

  ask<Answer>(call: (done: (answer: Answer) => void) => void, patience: Patience<Answer> = {}) {
    return new Promise<Answer>((resolve, reject) => {
      let grace: ReturnType<typeof setTimeout> | undefined;
      let isGivenUp = false;
      const giveUp = (reason: string) => {
        isGivenUp = true;
        reject(new TerminalFailure(reason, { mayHaveCharged: true }));
      };
      const giveUpSilent = () => {
        this.isSilent = true;
        giveUp('the terminal does not answer');
      };
      const watchdog = createTerminalSaleWatchdog(() => {
        patience.onTimeout?.();
        if (!patience.cancels) return giveUpSilent();
        grace = setTimeout(giveUpSilent, CANCEL_GRACE_MS);
        this.cancel();
      }, patience.limit);

      try {
        call(answer => {
          this.isSilent = false;
          watchdog.trySettle();
          clearTimeout(grace);
          if (isGivenUp) patience.onLate?.(answer);
          else resolve(answer);
        });
      } catch (failure) {
        watchdog.trySettle();
        giveUp(failure instanceof Error ? failure.message : String(failure));
      }
    });
  }

  /** Tells the terminal to stop what it does. Whether it could is known by the answer of the operation itself. */
  async cancel() {
    try {
      if (!ApplicationManager.getInstance().isSunmiDevice()) return;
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
