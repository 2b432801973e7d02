import type { OneOf } from './Model';

/** Card payments are settled in batches; only the open one takes new ones. */
export const BatchTransactionStatus = {
  OPEN: 'open', // assumed
  CLOSED: 'closed', // assumed
} as const;
export type BatchTransactionStatus = OneOf<typeof BatchTransactionStatus>;
