import type { OwnerPath, Records, Row } from '../../rest/records';

/** What a tax office has not answered yet. Nothing leaves it but by an answer. */
export const OUTBOX = 'tax-outbox';

/** Puts a record on its way, in the transaction that wrote it. */
export const post = (records: Records, owner: OwnerPath, { id }: Row) =>
  records.insert(OUTBOX, owner, { recordId: id, dueAt: new Date().toISOString() });

/** Where a record stands before anybody has heard of it. */
export const UNSENT = { state: 'pending', attempts: [] };
