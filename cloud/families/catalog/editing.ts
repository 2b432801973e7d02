import { textsOf } from '@/foundation/texts/Localization';
import { report } from '@/foundation/texts/report';
import { Item } from '@/models/catalog/Item';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { Refusal } from '../../http';
import { type Call, ownRecord } from '../../rest/call';
import type { Rules } from '../../rest/family';
import { announce } from '../../rest/feed';
import { readAs } from '../../rest/fields';
import { inLanguageOf } from '../../rest/language';
import { type OwnerPath, ownerFields, type Row } from '../../rest/records';
import { requireName } from '../../rest/resources';
import { type Answer, byManager, byStaff } from '../../rest/who';
import { money } from '../../table';
import { keepCounting } from '../orders/raffles';
import { currencyOf } from '../orders/save';
import { publishTable } from '../reports/publish';
import { costFields, costOf, refuseCircle, renewCost, renewRecipes } from './costs';
import { itemView, nextPlace } from './items';

const texts = textsOf(report);

const permission = BusinessRolePermissionsEnum.ALLOW_CATALOG_MANAGEMENT;

/** What callers send along with an item and the cloud keeps elsewhere, by its id alone, or works out itself. */
const NESTED = [
  'id',
  'costCalculation',
  'raffleEntriesGenerated',
  'coupon',
  'itemCategory',
  'itemAssignations',
  'itemModifierAssignations',
  'itemTaxes',
  'itemTagAssignations',
  'inventoryLots',
];

/** What it is connected with travels as ids alone. */
const LINKS = { itemModifierGroupIds: 'numbers', itemTaxIds: 'numbers', itemTagIds: 'numbers' } as const;

/** The catalog of tens of thousands is read as a whole: fields without a value are not worth their bytes. */
const withoutNested = (fields: Record<string, any>) =>
  Object.fromEntries(Object.entries(fields).filter(([name, value]) => value !== null && !NESTED.includes(name)));

const briefLine = ({ id, referenceItemId, quantity, unit, measure }: Row) => ({
  id,
  referenceItemId,
  quantity,
  unit,
  measure,
});

const TERMS = [
  'price',
  'duration',
  'lastMinuteBuffer',
  'currency',
  'allowedServiceTypeLocal',
  'allowedServiceTypeOnSite',
];

/** Professionals go along with a new price or length, except where they have terms of their own. */
export function followTerms({ records, owner }: Call, old: Row, item: Row) {
  const changed = TERMS.filter(name => old[name] !== item[name]);
  if (!changed.length) return;
  for (const one of records.list('item-assignations', owner, { itemId: item.id })) {
    const followed = changed.filter(name => (one[name] ?? null) === (old[name] ?? null));
    if (followed.length) records.update(one, Object.fromEntries(followed.map(name => [name, item[name] ?? null])));
  }
}

/** Gives the item to these professionals, on its own terms; those who have it keep theirs. */
export function addProfessionals({ records, owner }: Call, item: Row, userIds: number[]) {
  const known = records.list('item-assignations', owner, { itemId: item.id });
  const terms = Object.fromEntries(TERMS.map(name => [name, item[name]]));
  for (const userId of userIds.filter(id => !known.some(one => one.userId === id)))
    records.insert('item-assignations', owner, { itemId: item.id, userId, status: 'active', ...terms });
}

/** Whoever performs services performs a new one, too: nobody could book it otherwise. */
export function addProviders(call: Call, item: Row) {
  if (item.type !== 'service') return;
  const providers = call.records.list('business-users', call.owner, { status: 'active', provider: 1 });
  addProfessionals(
    call,
    item,
    providers.map(({ userId }) => userId),
  );
}

/** Whoever begins to perform services performs them all until somebody says otherwise: nobody could book her, either. */
export function addServices(call: Call, owner: OwnerPath, userId: number) {
  if (call.records.list('item-assignations', owner, { userId }).length) return;
  for (const item of call.records.list('items', owner, { type: 'service' }))
    addProfessionals({ ...call, owner }, item, [userId]);
}

/** The same, and nobody else performs it afterwards. */
function assign(call: Call, item: Row, userIds: number[]) {
  for (const old of call.records.list('item-assignations', call.owner, { itemId: item.id }))
    if (!userIds.includes(old.userId)) call.records.remove(old.id);
  addProfessionals(call, item, userIds);
}

/** On these depends what something costs that is made of an item. */
const COSTED_BY = ['cost', 'units', 'measure', 'baseEquivalent'];

function keepItem(call: Call, old: Row | null): Row {
  const { records, owner, body } = call;
  const { itemAssignationUserIds } = readAs({ itemAssignationUserIds: 'numbers' }, body);
  const fields = { ...readAs(Item, body), ...readAs(LINKS, body) };
  requireName({ ...old, ...fields });
  if (fields.itemCategoryId) ownRecord(call, 'item-categories', fields.itemCategoryId);
  // Catalogs are read by category: nobody would ever see it.
  else if (!old) throw new Refusal(400, 'request/invalid', 'A new item stands in a category');
  if (fields.itemBundles) {
    fields.itemBundles = fields.itemBundles.map(briefLine);
    if (old) refuseCircle(call, old.id, fields.itemBundles);
  }
  if (fields.raffleConfig) fields.raffleConfig = keepCounting(old, fields.raffleConfig);
  const createdAt = old?.createdAt ?? new Date().toISOString();
  const currency = fields.currency ?? old?.currency ?? currencyOf(records, owner);
  const sent = withoutNested({ status: 'active', ...old, ...fields, currency, ...ownerFields(owner), createdAt });
  // A gift card without a price costs what is on it.
  if (sent.type === 'gift-card') sent.price ||= sent.amount;
  const own = { costCalculation: old?.costCalculation, raffleEntriesGenerated: old?.raffleEntriesGenerated };
  const data = { ...sent, ...own, ...costFields(call, old, sent) };
  const item = old ? records.replace(old.id, data) : records.insert('items', owner, data);
  if (old) followTerms(call, old, item);
  if (old && COSTED_BY.some(name => old[name] !== item[name])) renewRecipes(call, item);
  if (itemAssignationUserIds) assign(call, item, itemAssignationUserIds);
  // What has just run out must not be sold from a list that is open.
  if (old && old.status !== item.status) announce(call, 'item', 'updated', { id: item.id });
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
  for (const id of body.taxIds ?? []) ownRecord(call, 'taxes', id);
  const taxes = 'taxIds' in body ? { itemTaxIds: body.taxIds ?? [] } : {};
  for (const id of body.itemIds ?? []) {
    const old = ownRecord(call, 'items', id);
    const next: Record<string, unknown> = { ...change, ...taxes };
    // What has no recipe goes on being counted.
    if (next.stockRecipe && !old.itemBundles?.length) delete next.stockRecipe;
    const item = records.update(old, next);
    followTerms(call, old, item);
    if (item.itemBundles?.length) renewCost(call, item);
  }
};

/**
 * With its place on each menu and shelf, those who perform it and what they earn with it. Somebody may have it in her cart:
 * there it goes on with its taxes.
 */
function removeItem({ records, owner }: Call, item: Row) {
  for (const collection of ['item-assignations', 'menu-items', 'commissions', 'stocks', 'lots'])
    for (const own of records.list(collection, owner, { itemId: item.id })) records.remove(own.id);
  records.remove(item.id);
  const { name, itemTaxIds, allowedTaxes } = item;
  records.place('former-items', owner, item.id, { name, itemTaxIds, allowedTaxes });
}

function removeCategories(call: Call, categories: Row[]) {
  const { records, owner } = call;
  for (const { id, name } of categories) {
    for (const item of records.list('items', owner, { itemCategoryId: id })) removeItem(call, item);
    for (const rule of records.list('commissions', owner, { itemCategoryId: id })) records.remove(rule.id);
    records.remove(id);
    records.place('former-item-categories', owner, id, { name });
  }
}

/** A column for each thing that a spreadsheet of the catalog is read for. */
const exportItems: Answer = call => {
  const { records, owner } = call;
  const categories = new Map(records.list('item-categories', owner).map(one => [one.id, one.name]));
  const head = inLanguageOf(call, () => [
    texts.report_category,
    texts.report_item,
    'SKU',
    texts.report_barcode,
    texts.report_price,
    texts.report_cost,
  ]);
  const lines = records
    .list('items', owner)
    .map(({ itemCategoryId, name, sku, barcode, price, cost }) => [
      categories.get(itemCategoryId),
      name,
      sku,
      barcode,
      money(price),
      cost == null ? null : money(cost),
    ]);
  return publishTable(call, 'catalog', [head, ...lines]);
};

/** Stores nothing: the form shows it while somebody types. */
const previewCost: Answer = call => {
  const { itemId, ...settings } = call.body;
  const known = itemId ? ownRecord(call, 'items', itemId) : null;
  return costOf(call, { known, ...settings } as Parameters<typeof costOf>[1]);
};

/** Codes name one item only, and what was sold of an item is not sold of its copy. */
function copyItem(call: Call, { id, sku, barcode, raffleEntriesGenerated, ...item }: Row, itemCategoryId: number) {
  const { records, owner } = call;
  const copy = records.insert('items', owner, { ...item, itemCategoryId, createdAt: new Date().toISOString() });
  for (const { id: _, ...terms } of records.list('item-assignations', owner, { itemId: id }))
    records.insert('item-assignations', owner, { ...terms, itemId: copy.id });
}

const copyCategory: Answer = call => {
  const { records, owner, params, body } = call;
  requireName(body);
  const { id, ...category } = ownRecord(call, 'item-categories', params.categoryId);
  const priority = nextPlace(records.list('item-categories', owner));
  const copy = records.insert('item-categories', owner, {
    ...category,
    name: body.name,
    priority,
    createdAt: new Date().toISOString(),
  });
  for (const item of records.list('items', owner, { itemCategoryId: id })) copyItem(call, item, copy.id);
  return copy;
};

const setPicture: Answer = async call => {
  const { records, owner, files, file, params } = call;
  if (!file) throw new Refusal(400, 'request/file_missing', 'A picture is needed');
  ownRecord(call, 'items', params.itemId);
  const { id: resourceId, url: resourceUrl } = await files.keep(owner, file);
  return records.atomically(() =>
    itemView(records, owner, records.update(ownRecord(call, 'items', params.itemId), { resourceId, resourceUrl })),
  );
};

const change: Answer = call => keepItem(call, ownRecord(call, 'items', call.params.itemId));
const removeOne: Answer = call => removeItem(call, ownRecord(call, 'items', call.params.itemId));
const removeCategory: Answer = call =>
  removeCategories(call, [ownRecord(call, 'item-categories', call.params.categoryId)]);
const removeAll: Answer = call => removeCategories(call, call.records.list('item-categories', call.owner));

export const editingRules: Rules = {
  'POST ITEM_BUSINESS_CREATE': byManager(permission, call => keepItem(call, null)),
  'PUT ITEM_BUSINESS_UPDATE': byManager(permission, change),
  'PUT ITEM_BUSINESS_UPDATE_EXTENDED': byManager(permission, setPicture),
  'PUT ITEM_BUSINESS_UPDATE_CATEGORY': byManager(permission, change),
  'PUT ITEM_BUSINESS_ITEMS_BULK_EDIT': byManager(permission, editMany),
  'POST ITEM_BUSINESS_CATEGORIES_COPY': byManager(permission, copyCategory),
  'DELETE ITEM_BUSINESS_DELETE': byManager(permission, removeOne),
  'DELETE ITEM_BUSINESS_CATEGORIES_DELETE': byManager(permission, removeCategory),
  'DELETE ITEM_BUSINESS_CATEGORIES_DELETE_ALL': byManager(permission, removeAll),
  'GET ITEM_BUSINESS_EXPORT': byManager(permission, exportItems),
  'POST ITEM_BUSINESS_COST_PREVIEW': byStaff(previewCost),
};
