/*
 * Declares how organizations, groups, memberships and broadcasts are stored and answered. A rule
 * joins a method and a route name to the function that does the work and to the fields its answer
 * has; the functions themselves live in the modules imported here. Targets and deliveries have no
 * model of their own: they are kept as records inside the broadcast they belong to.
 */
import { OrvaneMembership } from '@/models/orvane/OrvaneMembership';
import type { Family } from '../rest/family';
import { done, type Shown, shown } from '../rest/shown';
import { type Answer, byCustomerToo, type Rule } from '../rest/who';
import * as broadcasts from './orvane/broadcasts';
import * as memberships from './orvane/memberships';
import * as nodes from './orvane/nodes';
import { BROADCASTS, MEMBERSHIPS, NODES, ORGANIZATIONS } from './orvane/organization';
import * as organizations from './orvane/organizations';

/**
 * The email is named here for everybody, but view() in the memberships module leaves it out unless
 * a manager asks.
 */
const membership = shown('id organizationId userId email role status nodeIds name resourceUrl createdAt');
/**
 * The nested membership is the caller's own: it tells her by its status whether she is in or only
 * invited.
 */
const organization = shown('id name description code rootNodeId peopleCount', { membership });
/**
 * The id of one of these people is that of the membership, the same that personIds takes when a
 * group is written.
 */
const node = shown('id organizationId parentId name description peopleCount', { people: shown('id name resourceUrl') });
/**
 * deliveryCount and readCount are set for managers alone, so they are missing in what other
 * members get. The list of deliveries is not among these fields and has a route of its own.
 */
const broadcast = shown(
  'id organizationId title body priority status authorName authorResourceUrl isUnread deliveryCount readCount publishedAt createdAt',
  { targets: shown('nodeId name') },
);
/**
 * A delivery has no id of its own; this one is the id of the user who received the message.
 */
const delivery = shown('id name resourceUrl readAt');

/** Everybody may found an organization; who may do what in one, its functions ask first of all. */
const answers = (fields: Shown, answer: Answer): Rule => byCustomerToo(fields, answer);
/**
 * For functions that return { items: [...] }: the fields describe one item, not the answer around
 * it. A function that returns a bare array does not fit here.
 */
const lists = (items: Shown, answer: Answer): Rule => byCustomerToo({ items }, answer);

/**
 * Shared by the models of groups and broadcasts. "as const" keeps 'number' and 'date' as literal
 * types when this is spread into them; otherwise they would widen to string.
 */
const of = { organizationId: 'number', createdAt: 'date' } as const;

/** Organizations of people, their groups and what they are told: what the companion edition works with. */
export const orvane: Family = {
  models: {
    [ORGANIZATIONS]: { name: 'text', description: 'text', code: 'text', createdAt: 'date' },
    [NODES]: { ...of, parentId: 'number', name: 'text', description: 'text' },
    [MEMBERSHIPS]: OrvaneMembership,
    [BROADCASTS]: {
      ...of,
      ...{ title: 'text', body: 'text', priority: 'text', status: 'text', authorUserId: 'number' },
      ...{ targets: 'records', deliveries: 'records', publishedAt: 'date' },
    },
  },
  links: {
    [ORGANIZATIONS]: ['code'],
    [NODES]: ['organizationId'],
    [MEMBERSHIPS]: ['organizationId', 'userId', 'email'],
    [BROADCASTS]: ['organizationId'],
  },
  rules: {
    'GET ORVANE_ORGANIZATIONS': lists(organization, organizations.list),
    'POST ORVANE_ORGANIZATIONS': answers(organization, organizations.foundOrJoin),
    'GET ORVANE_ORGANIZATION': answers(organization, organizations.get),
    'PUT ORVANE_ORGANIZATION': answers(organization, organizations.update),
    'GET ORVANE_NODES': lists(node, nodes.list),
    'POST ORVANE_NODES': answers(node, nodes.create),
    'GET ORVANE_NODE': answers(node, nodes.get),
    'PUT ORVANE_NODE': answers(node, nodes.update),
    'DELETE ORVANE_NODE': answers(done, nodes.remove),
    'POST ORVANE_NODE_MOVE': answers(node, nodes.move),
    'GET ORVANE_NODE_CHILDREN': lists(node, nodes.children),
    'GET ORVANE_NODE_ANCESTORS': lists(node, nodes.ancestors),
    'GET ORVANE_NODE_DESCENDANTS': lists(node, nodes.descendants),
    'GET ORVANE_NODE_SUBTREE': lists(node, nodes.subtree),
    'GET ORVANE_MEMBERSHIPS': lists(membership, memberships.list),
    'POST ORVANE_MEMBERSHIP_INVITE': answers(membership, memberships.invite),
    'GET ORVANE_MEMBERSHIP': answers(membership, memberships.get),
    'DELETE ORVANE_MEMBERSHIP': answers(done, memberships.revoke),
    'POST ORVANE_MEMBERSHIP_ACCEPT': answers(membership, memberships.accept),
    'POST ORVANE_MEMBERSHIP_DECLINE': answers(membership, memberships.decline),
    'GET ORVANE_BROADCASTS': lists(broadcast, broadcasts.list),
    'POST ORVANE_BROADCASTS': answers(broadcast, broadcasts.create),
    'GET ORVANE_BROADCAST': answers(broadcast, broadcasts.get),
    'PUT ORVANE_BROADCAST': answers(broadcast, broadcasts.update),
    'POST ORVANE_BROADCAST_TARGETS': answers(done, broadcasts.setTargets),
    'POST ORVANE_BROADCAST_PREVIEW': answers(shown('uniqueCount'), broadcasts.preview),
    'POST ORVANE_BROADCAST_PUBLISH': answers(broadcast, broadcasts.publish),
    'GET ORVANE_BROADCAST_DELIVERIES': lists(delivery, broadcasts.listDeliveries),
    'POST ORVANE_BROADCAST_READ': answers(done, broadcasts.markRead),
  },
};
