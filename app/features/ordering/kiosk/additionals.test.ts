/*
 * Checks what filterAdditionalsNotInCart lets through: '4' and null are no numbers, 5 is chosen
 * already, and 3 stays once.
 */
import { OrderProduct } from '@/models/orders/OrderProduct';
import { filterAdditionalsNotInCart } from './additionals';

test('a kiosk offers each item once that it knows by a number, and none that was chosen', () => {
  const cart = [new OrderProduct().copyWith({ itemId: 5 })];
  expect(filterAdditionalsNotInCart([3, '4', 3, null, 5], cart)).toEqual([3]);
  // A bare string is no list, so nothing is offered.
  expect(filterAdditionalsNotInCart('3', cart)).toEqual([]);
});
