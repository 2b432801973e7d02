/*
 * Checks that each card brand except UNKNOWN has a picture, so a new brand needs one too.
 */
import { CardBrand } from '@/models/payments/PaymentMethod';
import { getBrandIcon } from './cardMarks';

test('has a picture of every card brand but the unknown one', () => {
  const { UNKNOWN, ...brands } = CardBrand;
  expect(Object.values(brands).filter(brand => !getBrandIcon(brand))).toEqual([]);
  expect(getBrandIcon(UNKNOWN)).toBeNull();
});
