import type { Family } from '../rest/family';
import type { Row } from '../rest/records';
import { shown } from '../rest/shown';
import { byManager, byStaff } from '../rest/who';

const withTags = ({ tagIds = [], ...plan }: Row) => ({
  ...plan,
  subscriptionTagAssignations: tagIds.map((tagId: number) => ({ tagId, subscriptionId: plan.id })),
});

/** What is read before anybody joins. */
const planFields = shown('id name description price currency userId businessId');

/** The membership plans that are sold, and who has joined. */
export const subscriptions: Family = {
  resources: {
    subscriptions: byManager({ list: 'subscriptions', public: planFields, compose: () => withTags }),
    subscribers: byStaff({
      list: 'subscriptionsSubscribers',
      readOnly: true,
      search: ['requestCustomerId>fullName', 'subscriptionId>name'],
      filters: ['status', 'subscriptionId', 'requestCustomerId'],
      order: ['-createdAt'],
      page: 25,
      views: { 'advanced-search': {} },
    }),
    'subscription-activities': byStaff({
      list: 'subscriptionsActivities',
      readOnly: true,
      filters: ['requestCustomerId'],
      order: ['-createdAt'],
      page: 25,
    }),
  },
};
