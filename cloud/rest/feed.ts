import { missed } from '../backend/rules';
import type { Call } from './call';
import { ownerFields, type Records, type Row } from './records';

/** What devices keep copies of, as their feeds call it. */
export type Entity =
  | 'customer'
  | 'item-category'
  | 'item'
  | 'coupon'
  | 'order'
  | 'service'
  | 'schedule'
  | 'business-user'
  | 'reservation'
  | 'event'
  | 'invoice'
  | 'entity-option'
  | 'tip-setting'
  | 'terminal';

const COUNTER = 'feed-versions';
const feedOf = ({ firebaseId }: Row) => `users/${firebaseId}/syncs`;

/** How far all feeds have come; a device that has read a collection whole follows its changes from there. */
export function feedVersion(records: Records): number {
  return records.list(COUNTER, 'system')[0]?.version ?? 0;
}

function keepVersion(records: Records, version: number) {
  const [counter] = records.list(COUNTER, 'system');
  if (counter) records.update(counter, { version });
  else records.insert(COUNTER, 'system', { version });
}

/** Tells a change to everybody on the team, and to those besides whom it concerns, in the order in which changes happen. */
export function announce(
  call: Call,
  entity: Entity,
  action: 'created' | 'updated' | 'deleted',
  row: Row,
  others: readonly (number | null | undefined)[] = [],
) {
  const { records, owner, caller } = call;
  const version = feedVersion(records) + 1;
  keepVersion(records, version);
  const [kind, id] = owner.split('/');
  const team =
    kind === 'users'
      ? [Number(id)]
      : records.list('business-users', owner, { status: 'active' }).map(({ userId }) => userId);
  // By it a device recognises what it has sent itself, should the answer be late or lost.
  const key = call.exchange.headers['x-tandrel-idempotency-key'] ?? null;
  const told = new Set([...(team.length ? team : [caller.user.id]), ...others]);
  const { businessId = null } = ownerFields(owner);
  const date = new Date();
  const change = { id: version, entity, entityId: row.id, action, version, date, payload: row, key, businessId };
  for (const userId of told) {
    const person = userId ? records.get('users', userId) : null;
    if (!person?.firebaseId) continue;
    // What names a business is read by its team alone.
    const own = team.length && !team.includes(userId) ? { businessId: null, key: null } : {};
    records.share(`${feedOf(person)}/${version}`, { ...change, ...own, memberIds: [person.firebaseId] });
  }
}

/** Whoever leaves a team reads no more of what it has told her. What others have told her she reads anew. */
export function forgetFeed(records: Records, userId: number) {
  const person = records.get('users', userId);
  if (!person?.firebaseId) return;
  records.share(feedOf(person), null);
  tellToReadAnew(records, person);
}

const tellToReadAnew = (records: Records, person: Row) =>
  records.share(
    ...missed(feedOf(person), {
      entity: 'customer',
      version: feedVersion(records),
      memberIds: [person.firebaseId],
    }),
  );

/** Devices may have heard of more changes than this cloud knows: it goes on beyond them all, and they read everything anew. */
export function renewFeeds(records: Records) {
  const people = records.list('users', 'system').filter(({ firebaseId }) => firebaseId);
  if (!people.length) return;
  keepVersion(records, Math.max(feedVersion(records) + 1, Date.now()));
  for (const person of people) tellToReadAnew(records, person);
}

type Noted = 'order' | 'invoice' | 'event' | 'reservation';

/** What of these a call has changed, wherever it did so. */
const changed = new WeakMap<Records, Map<number, Noted>>();

const note = (entity: Noted) => (records: Records, id: number) => {
  const ids = changed.get(records) ?? new Map();
  changed.set(records, ids.set(id, entity));
};
export const noteOrder = note('order');
export const noteInvoice = note('invoice');
export const noteEvent = note('event');
export const noteReservation = note('reservation');

/** After the call their teams and customers hear of them, each once; devices that show one read it again. */
export function announceOrders(call: Call) {
  const { records } = call;
  const ids = changed.get(records);
  if (!ids?.size) return;
  changed.delete(records);
  records.atomically(() => {
    for (const [id, entity] of ids) {
      const row = records.get(`${entity}s`, id);
      const owner = row && records.ownerOf(id);
      if (!owner) continue;
      const { updatedAt, requestUserId, keeperUserId } = row;
      announce({ ...call, owner }, entity, 'updated', { id, updatedAt }, [requestUserId, keeperUserId]);
    }
  });
}
