import { Allergen } from '@/models/catalog/Allergen';
import { item } from '../texts/item';
import { captionsOf } from './displayAttributes';

const { attributes } = captionsOf(item);

/** What is not known as an allergen gets a warning sign without a name. */
export const getPrettyAllergenesAttributes = attributes(
  () => ({
    [Allergen.GLUTEN]: ['item_allergen_gluten', 'launcherAmber', 'barley'],
    [Allergen.EGGS]: ['item_allergen_eggs', 'launcherGold', 'egg'],
    [Allergen.PEANUTS]: ['item_allergen_peanuts', 'launcherOrange', 'peanut'],
    [Allergen.DAIRY]: ['item_allergen_dairy', 'launcherSky', 'cheese'],
    [Allergen.CELERY]: ['item_allergen_celery', 'launcherGreen', 'leaf'],
    [Allergen.MUSTARD]: ['item_allergen_mustard', 'launcherCoral', 'bottle-tonic'],
    [Allergen.MOLLUSCS]: ['item_allergen_molluscs', 'launcherTeal', 'snail'],
    [Allergen.CRUSTACEANS]: ['item_allergen_crustaceans', 'launcherRose', 'food-variant'],
    [Allergen.FISH]: ['item_allergen_fish', 'launcherCyan', 'fish'],
    [Allergen.SOY]: ['item_allergen_soy', 'launcherEmerald', 'soy-sauce'],
    [Allergen.TREE_NUTS]: ['item_allergen_tree_nuts', 'aux10', 'tree'],
    [Allergen.SESAME]: ['item_allergen_sesame', 'launcherSlate', 'circle-double'],
    [Allergen.LUPIN]: ['item_allergen_lupin', 'launcherPurple', 'flower'],
    [Allergen.SULPHITES]: ['item_allergen_sulphites', 'aux06', 'bottle-wine'],
  }),
  [null, 'launcherSlate', 'alert-circle-outline'],
);
