import type { Family } from '../rest/family';
import { byManager, byStaff } from '../rest/who';

/** What customers have left on their cards and accounts. Only payments and refunds change it. */
export const balances: Family = {
  resources: {
    balances: byStaff({
      list: 'balances',
      readOnly: true,
      filters: ['customerId', 'type', 'createdAt'],
      order: ['-createdAt'],
      page: 25,
    }),
    'balance-details': byStaff({
      list: 'balanceDetails',
      readOnly: true,
      filters: ['balanceId', 'createdAt'],
      order: ['-createdAt'],
      page: 25,
    }),
    'platform-cards': byStaff({
      list: 'platformCards',
      readOnly: true,
      filters: ['customerId', 'parentId'],
      order: ['createdAt'],
      links: ['orderId'],
      views: { loyalty: { type: 'loyalty' } },
    }),
    'card-appearance': byManager({ list: 'cardAppearances', single: {} }),
  },
};
