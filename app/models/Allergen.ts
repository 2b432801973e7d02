import type { OneOf } from './Model';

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
