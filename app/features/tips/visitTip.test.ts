/*
 * Checks from which amount a visit's tip is suggested, with the shop's tax setting on and off.
 */
import { Order } from '@/models/orders/Order';
import { Service } from '@/models/orders/Service';
import { TipSetting } from '@/models/prices/TipSetting';
import { navigate } from '@/shell/navigation/navigate';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { askVisitTip } from './visitTip';

jest.mock('@/shell/navigation/navigate', () => ({ navigate: jest.fn() }));

// With taxes the base is 14.88 + 3.12 = 18; without them it stays 14.88.
test.each([
  [true, 18],
  [false, 14.88],
])('a tip is taken of what the shop says: with taxes %s', (saleTipIncludeTax, subtotal) => {
  ApplicationManager.getInstance().setTipSetting(new TipSetting().copyWith({ saleTipIncludeTax }));
  const order = new Order().deserialize({ subtotal: 14.88, tax: 3.12, total: 18 });
  // The promise stays open, as no answer comes, but navigate is called before askVisitTip returns.
  askVisitTip({} as never, order, new Service().deserialize({ professionalUser: { id: 7, firstName: 'Marina' } }));
  expect(navigate).toHaveBeenLastCalledWith(expect.anything(), 'tip', expect.objectContaining({ subtotal }));
});
