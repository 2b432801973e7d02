/*
 * Names the fields of items, modifier groups and discounts that are meant for customers, with a
 * nested list for each relation. Items also carry a cost, an SKU and a barcode, which are left out
 * here.
 */
import { personFields } from '../../identity/people';
import { shown } from '../../rest/shown';

/** What customers read of the catalog. */

export const modifierGroupFields = shown('id name requiredQuantity maxQuantity popUpAutomatically priority', {
  modifiers: shown('id itemModifierGroupId name requiredQuantity maxQuantity price priority'),
});

export const discountFields = shown(
  'id name type value rate days dayStartHour dayEndHour startedAt endedAt scheduled general lineKey',
  { details: shown('id itemId itemCategoryId type value rate quantity applyAll') },
);

/**
 * Used for the item and again for each assignation, because a professional's price or duration can
 * differ from the item's.
 */
const terms = 'price currency duration lastMinuteBuffer allowedServiceTypeLocal allowedServiceTypeOnSite';
/**
 * The text runs over several lines, so names are parted by line breaks and indentation as well as
 * single spaces.
 */
export const itemFields = shown(
  `id type name description itemCategoryId amount status priority resourceUrl allergens ${terms}
  allowedCustomization allowedTaxes allowedOnline allowedKiosk allowedPos customPricing requiresPreparation
  snapEligible isWash unitSize measure units businessId userId`,
  {
    itemCategory: shown('id name color'),
    itemAssignations: shown(`id itemId userId status ${terms}`, { user: personFields }),
    itemModifierAssignations: shown('itemModifierGroupId', { itemModifierGroup: modifierGroupFields }),
    itemTaxes: shown('taxId', { taxSetting: shown('id name type category rate fixed') }),
    itemTagAssignations: shown('tagId', { tag: shown('id name type') }),
  },
);
