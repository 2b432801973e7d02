/**
 * Paths for loyalties, their rewards and loyalty card messages, paired for user and business
 * owners. Rewards are siblings of loyalties in the path, so the parent is passed as loyaltyId in
 * the query: reward 8 of loyalty 3 for user 5 is v1/users/5/loyalty-rewards/8?loyaltyId=3.
 * Retrieve, update and delete for one reward share that template, and the HTTP method must
 * separate them. Available rewards and balances instead take customerUserId and
 * businessCustomerId, with no loyaltyId. LOYALTY_USER_RETRIEVE and its business twin point at the
 * collection, whereas the singular REWARD_RETRIEVE keys point at one reward.
 */
export const url = {
  LOYALTY_USER_CREATE: 'v1/users/:userId/loyalties',
  LOYALTY_BUSINESS_CREATE: 'v1/businesses/:businessId/loyalties',
  LOYALTY_USER_REWARD_CREATE: 'v1/users/:userId/loyalty-rewards?loyaltyId=:loyaltyId',
  LOYALTY_BUSINESS_REWARD_CREATE: 'v1/businesses/:businessId/loyalty-rewards?loyaltyId=:loyaltyId',
  LOYALTY_USER_DELETE: 'v1/users/:userId/loyalties/:loyaltyId',
  LOYALTY_BUSINESS_DELETE: 'v1/businesses/:businessId/loyalties/:loyaltyId',
  LOYALTY_USER_REWARD_DELETE: 'v1/users/:userId/loyalty-rewards/:loyaltyRewardId?loyaltyId=:loyaltyId',
  LOYALTY_BUSINESS_REWARD_DELETE: 'v1/businesses/:businessId/loyalty-rewards/:loyaltyRewardId?loyaltyId=:loyaltyId',
  LOYALTY_USER_RESTART: 'v1/users/:userId/loyalties/:loyaltyId/restart',
  LOYALTY_BUSINESS_RESTART: 'v1/businesses/:businessId/loyalties/:loyaltyId/restart',
  LOYALTY_USER_RETRIEVE: 'v1/users/:userId/loyalties',
  LOYALTY_BUSINESS_RETRIEVE: 'v1/businesses/:businessId/loyalties',
  LOYALTY_USER_REWARD_RETRIEVE: 'v1/users/:userId/loyalty-rewards/:loyaltyRewardId?loyaltyId=:loyaltyId',
  LOYALTY_BUSINESS_REWARD_RETRIEVE: 'v1/businesses/:businessId/loyalty-rewards/:loyaltyRewardId?loyaltyId=:loyaltyId',
  LOYALTY_USER_REWARDS_RETRIEVE: 'v1/users/:userId/loyalty-rewards?loyaltyId=:loyaltyId',
  LOYALTY_BUSINESS_REWARDS_RETRIEVE: 'v1/businesses/:businessId/loyalty-rewards?loyaltyId=:loyaltyId',
  LOYALTY_USER_REWARDS_AVAILABLE:
    'v1/users/:userId/loyalty-rewards/available?customerUserId=:customerUserId&businessCustomerId=:businessCustomerId',
  LOYALTY_BUSINESS_REWARDS_AVAILABLE:
    'v1/businesses/:businessId/loyalty-rewards/available?customerUserId=:customerUserId&businessCustomerId=:businessCustomerId',
  LOYALTY_USER_REWARDS_BALANCES:
    'v1/users/:userId/loyalty-rewards/balances?customerUserId=:customerUserId&businessCustomerId=:businessCustomerId',
  LOYALTY_BUSINESS_REWARDS_BALANCES:
    'v1/businesses/:businessId/loyalty-rewards/balances?customerUserId=:customerUserId&businessCustomerId=:businessCustomerId',
  LOYALTY_CARD_SMS_BUSINESS: 'v1/businesses/:businessId/customers/:customerId/loyalty-card-sms',
  LOYALTY_CARD_SMS_USER: 'v1/users/:userId/customers/:customerId/loyalty-card-sms',
  LOYALTY_USER_UPDATE: 'v1/users/:userId/loyalties/:loyaltyId',
  LOYALTY_BUSINESS_UPDATE: 'v1/businesses/:businessId/loyalties/:loyaltyId',
  LOYALTY_USER_REWARD_UPDATE: 'v1/users/:userId/loyalty-rewards/:loyaltyRewardId?loyaltyId=:loyaltyId',
  LOYALTY_BUSINESS_REWARD_UPDATE: 'v1/businesses/:businessId/loyalty-rewards/:loyaltyRewardId?loyaltyId=:loyaltyId',
} as const;
