import type { ItemCategory } from '@/models/catalog/ItemCategory';

// Choosing items in a catalog, category by category.

/** The same with the value taken out, or put in. */
export const toggled = <Value>(all: ReadonlySet<Value>, value: Value): ReadonlySet<Value> => {
  const rest = new Set(all);
  if (!rest.delete(value)) rest.add(value);
  return rest;
};

/** With all of the category, or with none of it when all was chosen. */
export function toggledCategory(chosen: ReadonlySet<number>, { items }: ItemCategory): ReadonlySet<number> {
  const ids = (items ?? []).flatMap(({ id }) => id ?? []);
  const isWhole = ids.length === items?.length && ids.every(id => chosen.has(id));
  return new Set(isWhole ? [...chosen].filter(id => !ids.includes(id)) : [...chosen, ...ids]);
}
