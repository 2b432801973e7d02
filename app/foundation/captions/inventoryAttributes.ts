/*
 * Describes stock movements by direction and inventory records by type. For a type, two tables are
 * read with the same value: one gives caption, colour and icon, the other a longer explanation,
 * and the result carries both.
 */
import { InventoryType } from '@/models/inventory/Inventory';
import { InventoryMovementType } from '@/models/inventory/InventoryMovement';
import { inventory } from '../texts/inventories/inventory';
import { captionsOf, type Value } from './displayAttributes';

const { attributes, captions } = captionsOf(inventory);

/**
 * No fallback is given, so a value other than in or out yields empty text, colour and icon.
 */
export const getInventoryMovementAttributes = attributes(() => ({
  [InventoryMovementType.IN]: ['inventory_movement_type_in', 'positiveDark', 'arrow-down'],
  [InventoryMovementType.OUT]: ['inventory_movement_type_out', 'destructiveDark', 'arrow-up'],
}));

const typeAttributes = attributes(() => ({
  [InventoryType.ADJUSTMENT]: ['inventory_type_adjustment', 'auxContent', 'adjust'],
  [InventoryType.PURCHASE]: ['inventory_type_purchase', 'auxContent', 'point-of-sale'],
  [InventoryType.SALE]: ['inventory_type_sale', 'auxContent', 'sale'],
  [InventoryType.TRANSFER]: ['inventory_type_transfer', 'auxContent', 'transfer'],
  [InventoryType.OPENING_BALANCE]: ['inventory_type_inventory', 'auxContent', 'scale-balance'],
  [InventoryType.DAMAGE_LOSS]: ['inventory_type_loss', 'auxContent', 'trash-can'],
  [InventoryType.RETURN]: ['inventory_type_return', 'auxContent', 'backup-restore'],
}));

/**
 * Must list the same types as typeAttributes: a type added just there would have a caption but an
 * empty explanation.
 */
const explain = captions(() => ({
  [InventoryType.ADJUSTMENT]: 'inventory_type_adjustment_text',
  [InventoryType.PURCHASE]: 'inventory_type_purchase_text',
  [InventoryType.SALE]: 'inventory_type_sale_text',
  [InventoryType.TRANSFER]: 'inventory_type_transfer_text',
  [InventoryType.OPENING_BALANCE]: 'inventory_type_inventory_text',
  [InventoryType.DAMAGE_LOSS]: 'inventory_type_loss_text',
  [InventoryType.RETURN]: 'inventory_type_return_text',
}));

/**
 * The explanation goes last, over the empty extra that the table returns.
 */
export const getInventoryTypeAttributes = (type: Value) => ({ ...typeAttributes(type), extra: explain(type) });
