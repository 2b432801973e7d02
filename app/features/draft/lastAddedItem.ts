import type { OrderProduct } from '@/models/orders/OrderProduct';
import type { Service } from '@/models/orders/Service';
import type { OrderInProgress } from './OrderInProgress';

/** Keeps a copy: what happens to the line afterwards does not reach it. */
export const rememberLine = (draft: OrderInProgress, line: Service | OrderProduct | undefined) => {
  draft.lastAddedItem = line?.copyWith() ?? null;
};

/** After a line has gone. */
export const rememberLastLine = (draft: OrderInProgress) =>
  rememberLine(draft, draft.services.at(-1) ?? draft.products.at(-1));
