import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { type Call, hasRight } from '../../rest/call';
import { type OwnerPath, ownerFields, type Records, type Row } from '../../rest/records';
import { nextPlace } from '../catalog/items';
import type { OrderAccess } from './access';

type Fields = Record<string, any>;

interface TypedProduct {
  type?: string;
  name: string;
  price: number;
  currency: string;
  itemCategoryId: number;
  allowedStock: boolean;
  itemTaxIds: number[];
  itemTagIds?: number[];
}

/** What somebody has typed, as a product that can be sold again. */
export const insertProduct = (records: Records, owner: OwnerPath, { itemTagIds = [], ...product }: TypedProduct): Row =>
  records.insert('items', owner, {
    type: 'product',
    status: 'active',
    priority: nextPlace(records.list('items', owner, { itemCategoryId: product.itemCategoryId })),
    allowedTaxes: true,
    ...product,
    itemTagIds,
    ...ownerFields(owner),
    createdAt: new Date().toISOString(),
  });

/**
 * What was typed at the counter and is to be sold again becomes a product of the catalog, with the taxes that the line has
 * been charged. A device that sends the line once more means the same product.
 */
export function keepCustomItems(
  { records, caller }: Call,
  { owner, byStaff }: Omit<OrderAccess, 'order'>,
  lines: Fields[],
  saved: Fields[],
): Fields[] {
  const mayAdd = () => hasRight(records, caller, owner, BusinessRolePermissionsEnum.ALLOW_CATALOG_MANAGEMENT);
  if (!byStaff || !lines.some(({ addToInventory }) => addToInventory === true) || !mayAdd()) return lines;
  const usual = records.list('taxes', owner).filter(tax => tax.type !== 'order' && tax.default === true);
  return lines.map(line => {
    if (line.itemId || line.addToInventory !== true) return line;
    const known = saved.find(({ orderReference }) => orderReference && orderReference === line.orderReference);
    const category = records.getOwn(owner, 'item-categories', line.itemCategoryId);
    if (known?.itemId || !category) return { ...line, itemId: known?.itemId ?? null };
    const item = insertProduct(records, owner, {
      name: line.name,
      price: line.customPrice,
      currency: line.currency,
      itemCategoryId: category.id,
      allowedStock: line.trackInventory === true,
      itemTaxIds: usual.map(({ id }) => id),
      itemTagIds: (line.metadata?.kitchenTags ?? []).map(({ id }: Fields) => id),
    });
    return { ...line, itemId: item.id, addToInventory: false };
  });
}
