/** A call that the server refused. Callers compare `reference` with `ErrorReferences`. */
export class ServerError extends Error {
  override name = 'ServerError';
  /** The HTTP status, set by the API client. */
  status?: number;
  /** Its message is what people read. */
  isInWords?: boolean;

  constructor(
    readonly code: string,
    readonly reference: string,
    message: string,
    readonly details?: Record<string, any> | null,
    options?: ErrorOptions,
  ) {
    super(message, options);
    (Error as { captureStackTrace?(target: object, above: Function): void }).captureStackTrace?.(this, ServerError);
  }
}

/** A refusal for one of these reasons. */
export const hasReference = (failure: unknown, ...references: string[]): failure is ServerError =>
  failure instanceof ServerError && references.includes(failure.reference);

/** What a table says about the reason of a refusal. */
export const byReference = <Known>(failure: unknown, known: Record<string, Known>): Known | undefined =>
  failure instanceof ServerError ? known[failure.reference] : undefined;

/** An account of a sign-in provider that collides with an existing one; signing in another way can link the two. */
export class CredentialError extends Error {
  override name = 'CredentialError';

  constructor(
    readonly code: string,
    readonly credential: unknown,
    readonly email: string | null,
  ) {
    super(code);
  }
}

/** The server has no connection to whoever would carry this out, so another try changes nothing. */
export const isNotConnected = (failure: unknown) => failure instanceof ServerError && Number(failure.status) === 501;

/**
 * What was asked for is not there, or not any more. Only the server itself knows that, and says why; a 404 without a reason
 * comes from something on the way to it.
 */
export const isNotFound = (failure: unknown) => failure instanceof ServerError && failure.status === 404;

/** For a `catch`: null where there is none. Any other failure stays one. */
export const noneIfNotFound = (failure: unknown): null => {
  if (isNotFound(failure)) return null;
  throw failure;
};

/** It cannot be done to the record as it is now. Mostly somebody else was faster, and the page shows how it was before. */
export const isOvertaken = (failure: unknown) => failure instanceof ServerError && failure.status === 409;
