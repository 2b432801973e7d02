import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import { OrderManager } from '@/features/draft/OrderManager';
import { withCoupon } from '@/features/draft/orderDiscounts';
import { couponIn, findCard } from '@/features/scanning/lookUp';
import { formatAmount } from '@/foundation/format/money';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { sale } from '@/foundation/texts/sales/sale';
import { type PlatformCard, PlatformCardType } from '@/models/loyalty/PlatformCard';

const texts = textsOf(sale);

interface Till {
  navigation: NavigationProp<ParamListBase>;
  change(run: (order: OrderManager) => void): void;
  /** Whoever shows her member's card is the customer. */
  recognize(card: PlatformCard): unknown;
  say(text: string): void;
  refuse(text: string): void;
}

/**
 * A code that no item has may be that of a coupon or of a customer's card. By the time that is known, another customer may
 * be served.
 */
export async function takeScannedCode(code: string, { navigation, change, recognize, say, refuse }: Till) {
  const manager = OrderManager.getInstance();
  const generation = manager.getOrderGeneration();
  const finding = await findCard(code);
  if (manager.getOrderGeneration() !== generation || !navigation.isFocused()) return;
  const coupon = couponIn(finding, manager.relatedDiscounts);
  const card = finding && 'answer' in finding && finding.answer.platformCard;
  if (coupon) change(order => order.setRelatedDiscounts(withCoupon(order.relatedDiscounts, coupon)));
  else if (!card) refuse(fillText(texts.sale_code_unknown, { code }));
  else if (card.type === PlatformCardType.LOYALTY) recognize(card);
  else {
    const amount = formatAmount(card.balance?.currency ?? null, card.getBalanceAmount());
    say(fillText(texts.sale_gift_card_scanned, { amount }));
  }
}
