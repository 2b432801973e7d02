/*
 * Reads the catalog of a user or a business and sends the edits to its items, categories, pictures
 * and costs. The reads come in two shapes: categories that hold their items, and the same answer
 * taken apart by `allItems` or `apart` into flat lists. The flat variants build on the nested ones
 * and pass failures through `rethrow`. `retrieveItemsAndCategories` goes its own way: it asks for
 * text, compares versions, and can hand back the catalog the caller already has. Edits of items
 * share `itemRecord`, which decides what of an item is sent.
 */
import { buildQueryString } from '@/foundation/requests';
import { Resource } from '@/models/business/Resource';
import { type CostCalculation, Item } from '@/models/catalog/Item';
import { ItemCategory } from '@/models/catalog/ItemCategory';
import type { ItemMeasure, ItemUnits } from '@/models/catalog/ItemUnits';
import { Report } from '@/models/documents/Report';
import { readCatalog, versionOf } from './catalogText';
import { ApiCore, type Code, type Id } from './core/ApiCore';
import { at, atOwner } from './core/address';
import { list, nothing, one } from './core/answers';
import { buildException } from './core/failures';
import { form, type Upload } from './core/forms';
import { url } from './urls/catalog';

/** A place in a list that was sorted by hand. */
export interface ReorderEntry {
  id: number | null;
  priority: number;
}

/**
 * Where `apart` made this, the categories have had their `items` emptied, so the items are found
 * in the flat list alone.
 */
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

/**
 * Posted as it is by `previewItemCost`, so these names are the ones the server reads. `itemId` may
 * be null, which lets an item be priced before it is saved.
 */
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
/**
 * Paired by place with `CatalogFilters` and with the list built in `retrieveItemsAndCategories`.
 * All three must keep one order, as a swap would still compile and ask for the wrong catalog.
 */
const FILTERS = ['filterServices', 'resolvePrices', 'filterOnline', 'filterKiosk', 'filterPos'];
/**
 * All five names are always sent: `[true, undefined, true]` asks for `filterServices` and
 * `filterOnline` as true and the other three as false. The `at` in here is the place in the list,
 * not the imported function.
 */
const filterQuery = (filters: CatalogFilters) =>
  buildQueryString(Object.fromEntries(FILTERS.map((name, at) => [name, filters[at] ?? false])));

const readCategories = list(ItemCategory, 'categories');
const readItems = list(Item, 'items');

/**
 * A category without a list of items counts as empty and adds nothing.
 */
const allItems = (categories: ItemCategory[]) => categories.flatMap(category => category.items ?? []);

/** Takes the items out of their categories, each marked with its own. */
const apart = (categories: ItemCategory[], mark: boolean): ItemsAndCategories => {
  const items = categories.flatMap(category => {
    const own = category.items ?? [];
    // A new array is put in place and the old one is not cleared, because `own` still points to
    // the old one and is about to be returned. The category passed in is changed by this.
    category.items = [];
    // Unmarked items keep the `itemCategory` they were read with, whatever it is.
    if (!mark) return own;
    const { id, name, color } = category;
    // A small copy with three fields, shared by the items of this category. Pointing at the full
    // category instead would tie the items to the object that callers go on to edit.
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
  // `inventoryLots` is named only to leave it out. The id lists are spread last, so they win over
  // fields of the same name. Lists left undefined vanish from the JSON, whereas tags default to
  // `[]` and are sent as an empty list when the caller says nothing.
  const { inventoryLots, ...fields } = item.toJSON();
  return { ...fields, itemAssignationUserIds, itemModifierGroupIds, itemTaxIds, itemTagIds };
};

/** Reads and edits what a user or business sells: categories with their items. */
export class CatalogApi extends ApiCore {
  // Categories with their items ----------------------------------------------------------------------------------------

  retrieveItemsCategories(userId: Id, businessId: Id, ...filters: CatalogFilters) {
    const address = atOwner(url.ITEM_USER_CATEGORIES_RETRIEVE, { userId, businessId });
    return this.get(address, readCategories, { query: filterQuery(filters) });
  }

  retrieveItemsCategoriesPublic(userCode: Code, businessCode: Code, ...filters: CatalogFilters) {
    const address = atOwner(url.ITEM_USER_CATEGORIES_RETRIEVE_PUBLIC, { userCode, businessCode });
    return this.get(address, readCategories, { query: filterQuery(filters) });
  }

  /** What one professional performs in a business; everything while nobody is chosen. */
  retrieveItemsCategoriesWithOwnership(userId: Id, businessId: Id, ...filters: CatalogFilters) {
    // Both ids belong to the question here, so this uses `at` and not `atOwner`. An undefined user
    // becomes null, which keeps one value for 'nobody chosen'.
    const address = at(url.ITEM_USER_CATEGORIES_RETRIEVE_OWNERSHIP, { userId: userId ?? null, businessId });
    return this.get(address, readCategories, { query: filterQuery(filters) });
  }

  retrieveItemsCategoriesWithOwnershipPublic(userCode: Code, businessCode: Code, ...filters: CatalogFilters) {
    // As with the ids above, a missing user code is passed on as null.
    const address = at(url.ITEM_USER_CATEGORIES_RETRIEVE_OWNERSHIP_PUBLIC, {
      userCode: userCode ?? null,
      businessCode,
    });
    return this.get(address, readCategories, { query: filterQuery(filters) });
  }

  // The same in one list -----------------------------------------------------------------------------------------------

  retrieveItems(...catalog: Parameters<CatalogApi['retrieveItemsCategories']>) {
    // `rethrow` stands as the second argument of `then`, so it receives failures of the request
    // and not errors thrown by `allItems` itself.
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
    // Listed in the order of `FILTERS`, since `filterQuery` goes by place.
    const query = filterQuery([filterServices, resolvePrices, filterOnline, filterKiosk, filterPos]);
    const address = atOwner(url.ITEM_USER_CATEGORIES_RETRIEVE, { userId, businessId });
    // Null without a known catalog, so no version is sent and a full answer is expected.
    const version = known && versionOf(known);
    // A null text means unchanged, and the very object passed as `known` comes back, so callers
    // can compare by identity. The `keep` key is set only with `filterPos`; it holds the business
    // and the query, so catalogs read with different filters do not share a key. Without a
    // business it says 'own'.
    return this.get(address, (text, newest) => (text === null ? known! : readCatalog(text, newest)), {
      query,
      asText: true,
      version,
      // The till's own.
      ...(filterPos && { keep: `catalog ${businessId || 'own'} ${query}` }),
    });
  }

  retrieveItemsAndCategoriesPublic(...catalog: Parameters<CatalogApi['retrieveItemsCategoriesPublic']>) {
    // The public catalog marks its items with their category; the two reads by ownership below
    // pass false and leave them as they came.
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
    // A missing category, or one of 0, selects the template for all items; `readItems` reads
    // either answer.
    const template = categoryId ? url.ITEM_USER_CATEGORIES_ITEMS_LIST : url.ITEM_USER_RETRIEVE;
    return this.get(atOwner(template, { userId, businessId, categoryId }), readItems);
  }

  retrieveCategoryItemsPublic(userCode: Code, businessCode: Code, categoryId?: Id) {
    const template = categoryId ? url.ITEM_USER_CATEGORIES_ITEMS_LIST_PUBLIC : url.ITEM_USER_RETRIEVE_PUBLIC;
    return this.get(atOwner(template, { userCode, businessCode, categoryId }), readItems);
  }

  retrieveItem(userId: Id, businessId: Id, itemId: Id) {
    return this.get(atOwner(url.ITEM_USER_GET, { userId, businessId, itemId }), one(Item));
  }

  retrieveItemPublic(userCode: Code, businessCode: Code, itemId: Id) {
    return this.get(atOwner(url.ITEM_USER_GET_PUBLIC, { userCode, businessCode, itemId }), one(Item));
  }

  /**
   * The trailing arguments are those of `itemRecord`, shared with `updateItems`, so a change to
   * its parameters reaches the callers of both.
   */
  createItems(userId: Id, businessId: Id, ...item: Parameters<typeof itemRecord>) {
    return this.post(atOwner(url.ITEM_USER_CREATE, { userId, businessId }), itemRecord(...item), one(Item));
  }

  updateItems(userId: Id, businessId: Id, itemId: Id, ...item: Parameters<typeof itemRecord>) {
    return this.put(atOwner(url.ITEM_USER_UPDATE, { userId, businessId, itemId }), itemRecord(...item), one(Item));
  }

  /** Gives the item a picture of its own. */
  updateItemExtended(userId: Id, businessId: Id, itemId: Id, file: Upload) {
    return this.put(atOwner(url.ITEM_USER_UPDATE_EXTENDED, { userId, businessId, itemId }), form({ file }), one(Item));
  }

  updateItemCategory(userId: Id, businessId: Id, itemId: Id, itemCategoryId: Id) {
    const address = atOwner(url.ITEM_USER_UPDATE_CATEGORY, { userId, businessId, itemId });
    return this.put(address, { itemCategoryId }, one(Item));
  }

  reorderItems(userId: Id, businessId: Id, items: ReorderEntry[]) {
    return this.put(atOwner(url.ITEM_USER_REORDER, { userId, businessId }), { items }, one(Item));
  }

  bulkEditItemsFlags(userId: Id, businessId: Id, edit: ItemFlagsEdit) {
    // The user is tested against null, so 0 still counts as a user, and only null or undefined
    // takes the address of the business.
    const address = at(userId != null ? url.ITEM_USER_ITEMS_BULK_EDIT : url.ITEM_BUSINESS_ITEMS_BULK_EDIT, {
      userId,
      businessId,
    });
    return this.put(address, edit, nothing);
  }

  deleteItems(userId: Id, businessId: Id, itemId: Id) {
    return this.delete(atOwner(url.ITEM_USER_DELETE, { userId, businessId, itemId }), nothing);
  }

  // Categories ---------------------------------------------------------------------------------------------------------

  createItemsCategories(userId: Id, businessId: Id, name: string, priority: number, color: string | null = null) {
    const address = atOwner(url.ITEM_USER_CATEGORIES_CREATE, { userId, businessId });
    return this.post(address, { name, priority, color }, one(ItemCategory));
  }

  updateItemsCategories(
    userId: Id,
    businessId: Id,
    categoryId: Id,
    name: string,
    priority: number,
    color: string | null = null,
  ) {
    const address = atOwner(url.ITEM_USER_CATEGORIES_UPDATE, { userId, businessId, categoryId });
    // A colour left out is sent as null, not omitted. A caller who changes only the name should
    // pass the present colour along.
    return this.put(address, { name, priority, color }, one(ItemCategory));
  }

  /** The category with all its items once more, under another name. */
  copyItemsCategory(userId: Id, businessId: Id, categoryId: Id, name: string) {
    const address = atOwner(url.ITEM_USER_CATEGORIES_COPY, { userId, businessId, categoryId });
    return this.post(address, { name }, one(ItemCategory));
  }

  reorderItemsCategories(userId: Id, businessId: Id, categories: ReorderEntry[]) {
    const address = atOwner(url.ITEM_USER_CATEGORIES_REORDER, { userId, businessId });
    return this.put(address, { categories }, one(ItemCategory));
  }

  deleteItemsCategories(userId: Id, businessId: Id, categoryId: Id) {
    return this.delete(atOwner(url.ITEM_USER_CATEGORIES_DELETE, { userId, businessId, categoryId }), nothing);
  }

  deleteAllItemsCategories(userId: Id, businessId: Id) {
    return this.delete(atOwner(url.ITEM_USER_CATEGORIES_DELETE_ALL, { userId, businessId }), nothing);
  }

  // Export, pictures and costs -----------------------------------------------------------------------------------------

  exportItems(userId: Id, businessId: Id) {
    return this.get(atOwner(url.ITEM_USER_EXPORT, { userId, businessId }), one(Report));
  }

  drawsPictures() {
    return this.offers(url.ITEM_BUSINESS_GENERATE_IMAGE);
  }

  /** The server makes the pictures afterwards. */
  generateCatalogImages(userId: Id, businessId: Id) {
    // The answer is dropped, so new pictures are seen only when the items are read again.
    // `generateItemImage` differs: it answers with a `Resource` for its one item.
    return this.post(atOwner(url.ITEM_USER_GENERATE_IMAGES, { userId, businessId }), {}, nothing);
  }

  generateItemImage(userId: Id, businessId: Id, itemId: Id) {
    return this.post(atOwner(url.ITEM_USER_GENERATE_IMAGE, { userId, businessId, itemId }), {}, one(Resource));
  }

  previewItemCost(userId: Id, businessId: Id, request: CostPreview) {
    const address = atOwner(url.ITEM_USER_COST_PREVIEW, { userId, businessId });
    // The annotation only names the type; the body is passed on without being checked or
    // converted.
    return this.post(address, request, (body): CostCalculation => body);
  }
}

/** Failures of the read underneath are wrapped once more, as by every operation. */
function rethrow(failure: unknown): never {
  // Returning `never` keeps the type of the flat reads to what their mapping gives, with nothing
  // added for the failed case.
  throw buildException(failure);
}
