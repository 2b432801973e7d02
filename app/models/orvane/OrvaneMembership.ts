import { Model, type OneOf } from '../Model';

export const OrvaneMembershipStatus = {
  INVITED: 'invited',
  ACTIVE: 'active',
  DECLINED: 'declined',
  INACTIVE: 'inactive',
} as const;
export type OrvaneMembershipStatus = OneOf<typeof OrvaneMembershipStatus>;

/** Managers look after groups, people and messages; all others find their colleagues and read. */
export const OrvaneMembershipRole = {
  MANAGER: 'manager', // assumed
  MEMBER: 'member', // assumed
} as const;
export type OrvaneMembershipRole = OneOf<typeof OrvaneMembershipRole>;

/** Somebody who belongs to an organization, or has been asked to. */
export class OrvaneMembership extends Model {
  static override dates = ['createdAt'];
  id: number | null = null;
  organizationId: number | null = null;
  /** Nobody yet while she has not answered. */
  userId: number | null = null;
  /** Where the invitation went. */
  email: string | null = null;
  role: OrvaneMembershipRole | null = null;
  status: OrvaneMembershipStatus | null = null;
  /** The groups in which she works. */
  nodeIds: number[] = [];
  /** Who she is, as the organization sees her. */
  name: string | null = null;
  resourceUrl: string | null = null;
  createdAt: Date | null = null;
}
