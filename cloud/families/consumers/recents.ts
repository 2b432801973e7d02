/*
 * Keeps a short list for each user of the terms she searched for and the shops and professionals
 * she visited. Rows lie under the user's own path, oldest first, and are turned round for reading.
 * Each of the three answers returns the list as it then stands, so a screen needs no second
 * request.
 */
import { businessFields, personFields, publicPerson } from '../../identity/people';
import { type Call, missing } from '../../rest/call';
import type { Row } from '../../rest/records';
import { shown } from '../../rest/shown';
import type { Answer } from '../../rest/who';
import { publicShop } from '../presence/storeTerms';
import { isOpen, isProfessional } from './shops';

const RECENTS = 'search-recents';
const KEPT = 20;

export const recentFields = {
  searchRecents: shown('id term', { visitedUser: personFields, visitedBusiness: businessFields }),
};

/**
 * A missing field equals null. Terms are compared exactly, so `Latte` and `latte` are two entries.
 */
const isSame = (one: Row, other: object) =>
  ['term', 'visitedUserId', 'visitedBusinessId'].every(
    field => (one[field] ?? null) === ((other as Record<string, unknown>)[field] ?? null),
  );

/** What she has looked for and visited, the latest first. What has closed since is left out. */
export const listRecents: Answer = ({ records, caller }) => {
  // Rows whose shop or person can no longer be shown are filtered from the answer, but not
  // removed.
  const rows = records.list(RECENTS, `users/${caller.user.id}`).reverse();
  const all = rows.map(({ id, term, visitedUserId, visitedBusinessId }) => ({
    id,
    term: term ?? null,
    visitedUser: visitedUserId ? publicPerson(records.get('users', visitedUserId)) : null,
    visitedBusiness: visitedBusinessId ? publicShop(records, records.get('businesses', visitedBusinessId)) : null,
  }));
  return { searchRecents: all.filter(one => one.term || one.visitedUser || one.visitedBusiness) };
};

/** Says it once: whoever comes again is the latest, and nobody keeps more than a screen of them. */
export const noteRecent: Answer = call => {
  const { records, caller, body } = call;
  const owner = `users/${caller.user.id}` as const;
  // A missing id, 0 and text that is no number all become null.
  const [visitedUserId, visitedBusinessId] = [body.visitedUserId, body.visitedBusinessId].map(id => Number(id) || null);
  // A visit outweighs a term sent along with it.
  const term = visitedUserId || visitedBusinessId ? null : String(body.term ?? '').slice(0, 100);
  if (visitedUserId && !isProfessional(records, visitedUserId)) throw missing();
  if (visitedBusinessId && !isOpen(records, visitedBusinessId)) throw missing();
  // A blank term is no error: nothing is stored and the list comes back unchanged.
  if (!term?.trim() && !visitedUserId && !visitedBusinessId) return listRecents(call);
  const entry = { term, visitedUserId, visitedBusinessId };
  const known = records.list(RECENTS, owner);
  const others = known.filter(one => !isSame(one, entry));
  // Makes room for one more. With 20 others, 20 + 1 - 20 = 1, so the oldest goes; with 19 or fewer
  // none does. An equal entry goes in any case, and the insert below puts it last, which reads as
  // the latest.
  const gone = [...known.filter(one => isSame(one, entry)), ...others.slice(0, Math.max(0, others.length + 1 - KEPT))];
  for (const { id } of gone) records.remove(id);
  records.insert(RECENTS, owner, { ...entry, createdAt: new Date().toISOString() });
  return listRecents(call);
};

export const forgetRecents: Answer = ({ records, caller }: Call) => {
  for (const { id } of records.list(RECENTS, `users/${caller.user.id}`)) records.remove(id);
  return { searchRecents: [] };
};
