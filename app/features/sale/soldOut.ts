import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import { ItemStatus } from '@/models/catalog/Item';
import type { OrderProduct } from '@/models/orders/OrderProduct';

/** Of what nobody has sent yet, the lines that have run out since they were chosen. It never fails. */
export async function findSoldOut(lines: readonly OrderProduct[]): Promise<OrderProduct[]> {
  const chosen = lines.filter(({ id, itemId }) => !id && itemId);
  const { userId = null, businessId = null } = session().getOwner() ?? {};
  const ask = (itemId: number | null) =>
    ConnectionManager.getInstance(CatalogApi).retrieveItem(userId, businessId, itemId);
  try {
    const items = await Promise.all([...new Set(chosen.map(({ itemId }) => itemId))].map(ask));
    const gone = new Set(items.filter(({ status }) => status === ItemStatus.INACTIVE).map(({ id }) => id));
    return chosen.filter(({ itemId }) => gone.has(itemId));
  } catch (failure) {
    error('soldOut/findSoldOut', failure);
    return [];
  }
}
