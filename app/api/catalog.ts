import { buildQueryString } from '@/foundation/requests';
import { Resource } from '@/models/business/Resource';
import { type CostCalculation, Item } from '@/models/catalog/Item';
import { ItemCategory } from '@/models/catalog/ItemCategory';
import type { ItemMeasure, ItemUnits } from '@/models/catalog/ItemUnits';
import { Report } from '@/models/documents/Report';
import { readCatalog } from './catalogText';
import { ApiCore, type Code, type Id } from './core/ApiCore';
import { list, nothing, one } from './core/answers';
import { buildException } from './core/failures';

/** A place in a list that was sorted by hand. */
export interface ReorderEntry {
  id: number | null;
  priority: number;
}

export interface ItemsAndCategories {
  items: Item[];
  categories: ItemCategory[];
}

/** Switches for many items at once; only those given are sent. */
export interface ItemFlagsEdit {
  itemIds: number[];
  allowedServiceTypeLocal?: boolean | null;
  allowedServiceTypeOnSite?: boolean | null;
  allowedCustomization?: boolean | null;
  allowedTaxes?: boolean | null;
  allowedStock?: boolean | null;
  stockRecipe?: boolean | null;
  allowedOnline?: boolean | null;
  allowedKiosk?: boolean | null;
  allowedPos?: boolean | null;
  customPricing?: boolean | null;
  snapEligible?: boolean | null;
  supportUnreferencedRefund?: boolean | null;
  taxIds?: number[] | null;
  lastMinuteBuffer?: number | null;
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
  'taxIds',
  'lastMinuteBuffer',
] as const;

export interface CostPreview {
  itemId: number | null;
  baseMethod: string;
  manualCost: number;
  ignoreRecipes: boolean;
  expectedProfitRate: number | null;
  measure: ItemMeasure;
  units: ItemUnits;
  baseEquivalent: number | null;
  recipes: { referenceItemId: number; quantity: number; unit: ItemUnits; measure: ItemMeasure }[];
  elements: { id: number | null; name: string | null; cost: number }[];
}

/** Which of the catalog is wanted, each false unless given. */
export type CatalogFilters = [
  filterServices?: boolean,
  resolvePrices?: boolean,
  filterOnline?: boolean,
  filterKiosk?: boolean,
  filterPos?: boolean,
];
const FILTERS = ['filterServices', 'resolvePrices', 'filterOnline', 'filterKiosk', 'filterPos'];
const filterQuery = (filters: CatalogFilters) =>
  buildQueryString(Object.fromEntries(FILTERS.map((name, at) => [name, filters[at] ?? false])));

const readCategories = list(ItemCategory, 'categories');
const readItems = list(Item, 'items');

const allItems = (categories: ItemCategory[]) => categories.flatMap(category => category.items ?? []);

/** Takes the items out of their categories, each marked with its own. */
const apart = (categories: ItemCategory[], mark: boolean): ItemsAndCategories => {
  const items = categories.flatMap(category => {
    const own = category.items ?? [];
    category.items = [];
    if (!mark) return own;
    const { id, name, color } = category;
    const head = new ItemCategory().deserialize({ id, name, color });
    for (const item of own) item.itemCategory = head;
    return own;
  });
  return { items, categories };
};

/** Its relations travel as ids alone; an item never carries its stock. */
const itemRecord = (
  item: Item,
  itemAssignationUserIds?: number[],
  itemModifierGroupIds?: number[],
  itemTaxIds?: number[],
  itemTagIds: number[] = [],
) => {
  const { inventoryLots, ...fields } = item.toJSON();
  return { ...fields, itemAssignationUserIds, itemModifierGroupIds, itemTaxIds, itemTagIds };
};

/** Reads and edits what a user or business sells: categories with their items. */
export class CatalogApi extends ApiCore {
  // Categories with their items ----------------------------------------------------------------------------------------

  retrieveItemsCategories(userId: Id, businessId: Id, ...filters: CatalogFilters) {
    const key = userId ? 'ITEM_USER_CATEGORIES_RETRIEVE' : 'ITEM_BUSINESS_CATEGORIES_RETRIEVE';
    return this.call(key, { userId, businessId }, { query: filterQuery(filters) }, readCategories);
  }

  retrieveItemsCategoriesPublic(userCode: Code, businessCode: Code, ...filters: CatalogFilters) {
    const key = userCode ? 'ITEM_USER_CATEGORIES_RETRIEVE_PUBLIC' : 'ITEM_BUSINESS_CATEGORIES_RETRIEVE_PUBLIC';
    return this.call(key, { userCode, businessCode }, { query: filterQuery(filters) }, readCategories);
  }

  /** What one professional performs in a business; everything while nobody is chosen. */
  retrieveItemsCategoriesWithOwnership(userId: Id, businessId: Id, ...filters: CatalogFilters) {
    const values = { userId: userId ?? null, businessId };
    return this.call(
      'ITEM_USER_CATEGORIES_RETRIEVE_OWNERSHIP',
      values,
      { query: filterQuery(filters) },
      readCategories,
    );
  }

  retrieveItemsCategoriesWithOwnershipPublic(userCode: Code, businessCode: Code, ...filters: CatalogFilters) {
    const values = { userCode: userCode ?? null, businessCode };
    return this.call(
      'ITEM_USER_CATEGORIES_RETRIEVE_OWNERSHIP_PUBLIC',
      values,
      { query: filterQuery(filters) },
      readCategories,
    );
  }

  // The same in one list -----------------------------------------------------------------------------------------------

  retrieveItems(...catalog: Parameters<CatalogApi['retrieveItemsCategories']>) {
    return this.retrieveItemsCategories(...catalog).then(allItems, rethrow);
  }

  retrieveItemsWithOwnership(...catalog: Parameters<CatalogApi['retrieveItemsCategoriesWithOwnership']>) {
    return this.retrieveItemsCategoriesWithOwnership(...catalog).then(allItems, rethrow);
  }

  /** Gives back the catalog already known when nothing in it has changed. */
  retrieveItemsAndCategories(
    userId: Id,
    businessId: Id,
    filterServices = false,
    resolvePrices = false,
    filterOnline = false,
    filterKiosk = false,
    filterPos = false,
    known: ItemsAndCategories | null = null,
  ) {
    const key = userId ? 'ITEM_USER_CATEGORIES_RETRIEVE' : 'ITEM_BUSINESS_CATEGORIES_RETRIEVE';
    const query = filterQuery([filterServices, resolvePrices, filterOnline, filterKiosk, filterPos]);
    return this.call(key, { userId, businessId }, { query, asText: true }, text => readCatalog(text, known));
  }

  retrieveItemsAndCategoriesPublic(...catalog: Parameters<CatalogApi['retrieveItemsCategoriesPublic']>) {
    return this.retrieveItemsCategoriesPublic(...catalog).then(categories => apart(categories, true), rethrow);
  }

  retrieveItemsAndCategoriesWithOwnership(...catalog: Parameters<CatalogApi['retrieveItemsCategoriesWithOwnership']>) {
    return this.retrieveItemsCategoriesWithOwnership(...catalog).then(found => apart(found, false), rethrow);
  }

  retrieveItemsAndCategoriesWithOwnershipPublic(
    ...catalog: Parameters<CatalogApi['retrieveItemsCategoriesWithOwnershipPublic']>
  ) {
    return this.retrieveItemsCategoriesWithOwnershipPublic(...catalog).then(found => apart(found, false), rethrow);
  }

  // Items --------------------------------------------------------------------------------------------------------------

  /** The items of one category, or all of the account without one. */
  retrieveCategoryItems(userId: Id, businessId: Id, categoryId?: Id) {
    const [ofCategory, all] = userId
      ? (['ITEM_USER_CATEGORIES_ITEMS_LIST', 'ITEM_USER_RETRIEVE'] as const)
      : (['ITEM_BUSINESS_CATEGORIES_ITEMS_LIST', 'ITEM_BUSINESS_RETRIEVE'] as const);
    return this.call(categoryId ? ofCategory : all, { userId, businessId, categoryId }, {}, readItems);
  }

  retrieveCategoryItemsPublic(userCode: Code, businessCode: Code, categoryId?: Id) {
    const [ofCategory, all] = userCode
      ? (['ITEM_USER_CATEGORIES_ITEMS_LIST_PUBLIC', 'ITEM_USER_RETRIEVE_PUBLIC'] as const)
      : (['ITEM_BUSINESS_CATEGORIES_ITEMS_LIST_PUBLIC', 'ITEM_BUSINESS_RETRIEVE_PUBLIC'] as const);
    return this.call(categoryId ? ofCategory : all, { userCode, businessCode, categoryId }, {}, readItems);
  }

  retrieveItem(userId: Id, businessId: Id, itemId: Id) {
    return this.call(userId ? 'ITEM_USER_GET' : 'ITEM_BUSINESS_GET', { userId, businessId, itemId }, {}, one(Item));
  }

  retrieveItemPublic(userCode: Code, businessCode: Code, itemId: Id) {
    const key = userCode ? 'ITEM_USER_GET_PUBLIC' : 'ITEM_BUSINESS_GET_PUBLIC';
    return this.call(key, { userCode, businessCode, itemId }, {}, one(Item));
  }

  createItems(userId: Id, businessId: Id, ...item: Parameters<typeof itemRecord>) {
    const key = userId ? 'ITEM_USER_CREATE' : 'ITEM_BUSINESS_CREATE';
    return this.call(key, { userId, businessId }, { method: 'POST', body: itemRecord(...item) }, one(Item));
  }

  updateItems(userId: Id, businessId: Id, itemId: Id, ...item: Parameters<typeof itemRecord>) {
    const key = userId ? 'ITEM_USER_UPDATE' : 'ITEM_BUSINESS_UPDATE';
    return this.call(key, { userId, businessId, itemId }, { method: 'PUT', body: itemRecord(...item) }, one(Item));
  }

  updateItemCategory(userId: Id, businessId: Id, itemId: Id, itemCategoryId: Id) {
    const key = userId ? 'ITEM_USER_UPDATE_CATEGORY' : 'ITEM_BUSINESS_UPDATE_CATEGORY';
    const call = { method: 'PUT', body: { itemCategoryId } } as const;
    return this.call(key, { userId, businessId, itemId }, call, one(Item));
  }

  reorderItems(userId: Id, businessId: Id, items: ReorderEntry[]) {
    const key = userId ? 'ITEM_USER_REORDER' : 'ITEM_BUSINESS_REORDER';
    return this.call(key, { userId, businessId }, { method: 'PUT', body: { items } }, one(Item));
  }

  bulkEditItemsFlags(userId: Id, businessId: Id, edit: ItemFlagsEdit) {
    const key = userId != null ? 'ITEM_USER_ITEMS_BULK_EDIT' : 'ITEM_BUSINESS_ITEMS_BULK_EDIT';
    const flags = FLAGS.filter(flag => edit[flag] !== undefined).map(flag => [flag, edit[flag]]);
    const body = { itemIds: edit.itemIds, ...Object.fromEntries(flags) };
    return this.call(key, { userId, businessId }, { method: 'PUT', body }, nothing);
  }

  deleteItems(userId: Id, businessId: Id, itemId: Id) {
    const key = userId ? 'ITEM_USER_DELETE' : 'ITEM_BUSINESS_DELETE';
    return this.call(key, { userId, businessId, itemId }, { method: 'DELETE' }, nothing);
  }

  // Categories ---------------------------------------------------------------------------------------------------------

  createItemsCategories(userId: Id, businessId: Id, name: string, priority: number, color: string | null = null) {
    const key = userId ? 'ITEM_USER_CATEGORIES_CREATE' : 'ITEM_BUSINESS_CATEGORIES_CREATE';
    const call = { method: 'POST', body: { name, priority, color } } as const;
    return this.call(key, { userId, businessId }, call, one(ItemCategory));
  }

  updateItemsCategories(
    userId: Id,
    businessId: Id,
    categoryId: Id,
    name: string,
    priority: number,
    color: string | null = null,
  ) {
    const key = userId ? 'ITEM_USER_CATEGORIES_UPDATE' : 'ITEM_BUSINESS_CATEGORIES_UPDATE';
    const call = { method: 'PUT', body: { name, priority, color } } as const;
    return this.call(key, { userId, businessId, categoryId }, call, one(ItemCategory));
  }

  reorderItemsCategories(userId: Id, businessId: Id, categories: ReorderEntry[]) {
    const key = userId ? 'ITEM_USER_CATEGORIES_REORDER' : 'ITEM_BUSINESS_CATEGORIES_REORDER';
    return this.call(key, { userId, businessId }, { method: 'PUT', body: { categories } }, one(ItemCategory));
  }

  deleteItemsCategories(userId: Id, businessId: Id, categoryId: Id) {
    const key = userId ? 'ITEM_USER_CATEGORIES_DELETE' : 'ITEM_BUSINESS_CATEGORIES_DELETE';
    return this.call(key, { userId, businessId, categoryId }, { method: 'DELETE' }, nothing);
  }

  deleteAllItemsCategories(userId: Id, businessId: Id) {
    const key = userId ? 'ITEM_USER_CATEGORIES_DELETE_ALL' : 'ITEM_BUSINESS_CATEGORIES_DELETE_ALL';
    return this.call(key, { userId, businessId }, { method: 'DELETE' }, nothing);
  }

  // Export, pictures and costs -----------------------------------------------------------------------------------------

  exportItems(userId: Id, businessId: Id) {
    return this.call(userId ? 'ITEM_USER_EXPORT' : 'ITEM_BUSINESS_EXPORT', { userId, businessId }, {}, one(Report));
  }

  /** The server makes the pictures afterwards. */
  generateCatalogImages(userId: Id, businessId: Id) {
    const key = userId ? 'ITEM_USER_GENERATE_IMAGES' : 'ITEM_BUSINESS_GENERATE_IMAGES';
    return this.call(key, { userId, businessId }, { method: 'POST', body: {} }, nothing);
  }

  generateItemImage(userId: Id, businessId: Id, itemId: Id) {
    const key = userId ? 'ITEM_USER_GENERATE_IMAGE' : 'ITEM_BUSINESS_GENERATE_IMAGE';
    return this.call(key, { userId, businessId, itemId }, { method: 'POST', body: {} }, one(Resource));
  }

  previewItemCost(userId: Id, businessId: Id, request: CostPreview) {
    const key = userId ? 'ITEM_USER_COST_PREVIEW' : 'ITEM_BUSINESS_COST_PREVIEW';
    const call = { method: 'POST', body: request } as const;
    return this.call(key, { userId, businessId }, call, (body): CostCalculation => body);
  }
}

/** Failures of the read underneath are wrapped once more, as by every operation. */
function rethrow(failure: unknown): never {
  throw buildException(failure);
}
