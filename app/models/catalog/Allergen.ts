import type { OneOf } from '../Model';

/** In the order in which lists of allergens are always shown. */
export const Allergen = {
  GLUTEN: 'gluten',
  EGGS: 'eggs',
  PEANUTS: 'peanuts',
  DAIRY: 'dairy',
  CELERY: 'celery',
  MUSTARD: 'mustard',
  MOLLUSCS: 'molluscs',
  CRUSTACEANS: 'crustaceans',
  FISH: 'fish',
  SOY: 'soy',
  TREE_NUTS: 'tree_nuts',
  SESAME: 'sesame',
  LUPIN: 'lupin',
  SULPHITES: 'sulphites',
} as const;
export type Allergen = OneOf<typeof Allergen>;

export const ALL_ALLERGENS: readonly Allergen[] = Object.values(Allergen);

export const isAllergenKey = (value: unknown) => (ALL_ALLERGENS as readonly unknown[]).includes(value);

const parseList = (text: string): unknown => {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
};

/** The known allergens of a list, or of its JSON text: each once and in the usual order. */
export const sanitizeAllergens = (value: unknown): Allergen[] => {
  const list = typeof value === 'string' ? parseList(value) : value;
  return Array.isArray(list) && list.length > 0 ? ALL_ALLERGENS.filter(allergen => list.includes(allergen)) : [];
};
