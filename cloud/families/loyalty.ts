import type { Family } from '../rest/family';
import { byManager } from '../rest/who';

/** Points for regulars, and what they buy. */
export const loyalty: Family = {
  resources: {
    loyalties: byManager({ list: 'loyalties', unnamed: true }),
    'loyalty-rewards': byManager({
      list: 'loyaltyRewards',
      parent: 'loyaltyId',
      refs: { loyaltyId: 'loyalties', discountId: 'discounts' },
    }),
  },
};
