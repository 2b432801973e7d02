/*
 * Lets managers write messages to groups of an organization and lets the receivers read them. A
 * message starts as a draft, gets its words and targets, and is then either cancelled or
 * published; both are final, since changes go through a check that it is still a draft. Publishing
 * turns the targets into a fixed list of deliveries inside the row, and from then on that list
 * decides which members see the message and holds who has read it.
 */
import { textsOf } from '@/foundation/texts/Localization';
import { orvaneNotice } from '@/foundation/texts/orvanes/orvaneNotice';
import { MessageType } from '@/models/notifications/Message';
import {
  OrvaneBroadcast,
  OrvaneBroadcastPriority as Priority,
  OrvaneBroadcastStatus as Status,
} from '@/models/orvane/OrvaneBroadcast';
import { Refusal } from '../../http';
import { type Call, missing } from '../../rest/call';
import { readAs } from '../../rest/fields';
import { markRead as markNoticeRead, tell } from '../../rest/notices';
import type { Row } from '../../rest/records';
import { BROADCASTS, enter, find, manage, personOf, spread, type Visit } from './organization';
import { Tree } from './tree';

const texts = textsOf(orvaneNotice);
/**
 * A 409 says that the state of things is in the way; input that is wrong in itself gets a 400 in
 * readWords().
 */
const refuse = (reason: string, message: string) => new Refusal(409, `broadcast/${reason}`, message);

/**
 * One entry for each receiver, written by publish(). readAt stays null until she has read the
 * message, and is not changed after that.
 */
interface Delivery {
  userId: number;
  readAt: string | null;
}
/**
 * Gives the very object that stands in the row, not a copy; markRead() needs that to find the
 * entry again. It is undefined for whoever was not a receiver, such as the sender.
 */
const deliveryTo = ({ caller }: Call, { deliveries }: Row): Delivery | undefined =>
  deliveries.find(({ userId }: Delivery) => userId === caller.user.id);

function view(call: Call, { isManager }: Visit, row: Row, tree: Tree) {
  // Deliveries and the author's id are taken out first, so that the spread below cannot pass on
  // who else got the message.
  const { deliveries, targets, authorUserId, ...known } = row;
  const { name: authorName, resourceUrl: authorResourceUrl } = personOf(call.records, authorUserId);
  return {
    ...known,
    ...{ authorName, authorResourceUrl },
    targets: targets.flatMap(({ nodeId }: Row) => {
      // A group may have been removed since it was chosen. Its target stays in the row but is left
      // out of the answer.
      const node = tree.get(nodeId);
      return node ? [{ nodeId, name: node.name }] : [];
    }),
    isUnread: deliveryTo(call, row)?.readAt === null,
    ...(isManager && {
      deliveryCount: deliveries.length,
      readCount: deliveries.filter(({ readAt }: Delivery) => readAt).length,
    }),
  };
}
/**
 * Builds a tree for a single message. list() builds one tree and uses it for all of its rows
 * instead.
 */
const viewOf = (call: Call, visit: Visit, row: Row) =>
  view(call, visit, row, new Tree(call.records, row.organizationId));

/** What has come to somebody; managers see all, also what is still being written. */
const isShown = (call: Call, { isManager }: Visit, row: Row) =>
  row.status !== Status.CANCELLED && (isManager || !!deliveryTo(call, row));

/** The newest first. */
export function list(call: Call) {
  const visit = enter(call, call.params.organizationId);
  const { id: organizationId } = visit.organization;
  const tree = new Tree(call.records, organizationId);
  const rows = call.records.list(BROADCASTS, 'system', { organizationId }).filter(row => isShown(call, visit, row));
  // A draft has no publishedAt and is placed by the time it was created. Both are ISO times, so
  // comparing them as text puts them in order of time.
  const timeOf = ({ publishedAt, createdAt }: Row) => publishedAt ?? createdAt;
  rows.sort((one, other) => timeOf(other).localeCompare(timeOf(one)));
  return { items: rows.map(row => view(call, visit, row, tree)) };
}

export function get(call: Call) {
  const row = find(call, BROADCASTS, call.params.broadcastId);
  const visit = enter(call, row.organizationId);
  // A member who did not receive the message is told that it is missing, not that it is forbidden,
  // so she does not learn that it exists.
  if (!isShown(call, visit, row)) throw missing();
  return viewOf(call, visit, row);
}

/** What somebody writes. A title is all that it needs. */
function readWords({ body }: Call) {
  // update() replaces all of the words with this result: a body left out becomes null, and a
  // priority left out becomes NORMAL again. A title of blanks only is trimmed to nothing and
  // refused.
  const sent = readAs(OrvaneBroadcast, body);
  const title = String(sent.title ?? '').trim();
  const priority = sent.priority ?? Priority.NORMAL;
  if (!title) throw new Refusal(400, 'broadcast/title', 'A title is needed');
  if (!Object.values<string>(Priority).includes(priority))
    throw new Refusal(400, 'broadcast/priority', 'There is no such priority');
  return { title, body: sent.body ?? null, priority };
}

export function create(call: Call) {
  const visit = manage(call, call.params.organizationId);
  const row = call.records.insert(BROADCASTS, 'system', {
    ...readWords(call),
    ...{ organizationId: visit.organization.id, authorUserId: call.caller.user.id },
    ...{ status: Status.DRAFT, targets: [], deliveries: [], publishedAt: null, createdAt: new Date().toISOString() },
  });
  // Only managers are told, since nobody else can see a draft.
  spread(call, visit.organization.id, { toManagers: true });
  return viewOf(call, visit, row);
}

/** One that is still being written: what people have got stays as it is. */
function draft(call: Call) {
  const row = find(call, BROADCASTS, call.params.broadcastId);
  const visit = manage(call, row.organizationId);
  // A cancelled message is refused here as well, so there is no way back from cancelling.
  if (row.status !== Status.DRAFT) throw refuse('published', 'This message has gone out already');
  return { row, visit };
}

/** Changes its words, or gives it up. */
export function update(call: Call) {
  const { row, visit } = draft(call);
  // Cancelling takes no words: whatever else was sent along is ignored, and no title is needed.
  const change = call.body.status === Status.CANCELLED ? { status: Status.CANCELLED } : readWords(call);
  const changed = call.records.update(row, change);
  spread(call, row.organizationId, { toManagers: true });
  return viewOf(call, visit, changed);
}

export function setTargets(call: Call) {
  const { row } = draft(call);
  const tree = new Tree(call.records, row.organizationId);
  // Anything but a list counts as an empty one, and that clears the targets.
  const sent: unknown[] = Array.isArray(call.body.targets) ? call.body.targets : [];
  // Ids are made numbers before the set drops repeated ones: nodeId 5 and nodeId "5" leave one
  // target. An entry that is null or has no nodeId becomes NaN.
  const ids = new Set(sent.map(target => Number((target as Row | null)?.nodeId)));
  // All or nothing: one unknown group refuses the whole list, and the former targets stay.
  if (![...ids].every(id => tree.get(id))) throw refuse('target', 'One of these groups is there no more');
  call.records.update(row, { targets: [...ids].map(nodeId => ({ nodeId })) });
  spread(call, row.organizationId, { toManagers: true });
  return { action: 'updated' };
}

/** Whom it goes to, each once. Who sends it knows it. */
function receiversOf({ records, caller }: Call, { organizationId, targets }: Row): number[] {
  const tree = new Tree(records, organizationId);
  // Targets whose group has been removed in the meantime drop out here without an error.
  const nodes = targets.flatMap(({ nodeId }: Row) => tree.get(nodeId) ?? []);
  // People in groups further down are reached too. With Tom in both Old Port and Kitchen, and both
  // chosen, his id comes out once.
  return tree.peopleBelow(nodes).flatMap(({ userId }) => (userId === caller.user.id ? [] : userId));
}

/**
 * Counts with the same function that publish() uses, so the number holds as long as groups and
 * sender stay the same. Once the message is out, draft() refuses.
 */
export const preview = (call: Call) => ({ uniqueCount: receiversOf(call, draft(call).row).length });

/** Once: a second manager who sends it, too, gets what the first one has sent. */
export function publish(call: Call) {
  const { records } = call;
  const row = find(call, BROADCASTS, call.params.broadcastId);
  const visit = manage(call, row.organizationId);
  // Has to come before draft(), which would answer the repeated request with a 409.
  if (row.status === Status.PUBLISHED) return viewOf(call, visit, row);
  const receivers = receiversOf(call, draft(call).row);
  // The message stays a draft, so it can be sent later when the groups have people.
  if (!receivers.length) throw refuse('nobody', 'Nobody is in these groups yet');
  // This fixes who has received it: whoever joins one of the groups later does not get the
  // message.
  const deliveries = receivers.map(userId => ({ userId, readAt: null }));
  const publishedAt = new Date().toISOString();
  const published = records.update(row, { status: Status.PUBLISHED, publishedAt, deliveries });
  const { title, body } = published;
  // Type and entityId together are what markRead() uses later to mark this notice as read. An
  // empty body is replaced by a general text in the notice only, not in the message.
  tell(call, receivers, {
    type: MessageType.ORVANE_BROADCAST,
    entityId: row.id,
    words: () => ({ title, content: body || texts.orvane_notice_broadcast }),
  });
  // Now everybody is concerned, not only the managers.
  spread(call, row.organizationId);
  return viewOf(call, visit, published);
}

/** Those who have read it come first, then the others, each by name. */
export function listDeliveries(call: Call) {
  const row = find(call, BROADCASTS, call.params.broadcastId);
  manage(call, row.organizationId);
  const items = row.deliveries.map(({ userId, readAt }: Delivery) => ({
    ...{ id: userId, readAt },
    ...personOf(call.records, userId),
  }));
  // The first difference is 0 - 1 = -1 when only the first one has read it, which puts her ahead.
  // When both have or both have not, it is 0, and the names decide.
  return {
    items: items.sort((one: Row, other: Row) => +!one.readAt - +!other.readAt || one.name.localeCompare(other.name)),
  };
}

export function markRead(call: Call) {
  const { records, caller } = call;
  const row = find(call, BROADCASTS, call.params.broadcastId);
  enter(call, row.organizationId);
  const own = deliveryTo(call, row);
  if (!own) throw missing();
  // The first time of reading is kept, and a repeated request changes nothing.
  if (own.readAt) return { action: 'updated' };
  const read = { ...own, readAt: new Date().toISOString() };
  // The entry is found by identity, which works because it came out of this same row. A new list
  // is written with the read entry in the old one's place.
  records.update(row, { deliveries: row.deliveries.map((one: Delivery) => (one === own ? read : one)) });
  markNoticeRead(records, caller.user, { type: MessageType.ORVANE_BROADCAST, entityId: row.id });
  // The others see no read counts, so only managers have something new to load.
  spread(call, row.organizationId, { toManagers: true });
  return { action: 'updated' };
}
