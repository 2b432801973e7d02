import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import { OrderManager } from '@/features/draft/OrderManager';
import { withCoupon } from '@/features/draft/orderDiscounts';
import { couponIn, findCard } from '@/features/scanning/lookUp';
import { within } from '@/foundation/attempts';
import { formatAmount } from '@/foundation/format/money';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { sale } from '@/foundation/texts/sales/sale';
import { type PlatformCard, PlatformCardType } from '@/models/loyalty/PlatformCard';
import type { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';

const texts = textsOf(sale);
/** The customer stands there. */
const RENEWING_MS = 3_000;

/** What a customer has shown to be known by. */
export type Shown = { customerPlatformCard: PlatformCard } | { subscriptionSubscriber: SubscriptionSubscriber };

interface Till {
  /** Where items are sold from. */
  catalog: { loadData(): Promise<void>; addByCode(code: string): boolean } | null;
  navigation: NavigationProp<ParamListBase>;
  change(run: (order: OrderManager) => void): void;
  /** Whoever shows her member's card, or the code of her membership, is the customer. */
  recognize(shown: Shown): unknown;
  say(text: string): void;
  refuse(text: string): void;
}

/**
 * A code that no item has may be that of a coupon or of a customer's card, or a colleague has just given it to an item. By
 * the time that is known, another customer may be served.
 */
export async function takeScannedCode(code: string, { catalog, navigation, change, recognize, say, refuse }: Till) {
  const manager = OrderManager.getInstance();
  const generation = manager.getOrderGeneration();
  const renewed = within('takeScannedCode/renew', RENEWING_MS, async () => catalog?.loadData()).catch(() => {});
  const [finding] = await Promise.all([findCard(code), renewed]);
  if (manager.getOrderGeneration() !== generation || !navigation.isFocused()) return;
  if (catalog?.addByCode(code)) return;
  const coupon = couponIn(finding, manager.relatedDiscounts);
  const card = finding && 'answer' in finding && finding.answer.platformCard;
  if (coupon) change(order => order.setRelatedDiscounts(withCoupon(order.relatedDiscounts, coupon)));
  else if (finding && 'memberships' in finding) recognize({ subscriptionSubscriber: finding.memberships[0] });
  else if (!card) refuse(fillText(texts.sale_code_unknown, { code }));
  else if (card.type === PlatformCardType.LOYALTY) recognize({ customerPlatformCard: card });
  else {
    const amount = formatAmount(card.balance?.currency ?? null, card.getBalanceAmount());
    say(fillText(texts.sale_gift_card_scanned, { amount }));
  }
}
