/*
 * Turns an inventory document into a list row with a caption, its date, the items concerned and,
 * if asked for one item, the amount for it. The document type gives caption and icon, except for a
 * sale whose lines all brought goods back. The parts are worked out separately and joined in one
 * AmountRow.
 */
import { getInventoryTypeAttributes } from '@/foundation/captions/inventoryAttributes';
import { formatDateHour } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { type Inventory, InventoryType } from '@/models/inventory/Inventory';
import { InventoryMovementType } from '@/models/inventory/InventoryMovement';
import AmountRow from '@/ui/lists/AmountRow';
import { writeStock } from './stockQuantity';

const texts = textsOf(inventoryRecords);

interface InventoryRowOptions {
  /** Shows how much more or less there is of this item because of the document. */
  itemId?: number;
  onPress: (inventory: Inventory) => void;
  testID: string;
}

/** "Oat Milk, Flour and 3 more". */
function describeItems(inventory: Inventory) {
  // Lines without an item name are skipped, and an item with several lines is named once.
  const names = [...new Set(inventory.getMovementsForDisplay().flatMap(({ item }) => item?.name ?? []))];
  // Three names are written out. Four become two names and "2 more", so the remainder is never
  // just one.
  const more = names.length > 3 ? ` ${fillText(texts.inventory_more, { count: names.length - 2 })}` : '';
  return names.slice(0, more ? 2 : 3).join(', ') + more;
}

function describeAmount(inventory: Inventory, itemId?: number) {
  // Without an item the row has no amount, as a document may concern many.
  if (!itemId) return null;
  const line = inventory.inventoryMovements?.find(one => one.itemId === itemId);
  const counted = line?.balanceQuantity;
  const net = inventory.getNetQuantity(itemId);
  // The test is against null, so a counted 0 still gets its equals sign.
  const text = counted != null ? `= ${writeStock(counted, line!.item)}` : writeStock(net, line?.item ?? null);
  return net > 0 ? `+${text}` : text;
}

/** A sale that was called off has two documents: one for what left, one for what came back. */
function describeDocument({ type, reference, inventoryMovements }: Inventory) {
  const { text, icon } = getInventoryTypeAttributes(type);
  const isBack =
    type === InventoryType.SALE && inventoryMovements?.every(line => line.type === InventoryMovementType.IN);
  // The caption needs the number of the sale, so without a reference the usual one is used.
  if (isBack && reference)
    return {
      name: fillText(texts.inventory_sale_back, { number: reference }),
      icon: getInventoryTypeAttributes(InventoryType.RETURN).icon,
    };
  return { name: reference ? `${text} ${reference}` : text, icon };
}

/** A document of the stock, with what it was about. */
export function inventoryRow(inventory: Inventory, { itemId, onPress, testID }: InventoryRowOptions) {
  return new AmountRow({
    id: inventory.id,
    ...describeDocument(inventory),
    text: [formatDateHour(inShop(inventory.createdAt)), describeItems(inventory)].filter(Boolean).join(' · '),
    amount: describeAmount(inventory, itemId),
    onPress: () => onPress(inventory),
    testID,
  });
}
