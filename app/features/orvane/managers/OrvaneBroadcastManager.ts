/*
 * Sends the requests about broadcasts to the server and tells the application when one has
 * changed. Reads return the answer or its list of items; creating, updating and publishing also
 * pass through changed, which dispatches ORVANE_BROADCAST_CHANGED once the server has agreed. A
 * request that fails dispatches nothing and rejects for the caller.
 */
import type { Id } from '@/api/core/ApiCore';
import { OrvaneConnection, OrvaneOrganizationUrl as url } from '@/api/orvane';
import { EventType } from '@/foundation/EventManager';
import type { Json } from '@/models/Model';
import { announced, itemsOf } from './request';

const api = () => OrvaneConnection.getInstance();
const changed = (change: Promise<Json>) => announced(EventType.ORVANE_BROADCAST_CHANGED, change);

/** Messages to the people of an organization: written, addressed, sent and read. */
export class OrvaneBroadcastManager {
  private static instance: OrvaneBroadcastManager | null = null;
  static getInstance() {
    return (OrvaneBroadcastManager.instance ??= new OrvaneBroadcastManager());
  }

  list = (organizationId: Id) => itemsOf(api().get(url.broadcastsByOrganization(organizationId)));
  get = (broadcastId: Id): Promise<Json> => api().get(url.broadcast(broadcastId));

  /**
   * The first argument names the request by title and organization, so two messages with the same
   * title in one organization bear the same name.
   */
  create = (organizationId: Id, broadcast: Json) =>
    changed(
      api().postOnce(
        `message ${broadcast.title} in ${organizationId}`,
        url.broadcastsByOrganization(organizationId),
        broadcast,
      ),
    );
  update = (broadcastId: Id, broadcast: Json) => changed(api().put(url.broadcast(broadcastId), broadcast));

  /**
   * Dispatches no event, and neither does markRead: listeners to broadcast changes hear nothing
   * from these two.
   */
  async setTargets(broadcastId: Id, targets: Json[]): Promise<void> {
    await api().post(url.broadcastTargets(broadcastId), { targets });
  }

  /** How many people it will reach, each counted once. */
  preview = async (broadcastId: Id): Promise<number> =>
    (await api().post(url.broadcastPreview(broadcastId)))?.uniqueCount ?? 0;

  /**
   * Here the id alone makes up the name, since a message is published as it stands and no body is
   * sent.
   */
  publish = (broadcastId: Id) =>
    changed(api().postOnce(`publication of message ${broadcastId}`, url.broadcastPublish(broadcastId)));

  listDeliveries = (broadcastId: Id) => itemsOf(api().get(url.broadcastDeliveries(broadcastId)));

  async markRead(broadcastId: Id): Promise<void> {
    await api().post(url.broadcastRead(broadcastId));
  }
}
