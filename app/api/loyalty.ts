/*
 * Reads and changes a business's loyalty programmes, their rewards and the points of its customers
 * on the server. A call fills its ids into an address with `atOwner`, then hands that address, a
 * body where there is one, and a reader for the answer to the request methods inherited from
 * `ApiCore`. Programmes and rewards pass through `programmeRecord` or `rewardRecord` before they
 * are saved, so creating and updating send the same fields. The class keeps no state: whoever
 * calls must bring the ids, including that of the programme a reward belongs to.
 */
import { toAmount } from '@/models/amounts';
import { Loyalty } from '@/models/loyalty/Loyalty';
import { LoyaltyReward } from '@/models/loyalty/LoyaltyReward';
import { ApiCore, type Id } from './core/ApiCore';
import { atOwner } from './core/address';
import { nothing, one, simple, tolerantList } from './core/answers';
import { pick } from './core/wire';
import { url } from './urls/loyalty';

/**
 * Only these fields of a programme travel; a new field of the model stays behind until it is named
 * here. `??` fills in 365 days for null or undefined alone, so an expiration of 0 is sent as 0.
 * The switch is sent as a real boolean: undefined, null or 1 all become false.
 */
const programmeRecord = (loyalty: Loyalty) => ({
  ...pick(loyalty, 'pointsVisit', 'pointsOrder', 'pointsTotal', 'pointsCreditPoints', 'pointsCreditAmount'),
  pointsExpirationDays: loyalty.pointsExpirationDays ?? 365,
  pointsCreditEnabled: loyalty.pointsCreditEnabled === true,
});

/**
 * The ids of the programme and of the reward are not in the record, as the address carries them.
 */
const rewardRecord = (reward: LoyaltyReward) =>
  pick(reward, 'name', 'description', 'pointsRequired', 'type', 'discountId');

/**
 * Both readers are built once and shared by the methods below. The strings are the names under
 * which the list may stand in an answer.
 */
const readProgrammes = tolerantList(Loyalty, 'loyalties', 'data', 'results');
const readRewards = tolerantList(LoyaltyReward, 'loyaltyRewards', 'rewards', 'data');

/** The points of regulars, and what they buy. */
export class LoyaltyApi extends ApiCore {
  retrieveLoyalties(userId: Id, businessId: Id) {
    return this.get(atOwner(url.LOYALTY_USER_RETRIEVE, { userId, businessId }), readProgrammes);
  }

  createLoyalty(userId: Id, businessId: Id, loyalty: Loyalty) {
    return this.post(atOwner(url.LOYALTY_USER_CREATE, { userId, businessId }), programmeRecord(loyalty), one(Loyalty));
  }

  updateLoyalty(userId: Id, businessId: Id, loyaltyId: Id, loyalty: Loyalty) {
    const address = atOwner(url.LOYALTY_USER_UPDATE, { userId, businessId, loyaltyId });
    return this.put(address, programmeRecord(loyalty), one(Loyalty));
  }

  /** Everybody’s points end at nothing. */
  restartLoyalty(userId: Id, businessId: Id, loyaltyId: Id) {
    // The body is empty: the address alone says whose points are meant.
    return this.post(atOwner(url.LOYALTY_USER_RESTART, { userId, businessId, loyaltyId }), {}, simple);
  }

  deleteLoyalty(userId: Id, businessId: Id, loyaltyId: Id) {
    return this.delete(atOwner(url.LOYALTY_USER_DELETE, { userId, businessId, loyaltyId }), simple);
  }

  // Rewards ------------------------------------------------------------------------------------------------------------

  retrieveLoyaltyRewards(userId: Id, businessId: Id, loyaltyId: Id) {
    return this.get(atOwner(url.LOYALTY_USER_REWARDS_RETRIEVE, { userId, businessId, loyaltyId }), readRewards);
  }

  /** Those that the customer has enough points for. */
  retrieveLoyaltyRewardsAvailable(userId: Id, businessId: Id, customerUserId: Id, businessCustomerId: Id) {
    const values = { userId, businessId, customerUserId, businessCustomerId };
    // The same reader as for all rewards of a programme, so both lists come back in one form. No
    // programme id is needed here; the customer's two ids take its place.
    return this.get(atOwner(url.LOYALTY_USER_REWARDS_AVAILABLE, values), readRewards);
  }

  retrieveLoyaltyReward(userId: Id, businessId: Id, loyaltyId: Id, loyaltyRewardId: Id) {
    const address = atOwner(url.LOYALTY_USER_REWARD_RETRIEVE, { userId, businessId, loyaltyId, loyaltyRewardId });
    return this.get(address, one(LoyaltyReward));
  }

  createLoyaltyReward(userId: Id, businessId: Id, loyaltyId: Id, reward: LoyaltyReward) {
    const address = atOwner(url.LOYALTY_USER_REWARD_CREATE, { userId, businessId, loyaltyId });
    return this.post(address, rewardRecord(reward), one(LoyaltyReward));
  }

  updateLoyaltyReward(userId: Id, businessId: Id, loyaltyId: Id, loyaltyRewardId: Id, reward: LoyaltyReward) {
    const address = atOwner(url.LOYALTY_USER_REWARD_UPDATE, { userId, businessId, loyaltyId, loyaltyRewardId });
    return this.put(address, rewardRecord(reward), one(LoyaltyReward));
  }

  deleteLoyaltyReward(userId: Id, businessId: Id, loyaltyId: Id, loyaltyRewardId: Id) {
    const address = atOwner(url.LOYALTY_USER_REWARD_DELETE, { userId, businessId, loyaltyId, loyaltyRewardId });
    return this.delete(address, simple);
  }

  // A customer's points ------------------------------------------------------------------------------------------------

  retrieveLoyaltyRewardsBalances(
    userId: Id,
    businessId: Id,
    customerUserId: Id,
    businessCustomerId: Id,
  ): Promise<number> {
    const values = { userId, businessId, customerUserId, businessCustomerId };
    // A missing or null balance counts as 0 points, which keeps the promise of a number for a
    // customer without any.
    return this.get(atOwner(url.LOYALTY_USER_REWARDS_BALANCES, values), ({ balance }) => balance ?? 0);
  }

  /** With whether she has been there today, besides for this order. */
  retrieveLoyaltyRewardsStatus(
    userId: Id,
    businessId: Id,
    customerUserId: Id,
    businessCustomerId: Id,
    orderId: Id = null,
  ) {
    const values = { userId, businessId, customerUserId, businessCustomerId };
    // Asks the same address as the balance alone; the order id is what may be added.
    const { url: address, shown } = atOwner(url.LOYALTY_USER_REWARDS_BALANCES, values);
    // Begins with `&`, so the address must already contain its `?`. Order 12 adds `&orderId=12`;
    // without an order nothing is added.
    const rest = orderId === null ? '' : `&orderId=${orderId}`;
    // The addition goes to both forms of the address, so that `shown` keeps matching `url`. A
    // `visitedToday` that is missing reads as false.
    return this.get({ url: address + rest, shown: shown + rest }, ({ balance, visitedToday }) => ({
      balance: toAmount(balance),
      visitedToday: visitedToday === true,
    }));
  }

  /** Sends her the link of her card. */
  sendLoyaltyCardLink(userId: Id, businessId: Id, customerId: Id, link: string) {
    const address = atOwner(url.LOYALTY_CARD_SMS_BUSINESS, { userId, businessId, customerId });
    return this.post(address, { link }, nothing);
  }
}
