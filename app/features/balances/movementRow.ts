/*
 * Turns one movement of a balance into a list row with an icon, a caption, a time and an amount.
 * movementRow builds the row and takes the caption from describe, which looks at the card, the
 * sign of the amount and the order. Both read the sign in the same way, so icon and words agree.
 */
import { getBalanceOperationAttributes } from '@/foundation/captions/loyaltyAttributes';
import { formatOrderDateWithHour } from '@/foundation/format/dates';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import { inShop } from '@/foundation/format/shopDays';
import { balances } from '@/foundation/texts/balances';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { toAmount } from '@/models/amounts';
import type { Balance, BalanceDetail } from '@/models/loyalty/Balance';
import AmountRow from '@/ui/lists/AmountRow';

const texts = textsOf(balances);

/** "Order 1048", "Refund of order 1019", or what else has moved the balance. */
function describe({ orderId, orderSequence, operationType, amount }: BalanceDetail, { platformCard }: Balance) {
  // A balance without a card has no sale to trace, so the kind of operation alone gives the
  // caption.
  if (!platformCard) return getBalanceOperationAttributes(operationType).text;
  const isGiven = toAmount(amount) > 0;
  if (!orderId) return isGiven ? texts.balances_issued : texts.balances_spent;
  const id = formatOrderDisplayLabel({ orderId, sequence: orderSequence });
  // If order 1048 sold the card, its +50 is the sale and its -50 takes the sale back; for another
  // order -20 is a payment and +20 a return. A missing orderId has left above, so it cannot match
  // a missing sourceOrderId.
  const isSource = orderId === platformCard.sourceOrderId;
  if (isGiven) return fillText(isSource ? texts.balances_sold : texts.balances_order_back, { id });
  return fillText(isSource ? texts.balances_order_back : texts.balances_order, { id });
}

/** What came onto a balance, or off it. */
export function movementRow(movement: BalanceDetail, balance: Balance, positive: string) {
  // Zero counts as taken off: it gets the minus icon and no plus sign.
  const isGiven = toAmount(movement.amount) > 0;
  return new AmountRow({
    id: movement.id,
    icon: isGiven ? 'plus' : 'minus',
    iconColor: isGiven ? positive : undefined,
    name: describe(movement, balance),
    text: formatOrderDateWithHour(inShop(movement.createdAt)),
    amount: `${isGiven ? '+' : ''}${movement.getBalanceOperationPrettyAmount(balance.currency)}`,
    testID: 'balance-movements-movement',
  });
}
