import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { hasReference } from '@/foundation/logs/ServerError';

/** What a colleague has closed, not everybody sees: an order that was still to be paid here is over then. */
export const isHidden = (failure: unknown) => hasReference(failure, ErrorReferences.NOT_FOUND);
