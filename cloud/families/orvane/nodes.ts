/*
 * Manages the tree of groups in an organization and who is in them. There is one outermost group,
 * whose parentId is null; it can be neither moved nor removed, and new groups go there when no
 * parent is named. Who is in a group is not stored with it but in the nodeIds of the memberships,
 * so writing a group may change many members. Answers are built from a Tree read from the records,
 * and after a change a new one has to be read.
 */
import { Refusal } from '../../http';
import type { Call } from '../../rest/call';
import { readAs } from '../../rest/fields';
import type { Row } from '../../rest/records';
import { requireName } from '../../rest/resources';
import { enter, find, manage, membersOf, NODES, personOf, spread } from './organization';
import { Tree } from './tree';

/** So many faces stand beside a group in the tree. */
const FACES = 3;

const refuse = (reason: string, message: string) => new Refusal(409, `node/${reason}`, message);

/**
 * The limit cuts the faces, not the count: with 5 people in a group and none below, 3 are shown
 * and peopleCount is 5. The count also covers the groups below, the faces only the group itself.
 */
function view({ records }: Call, tree: Tree, node: Row, most = FACES) {
  const people = tree.peopleIn(node);
  return {
    ...node,
    peopleCount: tree.peopleBelow([node]).length,
    people: people.slice(0, most).map(({ id, userId }) => ({ id, ...personOf(records, userId) })),
  };
}

/** Answers with groups near one, as somebody of the organization sees them. */
const near = (choose: (tree: Tree, node: Row) => Row[]) => (call: Call) => {
  // The group has to be found first, as the address names no organization; its row tells which one
  // the caller must belong to.
  const node = find(call, NODES, call.params.nodeId);
  enter(call, node.organizationId);
  const tree = new Tree(call.records, node.organizationId);
  return { items: choose(tree, node).map(one => view(call, tree, one)) };
};
export const children = near((tree, { id }) => tree.childrenOf(id));
export const ancestors = near((tree, node) => tree.ancestorsOf(node));
export const subtree = near((tree, node) => tree.subtreeOf(node));
/**
 * The subtree starts with the group itself, so the first one is cut off.
 */
export const descendants = near((tree, node) => tree.subtreeOf(node).slice(1));

export function list(call: Call) {
  const { organization } = enter(call, call.params.organizationId);
  const tree = new Tree(call.records, organization.id);
  // Starts at the outermost group and goes down from there. flatMap calls subtreeOf without its
  // tree and hands it an index and the array as well, so it must neither need "this" from the call
  // nor take a second argument.
  return {
    items: tree
      .childrenOf(null)
      .flatMap(tree.subtreeOf)
      .map(node => view(call, tree, node)),
  };
}

/** With all of its people. */
const whole = (call: Call, node: Row) =>
  view(call, new Tree(call.records, node.organizationId), node, Number.POSITIVE_INFINITY);

export function get(call: Call) {
  const node = find(call, NODES, call.params.nodeId);
  enter(call, node.organizationId);
  return whole(call, node);
}

/** Who works there from now on, as far as that was sent. */
function place({ records, body }: Call, { id, organizationId }: Row) {
  const { personIds } = readAs({ personIds: 'numbers' }, body);
  // No personIds leaves everybody where she is, while an empty list empties the group.
  if (!personIds) return;
  // Goes through the memberships of every status, so somebody who is only invited can be given a
  // group as well.
  for (const member of membersOf(records, organizationId)) {
    const others = member.nodeIds.filter((nodeId: number) => nodeId !== id);
    const nodeIds = personIds.includes(member.id) ? [...others, id] : others;
    // Only this one id can come or go, so the length shows whether anything changed. For group 7,
    // a member with [4, 7] who is listed keeps 2 entries and is not written; unlisted, she is left
    // with [4] and is.
    if (nodeIds.length !== member.nodeIds.length) records.update(member, { nodeIds });
  }
}

/** A group that the caller manages, and that may move or go. */
function inner(call: Call): Row {
  const node = find(call, NODES, call.params.nodeId);
  manage(call, node.organizationId);
  // Protects the one group that create() falls back on.
  if (node.parentId === null) throw refuse('outermost', 'This group holds all others');
  return node;
}

/** Where a group is to stand: in one of the same organization. */
function parentIn(tree: Tree, id: unknown): Row {
  // A parentId that was not sent becomes NaN and is refused like an unknown group.
  const parent = tree.get(Number(id));
  if (!parent) throw refuse('parent', 'There is no such group to put it in');
  return parent;
}

export function create(call: Call) {
  const { records, body } = call;
  const { organization } = manage(call, call.params.organizationId);
  const {
    name,
    description = null,
    parentId,
  } = readAs({ name: 'text', description: 'text', parentId: 'number' }, body);
  // Has to come before name.trim() below, which needs a name to be there.
  requireName({ name });
  const tree = new Tree(records, organization.id);
  const parent = parentId ? parentIn(tree, parentId) : tree.childrenOf(null)[0];
  const of = { organizationId: organization.id, parentId: parent.id, createdAt: new Date().toISOString() };
  const node = records.insert(NODES, 'system', { ...of, name: name.trim(), description });
  // Only after the insert, since the members store the id that the new group gets there.
  place(call, node);
  spread(call, organization.id);
  // Reads the tree anew: the one above was made before the group and its people were there.
  return whole(call, node);
}

export function update(call: Call) {
  const { records, body } = call;
  const node = find(call, NODES, call.params.nodeId);
  manage(call, node.organizationId);
  // What was not sent keeps its present value.
  const { name = node.name, description = node.description } = readAs({ name: 'text', description: 'text' }, body);
  requireName({ name });
  // The outermost group is named as the organization is.
  const isOutermost = node.parentId === null;
  // A new name for the outermost group is passed over without an error, and so are personIds; its
  // description does change.
  const changed = records.update(node, { name: isOutermost ? node.name : name.trim(), description });
  if (!isOutermost) place(call, node);
  spread(call, node.organizationId);
  return whole(call, changed);
}

export function move(call: Call) {
  const node = inner(call);
  const tree = new Tree(call.records, node.organizationId);
  const parent = parentIn(tree, call.body.parentId);
  // The subtree includes the group itself, so both itself and anything below are refused as
  // parent. With Kitchen inside Old Port, moving Old Port into Kitchen would make a ring that no
  // longer hangs on the outermost group.
  if (tree.subtreeOf(node).some(({ id }) => id === parent.id))
    throw refuse('below_itself', 'A group cannot be part of itself');
  // The groups below come along by themselves, as they point to this one.
  const moved = call.records.update(node, { parentId: parent.id });
  spread(call, node.organizationId);
  return whole(call, moved);
}

/** What it held goes to the group around it. */
export function remove(call: Call) {
  const { records } = call;
  const node = inner(call);
  const { organizationId, parentId } = node;
  // The groups directly below move up one step and keep all that they hold: with Old Port gone,
  // Kitchen stands in the outermost group.
  for (const child of new Tree(records, organizationId).childrenOf(node.id)) records.update(child, { parentId });
  // An empty personIds takes the id out of every membership. The body is replaced in a copy of the
  // call, so nothing that was sent can put people back in.
  place({ ...call, body: { personIds: [] } }, node);
  records.remove(node.id);
  spread(call, organizationId);
  return { action: 'deleted' };
}
