/**
 * What is known of the paper when a print has failed. `none`: nothing came out. `unsure`: it may have. `held`: the
 * printer has the document and waits for a new roll.
 */
export type PaperState = 'none' | 'unsure' | 'held';

export class PrintFailure extends Error {
  override name = 'PrintFailure';
  constructor(
    message: string,
    readonly paper: PaperState = 'none',
  ) {
    super(message);
  }
}

/** For whatever fails from the first byte on: nobody knows what is on the paper. */
export function leaveOpen(failure: unknown): never {
  throw new PrintFailure(failure instanceof Error ? failure.message : String(failure), 'unsure');
}
