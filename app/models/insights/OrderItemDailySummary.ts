/*
 * Reads the sales of each day into a fixed shape, with readDay filling gaps before the base class
 * receives the list.
 */
import { sumOf } from '../amounts';
import type { Json } from '../Model';
import { Summary } from '../Summary';

interface DailySummary {
  /** As the server writes the day. */
  date: string;
  categories: {
    itemCategoryId: number | null;
    name: string | null;
    items: { itemId: number | null; name: string | null; quantity: number | null }[];
  }[];
  /** All pieces sold that day. */
  total: number;
}

const readDay = (day: Json): DailySummary => {
  const categories = ((day.categories ?? []) as Json[]).map(({ itemCategoryId, name, items }) => ({
    itemCategoryId,
    name,
    items: ((items ?? []) as Json[]).map(item => ({ itemId: item.itemId, name: item.name, quantity: item.quantity })),
  }));
  const sold = categories.flatMap(category => category.items);
  // A total that was sent wins, even 0; only without a number are the quantities added up, across
  // all categories.
  const total = typeof day.total === 'number' ? day.total : sumOf(sold, item => item.quantity);
  return { date: day.date || '', categories, total };
};

/** What was sold on each day of a period. */
export class OrderItemDailySummary extends Summary {
  dailySummaries: DailySummary[] = [];

  override deserialize(source?: object | null) {
    // Without a list nothing is touched, so days read earlier remain. Other fields of the source
    // are not passed on.
    if (!source || !('dailySummaries' in source) || !Array.isArray(source.dailySummaries)) return this;
    return super.deserialize({ dailySummaries: source.dailySummaries.map(readDay) });
  }
}
