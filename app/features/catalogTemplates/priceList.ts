import type { UserLanguage } from '@/models/accounts/UserDetail';
import type { CatalogDraft } from '@/models/catalog/CatalogDraft';
import type { Item } from '@/models/catalog/Item';
import type { TemplateItem, TemplateItemSerialized } from '@/models/catalog/TemplateItem';
import type { TemplateItemCategory, TemplateItemCategorySerialized } from '@/models/catalog/TemplateItemCategory';
import type { Currency } from '@/models/places/Currency';

/** What the steps of the wizard hand on. */
export interface WizardParams {
  language: UserLanguage;
  itemsSerialized: TemplateItemSerialized[];
  categoriesSerialized: TemplateItemCategorySerialized[];
}

const distance = ({ factor }: TemplateItem) => Math.abs(Number(factor ?? 0) - 1);

/** What most people come for: its price is asked, and the others follow from it. */
export const leadingItem = (items: readonly TemplateItem[]): TemplateItem =>
  items.reduce((best, one) => (distance(one) < distance(best) ? one : best));

/** By item: what was typed for it, else what follows from the price of the leading one. */
export function pricesOf(
  items: readonly TemplateItem[],
  typed: ReadonlyMap<number | null, number | null>,
  currency: Currency | null,
): Map<number | null, number | null> {
  const leading = leadingItem(items);
  const asked = typed.get(leading.id) ?? null;
  const base = asked && asked / (Number(leading.factor) || 1);
  return new Map(
    items.map(item => {
      if (typed.has(item.id)) return [item.id, typed.get(item.id)!];
      return [item.id, base ? item.getPrice(currency, base) : null];
    }),
  );
}

type Terms = Partial<
  Pick<Item, 'allowedServiceTypeLocal' | 'allowedServiceTypeOnSite' | 'allowedTaxes' | 'allowedCustomization'>
>;

/** The catalog as it will be: only categories of which something was chosen, in their order. */
export const draftCatalog = (
  categories: readonly TemplateItemCategory[],
  items: readonly TemplateItem[],
  language: UserLanguage,
  terms: Terms,
): CatalogDraft[] =>
  categories
    .map(category => ({
      name: category.getName(language),
      color: category.getColor(),
      items: items
        .filter(({ templateItemCategoryId }) => templateItemCategoryId === category.id)
        .sort((one, other) => (one.priority ?? 0) - (other.priority ?? 0))
        .map(item => ({
          type: item.type,
          name: item.getName(language),
          description: item.getDescription(language) || null,
          price: item.price,
          duration: item.duration,
          resourceUrl: item.getImage(),
          isWash: item.isWash,
          ...terms,
        })),
    }))
    .filter(category => category.items.length);
