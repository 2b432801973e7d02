/*
 * Looks up the items behind the unsent lines of an order and returns the lines whose item is
 * inactive by now.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import { ItemStatus } from '@/models/catalog/Item';
import type { OrderProduct } from '@/models/orders/OrderProduct';

/** Of what nobody has sent yet, the lines that have run out since they were chosen. It never fails. */
export async function findSoldOut(lines: readonly OrderProduct[]): Promise<OrderProduct[]> {
  // A line with an id has been sent already, and one without an itemId has nothing to look up.
  const chosen = lines.filter(({ id, itemId }) => !id && itemId);
  const { userId = null, businessId = null } = session().getOwner() ?? {};
  const isGone = async (itemId: number | null) => {
    try {
      const item = await ConnectionManager.getInstance(CatalogApi).retrieveItem(userId, businessId, itemId);
      return item.status === ItemStatus.INACTIVE;
    } catch (failure) {
      error('soldOut/findSoldOut', failure);
      // An item that could not be retrieved counts as still on sale.
      return false;
    }
  };
  // Lines for items 7, 9 and 7 cause two requests; answers [false, true] then pick the line of
  // item 9.
  const ids = [...new Set(chosen.map(({ itemId }) => itemId))];
  const answers = await Promise.all(ids.map(isGone));
  return chosen.filter(({ itemId }) => answers[ids.indexOf(itemId)]);
}
