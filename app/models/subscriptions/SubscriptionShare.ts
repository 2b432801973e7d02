/*
 * Describes the use of one membership by a further person, from invitation or request to the
 * answer. The share links a membership to a user, `status` tells where things stand, and
 * `invitedAt` and `respondedAt` date the steps.
 */
import { User } from '../accounts/User';
import { Model, type OneOf } from '../Model';
import { SubscriptionSubscriber } from './SubscriptionSubscriber';

export const SubscriptionShareStatus = {
  ACTIVE: 'active',
  INACTIVE: 'inactive',
  INVITED: 'invited',
  DECLINED: 'declined',
  REQUESTED: 'requested',
} as const;
export type SubscriptionShareStatus = OneOf<typeof SubscriptionShareStatus>;

/** A membership that somebody else may use too. */
export class SubscriptionShare extends Model {
  static override nested = { subscriptionSubscriber: () => SubscriptionSubscriber, user: () => User };
  static override dates = ['invitedAt', 'respondedAt', 'createdAt'];
  id: number | null = null;
  subscriptionSubscriberId: number | null = null;
  userId: number | null = null;
  /** Whoever enters it accepts. */
  code: string | null = null;
  status: SubscriptionShareStatus | null = null;
  invitedAt: Date | null = null;
  /**
   * Null as long as no answer is recorded.
   */
  respondedAt: Date | null = null;
  createdAt: Date | null = null;
  subscriptionSubscriber: SubscriptionSubscriber | null = null;
  user: User | null = null;
}
