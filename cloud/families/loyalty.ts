/*
 * Answers the loyalty requests of a business: a customer's balance, the rewards within its reach,
 * a restart of the point balances and a loyalty card sent by text message. The two reading answers
 * find the customer through the same helper and take the count from the points module, which
 * leaves expired points out. The stored programmes and rewards are declared here as well, and a
 * reward goes out with its discount filled in, whether it is read alone, within its programme or
 * as available.
 */
import { customer as customerTexts } from '@/foundation/texts/customers/customer';
import { textsOf } from '@/foundation/texts/Localization';
import { toAmount } from '@/models/amounts';
import { Loyalty } from '@/models/loyalty/Loyalty';
import { LoyaltyReward } from '@/models/loyalty/LoyaltyReward';
import { PlatformCard } from '@/models/loyalty/PlatformCard';
import { sendMessage } from '../identity/outbox';
import { type Call, ownRecord } from '../rest/call';
import type { Family } from '../rest/family';
import { inLanguageOf } from '../rest/language';
import type { Row } from '../rest/records';
import { type Answer, byManager, byStaff } from '../rest/who';
import { addLoyaltyCard } from './customers';
import { contactOf } from './customers/contact';
import { hasVisitedToday, pointsOf, restartPoints } from './loyalty/points';

const texts = textsOf(customerTexts);

const withDiscount =
  ({ records, owner }: Call) =>
  (reward: Row): Row => ({ ...reward, discount: records.getOwn(owner, 'discounts', reward.discountId) });

const withRewards = (call: Call) => (loyalty: Row) => ({
  ...loyalty,
  loyaltyRewards: call.records.list('loyalty-rewards', call.owner, { loyaltyId: loyalty.id }).map(withDiscount(call)),
});

/** Whose points are asked for; nobody has none. */
const customerOf = (call: Call): number | null => {
  // A missing parameter becomes 0 and text that is no number becomes NaN. Both are falsy, so both
  // end as null without a lookup.
  const id = Number(call.query.get('businessCustomerId'));
  return id ? ownRecord(call, 'customers', id).id : null;
};

const status: Answer = call => {
  const { records, owner, query } = call;
  const customerId = customerOf(call);
  if (!customerId) return { balance: 0, visitedToday: false };
  // The order named in the query is left out of the visit check, so an order that has itself
  // earned today's visit points does not report the visit as made before. Without an orderId the
  // value becomes null and the points of every order count.
  return {
    balance: pointsOf(records, owner, customerId),
    visitedToday: hasVisitedToday(records, owner, customerId, Number(query.get('orderId')) || null),
  };
};

const available: Answer = call => {
  const { records, owner } = call;
  const customerId = customerOf(call);
  const points = customerId ? pointsOf(records, owner, customerId) : 0;
  // With 60 points a reward for 50 is listed and one for 80 is not. Without a customer the balance
  // is 0, which leaves only rewards that require nothing.
  const rewards = records.list('loyalty-rewards', owner).filter(one => toAmount(one.pointsRequired) <= points);
  return { loyaltyRewards: rewards.map(withDiscount(call)) };
};

const restart: Answer = call => {
  // The record is looked up but not used further: the restart empties the point balances of the
  // whole owner, whichever programme is named.
  ownRecord(call, 'loyalties', call.params.loyaltyId);
  restartPoints(call.records, call.owner);
  return { action: 'updated' };
};

/** Her card as her telephone shows it. The cloud writes the link, so that nobody sends another in its name. */
function sendCard(call: Call) {
  const customer = ownRecord(call, 'customers', call.params.customerId);
  const to = contactOf(customer, 'sms');
  // The body is replaced, so the card is made for the customer found from the path and not for one
  // named in the request body.
  const card = new PlatformCard().deserialize(addLoyaltyCard({ ...call, body: { customerId: customer.id } }));
  const title = inLanguageOf(call, () => texts.customer_loyalty_card);
  sendMessage(call.records, { to, title, text: card.generateQuickLookLink() });
  return { action: 'sent' };
}

/** Points for regulars, and what they buy. */
export const loyalty: Family = {
  rules: {
    'GET LOYALTY_BUSINESS_REWARDS_BALANCES': byStaff(status),
    'GET LOYALTY_BUSINESS_REWARDS_AVAILABLE': byStaff(available),
    'POST LOYALTY_BUSINESS_RESTART': byManager(restart),
    'POST LOYALTY_CARD_SMS_BUSINESS': byStaff(sendCard),
  },
  resources: {
    loyalties: byManager({ model: Loyalty, list: 'loyalties', unnamed: true, compose: withRewards }),
    'loyalty-rewards': byManager({
      model: LoyaltyReward,
      list: 'loyaltyRewards',
      parent: 'loyaltyId',
      refs: { loyaltyId: 'loyalties', discountId: 'discounts' },
      compose: withDiscount,
    }),
  },
};
