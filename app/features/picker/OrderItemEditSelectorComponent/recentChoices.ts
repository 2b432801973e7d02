import type { Item } from '@/models/catalog/Item';
import type { ItemModifierGroup } from '@/models/catalog/ItemModifierGroup';
import type { ModifierDetail } from '@/models/orders/OrderLine';
import { addModifier, type Details, unfilledGroups } from './modifiers';

// How items were ordered last on this device: the next customer in the queue often wants the same, whoever serves her.
// Notes are not among it. An allergy is one person's.

const MOST = 3;
const recent = new Map<Item['id'], readonly Details[]>();

export const describeChoices = (details: Details) =>
  details.map(({ name, quantity }) => (Number(quantity ?? 1) > 1 ? `${quantity} × ${name}` : name)).join(', ');

export function rememberChoices({ id }: Item, details: Details) {
  if (!details.length) return;
  const others = (recent.get(id) ?? []).filter(other => describeChoices(other) !== describeChoices(details));
  recent.set(id, [details, ...others].slice(0, MOST));
}

/** The same once more, at the prices of today; null when that can no longer be chosen, or no longer suffices. */
export function chooseAgain(details: Details, groups: readonly ItemModifierGroup[]): ModifierDetail[] | null {
  let chosen: ModifierDetail[] = [];
  for (const { itemModifierGroupId, itemModifierId, quantity } of details) {
    const group = groups.find(({ id }) => id === itemModifierGroupId);
    const modifier = group?.modifiers?.find(({ id }) => id === itemModifierId);
    for (let unit = 0; unit < Number(quantity ?? 1); unit++) {
      const more = group && modifier ? addModifier(chosen, group, modifier) : null;
      if (!more) return null;
      chosen = more;
    }
  }
  return unfilledGroups(groups, chosen).length ? null : chosen;
}

export const recentChoices = ({ id }: Item, groups: readonly ItemModifierGroup[]): Details[] =>
  (recent.get(id) ?? []).flatMap(details => {
    const again = chooseAgain(details, groups);
    return again ? [again] : [];
  });
