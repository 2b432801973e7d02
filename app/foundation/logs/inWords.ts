import { byReference, ServerError } from './ServerError';

/** What people ask of the server. A refusal that they may meet says why in their language: `reasons` names it by reference. */
export const inWords = <Answer>(asked: Promise<Answer>, reasons: Record<string, () => string>): Promise<Answer> =>
  asked.catch(failure => {
    const reason = byReference(failure, reasons);
    if (!reason) throw failure;
    const { code, reference, details, status } = failure;
    throw Object.assign(new ServerError(code, reference, reason(), details), { status, isInWords: true });
  });
