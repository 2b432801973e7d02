/*
 * Tries a code as a coupon, then either puts it on the order in progress or refuses it with a text
 * that quotes the code. The order may be touched only after the lookup has ended and the
 * generation and the focus of the screen have been compared again.
 */
import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import { OrderManager } from '@/features/draft/OrderManager';
import { withCoupon } from '@/features/draft/orderDiscounts';
import { findCoupon } from '@/features/scanning/lookUp';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { sale } from '@/foundation/texts/sales/sale';

const texts = textsOf(sale);

interface Till {
  navigation: NavigationProp<ParamListBase>;
  change(run: (order: OrderManager) => void): void;
  refuse(text: string): void;
}

/** A code that no item has may be a coupon's. By the time that is known, another customer may be served. */
export async function addScannedCoupon(code: string, { navigation, change, refuse }: Till) {
  const manager = OrderManager.getInstance();
  const generation = manager.getOrderGeneration();
  const coupon = await findCoupon(code, manager.relatedDiscounts);
  // With generation 7 at the scan and 8 after the wait, neither the discount nor the refusal
  // reaches the new order.
  if (manager.getOrderGeneration() !== generation || !navigation.isFocused()) return;
  // The discounts are read inside the callback, so the coupon joins the list as it stands after
  // the wait.
  if (coupon) change(order => order.setRelatedDiscounts(withCoupon(order.relatedDiscounts, coupon)));
  else refuse(fillText(texts.sale_code_unknown, { code }));
}
