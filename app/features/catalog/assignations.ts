import type { Item } from '@/models/catalog/Item';
import type { ItemAssignation } from '@/models/catalog/ItemAssignation';

/** The item after somebody's terms have changed; the same one when they do not concern it. */
export function withAssignation(item: Item, changed: ItemAssignation): Item {
  if (changed.itemId && item.id && Number(changed.itemId) !== Number(item.id)) return item;
  const isSame = ({ id, userId }: ItemAssignation) =>
    (!!id && id === changed.id) || (!!userId && userId === changed.userId);
  if (!item.itemAssignations?.some(isSame)) return item;
  return item.copyWith({
    itemAssignations: item.itemAssignations.map(one =>
      isSame(one) ? changed.copyWith({ user: changed.user ?? one.user }) : one,
    ),
  });
}

/** The item as this person sells it. The catalog's own stays as it is: whoever saves it must not save her price. */
export const asPerformedBy = (item: Item, userId: number | null) => item.copyWith().loadAssignation(userId);
