/*
 * Models single events in the life of a membership and the figures that sum them up for a seller.
 * An activity names its membership and its user by id, with room for the full records beside the
 * ids. The insights hold three views of the same business: headline figures, counts by activity
 * type, and growth month by month. `createDummy` fills all three in one call of `deserialize`,
 * from plain objects of the same shape.
 */
import { User } from '../accounts/User';
import { Model, type OneOf } from '../Model';
import { Summary, zeros } from '../Summary';
import { SubscriptionSubscriber } from './SubscriptionSubscriber';

export const SubscriptionActivityType = {
  SUBSCRIBED: 'subscribed',
  USED: 'used',
  PAID: 'paid',
  CANCELED: 'canceled',
  UPDATED: 'updated',
} as const;
export type SubscriptionActivityType = OneOf<typeof SubscriptionActivityType>;

/** Something that happened to a membership. */
export class SubscriptionActivity extends Model {
  static override nested = { subscriptionSubscriber: () => SubscriptionSubscriber, user: () => User };
  static override dates = ['createdAt'];
  id: number | null = null;
  subscriptionSubscriberId: number | null = null;
  userId: number | null = null;
  type: SubscriptionActivityType | null = null;
  createdAt: Date | null = null;
  subscriptionSubscriber: SubscriptionSubscriber | null = null;
  user: User | null = null;
}

interface MonthOfMembers {
  /** Its short name. */
  month: string;
  newSubscribers: number;
  activeSubscribers: number;
  revenue: number;
}

/** How the memberships of a seller are doing. */
export class SubscriptionActivityInsights extends Summary {
  kpi = {
    ...zeros('activeSubscribers', 'newSubscribersThisMonth', 'newSubscribersLastMonth'),
    /** In percent. */
    churnRate: 0,
    /** What comes in every month. */
    mrr: 0,
    mrrLastMonth: 0,
  };
  /**
   * Holds a row per type rather than a key per type, so a type can be absent: the dummy has none
   * for UPDATED. Look a type up and allow for no match.
   */
  activityTypes: { type: SubscriptionActivityType; count: number }[] = [];
  growth: MonthOfMembers[] = [];

  /** What the figures of a going business look like. */
  static createDummy() {
    const { PAID, SUBSCRIBED, USED, CANCELED } = SubscriptionActivityType;
    // Takes its numbers by position: new members, active members, revenue. month('Feb', 14, 108,
    // 6800) is 14 new, 108 active and 6800 earned.
    const month = (name: string, newSubscribers: number, activeSubscribers: number, revenue: number) => {
      return { month: name, newSubscribers, activeSubscribers, revenue };
    };
    // Some figures appear twice and have to agree: June's 18, 142 and 8450 are also
    // `newSubscribersThisMonth`, `activeSubscribers` and `mrr`, and May's 12 is
    // `newSubscribersLastMonth`. Change them together.
    return new SubscriptionActivityInsights().deserialize({
      kpi: {
        activeSubscribers: 142,
        newSubscribersThisMonth: 18,
        newSubscribersLastMonth: 12,
        churnRate: 4.2,
        mrr: 8450,
        mrrLastMonth: 7890,
      },
      activityTypes: [
        { type: PAID, count: 89 },
        { type: SUBSCRIBED, count: 24 },
        { type: USED, count: 156 },
        { type: CANCELED, count: 8 },
      ],
      growth: [
        month('Jan', 10, 98, 6200),
        month('Feb', 14, 108, 6800),
        month('Mar', 11, 115, 7100),
        month('Apr', 16, 125, 7600),
        month('May', 12, 132, 8100),
        month('Jun', 18, 142, 8450),
      ],
    });
  }
}
