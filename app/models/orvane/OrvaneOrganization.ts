import { Model } from '../Model';
import { OrvaneMembership, OrvaneMembershipRole, OrvaneMembershipStatus } from './OrvaneMembership';

/** People who work together, in groups that form a tree. */
export class OrvaneOrganization extends Model {
  static override nested = { membership: () => OrvaneMembership };
  id: number | null = null;
  name: string | null = null;
  description: string | null = null;
  /** Whoever knows it can join; managers alone are told. */
  code: string | null = null;
  /** The group that holds all others. */
  rootNodeId: number | null = null;
  peopleCount: number | null = null;
  /** The reader's own. */
  membership: OrvaneMembership | null = null;

  isJoined() {
    return this.membership?.status === OrvaneMembershipStatus.ACTIVE;
  }

  isManaged() {
    return this.isJoined() && this.membership?.role === OrvaneMembershipRole.MANAGER;
  }
}
