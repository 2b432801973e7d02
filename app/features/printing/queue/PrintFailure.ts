/**
 * What is known of the paper when a print has failed. `none`: nothing came out. `unsure`: it may have. `held`: the
 * printer has the document and waits for a new roll.
 */
export type PaperState = 'none' | 'unsure' | 'held';

/**
 * What somebody can do about it. `access`: allow it. `unplugged`: plug it in. `unable`: not with this device, or not so.
 * `browser`: with the application itself.
 */
type PrintObstacle = 'access' | 'unplugged' | 'unable' | 'browser';

export class PrintFailure extends Error {
  override name = 'PrintFailure';
  constructor(
    message: string,
    readonly paper: PaperState = 'none',
    readonly obstacle: PrintObstacle | null = null,
  ) {
    super(message);
  }
}

/** For whatever fails from the first byte on: nobody knows what is on the paper. */
export function leaveOpen(failure: unknown): never {
  throw new PrintFailure(failure instanceof Error ? failure.message : String(failure), 'unsure');
}
