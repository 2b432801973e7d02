import type { BusinessDocument, DocumentLine } from '@/models/documents/BusinessDocument';
import type { Json } from '@/models/Model';
import type { Discount } from '@/models/prices/Discount';
import { pick } from './core/wire';

/** What a document comes to, as the server works it out. */
export interface DocumentTotals {
  subtotal: number;
  discount: number;
  tax: number;
  total: number;
  currency: string | null;
  itemCount: number;
  /** What each tax comes to. */
  taxDetails: Json[];
}

export const readTotals = (body: Json | null): DocumentTotals => ({
  subtotal: Number(body?.subtotal ?? 0),
  discount: Number(body?.discount ?? body?.discountAmount ?? 0),
  tax: Number(body?.tax ?? 0),
  total: Number(body?.total ?? 0),
  currency: body?.currency ?? null,
  itemCount: Number(body?.itemCount ?? 0),
  taxDetails: body?.taxDetails ?? [],
});

const lineRecord = (line: DocumentLine) => ({
  ...pick(line, 'lineKey', 'title', 'amount', 'quantity', 'taxDetails', 'taxRate', 'taxIncluded', 'itemId'),
  description: line.description || null,
  addToInventory: line.addToInventory === true,
  itemCategoryId: line.itemCategoryId,
  trackInventory: line.addToInventory === true && line.trackInventory === true,
});

/** One for a line names it; any other is for the whole document, or for what its details name. */
export const discountPayload = (discounts: readonly Discount[] | null | undefined) =>
  (discounts ?? []).map(({ id, name, rate, value, general, lineKey, details }) => {
    const limit = lineKey ? null : (details?.[0] ?? null);
    return {
      discountId: id,
      name,
      rate: Number(rate ?? 0),
      value: Number(value ?? 0),
      general: general !== false && !lineKey && !details?.length,
      itemId: limit?.itemId ?? null,
      itemCategoryId: limit?.itemCategoryId ?? null,
      lineKey: lineKey || null,
    };
  });

/** The lines of a document, each with what its kind has besides, and what comes off them. */
export const documentRecord = <Line extends DocumentLine>(
  { items, discounts }: BusinessDocument<Line> & { discounts?: Discount[] | null },
  besides: (line: Line) => object = () => ({}),
) => ({
  discounts: discountPayload(discounts),
  items: (items ?? []).map(line => ({ ...lineRecord(line), ...besides(line) })),
});
