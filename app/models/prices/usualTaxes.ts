import { ItemType } from '../catalog/Item';
import { type TaxSetting, TaxSettingType } from './TaxSetting';

type Terms = Pick<TaxSetting, 'id' | 'type' | 'enabled' | 'default'>;

/** Whether it says something about what the shop charges: money on a gift card is taxed when it is spent. */
export const isTaxed = ({ type, allowedTaxes }: { id: unknown; type?: unknown; allowedTaxes?: unknown }) =>
  type !== ItemType.GIFT_CARD && allowedTaxes !== false;

/**
 * What a new item is taxed with where no neighbour shows it: the tax that is marked for this, else what all that is sold
 * shares, else, before anything is, the only one there is. `taxed` holds the taxes of each item that has to have some.
 */
export function usualTaxes<Tax extends Terms>(taxes: readonly Tax[], taxed: readonly (readonly unknown[])[]): Tax[] {
  const onItems = taxes.filter(({ type, enabled }) => type !== TaxSettingType.ORDER && enabled !== false);
  const marked = onItems.filter(tax => tax.default === true);
  if (marked.length) return marked;
  if (taxed.length) return onItems.filter(({ id }) => taxed.every(ids => ids.includes(id)));
  return onItems.length === 1 ? onItems : [];
}
