/*
 * Describes catalog items and allergens for the screen: text, colour, icon and, for items, the
 * label of the name field. An item type is looked up in two tables, one for its look and one for
 * the label, and the results are joined into one record. The tables fall back separately, so a
 * type may have its own look and still take the product's label.
 */
import { item } from '@/foundation/texts/items/item';
import { Allergen } from '@/models/catalog/Allergen';
import { ItemType } from '@/models/catalog/Item';
import { coupons } from '../texts/coupons';
import { captionsOf, type Value } from './displayAttributes';

/**
 * Both makers are bound to the coupon and item texts, so the keys in the tables below have to come
 * from these two groups.
 */
const { attributes, captions } = captionsOf(coupons, item);

/**
 * The last row stands in for types that are not listed and for null.
 */
const typeAttributes = attributes(
  () => ({
    [ItemType.SERVICE]: ['item_service', 'aux04', 'content-cut'],
    [ItemType.COUPON]: ['item_service_type_coupon', 'aux06', 'ticket-percent-outline'],
    [ItemType.GIFT_CARD]: ['item_service_type_gift_card', 'aux03', 'gift-outline'],
    [ItemType.RAFFLE]: ['item_service_type_raffle', 'aux03', 'ticket-confirmation-outline'],
    [ItemType.BUNDLE]: ['item_bundle', 'aux07', 'cube-outline'],
    [ItemType.RENEWAL]: ['item_renewal', 'aux08', 'autorenew'],
  }),
  ['item_product', 'aux05', 'package-variant'],
);

/**
 * Raffle has no entry here: it shows its own text and icon, but its name field is labelled as a
 * product's.
 */
const nameLabelOf = captions(
  () => ({
    [ItemType.SERVICE]: 'item_service_name',
    [ItemType.COUPON]: 'coupons_name',
    [ItemType.GIFT_CARD]: 'item_gift_card_name',
    [ItemType.BUNDLE]: 'item_bundle_name',
    [ItemType.RENEWAL]: 'item_renewal_name',
  }),
  'item_product_name',
);

/** Whatever has no look of its own is a product. */
export const getItemTypeAttributes = (type: Value) => ({ ...typeAttributes(type), nameLabel: nameLabelOf(type) });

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
