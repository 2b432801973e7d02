import { log } from '../log';

/**
 * After its last operation the guard stays up for a moment: terminals cover the application while they charge, and the
 * system tells of its return only later.
 */
export const PAYMENT_GUARD_HOLD_MS = 3_000;

/**
 * The card terminal does one thing at a time. An operation must not queue another one and wait for it: that one would
 * never begin.
 */
export class TerminalQueue {
  private tail: Promise<unknown> = Promise.resolve();
  private generation = 0;
  private release: ReturnType<typeof setTimeout> | undefined;
  private isHeld = false;

  /** Runs the operation once all earlier ones have ended, however they ended. Guarded ones hold the payment guard. */
  enqueueTerminalOperation = <Result>(operation: () => Promise<Result>, guarded = false): Promise<Result> => {
    const turn = this.tail.then(() => (guarded ? this.guard(operation) : operation()));
    this.tail = turn.catch(() => {});
    return turn;
  };

  isPaymentGuardActive = () => this.isHeld;

  private async guard<Result>(operation: () => Promise<Result>) {
    const generation = ++this.generation;
    clearTimeout(this.release);
    this.isHeld = true;
    log('PaymentManager/PaymentGuard active', { generation });
    try {
      return await operation();
    } finally {
      this.release = setTimeout(() => {
        this.isHeld = false;
        log('PaymentManager/PaymentGuard hold released', { generation });
      }, PAYMENT_GUARD_HOLD_MS);
      log('PaymentManager/PaymentGuard inactive', { generation });
    }
  }
}
