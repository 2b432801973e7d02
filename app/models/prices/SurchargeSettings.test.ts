/*
 * Checks the surcharge on a credit card payment, its cap and its floor of 0.
 */
import { creditSurchargeAmount } from './SurchargeSettings';

// In the second case 3 + 0.30 exceeds the cap, 2 % of 100.
test.each([
  [{ enabled: true, rate: 3, fixed: 0.3 }, 100, 3.3],
  [{ enabled: true, rate: '3', fixed: '0.30', maxRate: 2 }, 100, 2],
  [{ enabled: true, rate: 2.5 }, 10.01, 0.25],
  [{ enabled: true, rate: 0, fixed: -1 }, 0.5, 0],
  [{ enabled: true, rate: 'three' }, 100, 0],
  [{ enabled: false, rate: 3 }, 100, 0],
  [null, 100, 0],
])('the policy %j adds to %p: %p', (policy, amount, surcharge) => {
  expect(creditSurchargeAmount(policy, amount)).toBe(surcharge);
});
