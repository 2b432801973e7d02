import type { Call } from '../../rest/call';
import type { OwnerPath, Records, Row } from '../../rest/records';

// A till without a network charges the taxes and gives the discounts that it knows, and tells of it later: so long those
// are kept that were changed or deleted meanwhile.

/** As long as the answers to requests are kept, by which a sale is told once. */
export const LATEST_MS = 30 * 24 * 60 * 60 * 1000;
const COLLECTION = 'earlier-terms';
/** The latest changes of one account: nobody tries all that there ever were. */
const MOST = 50;

/** For the collections that a sale is priced by: notes what one of their records was before it changed. */
export const keepTerms =
  (collection: string) =>
  ({ records, owner }: Pick<Call, 'records' | 'owner'>, { id }: Row, before: Row | null) => {
    const oldest = new Date(Date.now() - LATEST_MS).toISOString();
    for (const { id, createdAt } of records.list(COLLECTION, owner)) if (createdAt < oldest) records.remove(id);
    const createdAt = new Date().toISOString();
    records.insert(COLLECTION, owner, { of: collection, about: id, before: JSON.stringify(before), createdAt });
  };

/** The records as they were before the latest change of terms, before the one before that, and so on: to read, not to write. */
export function* earlierTerms(records: Records, owner: OwnerPath): Generator<Records> {
  const changed = new Map<number, { of: string; row: Row | null }>();
  for (const { of, about, before } of records.list(COLLECTION, owner).reverse().slice(0, MOST)) {
    changed.set(about, { of, row: JSON.parse(before) });
    const then = new Map(changed);
    yield Object.create(records, {
      list: {
        value: (collection: string, ...limits: [owner?: OwnerPath | null, where?: Record<string, string | number>]) => {
          const now = records.list(collection, ...limits).filter(({ id }) => !then.has(id));
          const earlier = [...then.values()].flatMap(({ of, row }) => (of === collection && row ? row : []));
          return [...now, ...earlier].sort((one, other) => one.id - other.id);
        },
      },
    });
  }
}
