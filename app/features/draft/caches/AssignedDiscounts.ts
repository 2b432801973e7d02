import { ConnectionManager } from '@/api/ConnectionManager';
import { DiscountsApi } from '@/api/discounts';
import { nowInShop, shownInShop } from '@/foundation/format/shopDays';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import { holdsNow } from '@/models/orders/saleTerms';
import { type Discount, DiscountType } from '@/models/prices/Discount';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { AnswerCache, ownerKey } from './AnswerCache';

const cache = new AnswerCache<Discount[]>();

const currentKey = () => {
  const owner = ApplicationManager.getInstance().getOwner();
  return ownerKey(owner?.userId, owner?.businessId);
};

/** What the business takes off by itself; null until it has been read. The cloud applies it, unless it is out of reach. */
export const peekAssignedDiscounts = () => cache.peek(currentKey());

/** The lines that were added at an hour with other discounts than now: the next unit is a line of its own. */
export function linesOfOtherHours(lines: readonly OrderProduct[]) {
  const scheduled = (peekAssignedDiscounts() ?? []).filter(discount => discount.scheduled);
  const heldAt = (moment: Date) => scheduled.map(discount => holdsNow(discount, moment)).join();
  const now = heldAt(nowInShop());
  return lines.filter(({ createdAt }) => createdAt && heldAt(shownInShop(createdAt)) !== now);
}

/** As they are now, for a till that may lose its network at any time. */
export async function renewAssignedDiscounts() {
  const owner = ApplicationManager.getInstance().getOwner();
  if (!owner) return;
  await cache.renew(currentKey(), async () => {
    const discounts = await ConnectionManager.getInstance(DiscountsApi).retrieveDiscounts(
      owner.userId,
      owner.businessId,
    );
    return discounts.filter(({ type }) => type === DiscountType.ASSIGN);
  });
}
