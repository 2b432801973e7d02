/*
 * Reads and changes the memberships of an organization through the server. Every change passes
 * through changed, which announces it to the screens before the caller gets its result.
 * OrvaneOrganizationManager calls accept and decline when an invitation is answered, and then
 * loads its organizations anew.
 */
import type { Id } from '@/api/core/ApiCore';
import { OrvaneConnection, OrvaneOrganizationUrl as url } from '@/api/orvane';
import { EventManager, EventType } from '@/foundation/EventManager';
import type { Json } from '@/models/Model';
import { announced, itemsOf } from './request';

const api = () => OrvaneConnection.getInstance();

/**
 * The membership event carries the record, the group event an empty payload. If the request fails,
 * neither goes out and the failure reaches the caller.
 */
async function changed(change: Promise<Json>) {
  const membership = await announced(EventType.ORVANE_MEMBERSHIP_CHANGED, change);
  // Groups show and count their people.
  EventManager.getInstance().dispatchEvent(EventType.ORVANE_NODE_CHANGED, {});
  return membership;
}

/** Who belongs to an organization, and who is asked to. */
export class OrvaneMembershipManager {
  private static instance: OrvaneMembershipManager | null = null;
  static getInstance() {
    return (OrvaneMembershipManager.instance ??= new OrvaneMembershipManager());
  }

  list = (organizationId: Id) => itemsOf(api().get(url.membershipsByOrganization(organizationId)));
  getMembership = (membershipId: Id): Promise<Json> => api().get(url.membership(membershipId));

  /** By e-mail; whom it names by `membershipId` gets another role. */
  invite = (organizationId: Id, invitation: Json) =>
    changed(api().post(url.membershipInvite(organizationId), invitation));
  accept = (membershipId: Id) => changed(api().post(url.membershipAccept(membershipId)));
  decline = (membershipId: Id) => changed(api().post(url.membershipDecline(membershipId)));

  /** Also for whoever leaves. */
  async revoke(membershipId: Id): Promise<void> {
    // The answer to the deletion is replaced by a small record, so that listeners learn which
    // membership is gone: for 12 they get id 12 and revoked true.
    await changed(
      api()
        .delete(url.membership(membershipId))
        .then(() => ({ id: membershipId, revoked: true })),
    );
  }
}
