/*
 * Decides which parts of the item form are offered for a type of item and the current user, and
 * gives each its texts and icon. partsOf walks the keys of ICONS, drops those that isShown refuses
 * and builds the rest from their id.
 */
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { ItemType } from '@/models/catalog/Item';
import type { FormPart } from '@/ui/controls/FormParts';
import { managesCatalog, mayEditCatalog } from '../catalogAccess';

const texts = textsOf(itemRecords);

/**
 * The order of these keys is the order of the parts. A new key also needs the two texts that carry
 * its name, and shows for every type unless isShown gets a case for it.
 */
const ICONS = {
  general: 'text-box-outline',
  availability: 'eye-outline',
  taxes: 'sale',
  catalog: 'tag-multiple-outline',
  payments: 'credit-card-outline',
  inventory: 'package-variant',
  cost: 'cash',
  team: 'account-group-outline',
  raffle: 'ticket-confirmation-outline',
} as const;
export type PartId = keyof typeof ICONS;

const isShown = (part: PartId, type: ItemType | null) => {
  const isRaffle = type === ItemType.RAFFLE;
  const isService = type === ItemType.SERVICE;
  switch (part) {
    case 'taxes':
      return mayEditCatalog();
    case 'catalog':
    case 'payments':
      return !isRaffle && mayEditCatalog();
    case 'inventory':
      return !isRaffle && !isService;
    case 'cost':
      return isService || type === ItemType.PRODUCT;
    case 'team':
      return isService && managesCatalog();
    case 'raffle':
      return isRaffle;
    default:
      return true;
  }
};

/** What can be filled in of an item of this kind, by whoever looks. */
export const partsOf = (type: ItemType | null): FormPart<PartId>[] =>
  (Object.keys(ICONS) as PartId[])
    .filter(part => isShown(part, type))
    .map(id => ({
      id,
      title: texts[`item_editor_section_${id}`],
      subtitle: texts[`item_editor_section_${id}_text`],
      icon: ICONS[id],
    }));
