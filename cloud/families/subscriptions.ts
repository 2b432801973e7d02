import type { Family } from '../rest/family';
import type { Row } from '../rest/records';
import { byManager } from '../rest/who';

const withTags = ({ tagIds = [], ...plan }: Row) => ({
  ...plan,
  subscriptionTagAssignations: tagIds.map((tagId: number) => ({ tagId, subscriptionId: plan.id })),
});

/** The membership plans that are sold. */
export const subscriptions: Family = {
  resources: { subscriptions: byManager({ list: 'subscriptions', compose: () => withTags }) },
};
