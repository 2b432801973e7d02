/*
 * Takes one draft order through a reward, a credit and a change of customer, and checks what is
 * left to pay and how many points are promised.
 */
import { OrderManager } from '@/features/draft/OrderManager';
import { Customer } from '@/models/customers/Customer';
import { LoyaltyReward } from '@/models/loyalty/LoyaltyReward';
import { OrderDiscount } from '@/models/orders/OrderDiscount';
import { readOrderTotals } from '@/models/orders/OrderTotals';
import { promisedPoints, spendInProgress } from './spending';

test('at a kiosk points are promised to the order, and what one customer chose is not the next one’s', async () => {
  const draft = OrderManager.getInstance();
  draft.initializeForCustomerSale(new Customer().copyWith({ id: 7 }), null, null);
  const spending = spendInProgress(() => {});
  const loyaltyReward = new LoyaltyReward().copyWith({ id: 3, pointsRequired: 80 });
  await spending.setDiscounts([new OrderDiscount().copyWith({ loyaltyRewardId: 3, loyaltyReward })]);
  draft.setOrderTotals(readOrderTotals({ subtotal: 10, total: 10, relatedDiscounts: draft.relatedDiscounts }));
  // `payCredit` resolves to the function that announces the change, so it is called here as well.
  (await spending.payCredit({ amount: 4, points: 60 }))();
  const { order, pending } = spending.request()!;
  // 10 less the credit of 4 leaves 6; 60 points for the credit and 80 for the reward, whose
  // discount has no id yet, make 140.
  expect([pending, promisedPoints(order)]).toEqual([6, 140]);
  const next = await spending.setCustomer(new Customer().copyWith({ id: 8 }));
  expect([next?.pending, next && promisedPoints(next.order), next?.order.requestCustomerId]).toEqual([10, 0, 8]);
});
