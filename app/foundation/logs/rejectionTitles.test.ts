/*
 * Checks the sentences for two refusals that carry details: stock that runs short and a raffle
 * sale that is turned down. Stock titles are compared with literal text, raffle titles with the
 * entry of the text table.
 */
import { raffle } from '@/foundation/texts/raffles/raffle';
import { textsOf } from '../texts/Localization';
import { ErrorReferences } from './ErrorReferences';
import { formatInventoryNegativeStockDialogTitle, raffleSaleRejectedDialogTitle } from './rejectionTitles';
import { ServerError } from './ServerError';

const texts = textsOf(raffle);

const refused = (reference: string, details?: Record<string, unknown>) =>
  new ServerError(reference, reference, 'No', details);

it('names every item that is short', () => {
  const title = (details?: Record<string, unknown>) =>
    formatInventoryNegativeStockDialogTitle(refused(ErrorReferences.INVENTORY_NEGATIVE_STOCK_NOT_ALLOWED, details));
  // The second item has neither name nor stock, so its line falls back to the id and to 0.
  expect(title({ items: [{ itemName: 'Coffee', stocks: 2 }, { itemId: 9 }] })).toBe(
    'There is not enough stock for this sale.\n\nCoffee: 2 left\nItem 9: 0 left',
  );
  expect(title({ items: [] })).toBe('There is not enough stock for this sale.');
  expect(title()).toBe('There is not enough stock for this sale.');
});

it.each([
  ['window', 'raffle_window_closed'],
  ['max', 'raffle_max_per_customer'],
  ['quantity', 'raffle_quantity_invalid'],
  ['other', 'raffle_sold_out'],
  [undefined, 'raffle_sold_out'],
] as const)('explains a raffle refused for "%s"', (reason, key) => {
  // The row without a reason passes no details at all, which has to end in the default as well.
  expect(raffleSaleRejectedDialogTitle(refused('raffle/rejected', reason && { reason }))).toBe(texts[key]);
});
