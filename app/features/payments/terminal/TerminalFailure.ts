import type { TerminalAnswer } from '@/platform/terminal/contract';

interface Circumstances {
  /** True when the card may have been charged all the same: ask the terminal's history before any other try. */
  mayHaveCharged?: boolean;
  /** The terminal's refusal. */
  answer?: TerminalAnswer;
}

/** A card operation that did not end as asked. */
export class TerminalFailure extends Error {
  override name = 'TerminalFailure';
  readonly mayHaveCharged: boolean;
  readonly resultCode: string | null;
  /** In the terminal's own words. */
  readonly resultMessage: string | null;

  constructor(message: string, { mayHaveCharged = false, answer }: Circumstances = {}) {
    super(message);
    this.mayHaveCharged = mayHaveCharged;
    this.resultCode = answer?.resultCode ?? null;
    this.resultMessage = answer?.resultMessage ?? null;
  }
}
