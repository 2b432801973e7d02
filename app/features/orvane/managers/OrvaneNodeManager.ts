/*
 * Reads the groups of an organization, singly or as lists of children, subtree or ancestors, and
 * changes them through the server. Creating, updating, moving and deleting all pass through
 * changed, which dispatches ORVANE_NODE_CHANGED with the resulting record after the server has
 * agreed.
 */
import type { Id } from '@/api/core/ApiCore';
import { OrvaneConnection, OrvaneOrganizationUrl as url } from '@/api/orvane';
import { EventType } from '@/foundation/EventManager';
import type { Json } from '@/models/Model';
import { announced, itemsOf } from './request';

const api = () => OrvaneConnection.getInstance();
const changed = (change: Promise<Json>) => announced(EventType.ORVANE_NODE_CHANGED, change);

/** The groups of an organization. */
export class OrvaneNodeManager {
  private static instance: OrvaneNodeManager | null = null;
  static getInstance() {
    return (OrvaneNodeManager.instance ??= new OrvaneNodeManager());
  }

  listNodes = (organizationId: Id) => itemsOf(api().get(url.nodesByOrganization(organizationId)));
  getNode = (nodeId: Id): Promise<Json> => api().get(url.node(nodeId));
  getChildren = (nodeId: Id) => itemsOf(api().get(url.nodeChildren(nodeId)));
  getSubtree = (nodeId: Id) => itemsOf(api().get(url.nodeSubtree(nodeId)));
  getAncestors = (nodeId: Id) => itemsOf(api().get(url.nodeAncestors(nodeId)));

  createNode(organizationId: Id, node: Json) {
    // The parent belongs to the name, so that groups of the same name in different places stay
    // different requests: "group Choir in 7 3" is not "group Choir in 7 4".
    const name = `group ${node.name} in ${organizationId} ${node.parentId}`;
    return changed(api().postOnce(name, url.nodesByOrganization(organizationId), node));
  }

  updateNode = (nodeId: Id, node: Json) => changed(api().put(url.node(nodeId), node));
  moveNode = (nodeId: Id, parentId: Id) => changed(api().post(url.nodeMove(nodeId), { parentId }));

  async deleteNode(nodeId: Id): Promise<void> {
    // Listeners need the id of what is gone, so the event carries the id with a deleted mark in
    // place of the server's answer.
    await changed(
      api()
        .delete(url.node(nodeId))
        .then(() => ({ id: nodeId, deleted: true })),
    );
  }
}
