/*
 * Checks how a bill settles its EBT account on loading and what survives serialization.
 */
import { CashDiscountSetting } from '../prices/CashDiscountSetting';
import { OrderPaymentBill } from './OrderPaymentBill';

// 'Benefit' matches once lowercased; 5 becomes '5', which names no account, so it gives null.
test.each([
  ['SNAP', 'snap'],
  ['Benefit', 'benefit'],
  ['cash', null],
  [5, null],
  [null, null],
])('a bill for the account %p needs %p', (ebtAccountType, expected) => {
  expect(new OrderPaymentBill().deserialize({ ebtAccountType }).ebtAccountType).toBe(expected);
});

test('a bill passes to the next screen with the discount that applied', () => {
  const bill = new OrderPaymentBill().deserialize({ total: '12.50', cashDiscountSettingDetails: { rate: 0.04 } });
  const copy = bill.getSerialized().deserialize();
  expect(copy).toEqual(bill);
  // `toEqual` ignores classes, so a plain object would pass above.
  expect(copy.cashDiscountSettingDetails).toBeInstanceOf(CashDiscountSetting);
});
