import type { Item } from './Item';

type Drafted =
  | 'type'
  | 'name'
  | 'description'
  | 'price'
  | 'duration'
  | 'resourceUrl'
  | 'isWash'
  | 'allowedServiceTypeLocal'
  | 'allowedServiceTypeOnSite'
  | 'allowedTaxes'
  | 'allowedCustomization';

/** A category of a catalog that is about to be made, with its items, as it travels to the server. */
export interface CatalogDraft {
  name: string;
  color?: string | null;
  items: Partial<Pick<Item, Drafted>>[];
}
