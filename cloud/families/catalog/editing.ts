import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { Refusal } from '../../http';
import { type Call, ownRecord } from '../../rest/call';
import type { Rules } from '../../rest/family';
import { ownerFields, type Row } from '../../rest/records';
import { requireName } from '../../rest/resources';
import { type Answer, byManager, byStaff } from '../../rest/who';
import { itemView } from './items';

const permission = BusinessRolePermissionsEnum.ALLOW_CATALOG_MANAGEMENT;

/** What callers send along with an item and the cloud keeps elsewhere, or by its id alone. */
const NESTED = [
  'id',
  'coupon',
  'itemCategory',
  'itemAssignations',
  'itemModifierAssignations',
  'itemTaxes',
  'itemTagAssignations',
  'inventoryLots',
];

/** The catalog of tens of thousands is read as a whole: fields without a value are not worth their bytes. */
const withoutNested = (fields: Record<string, any>) =>
  Object.fromEntries(Object.entries(fields).filter(([name, value]) => value !== null && !NESTED.includes(name)));

/** Gives the item to exactly these professionals; those who had it keep their own terms. */
function assign({ records, owner }: Call, item: Row, userIds: number[]) {
  const known = records.list('item-assignations', owner, { itemId: item.id });
  for (const old of known) if (!userIds.includes(old.userId)) records.remove(old.id);
  const { price, duration, currency, allowedServiceTypeLocal, allowedServiceTypeOnSite } = item;
  const terms = { price, duration, currency, allowedServiceTypeLocal, allowedServiceTypeOnSite };
  for (const userId of userIds.filter(id => !known.some(one => one.userId === id)))
    records.insert('item-assignations', owner, { itemId: item.id, userId, status: 'active', ...terms });
}

function keepItem(call: Call, old: Row | null): Row {
  const { records, owner, body } = call;
  const { itemAssignationUserIds, ...fields } = body;
  requireName({ ...old, ...fields });
  if (fields.itemCategoryId) ownRecord(call, 'item-categories', fields.itemCategoryId);
  const createdAt = old?.createdAt ?? new Date().toISOString();
  const data = withoutNested({ status: 'active', ...old, ...fields, ...ownerFields(owner), createdAt });
  const item = old ? records.replace(old.id, data) : records.insert('items', owner, data);
  if (itemAssignationUserIds) assign(call, item, itemAssignationUserIds);
  return itemView(records, owner, item);
}

const FLAGS = [
  'allowedServiceTypeLocal',
  'allowedServiceTypeOnSite',
  'allowedCustomization',
  'allowedTaxes',
  'allowedStock',
  'stockRecipe',
  'allowedOnline',
  'allowedKiosk',
  'allowedPos',
  'customPricing',
  'snapEligible',
  'supportUnreferencedRefund',
  'lastMinuteBuffer',
];

const editMany: Answer = call => {
  const { records, body } = call;
  const change = Object.fromEntries(FLAGS.filter(flag => flag in body).map(flag => [flag, body[flag]]));
  const taxes = 'taxIds' in body ? { itemTaxIds: body.taxIds ?? [] } : {};
  for (const id of body.itemIds ?? []) records.update(ownRecord(call, 'items', id), { ...change, ...taxes });
};

function removeItem({ records, owner }: Call, item: Row) {
  for (const own of records.list('item-assignations', owner, { itemId: item.id })) records.remove(own.id);
  records.remove(item.id);
}

function removeCategories(call: Call, categories: Row[]) {
  const { records, owner } = call;
  for (const { id } of categories) {
    for (const item of records.list('items', owner, { itemCategoryId: id })) removeItem(call, item);
    records.remove(id);
  }
}

/** A column for each thing that a spreadsheet of the catalog is read for. */
const exportItems: Answer = async ({ records, owner, files }) => {
  const categories = new Map(records.list('item-categories', owner).map(one => [one.id, one.name]));
  const cell = (value: unknown) => {
    const text = String(value ?? '');
    // A spreadsheet would run what begins like a formula.
    return `"${(/^[=+\-@\t\r]/.test(text) && typeof value !== 'number' ? `'${text}` : text).replaceAll('"', '""')}"`;
  };
  const rows = records
    .list('items', owner)
    .map(item => [categories.get(item.itemCategoryId), item.name, item.sku, item.barcode, item.price, item.cost]);
  const lines = [['Category', 'Name', 'SKU', 'Barcode', 'Price', 'Cost'], ...rows].map(row => row.map(cell).join());
  const { url } = await files.keep(
    owner,
    new File([`\uFEFF${lines.join('\r\n')}`], 'catalog.csv', { type: 'text/csv' }),
  );
  return { type: 'catalog', resourceUrl: url, createdAt: new Date().toISOString() };
};

const sum = (amounts: number[]) => Number(amounts.reduce((total, amount) => total + amount, 0).toPrecision(15));

/** What the item costs with its extras and ingredients. */
const previewCost: Answer = call => {
  const { baseMethod, manualCost, ignoreRecipes, expectedProfitRate, elements, recipes } = call.body;
  const kept = call.body.itemId ? ownRecord(call, 'items', call.body.itemId).cost : 0;
  const baseCost = baseMethod === 'manual' ? Number(manualCost) || 0 : (kept ?? 0);
  const elementsCost = sum((elements ?? []).map((element: Row) => Number(element.cost) || 0));
  const recipesCost = sum(
    (recipes ?? []).map(({ referenceItemId, quantity, unit }: Row) => {
      const ingredient = ownRecord(call, 'items', referenceItemId);
      if (unit !== (ingredient.units ?? 'each'))
        throw new Refusal(501, 'server/not_available', 'Not available here: a recipe in other units than its stock');
      return (Number(ingredient.cost) || 0) * quantity;
    }),
  );
  const totalCost = sum([baseCost, elementsCost, ignoreRecipes ? 0 : recipesCost]);
  const costs = { baseCost, elementsCost, recipesCost, totalCost, priceBasisCost: totalCost };
  return { ...costs, ignoreRecipes: ignoreRecipes === true, expectedProfitRate };
};

const change: Answer = call => keepItem(call, ownRecord(call, 'items', call.params.itemId));
const removeOne: Answer = call => removeItem(call, ownRecord(call, 'items', call.params.itemId));
const removeCategory: Answer = call =>
  removeCategories(call, [ownRecord(call, 'item-categories', call.params.categoryId)]);
const removeAll: Answer = call => removeCategories(call, call.records.list('item-categories', call.owner));

export const editingRules: Rules = {
  'POST ITEM_BUSINESS_CREATE': byManager(permission, call => keepItem(call, null)),
  'PUT ITEM_BUSINESS_UPDATE': byManager(permission, change),
  'PUT ITEM_BUSINESS_UPDATE_CATEGORY': byManager(permission, change),
  'PUT ITEM_BUSINESS_ITEMS_BULK_EDIT': byManager(permission, editMany),
  'DELETE ITEM_BUSINESS_DELETE': byManager(permission, removeOne),
  'DELETE ITEM_BUSINESS_CATEGORIES_DELETE': byManager(permission, removeCategory),
  'DELETE ITEM_BUSINESS_CATEGORIES_DELETE_ALL': byManager(permission, removeAll),
  'GET ITEM_BUSINESS_EXPORT': byManager(permission, exportItems),
  'POST ITEM_BUSINESS_COST_PREVIEW': byStaff(previewCost),
};
