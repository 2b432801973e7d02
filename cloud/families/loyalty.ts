import { Loyalty } from '@/models/loyalty/Loyalty';
import { LoyaltyReward } from '@/models/loyalty/LoyaltyReward';
import type { Family } from '../rest/family';
import { byManager } from '../rest/who';

/** Points for regulars, and what they buy. */
export const loyalty: Family = {
  resources: {
    loyalties: byManager({ model: Loyalty, list: 'loyalties', unnamed: true }),
    'loyalty-rewards': byManager({
      model: LoyaltyReward,
      list: 'loyaltyRewards',
      parent: 'loyaltyId',
      refs: { loyaltyId: 'loyalties', discountId: 'discounts' },
    }),
  },
};
