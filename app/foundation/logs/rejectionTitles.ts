/*
 * Words two refusals of a sale from the details the server sends along. Both functions take
 * missing or unexpected details and still return a sentence, so a dialog has something to show.
 */
import { order } from '@/foundation/texts/orders/order';
import { raffle } from '@/foundation/texts/raffles/raffle';
import { fillText, textsOf } from '../texts/Localization';
import type { ServerError } from './ServerError';

const texts = textsOf(order, raffle);

interface ShortItem {
  itemId?: number;
  itemName?: string;
  stocks?: number;
}

/** Names each item that the sale asks too much of, with what is left of it. */
export const formatInventoryNegativeStockDialogTitle = ({ details }: ServerError): string => {
  // Details may be missing, or their items may be no list; the title then stands alone.
  const items: ShortItem[] = Array.isArray(details?.items) ? details.items : [];
  // An empty name counts as none, so that item is shown by its id.
  const lines = items.map(({ itemId, itemName, stocks }) =>
    itemName
      ? fillText(texts.order_error_negative_stock_item_line, { name: itemName, available: stocks ?? 0 })
      : fillText(texts.order_error_negative_stock_item_line_no_name, { id: itemId ?? '', available: stocks ?? 0 }),
  );
  const title = texts.order_error_negative_stock_not_allowed;
  return lines.length ? `${title}\n\n${lines.join('\n')}` : title;
};

export const raffleSaleRejectedDialogTitle = ({ details }: ServerError): string => {
  switch (details?.reason) {
    case 'window':
      return texts.raffle_window_closed;
    case 'max':
      return texts.raffle_max_per_customer;
    case 'quantity':
      return texts.raffle_quantity_invalid;
    // A reason not listed above, or none, reads as sold out.
    default:
      return texts.raffle_sold_out;
  }
};
